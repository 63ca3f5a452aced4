#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

namespace engine
{
class Rigidbody;
}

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

/// Hears of the mines that go off. They have no force at present.
class MineManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MineManager>&) {}

    /// Null when the scene has none.
    static engine::Ref<MineManager> Instance();

    void Explode(const engine::Vector3& explosionPosition, engine::Rigidbody& target,
                 float explosionForceMultiplier, float explosionRadius, float upwardsModifier);
};
