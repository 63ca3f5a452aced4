#pragma once

#include "engine/core/TypeBuilder.h"
#include "framework/config/ConfigNode.h"
#include "framework/data/PropertyTree.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace Stavix::Config
{

/// The framework's configuration: a tree that hands out its parts as objects. An object is shared
/// by all who ask for it, and follows patches, for as long as one of them holds it.
class Config final : public PropertyTree
{
public:
    Config() = default;

    /// Takes over the content of a tree.
    explicit Config(const PropertyTree& tree);

    /// The settings of a class that names its key; never null. What the file lacks has its default.
    template <class Node>
    std::shared_ptr<Node> GetConfigNode()
    {
        if constexpr (std::derived_from<Node, JsonConfigNode>)
        {
            return GetConfigNode<Node>(JsonConfigNode::GetConfigKey(engine::TypeOf<Node>()));
        }
        else
        {
            return GetConfigNode<Node>(Node::ConfigKey);
        }
    }

    template <class Node>
    std::shared_ptr<Node> GetConfigNode(std::string_view key)
    {
        return GetDeserializedPropertyTree(engine::TypeOf<Node>(), key).template Object<Node>();
    }

    engine::Value GetDeserializedPropertyTree(const engine::Type& type, std::string_view key);

    /// The object of one of this configuration's trees; null when it cannot be read.
    template <class T>
    std::shared_ptr<T> DeserializePropertyTree(const PropertyTreePtr& tree)
    {
        return DeserializePropertyTree(tree, engine::TypeOf<T>()).template Object<T>();
    }
    engine::Value DeserializePropertyTree(const PropertyTreePtr& tree, const engine::Type& type);

    /// Whoever asks from now on gets new objects; patches no longer reach those in use.
    void ClearWeakReferences() { objects.clear(); }

    /// Also changes the objects that are in use, and tells them.
    void Update(const PropertyTree& patch) override;

private:
    /// An object that is in use, as long as it is.
    struct ObjectReference
    {
        engine::Value Lock() const;

        std::weak_ptr<void> object;
        const engine::Type* type = nullptr;
    };

    PropertyTreePtr WithoutWithdrawn(const PropertyTreePtr& tree) const;
    engine::Value ObjectInUse(const std::string& key);
    engine::Value CreateDefault(const engine::Type& type, std::string_view key);

    std::map<PropertyTreePtr, ObjectReference> objects;
    std::map<std::string, ObjectReference, std::less<>> defaults; ///< for keys that are missing
    std::set<PropertyPtr> nulls; ///< those that the file itself has
};

} // namespace Stavix::Config
