/*
 * Turns the steering wheel model about its local z axis to follow the car's steering, while the
 * cabin camera is on. Each frame smooths the present angle towards a target, with a separate time
 * for the way back to the middle. In other views the angle stays where it was.
 */
#include "game/vehicles/CabinWheel.h"

#include "engine/carphysics/CarController.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;

void CabinWheel::Describe(engine::TypeBuilder<CabinWheel>& type)
{
    type.Field("inverse", &CabinWheel::inverse)
        .Field("maxAngle", &CabinWheel::maxAngle)
        .Field("smooth", &CabinWheel::smooth)
        .Field("backSmooth", &CabinWheel::backSmooth);
}

void CabinWheel::OnCreate()
{
    carController = GetComponentInParent<carphysics::CarController>();
    rotation = Transform().LocalEulerAngles();
    // The x and y angles of the model are kept; the turn starts from the middle.
    rotation.z = 0.0f;
}

void CabinWheel::OnFrame()
{
    if (carController == nullptr ||
        CameraSettingsManager::Instance().CurrentCamType() != CameraType::Cabin)
    {
        return;
    }
    const float steering =
        std::clamp(carController->steering * (inverse ? 1.0f : -1.0f), -1.0f, 1.0f);
    const float target = maxAngle * steering;
    // At 90 degrees with a target of 0 or -180 the wheel returns and takes backSmooth; once past
    // the middle it takes smooth.
    const bool returns =
        (rotation.z > 0.0f && rotation.z > target) || (rotation.z < 0.0f && rotation.z < target);
    const float angle = engine::SmoothDamp(rotation.z, target, zVelo, returns ? backSmooth : smooth,
                                           engine::Time::Delta());
    // A NaN stored in rotation.z would be the start of the next frame's smoothing.
    if (!std::isnan(angle))
    {
        rotation.z = angle;
        Transform().SetLocalEulerAngles(rotation);
    }
}
