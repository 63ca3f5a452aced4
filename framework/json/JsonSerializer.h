#pragma once

#include <string>

namespace engine
{
class Type;
}

namespace Stavix
{

/// Writes described values as JSON, without white space.
class JsonSerializer
{
public:
    /// The member that names the class of an object.
    static constexpr const char* EncodedTypeKey = "core_InstanceType";

    static std::string Serialize(const engine::Type& type, const void* value);
};

} // namespace Stavix
