#include "game/frontend/MapModel.h"

#include "game/economy/StoreManager.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MissionButton.h"

#include <algorithm>

using IAP::IAPStoreData;

bool MapLevel::Unlocked() const
{
    return MapButton != nullptr && MapButton->Mission()->isLevelUnLocked();
}

MapGroup::MapGroup(int mapIndex)
{
    FreeRoam.RoamIndex = mapIndex;
    const auto index = static_cast<std::size_t>(mapIndex);
    if (index < IAPStoreData::IAPvehicleTypesOrder.size())
    {
        FreeRoam.Vehicle = IAPStoreData::IAPvehicleTypesOrder[index];
    }
}

bool MapGroup::IsUnlocked() const
{
    const auto index = static_cast<std::size_t>(MapIndex());
    const IAP::IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(FreeRoam.Vehicle);
    return index >= IAPStoreData::IAPvehicleTypesOrder.size() || item == nullptr ||
           IAP::StoreManager::Instance().ItemOrDependenciesPurchaseCheck(*item);
}

bool MapGroup::AllLevelsCompleted() const
{
    return std::all_of(MapLevels.begin(), MapLevels.end(),
                       [](const MapLevel* level) { return level->LevelFinished(); });
}

bool MapGroup::FreeRoamUnlocked() const
{
    return std::all_of(MapLevels.begin(), MapLevels.end(),
                       [](const MapLevel* level) { return level->Unlocked(); });
}

bool MapGroup::PerfectScore() const
{
    return std::all_of(MapLevels.begin(), MapLevels.end(), [](const MapLevel* level) {
        return level->levelScoreData->StarCount == VorurazIvoz::Scoring::LevelScoreData::maxStars;
    });
}
