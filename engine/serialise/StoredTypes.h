#pragma once

#include "engine/core/Type.h"

#include <string>
#include <string_view>

/// How documents see types. A document does not tell a shared pointer from the object itself, nor
/// an optional text from a text: both can be null there.
namespace engine
{

/// Written as one value, not as an element with parts: numbers, text, enumerations, byte arrays.
bool IsSimple(const Type& type);

/// The type that a document names for a place of the given type.
const Type& StoredType(const Type& placeType);

/// True when documents have one name for both, as for lists of objects and of shared pointers.
bool HaveSameIdentifier(const Type& a, const Type& b);

/// The text that names a type in documents: its full name, the module that registered it, and a
/// qualification that is the same for all:
///
///   VorurazIvoz.Levels.LevelData, Game, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null
///
/// "Base" is the module of what the language brings ("Base.Int32", see BuiltInTypes.cpp;
/// "Base.List`1", "Base.Dictionary`2", "Base.Optional`1"), "Engine" and "Game" are those layers.
/// Throws a SerialiseError for a type that is not registered.
std::string TypeIdentifier(const Type& type);

/// The registered type, or container of registered types, that the text names; null when there is
/// none. Former names count; the module and all that follows it do not, so that classes can move.
const Type* FindStoredType(std::string_view identifier);

/// Lets documents name a container type that no registered class mentions.
void RememberStoredType(const Type& type);

} // namespace engine
