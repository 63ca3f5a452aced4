/*
 * Counts campaign stars and shows them as a percentage, a number and the length of a bar; it can
 * also wipe them. The campaign is one list of records in level order, of which a chapter is a
 * slice found through its vehicle. The bars compute on their first frame, and the one tied to the
 * garage again when the vehicle changes there; new stars alone do not refresh them.
 */
#include "game/frontend/ChapterProgress.h"

#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelPrefsManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/startup/ApplicationInitialization.h"

#include <algorithm>
#include <cmath>

using IAP::IAPStoreData;
using VorurazIvoz::Scoring::LevelScoreData;

namespace
{

LevelScoreDataManager::Records CampaignRecords()
{
    // The same vehicle and difficulty are asked for whatever chapter is meant, since chapters
    // differ by their position in this one list.
    return LevelScoreDataManager::Instance().LoadModeScores(
        IAPStoreData::LevelsGameMode, GameDifficulty::Normal, VehicleType::ClassicAmerican);
}

int CountStars(const LevelScoreDataManager::Records& records, std::size_t first, std::size_t count)
{
    int stars = 0;
    // The end is cut to the records there are, so a chapter without records counts 0 stars.
    for (std::size_t index = first; index < std::min(first + count, records.size()); ++index)
    {
        stars += records[index]->StarCount;
    }
    return stars;
}

} // namespace

void StarProgressBar::Describe(engine::TypeBuilder<StarProgressBar>& type)
{
    type.Field("percentTxt", &StarProgressBar::percentTxt)
        .Field("starsCountTxt", &StarProgressBar::starsCountTxt)
        .Field("progressBar", &StarProgressBar::progressBar);
}

void StarProgressBar::VehicleTypeIndex(VehicleType vehicleType)
{
    chapter = IAPStoreData::ChapterOf(vehicleType).value_or(chapter);
}

void StarProgressBar::HandleVehicleChanged(VehicleType vehicleType)
{
    constexpr auto missions = static_cast<std::size_t>(IAPStoreData::levelsPerChapter);
    VehicleTypeIndex(vehicleType);
    // With 5 missions to a chapter and 3 stars to a mission, chapter 2 sums the records 10 to 14;
    // 9 stars of 15 then give 0.6, shown as "60%".
    const int stars =
        CountStars(CampaignRecords(), static_cast<std::size_t>(chapter) * missions, missions);
    if (starsCountTxt != nullptr)
    {
        starsCountTxt->SetText(std::to_string(stars));
    }
    SetProperProgressBarStatus(
        CountPercentage(stars, IAPStoreData::levelsPerChapter * LevelScoreData::maxStars));
}

void StarProgressBar::CountGlobalPercentage()
{
    // starsCountTxt keeps its text here. The maximum comes from the number of records, and with
    // none CountPercentage gives 0 instead of dividing by it.
    const LevelScoreDataManager::Records records = CampaignRecords();
    SetProperProgressBarStatus(
        CountPercentage(CountStars(records, 0, records.size()),
                        static_cast<int>(records.size()) * LevelScoreData::maxStars));
}

void StarProgressBar::SetProperProgressBarStatus(float share)
{
    constexpr float percent = 100.0f;
    if (percentTxt != nullptr)
    {
        // Halves go to the even neighbour.
        percentTxt->SetText(std::to_string(std::lrint(share * percent)) + "%");
    }
    if (progressBar != nullptr)
    {
        // The bar stops at its full length while the text does not: a share of 1.2 reads "120%".
        progressBar->SetLocalScale({std::min(share, 1.0f), 1.0f, 1.0f});
    }
}

void ProgressBarGlobalOrPerVeh::Describe(engine::TypeBuilder<ProgressBarGlobalOrPerVeh>& type)
{
    type.Base<StarProgressBar>().Field("isGlobalProgress",
                                       &ProgressBarGlobalOrPerVeh::isGlobalProgress);
}

void ProgressBarGlobalOrPerVeh::OnFirstFrame()
{
    if (isGlobalProgress)
    {
        CountGlobalPercentage();
        return;
    }
    Garage::GarageConfig& garage = Garage::CurrentConfig();
    garage.CurrentGarageVehicleTypeChanged.Add(this,
                                               &ProgressBarGlobalOrPerVeh::HandleVehicleChanged);
    // The listener hears of later changes, so the present vehicle needs a direct call.
    HandleVehicleChanged(garage.CurrentVehicleType());
}

void ProgressBarLocalPerVehicle::Describe(engine::TypeBuilder<ProgressBarLocalPerVehicle>& type)
{
    type.Base<StarProgressBar>().Field("vehicleType", &ProgressBarLocalPerVehicle::vehicleType);
}

void ResetProgressButtonCommand::Describe(engine::TypeBuilder<ResetProgressButtonCommand>& type)
{
    type.Base<ButtonCommand>().Field("resetMissionsLockedState",
                                     &ResetProgressButtonCommand::resetMissionsLockedState);
}

void ResetProgressButtonCommand::ResetProgress()
{
    const LevelScoreDataManager::Records records = CampaignRecords();
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(IAPStoreData::LevelsGameMode, false);
    // Records and levels are matched by index, so the shorter list sets the end. The fields are
    // changed in the records themselves, not in a copy. Mission 0 stays open, or the campaign
    // would have no mission to begin with.
    for (std::size_t index = 0; index < std::min(records.size(), levels.size()); ++index)
    {
        LevelScoreData& record = *records[index];
        record.StarCount = 0;
        record.ScoreBest = 0;
        record.TimeBest = 0.0f;
        record.LevelState = index == 0 ? LevelState::Unlocked : LevelState::Locked;
        if (resetMissionsLockedState && index > 0)
        {
            // The state in LevelPrefsManager is kept apart from the record and is cleared just on
            // request.
            LevelPrefsManager::ResetLevel(levels[index], "Normal");
        }
    }
}

void SetActiveBasedOnRemoteParam::Describe(engine::TypeBuilder<SetActiveBasedOnRemoteParam>& type)
{
    type.Field("objToHide", &SetActiveBasedOnRemoteParam::objToHide);
}

void SetActiveBasedOnRemoteParam::OnFirstFrame()
{
    // Asked once, on the first frame: before the application is initialized the object stays as it
    // is, and without a connection it is hidden whatever the parameter says. A true parameter
    // shows it.
    if (ApplicationInitialization::IsInitialized())
    {
        objToHide->SetActive(
            engine::World::Current().Outside().network->IsReachable() &&
            PluginManagerUtil::GetRemoteParamBool("DISABLE_MISSION_BUTTONS", false));
    }
}

void OpenFirstAvailableMission::Describe(engine::TypeBuilder<OpenFirstAvailableMission>& type)
{
    type.Base<ButtonCommand>();
}
