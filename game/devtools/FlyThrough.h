#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// A camera that flies through the scene: the mouse turns it, the arrow keys move it. On an object
/// without a camera it begins where the level's stands, and shows what that one would.
class FlyThrough final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FlyThrough>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

    float lookSpeed = 15.0f;
    float moveSpeed = 0.5f; ///< m in 1/60 s

private:
    void CreateCamera();

    engine::Vector2 lastMouse;
    float rotationX = 0.0f; ///< to the right, degrees
    float rotationY = 0.0f; ///< up, degrees
};
