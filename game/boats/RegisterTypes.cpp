/*
 * Adds the boat types to the registry, all under one module name. Components stand beside the
 * enums and the struct that their fields use, and the shared base class is added like the classes
 * derived from it.
 */
#include "game/boats/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/boats/AirCushion.h"
#include "game/boats/Amphibian.h"
#include "game/boats/AnalogBarController.h"
#include "game/boats/AnalogInputHelper.h"
#include "game/boats/Boat.h"
#include "game/boats/BoatController.h"
#include "game/boats/BoatTowing.h"
#include "game/boats/BoatVisuals.h"
#include "game/boats/BoatWheelCoursIndicator.h"
#include "game/boats/HomeCurrent.h"
#include "game/boats/MenuBoatFloating.h"
#include "game/boats/ResetSliderButton.h"
#include "game/boats/RuddersAndPropellersRotation.h"
#include "game/boats/ShowOnWater.h"
#include "game/boats/TowableBoat.h"
#include "game/boats/TowingRope.h"
#include "game/boats/WaterPropPhysics.h"
#include "game/boats/WaterResistance.h"
#include "game/boats/WaterScript.h"
#include "game/boats/WaterSplashCreator.h"
#include "game/boats/WaterSurface.h"
#include "game/boats/WaveTrail.h"

void RegisterBoatTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    // The list is alphabetical and not in order of dependence: BoatController comes before its
    // base FloatingBody, and BoatVisuals before the Visual that it holds.
    types.Add<AirCushion>(module);
    types.Add<Amphibian>(module);
    types.Add<AnalogBarController>(module);
    // Some types have no header of their own name above and come in through another one, as
    // FloatingBody does through BoatController.h.
    types.Add<AnalogBarControllerType>(module);
    types.Add<AnalogInputHelper>(module);
    types.Add<Boat>(module);
    types.Add<BoatController>(module);
    types.Add<BoatTowing>(module);
    types.Add<BoatVisuals>(module);
    // Nested types are added one by one; adding BoatVisuals is a separate call from adding its
    // enums and its struct.
    types.Add<BoatVisuals::Axis>(module);
    types.Add<BoatVisuals::InputType>(module);
    types.Add<BoatVisuals::Visual>(module);
    types.Add<BoatWheelCoursIndicator>(module);
    types.Add<FloatingBody>(module);
    types.Add<HomeCurrent>(module);
    types.Add<MenuBoatFloating>(module);
    types.Add<ResetSliderButton>(module);
    types.Add<RotationAxis>(module);
    types.Add<RuddersAndPropellersRotation>(module);
    types.Add<ShowOnWater>(module);
    types.Add<TowableBoat>(module);
    types.Add<TowingRope>(module);
    types.Add<WaterPropPhysics>(module);
    types.Add<WaterResistance>(module);
    types.Add<WaterScript>(module);
    types.Add<WaterSplashCreator>(module);
    types.Add<WaterSurface>(module);
    types.Add<WaveTrail>(module);
}
