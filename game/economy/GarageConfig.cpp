/*
 * Holds which vehicle is chosen and a record of colour and upgrades for each vehicle, in a form
 * that can be stored. Records come into being on demand and are shared, so a caller that changes
 * one changes the configuration itself. A change of the chosen vehicle through the setter is
 * announced, a write to the field is not.
 */
#include "game/economy/GarageConfig.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/GarageUpgrades.h"

namespace Garage
{

namespace
{

using engine::NameOf;

} // namespace

GarageVehicleSerializableParameters::GarageVehicleSerializableParameters(VehicleType vehicleType)
    : maxUpgradeLevel(GarageUpgrades::GetMaxUpgradeLevelForVehicle(vehicleType))
{
}

std::string GarageVehicleSerializableParameters::ToString() const
{
    return engine::Format("currentColorID={0}, upgradeLevel={1}, maxUpgradeLevel={2}",
                          currentColorID, upgradeLevel, maxUpgradeLevel);
}

void GarageVehicleSerializableParameters::Describe(
    engine::TypeBuilder<GarageVehicleSerializableParameters>& type)
{
    type.Property("currentColorID", &GarageVehicleSerializableParameters::currentColorID)
        .Property("upgradeLevel", &GarageVehicleSerializableParameters::upgradeLevel)
        .Property("maxUpgradeLevel", &GarageVehicleSerializableParameters::maxUpgradeLevel);
}

void GarageConfig::SetCurrentVehicleType(VehicleType value)
{
    // Setting the same value again is silent, so a listener that repeats it cannot start an
    // endless round.
    if (value != currentVehicleType)
    {
        currentVehicleType = value;
        CurrentGarageVehicleTypeChanged(value);
    }
}

GarageConfig::Parameters GarageConfig::GetSerializableParameters(VehicleType vehicleType)
{
    // A reference into the dictionary, so the new record lands there; a stored null is replaced as
    // well.
    Parameters& parameters = vehiclesParameters[vehicleType];
    if (parameters == nullptr)
    {
        parameters = std::make_shared<GarageVehicleSerializableParameters>(vehicleType);
    }
    return parameters;
}

std::string GarageConfig::ToString() const
{
    std::string text = "[GARAGE CONFIG]\nCurrentVehicleType: " + NameOf(currentVehicleType) +
                       ", Vehicles Count: " + std::to_string(vehiclesParameters.Size());
    for (const auto& [vehicle, parameters] : vehiclesParameters)
    {
        text +=
            "\n" + NameOf(vehicle) + ": " + (parameters != nullptr ? parameters->ToString() : "");
    }
    return text;
}

void GarageConfig::Describe(engine::TypeBuilder<GarageConfig>& type)
{
    // One value under two names: the first writes the field quietly, the second goes through the
    // setter.
    type.Property("vehiclesParameters", &GarageConfig::vehiclesParameters)
        .Property("currentVehicleType", &GarageConfig::currentVehicleType)
        .Property("CurrentVehicleType", &GarageConfig::CurrentVehicleType,
                  &GarageConfig::SetCurrentVehicleType);
}

} // namespace Garage
