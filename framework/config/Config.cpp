#include "framework/config/Config.h"

#include "framework/config/LiveUpdate.h"
#include "framework/json/JsonDeserializer.h"
#include "framework/log/Log.h"

namespace Stavix::Config
{
namespace
{

constexpr std::string_view null = "null";

void CollectNulls(const PropertyTree& tree, std::set<PropertyPtr>& nulls)
{
    for (const auto& [key, property] : tree.Properties())
    {
        if (property->Value() == null)
        {
            nulls.insert(property);
        }
    }
    for (const auto& [key, child] : tree.PropertyTrees())
    {
        CollectNulls(*child, nulls);
    }
}

} // namespace

Config::Config(const PropertyTree& tree) : PropertyTree(tree)
{
    CollectNulls(tree, nulls);
}

/// The tree without the "null"s that withdrawn patches leave for what is not in the file. Lists
/// keep theirs, for the sake of the others' places.
PropertyTreePtr Config::WithoutWithdrawn(const PropertyTreePtr& tree) const
{
    if (tree->HasSequentialLayout)
    {
        return tree;
    }
    auto rest = std::make_shared<PropertyTree>();
    for (const auto& [key, property] : tree->Properties())
    {
        if (property->Value() != null || nulls.contains(property))
        {
            rest->TryAdd(key, property);
        }
    }
    for (const auto& [key, child] : tree->PropertyTrees())
    {
        rest->TryAdd(key, WithoutWithdrawn(child));
    }
    return rest;
}

engine::Value Config::ObjectReference::Lock() const
{
    std::shared_ptr<void> living = object.lock();
    return living != nullptr ? engine::Value(std::move(living), *type) : engine::Value();
}

engine::Value Config::GetDeserializedPropertyTree(const engine::Type& type, std::string_view key)
{
    if (const PropertyTreePtr tree = GetPropertyTree(key))
    {
        if (engine::Value object = DeserializePropertyTree(tree, type); !object.IsNull())
        {
            return object;
        }
    }
    return CreateDefault(type, key);
}

engine::Value Config::DeserializePropertyTree(const PropertyTreePtr& tree, const engine::Type& type)
{
    ObjectReference& reference = objects[tree];
    if (engine::Value present = reference.Lock(); !present.IsNull())
    {
        if (present.ContentType()->IsA(type))
        {
            return present;
        }
        Log::ErrorFormat("Requested property tree as type '{0}' is incompatible with instance "
                         "cache (type '{1}'). This error might be caused because an incorrect type "
                         "or property tree key was selected for getting a deserialized property "
                         "tree from Config.",
                         type.FullName(), present.ContentType()->FullName());
    }
    engine::Value object;
    try
    {
        object = JsonDeserializer::DeserializeFromPropertyTree(type, WithoutWithdrawn(tree));
    }
    catch (const std::exception& error)
    {
        Log::ErrorFormat("Json deserialization exception.\n{0}", error.what());
        return {};
    }
    reference = {object.Content(), object.ContentType()};
    return object;
}

engine::Value Config::CreateDefault(const engine::Type& type, std::string_view key)
{
    ObjectReference& reference = defaults[std::string(key)];
    engine::Value object = reference.Lock();
    if (object.IsNull() || !object.ContentType()->IsA(type))
    {
        Log::InfoFormat("Could not find property tree data under {0}. Defaulting values!", key);
        object = engine::Value(type.Create(), type);
        reference = {object.Content(), object.ContentType()};
    }
    return object;
}

void Config::Update(const PropertyTree& patch)
{
    // Objects whose node goes have their defaults from then on.
    std::map<std::string, engine::Value> withoutNode;
    for (const auto& [key, property] : patch.Properties())
    {
        withoutNode.emplace(key, ObjectInUse(key));
    }
    PropertyTree::Update(patch);
    for (const auto& [key, object] : withoutNode)
    {
        if (!object.IsNull() && !PropertyTrees().Contains(key))
        {
            defaults[key] = {object.Content(), object.ContentType()};
            ResetContents(*object.ContentType(), object.Content().get());
        }
    }
    for (const auto& [key, subPatch] : patch.PropertyTrees())
    {
        const engine::Value object = ObjectInUse(key);
        if (!object.IsNull())
        {
            UpdateContents(*object.ContentType(), object.Content().get(), subPatch);
        }
    }
}

engine::Value Config::ObjectInUse(const std::string& key)
{
    const PropertyTreePtr* const tree = PropertyTrees().Find(key);
    if (tree == nullptr)
    {
        return {};
    }
    if (const auto unplaced = defaults.find(key); unplaced != defaults.end())
    {
        // The patch has brought the node that was missing when the object was made.
        objects[*tree] = unplaced->second;
        defaults.erase(unplaced);
    }
    const auto found = objects.find(*tree);
    return found != objects.end() ? found->second.Lock() : engine::Value();
}

} // namespace Stavix::Config
