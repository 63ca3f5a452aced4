#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/TimeHold.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameConfig.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameState.h"
#include "game/level/LevelScoreData.h"
#include "game/level/VehicleSize.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class EndGameAnimation;
class Trailer;
class Vehicle;

namespace VorurazIvoz::Levels
{
class GameFinishMonitor;
struct LevelData;
struct LevelSettings;
} // namespace VorurazIvoz::Levels

namespace VorurazIvoz::Scoring
{
class IScore;
}

namespace VorurazIvoz::Gameplay
{

/// Runs one level of the game scene, from loading to the end screen: the states, the clock, crashes
/// and time-outs, the steps of a level, and its end. Most of the game listens to its events.
class GameManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GameManager>& type);

    /// The level manager of the loaded scenes; null outside the game scene.
    static engine::Ref<GameManager> Instance();

    // --- Loading and states (GameManager.cpp)

    /// Loads what is selected, or the next step of the level.
    void LoadLevel(bool isStep);
    void RestartLevel();

    /// Not while another level is being loaded; the talk before it may be cut short.
    bool IsFreeToLoad() const { return !isLoadingLevel || isTalking; }

    /// Plays a level file from the level server. The callback hears what went wrong; nothing when
    /// the level is being loaded.
    void LoadLevelWWW(const std::string& levelName,
                      std::function<void(const std::string&)> downloadCallback);

    /// Whether the level goes on after this step: not when the run has its result.
    bool HasNextStep() const;
    bool CurrentLevelIsSubStep() const { return currentStep > 0; }

    /// Begins play without waiting for the player.
    void StartGame();

    /// Somebody lets time stand still.
    bool IsPaused() const { return engine::TimeHold::IsStopped(); }

    /// For those who have no hold of their own: one more that stops and goes on here.
    void PauseLevel(bool pause) { PauseLevel(pause, pause); }
    void PauseLevel(bool pauseGameplay, bool pauseAudio);

    /// Without fading out the sound.
    void PauseLevelImmediate();

    /// Resumes in slow motion that becomes faster.
    void UnpauseBulletTime();

    Gameplay::GameState GameState() const { return gameState; }
    bool IsLevelLoaded() const { return isLevelLoaded; }
    bool IsLoadingLevel() const { return isLoadingLevel; }
    bool IsGameStarted() const { return isGameStarted; }

    /// Whether the player drives at this moment. Only then may anything end the level or a step:
    /// not during a pause, and not while time runs backwards.
    bool IsBeingDriven() const { return isGameStarted && !IsPaused(); }

    /// Of the level or step that is loaded, with its times scaled for the difficulty; may be null.
    const std::shared_ptr<Levels::LevelSettings>& CurrentLevelSettings() const
    {
        return currentLevelSettings;
    }

    /// Of the level whose steps are being played.
    const std::shared_ptr<Levels::LevelSettings>& MainLevelSetting() const
    {
        return mainLevelSetting;
    }

    engine::Ref<Levels::GameFinishMonitor> FinishMonitor() const { return finishMonitor; }
    engine::Ref<::EndGameAnimation> EndGameAnimation() const { return endGameAnimation; }

    // --- Clock and crashes (GameManagerClock.cpp)

    float ElapsedTime() const { return elapsedTime; } ///< s since play began
    void SetElapsedTime(float seconds) { elapsedTime = seconds; }
    float PenaltyTime() const { return penaltyTime; } ///< s
    float TimeLimit() const { return timeLimit; }     ///< s
    float TimeLimitDefault() const { return timeLimitDefault; }
    float BestTime() const { return bestTime; } ///< the level's target, s
    float BestTimeDefault() const { return bestTimeDefault; }
    bool IsInfiniteTime() const { return isInfiniteTime; }

    /// Seconds left, never below 0. Whoever finds none left has everybody told.
    float TimeLeft();

    /// The slowest collision that counts as a crash, m/s.
    float SpeedToCallCrash() const { return speedToCallCrash; }

    /// Whether the crash handling was last asked about the time, and not about a crash.
    bool HasAskedForTime() const { return decision == Decision::TimeOut; }

    void ApplyTimePenalty(float penalty);
    void IncreaseTimeLimit(float value) { timeLimit += value; }
    void CanCountTimeChange(bool canCount) { canCountTime = canCount; }

    /// Below -1 the clock stands still and the vehicle may not drive.
    void SetHintIndex(int value);
    bool IsHeldByHint() const { return hintID < -1; }

    /// Another component reports a crash; with a delay its decision waits that long, s.
    void CallCrashHandling(CrashHandling::CrashContext context);
    void StartCrashHandlingProcess(CrashHandling::CrashContext context, float delay = 0.0f);

    // --- End of the level (GameManagerEnd.cpp)

    void PlayEndGameAnimation(Gameplay::GameResult result = Gameplay::GameResult::Finished);
    void LevelFinished();
    Gameplay::GameResult GameResult() const { return gameResult; }

    /// The level's place in its mode, from 0.
    int LevelIndex() const { return levelIndex; }
    const std::vector<std::shared_ptr<Scoring::LevelScoreData>>& CurrentModeScoreData() const
    {
        return currentModeScoreData;
    }

    /// The stored record of the level; null when there is none.
    std::shared_ptr<Scoring::LevelScoreData> CurrentScoreData() const;

    /// Whether the player may go on to a next level.
    bool NextUnlocked() const { return nextUnlocked; }
    const std::shared_ptr<Scoring::IScore>& Score() const { return score; }

    void ReloadCurrentLevelsData(bool includeSteps);

    /// The name of the level after a position, perhaps in the next mode; empty when there is none.
    std::string GetNextLevelName(GameMode& gameMode, int levelIndex) const;

    /// The name of the level after this one.
    std::string GetNextLevelName() const;
    std::optional<GameMode> GetNextMode(GameMode mode) const;

    // --- The player's vehicle (GameManagerVehicle.cpp)

    engine::Ref<::Vehicle> Vehicle() const { return vehicle; }
    engine::Ref<::Trailer> Trailer() const;
    const std::vector<engine::Ref<::Trailer>>& Trailers() const { return trailers; } ///< by index
    const Gameplay::VehicleSize& VehicleSize() const { return vehicleSize; }

    // --- Events

    static inline engine::Event<> InstanceInit; ///< a level manager has become the instance
    engine::Event<> LevelDataReloaded;          ///< the mode's records were read anew
    engine::Event<> LevelPreload;               ///< nothing of the level is loaded yet
    engine::Event<> VehicleLoaded;              ///< the vehicle is found, prepared and measured
    engine::Event<> LevelLoaded;                ///< waiting for the player from now on
    engine::Event<> GameStarted;                ///< play has begun
    engine::Event<> GameRestart;                ///< before anything of a restart happens
    engine::Event<> EndGameAnimationStarted;
    engine::Event<> GameFinished; ///< the result is saved, the end screen follows
    engine::Event<Gameplay::GameState> GameStateChanged;
    engine::Event<float> TimePenaltyApplied; ///< s
    engine::Event<> TimeUp;                  ///< as often as somebody finds no time left

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationQuit() override;

    /// From the speed of a vehicle to the km/h of the speedometer, of road signs and of traffic.
    float unitToKm = 1.8f;

private:
    void SetGameState(Gameplay::GameState state);
    void InitSceneComponents();

    // Loading
    bool MayLoad() const; ///< and says so when not
    void LoadSelectedLevel(bool isStep, std::shared_ptr<Levels::LevelData> data = nullptr);
    engine::Routine LoadingSequence(std::string levelName, GameMode mode, bool isStep,
                                    std::shared_ptr<Levels::LevelData> data);
    engine::Routine DownloadLevel(std::string levelName,
                                  std::function<void(const std::string&)> callback);
    engine::Routine WaitForAwakesAndSignalLevelLoaded();
    void FailToLoad(const std::string& levelName);
    void ReloadOnMainLevel();
    void FindFinishMonitor();
    void HandleStartDialogFinished();
    void SignalLoadingFinished();
    void StartWaitingForPlayer();
    engine::Routine WaitForThrottle();
    engine::Routine WaitForThrottleDelayedStart();
    engine::Routine UnpauseBulletTimeRoutine();

    /// What a decision of the crash handling is about.
    enum class Decision
    {
        Crash,
        EndArea,
        TimeOut
    };

    // Clock and crashes
    void ResetStateParams(bool combineTime);
    void SetCrashThreshold();
    bool IsTimeOut();
    void HandleVehicleCollision(const engine::Collision& collision);
    engine::Routine CallCrashHandlingLater();
    CrashHandling& AwaitDecision(Decision about);
    void HandleShouldGameEnd(CrashHandling::CrashHandlingResult result);
    void ExtendTimeLimit();

    // End
    void HandleFinishGame();
    void HandleEndGameAnimationFinished();
    bool ShowStory();
    void HandleDialogFinished();
    void ShowEndScreen();
    void SaveLevelScore();
    void UnlockNextLevelCheck();
    void RegisterModeScore();
    void HandleLevelUnlocked(GameMode mode, GameDifficulty difficulty, VehicleType vehicleType,
                             int index);
    void HandleAllLevelsUnlocked();

    // Vehicle
    void OnVehicleLoaded();
    void SetupVehicleSize();

    static inline engine::Ref<GameManager> instance;

    Gameplay::GameState gameState = Gameplay::GameState::LoadingVantorScene;
    bool isLevelLoaded = false;
    bool isLoadingLevel = false;
    bool isTalking = false; ///< all is loaded, and waits for the talk at the beginning
    bool isGameStarted = false;
    std::string levelServer; ///< address of the folder with level files, ending in "/"
    int currentStep = 0;     ///< 0 is the main level
    int hintID = 0;
    engine::RoutineHandle waitForPlayer;
    std::shared_ptr<Levels::LevelSettings> currentLevelSettings;
    std::shared_ptr<Levels::LevelSettings> mainLevelSetting;
    engine::Ref<Levels::GameFinishMonitor> finishMonitor;
    engine::Ref<::EndGameAnimation> endGameAnimation;

    engine::TimeHold pause{"level"};
    engine::TimeHold bulletTime{"slow motion after a rewind"};
    float bulletTimeDuration = 3.0f; ///< s on the wall clock

    float elapsedTime = 0.0f;
    float penaltyTime = 0.0f;
    float timeLimit = 0.0f;
    float timeLimitDefault = 0.0f;
    float bestTime = 0.0f;
    float bestTimeDefault = 0.0f;
    bool isInfiniteTime = false;
    bool canCountTime = true;
    GameConfiguration::TimeFlow timeFlow = GameConfiguration::TimeFlow::Increase;
    GameConfiguration::TimeoutBehaviour timeoutBehaviour =
        GameConfiguration::TimeoutBehaviour::DoNothing;
    float speedToCallCrash = 4.0f; ///< of a collision, m/s
    engine::RoutineHandle crashReport;
    Decision decision = Decision::Crash; ///< the last one asked for

    Gameplay::GameResult gameResult = Gameplay::GameResult::Finished;
    bool canEnd = false;      ///< a run is loaded, and has no result yet
    bool wasFinished = false; ///< a run of this level was won before
    int levelIndex = 0;
    int mainLevelIndex = 0;
    bool isInLevelList = false; ///< the selected level is one of its mode's
    std::vector<std::shared_ptr<Scoring::LevelScoreData>> currentModeScoreData;
    bool nextUnlocked = false;
    std::shared_ptr<Scoring::IScore> score;

    engine::Ref<::Vehicle> vehicle;
    std::vector<engine::Ref<::Trailer>> trailers;
    Gameplay::VehicleSize vehicleSize;
};

} // namespace VorurazIvoz::Gameplay
