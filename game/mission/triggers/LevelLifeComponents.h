#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Rigidbody;
}

// What comes and goes with the level itself.

/// Takes its object away when a level begins around it.
class DestroyOnGameManagerAwake final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyOnGameManagerAwake>&) {}

    void OnCreate() override;

private:
    void HandleInstanceInit();
};

/// Takes its object away when the level is restarted.
class DestroyAfterGame final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyAfterGame>&) {}

    void OnFirstFrame() override;

private:
    void HandleGameRestart();
};

/// Switches the camera on its object off while the end screen is shown.
class DisableCameraWhenFinished final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableCameraWhenFinished>&) {}

    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();
    void HandleGameFinished();
};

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
