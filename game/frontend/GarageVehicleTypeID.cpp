/*
 * Registers the vehicle type under its name with the type builder.
 */
#include "game/frontend/GarageVehicleTypeID.h"

#include "engine/core/TypeBuilder.h"

void GarageVehicleTypeID::Describe(engine::TypeBuilder<GarageVehicleTypeID>& type)
{
    type.Field("vehicleType", &GarageVehicleTypeID::vehicleType);
}
