/*
 * Makes the vehicle types known to the engine's type registry under one module name. Each type is
 * passed as a template argument, which is why the headers that declare them are included here. The
 * call keeps no state of its own and only fills the registry it is given. A new component or
 * behaviour for vehicles needs its header above and a line in the list.
 */
#include "game/vehicles/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/vehicles/AdditionalRigidbodyHelper.h"
#include "game/vehicles/AirAlignUp.h"
#include "game/vehicles/CabinWheel.h"
#include "game/vehicles/CabinWheelAnimation.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/CarDamageBones.h"
#include "game/vehicles/CarDamageStateRecorder.h"
#include "game/vehicles/CarLights.h"
#include "game/vehicles/CarProximitySensor.h"
#include "game/vehicles/CarSportMode.h"
#include "game/vehicles/CubeCar.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/FallenOut.h"
#include "game/vehicles/Headlights.h"
#include "game/vehicles/OwnVehicleSettings.h"
#include "game/vehicles/QuadAnimationController.h"
#include "game/vehicles/SettingsLoader.h"
#include "game/vehicles/SkidMarksStateRecorder.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/Spaceship.h"
#include "game/vehicles/TippedOver.h"
#include "game/vehicles/TouchScreenCarController.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/TrailerCoupling.h"
#include "game/vehicles/VantorCarStateRecorder.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleDoor.h"
#include "game/vehicles/VehicleEffects.h"
#include "game/vehicles/VehicleSettingsData.h"

void RegisterVehicleTypes(engine::TypeRegistry& types)
{
    // The view points to a string literal, which lives as long as the program, so the name stays
    // valid after this function returns.
    constexpr std::string_view module = "Game";
    types.Add<AdditionalRigidbodyHelper>(module);
    types.Add<BikeAirAlignUp>(module);
    types.Add<BrakeLights>(module);
    types.Add<CabinWheel>(module);
    types.Add<CabinWheelAnimation>(module);
    types.Add<Car>(module);
    types.Add<CarAirAlignUp>(module);
    types.Add<CarDamageBones>(module);
    types.Add<CarDamageStateRecorder>(module);
    types.Add<CarLights>(module);
    types.Add<CarProximitySensor>(module);
    types.Add<CarSportMode>(module);
    types.Add<CubeCar>(module);
    types.Add<CubeCarController>(module);
    types.Add<DeformablePart>(module);
    types.Add<DetachedPart>(module);
    // A nested type is added just ahead of the class around it; the same goes for those of
    // RestetParams, Spaceship, Thruster and VehicleParticleChanger.
    types.Add<EmergencyLights::EmergencyLightMode>(module);
    types.Add<EmergencyLights>(module);
    types.Add<ExhaustParticleController>(module);
    types.Add<FallenOut>(module);
    // FrontTurn, RestetParams, SetAnimTimeOnExit, SmoothInput and UpdateParam are state behaviours
    // that share the header of QuadAnimationController, so no include above bears their names.
    types.Add<FrontTurn>(module);
    types.Add<Headlights>(module);
    types.Add<OwnVehicleSettings>(module);
    types.Add<QuadAnimationController>(module);
    // AnimatorParams comes before ParamTypes although it has a field of that type: the list goes
    // roughly by name and not by which type uses which.
    types.Add<RestetParams::AnimatorParams>(module);
    types.Add<RestetParams::ParamTypes>(module);
    types.Add<RestetParams>(module);
    types.Add<SetAnimTimeOnExit>(module);
    types.Add<SettingsLoader>(module);
    types.Add<Siren>(module);
    types.Add<SkidMarksStateRecorder>(module);
    types.Add<SmoothInput>(module);
    types.Add<SoundController>(module);
    types.Add<Spaceship::ThrustersType>(module);
    types.Add<Spaceship>(module);
    types.Add<SpaceshipController>(module);
    types.Add<Thruster::ThrusterType>(module);
    types.Add<Thruster>(module);
    types.Add<ToggleSirenCommand>(module);
    types.Add<TippedOver>(module);
    types.Add<TouchScreenCarController>(module);
    types.Add<TouchSpaceshipController>(module);
    types.Add<Trailer>(module);
    types.Add<TrailerCoupling>(module);
    types.Add<UpdateParam>(module);
    types.Add<VantorCarStateRecorder>(module);
    // The abstract RoadVehicle is not in the list; its fields are described in its own Describe,
    // on top of those of Vehicle.
    types.Add<Vehicle>(module);
    types.Add<VehicleDoor>(module);
    types.Add<VehicleEffectsManager>(module);
    types.Add<VehicleParticleChanger::GroundType>(module);
    types.Add<VehicleParticleChanger::GroundTypeMaterial>(module);
    types.Add<VehicleParticleChanger::GroundTypeParticle>(module);
    types.Add<VehicleParticleChanger>(module);
    types.Add<SteeringSetupName>(module);
    // The settings types stand together at the end. VehicleSettingsData, the last of them, is the
    // type of the field in OwnVehicleSettings, which was added much earlier.
    types.Add<VorurazIvoz::VehicleSettings::CameraTarget>(module);
    types.Add<VorurazIvoz::VehicleSettings::VehicleSteeringSettings>(module);
    types.Add<VorurazIvoz::VehicleSettings::OutsideCameraSetting>(module);
    types.Add<VorurazIvoz::VehicleSettings::CabCameraPlacement>(module);
    types.Add<VorurazIvoz::VehicleSettings::CarCameraSettings>(module);
    types.Add<VorurazIvoz::VehicleSettings::VehicleSettingsData>(module);
}
