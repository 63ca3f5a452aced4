/*
 * Finds the set-up texts of a vehicle's upgrade levels in the resources, loads them into the car,
 * and keeps the chosen level in the garage's configuration. Paths are built from the vehicle
 * type's name and the level number, and the loading and description methods share them. Changing a
 * level only stores and saves the number; the set-up itself is applied by
 * LoadUpgradedVantorCarSettings.
 */
#include "game/economy/GarageUpgrades.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/vehicles/SettingsLoader.h"

namespace Garage
{

namespace
{

constexpr const char* resourcesBasePath = "VantorCarSettingsUpgrades/";
constexpr const char* filename = "upgradeLevel";

} // namespace

std::string GarageUpgrades::GetResourcesDirectoryPath(VehicleType vehicleType)
{
    return resourcesBasePath + engine::NameOf(vehicleType);
}

std::string GarageUpgrades::GetResourcesFilePath(VehicleType vehicleType, int level)
{
    if (level < 1)
    {
        return {};
    }
    // One-digit numbers get a leading zero: level 3 ends in "upgradeLevel03", level 12 in
    // "upgradeLevel12". The resource names must match this.
    const std::string number = std::to_string(level);
    return GetResourcesDirectoryPath(vehicleType) + "/" + filename +
           (number.size() < 2 ? "0" : "") + number;
}

int GarageUpgrades::GetMaxUpgradeLevelForVehicle(VehicleType vehicleType)
{
    // Asked with an empty name, the loader gives just the ending of trailer files, which are left
    // out so that a level with a trailer is not counted twice.
    const std::string trailerEnding = SettingsLoader::GetTrailerFileName("");
    int levels = 0;
    for (const auto& asset :
         engine::Resources::LoadFolder<engine::TextAsset>(GetResourcesDirectoryPath(vehicleType)))
    {
        if (asset->Name().starts_with(filename) && !asset->Name().ends_with(trailerEnding))
        {
            // This is a count and not the highest number: levels 1, 2 and 4 would give 3, so the
            // numbering has to run from 1 without gaps.
            ++levels;
        }
    }
    return levels;
}

std::string GarageUpgrades::GetDescription(VehicleType vehicleType, int level)
{
    const auto setup =
        engine::Resources::Load<engine::TextAsset>(GetResourcesFilePath(vehicleType, level));
    const std::string text = setup != nullptr ? setup->Text() : "";
    // A first line "# Better tyres\r" gives "Better tyres". Without a line break the whole text is
    // taken, and a text that is missing or does not begin with '#' gives an empty description.
    return text.starts_with('#') ? engine::Trim(text.substr(0, text.find('\n')), "# \r") : "";
}

void GarageUpgrades::LoadUpgradedVantorCarSettings(VehicleType vehicleType)
{
    GarageConfig& config = CurrentConfig();
    LoadUpgradedVantorCarSettings(vehicleType,
                                  config.GetSerializableParameters(vehicleType)->upgradeLevel);
}

void GarageUpgrades::LoadUpgradedVantorCarSettings(VehicleType vehicleType, int level)
{
    if (level <= 0)
    {
        return;
    }
    const std::string path = GetResourcesFilePath(vehicleType, level);
    const auto car = engine::Resources::Load<engine::TextAsset>(path);
    const auto trailer =
        engine::Resources::Load<engine::TextAsset>(SettingsLoader::GetTrailerFileName(path));
    // The car's text is required, while a missing trailer only means that an empty text is passed
    // on.
    if (car == nullptr)
    {
        engine::LogWarning("GarageUpgrade: trying to load settings at path \"" + path +
                           "\" - file is missing");
        return;
    }
    SettingsLoader::LoadCar(car->Text(), trailer != nullptr ? trailer->Text() : "");
}

bool GarageUpgrades::UpgradeVehicle(VehicleType vehicleType)
{
    return ChangeLevel(vehicleType, 1);
}

bool GarageUpgrades::DowngradeVehicle(VehicleType vehicleType)
{
    return ChangeLevel(vehicleType, -1);
}

bool GarageUpgrades::ChangeLevel(VehicleType vehicleType, int change)
{
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const GarageConfig::Parameters vehicle = garage.Config().GetSerializableParameters(vehicleType);
    const int level = vehicle->upgradeLevel + change;
    // There is always a way down, also from a level that another version of the game knew.
    if (level < 0 || (change > 0 && level > vehicle->maxUpgradeLevel))
    {
        return false;
    }
    vehicle->upgradeLevel = level;
    garage.SaveGarageConfig();
    return true;
}

} // namespace Garage
