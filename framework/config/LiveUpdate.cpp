#include "framework/config/LiveUpdate.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/config/ConfigNode.h"
#include "framework/json/JsonDeserializer.h"
#include "framework/json/JsonFields.h"
#include "framework/json/JsonSerializer.h"
#include "framework/log/Log.h"

namespace Stavix::Config
{
namespace
{

using engine::Type;
using engine::TypeKind;

/// The interface I of an object, or null.
template <class I>
I* Find(const Type& type, void* object)
{
    return type.kind == TypeKind::Object ? static_cast<I*>(type.Upcast(object, engine::TypeOf<I>()))
                                         : nullptr;
}

bool WantsUpdates(const Type& type, void* target)
{
    const auto* controller = Find<IExternalUpdateController>(type, target);
    return controller == nullptr || controller->WantsExternalUpdates();
}

void Notify(const Type& type, void* target)
{
    if (auto* notifier = Find<IExternalUpdateNotifier>(type, target))
    {
        notifier->NotifyUpdatedExternally();
    }
}

/// Changes a field or item: in place where there is something to change, else as a whole.
void UpdateItem(const Type& type, void* item, const PropertyTreePtr& patch)
{
    if (type.kind == TypeKind::Shared)
    {
        const engine::ObjectView object = type.shared->get(item);
        if (object.address != nullptr)
        {
            return UpdateContents(*object.type, object.address, patch);
        }
    }
    const bool hasParts = type.kind == TypeKind::Object || type.kind == TypeKind::List ||
                          type.kind == TypeKind::Dictionary ||
                          (type.kind == TypeKind::Array && type.array->rank == 1);
    if (hasParts)
    {
        UpdateContents(type, item, patch);
    }
    else
    {
        JsonDeserializer::ReadTree(type, item, patch);
    }
}

/// What a patch says: its "null" may have any letter case.
std::string TextOf(const SmartProperty<std::string>& property)
{
    return engine::ToLower(property.Value()) == "null" ? "null" : property.Value();
}

void TakeField(const engine::Member& field, void* target, void* source)
{
    field.ValueType().value.moveAssign(field.Address(target), field.Address(source));
}

/// Changes a field to what a text says. "null" comes from a patch that was withdrawn: the file says
/// nothing of the field, which is then as in a new object.
void UpdateField(const Type& type, void* target, const engine::Member& field, std::string_view text)
{
    const std::shared_ptr<void> fresh = text == "null" ? type.Create() : nullptr;
    if (fresh != nullptr)
    {
        TakeField(field, target, fresh.get());
    }
    else
    {
        JsonDeserializer::ReadText(field.ValueType(), field.Address(target), text, field.name);
    }
}

void UpdateFields(const Type& type, void* target, const PropertyTree& patch)
{
    if (patch.Properties().Contains(JsonSerializer::EncodedTypeKey))
    {
        return; // that would take a new object
    }
    const auto findField = [&](const std::string& key) {
        const engine::Member* field = GetFieldForKey(type, key);
        if (field == nullptr)
        {
            Log::ErrorFormat("Could not find field `{0}` for object of type <{1}>", key,
                             type.FullName());
        }
        return field;
    };
    for (const auto& [key, subPatch] : patch.PropertyTrees())
    {
        if (const engine::Member* field = findField(key))
        {
            UpdateItem(field->ValueType(), field->Address(target), subPatch);
        }
    }
    for (const auto& [key, property] : patch.Properties())
    {
        if (const engine::Member* field = findField(key))
        {
            UpdateField(type, target, *field, TextOf(*property));
        }
    }
}

/// Lists grow as far as the patch reaches, within reason; arrays keep their length.
bool MakeRoom(const Type& type, void* target, std::size_t needed)
{
    if (type.kind == TypeKind::Array)
    {
        if (needed > type.array->size(target))
        {
            Log::Error("Dynamic expansion of arrays is not supported through reflection. Array "
                       "will not be updated!");
            return false;
        }
        return true;
    }
    if (needed > type.list->size(target) + JsonDeserializer::mostImpliedItems)
    {
        Log::ErrorFormat("A patch cannot make a list {0} items long", needed);
        return false;
    }
    while (type.list->size(target) < needed)
    {
        type.list->append(target);
    }
    return true;
}

void UpdateSequence(const Type& type, void* target, const PropertyTree& patch)
{
    std::size_t needed = 0;
    const auto indexOf = [](const std::string& key) {
        return engine::ParseInt<std::uint32_t>(key);
    };
    const auto count = [&](const auto& items) {
        for (const auto& [key, item] : items)
        {
            const std::optional<std::uint32_t> index = indexOf(key);
            if (!index)
            {
                Log::ErrorFormat("'{0}' is no place in a list", key);
                return false;
            }
            needed = std::max<std::size_t>(needed, std::size_t{*index} + 1);
        }
        return true;
    };
    if (!count(patch.PropertyTrees()) || !count(patch.Properties()) ||
        !MakeRoom(type, target, needed))
    {
        return;
    }

    const auto at = [&](const std::string& key) {
        return type.kind == TypeKind::Array ? type.array->at(target, *indexOf(key))
                                            : type.list->at(target, *indexOf(key));
    };
    for (const auto& [key, subPatch] : patch.PropertyTrees())
    {
        UpdateItem(type.element(), at(key), subPatch);
    }
    for (const auto& [key, property] : patch.Properties())
    {
        JsonDeserializer::ReadText(type.element(), at(key), TextOf(*property), key);
    }
}

void UpdateDictionary(const Type& type, void* target, const PropertyTree& patch)
{
    const Type& keyType = type.key();
    if (keyType.kind > TypeKind::Enumeration)
    {
        Log::ErrorFormat("Can't update contents in dictionary of type <{0}>. The key needs to be a "
                         "string, enum, or a primitive",
                         type.FullName());
        return;
    }
    const std::shared_ptr<void> key = keyType.Create();
    const auto at = [&](const std::string& text) {
        JsonDeserializer::ReadText(keyType, key.get(), text, "key");
        return type.dictionary->item(target, key.get());
    };
    for (const auto& [text, subPatch] : patch.PropertyTrees())
    {
        UpdateItem(type.element(), at(text), subPatch);
    }
    for (const auto& [text, property] : patch.Properties())
    {
        JsonDeserializer::ReadText(type.element(), at(text), TextOf(*property), text);
    }
}

} // namespace

void ResetContents(const Type& type, void* target)
{
    const std::shared_ptr<void> fresh = type.Create();
    if (fresh == nullptr || !WantsUpdates(type, target))
    {
        return;
    }
    for (const engine::Member* field : GetSerializableFields(type))
    {
        TakeField(*field, target, fresh.get());
    }
    Notify(type, target);
}

void UpdateContents(const Type& type, void* target, const PropertyTreePtr& patch)
{
    if (!WantsUpdates(type, target))
    {
        return;
    }
    switch (type.kind)
    {
    case TypeKind::List:
    case TypeKind::Array:
        UpdateSequence(type, target, *patch);
        return;
    case TypeKind::Dictionary:
        UpdateDictionary(type, target, *patch);
        return;
    default:
        UpdateFields(type, target, *patch);
    }
    Notify(type, target);
}

} // namespace Stavix::Config
