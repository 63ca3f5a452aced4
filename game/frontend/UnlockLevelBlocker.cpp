#include "game/frontend/UnlockLevelBlocker.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionsManager.h"
#include "game/ui/buttons/ConditionalButton.h"
#include "sdk/core/PluginManager.h"

void UnlockLevelBlocker::Describe(engine::TypeBuilder<UnlockLevelBlocker>& type)
{
    type.Field("watchVideo", &UnlockLevelBlocker::watchVideo)
        .Field("missionButton", &UnlockLevelBlocker::missionButton)
        .Field("videoAdVariant", &UnlockLevelBlocker::videoAdVariant);
}

void UnlockLevelBlocker::OnCreate()
{
    watchVideo->ButtonDown.Add(this, &UnlockLevelBlocker::HandleButtonDown);
}

void UnlockLevelBlocker::HandleButtonDown(Button&)
{
    engine::LogInfo("on watch video");
    if (missionButton->State() == LevelState::Locked)
    {
        CurrencyMenus::OpenCommon(missionButton->GetVehicleType(missionButton->LevelName(),
                                                                static_cast<VehicleType>(-1)));
        return;
    }
    StopWaiting(); // for an earlier press
    PluginManager::VideoWatchedWithSuccessEvent.Add(this, &UnlockLevelBlocker::HandleWatched);
    PluginManager::VideoWatchingCancelledEvent.Add(this, &UnlockLevelBlocker::HandleCancelled);
    PluginManager::FailWhileWathchingVideoEvent.Add(this, &UnlockLevelBlocker::HandleFailed);
}

void UnlockLevelBlocker::StopWaiting()
{
    PluginManager::VideoWatchedWithSuccessEvent.Remove(this, &UnlockLevelBlocker::HandleWatched);
    PluginManager::VideoWatchingCancelledEvent.Remove(this, &UnlockLevelBlocker::HandleCancelled);
    PluginManager::FailWhileWathchingVideoEvent.Remove(this, &UnlockLevelBlocker::HandleFailed);
}

void UnlockLevelBlocker::HandleWatched(int)
{
    StopWaiting();
    if (const engine::Ref<MissionsManager> missions = MissionsManager::Instance())
    {
        engine::LogInfo("on video watched succes");
        missions->handleLevelBlockerUnlocked(missionButton->LevelName());
    }
}

void UnlockLevelBlocker::HandleCancelled()
{
    engine::LogInfo("on video watched Cancelled");
    StopWaiting();
}

void UnlockLevelBlocker::HandleFailed()
{
    engine::LogInfo("on video watched Failed");
    StopWaiting();
}
