#include "game/vehicles/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/vehicles/CabinCamera.h"
#include "game/vehicles/CabinWheel.h"
#include "game/vehicles/CabinWheelAnimation.h"
#include "game/vehicles/CameraFreeMove.h"
#include "game/vehicles/CameraPositionCommand.h"
#include "game/vehicles/CameraSettingsManager.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/CarCameras.h"
#include "game/vehicles/CarProximitySensor.h"
#include "game/vehicles/CarSportMode.h"
#include "game/vehicles/EndGameAnimation.h"
#include "game/vehicles/InvertCamera.h"
#include "game/vehicles/RelativeCameraPosition.h"
#include "game/vehicles/RoadVehicle.h"
#include "game/vehicles/SettingsLoader.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/TrailerCoupling.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsData.h"

void RegisterVehicleTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<VorurazIvoz::Cameras::CabinCamera::MirrorCameras>(module);
    types.Add<VorurazIvoz::Cameras::CabinCamera>(module);
    types.Add<CabinWheel>(module);
    types.Add<CabinWheelAnimation>(module);
    types.Add<VorurazIvoz::Cameras::CameraFreeMove>(module);
    types.Add<VorurazIvoz::Cameras::CameraPositionCommand>(module);
    types.Add<VorurazIvoz::Cameras::CameraType>(module);
    types.Add<Car>(module);
    types.Add<VorurazIvoz::Cameras::CarCameras>(module);
    types.Add<VorurazIvoz::Cameras::CarCameras::CameraMode>(module);
    types.Add<CarProximitySensor>(module);
    types.Add<CarSportMode>(module);
    types.Add<EndGameAnimation>(module);
    types.Add<InvertCamera>(module);
    types.Add<VorurazIvoz::Cameras::RelativeCameraPosition>(module);
    types.Add<SettingsLoader>(module);
    types.Add<SoundController>(module);
    types.Add<TouchScreenCarController>(module);
    types.Add<Trailer>(module);
    types.Add<TrailerCoupling>(module);
    types.Add<VantorVehicleType>(module);
    types.Add<Vehicle>(module);
    types.Add<SteeringSetupName>(module);
    types.Add<VorurazIvoz::VehicleSettings::CameraTarget>(module);
    types.Add<VorurazIvoz::VehicleSettings::VehicleSteeringSettings>(module);
    types.Add<VorurazIvoz::VehicleSettings::OutsideCameraSetting>(module);
    types.Add<VorurazIvoz::VehicleSettings::CabCameraPlacement>(module);
    types.Add<VorurazIvoz::VehicleSettings::CarCameraSettings>(module);
    types.Add<VorurazIvoz::VehicleSettings::VehicleSettingsData>(module);
}
