#pragma once

#include "engine/core/Vector.h"

#include <string>

namespace engine
{
class SceneObject;
class Transform;
} // namespace engine

/// Lets a text of the interface stand over a place in the level, to tell what to do there.
/// @param original a template whose first child is the text
/// @param ahead how far beyond the place it stands for who looks out of the cabin, m
engine::SceneObject& CreateFloatingText(const engine::SceneObject& original,
                                        const std::string& text, engine::Transform& place,
                                        float ahead, const engine::Vector3& offset = {});
