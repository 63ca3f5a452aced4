/*
 * Seats the cabin camera and the mirror cameras in a newly loaded vehicle, then eases the view
 * towards its wanted angles. VehicleLoaded leads to PlaceCabinCamera, which hangs this object on
 * the vehicle, or on a motorbike's chassis, and applies the offsets from the vehicle's settings.
 * OnFrame turns cabCam towards angleX and angleY, which are public so that other code can move the
 * view by changing them. When a level finishes, restarts or preloads, the object goes back under
 * the GameManager.
 */
#include "game/cameras/CabinCamera.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

namespace VorurazIvoz::Cameras
{

using engine::Quaternion;
using engine::Vector3;
using Gameplay::GameManager;

namespace
{

// A mirror that isn't assigned is skipped, and one that is switched off keeps its old place until
// it is next switched on.
void PlaceMirror(const engine::Ref<engine::Camera>& mirror, bool isOn, const Vector3& position,
                 const Vector3& degrees)
{
    if (mirror == nullptr)
    {
        return;
    }
    mirror->SetEnabled(isOn);
    if (isOn)
    {
        mirror->Transform().SetLocalPosition(position);
        mirror->Transform().SetLocalEulerAngles(degrees);
    }
}

} // namespace

void CabinCamera::MirrorCameras::Describe(engine::TypeBuilder<MirrorCameras>& type)
{
    type.Field("leftMirror", &MirrorCameras::leftMirror)
        .Field("rightMirror", &MirrorCameras::rightMirror)
        .Field("middleMirror", &MirrorCameras::middleMirror);
}

void CabinCamera::Describe(engine::TypeBuilder<CabinCamera>& type)
{
    type.Field("angleSpeed", &CabinCamera::angleSpeed)
        .Field("cabCam", &CabinCamera::cabCam)
        .Field("mirrorCameras", &CabinCamera::mirrorCameras);
}

void CabinCamera::OnCreate()
{
    CameraSettingsManager::Instance().RegisterCabinCam(cabCam->GetComponent<engine::Camera>());
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &CabinCamera::HandleCarLoaded);
        level->GameFinished.Add(this, &CabinCamera::HandleGameFinished);
        level->GameRestart.Add(this, &CabinCamera::HandleGameFinished);
        level->LevelPreload.Add(this, &CabinCamera::HandleGameFinished);
    }
}

void CabinCamera::HandleCarLoaded()
{
    PlaceCabinCamera(*VehicleSettings::VehicleSettingsManager::Instance()
                          .CurrentVehicleSettings->CameraSettings);
}

void CabinCamera::PlaceCabinCamera(const VehicleSettings::CarCameraSettings& settings)
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    if (vehicle == nullptr)
    {
        return;
    }
    // A motorbike's body stays upright; its rider leans with the chassis.
    const engine::Ref<BikeDynamics> bike = vehicle->GetComponent<BikeDynamics>();
    leaningChassis = bike != nullptr ? bike->chassis : nullptr;
    // The local values below count from the new parent, so they are set after it. They put this
    // object at the parent's origin, and the cabin offset then goes to cabCam beneath it.
    Transform().SetParent(leaningChassis != nullptr ? &*leaningChassis : &vehicle->Transform());
    Transform().SetLocalPosition({});
    Transform().SetLocalRotation(Quaternion::Identity());
    Transform().SetLocalScale(Vector3::One());

    const VehicleSettings::CabCameraPlacement& placement = *settings.CabCameraPlacement;
    const Vector3 view = placement.CabSensorOffset->Rotation();
    cabCam->SetLocalPosition(placement.CabSensorOffset->Position());
    cabCam->SetLocalEulerAngles(view);
    // OnFrame turns towards these two, so they start at the angles just set; otherwise the view
    // would swing to those left from before.
    angleX = view.x;
    angleY = view.y;

    const Vector3 place = placement.MirrorPlacement->Position();
    const Vector3 turn = placement.MirrorPlacement->Rotation();
    // What a mirrored picture shows on the left is to the right of the vehicle.
    const float right = PlayerInput::Instance().ReverseSteering ? -1.0f : 1.0f;
    // The left mirror takes the right one's placement with x, yaw and roll negated. For a
    // placement x of 0.9 the left one sits at -0.9 and the right one at 0.9; with ReverseSteering
    // they change sides.
    PlaceMirror(mirrorCameras.leftMirror, settings.UseMirrors, {-right * place.x, place.y, place.z},
                {turn.x, -right * turn.y, -right * turn.z});
    PlaceMirror(mirrorCameras.rightMirror, settings.UseMirrors, {right * place.x, place.y, place.z},
                {turn.x, right * turn.y, right * turn.z});
    PlaceMirror(mirrorCameras.middleMirror, settings.UseMirrors && settings.UseMiddleMirror,
                placement.MirrorPlacementMiddle->Position(),
                placement.MirrorPlacementMiddle->Rotation());
}

void CabinCamera::HandleGameFinished()
{
    // The vehicle goes, and the place may, too; the camera stays with the level.
    Transform().SetParent(&GameManager::Instance()->Transform());
}

void CabinCamera::OnFrame()
{
    constexpr float uprightness = 0.6f; // how much of a lean the rider's head makes up for
    // DeltaAngle gives the lean a sign: a chassis at 350 degrees leans by -10, and the view is
    // rolled by 6.
    const float lean = leaningChassis != nullptr
                           ? engine::DeltaAngle(0.0f, leaningChassis->LocalEulerAngles().z)
                           : 0.0f;
    // A frame covers a share of what is left: at an angleSpeed of 3 and 1/60 s it is 5 percent, so
    // the turn slows towards its end.
    cabCam->SetLocalRotation(Lerp(cabCam->LocalRotation(),
                                  Quaternion::Euler(angleX, angleY, -lean * uprightness),
                                  engine::Time::Delta() * angleSpeed));
}

} // namespace VorurazIvoz::Cameras
