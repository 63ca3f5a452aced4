/*
 * Builds an object graph from the elements that a DocumentReader gives, whatever the form of the
 * document. ReadPlace reads one element into a piece of memory, ReadContent decides whether that
 * memory is filled directly or gets an object of its own, and Fill picks the function for the
 * kind, which calls ReadPlace again for the parts. Objects with an id are remembered in a table
 * shared by the whole reading, from which references are served. Each part of an element must be
 * read even if nobody wants it, or the reader would fall out of step.
 */
#include "engine/serialise/GraphReader.h"

#include "engine/core/TypeBuilder.h"
#include "engine/serialise/Serialiser.h"
#include "engine/serialise/StoredTypes.h"

namespace engine
{

namespace
{

[[noreturn]] void RefuseKind(const Type& type, const Type& wanted)
{
    throw SerialiseError("the document holds " + type.FullName() + " where " + wanted.FullName() +
                         " belongs");
}

std::shared_ptr<void> Make(const Type& type)
{
    // Create may give null, which becomes an error here, so that callers can use the result
    // untested.
    std::shared_ptr<void> made = type.Create();
    if (made == nullptr)
    {
        throw SerialiseError("a document cannot hold " + type.FullName());
    }
    return made;
}

/// The type of a container's items as the document has it, unless the container knows it better.
const Type& ItemType(const Type* stored, const Type& own)
{
    // Types can differ and still share an identifier. In that case the container's own is taken,
    // as its memory is laid out for that one.
    return stored == nullptr || HaveSameIdentifier(*stored, own) ? StoredType(own) : *stored;
}

} // namespace

void GraphReader::ReadRoot(const Type& pointerType, void* pointer)
{
    try
    {
        // A null root counts as an error, unlike a null further down.
        if (!ReadPlace(reader.Begin(), nullptr, pointerType, pointer))
        {
            throw SerialiseError("the document holds nothing");
        }
    }
    catch (...)
    {
        // Objects that already point to each other would keep each other alive after the error, so
        // they are emptied before it goes on.
        BreakCircles();
        throw;
    }
}

void GraphReader::BreakCircles()
{
    for (const auto& [id, object] : known)
    {
        const Type& type = *object.ContentType();
        if (type.value.moveAssign != nullptr)
        {
            // Assigning a fresh object makes this one let go of what its parts pointed to. The
            // table still holds the object itself, so it does not vanish in the middle of this.
            // Create has worked for these types before, in Make.
            type.value.moveAssign(object.Content().get(), type.Create().get());
        }
    }
}

// Reads one element to its End and tells whether it held a value. For null the answer is false,
// and the caller decides what that means.
bool GraphReader::ReadPlace(const ElementHeader& header, const Type* expected,
                            const Type& placeType, void* place)
{
    bool hasValue = false;
    // The type in the document goes first, because it may be a class derived from the expected
    // one.
    const Type* type = header.type != nullptr ? header.type : expected;
    if (header.kind == ElementKind::Reference)
    {
        PlaceKnown(header, placeType, place);
        hasValue = true;
    }
    else if (header.kind != ElementKind::Null && type != nullptr)
    {
        hasValue = ReadContent(header, *type, placeType, place);
    }
    else if (header.kind != ElementKind::Null && !reader.CanPassBy())
    {
        // Without a type the parts cannot be read, and so not skipped either, unless the reader
        // can jump over them. If it can, the element counts as one without a value.
        throw SerialiseError("the type of \"" + std::string(header.name) + "\" is not known");
    }
    reader.End();
    return hasValue;
}

bool GraphReader::ReadContent(const ElementHeader& header, const Type& type, const Type& placeType,
                              void* place)
{
    // A type that is stored as optional means the same here as the type inside it.
    if (type.kind == TypeKind::Optional)
    {
        return ReadContent(header, type.element(), placeType, place);
    }
    if (placeType.kind == TypeKind::Optional)
    {
        // The value is made first, to have memory to read into, and is taken away again if the
        // element turns out to be null.
        const bool hasValue =
            ReadContent(header, type, placeType.element(), placeType.optional->emplace(place));
        if (!hasValue)
        {
            placeType.optional->reset(place);
        }
        return hasValue;
    }
    // These places hold a pointer to an object, which has to be created; all others are filled
    // where they are.
    if (placeType.kind == TypeKind::Shared || placeType.kind == TypeKind::Boxed)
    {
        return ReadObject(header, type, placeType, place);
    }
    // The place has room for its own type only, so a derived one is no use here. Identifiers are
    // compared because different types may be stored under the same one.
    if (!HaveSameIdentifier(type, placeType))
    {
        RefuseKind(type, placeType);
    }
    return Fill(header.kind, placeType, place);
}

bool GraphReader::ReadObject(const ElementHeader& header, const Type& type, const Type& placeType,
                             void* place)
{
    const Type* ownType = &type;
    if (placeType.kind == TypeKind::Shared)
    {
        const Type& wanted = placeType.element();
        if (HaveSameIdentifier(type, wanted))
        {
            // With the same identifier the type that the place asks for is created, not the one
            // found under that name. Any other type has to be derived from the wanted one.
            ownType = &wanted;
        }
        else if (!type.IsA(wanted))
        {
            RefuseKind(type, wanted);
        }
    }

    const std::shared_ptr<void> object = Make(*ownType);
    // Shares the object instead of copying it, so that what is filled in below shows up wherever
    // this value has gone.
    const Value content(object, *ownType);
    if (header.id)
    {
        // Known before it is filled: its parts may refer to it.
        known.insert_or_assign(*header.id, content);
    }
    if (!Fill(header.kind, *ownType, object.get()))
    {
        return false;
    }
    if (placeType.kind == TypeKind::Boxed)
    {
        *static_cast<Value*>(place) = content;
    }
    else
    {
        // The result needs no look, as the type was compared with the wanted one above.
        placeType.shared->set(place, object, *ownType);
    }
    return true;
}

void GraphReader::PlaceKnown(const ElementHeader& header, const Type& placeType, void* place) const
{
    // Only objects that have been begun already are in the table, so a reference can point upwards
    // in the document, also to an object that is still being filled.
    const auto found = known.find(header.id.value_or(0));
    if (found == known.end())
    {
        throw SerialiseError("\"" + std::string(header.name) +
                             "\" refers to an object that the document does not hold");
    }
    const Value& object = found->second;
    if (placeType.kind == TypeKind::Optional)
    {
        // The reference is meant for what lies inside the optional, so that is created and the
        // search repeated for it.
        PlaceKnown(header, placeType.element(), placeType.optional->emplace(place));
    }
    else if (placeType.kind == TypeKind::Boxed)
    {
        *static_cast<Value*>(place) = object;
    }
    else if (placeType.kind != TypeKind::Shared ||
             !placeType.shared->set(place, object.Content(), *object.ContentType()))
    {
        // Reached when the place holds a plain value, which cannot share an object, or when set
        // declines the object's type.
        RefuseKind(*object.ContentType(), placeType);
    }
}

bool GraphReader::Fill(ElementKind kind, const Type& type, void* value)
{
    // The kind decides which parts are read next. Were it not to fit the type, the functions below
    // would use access tables that belong to other kinds.
    if (kind != ElementKindOf(type))
    {
        throw SerialiseError(type.FullName() + " is stored as something else");
    }
    // Simple values have nothing inside them and do not count towards the depth.
    if (kind == ElementKind::Simple)
    {
        return reader.ReadSimple(type, value);
    }
    // Each level costs several nested calls, so the document must not decide how deep they go.
    // With 200 containers open the next one is refused.
    if (++depth > maximumDepth)
    {
        throw SerialiseError("the objects lie too deep in each other");
    }
    switch (kind)
    {
    case ElementKind::Collection:
        ReadList(type, value);
        break;
    case ElementKind::Dictionary:
        ReadDictionary(type, value);
        break;
    case ElementKind::SingleArray:
    case ElementKind::MultiArray:
        ReadArray(kind, type, value);
        break;
    default:
        ReadProperties(type, value);
        break;
    }
    --depth;
    return true;
}

void GraphReader::ReadProperties(const Type& type, void* owner)
{
    const std::size_t count = reader.BeginProperties();
    for (std::size_t index = 0; index < count; ++index)
    {
        const ElementHeader header = reader.Begin();
        // Found by name, so the order in the document does not matter, and a property that is
        // missing there keeps the value it has.
        const Member* member = type.FindMember(header.name);
        if (member != nullptr && member->isProperty && !member->attributes.Has<NotStored>())
        {
            ReadMember(header, *member, owner);
        }
        else
        {
            // Properties that the type no longer has, or does not store, are read and dropped.
            PassBy(header, nullptr);
        }
    }
    reader.EndProperties();
}

void GraphReader::ReadMember(const ElementHeader& header, const Member& member, void* owner)
{
    const Type& type = member.ValueType();
    void* const place = member.Address(owner);
    // Only a member with an address can be filled directly. The others get a separate value, which
    // is handed over through Write.
    if (place != nullptr && type.kind != TypeKind::Object)
    {
        ReadPlace(header, &StoredType(type), type, place);
        return;
    }
    // An object starts afresh: what its owner has set in it does not shine through.
    const std::shared_ptr<void> value = Make(type);
    // Write is left out for null, so the member then keeps what it had.
    if (ReadPlace(header, &StoredType(type), type, value.get()))
    {
        member.Write(owner, value.get());
    }
}

void GraphReader::PassBy(const ElementHeader& header, const Type* expected)
{
    // A boxed value takes any type. Objects in the dropped part still enter the table of known
    // ones, so later references to them can be resolved.
    Value nobodyTakesIt;
    ReadPlace(header, expected, TypeOf<Value>(), &nobodyTakesIt);
}

void GraphReader::ReadList(const Type& type, void* list)
{
    const Type& own = type.element();
    const Type& itemType = ItemType(reader.ReadItemTypes(ElementKind::Collection).item, own);

    // Its capacity: lists grow by themselves.
    for (std::size_t rest = reader.BeginProperties(); rest > 0; --rest)
    {
        // The expected type is given because the header may leave it out.
        PassBy(reader.Begin(), &TypeOf<int>());
    }
    reader.EndProperties();

    // The list may have been filled when its owner was created, and those items must not mix with
    // the stored ones.
    type.list->clear(list);
    for (std::size_t rest = reader.BeginItems(); rest > 0; --rest)
    {
        reader.BeginItem({});
        // A null item still takes its place in the list, so the others keep their positions. The
        // address from append is not used after the next one is added.
        ReadPlace(reader.Begin(), &itemType, own, type.list->append(list));
        reader.EndItem();
    }
    reader.EndItems();
}

void GraphReader::ReadDictionary(const Type& type, void* dictionary)
{
    const DocumentReader::ItemTypes types = reader.ReadItemTypes(ElementKind::Dictionary);
    const Type& keyType = ItemType(types.key, type.key());
    const Type& itemType = ItemType(types.item, type.element());
    for (std::size_t rest = reader.BeginProperties(); rest > 0; --rest)
    {
        // Nothing here needs these properties, but the items come after them.
        PassBy(reader.Begin(), nullptr);
    }
    reader.EndProperties();

    type.dictionary->clear(dictionary);
    for (std::size_t rest = reader.BeginItems(); rest > 0; --rest)
    {
        reader.BeginItem({});
        // The key is read into memory of its own, since the place of the item can only be asked
        // for once the key is complete.
        const std::shared_ptr<void> key = Make(type.key());
        if (!ReadPlace(reader.Begin(), &keyType, type.key(), key.get()))
        {
            throw SerialiseError("an entry of a dictionary has no key");
        }
        ReadPlace(reader.Begin(), &itemType, type.element(),
                  type.dictionary->item(dictionary, key.get()));
        reader.EndItem();
    }
    reader.EndItems();
}

void GraphReader::ReadArray(ElementKind kind, const Type& type, void* array)
{
    const ArrayAccess& access = *type.array;
    const Type& own = type.element();
    const Type& itemType = ItemType(reader.ReadItemTypes(kind).item, own);

    const bool hasIndexes = kind == ElementKind::MultiArray;
    std::vector<int> lengths = hasIndexes ? reader.ReadLengths() : std::vector<int>();
    const std::size_t count = reader.BeginItems();
    if (!hasIndexes)
    {
        // A SingleArray has no stored lengths; the count of its items is its length.
        lengths = {static_cast<int>(count)};
    }
    // Every item is in the document, so that lengths cannot ask for more memory than it is worth.
    double size = 1;
    // A product of ints could overflow: 65536 times 65536 would wrap to 0 in 32 bits and seem to
    // fit an empty array, whereas a double holds 4294967296.
    for (const int length : lengths)
    {
        size *= length;
    }
    // Tested separately because two negative lengths have a positive product: -2 times -3 would
    // fit 6 items.
    const bool isNegative =
        std::any_of(lengths.begin(), lengths.end(), [](int l) { return l < 0; });
    if (std::cmp_not_equal(lengths.size(), access.rank) || isNegative ||
        size != static_cast<double>(count))
    {
        throw SerialiseError("the lengths of an array do not fit its items");
    }
    // Memory is asked for only now that the lengths agree with the count, which the reader has
    // checked against the rest of the document.
    access.create(array, lengths);

    // Stays empty for a SingleArray, and BeginItem then reads no indexes.
    std::vector<int> indexes(hasIndexes ? lengths.size() : 0);
    for (std::size_t item = 0; item < count; ++item)
    {
        reader.BeginItem(indexes);
        std::size_t position = hasIndexes ? 0 : item;
        for (std::size_t dimension = 0; dimension < indexes.size(); ++dimension)
        {
            // Each index is tested by itself, since a wrong one can still give a position inside
            // the array: in 3 by 4, the indexes 0 and 5 would land on 5, the place of 1 and 1.
            if (indexes[dimension] < 0 || indexes[dimension] >= lengths[dimension])
            {
                throw SerialiseError("an item lies outside of its array");
            }
            // The last index runs fastest. In an array of 3 by 4 the indexes 1 and 2 give first 0
            // * 3 + 1 = 1, then 1 * 4 + 2 = 6.
            position = position * static_cast<std::size_t>(lengths[dimension]) +
                       static_cast<std::size_t>(indexes[dimension]);
        }
        ReadPlace(reader.Begin(), &itemType, own, access.at(array, position));
        reader.EndItem();
    }
    reader.EndItems();
}

} // namespace engine
