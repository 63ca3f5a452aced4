#pragma once

#include "engine/core/Component.h"
#include "game/vehicles/VehicleSettingsData.h"

/// Brings the settings of a vehicle that no VehicleType stands for, such as an aeroplane: they hold
/// instead of those of the selected vehicle.
class OwnVehicleSettings final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<OwnVehicleSettings>& type);

    void OnFirstFrame() override;

private:
    VorurazIvoz::VehicleSettings::VehicleSettingsData settings;
};
