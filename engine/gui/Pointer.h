#pragma once

#include "engine/core/Vector.h"

namespace engine
{

/// The mouse, or a finger.
struct Pointer
{
    Vector2 position; ///< pixels from the top left
    Vector2 way;      ///< since the frame before
    bool isPresent = true;
    bool isDown = false;
    bool wasPressed = false;
    bool wasReleased = false;
    float wheel = 0.0f;

    /// How it stands in this frame, given how it stood in the frame before.
    static Pointer Read(const Pointer& last);
};

} // namespace engine
