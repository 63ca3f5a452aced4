/*
 * Adds the car physics types to a registry, all under one module name. Setup looks up section
 * names in the registry to match components by a base type, so a type that is left out here can be
 * named there only by the exact name of the component's own type.
 */
#include "engine/carphysics/RegisterTypes.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/ForceFeedback.h"
#include "engine/carphysics/FuelTank.h"
#include "engine/carphysics/GroundSurface.h"
#include "engine/carphysics/Setup.h"
#include "engine/carphysics/SkidMarks.h"
#include "engine/carphysics/TyreTables.h"
#include "engine/core/TypeBuilder.h"

namespace carphysics
{

void RegisterCarPhysicsTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Engine";
    types.Add<Wheel>(module);
    types.Add<Axles>(module);
    types.Add<Drivetrain>(module);
    types.Add<CarController>(module);
    types.Add<CarDynamics>(module);
    types.Add<SkidMarks>(module);
    types.Add<Setup>(module);
    types.Add<FuelTank>(module);
    types.Add<ForceFeedback>(module);
    types.Add<GroundSurface>(module);
    types.Add<SurfaceType>(module);
    types.Add<TyreType>(module);
}

} // namespace carphysics
