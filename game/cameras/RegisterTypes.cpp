/*
 * Enters the camera components, together with the enums and nested structures they use, into the
 * type registry under one module name. Types whose Describe lists fields or values appear here
 * beside those that describe nothing.
 */
#include "game/cameras/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/cameras/ActionCamera.h"
#include "game/cameras/CabinCamera.h"
#include "game/cameras/CameraDependent.h"
#include "game/cameras/CameraFreeMove.h"
#include "game/cameras/CameraLens.h"
#include "game/cameras/CameraPositionCommand.h"
#include "game/cameras/CameraSettingsCollider.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/cameras/Followers.h"
#include "game/cameras/InvertCamera.h"
#include "game/cameras/ObstaclesCheck.h"
#include "game/cameras/RelativeCameraPosition.h"
#include "game/cameras/ToggleView.h"
#include "game/cameras/VehicleCameraModeTrigger.h"

// The list is in alphabetical order, with a nested type right after its owner. A new type needs
// its own line here, since adding the owner does not name the nested one: ToggleView and
// ToggleView::ViewType each have a Describe and an entry.
void RegisterCameraTypes(engine::TypeRegistry& types)
{
    using namespace VorurazIvoz::Cameras;
    constexpr std::string_view module = "Game";
    types.Add<ActionCameraController>(module);
    types.Add<ActionCameraTriggerController>(module);
    types.Add<ActionCameraTriggerController::Places>(module);
    types.Add<AnchorToOtherObject>(module);
    types.Add<CabinCamera>(module);
    types.Add<CabinCamera::MirrorCameras>(module);
    types.Add<CameraFreeMove>(module);
    types.Add<CameraLens>(module);
    types.Add<CameraPositionCommand>(module);
    types.Add<CameraSettingsCollider>(module);
    types.Add<CameraType>(module);
    types.Add<CarCameras>(module);
    types.Add<CarCameras::CameraMode>(module);
    types.Add<CarCameraShakeController>(module);
    types.Add<ClearSight>(module);
    types.Add<DisableInCabin>(module);
    types.Add<FolowObjectRotation>(module);
    types.Add<InvertCamera>(module);
    types.Add<LookAtCamera>(module);
    // Registered although it has no fields to describe; ObstaclesCheck adds it to the camera's
    // object at run time.
    types.Add<ObjectTransparencyController>(module);
    types.Add<ObstaclesCheck>(module);
    types.Add<RelativeCameraPosition>(module);
    types.Add<RotateAsCamera>(module);
    types.Add<SetCameraViewPort>(module);
    types.Add<ShowElementWithCameraType>(module);
    types.Add<SmartRotateToCamera>(module);
    types.Add<ToggleView>(module);
    types.Add<ToggleView::ViewType>(module);
    types.Add<VehicleAutomaticCamera>(module);
    types.Add<VehicleCameraModeTrigger>(module);
}
