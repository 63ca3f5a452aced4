#pragma once

#include "engine/files/Json.h"

#include <optional>
#include <string>

/// Campaign documents are lists whose items count by their place, and write numbers as they like:
/// 5 and "5" are the same. These throw a JsonError for what is missing, null or no number.

/// A text, number or flag as text.
std::string TextOf(const engine::JsonValue& value);

/// None where the list is shorter, or holds null.
const engine::JsonValue* FindAt(const engine::JsonValue& list, std::size_t place);

const engine::JsonValue& ValueAt(const engine::JsonValue& list, std::size_t place);
std::string TextAt(const engine::JsonValue& list, std::size_t place);
float RealAt(const engine::JsonValue& list, std::size_t place);
int IntegerAt(const engine::JsonValue& list, std::size_t place);

/// The text of a member; none when there is no such member.
std::optional<std::string> TextMember(const engine::JsonValue& object, std::string_view name);
