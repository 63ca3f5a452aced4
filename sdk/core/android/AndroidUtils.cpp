#include "sdk/core/android/AndroidUtils.h"

#include "device/Java.h"
#include "engine/core/TypeBuilder.h"

#include <stdexcept>

using engine::Value;

namespace
{

/// The method of a bundle that takes a value; null for a value that has none.
const char* SetterFor(const Value& value)
{
    const std::pair<const engine::Type*, const char*> setters[] = {
        {&engine::TypeOf<std::string>(), "putString"}, {&engine::TypeOf<bool>(), "putBoolean"},
        {&engine::TypeOf<std::int32_t>(), "putInt"},   {&engine::TypeOf<std::int64_t>(), "putLong"},
        {&engine::TypeOf<float>(), "putFloat"},        {&engine::TypeOf<double>(), "putDouble"},
    };
    for (const auto& [type, setter] : setters)
    {
        if (value.ContentType() == type)
        {
            return setter;
        }
    }
    return nullptr;
}

} // namespace

std::shared_ptr<device::JavaObject> AndroidUtils::CreateJavaMapFromDictionary(const Table& table)
{
    device::JavaObject& map = device::JavaClass("java.util.HashMap");
    for (const auto& [key, value] : table)
    {
        if (SetterFor(value) == nullptr)
        {
            throw std::invalid_argument("The Java side has no form for \"" + key + "\"");
        }
        map.Call("put", key, value);
    }
    return map.shared_from_this();
}

std::shared_ptr<device::JavaObject> AndroidUtils::CreateAndroidBundleFromDictionary(
    const Table& table)
{
    device::JavaObject& bundle = device::JavaClass("android.os.Bundle");
    for (const auto& [key, value] : table)
    {
        if (const char* setter = SetterFor(value))
        {
            bundle.Call(setter, key, value);
        }
    }
    return bundle.shared_from_this();
}
