#include "game/economy/GarageConfigDataManager.h"

namespace Garage
{

GarageConfigDataManager& GarageConfigDataManager::Instance()
{
    static GarageConfigDataManager instance;
    return instance;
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

} // namespace Garage
