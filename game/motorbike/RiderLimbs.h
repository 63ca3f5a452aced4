#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/Transform.h"

/// Puts a rider's hands and feet where they belong, from within OnPlaceLimbs.
class RiderLimbs
{
public:
    /// Without a target the limb stays with the animation.
    void SetIK(engine::Limb goal, float weight, const engine::Ref<engine::Transform>& target)
    {
        if (target != nullptr)
        {
            SetIK(goal, weight, target->Position(), target->Rotation());
        }
    }
    void SetIK(engine::Limb goal, float weight, const engine::Vector3& position)
    {
        animator->SetLimbPosition(goal, position, weight);
    }
    void SetIK(engine::Limb goal, float weight, const engine::Vector3& position,
               const engine::Quaternion& rotation)
    {
        SetIK(goal, weight, position);
        animator->SetLimbRotation(goal, rotation, weight);
    }

    /// Leaves the limb to the animation.
    void ResetIK(engine::Limb goal) { SetIK(goal, 0.0f, {}, {}); }

protected:
    engine::Ref<engine::Animator> animator;
};
