#pragma once

#include "engine/core/Event.h"
#include "game/vehicles/VehicleSettingsData.h"

#include <cstdint>
#include <map>

namespace engine
{
class Camera;
}
class BusStop;
class SwitchButton;

namespace VorurazIvoz::Cameras
{

class CameraPositionCommand;
class CarCameras;

enum class CameraType : std::int32_t
{
    Outside = 0,
    Cabin = 1
};
void Describe(engine::TypeBuilder<CameraType>& type);

/// Decides which camera shows the level, where the outside one stands and what it looks at.
class CameraSettingsManager final : public engine::Referable
{
public:
    using OutsideCameraSetting = VehicleSettings::OutsideCameraSetting;

    static CameraSettingsManager& Instance();

    /// The cameras of the game scene say who they are.
    void RegisterCarCam(CarCameras& camera);
    void RegisterCabinCam(engine::Ref<engine::Camera> camera);
    engine::Ref<CarCameras> CarCamera() const { return carCamera; }
    engine::Ref<engine::Camera> CabCamera() const { return cabCamera; }

    CameraType CurrentCamType() const { return currentType; }

    /// Tells everybody of a type without changing the camera.
    void SetCurrentCamType(CameraType type);
    RelativeCameraPosition CurrentCameraPosition() const { return currentPosition; }

    void SetCameraType(CameraType type);

    /// The same, told to everybody as if a button had been pressed.
    void ChangeCameraType(CameraType type);

    /// Takes the vehicle's own setting for a position.
    void SetCameraPosition(RelativeCameraPosition position);

    /// Presses the position's button; without one the player moves the camera.
    void SetOutsideCameraPosition(RelativeCameraPosition position);
    void SetButtonState() { SetOutsideCameraPosition(currentPosition); }

    /// Presses the setting's button, and then takes the setting itself.
    void ForceCameraPosition(const OutsideCameraSetting& setting);
    void SetFreeMoveMode();

    /// Looks at a bus stop from outside, and remembers how the camera stood before.
    void SetCameraForBusStop(const BusStop& stop);
    OutsideCameraSetting LastOutsideCameraSettings;

    /// Lets another camera show the level for a while: an action camera, or a look at a flood. What
    /// the player chooses meanwhile is seen afterwards.
    void ShowThrough(engine::Ref<engine::Camera> camera);
    void ShowUsualView() { ShowThrough(nullptr); }
    bool IsUsualView() const { return otherCamera == nullptr; }

    /// The one that shows the level; may be null.
    engine::Ref<engine::Camera> GetCurrentCamera() const;

    /// Where a target is on the level's vehicle.
    engine::Ref<engine::Transform> SelectCameraTarget(VehicleSettings::CameraTarget target) const;

    engine::Event<CameraType> cameraTypeChange;
    engine::Event<RelativeCameraPosition, CameraType> CameraPositionChanged;

    /// The vehicle is where the camera cannot rise.
    bool BlockTopView = false;

private:
    CameraSettingsManager();

    void Init();
    void HandleLevelLoaded();
    void InitButtonEvents();
    void InitSettings();
    void SwitchCameras();
    engine::Ref<engine::Camera> OutsideCamera() const;
    void HandleButtonStateChange(bool state, SwitchButton& button);
    void SetCameraParameters(const OutsideCameraSetting& setting);

    std::map<RelativeCameraPosition, engine::Ref<CameraPositionCommand>> buttons;
    RelativeCameraPosition currentPosition = RelativeCameraPosition::Back;
    CameraType currentType = CameraType::Outside;
    engine::Ref<CarCameras> carCamera;
    engine::Ref<engine::Camera> cabCamera;
    engine::Ref<engine::Camera> otherCamera; ///< null while one of those two shows the level
};

} // namespace VorurazIvoz::Cameras
