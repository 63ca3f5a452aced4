#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"

#include <memory>
#include <string>

namespace device
{
class JavaObject;
}

/// Turns tables into what the phone's Java side takes: texts, flags, whole numbers and fractions.
class AndroidUtils
{
public:
    using Table = engine::Dictionary<std::string, engine::Value>;

    /// Throws a std::invalid_argument for a value of another kind.
    static std::shared_ptr<device::JavaObject> CreateJavaMapFromDictionary(const Table& table);

    /// Leaves values of other kinds out.
    static std::shared_ptr<device::JavaObject> CreateAndroidBundleFromDictionary(
        const Table& table);
};
