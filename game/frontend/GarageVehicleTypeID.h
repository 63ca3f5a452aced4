#pragma once

#include "engine/core/Component.h"
#include "game/level/VehicleType.h"

/// Says which vehicle an object of the interface stands for.
class GarageVehicleTypeID final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GarageVehicleTypeID>& type);

    VehicleType vehicleType = static_cast<VehicleType>(-1);
};
