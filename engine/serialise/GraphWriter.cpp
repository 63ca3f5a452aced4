/*
 * Walks an object graph depth first and hands it to the writer as nested elements. ContentOf finds
 * the object behind a place, WriteContent opens its element, and WriteParts hands the object to
 * the method for its kind, which comes back to WriteContent through WritePlace for every property
 * or item. The map of shared objects and the last id live as long as the GraphWriter, so an object
 * met again becomes a reference, and its first element gets its id only then.
 */
#include "engine/serialise/GraphWriter.h"

#include "engine/core/TypeBuilder.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/StoredTypes.h"

namespace engine
{

// Simple types must be sorted out first: a one-dimensional byte array has the kind Array, but is
// written as a single value and not item by item. Pointers, optionals and boxes have no case here
// because ContentOf has already looked behind them.
ElementKind ElementKindOf(const Type& type)
{
    if (IsSimple(type))
    {
        return ElementKind::Simple;
    }
    switch (type.kind)
    {
    case TypeKind::List:
        return ElementKind::Collection;
    case TypeKind::Dictionary:
        return ElementKind::Dictionary;
    case TypeKind::Array:
        return type.array->rank == 1 ? ElementKind::SingleArray : ElementKind::MultiArray;
    case TypeKind::Object:
        return ElementKind::Complex;
    default:
        throw SerialiseError("Unknown Property: " + type.FullName());
    }
}

void GraphWriter::WriteRoot(const Type& type, const void* value)
{
    const Content content = ContentOf(type, value);
    if (content.address == nullptr)
    {
        throw SerialiseError("there is nothing to store");
    }
    // With no expected type, the root's element names its type even when that is the declared one.
    WriteContent("Root", nullptr, content);
}

GraphWriter::Content GraphWriter::ContentOf(const Type& placeType, const void* place)
{
    // Each turn takes off one layer until something else is reached. An optional that holds a
    // shared pointer takes two turns: the first gives the pointer's address, the second the object
    // with its type and owner. A null address at any layer ends the loop, and the empty result
    // drops what the earlier layers had set.
    Content content{&placeType, place, nullptr};
    while (content.address != nullptr)
    {
        const Type& type = *content.type;
        if (type.kind == TypeKind::Optional)
        {
            content.address = type.optional->get(const_cast<void*>(content.address));
            content.type = &type.element();
        }
        else if (type.kind == TypeKind::Shared)
        {
            // The type comes from the object view, not from the pointer's declared element, so
            // WriteContent can see when the two differ and name the type.
            const ObjectView object = type.shared->get(content.address);
            content = {object.type, object.address, type.shared->owner(content.address)};
        }
        else if (type.kind == TypeKind::Boxed)
        {
            const Value& value = *static_cast<const Value*>(content.address);
            content = {value.ContentType(), value.Address(), value.Content()};
        }
        else
        {
            // A type name is itself a pointer. A null one must count as null here, since
            // SimpleToText follows it without a check.
            const bool isNoType = type.kind == TypeKind::TypeName &&
                                  *static_cast<const Type* const*>(content.address) == nullptr;
            return isNoType ? Content() : content;
        }
    }
    return {};
}

void GraphWriter::WritePlace(std::string_view name, const Type& placeType, const void* place)
{
    // The declared type loses its shared pointers first, so that it can equal the content's type:
    // a Shared place that holds its declared class names no type. An optional int keeps its
    // optional, while its content is a plain int, so that element does name its type.
    WriteContent(name, &StoredType(placeType), ContentOf(placeType, place));
}

void GraphWriter::WriteContent(std::string_view name, const Type* expected, const Content& content)
{
    if (content.address == nullptr)
    {
        writer.Begin(ElementKind::Null, name, nullptr);
        writer.End();
        return;
    }
    const Type& type = *content.type;
    const ElementKind kind = ElementKindOf(type);
    // Simple values skip the lookup, so a text that two pointers share is written out twice.
    if (kind != ElementKind::Simple && WriteKnown(name, content))
    {
        return;
    }
    const std::size_t element = writer.Begin(kind, name, &type == expected ? nullptr : &type);
    if (kind == ElementKind::Simple)
    {
        writer.WriteSimple(type, content.address);
    }
    else
    {
        // Ids count all objects, also those that nobody else can hold.
        ++lastId;
        if (content.owner != nullptr)
        {
            // This has to stand before the parts are written. An object that leads back to itself
            // then finds its own entry and ends in a reference instead of endless recursion. The
            // type belongs to the key because an object and its first member can have the same
            // address.
            shared.emplace(Identity{content.address, &type},
                           Stored{element, lastId, false, content.owner});
        }
        // Elements with parts count towards the depth, simple values do not. The limit ends a very
        // long chain of objects with an error before the recursion uses up the stack.
        if (++depth > maximumDepth)
        {
            throw SerialiseError("the objects lie too deep in each other");
        }
        WriteParts(kind, type, content.address);
        --depth;
    }
    writer.End();
}

bool GraphWriter::WriteKnown(std::string_view name, const Content& content)
{
    if (content.owner == nullptr)
    {
        return false;
    }
    const auto known = shared.find({content.address, content.type});
    if (known == shared.end())
    {
        return false;
    }
    Stored& object = known->second;
    // The exchange yields the old mark, so an id is set once per object. With an object of id 3 in
    // three places, the first is written in full, the second sets id 3 on that first element and
    // writes a reference, and the third only writes a reference. The first element may be closed
    // by then, or still open in a circle.
    if (!std::exchange(object.isMarked, true))
    {
        writer.SetId(object.element, object.id);
    }
    writer.Begin(ElementKind::Reference, name, nullptr);
    writer.WriteReference(object.id);
    writer.End();
    return true;
}

void GraphWriter::WriteParts(ElementKind kind, const Type& type, const void* value)
{
    switch (kind)
    {
    case ElementKind::Collection:
        WriteList(type, value);
        break;
    case ElementKind::Dictionary:
        WriteDictionary(type, value);
        break;
    case ElementKind::SingleArray:
    case ElementKind::MultiArray:
        WriteArray(kind, type, value);
        break;
    // Only Complex gets here, as WriteContent deals with null, known and simple content itself.
    default:
        WriteProperties(type, value);
        break;
    }
}

void GraphWriter::WriteProperties(const Type& type, const void* owner)
{
    const std::vector<const Member*>& members = StoredMembers(type);
    // The count is given ahead and must match what follows. It does because a null property still
    // yields an element, of the kind Null.
    writer.BeginProperties(members.size());
    for (const Member* member : members)
    {
        const Type& valueType = member->ValueType();
        if (const void* place = member->Address(const_cast<void*>(owner)))
        {
            WritePlace(member->name, valueType, place);
        }
        else
        {
            // A member without an address lends its value to the callback, so the value has to be
            // written inside it.
            member->Read(owner,
                         [&](const void* value) { WritePlace(member->name, valueType, value); });
        }
    }
    writer.EndProperties();
}

void GraphWriter::WriteList(const Type& type, const void* list)
{
    const std::size_t size = type.list->size(list);
    writer.WriteItemTypes(ElementKind::Collection, nullptr, type.element());

    // A list's one property says how much room it needs; readers may use it before they add items.
    const int capacity = static_cast<int>(size);
    writer.BeginProperties(1);
    WritePlace("Capacity", TypeOf<int>(), &capacity);
    writer.EndProperties();

    writer.BeginItems(size);
    for (std::size_t index = 0; index < size; ++index)
    {
        WriteItem(type.element(), type.list->at(const_cast<void*>(list), index));
    }
    writer.EndItems();
}

void GraphWriter::WriteDictionary(const Type& type, const void* dictionary)
{
    writer.WriteItemTypes(ElementKind::Dictionary, &type.key(), type.element());
    writer.BeginProperties(0);
    writer.EndProperties();
    writer.BeginItems(type.dictionary->size(dictionary));
    type.dictionary->forEach(const_cast<void*>(dictionary), [&](const void* key, void* item) {
        // One item holds two unnamed elements, the key first and then its value.
        writer.BeginItem({});
        WritePlace({}, type.key(), key);
        WritePlace({}, type.element(), item);
        writer.EndItem();
    });
    writer.EndItems();
}

void GraphWriter::WriteArray(ElementKind kind, const Type& type, const void* array)
{
    const ArrayAccess& access = *type.array;
    writer.WriteItemTypes(kind, nullptr, type.element());

    std::vector<int> lengths;
    for (int dimension = 0; dimension < access.rank; ++dimension)
    {
        lengths.push_back(access.length(array, dimension));
    }
    const bool hasIndexes = kind == ElementKind::MultiArray;
    if (hasIndexes)
    {
        writer.WriteLengths(lengths);
    }

    const std::size_t size = access.size(array);
    // Stays empty for a single array, so its items carry no indexes and the counting loop below
    // does nothing.
    std::vector<int> indexes(hasIndexes ? lengths.size() : 0);
    writer.BeginItems(size);
    for (std::size_t position = 0; position < size; ++position)
    {
        WriteItem(type.element(), access.at(const_cast<void*>(array), position), indexes);

        // The last index runs fastest.
        for (std::size_t dimension = indexes.size(); dimension-- > 0;)
        {
            // Counts like an odometer. With lengths 2 and 3, the indexes after (0,2) are found by
            // raising 2 to 3, which is too far and goes back to 0, and then raising the first to
            // 1: (1,0). The positions of the array access must run in the same order.
            if (++indexes[dimension] < lengths[dimension])
            {
                break;
            }
            indexes[dimension] = 0;
        }
    }
    writer.EndItems();
}

void GraphWriter::WriteItem(const Type& type, const void* item, std::span<const int> indexes)
{
    writer.BeginItem(indexes);
    WritePlace({}, type, item);
    writer.EndItem();
}

const std::vector<const Member*>& GraphWriter::StoredMembers(const Type& type)
{
    // Filled once per type. WriteProperties loops over the returned list while nested objects add
    // more types; that works because an unordered_map keeps its elements in place when it grows.
    const auto [entry, isNew] = storedMembers.try_emplace(&type);
    if (isNew)
    {
        for (const std::unique_ptr<Member>& member : type.members)
        {
            if (member->isProperty && !member->attributes.Has<NotStored>())
            {
                entry->second.push_back(member.get());
            }
        }
    }
    return entry->second;
}

} // namespace engine
