#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Event.h"
#include "game/level/VehicleType.h"

#include <memory>
#include <string>

namespace Garage
{

/// How the player has made up a vehicle, as it is stored.
struct GarageVehicleSerializableParameters
{
    GarageVehicleSerializableParameters() = default;
    explicit GarageVehicleSerializableParameters(VehicleType vehicleType);

    int currentColorID = 0; ///< 0 is the vehicle's own colour, others are the garage's swatches
    int upgradeLevel = 0;
    int maxUpgradeLevel = 0; ///< as there were when the vehicle was first asked for

    std::string ToString() const;

    static void Describe(engine::TypeBuilder<GarageVehicleSerializableParameters>& type);
};

/// The vehicle chosen in the garage, and how each one is made up.
class GarageConfig
{
public:
    using Parameters = std::shared_ptr<GarageVehicleSerializableParameters>;

    /// -1 when none has been chosen.
    VehicleType CurrentVehicleType() const { return currentVehicleType; }
    void SetCurrentVehicleType(VehicleType value);

    /// Made when the vehicle is first asked for; never null.
    Parameters GetSerializableParameters(VehicleType vehicleType);

    std::string ToString() const;

    engine::Event<VehicleType> CurrentGarageVehicleTypeChanged;

    static void Describe(engine::TypeBuilder<GarageConfig>& type);

    engine::Dictionary<VehicleType, Parameters> vehiclesParameters;

    /// The same value, without telling anybody.
    VehicleType currentVehicleType = static_cast<VehicleType>(-1);
};

} // namespace Garage
