/*
 * Puts tighter limits on the outside camera while the vehicle or the camera is inside a trigger
 * zone, and gives back the former ones afterwards. A vehicle takes effect on entering, whereas the
 * camera has to stay for a moment, which WaitEntrance and WaitExit see to. SaveSettings and
 * RestoreToSavedSettings form a pair, and isSaved tells whether a restore is due. The end of a
 * game, a preload and the zone's destruction also restore, so that the limits don't outlast it.
 */
#include "game/cameras/CameraSettingsCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"

namespace VorurazIvoz::Cameras
{

using Gameplay::GameManager;

namespace
{

constexpr double patience = 0.5; // s, before the camera's coming or going counts

} // namespace

void CameraSettingsCollider::Describe(engine::TypeBuilder<CameraSettingsCollider>& type)
{
    type.Base<NestedLevelElement>()
        .Field("heightMax", &CameraSettingsCollider::heightMax)
        .Field("pitchAngleMin", &CameraSettingsCollider::pitchAngleMin)
        .Field("pitchAngleMax", &CameraSettingsCollider::pitchAngleMax)
        .Field("distanceMax", &CameraSettingsCollider::distanceMax);
}

// The names have to match those in ElementParametersLoaded, or a value saved here isn't found
// again.
void CameraSettingsCollider::ElementParametersSaving()
{
    elementParameters->Set("heightMax", heightMax);
    elementParameters->Set("pitchAngleMin", pitchAngleMin);
    elementParameters->Set("pitchAngleMax", pitchAngleMax);
    elementParameters->Set("distanceMax", distanceMax);
}

void CameraSettingsCollider::ElementParametersLoaded()
{
    heightMax = Parameter<float>("heightMax");
    pitchAngleMin = Parameter<float>("pitchAngleMin");
    pitchAngleMax = Parameter<float>("pitchAngleMax");
    distanceMax = Parameter<float>("distanceMax");
}

void CameraSettingsCollider::OnCreate()
{
    NestedLevelElement::OnCreate();
    vehicleLayer = engine::Layers::Number("Vehicle");
    cameraLayer = engine::Layers::Number("Camera");
    if (GameManager::Instance() != nullptr)
    {
        HandleInstanceInit();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &CameraSettingsCollider::HandleInstanceInit);
    }
}

void CameraSettingsCollider::HandleInstanceInit()
{
    // Reached directly or through the event; once it has run, a later InstanceInit must not add
    // the handlers again.
    GameManager::InstanceInit.Remove(this, &CameraSettingsCollider::HandleInstanceInit);
    GameManager& level = *GameManager::Instance();
    level.GameFinished.Add(this, &CameraSettingsCollider::HandleGameFinished);
    level.LevelPreload.Add(this, &CameraSettingsCollider::HandleGameFinished);
    level.LevelLoaded.Add(this, &CameraSettingsCollider::HandleLevelLoaded);
}

void CameraSettingsCollider::HandleGameFinished()
{
    // Stopped before restoring, or a waiting WaitEntrance could resume afterwards and apply the
    // limits again.
    StopAllRoutines();
    if (isSaved)
    {
        RestoreToSavedSettings();
    }
}

void CameraSettingsCollider::OnDestroy()
{
    NestedLevelElement::OnDestroy();
    // The limits are stored in the camera, so they would stay there after this zone is gone.
    if (isSaved)
    {
        RestoreToSavedSettings();
    }
}

void CameraSettingsCollider::OnTriggerEnter(engine::Collider& other)
{
    const int layer = other.Object().Layer();
    if (layer == vehicleLayer)
    {
        ++carCounter;
        // Saving twice would record the zone's own limits as the former ones, and the real ones
        // would be lost.
        if (!isSaved)
        {
            SaveSettings();
        }
    }
    else if (layer == cameraLayer)
    {
        currentCameraTrigger = &other;
        StartRoutine(WaitEntrance());
    }
}

void CameraSettingsCollider::OnTriggerExit(engine::Collider& other)
{
    const int layer = other.Object().Layer();
    if (layer == vehicleLayer)
    {
        // Held at zero, so an exit whose entry wasn't counted can't spoil the count for the next
        // vehicle.
        carCounter = std::max(carCounter - 1, 0);
        if (isSaved && IsEmpty())
        {
            RestoreToSavedSettings();
        }
    }
    else if (layer == cameraLayer)
    {
        currentCameraTrigger = nullptr;
        if (isSaved && IsEmpty())
        {
            StartRoutine(WaitExit());
        }
    }
}

engine::Routine CameraSettingsCollider::WaitEntrance()
{
    co_await engine::Seconds(patience);
    // Checked again after the wait: the camera may have left, or a vehicle may have come in and
    // saved already.
    if (!isSaved && currentCameraTrigger != nullptr)
    {
        SaveSettings();
    }
}

engine::Routine CameraSettingsCollider::WaitExit()
{
    co_await engine::Seconds(patience);
    // Something may have entered during the wait, and then the limits have to stay.
    if (isSaved && IsEmpty())
    {
        RestoreToSavedSettings();
    }
}

void CameraSettingsCollider::SaveSettings()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const engine::Ref<CarCameras> camera = cameras.CarCamera();
    // Without a camera isSaved stays false, so a later entry can try again and no restore is
    // attempted.
    if (camera == nullptr)
    {
        return;
    }
    camera->LimitsChanging();
    cameras.BlockTopView = true;
    isSaved = true;
    saved = {camera->pitchAngle, camera->pitchAngleMin, camera->pitchAngleMax,
             camera->distance,   camera->distanceMin,   camera->distanceMax};
    // Read before the switch to Back, or the restore couldn't tell that the view had been at
    // Center.
    cameraEntrancePosition = cameras.CurrentCameraPosition();
    if (cameraEntrancePosition == RelativeCameraPosition::Center)
    {
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
    }
    // Set after the old values were saved. distanceMin keeps its value, though it is saved and
    // restored with the rest.
    camera->pitchAngleMin = pitchAngleMin;
    camera->pitchAngleMax = pitchAngleMax;
    camera->distanceMax = distanceMax;
}

void CameraSettingsCollider::RestoreToSavedSettings()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Both flags are cleared even when there is no camera any more, and the block on the top view
    // is lifted before Center is asked for again.
    isSaved = false;
    cameras.BlockTopView = false;
    const engine::Ref<CarCameras> camera = cameras.CarCamera();
    if (camera == nullptr)
    {
        return;
    }
    camera->LimitsChanging();
    if (cameraEntrancePosition == RelativeCameraPosition::Center)
    {
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Center);
    }
    // Written after the change of position, so the saved pitch and distance have the last word.
    camera->pitchAngle = saved.pitchAngle;
    camera->distance = saved.distance;
    camera->pitchAngleMin = saved.pitchAngleMin;
    camera->pitchAngleMax = saved.pitchAngleMax;
    camera->distanceMin = saved.distanceMin;
    camera->distanceMax = saved.distanceMax;
}

} // namespace VorurazIvoz::Cameras
