/*
 * Swaps the level's rules for as long as the object exists. Creation stores the shared scoring
 * mode and time settings before overwriting them, and destruction writes them back. Loading the
 * parameters then announces through an event which kind of countdown it is.
 */
#include "game/mission/DownTimer.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameConfigDataManager.h"

using namespace VorurazIvoz::GameConfiguration;

void DownTimer::Describe(engine::TypeBuilder<DownTimer>& type)
{
    type.Base<Obstacle>().Field("isTsunamiTimer", &DownTimer::isTsunamiTimer);
}

void DownTimer::OnCreate()
{
    Obstacle::OnCreate();
    GameConfig& config = GameConfigDataManager::Instance().Config();
    originalScoringMode = config.ScoringMode;
    // Copied by value through the pointer, because the lines below change that same object.
    originalTimeSettings = *config.TimeSettings;
    config.ScoringMode = ScoringMode::ReversedTime;
    config.TimeSettings->TimeFlow = TimeFlow::Decrease;
    config.TimeSettings->TimeoutBehaviour = TimeoutBehaviour::EndGame;
}

void DownTimer::OnDestroy()
{
    GameConfig& config = GameConfigDataManager::Instance().Config();
    config.ScoringMode = originalScoringMode;
    *config.TimeSettings = originalTimeSettings;
    Obstacle::OnDestroy();
}

void DownTimer::ElementParametersLoaded()
{
    Obstacle::ElementParametersLoaded();
    ReadParameter("IsTsunami", isTsunamiTimer);
    // Raised for an ordinary countdown too, with false, so listeners have to look at the value.
    TsunamiAvailble(isTsunamiTimer);
}

void DownTimer::ElementParametersSaving()
{
    Obstacle::ElementParametersSaving();
    elementParameters->Set("IsTsunami", isTsunamiTimer);
}
