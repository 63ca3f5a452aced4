#include "game/cameras/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/cameras/ActionCamera.h"
#include "game/cameras/CameraDependent.h"
#include "game/cameras/CameraLens.h"
#include "game/cameras/CameraSettingsCollider.h"
#include "game/cameras/ObstaclesCheck.h"
#include "game/cameras/VehicleCameraModeTrigger.h"

void RegisterCameraTypes(engine::TypeRegistry& types)
{
    using namespace VorurazIvoz::Cameras;
    constexpr std::string_view module = "Game";
    types.Add<ActionCameraController>(module);
    types.Add<ActionCameraTriggerController>(module);
    types.Add<ActionCameraTriggerController::Places>(module);
    types.Add<CameraLens>(module);
    types.Add<CameraSettingsCollider>(module);
    types.Add<CarCameraShakeController>(module);
    types.Add<ClearSight>(module);
    types.Add<DisableInCabin>(module);
    types.Add<ObjectTransparencyController>(module);
    types.Add<ObstaclesCheck>(module);
    types.Add<ShowElementWithCameraType>(module);
    types.Add<SmartRotateToCamera>(module);
    types.Add<VehicleAutomaticCamera>(module);
    types.Add<VehicleCameraModeTrigger>(module);
}
