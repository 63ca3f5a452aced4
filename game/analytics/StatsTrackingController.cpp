/*
 * Listens to levels, menus, video ads and scene changes and turns them into named analytics events
 * with string parameters. Two records feed these events: levelData describes the selected level
 * and is read again for a new level manager or a newly loaded level, while currentLevelData counts
 * restarts and rewinds for the level being played. Init subscribes to the long-lived sources; the
 * events of a level manager are bound when it announces itself. Everything is sent through
 * LogEvent to the PluginManager.
 */
#include "game/analytics/StatsTrackingController.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/AdManager.h"
#include "game/economy/VideoUnlockMenus.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/mission/WaypointManager.h"
#include "game/online/SocialAgent.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace PluginAgents
{

namespace
{

constexpr const char* levelsMenuName = "Levels";
constexpr const char* endGameMenuName = "EndGameMenu";

using Parameters = StatsTrackingController::Parameters;

bool IsInMenu()
{
    return VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName());
}

bool IsInGame()
{
    return VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName());
}

std::string NameOfCurrentWindow()
{
    const engine::Ref<MenuWindow> window = MenuManager::Instance().CurrentMenu();
    return window != nullptr ? window->Name() : "";
}

/// The level's number, from 1, under a key that the event chooses, with more if need be.
Parameters LevelNumber(const std::string& key = "LevelIndex")
{
    // LevelIndex counts from 0, so the first level is sent as "1". The GameManager is used
    // unchecked here: callers either test for it first or are answering one of its own events.
    return {{key, std::to_string(GameManager::Instance()->LevelIndex() + 1)}};
}

Parameters LevelNumberAnd(const std::string& key, int count)
{
    Parameters parameters = LevelNumber();
    parameters.Set(key, std::to_string(count));
    return parameters;
}

} // namespace

StatsTrackingController& StatsTrackingController::Instance()
{
    return engine::OnePerWorld([] { return new StatsTrackingController; });
}

void StatsTrackingController::Init()
{
    using Self = StatsTrackingController;
    // The flag is raised before subscribing, so a second call adds no handlers and no event is
    // logged twice.
    if (std::exchange(isInitialized, true))
    {
        return;
    }
    // Level events belong to a GameManager object rather than to the class, so they can only be
    // bound once there is an instance; HandleLevelManager does that.
    GameManager::InstanceInit.Add(this, &Self::HandleLevelManager);
    MenuManager::Instance().MenuOpened.Add(this, &Self::HandleMenuOpened);
    MenuManager::Instance().MenuOpen.Add(this, &Self::HandleMenuOpen);
    LevelScoreDataManager::Instance().LevelUnlocked.Add(this, &Self::HandleLevelUnlocked);
    AdManager::MoreGamesOpen.Add(this, &Self::HandleMoreGames);
    VideoAdRequest::VideoAdCycleStarted.Add(this, &Self::HandleVideoStarted);
    VideoAdRequest::VideoAdCycleCompleted.Add(this, &Self::HandleVideoCompleted);
    VideoAdRequest::VideoAdCycleCanceled.Add(this, &Self::HandleVideoCanceled);
    VideoAdRequest::VideoAdCycleFailed.Add(this, &Self::HandleVideoFailed);
    GameSettings::Instance().levelSettings.GameModeChanged.Add(this, &Self::HandleGameModeChanged);
    SocialAgent::OpeningSharePanel.Add(this, &Self::HandleSharing);
    SocialAgent::OpeningRateThisApp.Add(this, &Self::HandleRating);
    VantorSceneManager::LoadSceneStarted.Add(this, &Self::HandleLoadSceneStarted);
}

void StatsTrackingController::LogEvent(const std::string& name, const Parameters& parameters)
{
    PluginManager::LogEvent(name, parameters);
}

void StatsTrackingController::MainMenuActivity(const std::string& name)
{
    if (IsInMenu())
    {
        LogEvent(name);
    }
}

void StatsTrackingController::EndScreenActivityWithLevel(const std::string& name)
{
    // The window alone is not enough: the scene must be the game's, and a GameManager must exist
    // because LevelNumber reads the index from it.
    if (IsInGame() && NameOfCurrentWindow() == endGameMenuName &&
        GameManager::Instance() != nullptr)
    {
        LogEvent(name, LevelNumber());
    }
}

// Builds one string from scene, window and popup, dropping "_Low" from the scene's name so that
// both variants of a scene report alike. A scene "Game_Low" with window "Levels" and popup "Shop"
// gives "Game_Levels_Popup_Shop"; with the popup alone it gives "Game_Popup_Shop", and with
// neither "Game_NONE".
Parameters StatsTrackingController::CreateEventMenuContext()
{
    const engine::Ref<MenuWindow> popup = MenuManager::Instance().CurrentPopupMenu();
    std::string windows = NameOfCurrentWindow();
    if (popup != nullptr)
    {
        windows += (windows.empty() ? "Popup_" : "_Popup_") + popup->Name();
    }
    return {{"MenuWindow", engine::Replace(VantorSceneManager::CurrentSceneName(), "_Low", "") +
                               "_" + (windows.empty() ? "NONE" : windows)}};
}

// --- Levels

void StatsTrackingController::HandleLevelManager()
{
    using Self = StatsTrackingController;
    // Read before the handlers are bound, so levelData is filled by the time a level event sends
    // it.
    ReadLevelData();
    GameManager& level = *GameManager::Instance();
    level.GameStarted.Add(this, &Self::HandleGameStarted);
    level.GameFinished.Add(this, &Self::HandleGameFinished);
    level.GameRestart.Add(this, &Self::HandleGameRestart);
    level.LevelLoaded.Add(this, &Self::HandleLevelLoaded);
    // The recorder may be absent; rewinds are then simply not counted.
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &Self::HandleRecorderState);
    }
}

void StatsTrackingController::ReadLevelData()
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    int levelsBefore = 0;
    // Adds up the levels of the modes that come before the selected one, to number levels across
    // modes. With 10 and 12 levels in the two modes before it, "level3" becomes 10 + 12 + 3 = 25.
    // If the selected mode is not in the order, the loop runs through and counts the levels of all
    // the listed modes.
    for (const GameMode mode : GameConfigDataManager::Instance().Config().GameModeOrder)
    {
        if (mode == selection.GameMode())
        {
            break;
        }
        levelsBefore +=
            static_cast<int>(LevelDataManager::Instance().GetLevelList(mode, false).size());
    }
    const std::string& name = selection.LevelName();
    // A name that is not "level" plus a number has no value here and is sent unchanged as "Level".
    const std::optional<int> number = engine::ParseInt(engine::Replace(name, "level", ""));
    const std::string mode = engine::NameOf(selection.GameMode());
    levelData = {{"GameMode", mode},
                 {"GameDifficulty", engine::NameOf(selection.GameDifficulty())},
                 {"Vehicle", engine::NameOf(selection.VehicleType())},
                 {"Level", number ? std::to_string(levelsBefore + *number) : name},
                 {"GameMode_Level", mode + "_" + name}};
}

void StatsTrackingController::HandleGameStarted()
{
    LogEvent("STARTED", levelData);
}

void StatsTrackingController::HandleGameFinished()
{
    const bool isWon = GameManager::Instance()->GameResult() == GameResult::Finished;
    LogEvent(isWon ? "FINISHED" : "CRASHED", levelData);
    if (!isWon)
    {
        LogLevelFailProgress();
    }
    else if (currentLevelData && !std::exchange(currentLevelData->wasFinished, true))
    {
        LogEvent("TRIES_FINISHED_LEVEL",
                 LevelNumberAnd("triesCount", currentLevelData->restartCounter));
        LogEvent("REWINDS_USED_LEVEL",
                 LevelNumberAnd("rewindCount", currentLevelData->rewindCounter));
    }
}

void StatsTrackingController::HandleGameRestart()
{
    LogEvent("RESTARTED", levelData);
    // The game state is tested instead of the window, so EndScreenActivityWithLevel, which looks
    // for the window, would not do here.
    if (GameManager::Instance()->GameState() == GameState::EndGameScreen) // its window has gone
    {
        LogEvent("END_SCREEN_RETRY_LEVEL", LevelNumber());
    }
    if (currentLevelData)
    {
        ++currentLevelData->restartCounter;
    }
}

void StatsTrackingController::HandleLevelLoaded()
{
    // This test comes before anything is read or compared, so the counters carry on through the
    // steps of one mission.
    if (GameManager::Instance()->CurrentLevelIsSubStep())
    {
        return; // the same mission goes on
    }
    ReadLevelData(); // one level manager plays many
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    if (currentLevelData)
    {
        engine::LogInfo("Curr lvl Data = " + currentLevelData->levelName + ", " +
                        engine::NameOf(currentLevelData->gameMode));
        // Loading the same level in the same mode again is another try, so its counters are kept.
        // Both have to match, because different modes can use the same level names.
        if (currentLevelData->levelName == selection.LevelName() &&
            currentLevelData->gameMode == selection.GameMode())
        {
            return;
        }
        LogEvent("TRIES_SKIPPED_LEVEL",
                 LevelNumberAnd("triesCount", currentLevelData->restartCounter + 1));
        LogLevelFailProgress();
    }
    const auto record = GameManager::Instance()->CurrentScoreData();
    // The braces follow the order of the struct's fields: name, mode, wasFinished. The two
    // counters are left out and so start again at 0. A missing record or one without stars counts
    // as not yet finished.
    currentLevelData = {selection.LevelName(), selection.GameMode(),
                        record != nullptr && record->StarCount > 0};
}

void StatsTrackingController::HandleRecorderState(RecorderState state)
{
    // Counts changes into the Rewinding state, so one long rewind adds one, however far back it
    // goes.
    if (state == RecorderState::Rewinding && currentLevelData)
    {
        ++currentLevelData->rewindCounter;
    }
}

void StatsTrackingController::LogLevelFailProgress()
{
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    // Without waypoints there is no progress to measure, and a count of 0 would be a division by
    // zero below.
    if (waypoints == nullptr || waypoints->Count() == 0 || GameManager::Instance() == nullptr)
    {
        return;
    }
    // Both numbers are made floats first, since dividing integers would cut the part down to 0 for
    // an index below the count. The upper bounds belong to their quarter: waypoint 2 of 8 is 0.25
    // and still FIRST, 3 of 8 is 0.375 and SECOND, 7 of 8 is 0.875 and FOURTH.
    const float part = static_cast<float>(waypoints->ActiveWaypointIndex()) /
                       static_cast<float>(waypoints->Count());
    const char* quarter = part <= 0.25f   ? "FIRST"
                          : part <= 0.5f  ? "SECOND"
                          : part <= 0.75f ? "THIRD"
                                          : "FOURTH";
    LogEvent(engine::Format("FAILED_IN_{0}_QUARTER_LEVEL", quarter), LevelNumber());
}

void StatsTrackingController::HandleLevelUnlocked(GameMode, GameDifficulty, VehicleType, int)
{
    // The window in front tells what the unlocking was for: from the list of levels it is an
    // unlock, from the end screen a skip. From elsewhere nothing is logged.
    const std::string window = NameOfCurrentWindow();
    if (window == levelsMenuName)
    {
        LogEvent("VIDEO_AD_UNLOCK", levelData);
    }
    else if (window == endGameMenuName)
    {
        LogEvent("VIDEO_AD_SKIP_LEVEL", levelData);
    }
}

void StatsTrackingController::HandleLoadSceneStarted(const std::string& sceneName)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr)
    {
        // The current scene is still the one being left, while sceneName is the one to come, so
        // this pair of tests recognises the way from the game to the menu.
        if (IsInGame() &&
            VantorSceneManager::SceneEquals(sceneName, VantorSceneManager::MenuSceneName()))
        {
            // The result alone does not make a success; the end screen must have been reached too.
            // Leaving in mid-flight is therefore logged as a failure.
            const bool isWon = level->GameState() == GameState::EndGameScreen &&
                               level->GameResult() == GameResult::Finished;
            LogEvent(isWon ? "BACK_TO_MAIN_MENU_SUCCESS_LEVEL" : "BACK_TO_MAIN_MENU_FAIL_LEVEL",
                     LevelNumber("LevelNumber"));
        }
        if (currentLevelData && !currentLevelData->wasFinished)
        {
            LogEvent("TRIES_SKIPPED_LEVEL",
                     LevelNumberAnd("TriesCount", currentLevelData->restartCounter));
            LogLevelFailProgress();
        }
    }
    // Forgotten on every scene change, with or without a level manager. The next level loaded then
    // starts new counters, even if it is the same one.
    currentLevelData.reset();
}

void StatsTrackingController::HandleGameModeChanged(GameMode mode)
{
    const MenuManager& menus = MenuManager::Instance();
    const engine::Ref<MenuWindow> window = menus.CurrentMenu();
    if (!IsInMenu() || window == nullptr)
    {
        return;
    }
    // Only a press on "play" does that while a window is there; it may bring the next one.
    if (menus.WindowsInCycle() > 2 || !window->IsOpenOrOpening())
    {
        return;
    }
    const std::string name = engine::ToUpper(engine::NameOf(mode));
    LogEvent("PLAY_BUTTON_" + name);
    // The key does not contain the mode, so the first-launch event is sent for the first mode
    // chosen and not once per mode. The stored 1 blocks it from then on.
    const std::string key = engine::NameOf(PrefNamesInt::FirstModeSelectLogged);
    if (RemotePrefsAgent::GetInt(key) == 0)
    {
        LogEvent("PLAY_BUTTON_FIRST_LAUNCH_" + name);
        RemotePrefsAgent::SetInt(key, 1);
    }
}

// --- Menus and videos

void StatsTrackingController::HandleMenuOpen(MenuWindow& menu)
{
    if (menu.Name() == "Settings")
    {
        MainMenuActivity("MAIN_MENU_OPTIONS");
    }
    else if (menu.Name() == "Shop")
    {
        MainMenuActivity("MAIN_MENU_STORE");
        // MainMenuActivity has checked the scene for itself; this part covers the shop opened in
        // the game, where the last window of the cycle must be the end screen.
        const auto& windows = MenuManager::Instance().WindowsCycle();
        if (IsInGame() && !windows.empty() && windows.back()->Name() == endGameMenuName &&
            GameManager::Instance() != nullptr)
        {
            LogEvent("END_SCREEN_STORE_LEVEL", LevelNumber());
        }
    }
    else if (menu.Name() == "UnlockLevel" && UnlockLevel::Instance() != nullptr)
    {
        // The id is sent as it is, without the 1 that LevelNumber adds.
        const Parameters level{{"LevelID", std::to_string(UnlockLevel::Instance()->LevelID())}};
        const std::string window = NameOfCurrentWindow();
        if (window == levelsMenuName)
        {
            LogEvent("UNLOCK_FOR_FREE_LEVEL", level);
        }
        else if (window == endGameMenuName)
        {
            LogEvent("END_SCREEN_NEXT_LEVEL", level);
        }
    }
}

void StatsTrackingController::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == "GameMode" && IsInGame())
    {
        LogEvent("RESTART_GAME_MODE_OPENED", levelData);
    }
}

void StatsTrackingController::HandleVideoStarted(Variant variant)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // One request can log up to three events: VIDEO_AD_CRASH if the game is waiting for the
    // player's decision to continue, the request itself in every case, and VIDEO_AD_CONTINUE for
    // the CRASH variant while a level exists.
    if (level != nullptr && level->GameState() == GameState::CheckingContinue)
    {
        LogEvent("VIDEO_AD_CRASH", levelData);
    }
    LogEvent("VIDEO_AD_REQUESTED_" + engine::NameOf(variant), CreateEventMenuContext());
    if (variant == Variant::CRASH && level != nullptr)
    {
        LogEvent("VIDEO_AD_CONTINUE", levelData);
    }
}

void StatsTrackingController::HandleVideoCompleted(Variant variant)
{
    // The variant's name completes the event's name, as in the other video handlers, so renaming a
    // variant would also change what the analytics receive.
    LogEvent("VIDEO_AD_SUCCESS_" + engine::NameOf(variant), CreateEventMenuContext());
}

void StatsTrackingController::HandleVideoCanceled(Variant variant)
{
    LogEvent("VIDEO_AD_CANCEL_" + engine::NameOf(variant), CreateEventMenuContext());
}

void StatsTrackingController::HandleVideoFailed(Variant variant)
{
    LogEvent("VIDEO_AD_FAIL_" + engine::NameOf(variant), CreateEventMenuContext());
}

void StatsTrackingController::HandleMoreGames()
{
    LogEvent("MORE_GAMES", {{"menu", NameOfCurrentWindow()}});
    EndScreenActivityWithLevel("END_SCREEN_MORE_GAMES_LEVEL");
}

void StatsTrackingController::HandleSharing()
{
    // The two calls ask for different scenes, so sharing logs one event or none; rating works the
    // same way.
    MainMenuActivity("MAIN_MENU_SHARE");
    EndScreenActivityWithLevel("END_SCREEN_SHARE_LEVEL");
}

void StatsTrackingController::HandleRating()
{
    MainMenuActivity("MAIN_MENU_RATE_ME");
    EndScreenActivityWithLevel("END_SCREEN_RATE_ME_LEVEL");
}

} // namespace PluginAgents
