#include "framework/json/JsonFields.h"

#include "framework/json/JsonMarkers.h"

#include <algorithm>
#include <span>
#include <unordered_map>

namespace Stavix
{
namespace
{

bool IsSerializable(const engine::Member& member)
{
    const engine::Attributes& attributes = member.attributes;
    return !member.isProperty && !attributes.Has<DontSerializeToJson>() &&
           (!attributes.Has<engine::NotStored>() || attributes.Has<SerializeToJson>());
}

/// Takes the members that a class describes itself, then those of its base, from the end of a list
/// that has the base's first.
void CollectFields(const engine::Type& type,
                   std::span<const std::unique_ptr<engine::Member>> members,
                   std::vector<const engine::Member*>& fields)
{
    for (const std::unique_ptr<engine::Member>& member : members.subspan(type.inheritedMembers))
    {
        if (IsSerializable(*member))
        {
            fields.push_back(member.get());
        }
    }
    if (type.inheritedMembers > 0)
    {
        CollectFields(type.bases.front().type(), members.first(type.inheritedMembers), fields);
    }
}

} // namespace

const std::vector<const engine::Member*>& GetSerializableFields(const engine::Type& type)
{
    thread_local std::unordered_map<const engine::Type*, std::vector<const engine::Member*>> known;
    const auto found = known.find(&type);
    if (found != known.end())
    {
        return found->second;
    }
    std::vector<const engine::Member*>& fields = known[&type];
    CollectFields(type, type.members, fields);
    return fields;
}

const engine::Member* GetFieldForKey(const engine::Type& type, std::string_view key)
{
    const std::vector<const engine::Member*>& fields = GetSerializableFields(type);
    auto found = std::find_if(fields.begin(), fields.end(),
                              [&](const auto* field) { return field->name == key; });
    if (found == fields.end())
    {
        found = std::find_if(fields.begin(), fields.end(),
                             [&](const auto* field) { return KeyOfField(*field) == key; });
    }
    return found != fields.end() ? *found : nullptr;
}

std::string_view KeyOfField(const engine::Member& field)
{
    const auto* alias = field.attributes.Find<SerializeToJsonAs>();
    return alias != nullptr ? alias->alias : std::string_view(field.name);
}

} // namespace Stavix
