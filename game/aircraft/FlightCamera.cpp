/*
 * Follows an aeroplane from outside and stands in for the level's usual cameras while it exists.
 * OnPhysicsStep eases distance, rotation and height towards their goals and keeps the view from
 * before the step; OnLateFrame shows a blend of that and the present one. Look makes a View of the
 * eased values and Show places the camera by it, also for SetInPlaceImmediately, which skips the
 * easing.
 */
#include "game/aircraft/FlightCamera.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/controls/PlayerInput.h"

using engine::Quaternion;
using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;

void FlightCamera::Describe(engine::TypeBuilder<FlightCamera>& type)
{
    type.Base<CarCameras>()
        .Field("cockpit", &FlightCamera::cockpit)
        .Field("changePitchHeight", &FlightCamera::changePitchHeight)
        .Field("offsetYonLand", &FlightCamera::offsetYonLand)
        .Field("moveCameraUpDown", &FlightCamera::moveCameraUpDown)
        .Field("zRotBackCam", &FlightCamera::zRotBackCam)
        .Field("offsetCamera", &FlightCamera::offsetCamera);
}

void FlightCamera::OnFirstFrame()
{
    // Both views take the places of the level's usual ones, as long as somebody flies.
    camera = GetComponentInChildren<engine::Camera>(true);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Has to be asked before RegisterCarCam, or the camera would find itself here and OnDestroy
    // could not bring back the usual one.
    usual = cameras.CarCamera();
    if (usual != nullptr)
    {
        usual->Object().SetActive(false);
    }
    cameras.RegisterCarCam(*this);
    usualCabin = cameras.CabCamera();
    cameras.RegisterCabinCam(cockpit);
    camera->Object().SetActive(true);
}

void FlightCamera::OnDestroy()
{
    if (usual != nullptr)
    {
        usual->Object().SetActive(true);
        CameraSettingsManager::Instance().RegisterCarCam(*usual);
        CameraSettingsManager::Instance().RegisterCabinCam(usualCabin);
    }
}

Quaternion FlightCamera::TargetRotation() const
{
    const Vector3 turned = target->EulerAngles();
    // Pitch and heading follow the aeroplane, but the roll is zRotBackCam alone, so banking
    // doesn't tilt the horizon.
    return Quaternion::Euler(pitchAngle + turned.x, yawAngle + turned.y, zRotBackCam);
}

bool FlightCamera::IsLow() const
{
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    return flight != nullptr && flight->flightSim != nullptr &&
           flight->flightSim->Altitude() < changePitchHeight;
}

void FlightCamera::OnPhysicsStep()
{
    if (target == nullptr)
    {
        return;
    }
    // Must come before the values change, else OnLateFrame would blend two equal views and the
    // camera would move in jerks.
    lastView = Look();
    const float seconds = engine::Time::StepLength();
    KeepLimits();
    currentDistance = engine::Lerp(currentDistance, distance, distanceDamping * seconds);
    rotation_flight = Slerp(rotation_flight, TargetRotation(), seconds * rotationDampening);

    const float inFlight = moveCameraUpDown + 0.5f * PlayerInput::Instance().CyclicUpDown();
    // Near the ground the height settles ten times as fast: a step of 0.02 s covers 2% of the gap,
    // against 0.2% in flight.
    offsetCamera.y = IsLow() ? engine::Lerp(offsetCamera.y, offsetYonLand, seconds)
                             : engine::Lerp(offsetCamera.y, inFlight, 0.1f * seconds);
}

void FlightCamera::OnLateFrame()
{
    if (target != nullptr)
    {
        const View view = Look();
        const float progress = engine::Time::StepProgress();
        Show({Lerp(lastView.offset, view.offset, progress),
              Slerp(lastView.rotation, view.rotation, progress)});
    }
}

void FlightCamera::SetInPlaceImmediately()
{
    currentDistance = distance;
    offsetCamera.y = IsLow() ? offsetYonLand : moveCameraUpDown;
    rotation_flight = TargetRotation();
    // With both views equal, nothing of the old place is blended into the next frame.
    lastView = Look();
    Show(lastView);
}

FlightCamera::View FlightCamera::Look() const
{
    // Only the distance turns with the view, while offsetCamera stays in world axes. Without
    // rotation, a distance of 10 and a height of 5 give (0, 5, -10).
    return {offsetCamera + rotation_flight * Vector3{0.0f, 0.0f, -currentDistance},
            rotation_flight};
}

void FlightCamera::Show(const View& view)
{
    Transform().SetPose(target->Position() + view.offset, view.rotation);
}
