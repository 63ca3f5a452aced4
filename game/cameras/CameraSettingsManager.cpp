/*
 * Chooses which camera shows the level and hands the outside one its distance, angles and target.
 * A loaded vehicle starts it: the buttons are gathered, the view from behind is taken and the
 * limits are fitted to the vehicle. After that a pressed button brings a position and a type, and
 * the position goes through the vehicle's settings and the trailer correction to the camera. Which
 * camera is enabled follows from currentType and otherCamera. Cameras register themselves, so they
 * are tested for null before use.
 */
#include "game/cameras/CameraSettingsManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraPositionCommand.h"
#include "game/cameras/CarCameras.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/mission/BusStop.h"
#include "game/mission/WaypointManager.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <array>

namespace VorurazIvoz::Cameras
{

using Gameplay::GameManager;
using VehicleSettings::CameraTarget;
using VehicleSettings::OutsideCameraSetting;
using VehicleSettings::VehicleSettingsManager;

namespace
{

engine::Ref<Vehicle> LevelVehicle()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr ? level->Vehicle() : engine::Ref<Vehicle>();
}

/// The closest that the camera may come to a vehicle of this size, m.
float SmallestDistance(const engine::Vector3& extents)
{
    constexpr float margin = 0.5f;
    std::array sides{extents.x, extents.y, extents.z};
    // Sorted from the largest, the two longest sides give a diagonal, whichever axes they lie on:
    // 1.25, 1.5 and 6 give the root of 38.25, about 6.2, and with the margin 6.7 m.
    std::sort(sides.begin(), sides.end(), std::greater());
    return std::sqrt(sides[0] * sides[0] + sides[1] * sides[1]) + margin;
}

/// With a trailer one looks from farther away and from higher up, over it at the way ahead.
/// Backing, one looks at the trailer, which goes first.
OutsideCameraSetting PastTrailers(OutsideCameraSetting setting)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->Trailers().empty())
    {
        return setting;
    }
    constexpr float overTrailer = 25.0f; // degrees
    constexpr float overVehicle = 30.0f;
    const Gameplay::VehicleSize& size = level->VehicleSize();
    const bool isBacking = setting.RelativePosition == RelativeCameraPosition::Front;
    // Front stands for backing here. Otherwise the distance grows by what lies behind the cab:
    // with the cab's rear at -3 m and the rear of the whole at -15 m, 12 m are added. Backing adds
    // half the whole length instead.
    setting.Distance += isBacking ? size.totalBounds.size.z * 0.5f
                                  : size.cabBounds.Min().z - size.totalBounds.Min().z;
    // Raises a low pitch but keeps a higher one: going forward, 10 degrees become 25, while 40
    // stay 40.
    setting.PitchAngle = std::max(setting.PitchAngle, isBacking ? overVehicle : overTrailer);
    setting.Target = isBacking ? CameraTarget::Trailer : setting.Target;
    return setting;
}

} // namespace

void Describe(engine::TypeBuilder<CameraType>& type)
{
    type.Value("Outside", CameraType::Outside).Value("Cabin", CameraType::Cabin);
}

CameraSettingsManager& CameraSettingsManager::Instance()
{
    return engine::OnePerWorld([] { return new CameraSettingsManager; });
}

CameraSettingsManager::CameraSettingsManager()
{
    // Covers level managers that come later; the direct call to Init covers one that exists
    // already, whose announcement would be missed.
    GameManager::InstanceInit.Add(this, &CameraSettingsManager::Init);
    Init();
}

void CameraSettingsManager::RegisterCarCam(CarCameras& camera)
{
    carCamera = &camera;
}

void CameraSettingsManager::RegisterCabinCam(engine::Ref<engine::Camera> camera)
{
    // SwitchCameras reaches only the camera held in cabCamera, so a replaced one is turned off
    // here or it could stay on.
    if (cabCamera != nullptr && cabCamera != camera)
    {
        cabCamera->SetEnabled(false);
    }
    cabCamera = camera;
}

void CameraSettingsManager::Init()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Removing before adding keeps a single subscription when Init meets the same manager
        // again.
        level->VehicleLoaded.Remove(this, &CameraSettingsManager::InitSettings);
        level->VehicleLoaded.Add(this, &CameraSettingsManager::InitSettings);
        level->LevelLoaded.Remove(this, &CameraSettingsManager::HandleLevelLoaded);
        level->LevelLoaded.Add(this, &CameraSettingsManager::HandleLevelLoaded);
        LastOutsideCameraSettings = OutsideCameraSetting(RelativeCameraPosition::Back);
    }
}

/// Some buttons only appear with a later step of the level, after its vehicle.
void CameraSettingsManager::HandleLevelLoaded()
{
    // Has to be asked before InitButtonEvents fills the gap. Reading through [] may leave a null
    // entry, so users of the map test for that.
    const bool wasMissing = buttons[currentPosition] == nullptr;
    InitButtonEvents();
    // A button that was absent when the vehicle loaded is pressed now; one known before is left
    // alone, which keeps the player's choice.
    if (wasMissing && buttons[currentPosition] != nullptr)
    {
        SetOutsideCameraPosition(currentPosition);
    }
}

void CameraSettingsManager::InitButtonEvents()
{
    for (const engine::Ref<CameraPositionCommand>& command :
         engine::FindAll<CameraPositionCommand>(true))
    {
        // A reference into the map, so the assignment below records the command. One already held
        // for its position is skipped, or the next search would subscribe its button twice.
        engine::Ref<CameraPositionCommand>& known = buttons[command->cameraPosition];
        if (command->button != nullptr && known != command)
        {
            command->button->StateChange.Add(this, &CameraSettingsManager::HandleButtonStateChange);
            known = command;
        }
    }
}

void CameraSettingsManager::InitSettings()
{
    InitButtonEvents();
    if (carCamera != nullptr)
    {
        // Comes before the new limits are written: a listener that had narrowed the old ones puts
        // them back now, and doing so later would overwrite the new.
        carCamera->LimitsChanging();
    }
    // Without a button this ends in free mode, with currentPosition at Free. The next call sets
    // Back again, and HandleLevelLoaded relies on that to find a late button.
    SetOutsideCameraPosition(RelativeCameraPosition::Back);
    SetCameraPosition(RelativeCameraPosition::Back);
    if (carCamera != nullptr)
    {
        carCamera->distanceMin =
            SmallestDistance(GameManager::Instance()->VehicleSize().totalBounds.Extents());
        carCamera->distanceMax = VehicleSettingsManager::Instance()
                                     .CurrentVehicleSettings->CameraSettings->OutsideMaxDistance;
        // Needs the target and the limits set above, and skips the easing, so the camera does not
        // glide over from where it last stood.
        carCamera->SetInPlaceImmediately();
    }
    SetCameraType(CameraType::Outside);
}

void CameraSettingsManager::SetOutsideCameraPosition(RelativeCameraPosition position)
{
    currentPosition = position;
    const auto command = buttons.find(position);
    if (command == buttons.end() || command->second == nullptr)
    {
        SetFreeMoveMode();
        return;
    }
    SwitchButton& button = *command->second->button;
    button.defaultState = true;
    button.SetState(true);
}

void CameraSettingsManager::HandleButtonStateChange(bool state, SwitchButton& button)
{
    // A released button leaves command null and ends here, so when two buttons change over, the
    // pressed one alone moves the camera.
    const engine::Ref<CameraPositionCommand> command =
        state ? button.GetComponentInParent<CameraPositionCommand>()
              : engine::Ref<CameraPositionCommand>();
    if (command == nullptr)
    {
        return;
    }
    currentPosition = command->cameraPosition;
    SetCameraType(command->cameraType);
    if (currentType == CameraType::Outside)
    {
        SetCameraPosition(currentPosition);
    }
    CameraPositionChanged(currentPosition, currentType);
}

void CameraSettingsManager::SetCameraPosition(RelativeCameraPosition position)
{
    if (position == RelativeCameraPosition::Free)
    {
        SetFreeMoveMode();
        return;
    }
    currentPosition = position;
    if (PlayerInput::Instance().ReverseSteering)
    {
        // In a mirrored picture the other side is meant.
        currentPosition = position == RelativeCameraPosition::Left ? RelativeCameraPosition::Right
                          : position == RelativeCameraPosition::Right ? RelativeCameraPosition::Left
                                                                      : position;
    }
    // Looked up after the mirroring, so the setting is that of the side really shown. A vehicle
    // without settings, or without one for this position, gets the defaults.
    const auto& settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    const std::shared_ptr<OutsideCameraSetting> setting =
        settings != nullptr ? settings->CameraSettings->Find(currentPosition) : nullptr;
    SetCameraParameters(
        PastTrailers(setting != nullptr ? *setting : OutsideCameraSetting(currentPosition)));
}

void CameraSettingsManager::SetCameraParameters(const OutsideCameraSetting& setting)
{
    if (carCamera != nullptr)
    {
        carCamera->distance = setting.Distance;
        carCamera->yawAngle = setting.YawAngle;
        carCamera->pitchAngle = setting.PitchAngle;
        carCamera->target = SelectCameraTarget(setting.Target);
        carCamera->OnDistanceChanged(true);
    }
}

// Falls back to the vehicle's own transform when there is no trailer, no route or no active bus
// stop; without a vehicle the result is null.
engine::Ref<engine::Transform> CameraSettingsManager::SelectCameraTarget(CameraTarget target) const
{
    const engine::Ref<Vehicle> vehicle = LevelVehicle();
    if (vehicle == nullptr)
    {
        return {};
    }
    switch (target)
    {
    case CameraTarget::Trailer: {
        const auto& trailers = GameManager::Instance()->Trailers();
        return trailers.empty() ? &vehicle->Transform() : &trailers.back()->Transform();
    }
    case CameraTarget::SensorCenter:
        return &vehicle->SensorAt(RelativeCameraPosition::Center);
    case CameraTarget::SensorFront:
        return &vehicle->SensorAt(RelativeCameraPosition::Front);
    case CameraTarget::SensorBack:
        return &vehicle->SensorAt(RelativeCameraPosition::Back);
    case CameraTarget::SensorLeft:
        return &vehicle->SensorAt(RelativeCameraPosition::Left);
    case CameraTarget::SensorRight:
        return &vehicle->SensorAt(RelativeCameraPosition::Right);
    case CameraTarget::SensorBonnet:
        return &vehicle->SensorAt(RelativeCameraPosition::Bonnet);
    case CameraTarget::BusStop:
        if (const engine::Ref<WaypointManager> route = WaypointManager::Instance())
        {
            const auto* stop = dynamic_cast<const BusStop*>(route->ActiveWaypoint().Get());
            return stop != nullptr ? stop->CamPos() : &vehicle->Transform();
        }
        break;
    case CameraTarget::Cabin:
        break;
    }
    return &vehicle->Transform();
}

void CameraSettingsManager::SetCameraForBusStop(const BusStop& stop)
{
    if (carCamera != nullptr)
    {
        // Read before the lines below overwrite them. The target is not among the values kept.
        LastOutsideCameraSettings.YawAngle = carCamera->yawAngle;
        LastOutsideCameraSettings.Distance = carCamera->distance;
        LastOutsideCameraSettings.PitchAngle = carCamera->pitchAngle;
        carCamera->yawAngle = stop.busOutsideCameraYaw;
        carCamera->distance = stop.busOutsideCameraDistance;
        carCamera->pitchAngle = stop.busOutsideCameraPich;
        carCamera->target = stop.CamPos();
        carCamera->OnDistanceChanged(true);
    }
}

void CameraSettingsManager::SetFreeMoveMode()
{
    currentPosition = RelativeCameraPosition::Free;
    const engine::Ref<Vehicle> vehicle = LevelVehicle();
    if (vehicle == nullptr || carCamera == nullptr)
    {
        return;
    }
    carCamera->target = &vehicle->SensorAt(RelativeCameraPosition::Center);
    if (cabCamera != nullptr && cabCamera->Enabled())
    {
        return;
    }
    for (const auto& [position, command] : buttons)
    {
        if (command != nullptr && command->button->State())
        {
            // Released without the event, so that its listeners do not react. The search ends at
            // the first pressed button, counting on one at a time.
            command->button->SetStateWithoutEvent(false);
            return;
        }
    }
}

void CameraSettingsManager::SetCameraType(CameraType type)
{
    // Stored first because SwitchCameras reads it; listeners are told last, when the cameras have
    // already been switched.
    currentType = type;
    SwitchCameras();
    SetCurrentCamType(type);
}

void CameraSettingsManager::SetCurrentCamType(CameraType type)
{
    // Stored as well as told, so the next SwitchCameras, such as one from ShowThrough, goes by
    // this type.
    currentType = type;
    cameraTypeChange(type);
}

void CameraSettingsManager::ShowThrough(engine::Ref<engine::Camera> camera)
{
    // Once replaced below, the old one is out of SwitchCameras' reach and would stay enabled.
    if (otherCamera != nullptr)
    {
        otherCamera->SetEnabled(false);
    }
    otherCamera = camera;
    SwitchCameras();
}

void CameraSettingsManager::SwitchCameras()
{
    const engine::Ref<engine::Camera> shown = GetCurrentCamera();
    const engine::Ref<engine::Camera> outside = OutsideCamera();
    for (const engine::Ref<engine::Camera>& camera : {outside, cabCamera, otherCamera})
    {
        if (camera != nullptr)
        {
            // If the chosen camera is not registered, shown is null and those present are all
            // turned off.
            camera->SetEnabled(camera == shown);
        }
    }
}

void CameraSettingsManager::ChangeCameraType(CameraType type)
{
    SetCameraType(type);
    // Back is announced whatever currentPosition holds, and currentPosition stays as it was.
    CameraPositionChanged(RelativeCameraPosition::Back, currentType);
}

void CameraSettingsManager::ForceCameraPosition(const OutsideCameraSetting& setting)
{
    // The button comes first because its event loads the vehicle's own setting, which the given
    // one then replaces, without the correction for trailers.
    SetOutsideCameraPosition(setting.RelativePosition);
    SetCameraParameters(setting);
}

engine::Ref<engine::Camera> CameraSettingsManager::GetCurrentCamera() const
{
    return otherCamera != nullptr             ? otherCamera
           : currentType == CameraType::Cabin ? cabCamera
                                              : OutsideCamera();
}

engine::Ref<engine::Camera> CameraSettingsManager::OutsideCamera() const
{
    return carCamera != nullptr ? carCamera->camera : engine::Ref<engine::Camera>();
}

} // namespace VorurazIvoz::Cameras
