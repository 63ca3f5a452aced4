/*
 * Reads values from the loosely typed lists and objects of a campaign document. The list readers
 * build on each other: FindAt looks an item up, ValueAt insists on it, TextAt makes it text, and
 * RealAt and IntegerAt parse that text, which is why 5 and "5" give the same number.
 */
#include "sdk/crosspromo/campaign/DocumentValues.h"

#include "engine/core/Text.h"

#include <cmath>

using namespace engine;

std::string TextOf(const JsonValue& value)
{
    switch (value.GetKind())
    {
    case JsonValue::Kind::Text:
        return value.Text();
    case JsonValue::Kind::Integer:
        return std::to_string(value.Integer());
    case JsonValue::Kind::Fraction:
        return ToText(value.Number());
    case JsonValue::Kind::Flag:
        return ToText(value.Flag());
    // Null, lists and objects end up here.
    default:
        throw value.Error("here should be a text or a number");
    }
}

const JsonValue* FindAt(const JsonValue& list, std::size_t place)
{
    const JsonValue::Items& items = list.Array();
    return place < items.size() && !items[place].IsNull() ? &items[place] : nullptr;
}

const JsonValue& ValueAt(const JsonValue& list, std::size_t place)
{
    const JsonValue* value = FindAt(list, place);
    if (value == nullptr)
    {
        // The error is raised on the list, as there is no item to point at.
        throw list.Error("item " + std::to_string(place) + " is missing");
    }
    return *value;
}

std::string TextAt(const JsonValue& list, std::size_t place)
{
    return TextOf(ValueAt(list, place));
}

float RealAt(const JsonValue& list, std::size_t place)
{
    const std::optional<float> number = ParseFloat(TextAt(list, place));
    // Infinity and NaN are refused as well, so callers can calculate with the result.
    if (!number || !std::isfinite(*number))
    {
        throw ValueAt(list, place).Error("here should be a number");
    }
    return *number;
}

int IntegerAt(const JsonValue& list, std::size_t place)
{
    const std::optional<int> number = ParseInt(TextAt(list, place));
    if (!number)
    {
        throw ValueAt(list, place).Error("here should be a whole number");
    }
    return *number;
}

std::optional<std::string> TextMember(const JsonValue& object, std::string_view name)
{
    const JsonValue* value = object.Find(name);
    // A member that is there but null makes TextOf throw; only an absent one gives none.
    return value != nullptr ? std::optional(TextOf(*value)) : std::nullopt;
}
