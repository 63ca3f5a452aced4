#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/VehicleType.h"
#include "game/saving/ResourcesDataManager.h"
#include "game/vehicles/VehicleSettingsData.h"

class Vehicle;

namespace VorurazIvoz::VehicleSettings
{

/// Reads the settings document of the level's vehicle, and keeps it while the level lasts.
class VehicleSettingsManager final : public XMLResourcesDataManager
{
public:
    static VehicleSettingsManager& Instance();

    /// Makes a vehicle's settings current. Without a document for the difficulty the one for Normal
    /// serves, and then the defaults, unless no backup is wanted: then the result may be null.
    std::shared_ptr<VehicleSettingsData> LoadVehicleSettings(GameDifficulty gameDifficulty,
                                                             VehicleType vehicleType,
                                                             bool loadBackup = true);

    /// Where the document is among the resources.
    std::string CreateSettingsPath(GameDifficulty gameDifficulty, VehicleType vehicleType) const;

    /// Makes a vehicle as easy to drive as the difficulty wants it: one set-up text for each
    /// changes them all from what they are at Normal.
    static void FitToDifficulty(const Vehicle& vehicle, GameDifficulty gameDifficulty);

    /// The level's vehicle is an aeroplane, whatever the player has selected.
    bool IsFlying() const;

    /// Null until the first load.
    std::shared_ptr<VehicleSettingsData> CurrentVehicleSettings;

private:
    std::string pathInResources = "VehicleSettings/";
    std::string dataFileName = "VehicleSettings";
};

} // namespace VorurazIvoz::VehicleSettings
