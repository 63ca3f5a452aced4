#pragma once

#include "engine/core/Ref.h"

#include <unordered_map>
#include <utility>
#include <vector>

namespace engine
{

class Component;
class SceneObject;
class Transform;
class Type;

/// Copies a tree of objects with all that is described of them. References to what was copied point
/// into the copy, all others stay as they are.
class Copier
{
public:
    /// The copy stands below the parent, without any of its calls run yet.
    SceneObject& Copy(const SceneObject& original, Transform* parent, bool asTemplate);

private:
    SceneObject& CopyTree(const SceneObject& original, Transform* parent, bool asTemplate);
    void CopyMembers(const Type& type, const void* from, void* to);

    /// Turns references inside a copied value to the copies, and gives it records of its own.
    void Adapt(const Type& type, void* value);

    std::unordered_map<const Referable*, Referable*> copies;
    std::vector<std::pair<const Component*, Component*>> components;
};

} // namespace engine
