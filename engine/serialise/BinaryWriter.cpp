/*
 * Puts a document together in two stages. While elements arrive, they are appended to the body,
 * with names and types replaced by indexes into tables that grow along the way. Finish then writes
 * the tables, which the reader needs first, and copies the body behind them, slipping in the ids
 * that were given late. Until then the body only grows at its end, which keeps the places handed
 * out by Begin valid. The order of calls is not checked here; it has to be the one that
 * DocumentWriter sets down.
 */
#include "engine/serialise/BinaryWriter.h"

#include "engine/core/Array.h"
#include "engine/core/DateTime.h"
#include "engine/core/Decimal.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guid.h"
#include "engine/serialise/BinaryForm.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/StoredTypes.h"

#include <bit>

namespace engine
{

namespace
{

// The form has the low byte first, and neither AppendRaw nor WriteSimple turns bytes round.
static_assert(std::endian::native == std::endian::little, "values are copied as they stand");

// The source must not lie inside the same bytes, since the insertion may move them.
void AppendBytes(Bytes& bytes, const void* from, std::size_t size)
{
    const auto* const first = static_cast<const std::uint8_t*>(from);
    bytes.insert(bytes.end(), first, first + size);
}

// The type of the argument decides how many bytes are written, which is why callers cast first.
template <class Number>
void AppendRaw(Bytes& bytes, Number number)
{
    AppendBytes(bytes, &number, sizeof(number));
}

/// A byte that tells the size, then only as many bytes as the number needs.
void AppendNumber(Bytes& bytes, int number)
{
    // The first byte is exactly the count of bytes behind it, and EndOfNumber relies on that. 0
    // becomes 0; 200 becomes 1, C8; 300 becomes 2, 2C, 01; -5 becomes 2, FB, FF; 70000 becomes 4,
    // 70, 11, 01, 00.
    if (number == 0)
    {
        bytes.push_back(0);
    }
    else if (number > 0 && number <= 0xFF)
    {
        bytes.push_back(1);
        bytes.push_back(static_cast<std::uint8_t>(number));
    }
    else if (number >= INT16_MIN && number <= INT16_MAX)
    {
        bytes.push_back(2);
        AppendRaw(bytes, static_cast<std::int16_t>(number));
    }
    else
    {
        bytes.push_back(4);
        AppendRaw(bytes, static_cast<std::int32_t>(number));
    }
}

void AppendCount(Bytes& bytes, std::size_t count)
{
    // A larger count would not survive the cast to int, and the reader refuses negative counts.
    if (count > INT32_MAX)
    {
        throw SerialiseError("a document cannot hold so much");
    }
    AppendNumber(bytes, static_cast<int>(count));
}

void AppendText(Bytes& bytes, std::string_view text)
{
    // Seven bits of the length a byte, the lowest first; the top bit says that more follow.
    std::size_t length = text.size();
    // A length of 300 gives AC, then 300 >> 7 = 2 gives 02. A length below 128 skips the loop and
    // takes one byte, also when it is 0.
    for (; length >= 0x80; length >>= 7)
    {
        bytes.push_back(static_cast<std::uint8_t>(length | 0x80));
    }
    bytes.push_back(static_cast<std::uint8_t>(length));
    AppendBytes(bytes, text.data(), text.size());
}

/// In the tables an empty text is an absent one.
template <class Texts>
void AppendTable(Bytes& bytes, const Texts& texts)
{
    AppendCount(bytes, texts.size());
    for (const auto& text : texts)
    {
        // The flag lets the reader tell an absent entry without reading a length.
        bytes.push_back(text.empty() ? 0 : 1);
        if (!text.empty())
        {
            AppendText(bytes, text);
        }
    }
}

/// Its first three groups are numbers and so have their low byte first.
void AppendGuid(Bytes& bytes, const Guid& guid)
{
    for (const int position : {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15})
    {
        bytes.push_back(guid.bytes[static_cast<std::size_t>(position)]);
    }
}

void AppendDecimal(Bytes& bytes, const Decimal& value)
{
    AppendRaw(bytes, value.low);
    AppendRaw(bytes, value.middle);
    AppendRaw(bytes, value.high);
    // Scale 4 of a positive number gives 0x00040000. ReadSimple takes the four parts in this same
    // order.
    AppendRaw(bytes, std::uint32_t{value.scale} << 16 | (value.isNegative ? 0x8000'0000u : 0u));
}

// The start must be the first byte of a number from AppendNumber: 300 at place 10 has the size
// byte 2 and ends at 13.
std::size_t EndOfNumber(const Bytes& bytes, std::size_t start)
{
    return start + 1 + bytes[start];
}

} // namespace

BinaryWriter::BinaryWriter()
{
    // Room for nearly all documents: growing would cost more than all else, unused room is free.
    body.reserve(4 << 20);
}

std::size_t BinaryWriter::Begin(ElementKind kind, std::string_view name, const Type* type)
{
    const std::size_t place = body.size();
    // The table is indexed by the kind itself, so its rows must keep the order of ElementKind. The
    // code is the one without id, as it is not known yet whether anything will refer to the
    // element.
    body.push_back(binaryKinds[static_cast<std::size_t>(kind)].plain);
    AppendNumber(body, NameIndex(name));
    AppendNumber(body, TypeIndex(type));
    return place;
}

// To be called once for an element, and only for kinds that have a code "with id".
void BinaryWriter::SetId(std::size_t element, int id)
{
    for (const BinaryKind& candidate : binaryKinds)
    {
        if (candidate.plain == body[element])
        {
            body[element] = candidate.withId;
            break;
        }
    }
    // The id belongs behind the name and type indexes. Inserting it now would shift all later
    // bytes and with them the places that Begin has given out, so only the place is noted.
    const std::size_t endOfName = EndOfNumber(body, element + 1);
    lateIds.push_back({EndOfNumber(body, endOfName), id});
}

void BinaryWriter::WriteReference(int id)
{
    // The code of a reference already promises an id, so it can follow the header at once.
    AppendNumber(body, id);
}

void BinaryWriter::WriteSimple(const Type& type, const void* value)
{
    body.push_back(1); // the value is there
    switch (type.kind)
    {
    case TypeKind::Text:
        AppendText(body, *static_cast<const std::string*>(value));
        break;
    case TypeKind::Character: {
        // No length is written: the reader works it out from the first byte.
        const std::string text =
            ToUtf8(std::u16string_view(static_cast<const char16_t*>(value), 1));
        AppendBytes(body, text.data(), text.size());
        break;
    }
    case TypeKind::Enumeration:
        AppendRaw(body, static_cast<std::int32_t>(type.ReadEnumeration(value)));
        break;
    case TypeKind::Guid:
        AppendGuid(body, *static_cast<const Guid*>(value));
        break;
    case TypeKind::Decimal:
        AppendDecimal(body, *static_cast<const Decimal*>(value));
        break;
    case TypeKind::TypeName:
        // The pointer is followed, so it must not be null here.
        AppendText(body, TypeIdentifier(**static_cast<const Type* const*>(value)));
        break;
    case TypeKind::Array: {
        const auto& bytes = *static_cast<const Array<std::uint8_t>*>(value);
        AppendCount(body, bytes.Size());
        body.insert(body.end(), bytes.begin(), bytes.end());
        break;
    }
    default: // flags, numbers, dates and times
        // The size must agree with what ReadSimple takes: one byte for a flag, eight for a
        // DateTime.
        AppendBytes(body, value, type.value.size);
        break;
    }
}

void BinaryWriter::WriteItemTypes(ElementKind kind, const Type* keyType, const Type& itemType)
{
    // The key type goes first and has to be given for dictionaries and for nothing else, since the
    // reader goes by the kind alone.
    if (keyType != nullptr)
    {
        AppendNumber(body, TypeIndex(&StoredType(*keyType)));
    }
    AppendNumber(body, TypeIndex(&StoredType(itemType)));
    if (kind == ElementKind::SingleArray)
    {
        AppendNumber(body, 0); // the first index
    }
}

void BinaryWriter::WriteLengths(std::span<const int> lengths)
{
    AppendCount(body, lengths.size());
    for (const int length : lengths)
    {
        AppendNumber(body, length);
        AppendNumber(body, 0); // the first index
    }
}

void BinaryWriter::BeginProperties(std::size_t count)
{
    AppendCount(body, count);
}

void BinaryWriter::BeginItems(std::size_t count)
{
    AppendCount(body, count);
}

void BinaryWriter::BeginItem(std::span<const int> indexes)
{
    // Without indexes not even a count of 0 is written; BeginItem of the reader does the same.
    if (!indexes.empty())
    {
        AppendCount(body, indexes.size());
    }
    for (const int index : indexes)
    {
        AppendNumber(body, index);
    }
}

Bytes BinaryWriter::Finish()
{
    Bytes document;
    // An estimate that saves growing; 5 is the most that AppendNumber writes, a size byte and four
    // more.
    document.reserve(body.size() + 64 * (names.size() + types.size()) + 5 * lateIds.size());
    AppendTable(document, names);
    AppendTable(document, types);

    // Ids come in the order in which references were met, not in that of their elements, but the
    // copying below only moves forward.
    std::sort(lateIds.begin(), lateIds.end(),
              [](const LateId& a, const LateId& b) { return a.place < b.place; });
    std::size_t copied = 0;
    // With ids at places 20 and 50 in a body of 100 bytes, this writes bytes 0 to 19, an id, 20 to
    // 49, an id, and the last step adds 50 to 99.
    for (const LateId& late : lateIds)
    {
        AppendBytes(document, body.data() + copied, late.place - copied);
        AppendNumber(document, late.id);
        copied = late.place;
    }
    AppendBytes(document, body.data() + copied, body.size() - copied);
    return document;
}

int BinaryWriter::NameIndex(std::string_view name)
{
    // The index offered is the next free one and is kept only if the name is new.
    const auto [entry, isNew] = nameIndexes.try_emplace(name, static_cast<int>(names.size()));
    if (isNew)
    {
        names.push_back(name);
    }
    return entry->second;
}

int BinaryWriter::TypeIndex(const Type* type)
{
    // The index put in here is provisional. The slower search by identifier is made only when a
    // type is first met; after that the map answers.
    const auto [entry, isNew] = typeIndexes.try_emplace(type, static_cast<int>(types.size()));
    if (isNew)
    {
        // Types that documents do not tell apart share an entry.
        std::string identifier = type != nullptr ? TypeIdentifier(*type) : std::string();
        const auto same = std::find(types.begin(), types.end(), identifier);
        // Worked out before the table grows, which could invalidate the iterator. If nothing was
        // found, it equals the size, the very index that the new entry gets.
        entry->second = static_cast<int>(same - types.begin());
        if (same == types.end())
        {
            types.push_back(std::move(identifier));
        }
    }
    return entry->second;
}

} // namespace engine
