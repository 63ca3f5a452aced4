/*
 * Fills the engine's one type registry for the whole game. RegisterGameTypes fetches the registry
 * and passes it by reference to a function of each module, the framework and the SDK first and the
 * game's own modules after them. It keeps nothing itself; the result is what the registry holds
 * afterwards.
 */
#include "game/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "framework/RegisterTypes.h"
#include "game/aircraft/RegisterTypes.h"
#include "game/boats/RegisterTypes.h"
#include "game/cameras/RegisterTypes.h"
#include "game/controls/RegisterTypes.h"
#include "game/devtools/RegisterTypes.h"
#include "game/economy/RegisterTypes.h"
#include "game/frontend/RegisterTypes.h"
#include "game/hud/RegisterTypes.h"
#include "game/level/RegisterTypes.h"
#include "game/mission/RegisterTypes.h"
#include "game/motorbike/RegisterTypes.h"
#include "game/online/RegisterTypes.h"
#include "game/performance/RegisterTypes.h"
#include "game/rewind/RegisterTypes.h"
#include "game/saving/RegisterTypes.h"
#include "game/scenes/RegisterTypes.h"
#include "game/sound/RegisterTypes.h"
#include "game/startup/RegisterTypes.h"
#include "game/traffic/RegisterTypes.h"
#include "game/ui/RegisterTypes.h"
#include "game/vehicles/RegisterTypes.h"
#include "sdk/RegisterTypes.h"

// Begin in Main.cpp calls this before Core::StartWithFirstScene, so the registry is filled when
// the first scene starts. Modules are not found by themselves: a new one needs its include above
// and its call here.
void RegisterGameTypes()
{
    engine::TypeRegistry& types = engine::TypeRegistry::Instance();
    RegisterFrameworkTypes(types);
    RegisterSdkTypes(types);
    RegisterAircraftTypes(types);
    RegisterBoatTypes(types);
    RegisterCameraTypes(types);
    RegisterControlTypes(types);
    RegisterDevToolTypes(types);
    RegisterEconomyTypes(types);
    RegisterFrontEndTypes(types);
    RegisterHudTypes(types);
    RegisterLevelTypes(types);
    RegisterMissionTypes(types);
    RegisterMotorbikeTypes(types);
    RegisterOnlineTypes(types);
    RegisterPerformanceTypes(types);
    RegisterRewindTypes(types);
    RegisterSavingTypes(types);
    RegisterSceneObjectTypes(types);
    RegisterSoundTypes(types);
    RegisterStartUpTypes(types);
    RegisterTrafficTypes(types);
    RegisterUiTypes(types);
    RegisterVehicleTypes(types);
}
