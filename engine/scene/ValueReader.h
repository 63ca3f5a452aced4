#pragma once

#include "engine/files/Json.h"

#include <functional>
#include <string_view>

namespace engine
{

class Referable;
class Type;

/// Sets described values from the JSON that people write:
/// - enumerations by name, layer masks as a list of layer names, colours also as "#rrggbb",
///   "#rrggbbaa" or a name of the palette, rotations as three angles in degrees;
/// - a structure as an object with its fields, or as an array with all of them in order, where the
///   last ones may be left out if they are optional; some as their main member alone;
/// - a record that may be of a derived class names it: {"type": "Game.Door", "width": 2};
/// - a mixed value as plain JSON, or {"type": "Int64", "value": 5} where the exact type matters; as
///   the key of a dictionary also as "Mood.Sleepy", for a value of an enumeration;
/// - a reference to an asset by its resource path, one to an object as the finder understands it.
/// What does not fit throws a JsonError that tells file, line and what is wrong; a missing asset is
/// only logged like that, and its kind's stand-in taken.
class ValueReader
{
public:
    /// Finds what a reference names; null when there is no such object.
    using ReferenceFinder =
        std::function<Referable*(std::string_view text, const Type& referenceType)>;

    explicit ValueReader(ReferenceFinder newFinder = {}) : findReference(std::move(newFinder)) {}

    void Read(const JsonValue& json, const Type& type, void* value) const;

    /// Sets a member of an object or component; the name must be one that its class describes.
    void ReadMember(const JsonMember& json, const Type& type, void* owner) const;

private:
    void ReadObject(const JsonValue& json, const Type& type, void* value) const;
    void ReadDictionary(const JsonValue& json, const Type& type, void* value) const;
    void ReadArray(const JsonValue& json, const Type& type, void* value) const;
    void ReadShared(const JsonValue& json, const Type& type, void* value) const;
    void ReadBoxed(const JsonValue& json, void* value) const;
    void ReadReference(const JsonValue& json, const Type& type, void* value) const;

    ReferenceFinder findReference;
};

} // namespace engine
