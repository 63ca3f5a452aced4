#pragma once

#include "engine/scene/World.h"

namespace engine
{

/// What a component has that moves something by itself: clips, state machines, tweens, particles.
class Animated
{
public:
    virtual ~Animated() = default;

    /// Moves on by a time in game seconds; called after the frame calls and routines of a frame,
    /// before its late calls.
    virtual void Animate(float seconds) = 0;
};

/// Gives every animated component its turn in the frame.
class AnimationSystem final : public WorldSystem
{
public:
    void Animate(float seconds) override;
};

} // namespace engine
