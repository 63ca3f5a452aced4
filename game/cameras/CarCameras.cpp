/*
 * Moves the outside camera on a circle around a smoothed copy of the target's place. Other code
 * writes the wished distance, angles and target; late in each frame the smoothed place is moved
 * on, the wishes are clamped, and rotation and distance ease towards them. The ground behind the
 * target may raise the pitch shown, while pitchAngle keeps the wish. SetInPlaceImmediately skips
 * the easing and needs a target.
 */
#include "game/cameras/CarCameras.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"

namespace VorurazIvoz::Cameras
{

using engine::Quaternion;
using engine::Vector3;

namespace
{

/// How much of the way is done in a time, at any frame rate.
float Share(float rate, float seconds)
{
    // Steps add up: at rate 4, a quarter second does 63 percent, and two eighths do 39 percent
    // each of what is left, which comes to the same.
    return 1.0f - std::exp(-rate * seconds);
}

/// The picture leans with the vehicle, but does not fall over with it.
float ShownRoll(float roll)
{
    constexpr float fullyTo = 35.0f; // degrees
    constexpr float levelFrom = 70.0f;
    const float lean = engine::DeltaAngle(0.0f, roll);
    // Between the two angles the share falls from 1 to 0: a lean of 52.5 degrees gets 0.5 and is
    // shown as 26.25.
    return lean * engine::InverseLerp(levelFrom, fullyTo, std::abs(lean));
}

/// Follows a moving point closely without jerks.
Vector3 SmoothApproach(const Vector3& past, const Vector3& pastTarget, const Vector3& target,
                       float speed, float seconds)
{
    if (seconds <= 0.0f)
    {
        return past;
    }
    const float time = seconds * speed;
    // Takes the target as moving evenly during the step. At speed 5 over 0.2 s, time is 1; a
    // target going from 0 to 1 gives a lag of 1, and a follower starting at 0 ends at 0.37. The
    // early return above avoids dividing by zero.
    const Vector3 lag = (target - pastTarget) / time;
    return target - lag + (past - pastTarget + lag) * std::exp(-time);
}

} // namespace

void Describe(engine::TypeBuilder<CarCameras::CameraMode>& type)
{
    type.Value("WorldRelative", CarCameras::CameraMode::WorldRelative)
        .Value("TargetRelative", CarCameras::CameraMode::TargetRelative);
}

void CarCameras::Describe(engine::TypeBuilder<CarCameras>& type)
{
    type.Field("cameraMode", &CarCameras::cameraMode)
        .Field("target", &CarCameras::target)
        .Field("distance", &CarCameras::distance)
        .Field("yawAngle", &CarCameras::yawAngle)
        .Field("pitchAngle", &CarCameras::pitchAngle)
        .Field("rotationDampening", &CarCameras::rotationDampening)
        .Field("targetPositionDampening", &CarCameras::targetPositionDampening)
        .Field("distanceDamping", &CarCameras::distanceDamping)
        .Field("pitchAngleMin", &CarCameras::pitchAngleMin)
        .Field("pitchAngleMax", &CarCameras::pitchAngleMax)
        .Field("distanceMin", &CarCameras::distanceMin)
        .Field("distanceMax", &CarCameras::distanceMax);
}

void CarCameras::OnCreate()
{
    camera = GetComponentInChildren<engine::Camera>();
    CameraSettingsManager::Instance().RegisterCarCam(*this);
}

void CarCameras::OnLateFrame()
{
    if (target != nullptr)
    {
        FollowTarget();
    }
    // Kept up even without a target or a pause, so the first paused frame measures one frame and
    // not the whole time before it.
    previosTime = engine::Time::Real();
}

void CarCameras::FollowTarget()
{
    const Vector3 place = target->Position();
    const bool isPaused = engine::Time::Scale() == 0.0f;
    const float seconds =
        isPaused ? static_cast<float>(engine::Time::Real() - previosTime) : engine::Time::Delta();
    targetPosition = isPaused ? place
                              : SmoothApproach(targetPosition, lastTargetPosition, place,
                                               FollowingRate(), seconds);

    // Comes before rotation and distance, which both read the clamped values.
    KeepLimits();

    const Quaternion rotation =
        Lerp(Transform().Rotation(), TargetRotation(), Share(rotationDampening, seconds));
    currentDistance +=
        (distance - currentDistance) * engine::Clamp01(Share(distanceDamping, seconds));
    Transform().SetPose(targetPosition + rotation * Vector3{0.0f, 0.0f, -currentDistance},
                        rotation);
    lastTargetPosition = place;
}

float CarCameras::FollowingRate() const
{
    constexpr float closerFromAbove = 4.0f;
    constexpr float from = 45.0f; // degrees
    constexpr float fullyFrom = 90.0f;
    const float steepness = engine::InverseLerp(from, fullyFrom, pitchAngle);
    // With the default rate of 5, a pitch of 67.5 degrees gives a steepness of 0.5 and a rate of
    // 12.5.
    return targetPositionDampening * engine::Lerp(1.0f, closerFromAbove, steepness);
}

void CarCameras::KeepLimits()
{
    // std::clamp needs its upper bound not below the lower; where the two cross, the minimum wins,
    // so limits of 7 and 5 give 7.
    distance = std::clamp(distance, distanceMin, std::max(distanceMin, distanceMax));
    pitchAngle += pitchAngle < -360.0f ? 360.0f : pitchAngle > 360.0f ? -360.0f : 0.0f;
    pitchAngle = std::clamp(pitchAngle, pitchAngleMin, pitchAngleMax);
}

Quaternion CarCameras::TargetRotation() const
{
    if (cameraMode == CameraMode::WorldRelative)
    {
        const Vector3 turned = target->EulerAngles();
        const float yaw = yawAngle + turned.y;
        return Quaternion::Euler(PitchOverGround(yaw), yaw, ShownRoll(turned.z));
    }
    // Pitch turns about the right axis after the yaw, so it tilts along the view. Neither the
    // ground nor the roll is corrected in this mode.
    const Quaternion yaw = Quaternion::AngleAxis(yawAngle, target->Up());
    const Quaternion pitch = Quaternion::AngleAxis(pitchAngle, yaw * target->Right());
    return pitch * yaw * target->Rotation();
}

float CarCameras::PitchOverGround(float yaw) const
{
    constexpr float clearance = 1.0f; // m, between ground and camera
    constexpr float nearest = 0.5f;   // m: a trailer's own place is on the ground
    constexpr float steepest = 60.0f; // degrees
    const engine::LayerMask ground = engine::LayerMask::Of({"Road"});
    // Tries one degree more until the ray to a point 1 m below the camera's wished place is free:
    // from 10, with the ground in the way up to 13, it returns 14. A wish above 60 skips the
    // search.
    for (float pitch = pitchAngle; pitch <= std::min(steepest, pitchAngleMax); pitch += 1.0f)
    {
        const Vector3 way = Quaternion::Euler(pitch, yaw, 0.0f) * Vector3{0.0f, 0.0f, -distance} -
                            Vector3::Up() * clearance;
        const Vector3 direction = way.Normalised();
        if (!engine::Physics::RayCast(
                {targetPosition + direction * nearest, direction},
                {.length = way.Length() - nearest, .layers = ground, .triggers = false}))
        {
            return pitch;
        }
    }
    return pitchAngle; // it stands under a bridge, or before a wall
}

void CarCameras::SetInPlaceImmediately()
{
    currentDistance = distance;
    // Set before TargetRotation, which casts its rays from targetPosition. With both places equal,
    // the frame run below finds no way left to smooth.
    targetPosition = lastTargetPosition = target->Position();
    Transform().SetRotation(TargetRotation());
    OnLateFrame();
}

} // namespace VorurazIvoz::Cameras
