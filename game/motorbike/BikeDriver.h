#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"
#include "game/motorbike/RiderLimbs.h"

class BikeDynamics;

/// A rider that is moved by what happens to the motorbike: the body lags behind and tilts, the head
/// turns with the steering, hands and feet stay where they belong. It sits on an object of its own,
/// which is what tilts.
class BikeDriver final : public engine::Component, public RiderLimbs
{
public:
    static void Describe(engine::TypeBuilder<BikeDriver>& type);

    bool enableDriverMotions = true;
    engine::Ref<engine::Transform> leftHandTarget;
    engine::Ref<engine::Transform> rightHandTarget;
    engine::Ref<engine::Transform> leftFootTarget;
    engine::Ref<engine::Transform> rightFootTarget;
    bool forBicycle = false; ///< the feet turn with the pedals by themselves
    bool headMotion = true;
    float driverBodyTilt = 10.0f; ///< forward, degrees
    float legsSpacing = 20.0f;    ///< of the upper legs, degrees; 0 leaves them to the animation
    bool bodyMotions = true;
    float driverMass = 0.9f; ///< 0: the body does not lag
    float d_stiffness = 10.0f;
    float d_damping = 0.8f;
    float xForceStrength = 1.0f; ///< how far it lags along each axis
    float yForceStrength = 1.0f;
    float zForceStrength = 1.0f;

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPlaceLimbs() override;

    /// The first part of the rider with this name; null without one.
    engine::Ref<engine::Transform> FindTransform(const std::string& name) const;

private:
    void PlaceFoot(engine::Limb foot, const engine::Ref<engine::Transform>& target);
    void LagBehind();
    void TurnHead();

    engine::Ref<BikeDynamics> bikeDynamics;
    engine::Ref<engine::Transform> seat;          ///< the parent, which tilts
    engine::Ref<engine::Transform> headTransform; ///< may be absent
    engine::Quaternion oriHeadRotation;
    engine::Quaternion headRotation;
    engine::Vector3 d_vel;
    engine::Vector3 d_dynamicPosition; ///< of the lagging body
};
