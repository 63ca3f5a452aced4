/*
 * Takes a binary document apart into the elements that a graph is rebuilt from. The constructor
 * reads the table of names and the table of types, which leaves the root element at the front of
 * the unread bytes; from then on each call cuts its part off that front. Nothing marks where a
 * part begins, so the calls have to come in exactly the order in which BinaryWriter wrote. Sizes
 * are tested in Take and counts in TakeCount, and a failed test throws a SerialiseError. Names are
 * views into the document, whose bytes must therefore outlive the reader and its headers.
 */
#include "engine/serialise/BinaryReader.h"

#include "engine/core/Array.h"
#include "engine/core/DateTime.h"
#include "engine/core/Decimal.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guid.h"
#include "engine/serialise/BinaryForm.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/StoredTypes.h"

#include <cstring>

namespace engine
{

namespace
{

/// Its kind, the index of its name and the index of its type.
constexpr std::size_t smallestElement = 3;

// Undoes AppendGuid with the same list of positions: the first stored byte goes to position 3, the
// second to 2, and the last eight stay where they are. Needs 16 bytes.
Guid GuidOf(ByteView bytes)
{
    Guid guid;
    std::size_t next = 0;
    for (const std::size_t position : {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15})
    {
        guid.bytes[position] = bytes[next++];
    }
    return guid;
}

} // namespace

BinaryReader::BinaryReader(ByteView document) : rest(document)
{
    // An entry takes at least one byte, the flag that says whether a text follows.
    for (std::size_t count = TakeCount(1); count > 0; --count)
    {
        names.push_back(TakeTableEntry());
    }
    for (std::size_t count = TakeCount(1); count > 0; --count)
    {
        const std::string_view identifier = TakeTableEntry();
        // An empty entry stands for "no type" and becomes null. An unknown type ends the reading
        // here, even if no element uses it.
        const Type* type = identifier.empty() ? nullptr : FindStoredType(identifier);
        if (type == nullptr && !identifier.empty())
        {
            throw SerialiseError("the document names an unknown type: " +
                                 std::string(identifier.substr(0, 200)));
        }
        types.push_back(type);
    }
}

ElementHeader BinaryReader::Begin()
{
    const std::uint8_t code = TakeByte();
    for (const BinaryKind& candidate : binaryKinds)
    {
        // Null and Simple have 0 for "with id", so the test for 0 keeps a zero byte from passing
        // as one of them.
        if (code == candidate.plain || (code == candidate.withId && code != 0))
        {
            ElementHeader header;
            header.kind = candidate.kind;
            header.name = TakeIndexed(names);
            header.type = TakeIndexed(types);
            // The id stands behind the type index, where Finish of the writer put it. A reference
            // has the same code in both columns and so always gets its id here.
            if (code == candidate.withId)
            {
                header.id = TakeNumber();
            }
            return header;
        }
    }
    throw SerialiseError("the document holds an unknown kind of element");
}

bool BinaryReader::ReadSimple(const Type& type, void* value)
{
    // The flag byte comes before every simple value; on 0 nothing more is taken and the value
    // stays as it was.
    if (TakeByte() == 0)
    {
        return false;
    }
    switch (type.kind)
    {
    case TypeKind::Boolean:
        *static_cast<bool*>(value) = TakeByte() != 0;
        break;
    case TypeKind::Text:
        *static_cast<std::string*>(value) = TakeText();
        break;
    case TypeKind::Character:
        TakeCharacter(*static_cast<char16_t*>(value));
        break;
    case TypeKind::Enumeration:
        type.WriteEnumeration(value, TakeRaw<std::int32_t>());
        break;
    case TypeKind::DateTime: {
        const auto ticks = TakeRaw<std::int64_t>();
        // Tested before it is stored, as ticks outside this range are no date.
        if (ticks < 0 || ticks > DateTime::maximumTicks)
        {
            throw SerialiseError("the document holds an impossible date");
        }
        static_cast<DateTime*>(value)->ticks = ticks;
        break;
    }
    case TypeKind::Guid:
        *static_cast<Guid*>(value) = GuidOf(Take(16));
        break;
    case TypeKind::Decimal: {
        Decimal& decimal = *static_cast<Decimal*>(value);
        decimal.low = TakeRaw<std::uint32_t>();
        decimal.middle = TakeRaw<std::uint32_t>();
        decimal.high = TakeRaw<std::uint32_t>();
        const auto flags = TakeRaw<std::uint32_t>();
        // The scale lies in bits 16 to 23 and the sign in bit 31: 0x80020000 gives scale 2 and a
        // negative number.
        decimal.scale = static_cast<std::uint8_t>(flags >> 16);
        decimal.isNegative = flags >> 31 != 0;
        break;
    }
    case TypeKind::TypeName:
        *static_cast<const Type**>(value) = FindStoredType(TakeText());
        break;
    case TypeKind::Array: {
        // The bytes are copied, so the array does not depend on the document.
        const ByteView bytes = Take(TakeCount(1));
        *static_cast<Array<std::uint8_t>*>(value) = Array(Bytes(bytes.begin(), bytes.end()));
        break;
    }
    default: // numbers and lengths of time
        std::memcpy(value, Take(type.value.size).data(), type.value.size);
        break;
    }
    return true;
}

DocumentReader::ItemTypes BinaryReader::ReadItemTypes(ElementKind kind)
{
    ItemTypes itemTypes;
    if (kind == ElementKind::Dictionary)
    {
        itemTypes.key = TakeIndexed(types);
    }
    itemTypes.item = TakeIndexed(types);
    // The number has to be taken although it is not used; otherwise it would be read as the count
    // of items.
    if (kind == ElementKind::SingleArray)
    {
        TakeNumber(); // the first index: always 0 here
    }
    return itemTypes;
}

std::vector<int> BinaryReader::ReadLengths()
{
    std::vector<int> lengths;
    // Each dimension has two numbers of at least one byte each. An array of 3 by 4 is stored as
    // the numbers 2, 3, 0, 4, 0. A negative length passes here and is refused in
    // GraphReader::ReadArray.
    for (std::size_t count = TakeCount(2); count > 0; --count)
    {
        lengths.push_back(TakeNumber());
        TakeNumber(); // the first index: always 0 here
    }
    return lengths;
}

std::size_t BinaryReader::BeginProperties()
{
    return TakeCount(smallestElement);
}

std::size_t BinaryReader::BeginItems()
{
    // A lower bound only: an item of a dictionary is two elements, and one of a MultiArray has its
    // indexes as well.
    return TakeCount(smallestElement);
}

void BinaryReader::BeginItem(std::span<int> indexes)
{
    // The writer puts down nothing for an item without indexes, not even a count.
    if (indexes.empty())
    {
        return;
    }
    if (TakeCount(1) != indexes.size())
    {
        throw SerialiseError("an item has too many or too few indexes");
    }
    for (int& index : indexes)
    {
        index = TakeNumber();
    }
}

ByteView BinaryReader::Take(std::size_t size)
{
    // Tested before the cut, so that a failure leaves the unread bytes as they were. The result is
    // a view, not a copy.
    if (size > rest.size())
    {
        throw SerialiseError("the document ends too early");
    }
    const ByteView taken = rest.first(size);
    rest = rest.subspan(size);
    return taken;
}

std::uint8_t BinaryReader::TakeByte()
{
    return Take(1).front();
}

template <class Raw>
Raw BinaryReader::TakeRaw()
{
    Raw value;
    // Copied rather than cast, because a number may begin at any address.
    std::memcpy(&value, Take(sizeof(Raw)).data(), sizeof(Raw));
    return value;
}

int BinaryReader::TakeNumber()
{
    // The first byte tells how many bytes follow: 2, 0x2C, 0x01 is 300. A single byte is read
    // without a sign, 0 to 255; negative numbers take the longer forms.
    switch (TakeByte())
    {
    case 0:
        return 0;
    case 1:
        return TakeByte();
    case 2:
        return TakeRaw<std::int16_t>();
    default:
        return TakeRaw<std::int32_t>();
    }
}

std::size_t BinaryReader::TakeCount(std::size_t smallest)
{
    const int count = TakeNumber();
    // Dividing what is left avoids a product that could overflow. With 10 bytes left and 3 for
    // each thing, 10 / 3 allows 3 and refuses 4. Callers may loop and reserve by the result.
    if (count < 0 || static_cast<std::size_t>(count) > rest.size() / smallest)
    {
        throw SerialiseError("the document claims to hold more than it does");
    }
    return static_cast<std::size_t>(count);
}

std::string_view BinaryReader::TakeText()
{
    std::size_t length = 0;
    std::uint8_t part = 0x80;
    for (int shift = 0; (part & 0x80) != 0; shift += 7)
    {
        part = TakeByte();
        // Five bytes of seven bits, with shifts 0 to 28, are the most that a length may have; a
        // sixth is refused. As an example, 0xAC, 0x02 gives 0x2C + (2 << 7) = 300.
        if (shift > 28)
        {
            throw SerialiseError("the document holds an impossible length");
        }
        length |= static_cast<std::size_t>(part & 0x7F) << shift;
    }
    return AsText(Take(length));
}

std::string_view BinaryReader::TakeTableEntry()
{
    return TakeByte() == 0 ? std::string_view() : TakeText();
}

template <class Entry>
const Entry& BinaryReader::TakeIndexed(const std::vector<Entry>& table)
{
    const int index = TakeNumber();
    // The comparison takes account of the signs. The tables no longer change after the
    // constructor, so the returned reference stays valid.
    if (index < 0 || std::cmp_greater_equal(index, table.size()))
    {
        throw SerialiseError("the document refers to a name or type that it does not list");
    }
    return table[static_cast<std::size_t>(index)];
}

void BinaryReader::TakeCharacter(char16_t& value)
{
    // The first byte of UTF-8 tells how many follow.
    const std::uint8_t first = rest.empty() ? 0 : rest.front();
    // One UTF-16 unit needs at most three bytes, so no longer form is expected. At the end of the
    // document the size is 1, and Take throws.
    const std::size_t size = first < 0x80 ? 1 : first < 0xE0 ? 2 : 3;
    const std::u16string text = ToUtf16(AsText(Take(size)));
    value = text.empty() ? u'\0' : text.front();
}

} // namespace engine
