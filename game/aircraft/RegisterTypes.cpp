/*
 * Enters the aircraft components and their enums into a type registry, one call for each type, all
 * under the same module name. FloatingJoystick has no entry of its own: FlightJoystick and
 * JoystickController name it as their base in Describe.
 */
#include "game/aircraft/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/aircraft/AirplaneVisuals.h"
#include "game/aircraft/Copilot.h"
#include "game/aircraft/FlightCamera.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlightOptions.h"
#include "game/aircraft/FloatingJoystick.h"
#include "game/aircraft/FlyScript.h"
#include "game/aircraft/ThrottleController.h"

void RegisterAircraftTypes(engine::TypeRegistry& types)
{
    // One constant serves all calls, so the types cannot end up under different modules by a slip.
    constexpr std::string_view module = "Game";
    types.Add<AirPlaneDestroyCollider>(module);
    // The nested enum needs its own entry, since it has a separate Describe that lists its values.
    types.Add<AirPlaneDestroyCollider::ColliderTypes>(module);
    types.Add<BreakButton>(module);
    types.Add<ConcordeEngineSmog>(module);
    types.Add<ControlSurface>(module);
    types.Add<Copilot>(module);
    types.Add<FlightCamera>(module);
    types.Add<FlightFinishMonitor>(module);
    types.Add<FlightJoystick>(module);
    types.Add<FlightManager>(module);
    types.Add<FlightSimulator>(module);
    types.Add<FlightSimulatorTypes>(module);
    types.Add<FlyScript>(module);
    types.Add<InvertJoystickButton>(module);
    types.Add<JoystickController>(module);
    types.Add<LandingGearAnimation>(module);
    types.Add<ModelPivotType>(module);
    types.Add<Propeller>(module);
    types.Add<PropellerSound>(module);
    types.Add<SteeringModeSwitch>(module);
    types.Add<TargetDirection>(module);
    types.Add<ThrottleController>(module);
    types.Add<WaypointColorChange>(module);
    types.Add<WignAnim>(module);
}
