/*
 * Enters the motorbike's components, along with some nested types and an enum, in the type
 * registry, all under one module name. The one function only adds to the registry it is given and
 * keeps nothing itself.
 */
#include "game/motorbike/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/motorbike/AxisBikeController.h"
#include "game/motorbike/Bike.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeBiker.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDriver.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeFall.h"
#include "game/motorbike/BikeSetup.h"
#include "game/motorbike/BikeSoundController.h"
#include "game/motorbike/BikeWheel.h"
#include "game/motorbike/BoneTransform.h"
#include "game/motorbike/MobileBikeController.h"
#include "game/motorbike/TouchScreenBikeController.h"
#include "game/motorbike/VantorBikeStateRecorder.h"

void RegisterMotorbikeTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<AxisBikeController>(module);
    types.Add<Bike>(module);
    types.Add<BikeAxle>(module);
    types.Add<BikeAxles>(module);
    types.Add<BikeBiker>(module);
    types.Add<BikeController>(module);
    types.Add<BikeDrivetrain>(module);
    types.Add<BikeDrivetrain::Transmissions>(module);
    types.Add<BikeDriver>(module);
    types.Add<BikeDynamics>(module);
    types.Add<BikeFall>(module);
    types.Add<BikeSetup>(module);
    types.Add<BikeSoundController>(module);
    types.Add<BikeWheel>(module);
    types.Add<BoneTransform>(module);
    types.Add<MobileBikeController>(module);
    // The buttons are fields of the controller above, but their type has a Describe of its own and
    // so is added by itself.
    types.Add<MobileBikeController::TouchButton>(module);
    types.Add<TouchScreenBikeController>(module);
    types.Add<VantorBikeStateRecorder>(module);
    // An enum has no members to hold a Describe, so a free function declared in BikeWheel.h
    // describes this one.
    types.Add<WheelPosition>(module);
}
