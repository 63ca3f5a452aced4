/*
 * Turns simple values into text and back, with one switch over the type's kind for each direction.
 * The untyped pointer must lead to exactly the C++ type that the kind's case casts to. On the way
 * in, a parser gives an optional, Set stores it only if it holds something, and SimpleFromText
 * turns a failure into an exception, so a refused text leaves the value as it was.
 */
#include "engine/serialise/SimpleText.h"

#include "engine/core/Array.h"
#include "engine/core/DateTime.h"
#include "engine/core/Decimal.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guid.h"
#include "engine/core/Text.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/StoredTypes.h"

namespace engine
{

namespace
{

/// The name of a value, or of several that make it up together.
std::string EnumerationToText(const Type& type, std::int64_t number)
{
    std::vector<std::string> names;
    std::int64_t found = 0;
    // Only a positive number without a name of its own is split. With Back = 1 and Left = 4, the
    // number 5 gives both names.
    if (!type.IsDefined(number) && number > 0)
    {
        for (const EnumerationValue& part : type.values)
        {
            // A part of zero would fit every number, so it is left out.
            if (part.number > 0 && (number & part.number) == part.number)
            {
                names.push_back(part.name);
                found |= part.number;
            }
        }
    }
    // The names serve only if they cover the whole number. With parts 1 and 4, the number 7 leaves
    // 2 uncovered and goes to ValueName instead. Overlapping parts do no harm, since reading joins
    // them by "or".
    return found == number && !names.empty() ? Join(names, ", ") : type.ValueName(number);
}

std::optional<std::int64_t> EnumerationFromText(const Type& type, std::string_view text)
{
    std::int64_t number = 0;
    // Each piece may be a name or a plain number, and the results are joined by "or": "Back, Left"
    // with 1 and 4 gives 5, and so does "Back, 4". A single piece that is neither refuses the
    // whole text.
    for (const std::string& piece : Split(text, ","))
    {
        const std::string name = Trim(piece);
        std::optional<std::int64_t> part = type.ValueNumber(name);
        if (!part)
        {
            part = ParseInt<std::int64_t>(name);
        }
        if (!part)
        {
            return std::nullopt;
        }
        number |= *part;
    }
    return number;
}

std::string BytesToText(const void* value)
{
    // The cast relies on IsSimple, which lets through only one-dimensional arrays of UInt8.
    const auto& bytes = *static_cast<const Array<std::uint8_t>*>(value);
    return ToBase64(Bytes(bytes.begin(), bytes.end()));
}

std::optional<Array<std::uint8_t>> BytesFromText(std::string_view text)
{
    std::optional<Bytes> bytes = FromBase64(text);
    return bytes ? std::optional(Array(std::move(*bytes))) : std::nullopt;
}

// T follows from the parser's result and decides how the place is written, so each case must parse
// into the very type that its kind stands for: parsing an Int16 as a wider number would write past
// its end.
template <class T>
bool Set(void* value, std::optional<T> parsed)
{
    if (parsed)
    {
        *static_cast<T*>(value) = std::move(*parsed);
    }
    return parsed.has_value();
}

bool TryFromText(const Type& type, std::string_view text, void* value)
{
    switch (type.kind)
    {
    case TypeKind::Boolean:
        return Set(value, ParseBool(text));
    case TypeKind::Int8:
        return Set(value, ParseInt<std::int8_t>(text));
    case TypeKind::UInt8:
        return Set(value, ParseInt<std::uint8_t>(text));
    case TypeKind::Int16:
        return Set(value, ParseInt<std::int16_t>(text));
    case TypeKind::UInt16:
        return Set(value, ParseInt<std::uint16_t>(text));
    case TypeKind::Int32:
        return Set(value, ParseInt<std::int32_t>(text));
    case TypeKind::UInt32:
        return Set(value, ParseInt<std::uint32_t>(text));
    case TypeKind::Int64:
        return Set(value, ParseInt<std::int64_t>(text));
    case TypeKind::UInt64:
        return Set(value, ParseInt<std::uint64_t>(text));
    case TypeKind::Float:
        return Set(value, ParseFloat(text, NumberForm::Any));
    case TypeKind::Double:
        return Set(value, ParseDouble(text, NumberForm::Any));
    case TypeKind::Decimal:
        return Set(value, ParseDecimal(text));
    case TypeKind::Text:
        // Text is taken as it stands, also when empty, so this case cannot fail.
        return Set(value, std::optional(std::string(text)));
    case TypeKind::DateTime:
        return Set(value, ParseDate(text));
    case TypeKind::TimeSpan:
        return Set(value, ParseTimeSpan(text));
    case TypeKind::Guid:
        return Set(value, Guid::Parse(text));
    case TypeKind::Array:
        return Set(value, BytesFromText(text));
    case TypeKind::Character: {
        // The place holds one UTF-16 unit. Empty text is refused, and so is a character beyond
        // U+FFFF, which takes two units.
        const std::u16string units = ToUtf16(text);
        return Set(value, units.size() == 1 ? std::optional(units.front()) : std::nullopt);
    }
    case TypeKind::TypeName: {
        // A name that leads to no known type is a failure, not a null type.
        const Type* named = FindStoredType(text);
        return Set(value, named != nullptr ? std::optional(named) : std::nullopt);
    }
    case TypeKind::Enumeration: {
        const std::optional<std::int64_t> number = EnumerationFromText(type, text);
        if (number)
        {
            // The type itself writes the number, since the C++ type of the enumeration is not
            // known here and Set could not choose a T.
            type.WriteEnumeration(value, *number);
        }
        return number.has_value();
    }
    default:
        return false;
    }
}

} // namespace

std::string SimpleToText(const Type& type, const void* value)
{
    switch (type.kind)
    {
    case TypeKind::Boolean:
        return ToText(*static_cast<const bool*>(value));
    case TypeKind::Int8:
        return ToText(*static_cast<const std::int8_t*>(value));
    case TypeKind::UInt8:
        return ToText(*static_cast<const std::uint8_t*>(value));
    case TypeKind::Int16:
        return ToText(*static_cast<const std::int16_t*>(value));
    case TypeKind::UInt16:
        return ToText(*static_cast<const std::uint16_t*>(value));
    case TypeKind::Int32:
        return ToText(*static_cast<const std::int32_t*>(value));
    case TypeKind::UInt32:
        return ToText(*static_cast<const std::uint32_t*>(value));
    case TypeKind::Int64:
        return ToText(*static_cast<const std::int64_t*>(value));
    case TypeKind::UInt64:
        return ToText(*static_cast<const std::uint64_t*>(value));
    case TypeKind::Float:
        return ToExactText(*static_cast<const float*>(value));
    case TypeKind::Double:
        return ToExactText(*static_cast<const double*>(value));
    case TypeKind::Decimal:
        return ToText(*static_cast<const Decimal*>(value));
    case TypeKind::Text:
        return *static_cast<const std::string*>(value);
    case TypeKind::DateTime:
        return ToText(*static_cast<const DateTime*>(value), storedDate);
    case TypeKind::TimeSpan:
        return ToText(*static_cast<const TimeSpan*>(value));
    case TypeKind::Guid:
        return ToText(*static_cast<const Guid*>(value));
    case TypeKind::Array:
        return BytesToText(value);
    case TypeKind::Character:
        return ToUtf8(std::u16string_view(static_cast<const char16_t*>(value), 1));
    case TypeKind::TypeName:
        // The place holds a pointer to a type, hence two steps. It must not be null; GraphWriter
        // writes such a place as a null element before it gets this far.
        return TypeIdentifier(**static_cast<const Type* const*>(value));
    case TypeKind::Enumeration:
        return EnumerationToText(type, type.ReadEnumeration(value));
    default:
        throw SerialiseError("Unknown simple type: " + type.FullName());
    }
}

void SimpleFromText(const Type& type, std::string_view text, void* value)
{
    if (!TryFromText(type, text, value))
    {
        // At most the first 200 bytes are quoted, so that a huge text does not end up in the
        // message.
        throw SerialiseError("\"" + std::string(text.substr(0, 200)) + "\" is no " +
                             type.FullName());
    }
}

} // namespace engine
