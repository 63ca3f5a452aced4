/*
 * Finds the settings document for a difficulty and a vehicle type, and keeps the latest result in
 * one shared instance. Each load replaces that result and the flying check reads it, so the check
 * answers false before the first load. Fitting a vehicle to a difficulty is a separate path: it
 * applies a text resource to the vehicle's object and leaves the kept settings alone.
 */
#include "game/vehicles/VehicleSettingsManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/files/Resources.h"
#include "game/vehicles/SettingsLoader.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::VehicleSettings
{

VehicleSettingsManager& VehicleSettingsManager::Instance()
{
    return engine::OnePerWorld([] { return new VehicleSettingsManager; });
}

std::string VehicleSettingsManager::CreateSettingsPath(GameDifficulty gameDifficulty,
                                                       VehicleType vehicleType) const
{
    // The vehicle type comes before the difficulty, and underscores join the three parts of the
    // name.
    return pathInResources + engine::NameOf(vehicleType) + "_" + engine::NameOf(gameDifficulty) +
           "_" + dataFileName;
}

std::shared_ptr<VehicleSettingsData> VehicleSettingsManager::LoadVehicleSettings(
    GameDifficulty gameDifficulty, VehicleType vehicleType, bool loadBackup)
{
    CurrentVehicleSettings =
        LoadData<VehicleSettingsData>(CreateSettingsPath(gameDifficulty, vehicleType));
    // Without a backup, a failed load leaves the current settings null; the previous vehicle's
    // settings are not kept.
    if (CurrentVehicleSettings != nullptr || !loadBackup)
    {
        return CurrentVehicleSettings;
    }
    engine::LogInfo("LOADING NORMAL, SPECIFIC NOT FOUND");
    CurrentVehicleSettings =
        LoadData<VehicleSettingsData>(CreateSettingsPath(GameDifficulty::Normal, vehicleType));
    if (CurrentVehicleSettings == nullptr)
    {
        // The defaults steer as a car, so IsFlying is false after this.
        CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
    }
    return CurrentVehicleSettings;
}

bool VehicleSettingsManager::IsFlying() const
{
    return CurrentVehicleSettings != nullptr &&
           CurrentVehicleSettings->SteeringSettings->SteeringSetup == SteeringSetupName::Airplane;
}

void VehicleSettingsManager::FitToDifficulty(const Vehicle& vehicle, GameDifficulty gameDifficulty)
{
    const auto setup = engine::Resources::Load<engine::TextAsset>(Instance().pathInResources +
                                                                  engine::NameOf(gameDifficulty));
    // A difficulty without a text leaves the vehicle unchanged.
    if (setup != nullptr)
    {
        VantorCarSettingsProcessor::LoadSetting(setup->Text(), vehicle.Object());
    }
}

} // namespace VorurazIvoz::VehicleSettings
