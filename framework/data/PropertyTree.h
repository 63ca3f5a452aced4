#pragma once

#include "engine/core/Dictionary.h"
#include "framework/data/SmartProperty.h"

#include <memory>
#include <string>
#include <string_view>

namespace Stavix
{

class PropertyTree;
using TextProperty = SmartProperty<std::string>;
using PropertyPtr = std::shared_ptr<TextProperty>;
using PropertyTreePtr = std::shared_ptr<PropertyTree>;

/// A document as a tree: texts that tell when they change, by key, and further trees. What JSON is
/// read into, and what the configuration and its patches are made of.
///
/// Where a function takes a path, "/" leads into the trees below: "servicesFacade/servicesConfig".
/// A key that itself contains a "/" is found first.
class PropertyTree
{
public:
    static constexpr char ConfigTreeSeparatorChar = '/';

    static void Describe(engine::TypeBuilder<PropertyTree>& type);

    PropertyTree() = default;
    virtual ~PropertyTree() = default;
    PropertyTree& operator=(const PropertyTree&) = delete;

    /// In the order in which they were added.
    const engine::Dictionary<std::string, PropertyPtr>& Properties() const { return properties; }
    const engine::Dictionary<std::string, PropertyTreePtr>& PropertyTrees() const
    {
        return propertyTrees;
    }

    bool ContainsKey(std::string_view path) const;
    bool ContainsPropertyKey(std::string_view path) const;
    bool ContainsPropertyTreeKey(std::string_view path) const;

    /// Null when there is none; a path that ends on the way is worth a warning.
    PropertyTreePtr GetPropertyTree(std::string_view path) const;

    /// Null when there is none.
    PropertyPtr GetProperty(std::string_view path) const;

    /// Adds the property, and the trees on the way to it, where they are missing.
    PropertyPtr GetProperty(std::string_view path, std::string_view defaultValue);

    /// A key that is in use is an error; null when errors are not thrown.
    PropertyPtr AddProperty(std::string_view key, std::string value);
    PropertyPtr AddProperty(std::string_view key, PropertyPtr property);
    void AddPropertyTree(std::string_view key, PropertyTreePtr tree);

    /// False, and no change, when the key is in use at this level.
    bool TryAdd(std::string_view key, PropertyPtr property);
    bool TryAdd(std::string_view key, PropertyTreePtr tree);

    /// Sets the property of a path, or else adds it under that key.
    PropertyPtr AddOrUpdateProperty(std::string_view path, std::string value);

    /// Whether there was one.
    bool RemoveProperty(std::string_view key);
    bool RemovePropertyTree(std::string_view key);

    /// Changes what the patch contains, and adds what is new in it. The text "null" is the one
    /// value that can take the place of a tree. Nothing is ever removed.
    virtual void Update(const PropertyTree& patch);

    /// Something was added, removed or patched at this level.
    engine::Event<> ObjectChanged;

    /// True for a list, whose keys are "0", "1" and so on.
    bool HasSequentialLayout = false;

protected:
    /// A tree with the same properties and trees, shared with the other one; nobody listens yet.
    PropertyTree(const PropertyTree& other);

    virtual void OnObjectChanged() { ObjectChanged(); }

private:
    PropertyTreePtr FindPropertyTree(std::string_view path, bool warnsOfMissingSteps) const;

    engine::Dictionary<std::string, PropertyPtr> properties;
    engine::Dictionary<std::string, PropertyTreePtr> propertyTrees;
};

} // namespace Stavix
