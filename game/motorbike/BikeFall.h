#pragma once

#include "engine/core/Component.h"

#include <cstdint>

namespace engine
{
class Rigidbody;
}
class BikeDynamics;
enum class RecorderState : std::int32_t;

/// The rider's balance: a motorbike falls that is ridden badly, into something hard, sideways, or
/// standing on one wheel. It lies where it comes to rest, until the rider picks it up.
class BikeFall final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BikeFall>& type);

    float hardestHit = 5.0f;   ///< speed into an obstacle that it stands, m/s
    float mostSlide = 5.0f;    ///< speed sideways that it stands for a moment, m/s
    float steepest = 62.0f;    ///< that the nose may point up or down, degrees
    float timeOnGround = 1.5f; ///< at rest, before it is picked up, s

    bool IsDown() const { return isDown; }

    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;

private:
    void Balance(float seconds);

    /// @param side to fall to: -1 left, 1 right
    void Fall(float side);
    void GetUp();
    void LetRide(bool rides);
    void HandleStateChanged(RecorderState state);

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<BikeDynamics> dynamics;
    bool isDown = false;
    float slidFor = 0.0f;   ///< s
    float restedFor = 0.0f; ///< s
};
