#pragma once

#include "engine/core/Bytes.h"

#include <string>

/// The form of texts in saved games: UTF-16, the lower byte of each unit first.
class SomeUtils
{
public:
    static engine::Bytes GetBytes(const std::string& text);

    /// Throws a std::invalid_argument for an odd number of bytes.
    static std::string GetString(engine::ByteView bytes);
};
