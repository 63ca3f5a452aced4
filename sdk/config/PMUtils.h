#pragma once

#include "engine/core/DateTime.h"

#include <string>

/// Small things that all of the SDK uses.
class PMUtils
{
public:
    /// Keeps a date in the preferences, to the second; unreadable ones give the default.
    static void PlayerPrefsSetDate(const std::string& key, engine::DateTime date);
    static engine::DateTime PlayerPrefsGetDate(const std::string& key, engine::DateTime otherwise);
};
