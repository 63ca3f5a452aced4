/*
 * Handles the video button on a blocked mission. A press leads either to the offer for the vehicle
 * of a locked map or to a video request. The request's outcome returns to HandleOutcome, which has
 * MissionsManager unlock the level if the video was completed.
 */
#include "game/frontend/UnlockLevelBlocker.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionsManager.h"

void UnlockLevelBlocker::Describe(engine::TypeBuilder<UnlockLevelBlocker>& type)
{
    type.Field("watchVideo", &UnlockLevelBlocker::watchVideo)
        .Field("missionButton", &UnlockLevelBlocker::missionButton)
        .Field("videoAdVariant", &UnlockLevelBlocker::videoAdVariant);
}

void UnlockLevelBlocker::OnCreate()
{
    watchVideo->ButtonUp.Add(this, &UnlockLevelBlocker::HandleButtonUp);
}

void UnlockLevelBlocker::HandleButtonUp(Button&)
{
    engine::LogInfo("on watch video");
    const engine::Ref<MapManager> map = MapManager::Instance();
    const MapLevel* level = map != nullptr ? map->GetMapLevel(missionButton->LevelName()) : nullptr;
    // A locked map takes precedence, and no video is requested then. If there is no map manager or
    // it does not know the level, the press falls through to the video.
    if (level != nullptr && !level->Map->IsUnlocked())
    {
        CurrencyMenus::OpenCommon(level->Map->FreeRoam.Vehicle);
        return;
    }
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant, this, &UnlockLevelBlocker::HandleOutcome);
}

void UnlockLevelBlocker::HandleOutcome(VideoAdRequest::Outcome outcome)
{
    const engine::Ref<MissionsManager> missions = MissionsManager::Instance();
    if (outcome == VideoAdRequest::Outcome::Completed && missions != nullptr)
    {
        missions->handleLevelBlockerUnlocked(missionButton->LevelName());
    }
    // Runs for every outcome, including a completed one, after the unlocking has been passed on.
    VideoAdRequest::ExplainOutcome(outcome);
}
