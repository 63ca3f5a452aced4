/*
 * Fills described values from property trees, guided by the kind of each type.
 * DeserializeFromPropertyTree makes a new object and hands it to ReadTree, which picks a reader
 * for objects, lists, arrays or dictionaries; these call ReadTree again for child trees and
 * ReadText for single values. ReadText falls back to a default when TryParseValueType refuses the
 * text. Values are passed as bare addresses, so type and address must belong together at every
 * step.
 */
#include "framework/json/JsonDeserializer.h"

#include "engine/core/DateTime.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guid.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/json/JsonFields.h"
#include "framework/json/JsonMarkers.h"
#include "framework/json/JsonSerializer.h"
#include "framework/log/Log.h"
#include "framework/utility/Exceptions.h"
#include "framework/utility/ReflectionUtility.h"

#include <stdexcept>

namespace Stavix
{
namespace
{

using engine::Type;
using engine::TypeKind;

// Makes a fresh value and moves it over the old one. The target must already be a living value,
// because it is assigned to, not constructed.
void SetDefault(const Type& type, void* value)
{
    type.value.moveAssign(value, type.Create().get());
}

// T must be exactly the type stored at the address, since the cast is unchecked: writing 64 bits
// into a 32-bit field would overwrite its neighbour. Without a parsed value the target stays as it
// was.
template <class T>
bool Set(void* value, std::optional<T> parsed)
{
    if (parsed)
    {
        *static_cast<T*>(value) = std::move(*parsed);
    }
    return parsed.has_value();
}

template <class Integer>
bool SetInteger(void* value, std::string_view text)
{
    return Set(value, engine::ParseInt<Integer>(text));
}

/// One character, or the number of one.
std::optional<char16_t> ParseCharacter(std::string_view text)
{
    // The character reading comes first, so "7" is the character 7 and not code 7, while "65"
    // gives A. A character that needs two UTF-16 units does not fit here and is then tried as a
    // number.
    const std::u16string units = engine::ToUtf16(text);
    if (units.size() == 1)
    {
        return units[0];
    }
    const std::optional<std::uint16_t> code = engine::ParseInt<std::uint16_t>(text);
    return code ? std::optional(static_cast<char16_t>(*code)) : std::nullopt;
}

bool SetEnumeration(const Type& type, void* value, std::string_view text)
{
    std::optional<std::int64_t> number = engine::ParseInt<std::int64_t>(text);
    // Names are looked up only when the text is no number. A number is written without a check
    // that the enumeration has a name for it.
    if (!number)
    {
        number = type.ValueNumber(text);
    }
    if (number)
    {
        type.WriteEnumeration(value, *number);
    }
    return number.has_value();
}

/// The class that a tree names for its object, as long as it is of the declared kind.
const Type& ClassFor(const Type& declared, const PropertyTree& tree)
{
    const PropertyPtr* const name = tree.Properties().Find(JsonSerializer::EncodedTypeKey);
    if (name == nullptr || (*name)->Value().empty())
    {
        return declared;
    }
    const Type* const named = ReflectionUtility::GetTypeIncludingFormerNames((*name)->Value());
    // Former names count too, so older texts still find a renamed class. The IsA test keeps an
    // unrelated class from being stored where the declared one is expected; the declared class is
    // used instead.
    if (named == nullptr || !named->IsA(declared))
    {
        Log::WarningFormat("There is no {0} of type '{1}'", declared.FullName(), (*name)->Value());
        return declared;
    }
    return *named;
}

void ReadObject(const Type& type, void* object, const PropertyTree& tree)
{
    if (void* custom = type.Upcast(object, engine::TypeOf<ICustomJsonSerialization>()))
    {
        // Such an object reads the whole tree itself: no fields are matched here, and
        // OnDeserialization is not called from here.
        return static_cast<ICustomJsonSerialization*>(custom)->Deserialize(tree);
    }
    // Keys without a field are passed over in silence, and fields without a key keep what they
    // held. Single values are read before child trees, whatever their order in the text.
    for (const auto& [key, property] : tree.Properties())
    {
        if (const engine::Member* field = GetFieldForKey(type, key))
        {
            JsonDeserializer::ReadText(field->ValueType(), field->Address(object),
                                       property->Value(), field->name);
        }
    }
    for (const auto& [key, child] : tree.PropertyTrees())
    {
        if (const engine::Member* field = GetFieldForKey(type, key))
        {
            JsonDeserializer::ReadTree(field->ValueType(), field->Address(object), child);
        }
    }
    // Comes after both loops, so the callback sees every field that the tree supplies.
    if (void* callback = type.Upcast(object, engine::TypeOf<IDeserializationCallback>()))
    {
        static_cast<IDeserializationCallback*>(callback)->OnDeserialization();
    }
}

void ReadShared(const Type& type, void* value, const PropertyTreePtr& tree)
{
    // Goes through DeserializeFromPropertyTree, so the tree may name a derived class here. An
    // object held directly as a field is read in place by ReadTree and keeps its declared class.
    const engine::Value object =
        JsonDeserializer::DeserializeFromPropertyTree(type.element(), tree);
    // The old object is let go even when no new one could be made, which leaves the pointer null.
    // The real class goes along with the new object, as it may differ from the declared element.
    type.shared->reset(value);
    if (!object.IsNull())
    {
        type.shared->set(value, object.Content(), *object.ContentType());
    }
}

/// Values come before objects, as trees keep them.
void ReadList(const Type& type, void* list, const PropertyTree& tree)
{
    type.list->clear(list);
    // Keys serve only to name an item in the log; position comes from the order of appending. With
    // an object under "0" and a number under "1", the number becomes the first item.
    for (const auto& [key, property] : tree.Properties())
    {
        JsonDeserializer::ReadText(type.element(), type.list->append(list), property->Value(),
                                   "array[" + key + "]");
    }
    for (const auto& [key, child] : tree.PropertyTrees())
    {
        JsonDeserializer::ReadTree(type.element(), type.list->append(list), child);
    }
}

void ReadDictionary(const Type& type, void* dictionary, const PropertyTree& tree)
{
    type.dictionary->clear(dictionary);
    // One key object serves all entries. ReadText replaces its content each time, with the default
    // when the text does not fit, so nothing of the previous key remains.
    const std::shared_ptr<void> key = type.key().Create();
    const auto itemOf = [&](const std::string& text) {
        JsonDeserializer::ReadText(type.key(), key.get(), text, "key");
        return type.dictionary->item(dictionary, key.get());
    };
    for (const auto& [text, property] : tree.Properties())
    {
        JsonDeserializer::ReadText(type.element(), itemOf(text), property->Value(), "value");
    }
    for (const auto& [text, child] : tree.PropertyTrees())
    {
        JsonDeserializer::ReadTree(type.element(), itemOf(text), child);
    }
}

std::size_t MemberCount(const PropertyTree& tree)
{
    // Both kinds count, since a row may mix them: two numbers and one object make three items.
    return tree.Properties().Size() + tree.PropertyTrees().Size();
}

/// The length of each dimension, as the first row tells it.
std::vector<int> LengthsOf(const PropertyTree& tree, int rank)
{
    std::vector<int> lengths;
    const PropertyTree* row = &tree;
    // Follows the first child tree down through the dimensions. [[1,2,3],[4,5,6]] with rank 2
    // gives 2, then 3. Where no child tree is left, the remaining lengths are 0.
    for (int dimension = 0; dimension < rank; ++dimension)
    {
        lengths.push_back(row != nullptr ? static_cast<int>(MemberCount(*row)) : 0);
        const bool hasRows = row != nullptr && !row->PropertyTrees().IsEmpty();
        row = hasRows ? row->PropertyTrees().begin()->second.get() : nullptr;
    }
    return lengths;
}

/// Fills one row, or a row of rows; what the tree lacks keeps its default.
void FillArray(const Type& type, void* array, const PropertyTree& tree, std::size_t start,
               int dimension)
{
    const Type& element = type.element();
    std::size_t stride = 1; // items between neighbours in this dimension
    // In a table of 2 by 3, rows lie 3 items apart and items in a row 1 apart, so row 1, column 2
    // is at 1 * 3 + 2 = 5.
    for (int inner = dimension + 1; inner < type.array->rank; ++inner)
    {
        stride *= static_cast<std::size_t>(type.array->length(array, inner));
    }
    // Runs to the array's own length, so items of a later row that go beyond the length of the
    // first are not read.
    for (int index = 0; index < type.array->length(array, dimension); ++index)
    {
        // Looks items up by their index as text, so values and objects that are mixed in one row
        // keep their places, unlike in ReadList.
        const std::string key = std::to_string(index);
        const std::size_t position = start + static_cast<std::size_t>(index) * stride;
        const PropertyTreePtr* const child = tree.PropertyTrees().Find(key);
        if (dimension + 1 < type.array->rank)
        {
            if (child != nullptr)
            {
                FillArray(type, array, **child, position, dimension + 1);
            }
        }
        else if (child != nullptr)
        {
            JsonDeserializer::ReadTree(element, type.array->at(array, position), *child);
        }
        else if (const PropertyPtr* const property = tree.Properties().Find(key))
        {
            JsonDeserializer::ReadText(element, type.array->at(array, position),
                                       (*property)->Value(), "array[" + key + "]");
        }
    }
}

void ReadArray(const Type& type, void* array, const PropertyTree& tree)
{
    const std::vector<int> lengths = LengthsOf(tree, type.array->rank);
    // A double, because the product of several lengths could overflow an integer. With 1,000 rows,
    // of which the first has 1,000 items and the others are empty, some 2,000 members ask for
    // 1,000,000 items, above the limit of 100,000. Rank 1 is exempt, since its length is the
    // number of members written out.
    double items = 1;
    for (const int length : lengths)
    {
        items *= length;
    }
    // A few long rows could ask for more memory than any text is worth.
    if (type.array->rank > 1 && items > JsonDeserializer::mostImpliedItems)
    {
        Log::ErrorFormat("An array of {0} items is too large", items);
        return SetDefault(type, array);
    }
    // Has to come before FillArray, which takes the lengths from the array itself.
    type.array->create(array, lengths);
    FillArray(type, array, tree, 0, 0);
}

/// Lists and dictionaries of anything, where nothing else is declared.
engine::Value ReadAnything(const PropertyTreePtr& tree)
{
    using List = engine::Array<engine::Value>;
    using Dictionary = engine::Dictionary<std::string, engine::Value>;
    // The elements are Boxed in turn, so nested trees come back here through ReadTree and any
    // depth is read the same way.
    return JsonDeserializer::DeserializeFromPropertyTree(
        tree->HasSequentialLayout ? engine::TypeOf<List>() : engine::TypeOf<Dictionary>(), tree);
}

} // namespace

engine::Value JsonDeserializer::DeserializeFromPropertyTree(const Type& type,
                                                            const PropertyTreePtr& tree)
{
    if (tree == nullptr)
    {
        Exceptions::Throw(std::invalid_argument("Property tree cannot be null"));
        return {};
    }
    // Whoever asks for a tree gets this very one, not an object built from it.
    if (&type == &engine::TypeOf<PropertyTree>())
    {
        return {tree, type};
    }
    // Only objects look for a class name. In a dictionary the same key is an ordinary entry.
    const Type& made = type.kind == TypeKind::Object ? ClassFor(type, *tree) : type;
    std::shared_ptr<void> object = made.Create();
    if (object == nullptr)
    {
        Log::ErrorFormat("An object of type {0} cannot be created", made.FullName());
        return {};
    }
    ReadTree(made, object.get(), tree);
    // Carries the class that was really made, which ReadShared needs to store the object properly.
    return {std::move(object), made};
}

void JsonDeserializer::ReadTree(const Type& type, void* value, const PropertyTreePtr& tree)
{
    switch (type.kind)
    {
    case TypeKind::Object:
        return ReadObject(type, value, *tree);
    case TypeKind::Shared:
        return ReadShared(type, value, tree);
    case TypeKind::Optional:
        // The optional gets an element first, so that there is an address to read into.
        return ReadTree(type.element(), type.optional->emplace(value), tree);
    case TypeKind::Boxed:
        *static_cast<engine::Value*>(value) = ReadAnything(tree);
        return;
    case TypeKind::List:
        return ReadList(type, value, *tree);
    case TypeKind::Array:
        return ReadArray(type, value, *tree);
    case TypeKind::Dictionary:
        return ReadDictionary(type, value, *tree);
    default:
        // Numbers, texts and other single values end here: a tree cannot be turned into one, so
        // the field gets its default.
        Log::ErrorFormat("An object cannot be read as {0}", type.FullName());
        SetDefault(type, value);
    }
}

void JsonDeserializer::ReadText(const Type& type, void* value, std::string_view text,
                                std::string_view name)
{
    // Checked before any parsing, so that an optional becomes empty. Otherwise an optional text
    // would hold the word "null".
    if (text == "null")
    {
        return SetDefault(type, value);
    }
    if (!TryParseValueType(type, value, text))
    {
        Log::ErrorFormat("Can't parse and match type for field: {0} with value '{1}'", name, text);
        SetDefault(type, value);
    }
}

bool JsonDeserializer::TryParseValueType(const Type& type, void* value, std::string_view text)
{
    // The C++ type in each case has to match how that kind is stored, because Set writes through
    // an unchecked cast.
    switch (type.kind)
    {
    case TypeKind::Boolean:
        return Set(value, engine::ParseBool(text));
    case TypeKind::Int8:
        return SetInteger<std::int8_t>(value, text);
    case TypeKind::UInt8:
        return SetInteger<std::uint8_t>(value, text);
    case TypeKind::Int16:
        return SetInteger<std::int16_t>(value, text);
    case TypeKind::UInt16:
        return SetInteger<std::uint16_t>(value, text);
    case TypeKind::Int32:
        return SetInteger<std::int32_t>(value, text);
    case TypeKind::UInt32:
        return SetInteger<std::uint32_t>(value, text);
    case TypeKind::Int64:
        return SetInteger<std::int64_t>(value, text);
    case TypeKind::UInt64:
        return SetInteger<std::uint64_t>(value, text);
    case TypeKind::Character:
        return Set(value, ParseCharacter(text));
    case TypeKind::Float:
        return Set(value, engine::ParseFloat(text, engine::NumberForm::Any));
    case TypeKind::Double:
        return Set(value, engine::ParseDouble(text, engine::NumberForm::Any));
    case TypeKind::Text:
        // Any text fits, so this case cannot fail; an empty one is kept as an empty string.
        return Set(value, std::optional(std::string(text)));
    case TypeKind::DateTime:
        return Set(value, engine::ParseDate(text));
    case TypeKind::TimeSpan:
        return Set(value, engine::ParseTimeSpan(text));
    case TypeKind::Guid:
        return Set(value, engine::Guid::Parse(text));
    case TypeKind::Enumeration:
        return SetEnumeration(type, value, text);
    case TypeKind::Boxed:
        // The text is boxed as it is. With nothing declared, "5" is not turned into a number.
        return Set(value, std::optional(engine::Value(text)));
    case TypeKind::Optional:
        return TryParseValueType(type.element(), type.optional->emplace(value), text);
    default:
        // Objects, lists, arrays, dictionaries and shared pointers cannot come from a single text.
        // ReadText then logs it and sets the default.
        return false;
    }
}

} // namespace Stavix
