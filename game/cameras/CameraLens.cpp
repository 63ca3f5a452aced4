#include "game/cameras/CameraLens.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CarCameras.h"

using engine::Quaternion;
using engine::Vector3;

namespace VorurazIvoz::Cameras
{

void CameraLens::Describe(engine::TypeBuilder<CameraLens>&) {}

void CameraLens::OnLateFrame()
{
    const engine::Ref<CarCameras> rig = GetComponentInParent<CarCameras>();
    if (rig->cameraMode == CarCameras::CameraMode::TargetRelative)
    {
        Transform().SetLocalRotation(Quaternion::Identity()); // in a loop there is no horizon
        return;
    }

    // From higher up one looks down on something: a trailer, a bay, the whole vehicle.
    constexpr float lookingUp = 5.0f; // degrees
    constexpr float fullyTo = 21.0f;
    constexpr float notFrom = 26.0f;
    const Vector3 forward = rig->Transform().Forward();
    const float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f)) * engine::radiansToDegrees;
    const float up = lookingUp * engine::InverseLerp(notFrom, fullyTo, pitch);

    // Straight down, nothing is level.
    constexpr float levelled = 0.75f;
    const float level = levelled * engine::InverseLerp(80.0f, 60.0f, pitch);

    Transform().SetRotation(
        Slerp(rig->Transform().Rotation(), Quaternion::LookRotation(forward), level) *
        Quaternion::Euler(-up, 0.0f, 0.0f));
}

} // namespace VorurazIvoz::Cameras
