/*
 * Resets the remaining time to a fixed share of the limit once the vehicle is loaded.
 */
#include "game/mission/StepTime.h"

#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void StepTime::OnCreate()
{
    LevelElement::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &StepTime::HandleVehicleLoaded); // before bars measure it
    }
}

void StepTime::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("share", share);
}

void StepTime::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("share", share);
}

void StepTime::HandleVehicleLoaded()
{
    GameManager& level = *GameManager::Instance();
    const float ownTime = share * level.TimeLimit();
    const float left = level.TimeLimit() - level.ElapsedTime() - level.PenaltyTime();
    if (!level.IsInfiniteTime())
    {
        // With a limit of 300 s, a share of 0.5, 100 s elapsed and 20 s of penalty, 180 s are
        // left; the limit changes by -30 to 270, which leaves 150.
        level.IncreaseTimeLimit(ownTime - left);
    }
}
