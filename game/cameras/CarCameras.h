#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Quaternion.h"

#include <cstdint>

namespace engine
{
class Camera;
}

namespace VorurazIvoz::Cameras
{

/// The camera outside: circles a place on the vehicle, and follows it smoothly. Goes on while the
/// game is paused.
class CarCameras : public engine::Component
{
public:
    enum class CameraMode : std::int32_t
    {
        WorldRelative = 0, ///< follows the target's heading and roll
        TargetRelative = 1 ///< follows all its turns
    };

    static void Describe(engine::TypeBuilder<CarCameras>& type);

    /// Without easing.
    void SetDistance(float newDistance) { distance = currentDistance = newDistance; }

    float CurrentDistance() const { return currentDistance; } ///< while it comes nearer, m

    /// What it circles: a place that follows the target smoothly.
    const engine::Vector3& TargetPosition() const { return targetPosition; }

    /// Where it belongs for its target, at once.
    virtual void SetInPlaceImmediately();

    /// Whoever changes the distance says so.
    void OnDistanceChanged(bool allowIncrease) { DistanceChanged(allowIncrease); }

    /// Somebody is about to set the limits. Who keeps the camera nearer puts back what he found.
    engine::Event<> LimitsChanging;
    engine::Event<bool> DistanceChanged; ///< whether a larger distance may become the usual one

    void OnCreate() override;
    void OnLateFrame() override;

    CameraMode cameraMode = CameraMode::WorldRelative;
    engine::Ref<engine::Transform> target;
    float distance = 10.0f;               ///< m
    float yawAngle = 0.0f;                ///< degrees, 0 behind the target
    float pitchAngle = 0.0f;              ///< degrees, 90 straight down
    float rotationDampening = 4.0f;       ///< how quickly it turns
    float targetPositionDampening = 5.0f; ///< how closely it follows
    float distanceDamping = 5.0f;         ///< how quickly it comes nearer
    float pitchAngleMin = -2.0f;          ///< degrees
    float pitchAngleMax = 90.0f;          ///< degrees
    float distanceMin = 5.0f;             ///< m
    float distanceMax = 100.0f;           ///< m
    engine::Ref<engine::Camera> camera;

protected:
    /// Keeps distance and pitch within their limits.
    void KeepLimits();

    float currentDistance = 0.0f;

private:
    engine::Quaternion TargetRotation() const;

    /// The pitch, or as much more as it takes to look over a hill behind the target, degrees.
    float PitchOverGround(float yaw) const;

    /// Higher from above: there a vehicle that runs ahead leaves the picture. From behind it only
    /// gets smaller.
    float FollowingRate() const;
    void FollowTarget();

    engine::Vector3 targetPosition; ///< smoothed
    engine::Vector3 lastTargetPosition;
    double previosTime = 0.0; ///< on the wall clock, s
};

void Describe(engine::TypeBuilder<CarCameras::CameraMode>& type);

} // namespace VorurazIvoz::Cameras
