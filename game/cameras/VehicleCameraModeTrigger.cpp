/*
 * Changes how the car camera follows while the vehicle's colliders are inside an area. All areas
 * share one count and one saved mode.
 */
#include "game/cameras/VehicleCameraModeTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "game/cameras/CameraSettingsManager.h"

using VorurazIvoz::Cameras::CameraSettingsManager;

void VehicleCameraModeTrigger::Describe(engine::TypeBuilder<VehicleCameraModeTrigger>& type)
{
    type.Field("cameraModeInside", &VehicleCameraModeTrigger::cameraModeInside);
}

void VehicleCameraModeTrigger::VehicleEnteredTrigger(engine::Collider&)
{
    if (const auto camera = CameraSettingsManager::Instance().CarCamera())
    {
        // Saved once only: on a later entry the camera may already have the mode of an area.
        if (!cameraModeDefault)
        {
            cameraModeDefault = camera->cameraMode;
        }
        camera->cameraMode = cameraModeInside;
        ++activeTriggersCount;
        ++collidersInside;
    }
}

void VehicleCameraModeTrigger::VehicleExitedTrigger(engine::Collider&)
{
    const auto camera = CameraSettingsManager::Instance().CarCamera();
    if (camera == nullptr || collidersInside == 0)
    {
        return; // the level was restarted in between
    }
    --collidersInside;
    if (--activeTriggersCount == 0)
    {
        camera->cameraMode = *cameraModeDefault;
    }
}

void VehicleCameraModeTrigger::ResetTriggerState()
{
    // Takes out only this area's share: with 3 counted and 2 of them here, 1 remains for the
    // others.
    activeTriggersCount -= collidersInside;
    collidersInside = 0;
}
