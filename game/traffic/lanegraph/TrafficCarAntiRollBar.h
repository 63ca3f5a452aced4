#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Rigidbody;
class WheelCollider;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

/// Keeps a traffic car upright in bends: presses it down where its suspension is pressed in less.
class TrafficCarAntiRollBar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarAntiRollBar>& type);

    void OnCreate() override;
    void OnPhysicsStep() override;

    engine::Ref<engine::WheelCollider> frontLeft;
    engine::Ref<engine::WheelCollider> frontRight;
    engine::Ref<engine::WheelCollider> backLeft;
    engine::Ref<engine::WheelCollider> backRight;

    /// Between a wheel pressed in fully and one that hangs free, N.
    float antiRoll = 5000.0f;

private:
    void Balance(const engine::WheelCollider& left, const engine::WheelCollider& right) const;

    engine::Ref<engine::Rigidbody> body;
};

} // namespace VorurazIvoz::Traffic_v2
