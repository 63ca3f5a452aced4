#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/Transform.h"

/// Puts a rider's hand or foot where it belongs; without a place it stays with the animation.
inline void PlaceLimb(engine::Animator& rider, engine::Limb limb,
                      const engine::Ref<engine::Transform>& place, bool turns = true)
{
    if (place == nullptr)
    {
        return;
    }
    rider.SetLimbPosition(limb, place->Position(), 1.0f);
    if (turns)
    {
        rider.SetLimbRotation(limb, place->Rotation(), 1.0f);
    }
}
