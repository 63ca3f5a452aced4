/*
 * Fills values in memory from JSON, guided by run-time descriptions of their types. Read switches
 * on the kind of the type and writes through an untyped pointer, which must lead to an already
 * constructed value of that type. Containers and structures call back into Read for their parts,
 * so the recursion follows the nesting of the JSON. Where the JSON may choose the type, as for
 * shared records and mixed values, the type comes from the registry, and a new value is created
 * and filled before it is stored. Errors are thrown from the JSON value at fault; parts written
 * before a throw stay written.
 */
#include "engine/scene/ValueReader.h"

#include "engine/core/Colour.h"
#include "engine/core/DateTime.h"
#include "engine/core/Guid.h"
#include "engine/core/Log.h"
#include "engine/core/Quaternion.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Palette.h"
#include "engine/scene/Layers.h"

#include <algorithm>
#include <limits>

namespace engine
{

namespace
{

// Value must point at a Number. The range is checked in 64 bits before the cast, so for
// std::uint8_t both 300 and -1 throw instead of wrapping to 44 and 255. For 64-bit targets the
// check is compiled out.
template <class Number>
void ReadInteger(const JsonValue& json, void* value)
{
    const std::int64_t number = json.Integer();
    if constexpr (sizeof(Number) < sizeof(std::int64_t))
    {
        if (number < std::numeric_limits<Number>::min() ||
            number > std::numeric_limits<Number>::max())
        {
            throw json.Error("the number " + ToText(number) + " does not fit here");
        }
    }
    *static_cast<Number*>(value) = static_cast<Number>(number);
}

// Accepts a number as well as a name. A number is written as it stands, without a look at whether
// the enumeration has a value for it, while an unknown name throws.
void ReadEnumeration(const JsonValue& json, const Type& type, void* value)
{
    if (json.IsNumber())
    {
        type.WriteEnumeration(value, json.Integer());
        return;
    }
    const std::optional<std::int64_t> number = type.ValueNumber(json.Text());
    if (!number)
    {
        throw json.Error("\"" + json.Text() + "\" is no value of " + type.FullName());
    }
    type.WriteEnumeration(value, *number);
}

/// Forms of their own, for structures that people write often. False when the JSON is not in one.
bool ReadShortForm(const JsonValue& json, const Type& type, void* value)
{
    // A layer mask has no other form than this: the JSON is read as an array whatever it is, and
    // ReadObject never gets to its fields. An empty array gives an empty mask.
    if (type.identity == typeid(LayerMask))
    {
        // Collected apart and stored at the end, so an unknown layer name throws with the old mask
        // still in place.
        LayerMask mask;
        for (const JsonValue& name : json.Array())
        {
            const int number = Layers::Number(name.Text());
            if (number < 0)
            {
                throw name.Error("there is no layer \"" + name.Text() + "\"");
            }
            // Each layer sets the bit of its number: layers 0 and 3 give 1 | 8 = 9. A name given
            // twice changes nothing.
            mask.bits |= 1u << number;
        }
        *static_cast<LayerMask*>(value) = mask;
        return true;
    }
    // Three numbers are taken as angles. An array of another length, or an object, returns false
    // below and is then read field by field in ReadObject.
    if (type.identity == typeid(Quaternion) && json.IsArray() && json.Array().size() == 3)
    {
        const JsonValue::Items& degrees = json.Array();
        *static_cast<Quaternion*>(value) = Quaternion::Euler(
            static_cast<float>(degrees[0].Number()), static_cast<float>(degrees[1].Number()),
            static_cast<float>(degrees[2].Number()));
        return true;
    }
    if (type.identity == typeid(Colour) && json.IsText())
    {
        *static_cast<Colour*>(value) = Palette::Read(json);
        return true;
    }
    return false;
}

/// A key of a mixed dictionary: text, or "Type.Value" for a value of an enumeration.
Value MixedKey(const JsonValue& json)
{
    const std::string& text = json.Text();
    const std::size_t point = text.rfind('.');
    const Type* type =
        point != std::string::npos ? TypeRegistry::Instance().Find(text.substr(0, point)) : nullptr;
    if (type == nullptr || type->kind != TypeKind::Enumeration)
    {
        return text;
    }
    const std::shared_ptr<void> key = type->Create();
    JsonValue name = text.substr(point + 1);
    // The cut-off name is a new JSON value, so it takes over the place of the whole key for the
    // error that ReadEnumeration may throw.
    name.SetPlace(json.Place());
    ReadEnumeration(name, *type, key.get());
    return Value(key, *type);
}

} // namespace

void ValueReader::Read(const JsonValue& json, const Type& type, void* value) const
{
    switch (type.kind)
    {
    case TypeKind::Boolean:
        *static_cast<bool*>(value) = json.Flag();
        break;
    case TypeKind::Int8:
        ReadInteger<std::int8_t>(json, value);
        break;
    case TypeKind::UInt8:
        ReadInteger<std::uint8_t>(json, value);
        break;
    case TypeKind::Int16:
        ReadInteger<std::int16_t>(json, value);
        break;
    case TypeKind::UInt16:
        ReadInteger<std::uint16_t>(json, value);
        break;
    case TypeKind::Int32:
        ReadInteger<std::int32_t>(json, value);
        break;
    case TypeKind::UInt32:
        ReadInteger<std::uint32_t>(json, value);
        break;
    case TypeKind::Int64:
    case TypeKind::UInt64:
        ReadInteger<std::int64_t>(json, value);
        break;
    case TypeKind::Character:
        ReadInteger<char16_t>(json, value);
        break;
    case TypeKind::Float:
        *static_cast<float*>(value) = static_cast<float>(json.Number());
        break;
    case TypeKind::Double:
        *static_cast<double*>(value) = json.Number();
        break;
    case TypeKind::Text:
        *static_cast<std::string*>(value) = json.Text();
        break;
    case TypeKind::Enumeration:
        ReadEnumeration(json, type, value);
        break;
    // Null empties the optional. Otherwise emplace gives the place of a contained value, which is
    // then read like one of the element type, so an optional may hold whatever Read can fill.
    case TypeKind::Optional:
        if (json.IsNull())
        {
            type.optional->reset(value);
        }
        else
        {
            Read(json, type.element(), type.optional->emplace(value));
        }
        break;
    case TypeKind::Reference:
        ReadReference(json, type, value);
        break;
    case TypeKind::Shared:
        ReadShared(json, type, value);
        break;
    case TypeKind::Boxed:
        ReadBoxed(json, value);
        break;
    case TypeKind::List:
        // What the list held before is dropped, so the JSON replaces the content and does not add
        // to it. Each item is read straight into the place that append returns.
        type.list->clear(value);
        for (const JsonValue& item : json.Array())
        {
            Read(item, type.element(), type.list->append(value));
        }
        break;
    case TypeKind::Array:
        ReadArray(json, type, value);
        break;
    case TypeKind::Dictionary:
        ReadDictionary(json, type, value);
        break;
    case TypeKind::Object:
        ReadObject(json, type, value);
        break;
    // These kinds have no JSON form here, so a field of such a type throws when it is named,
    // whatever its value looks like.
    case TypeKind::Decimal:
    case TypeKind::DateTime:
    case TypeKind::TimeSpan:
    case TypeKind::Guid:
    case TypeKind::TypeName:
        throw json.Error("a value of type " + type.FullName() + " cannot be written by hand");
    }
}

void ValueReader::ReadMember(const JsonMember& json, const Type& type, void* owner) const
{
    const Member* member = type.FindMember(json.name);
    if (member == nullptr)
    {
        throw json.value.Error(type.FullName() + " has no field \"" + json.name + "\"");
    }
    const Type& valueType = member->ValueType();
    // A member with an address is filled in place, which keeps the parts of a nested structure
    // that the JSON does not mention. One without an address is read into a fresh value and handed
    // over through Write, so there the unmentioned parts come from the new value.
    if (void* place = member->Address(owner))
    {
        Read(json.value, valueType, place);
        return;
    }
    const std::shared_ptr<void> value = valueType.Create();
    Read(json.value, valueType, value.get());
    member->Write(owner, value.get());
}

// Tries the forms in a fixed order: short form, main member, array of fields, object. Fields that
// the JSON leaves out keep the value they had.
void ValueReader::ReadObject(const JsonValue& json, const Type& type, void* value) const
{
    if (ReadShortForm(json, type, value))
    {
        return;
    }
    const MainMember* const main = type.attributes.Find<MainMember>();
    // Comes before the array form: a type with a main member takes an array as the value of that
    // member, not as a list of its fields. Only an object reaches the named fields of such a type.
    if (main != nullptr && !json.IsObject())
    {
        ReadMember({std::string(main->name), json}, type, value);
        return;
    }
    if (json.IsArray())
    {
        const auto isOptional = [](const auto& member) {
            return member->ValueType().kind == TypeKind::Optional;
        };
        const std::size_t given = json.Array().size();
        // Fields may be missing only at the end and only if every one of them is optional. With
        // four members of which the last two are optional, two, three or four items pass; one or
        // five throw.
        if (given > type.members.size() ||
            !std::all_of(type.members.begin() + static_cast<std::ptrdiff_t>(given),
                         type.members.end(), isOptional))
        {
            throw json.Error(type.FullName() + " has " + ToText(type.members.size()) +
                             " fields, not " + ToText(given));
        }
        for (std::size_t index = 0; index < given; ++index)
        {
            ReadMember({type.members[index]->name, json.Array()[index]}, type, value);
        }
        return;
    }
    for (const JsonMember& member : json.Object())
    {
        // Here "type" is reserved: ReadShared and ReadBoxed have used it to choose the class, and
        // ReadMember would throw for it where the class has no such field.
        if (member.name != "type")
        {
            ReadMember(member, type, value);
        }
    }
}

void ValueReader::ReadArray(const JsonValue& json, const Type& type, void* value) const
{
    // One array inside the other for each dimension; the first row tells the lengths.
    std::vector<int> lengths;
    const JsonValue* row = &json;
    for (int dimension = 0; dimension < type.array->rank; ++dimension)
    {
        // Once a row is empty there is nothing further in to measure, so the remaining lengths are
        // 0: [] with rank 2 gives {0, 0}.
        lengths.push_back(row == nullptr ? 0 : static_cast<int>(row->Array().size()));
        row = row != nullptr && !row->Array().empty() ? &row->Array().front() : nullptr;
    }
    type.array->create(value, lengths);

    // Counts the elements over all rows, so the last dimension runs fastest. [[1, 2, 3], [4, 5,
    // 6]] gives the lengths {2, 3}, and the 4 goes to position 3.
    std::size_t position = 0;
    // Gets itself as its first argument because a lambda cannot name itself. It descends one
    // dimension per call and reads an element when all dimensions are used up.
    const auto fill = [&](const auto& self, const JsonValue& items, std::size_t dimension) -> void {
        if (dimension == lengths.size())
        {
            Read(items, type.element(), type.array->at(value, position++));
            return;
        }
        // Lengths were taken from the first row alone, so every other row is compared here.
        // Without this a longer row would push position past the elements that create made.
        if (static_cast<int>(items.Array().size()) != lengths[dimension])
        {
            throw items.Error("all rows need the same length");
        }
        for (const JsonValue& item : items.Array())
        {
            self(self, item, dimension + 1);
        }
    };
    fill(fill, json, 0);
}

void ValueReader::ReadDictionary(const JsonValue& json, const Type& type, void* value) const
{
    const Type& keyType = type.key();
    type.dictionary->clear(value);
    for (const JsonMember& member : json.Object())
    {
        JsonValue keyText = member.name;
        keyText.SetPlace(member.value.Place());
        // Names in a JSON object are text, so a numeric key is turned into a number first: "12"
        // becomes 12, and Read then checks it against the range of the key type.
        if (keyType.IsNumber())
        {
            const std::optional<int> number = ParseInt(member.name);
            if (!number)
            {
                throw member.value.Error("the key \"" + member.name + "\" is no number");
            }
            keyText = *number;
        }
        const std::shared_ptr<void> key = keyType.Create();
        if (keyType.kind == TypeKind::Boxed)
        {
            *static_cast<Value*>(key.get()) = MixedKey(keyText);
        }
        else
        {
            Read(keyText, keyType, key.get());
        }
        // The key has to be complete before this, as item looks up the place for the value by it.
        Read(member.value, type.element(), type.dictionary->item(value, key.get()));
    }
}

void ValueReader::ReadShared(const JsonValue& json, const Type& type, void* value) const
{
    if (json.IsNull())
    {
        type.shared->reset(value);
        return;
    }
    const Type* recordType = &type.element();
    // "type" chooses a class only where the element is an object type and the JSON is an object;
    // otherwise the record is of the element type itself.
    const bool mayNameType = recordType->kind == TypeKind::Object && json.IsObject();
    if (const JsonValue* name = mayNameType ? json.Find("type") : nullptr)
    {
        recordType = TypeRegistry::Instance().Find(name->Text());
        // The named class must be the element type or derived from it, since the handle will be
        // used as one to the element type.
        if (recordType == nullptr || !recordType->IsA(type.element()))
        {
            throw name->Error("\"" + name->Text() + "\" is no " + type.element().FullName());
        }
    }
    const std::shared_ptr<void> record = recordType->Create();
    if (record == nullptr)
    {
        throw json.Error(recordType->FullName() +
                         " is abstract: name a class derived from it as \"type\"");
    }
    // The record is filled before the handle takes it, so a throw in here leaves the old record in
    // the handle.
    Read(json, *recordType, record.get());
    type.shared->set(value, record, *recordType);
}

// The JSON alone decides what type goes into the box, as there is no declared type to go by: whole
// numbers are stored through Int, fractions as float. Where another type is needed, the object
// form names it.
void ValueReader::ReadBoxed(const JsonValue& json, void* value) const
{
    Value& boxed = *static_cast<Value*>(value);
    switch (json.GetKind())
    {
    case JsonValue::Kind::Null:
        boxed = Value();
        return;
    case JsonValue::Kind::Flag:
        boxed = json.Flag();
        return;
    case JsonValue::Kind::Integer:
        boxed = json.Int();
        return;
    case JsonValue::Kind::Fraction:
        boxed = static_cast<float>(json.Number());
        return;
    case JsonValue::Kind::Text:
        boxed = json.Text();
        return;
    case JsonValue::Kind::Array:
    case JsonValue::Kind::Object:
        break;
    }
    if (json.IsArray())
    {
        // Lists of numbers are what levels hold, and lists of points.
        const auto read = [&]<class T>(T numbers) {
            Read(json, TypeOf<T>(), &numbers);
            boxed = std::move(numbers);
        };
        // The first item decides for the whole array: [1, 2] becomes Array<float>, [[1, 2], [3,
        // 4]] becomes Array<Array<float>>, and an empty array counts as plain numbers.
        const bool isNested = !json.Array().empty() && json.Array().front().IsArray();
        isNested ? read(Array<Array<float>>()) : read(Array<float>());
        return;
    }
    const JsonValue& name = json.At("type");
    const Type* type = TypeRegistry::Instance().Find(name.Text());
    if (type == nullptr)
    {
        throw name.Error("there is no type \"" + name.Text() + "\"");
    }
    const std::shared_ptr<void> content = type->Create();
    // With {"type": "Int64", "value": 5} the 5 alone is read as the content. Without a "value" the
    // object itself is read, and ReadObject passes over its "type".
    const JsonValue* simple = json.Find("value");
    Read(simple != nullptr ? *simple : json, *type, content.get());
    boxed = Value(content, *type);
}

void ValueReader::ReadReference(const JsonValue& json, const Type& type, void* value) const
{
    const ReferenceAccess& access = *type.reference;
    if (json.IsNull())
    {
        access.set(value, nullptr);
        return;
    }
    Referable* target = nullptr;
    // Types that can load assets never ask the finder. For the others, a reader built without a
    // finder leaves target null, so each reference that is not null ends in the error below.
    if (access.loadAsset != nullptr)
    {
        target = access.loadAsset(json.Text());
    }
    else if (findReference)
    {
        target = findReference(json.Text(), type);
    }
    // An object that was found but that set refuses is treated like one that was not found.
    if (target != nullptr && access.set(value, target))
    {
        return;
    }
    const JsonError mistake = json.Error("\"" + json.Text() + "\" names no " + access.targetName());
    if (access.loadAsset == nullptr)
    {
        throw mistake;
    }
    // A missing sound or picture must not take its whole scene with it.
    LogError(mistake.what());
    access.set(value, access.standIn());
}

} // namespace engine
