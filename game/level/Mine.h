#pragma once

#include "game/level/LevelElement.h"

namespace VorurazIvoz::Levels::Mines
{

/// Goes off under the vehicle, and is ready again after some seconds.
class Mine final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Mine>& type);

    bool CanApplyForce() const { return canApplyForce; }
    void ResetObjectState() override;

    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine ArmAgain();

    bool canApplyForce = true;
    float explosionForceMultiplier = 6.0f;
    float explosionRadius = 5.0f; ///< m
    float upwardsModifier = 3.0f;
};

} // namespace VorurazIvoz::Levels::Mines
