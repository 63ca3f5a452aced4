/*
 * Answers what is open and finished on the map afresh at each call: a level asks its pin, a
 * chapter asks the store about its vehicle or checks its levels one by one.
 */
#include "game/frontend/MapModel.h"

#include "game/economy/StoreManager.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MissionButton.h"

#include <algorithm>

bool MapLevel::Unlocked() const
{
    return MapButton != nullptr && MapButton->Mission()->isLevelUnLocked();
}

MapGroup::MapGroup(int mapIndex)
{
    FreeRoam.RoamIndex = mapIndex;
    // A chapter without a vehicle of its own keeps the default from FreeRoam.
    FreeRoam.Vehicle = IAP::IAPStoreData::VehicleOfChapter(mapIndex).value_or(FreeRoam.Vehicle);
}

bool MapGroup::IsUnlocked() const
{
    return IAP::StoreManager::Instance().OwnsVehicle(FreeRoam.Vehicle);
}

bool MapGroup::AllLevelsCompleted() const
{
    // True for a chapter without levels, as are the two checks below.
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
