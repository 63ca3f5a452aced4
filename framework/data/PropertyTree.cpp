/*
 * Keeps each level of a document in two dictionaries, one for texts and one for subtrees, and
 * resolves paths by handing the remainder to the subtree named by the first step. TryAdd keeps a
 * key from being in both dictionaries at one level. Update merges a patch level by level, changing
 * present entries in place so that those who hold or listen to them stay connected. Entries are
 * shared pointers, so trees can have them in common.
 */
#include "framework/data/PropertyTree.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/log/Log.h"
#include "framework/utility/Exceptions.h"

#include <stdexcept>
#include <vector>

namespace Stavix
{
namespace
{

/// The text that stands for "no value" in patches.
constexpr std::string_view nullText = "null";

/// The first key of a path, and what follows its "/".
struct PathSteps
{
    // For "a/b/c" the separator is 1, the head "a" and the rest "b/c". For "a" there is no
    // separator, so the head is the whole path and the rest is empty. Both are views into the
    // caller's text and must not outlive it.
    explicit PathSteps(std::string_view path)
        : separator(path.find(PropertyTree::ConfigTreeSeparatorChar)),
          head(path.substr(0, separator)),
          rest(HasRest() ? path.substr(separator + 1) : std::string_view())
    {
    }

    bool HasRest() const { return separator != std::string_view::npos; }

    // Must stay the first member: members are initialized in the order of declaration, and the
    // other two are computed from this one.
    std::size_t separator;
    std::string_view head;
    std::string_view rest;
};

// Serves both dictionaries, whose items are shared pointers, and turns a missing key into null.
template <class Item>
Item Lookup(const engine::Dictionary<std::string, Item>& items, std::string_view key)
{
    const Item* found = items.Find(std::string(key));
    return found != nullptr ? *found : nullptr;
}

} // namespace

void PropertyTree::Describe(engine::TypeBuilder<PropertyTree>& type)
{
    type.FormerName("Stavix.Data.PropertyTree").FormerName("Stavix.Data.Container");
}

// A value set through one tree shows in the other too, as both point to the same properties.
// ObjectChanged is left out of the list and so starts empty.
PropertyTree::PropertyTree(const PropertyTree& other)
    : HasSequentialLayout(other.HasSequentialLayout),
      properties(other.properties),
      propertyTrees(other.propertyTrees)
{
}

bool PropertyTree::ContainsKey(std::string_view path) const
{
    return ContainsPropertyKey(path) || ContainsPropertyTreeKey(path);
}

bool PropertyTree::ContainsPropertyKey(std::string_view path) const
{
    return GetProperty(path) != nullptr;
}

bool PropertyTree::ContainsPropertyTreeKey(std::string_view path) const
{
    return FindPropertyTree(path, false) != nullptr;
}

PropertyTreePtr PropertyTree::GetPropertyTree(std::string_view path) const
{
    return FindPropertyTree(path, true);
}

PropertyTreePtr PropertyTree::FindPropertyTree(std::string_view path,
                                               bool warnsOfMissingSteps) const
{
    const PathSteps steps(path);
    // The whole path is tried as a key before it is split. Once the first step leads into a
    // subtree, the search does not come back to this level.
    PropertyTreePtr tree = Lookup(propertyTrees, path);
    if (tree != nullptr || !steps.HasRest())
    {
        return tree;
    }
    if (const PropertyTreePtr below = Lookup(propertyTrees, steps.head))
    {
        // A warning from below names only the remainder: if "a" exists but has no "b", asking for
        // "a/b/c" warns about "b/c". A missing last step returns null without a warning.
        return below->FindPropertyTree(steps.rest, warnsOfMissingSteps);
    }
    if (warnsOfMissingSteps)
    {
        Log::WarningFormat("Requested path {0} cannot be resolved in property tree ", path);
    }
    return nullptr;
}

PropertyPtr PropertyTree::GetProperty(std::string_view path) const
{
    const PathSteps steps(path);
    PropertyPtr property = Lookup(properties, path);
    if (property != nullptr || !steps.HasRest())
    {
        return property;
    }
    const PropertyTreePtr below = Lookup(propertyTrees, steps.head);
    return below != nullptr ? below->GetProperty(steps.rest) : nullptr;
}

// On an empty tree, "a/b" with the default "1" adds a tree "a" and in it a property "b" of value
// "1". A property that already exists keeps its value, and the default is ignored.
PropertyPtr PropertyTree::GetProperty(std::string_view path, std::string_view defaultValue)
{
    const PathSteps steps(path);
    PropertyPtr property = Lookup(properties, path);
    if (property != nullptr)
    {
        return property;
    }
    if (!steps.HasRest())
    {
        return AddProperty(path, std::string(defaultValue));
    }
    PropertyTreePtr below = Lookup(propertyTrees, steps.head);
    if (below == nullptr)
    {
        below = std::make_shared<PropertyTree>();
        // Attached before it is filled, so listeners of this tree hear of the new subtree while it
        // is still empty.
        AddPropertyTree(steps.head, below);
    }
    return below->GetProperty(steps.rest, defaultValue);
}

PropertyPtr PropertyTree::AddProperty(std::string_view key, std::string value)
{
    return AddProperty(key, std::make_shared<TextProperty>(std::move(value)));
}

PropertyPtr PropertyTree::AddProperty(std::string_view key, PropertyPtr property)
{
    // The first check follows paths while TryAdd looks at this level only, so the key "a/b" is
    // also refused when "a" holds a tree "b". The property is copied into TryAdd because it is
    // still needed as the result.
    if (ContainsPropertyTreeKey(key) || !TryAdd(key, property))
    {
        Exceptions::Throw(std::invalid_argument(engine::Format(
            "A property with the same key '{0}' already exists in the property tree. Consider "
            "using AddOrUpdateProperty method if you want different behaviour.",
            key)));
        // Reached only when Throw returns instead of throwing.
        return nullptr;
    }
    OnObjectChanged();
    return property;
}

void PropertyTree::AddPropertyTree(std::string_view key, PropertyTreePtr tree)
{
    if (ContainsPropertyKey(key) || !TryAdd(key, std::move(tree)))
    {
        Exceptions::Throw(std::invalid_argument(engine::Format(
            "A property tree with the same key '{0}' already exists in the property tree.", key)));
        return;
    }
    OnObjectChanged();
}

// Raises no ObjectChanged; AddProperty and AddPropertyTree do that after a success.
bool PropertyTree::TryAdd(std::string_view key, PropertyPtr property)
{
    const std::string name(key);
    return !propertyTrees.Contains(name) && properties.Add(name, std::move(property));
}

bool PropertyTree::TryAdd(std::string_view key, PropertyTreePtr tree)
{
    const std::string name(key);
    return !properties.Contains(name) && propertyTrees.Add(name, std::move(tree));
}

PropertyPtr PropertyTree::AddOrUpdateProperty(std::string_view path, std::string value)
{
    PropertyPtr property = GetProperty(path);
    if (property == nullptr)
    {
        // The whole path becomes one key at this level, without trees on the way: "a/b" on an
        // empty tree gives a property named "a/b". GetProperty finds it again because it tries the
        // whole path first.
        return AddProperty(path, std::move(value));
    }
    // Listeners of the property hear first, and only if the value differs; ObjectChanged follows
    // even for an equal value.
    property->SetValue(std::move(value));
    OnObjectChanged();
    return property;
}

// Takes a key of this level, not a path into the trees below.
bool PropertyTree::RemoveProperty(std::string_view key)
{
    const bool wasThere = properties.Remove(std::string(key));
    if (wasThere)
    {
        OnObjectChanged();
    }
    return wasThere;
}

bool PropertyTree::RemovePropertyTree(std::string_view key)
{
    const bool wasThere = propertyTrees.Remove(std::string(key));
    if (wasThere)
    {
        OnObjectChanged();
    }
    return wasThere;
}

void PropertyTree::Update(const PropertyTree& patch)
{
    for (const auto& [key, subPatch] : patch.propertyTrees)
    {
        if (const PropertyTreePtr present = FindPropertyTree(key, false))
        {
            // The subtree finishes its own update, events included, before the properties of this
            // level are changed.
            present->Update(*subPatch);
        }
        else
        {
            // A new subtree displaces a property of the same key, which keeps the key out of the
            // other dictionary. The subtree is shared with the patch, so later changes to either
            // show in both.
            properties.Remove(key);
            propertyTrees.Add(key, subPatch);
        }
    }

    // Nobody hears of a new value before all of them are in place.
    std::vector<std::pair<PropertyPtr, std::string>> changed; // with the value before
    for (const auto& [key, patchProperty] : patch.properties)
    {
        const std::string& value = patchProperty->Value();
        if (ContainsPropertyTreeKey(key))
        {
            if (value == nullText)
            {
                // The tree goes and a property with the text "null" takes its key. With another
                // text the tree stays as it is and only the warning is logged.
                propertyTrees.Remove(key);
                properties.Set(key, patchProperty);
            }
            else
            {
                Log::Warning("The change from PropertyTree to Property is not supported for values "
                             "other than 'null'!");
            }
        }
        else if (const PropertyPtr present = GetProperty(key))
        {
            // Copied before Update overwrites it, because the events below need the old value. If
            // "1" is patched with "2", the pair keeps "1"; if patched with "1", no pair is stored
            // and no event follows.
            std::string before = present->Value();
            if (present->Update(value))
            {
                changed.emplace_back(present, std::move(before));
            }
        }
        else
        {
            properties.Add(key, patchProperty);
        }
    }
    for (const auto& [property, before] : changed)
    {
        property->SendUpdateEvent(before);
    }
    // Raised once for this level, even when the patch was empty or changed nothing.
    OnObjectChanged();
}

} // namespace Stavix
