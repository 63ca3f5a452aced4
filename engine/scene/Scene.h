#pragma once

#include "engine/core/Ref.h"

#include <span>
#include <string>
#include <vector>

namespace engine
{

class SceneObject;

/// A set of objects that are loaded and destroyed together.
class Scene final : public Referable
{
public:
    explicit Scene(std::string newName) : name(std::move(newName)) {}

    const std::string& Name() const { return name; }

    /// The objects without a parent, in order.
    std::span<SceneObject* const> Roots() const { return roots; }

private:
    friend class SceneManager;
    friend class SceneObject;
    friend class Transform;
    friend class World;

    std::string name;
    std::vector<SceneObject*> roots;
};

} // namespace engine
