#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Animator;
class ParticleSystem;
} // namespace engine
class ObjectSoundManager;

/// A dolphin that swims to and fro, rests in slow circles at both ends, and cheers at the player's
/// vehicle when that is near.
class DolphinBehaviour final : public engine::Component
{
public:
    enum class MovementMode : std::int32_t
    {
        None = 0,
        Linear = 1, ///< the others stay where they are
        Circle = 2,
        Square = 3
    };

    static void Describe(engine::TypeBuilder<DolphinBehaviour>& type);

    bool IsCheering() const { return cheer; }
    void SetCheering(bool cheering);
    bool IsWaiting() const { return wait; }
    void SetWaiting(bool waiting);

    /// For the moment in which its animation dives into the water.
    void Splash();

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Move();
    void Rest();
    void Swim(float degreesPerSecond, float swimmingSpeed);
    void MakeSounds();

    // Settings
    MovementMode mode = MovementMode::Linear;
    float speed = 3.0f;                              ///< m/s
    float waitTime = 8.0f;                           ///< at each end, s
    engine::Ref<engine::Transform> targetPosition;   ///< the far end; without one it does nothing
    engine::Ref<engine::SceneObject> splashParticle; ///< a template; may be absent
    engine::Vector3 splashOffset;                    ///< as the dolphin sees it

    std::vector<engine::Ref<engine::ParticleSystem>> splashPool;
    engine::Vector3 startPosition;
    bool reverse = false; ///< on its way back
    bool wait = false;
    double waitTimer = 0.0; ///< end of the rest, in game time
    bool cheer = false;
    float soundTimer = 0.0f; ///< until it may be heard again, s
    engine::Ref<engine::Animator> animator;
    engine::Ref<ObjectSoundManager> soundManager;
};
void Describe(engine::TypeBuilder<DolphinBehaviour::MovementMode>& type);
