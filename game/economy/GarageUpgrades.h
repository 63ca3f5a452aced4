#pragma once

#include "game/level/VehicleType.h"

#include <string>

namespace Garage
{

/// A vehicle's upgrade levels: each is a set-up text of its own. Level 0 is the vehicle as built.
class GarageUpgrades
{
public:
    /// Gives the level's car the set-up of its upgrade level.
    static void LoadUpgradedVantorCarSettings(VehicleType vehicleType);
    static void LoadUpgradedVantorCarSettings(VehicleType vehicleType, int level);

    /// Change a vehicle's level by one, for the next time that it is loaded; false at the ends.
    static bool UpgradeVehicle(VehicleType vehicleType);
    static bool DowngradeVehicle(VehicleType vehicleType);

    /// What a level adds to the one before, as its set-up text says in its first line.
    static std::string GetDescription(VehicleType vehicleType, int level);

    /// How many levels the resources hold.
    static int GetMaxUpgradeLevelForVehicle(VehicleType vehicleType);

    static std::string GetResourcesDirectoryPath(VehicleType vehicleType);

    /// Empty for level 0.
    static std::string GetResourcesFilePath(VehicleType vehicleType, int level);

private:
    static bool ChangeLevel(VehicleType vehicleType, int change);
};

} // namespace Garage
