/*
 * Takes a level from selection to play. LoadLevel picks the main level or the next step,
 * LoadSelectedLevel clears what the last run left, and LoadingSequence builds the level over
 * several frames. After an optional start dialogue SignalLoadingFinished announces the level, and
 * a waiting routine or another component calls StartGame. isLoadingLevel refuses a second load
 * meanwhile, except while isTalking is set. Restarts and downloads join the same path, and the
 * holds for pause and slow motion are handled here too.
 */
#include "game/level/GameManager.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/World.h"
#include "game/common/Util.h"
#include "game/controls/PlayerInput.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/level/PersistentLevelStateManager.h"
#include "game/level/SceneryDataManager.h"
#include "game/mission/StoryManager.h"
#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/saving/Serializer.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/sound/AudioManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "sdk/config/DocumentDownload.h"

#include <cmath>

namespace VorurazIvoz::Gameplay
{

namespace
{

using engine::NameOf;

/// The vehicle of the chapter that a level belongs to.
VehicleType ChapterVehicle(const std::string& levelName)
{
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(IAP::IAPStoreData::LevelsGameMode, false);
    const auto found = std::find(levels.begin(), levels.end(), levelName);
    if (found == levels.end())
    {
        return VehicleType::ClassicAmerican;
    }
    // Whole-number division cuts the list into chapters of equal length: with 10 levels per
    // chapter, positions 0 to 9 give chapter 0 and position 10 gives chapter 1.
    const int chapter =
        static_cast<int>(found - levels.begin()) / IAP::IAPStoreData::levelsPerChapter;
    return IAP::IAPStoreData::VehicleOfChapter(chapter).value_or(VehicleType::ClassicAmerican);
}

} // namespace

void GameManager::Describe(engine::TypeBuilder<GameManager>& type)
{
    // The routine needs its registered name, because UnpauseBulletTime stops and starts it by that
    // text.
    type.Field("bulletTimeDuration", &GameManager::bulletTimeDuration)
        .Field("unitToKm", &GameManager::unitToKm)
        .Field("levelServer", &GameManager::levelServer)
        .Method("UnpauseBulletTimeRoutine", &GameManager::UnpauseBulletTimeRoutine);
}

engine::Ref<GameManager> GameManager::Instance()
{
    // Serves callers that come before OnCreate, which then finds instance filled and skips the
    // same setup. The instance is stored before InstanceInit, so handlers can already use it.
    if (instance == nullptr && engine::World::Exists())
    {
        instance = engine::Find<GameManager>();
        if (instance != nullptr)
        {
            instance->InitSceneComponents();
            InstanceInit();
        }
    }
    return instance;
}

void GameManager::InitSceneComponents()
{
    endGameAnimation = engine::Find<::EndGameAnimation>();
    if (endGameAnimation != nullptr)
    {
        endGameAnimation->AnimationFinished.Remove(this,
                                                   &GameManager::HandleEndGameAnimationFinished);
        endGameAnimation->AnimationFinished.Add(this, &GameManager::HandleEndGameAnimationFinished);
    }
}

void GameManager::OnCreate()
{
    if (instance == nullptr)
    {
        InitSceneComponents();
        instance = this;
        InstanceInit();
    }
}

void GameManager::OnFirstFrame()
{
    LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
    scores.AllLevelsUnlocked.Add(this, &GameManager::HandleAllLevelsUnlocked);
    scores.LevelUnlocked.Add(this, &GameManager::HandleLevelUnlocked);
    LoadLevel(false);
}

void GameManager::OnApplicationQuit()
{
    if (gameState == GameState::EndGameAnimation && gameResult == GameResult::Finished)
    {
        ShowEndScreen(); // it stores the win, which others still talk about
    }
    PauseLevel(false, false);
    Levels::PersistentLevelStateManager::Instance().Save();
}

void GameManager::SetGameState(Gameplay::GameState state)
{
    if (gameState != state)
    {
        gameState = state;
        GameStateChanged(state);
    }
}

bool GameManager::MayLoad() const
{
    if (!IsFreeToLoad())
    {
        engine::LogWarning(
            "Loading of level already in progress. Wait for it to finish to load again");
    }
    return IsFreeToLoad();
}

void GameManager::LoadLevel(bool isStep)
{
    if ((isStep && !HasNextStep()) || !MayLoad())
    {
        return;
    }
    if (isStep)
    {
        // Steps count from 1, because 0 stands for the main level: the first step loads
        // LevelSteps.At(1).
        ++currentStep;
        GameSettings::Instance().levelSettings.SetLevelName(
            mainLevelSetting->LevelSteps.At(currentStep));
    }
    SetCrashThreshold();
    LoadSelectedLevel(isStep);
}

bool GameManager::HasNextStep() const
{
    // LoadSelectedLevel clears canEnd and ResetStateParams sets it, so no step can follow while a
    // level is still being put together.
    return canEnd && mainLevelSetting != nullptr &&
           mainLevelSetting->LevelSteps.Contains(currentStep + 1);
}

void GameManager::LoadLevelWWW(const std::string& levelName,
                               std::function<void(const std::string&)> downloadCallback)
{
    StartRoutine(DownloadLevel(levelName, std::move(downloadCallback)));
}

// Both parameters are copies, since the routine goes on after LoadLevelWWW has returned and
// references could dangle.
engine::Routine GameManager::DownloadLevel(std::string levelName,
                                           std::function<void(const std::string&)> callback)
{
    const std::string address = levelServer + levelName + ".txt";
    engine::LogInfo("START REQUEST:" + address);
    const std::shared_ptr<engine::HttpTransfer> transfer = DownloadDocument(address);
    co_await engine::Until([&transfer] { return transfer->IsDone(); });
    if (!transfer->Error().empty())
    {
        callback(transfer->Error());
        co_return;
    }
    const auto data = Serializer::Deserialize<Levels::LevelData>(transfer->Bytes());
    if (data == nullptr)
    {
        callback("Serialization error");
    }
    else if (MayLoad())
    {
        GameSettings::Instance().levelSettings.SetLevelName(levelName);
        SetCrashThreshold();
        LoadSelectedLevel(false, data);
        callback("");
    }
}

void GameManager::LoadSelectedLevel(bool isStep, std::shared_ptr<Levels::LevelData> data)
{
    // The run that was under way is over, whatever it was doing.
    isGameStarted = false;
    isTalking = false;
    canEnd = false;
    // Otherwise a touch of the throttle or a delayed crash report from the old run would act on
    // the new one.
    StopRoutine(waitForPlayer);
    StopRoutine(crashReport);
    if (endGameAnimation != nullptr && endGameAnimation->IsPlaying())
    {
        endGameAnimation->Stop();
    }
    if (const engine::Ref<Story::StoryManager> story = Story::StoryManager::Instance())
    {
        // A start dialogue cut short by this load must not report later, or SignalLoadingFinished
        // would run before the new level is ready.
        story->DialogFinished.Remove(this, &GameManager::HandleDialogFinished);
        story->DialogFinished.Remove(this, &GameManager::HandleStartDialogFinished);
    }
    bulletTime.Release();
    PauseLevel(false);
    ReloadCurrentLevelsData(isStep);
    SetGameState(GameState::LoadingLevel);

    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    const std::string levelName = selected.LevelName();
    const GameMode mode = selected.GameMode();
    const GameDifficulty difficulty = selected.GameDifficulty();
    const VehicleType vehicleType = selected.VehicleType();
    // Only another main level forgets the earlier win; a restart or a step keeps it.
    // mainLevelSetting still describes the previous level here, because ReloadOnMainLevel replaces
    // it later in the sequence.
    if (!isStep && mainLevelSetting != nullptr && mainLevelSetting->LevelName != levelName)
    {
        wasFinished = false;
    }
    engine::LogInfo("Load level " + levelName + " Mode:" + NameOf(mode) + " Difficulty" +
                    NameOf(difficulty) + " Vehicle:" + NameOf(vehicleType));

    Settings::LevelSettings& loaded = GameSettings::Instance().loadedLevelSettings;
    loaded.SetGameDifficulty(difficulty);
    loaded.SetGameMode(mode);
    loaded.SetLevelName(levelName);
    loaded.SetVehicleType(vehicleType);

    // Set before the routine starts, so MayLoad refuses a second load from its first frame on.
    isLoadingLevel = true;
    StartRoutine(LoadingSequence(levelName, mode, isStep, std::move(data)));
}

engine::Routine GameManager::LoadingSequence(std::string levelName, GameMode mode, bool isStep,
                                             std::shared_ptr<Levels::LevelData> data)
{
    LevelPreload();
    const std::string scenery = GameSettings::Instance().levelSettings.SceneryName();
    if (VantorSceneManager::LastLoadedScene().empty()) // no scene with a scenery came before
    {
        SceneryDataManager::Instance().EnsureScenery(scenery);
    }
    else if (VantorSceneManager::ChangeScenery(scenery)) // a step may be played elsewhere
    {
        MenuManager::Instance().OpenMenu("Loading", false);
    }
    co_await Util::WaitForFrames(3);

    LevelDataManager& levels = LevelDataManager::Instance();
    if (data == nullptr)
    {
        data = levels.GetLevelData(levelName, mode, isStep);
    }
    if (levels.LoadLevel(data) == nullptr)
    {
        FailToLoad(levelName);
        co_return;
    }
    const Settings::LevelSettings& selected = GameSettings::Instance().loadedLevelSettings;
    VehicleSettings::VehicleSettingsManager::Instance().LoadVehicleSettings(
        selected.GameDifficulty(), selected.VehicleType());
    FindFinishMonitor();
    if (finishMonitor == nullptr && !selected.IsModeSandbox())
    {
        // Points of interest and the like may end it.
        engine::LogInfo("level " + levelName + " has no finish");
    }
    // ResetStateParams fills currentLevelSettings, which ReloadOnMainLevel then keeps as
    // mainLevelSetting, so the order matters. For a step the main settings stay, and with them the
    // list that HasNextStep searches.
    ResetStateParams(isStep);
    if (!isStep)
    {
        ReloadOnMainLevel();
    }
    co_await Util::WaitForFrames(3);

    OnVehicleLoaded();
    // StartWaitingForPlayer and its routines use vehicle unchecked, so loading may not go on
    // without one.
    if (vehicle == nullptr)
    {
        engine::LogError("level " + levelName + " has no vehicle");
        FailToLoad(levelName);
        co_return;
    }
    StartRoutine(WaitForAwakesAndSignalLevelLoaded());
}

void GameManager::FailToLoad(const std::string& levelName)
{
    engine::LogError("level " + levelName + " cannot be played; going back to the menu");
    // SignalLoadingFinished is not reached on this path, and with the flag left set MayLoad would
    // refuse further loads.
    isLoadingLevel = false;
    LevelLoader::Load(VantorSceneManager::MenuSceneName());
}

void GameManager::FindFinishMonitor()
{
    // Each level brings its own; one without, such as free roam, ends in other ways.
    if (finishMonitor == nullptr)
    {
        finishMonitor = engine::Find<Levels::GameFinishMonitor>();
        if (finishMonitor != nullptr)
        {
            finishMonitor->FinishGame.Add(this, &GameManager::HandleFinishGame);
        }
    }
}

void GameManager::ReloadOnMainLevel()
{
    mainLevelSetting = currentLevelSettings;
    currentStep = 0;
    Garage::CurrentConfig().SetCurrentVehicleType(ChapterVehicle(mainLevelSetting->LevelName));
}

engine::Routine GameManager::WaitForAwakesAndSignalLevelLoaded()
{
    co_await Util::WaitForFrames(5);
    MenuManager::Instance().CloseMenu("Loading");
    const engine::Ref<Story::StoryManager> story = Story::StoryManager::Instance();
    if (story != nullptr && story->HasStartStory())
    {
        // isTalking makes IsFreeToLoad true although isLoadingLevel is still set, so a restart or
        // another load can cut the dialogue short. The handler is added before PlayDialog, so that
        // even an immediate end is heard.
        isTalking = true;
        story->DialogFinished.Add(this, &GameManager::HandleStartDialogFinished);
        story->PlayDialog(Story::StoryManager::DialogType::Start);
        co_return;
    }
    SignalLoadingFinished();
}

void GameManager::HandleStartDialogFinished()
{
    // Dialogues later in the level raise the same event and must not signal the end of loading
    // again.
    Story::StoryManager::Instance()->DialogFinished.Remove(this,
                                                           &GameManager::HandleStartDialogFinished);
    SignalLoadingFinished();
}

void GameManager::SignalLoadingFinished()
{
    isTalking = false;
    // Listeners to this state change still find isLoadingLevel set, so a load requested there is
    // refused. LevelLoaded comes after the flags and is the place to act on the finished level.
    SetGameState(GameState::WaitingForPlayer);
    isLevelLoaded = true;
    isLoadingLevel = false;
    LevelLoaded();
    if (!isGameStarted) // some levels begin by themselves
    {
        StartWaitingForPlayer();
    }
}

void GameManager::StartWaitingForPlayer()
{
    // A vehicle that may drive waits for the player's touch. One that is held, for example by
    // start lights, starts play as soon as it is released, without a touch.
    waitForPlayer =
        StartRoutine(vehicle->CanDrive() ? WaitForThrottle() : WaitForThrottleDelayedStart());
}

engine::Routine GameManager::WaitForThrottle()
{
    // Waiting ends when a hint holds the vehicle, or when throttle or brakes are touched and it
    // can drive. With hintID at -2 play thus begins untouched, while OnFrame keeps the clock
    // still.
    const auto isWaiting = [this] {
        const PlayerInput& input = PlayerInput::Instance();
        const bool isTouched = input.Throttle() != 0.0f || input.Brakes() != 0.0f;
        return !IsHeldByHint() && (!isTouched || !vehicle->CanDrive());
    };
    do
    {
        co_await engine::NextFrame();
    } while (isWaiting());
    StartGame();
}

engine::Routine GameManager::WaitForThrottleDelayedStart()
{
    while (!vehicle->CanDrive())
    {
        co_await engine::NextFrame();
    }
    StartGame();
}

void GameManager::StartGame()
{
    // Others may call StartGame directly; the waiting routine must end then, or the first touch
    // would start play twice.
    StopRoutine(waitForPlayer);
    SetGameState(GameState::Playing);
    isGameStarted = true;
    GameStarted();
}

void GameManager::RestartLevel()
{
    if (!MayLoad())
    {
        return;
    }
    GameRestart();
    SetGameState(GameState::RestartingLevel);
    LevelDataManager& levels = LevelDataManager::Instance();
    if (levels.LastLoadedLevelData == nullptr || mainLevelSetting == nullptr)
    {
        engine::LogError("Cannot restart. Level was not loaded");
        return;
    }
    levels.DestroyVehicle();
    // After a step the selection names that step. Without the main name put back, the restart
    // would load the step as a main level.
    GameSettings::Instance().levelSettings.SetLevelName(mainLevelSetting->LevelName);
    currentStep = 0;
    LoadLevel(false);
}

void GameManager::PauseLevel(bool pauseGameplay, bool pauseAudio)
{
    // Each call replaces the hold of the one before: PauseLevel(true, false) after
    // PauseLevel(true, true) keeps time stopped but lets the sound return.
    pause.Release();
    if (pauseGameplay)
    {
        bulletTime.Release();
        pause.Stop();
    }
    if (pauseAudio)
    {
        pause.Silence();
    }
}

void GameManager::PauseLevelImmediate()
{
    PauseLevel(true);
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->SkipFading();
    }
}

void GameManager::UnpauseBulletTime()
{
    PauseLevel(false, false);
    StopRoutine("UnpauseBulletTimeRoutine");
    StartRoutine("UnpauseBulletTimeRoutine");
}

engine::Routine GameManager::UnpauseBulletTimeRoutine()
{
    constexpr float slowest = 0.1f;
    // Wall-clock time, since game time is slowed by this very hold.
    const double start = engine::Time::Real();
    float way = 0.0f;
    do
    {
        // Follows a quarter circle, slow at first and steep at the end: way 0 gives speed 0.1, way
        // 0.6 gives 0.3, way 0.8 gives 0.5. Near 1 the sum passes 1 and is clamped. The loop
        // condition keeps way below 1, so the root stays real.
        const float eased = 1.0f - std::sqrt(1.0f - way * way);
        bulletTime.Slow(engine::Clamp01(slowest + eased));
        co_await engine::NextFrame();
        way = static_cast<float>(engine::Time::Real() - start) / bulletTimeDuration;
    } while (way < 1.0f && bulletTime.IsHeld() &&
             !engine::TimeHold::IsStopped()); // a pause ends it
    bulletTime.Release();
}

} // namespace VorurazIvoz::Gameplay
