/*
 * Loads the garage when first asked for, starts an empty one if loading gives none, and writes it
 * back on request.
 */
#include "game/economy/GarageConfigDataManager.h"

#include "engine/core/OnePerWorld.h"

#include <algorithm>

namespace Garage
{

GarageConfigDataManager& GarageConfigDataManager::Instance()
{
    return engine::OnePerWorld([] { return new GarageConfigDataManager; });
}

GarageConfig& GarageConfigDataManager::LoadGarageConfig()
{
    config = LoadData<GarageConfig>(FilePath());
    if (config == nullptr)
    {
        config = std::make_shared<GarageConfig>();
    }
    return *config;
}

void GarageConfigDataManager::SaveGarageConfig()
{
    SaveData(FilePath(), *config);
}

void GarageConfigDataManager::MeetTravellingConfig()
{
    if (const auto travelling = LoadTravellingData<GarageConfig>(FilePath()))
    {
        for (const auto& [vehicle, parameters] : travelling->vehiclesParameters)
        {
            if (parameters != nullptr)
            {
                int& level = config->GetSerializableParameters(vehicle)->upgradeLevel;
                // The higher level wins: 2 here and 3 there give 3. Colours and the chosen vehicle
                // stay as they are here, and the garage is saved even with nothing to merge.
                level = std::max(level, parameters->upgradeLevel);
            }
        }
    }
    SaveGarageConfig();
}

} // namespace Garage
