#include "game/vehicles/OwnVehicleSettings.h"

#include "engine/core/TypeBuilder.h"
#include "game/vehicles/VehicleSettingsManager.h"

using namespace VorurazIvoz::VehicleSettings;

void OwnVehicleSettings::Describe(engine::TypeBuilder<OwnVehicleSettings>& type)
{
    type.Field("settings", &OwnVehicleSettings::settings);
}

void OwnVehicleSettings::OnFirstFrame()
{
    // The level asks for them some frames after it has placed the vehicle.
    VehicleSettingsManager::Instance().CurrentVehicleSettings =
        std::make_shared<VehicleSettingsData>(settings);
}
