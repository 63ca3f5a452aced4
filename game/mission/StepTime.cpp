#include "game/mission/StepTime.h"

#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void StepTime::OnCreate()
{
    LevelElement::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &StepTime::HandleLevelLoaded);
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

void StepTime::HandleLevelLoaded()
{
    GameManager& level = *GameManager::Instance();
    const float ownTime = share * level.TimeLimit();
    const float left = level.TimeLimit() - level.ElapsedTime() - level.PenaltyTime();
    if (!level.IsInfiniteTime())
    {
        level.IncreaseTimeLimit(ownTime - left);
    }
}
