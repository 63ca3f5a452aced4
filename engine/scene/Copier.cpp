/*
 * Copies an object tree in two passes. The first builds sleeping objects and components and notes
 * in `copies` which copy stands for which original; the second copies the members of each
 * component and turns their references by that map. The order matters, because a member may point
 * to an object that comes later in the tree. The maps are not emptied between calls, so
 * Instantiate takes a new Copier each time and wakes the tree only when it is complete.
 */
#include "engine/scene/Copier.h"

#include "engine/core/Type.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

namespace engine
{

namespace
{

/// Whether values of a type may hold references or shared records.
bool HoldsReferences(const Type& type)
{
    // Containers answer for their elements, so Adapt need not walk a long list of numbers. An
    // object with members says yes without a look inside, which also ends the recursion for a
    // class that holds a list of itself.
    switch (type.kind)
    {
    case TypeKind::Reference:
    case TypeKind::Shared:
        return true;
    case TypeKind::List:
    case TypeKind::Array:
    case TypeKind::Dictionary:
    case TypeKind::Optional:
        return HoldsReferences(type.element());
    case TypeKind::Object:
        return !type.members.empty();
    default:
        return false;
    }
}

} // namespace

SceneObject& Copier::Copy(const SceneObject& original, Transform* parent, bool asTemplate)
{
    SceneObject& copy = CopyTree(original, parent, asTemplate);
    for (const auto& [from, to] : components)
    {
        // The cast to void gives the start of the whole component, whatever base class the pointer
        // names.
        CopyMembers(from->GetType(), dynamic_cast<const void*>(from), dynamic_cast<void*>(to));
        to->SetEnabled(from->Enabled());
    }
    return copy;
}

SceneObject& Copier::CopyTree(const SceneObject& original, Transform* parent, bool asTemplate)
{
    SceneObject& copy = SceneObject::CreateSleeping(original.Name(), parent, asTemplate);
    copy.SetTag(original.Tag());
    copy.SetLayer(original.Layer());
    copy.SetActive(original.IsActive());
    copies.emplace(&original, &copy);

    for (Component* component : original.Components())
    {
        // CreateSleeping has already made the Transform, so it is only paired up. AttachSleeping
        // adds no companions; those of the original are copied by this loop themselves.
        Component& own = component == &original.Transform()
                             ? copy.Transform()
                             : copy.AttachSleeping(component->GetType());
        copies.emplace(component, &own);
        components.emplace_back(component, &own);
    }
    for (const Transform* child : original.Transform().Children())
    {
        CopyTree(child->Object(), &copy.Transform(), asTemplate);
    }
    return copy;
}

void Copier::CopyMembers(const Type& type, const void* from, void* to)
{
    for (const std::unique_ptr<Member>& member : type.members)
    {
        if (member->attributes.Has<NotStored>())
        {
            continue;
        }
        const Type& valueType = member->ValueType();
        member->Read(from, [&](const void* value) {
            if (void* place = member->Address(to))
            {
                valueType.value.assign(place, value);
                Adapt(valueType, place);
                return;
            }
            // A member without an address is adapted in a temporary and then written whole. The 1
            // makes up for the division rounding down: 40 bytes in units of 16 give 2 + 1 = 3
            // units. The vector does not know what value it holds, hence the destroy by hand.
            std::vector<std::max_align_t> room(valueType.value.size / sizeof(std::max_align_t) + 1);
            valueType.value.copyConstruct(room.data(), value);
            Adapt(valueType, room.data());
            member->Write(to, room.data());
            valueType.value.destroy(room.data());
        });
    }
}

void Copier::Adapt(const Type& type, void* value)
{
    if (!HoldsReferences(type))
    {
        return;
    }
    switch (type.kind)
    {
    case TypeKind::Reference:
        // Null and targets outside the copied tree are not in the map, so such references stay as
        // assigned.
        if (const auto copy = copies.find(type.reference->get(value)); copy != copies.end())
        {
            type.reference->set(value, copy->second);
        }
        break;
    case TypeKind::Shared:
        // A record whose type has no create stays shared with the original.
        if (const ObjectView record = type.shared->get(value);
            record.address != nullptr && record.type->create != nullptr)
        {
            const std::shared_ptr<void> own = record.type->Create();
            CopyMembers(*record.type, record.address, own.get());
            type.shared->set(value, own, *record.type);
        }
        break;
    case TypeKind::List:
        for (std::size_t index = 0; index < type.list->size(value); ++index)
        {
            Adapt(type.element(), type.list->at(value, index));
        }
        break;
    case TypeKind::Array:
        for (std::size_t index = 0; index < type.array->size(value); ++index)
        {
            Adapt(type.element(), type.array->at(value, index));
        }
        break;
    case TypeKind::Dictionary:
        type.dictionary->forEach(value,
                                 [&](const void*, void* item) { Adapt(type.element(), item); });
        break;
    case TypeKind::Optional:
        if (void* content = type.optional->get(value))
        {
            Adapt(type.element(), content);
        }
        break;
    default:
        // Only objects get here, as HoldsReferences has turned away the remaining kinds.
        for (const std::unique_ptr<Member>& member : type.members)
        {
            if (void* place = member->Address(value))
            {
                Adapt(member->ValueType(), place);
            }
        }
        break;
    }
}

SceneObject& Instantiate(const SceneObject& original, Transform* parent)
{
    SceneObject& copy = Copier().Copy(original, parent, false);
    copy.Awaken();
    return copy;
}

SceneObject& Instantiate(const SceneObject& original, const Vector3& position,
                         const Quaternion& rotation, Transform* parent)
{
    SceneObject& copy = Copier().Copy(original, parent, false);
    // Set before the creation calls, so that they find the object in its place.
    copy.Transform().SetPose(position, rotation);
    copy.Awaken();
    return copy;
}

} // namespace engine
