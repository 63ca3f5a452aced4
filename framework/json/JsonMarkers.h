#pragma once

#include "framework/data/PropertyTree.h"

#include <string>

/// What classes and their fields say about their JSON form, as data of their descriptions:
///
///     type.Field("consentType", &ConsentRequest::type, SerializeToJsonAs{"type"})
namespace Stavix
{

/// The name of a field in JSON. Text may also use the field's own name.
struct SerializeToJsonAs
{
    std::string alias;
};

/// The field is neither written nor read.
struct DontSerializeToJson
{
};

/// The field is written and read although it is not stored elsewhere.
struct SerializeToJson
{
};

/// Numbers, flags and enumerations are written in quotes, enumerations by name. Also for the
/// description of an enumeration.
struct SerializeToJsonAsString
{
};

/// The object's class is written with it. Also for the description of a class.
struct EncodeInstanceTypeToJson
{
};

/// A class that writes and reads itself.
class ICustomJsonSerialization
{
public:
    virtual ~ICustomJsonSerialization() = default;
    virtual PropertyTreePtr Serialize() const = 0;
    virtual void Deserialize(const PropertyTree& tree) = 0;
};

/// A class that wants to know when its fields have been read.
class IDeserializationCallback
{
public:
    virtual ~IDeserializationCallback() = default;
    virtual void OnDeserialization() = 0;
};

} // namespace Stavix
