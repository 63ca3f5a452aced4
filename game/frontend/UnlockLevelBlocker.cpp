#include "game/frontend/UnlockLevelBlocker.h"

#include "engine/core/TypeBuilder.h"
#include "game/frontend/CurrencyMenus.h"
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
    if (missionButton->State() == LevelState::Locked)
    {
        CurrencyMenus::OpenCommon(missionButton->GetVehicleType(missionButton->LevelName(),
                                                                static_cast<VehicleType>(-1)));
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
    VideoAdRequest::ExplainOutcome(outcome);
}
