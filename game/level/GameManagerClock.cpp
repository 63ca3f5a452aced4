/*
 * Keeps the level's clock and settles what follows when time runs out or the vehicle crashes.
 * ResetStateParams prepares limits and score, OnFrame advances the clock, and collisions or other
 * components report crashes. Such reports normally pass through AwaitDecision, which sets
 * CheckingContinue and lets CrashHandling answer through HandleShouldGameEnd: the run fails, or
 * play resumes. The decision field remembers what was asked, so that ExtendTimeLimit can choose
 * the extra time.
 */
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelSettingsModifierManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <cmath>

namespace VorurazIvoz::Gameplay
{

using CrashHandlingResult = CrashHandling::CrashHandlingResult;

void GameManager::SetCrashThreshold()
{
    constexpr float boatThreshold = 8.0f; // m/s
    constexpr float carThreshold = 4.0f;  // m/s
    const VehicleType vehicle = GameSettings::Instance().levelSettings.VehicleType();
    // These keep that of the level before.
    if (vehicle != VehicleType::Binoculars && vehicle != VehicleType::MotorBoat_Towing)
    {
        speedToCallCrash = IsBoat(vehicle) ? boatThreshold : carThreshold;
    }
}

void GameManager::ResetStateParams(bool combineTime)
{
    using VorurazIvoz::GameConfiguration::ScoringMode;
    const GameConfiguration::GameConfig& config = GameConfigDataManager::Instance().Config();
    const std::shared_ptr<Levels::LevelSettings> settings =
        LevelDataManager::Instance().LastLoadedLevelData->Settings;

    currentLevelSettings = LevelSettingsModifierManager::Instance().ModifySettings(
        *settings, GameSettings::Instance().levelSettings.GameDifficulty());
    const float multiplier = PluginManagerUtil::GetRemoteParameterFloat(
        RemoteParamName::GAME_CONFIG_TIME_LIMIT_MULTIPLAYER,
        config.TimeSettings->TimeLimitMultiplier);
    const float target = currentLevelSettings->TargetTime;
    // A negative TargetTime marks a level without a limit, and its size still serves as the best
    // time. With -45 and a multiplier of 1.5, bestTime is 45 and timeLimit is 67.5 rounded up to
    // 68.
    bestTime = std::abs(target);
    isInfiniteTime = target < 0.0f;
    timeLimit = std::ceil(multiplier * bestTime);

    const engine::Value* own =
        currentLevelSettings->LevelParameters.Find(LevelSettingsParameters::DefaultTimeLimit);
    const float* ownLimit = own != nullptr ? own->As<float>() : nullptr;
    // A limit of the level's own changes only the defaults and is not rounded: 45 times 1.5 stays
    // 67.5.
    bestTimeDefault = ownLimit != nullptr ? *ownLimit : bestTime;
    timeLimitDefault = ownLimit != nullptr ? multiplier * *ownLimit : timeLimit;

    nextUnlocked = false;
    canEnd = true;
    timeFlow = config.TimeSettings->TimeFlow;
    timeoutBehaviour = config.TimeSettings->TimeoutBehaviour;
    canCountTime = true;
    hintID = 0;
    // timeLimit is already replaced, while elapsed and penalty time run on for a step: after 40 s
    // of play, a step limit of 100 s leaves 60 s.
    if (combineTime)
    {
        return; // a step goes on with the clock and the score of its level
    }
    elapsedTime = 0.0f;
    penaltyTime = 0.0f;
    const Settings::LevelSettings& selected = GameSettings::Instance().loadedLevelSettings;
    switch (config.ScoringModeOf(selected.GameMode(), selected.LevelName()))
    {
    case ScoringMode::ReversedTime:
        score = std::make_shared<Scoring::ReverseTimeScore>();
        break;
    case ScoringMode::Comfort:
        score = std::make_shared<Scoring::ComfortScore>();
        break;
    case ScoringMode::Drift:
        score = std::make_shared<Scoring::DriftLevelScore>();
        break;
    default:
        score = std::make_shared<Scoring::LevelScore>();
        break;
    }
}

float GameManager::TimeLeft()
{
    const float left = timeLimit - (elapsedTime + penaltyTime);
    if (left > 0.0f)
    {
        return left;
    }
    if (TimeUp.HasHandlers())
    {
        engine::LogInfo("Time is UP! Calling TimeUp Event!");
        TimeUp();
    }
    // Exactly 0, because callers compare with 0.0f: a limit of 60 s less 50 s elapsed and 12 s
    // penalty gives 0, not -2.
    return 0.0f;
}

void GameManager::ApplyTimePenalty(float penalty)
{
    if (!isInfiniteTime)
    {
        penaltyTime += penalty;
        TimePenaltyApplied(penalty);
    }
}

void GameManager::SetHintIndex(int value)
{
    // Others, such as the start lights, may hold the vehicle too.
    const bool wasHeld = IsHeldByHint();
    hintID = value;
    if (vehicle != nullptr && IsHeldByHint() != wasHeld)
    {
        // The old hold is the new right to drive: going from -2 to 0 passes true and frees the
        // vehicle, going from 0 to -2 passes false.
        vehicle->SetCanDrive(wasHeld);
    }
}

void GameManager::OnFrame()
{
    if (IsHeldByHint() || (!isGameStarted && gameState != Gameplay::GameState::EndGameAnimation))
    {
        return;
    }
    if (canCountTime)
    {
        elapsedTime += engine::Time::Delta();
    }
    if (IsTimeOut())
    {
        // AwaitDecision moves the state away from Playing, so IsTimeOut is false in the next
        // frames and the question is not repeated.
        AwaitDecision(Decision::TimeOut).HandleContinue();
    }
}

bool GameManager::IsTimeOut()
{
    // The order matters, because TimeLeft() can raise TimeUp: it is asked only when time counts
    // down, but before the behaviour is tested, so DoNothing still lets the event out.
    return isGameStarted && timeFlow == GameConfiguration::TimeFlow::Decrease &&
           TimeLeft() == 0.0f && timeoutBehaviour == GameConfiguration::TimeoutBehaviour::EndGame &&
           gameState == Gameplay::GameState::Playing && !isInfiniteTime;
}

void GameManager::HandleVehicleCollision(const engine::Collision& collision)
{
    // Only what happens during play can end it.
    if (gameState == Gameplay::GameState::Playing &&
        collision.relativeVelocity.Length() >= speedToCallCrash)
    {
        // Leaving Playing at once makes further contacts of the same crash fail the test above.
        // The handle lets LoadSelectedLevel cancel the report.
        SetGameState(Gameplay::GameState::CheckingContinue);
        crashReport = StartRoutine(CallCrashHandlingLater());
    }
}

engine::Routine GameManager::CallCrashHandlingLater()
{
    constexpr double delay = 0.3; // s
    co_await engine::Seconds(delay);
    AwaitDecision(Decision::Crash).HandleCrash(CrashHandling::CrashContext::RegularCrash);
}

void GameManager::CallCrashHandling(CrashHandling::CrashContext context)
{
    if (gameState == Gameplay::GameState::Playing)
    {
        AwaitDecision(Decision::Crash).HandleCrash(context);
    }
}

void GameManager::StartCrashHandlingProcess(CrashHandling::CrashContext context, float delay)
{
    using CrashContext = CrashHandling::CrashContext;
    if (gameState != Gameplay::GameState::Playing)
    {
        return;
    }
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable();
    const bool canGoBack = (recorder != nullptr && recorder->HasRecording()) ||
                           VehicleSettings::VehicleSettingsManager::Instance().IsFlying();
    // With nothing to rewind and no flying vehicle, a stuck or end-area crash fails the run
    // without a question. Other contexts are still put to CrashHandling.
    if (!canGoBack &&
        (context == CrashContext::StuckCrash || context == CrashContext::EndAreaCrash))
    {
        SetGameState(Gameplay::GameState::CheckingContinue);
        PlayEndGameAnimation(Gameplay::GameResult::Failed);
        return;
    }
    AwaitDecision(Decision::EndArea).HandleCrash(context, delay);
}

CrashHandling& GameManager::AwaitDecision(Decision about)
{
    SetGameState(Gameplay::GameState::CheckingContinue);
    decision = about;
    CrashHandling& crashes = *CrashHandling::Instance();
    // Removing before adding keeps one registration over repeated questions, so an answer is
    // handled once.
    crashes.ShouldGameEnd.Remove(this, &GameManager::HandleShouldGameEnd);
    crashes.ShouldGameEnd.Add(this, &GameManager::HandleShouldGameEnd);
    return crashes;
}

void GameManager::HandleShouldGameEnd(CrashHandlingResult result)
{
    // An answer may come when the level has ended in another way.
    if (gameState != Gameplay::GameState::CheckingContinue)
    {
        return;
    }
    if (result == CrashHandlingResult::EndGame)
    {
        PlayEndGameAnimation(Gameplay::GameResult::Failed);
    }
    else if (result == CrashHandlingResult::ContinueGame)
    {
        SetGameState(Gameplay::GameState::Playing);
        ExtendTimeLimit();
    }
}

void GameManager::ExtendTimeLimit()
{
    if (decision == Decision::TimeOut && TimeLeft() == 0.0f)
    {
        engine::LogInfo("SHOULD GAME END TIME " +
                        engine::NameOf(CrashHandlingResult::ContinueGame));
        // The increase goes onto the limit, so an overshoot is paid from it: 5 s over and 30 s
        // more leave 25 s.
        timeLimit += PluginManagerUtil::GetRemoteParameterFloat(
            RemoteParamName::CONTINUE_TIME_INCREASE,
            GameConfigDataManager::Instance().Config().TimeSettings->ContinueTimeIncrease);
    }
    else if (decision == Decision::Crash && timeFlow == GameConfiguration::TimeFlow::Decrease)
    {
        const float bonus = PluginManagerUtil::GetRemoteParameterFloat(
            RemoteParamName::CRASH_CONTINUE_TIME_BONUS, 10.0f);
        // Fills the time left up to the bonus: with a bonus of 10 s, 4 s left gains 6 s and 25 s
        // left gains nothing.
        timeLimit += std::max(0.0f, bonus - TimeLeft());
    }
}

} // namespace VorurazIvoz::Gameplay
