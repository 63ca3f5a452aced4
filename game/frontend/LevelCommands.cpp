/*
 * Commands behind buttons that start, restart or finish a level, or choose its mode, difficulty
 * and vehicle. The choice is passed on through the shared level settings, so those must be written
 * before the game scene is loaded. Restarts take another way: they close menus first and then run
 * RestartLevel(), which waits until the level is free to load. Some commands also listen to menu
 * or level events, to keep their button's state up to date.
 */
#include "game/frontend/LevelCommands.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionInfoPanel.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/online/CustomPluginAgent.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

namespace
{

// Returns a reference, so setters called on it change the shared settings themselves.
Settings::LevelSettings& Selection()
{
    return GameSettings::Instance().levelSettings;
}

void LoadGameScene()
{
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}

/// At once; or, when the next step is just being loaded, as soon as that is there.
engine::Routine RestartLevel()
{
    MenuManager& menus = MenuManager::Instance();
    menus.CloseMenu("BackgroundMenu", false);
    menus.OpenMenu("Loading", false);
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (!level->IsFreeToLoad())
    {
        // The wait also ends when the level is gone, or it would never finish; then there is
        // nothing left to restart. The lambda may capture by reference because level lives in the
        // routine for as long as the wait lasts.
        co_await engine::Until([&] { return level == nullptr || level->IsFreeToLoad(); });
        if (level == nullptr)
        {
            co_return;
        }
        MenuManager::Instance().OpenMenu("Loading", false); // the step has closed it
    }
    level->RestartLevel();
}

} // namespace

void PlayMission::Describe(engine::TypeBuilder<PlayMission>& type)
{
    type.Base<ButtonCommand>();
}

std::string PlayMission::GetFreeRoamForVehicle(VehicleType vehicleType)
{
    // The towing motor boat counts as a boat but still gets "FreeRoam", like the vehicles on land.
    const bool isInWater = IsBoat(vehicleType) && vehicleType != VehicleType::MotorBoat_Towing;
    return isInWater ? "FreeRoam_Water" : "FreeRoam";
}

void PlayMission::HandlePressed(Button&)
{
    const MapManager& map = *MapManager::Instance();
    const VehicleType vehicle = Garage::CurrentConfig().CurrentVehicleType();
    map.CurrentGameDifficulty();
    const std::string& selected = MapManager::SelectedLevel();
    // A selected name the map doesn't know as a level, such as that of a free roam pin, leads to
    // the sandbox. Its level name then comes from the garage's current vehicle and not from the
    // selection.
    const bool isMission = map.LevelExist(selected);
    Selection().SetGameMode(isMission ? GameMode::Quarnel : GameMode::Sandbox);
    Selection().SetLevelName(isMission ? selected : GetFreeRoamForVehicle(vehicle));
    Selection().SetVehicleType(vehicle);
    LoadGameScene();
}

void FreeRoamCommand::Describe(engine::TypeBuilder<FreeRoamCommand>& type)
{
    type.Base<ButtonCommand>()
        .Field("lockedState", &FreeRoamCommand::lockedState)
        .Field("lockedAnimation", &FreeRoamCommand::lockedAnimation)
        .Field("freeRoamStr", &FreeRoamCommand::freeRoamStr)
        .Field("buttons", &FreeRoamCommand::buttons);
}

void FreeRoamCommand::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &FreeRoamCommand::HandleMenuOpen);
}

void FreeRoamCommand::HandleMenuOpen(MenuWindow&)
{
    // Counted afresh whenever a menu opens, so stars won in the meantime are noticed.
    SetProperState();
}

void FreeRoamCommand::SetProperState()
{
    constexpr int missionsNeeded = 5;
    // A mission counts with its first star, and empty references are skipped. Four such missions
    // keep free roam locked, the fifth opens it. LaunchFreeRoam() goes by the buttonLocked set
    // here.
    const auto driven =
        std::count_if(buttons.begin(), buttons.end(), [](const engine::Ref<MissionButton>& button) {
            return button != nullptr && button->StarCount() > 0;
        });
    buttonLocked = driven < missionsNeeded;
    lockedState->SetActive(buttonLocked);
}

void FreeRoamCommand::HandlePressed(Button&)
{
    LaunchFreeRoam();
}

void FreeRoamCommand::LaunchFreeRoam()
{
    if (buttonLocked)
    {
        if (const auto panel = MissionLockedInfoPanel::Instance())
        {
            // The texts are filled in before the menu opens. Without a panel the menu opens all
            // the same.
            panel->InjectDataToPanelFreeRoam("FREE ROAM", "FINISH MISSIONS FIRST");
        }
        MenuManager::Instance().OpenMenu("FinishToUnlock");
        return;
    }
    if (const auto panel = MissionInfoPanel::Instance())
    {
        panel->LoadInfoPanelData(freeRoamStr, "", GameDifficulty::Normal, GameMode::Sandbox, 0);
    }
    MenuManager::Instance().OpenMenu("MissionInfo");
}

void FreeRoamCommand::LaunchLockedAnim()
{
    // The flag is true while the animation runs, whatever its name suggests: exchange() sets it
    // and returns the old value, so a second call in that time starts nothing.
    if (!std::exchange(canShowLockedAnim, true))
    {
        StartRoutine(LockedAnimCoro());
    }
}

engine::Routine FreeRoamCommand::LockedAnimCoro()
{
    lockedAnimation->Play();
    // Measured in real time, so the pause passes even when game time stands still. With the second
    // wait, about three seconds go by before the animation can be started again.
    co_await engine::RealSeconds(2.0);
    lockedAnimation->PlayReverse();
    co_await engine::RealSeconds(1.0);
    canShowLockedAnim = false;
}

void LoadLevelCommand::Describe(engine::TypeBuilder<LoadLevelCommand>& type)
{
    type.Base<ButtonCommand>().Field("levelName", &LoadLevelCommand::levelName);
}

void LoadLevelCommand::HandlePressed(Button&)
{
    LevelLoader::LoadLevel(levelName, false);
}

void LoadNextLevelCommand::Describe(engine::TypeBuilder<LoadNextLevelCommand>& type)
{
    type.Base<LoadLevelCommand>();
}

void LoadNextLevelCommand::OnCreate()
{
    LoadLevelCommand::OnCreate();
    // For this command levelName holds the scene and replaces any value set for the field; the
    // level itself is kept in levelToLoad.
    levelName = VantorSceneManager::GameSceneName();
    // Where there is no level, nothing is subscribed and levelToLoad isn't worked out.
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &LoadNextLevelCommand::HandleLevelFinished);
        level->LevelDataReloaded.Add(this, &LoadNextLevelCommand::HandleLevelFinished);
    }
}

void LoadNextLevelCommand::HandleLevelFinished()
{
    const GameManager& level = *GameManager::Instance();
    // Kept beside the name, so that HandlePressed() can compare it with the mode selected by then.
    nextGameMode = Selection().GameMode();
    levelToLoad = level.GetNextLevelName(nextGameMode, level.LevelIndex());
    // The button's object is hidden unless the next level is unlocked and has a name.
    Object().SetActive(level.NextUnlocked() && !levelToLoad.empty());
}

void LoadNextLevelCommand::HandlePressed(Button& pressed)
{
    engine::LogInfo(levelToLoad);
    if (levelToLoad.empty())
    {
        return;
    }
    if (nextGameMode != Selection().GameMode())
    {
        Selection().SetGameMode(nextGameMode);
    }
    Selection().SetLevelName(levelToLoad);
    // The base class loads the game scene, which is why mode and level are written above.
    LoadLevelCommand::HandlePressed(pressed);
}

void RetryLevelCommand::Describe(engine::TypeBuilder<RetryLevelCommand>& type)
{
    type.Base<ButtonCommand>();
}

void RetryLevelCommand::HandlePressed(Button&)
{
    MenuManager& menus = MenuManager::Instance();
    // Ends only when no menu is current, so each GoBack() has to take one away.
    while (menus.CurrentMenu() != nullptr) // the credits may have come over the end screen
    {
        menus.GoBack(false);
    }
    StartRoutine(RestartLevel());
}

void RetryLevelWithModeMenuCommand::Describe(
    engine::TypeBuilder<RetryLevelWithModeMenuCommand>& type)
{
    type.Base<ButtonCommand>()
        .Field("menuName", &RetryLevelWithModeMenuCommand::menuName)
        .Field("menuToClose", &RetryLevelWithModeMenuCommand::menuToClose);
}

void RetryLevelWithModeMenuCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    MenuManager& menus = MenuManager::Instance();
    menus.MenuOpened.Add(this, &RetryLevelWithModeMenuCommand::HandleMenuOpened);
    menus.MenuClosed.Add(this, &RetryLevelWithModeMenuCommand::HandleMenuClosed);
}

void RetryLevelWithModeMenuCommand::HandleMenuOpened(MenuWindow& menu)
{
    // Stays true once the menu has been seen. A close of that menu before its first opening is
    // thus ignored.
    wasOpened = wasOpened || menu.Name() == menuName;
}

void RetryLevelWithModeMenuCommand::HandleMenuClosed(MenuWindow& menu)
{
    if (wasOpened && menu.Name() == menuName)
    {
        const std::string key = engine::NameOf(PrefNamesInt::RetryCountSinceModePopup);
        // Closing the menu drops the changed choice and goes back to the settings the level was
        // loaded with. The retry counter goes down by one, say from 3 to 2.
        GameSettings::Instance().ResetLevelSettingsToLoaded();
        RemotePrefsAgent::SetInt(key, RemotePrefsAgent::GetInt(key) - 1);
    }
}

void RetryLevelWithModeMenuCommand::HandlePressed(Button&)
{
    MenuManager& menus = MenuManager::Instance();
    menus.GoBack();
    // An empty name means that no other menu has to be closed.
    if (!menuToClose.empty())
    {
        menus.CloseMenu(menuToClose, false);
    }
    StartRoutine(RestartLevel());
}

void FinishGameCommand::Describe(engine::TypeBuilder<FinishGameCommand>& type)
{
    type.Base<ButtonCommand>().Field("gameResult", &FinishGameCommand::gameResult);
}

void FinishGameCommand::HandlePressed(Button&)
{
    // Goes through the level's end animation with the result set on the button.
    GameManager::Instance()->PlayEndGameAnimation(gameResult);
}

void SetGameDifficultyCommand::Describe(engine::TypeBuilder<SetGameDifficultyCommand>& type)
{
    type.Base<ButtonCommand>().Field("gameDifficulty", &SetGameDifficultyCommand::gameDifficulty);
}

void SetGameDifficultyCommand::HandlePressed(Button&)
{
    // Changes the selection and loads nothing, like the commands for mode and vehicle below.
    Selection().SetGameDifficulty(gameDifficulty);
}

void SetGameModeCommand::Describe(engine::TypeBuilder<SetGameModeCommand>& type)
{
    type.Base<ButtonCommand>().Field("gameMode", &SetGameModeCommand::gameMode);
}

void SetGameModeCommand::HandlePressed(Button&)
{
    Selection().SetGameMode(gameMode);
}

void SetGameModeAndTryStartGameCommand::Describe(
    engine::TypeBuilder<SetGameModeAndTryStartGameCommand>& type)
{
    type.Base<SetGameModeCommand>();
}

void SetGameModeAndTryStartGameCommand::HandlePressed(Button& pressed)
{
    // The mode is written first, so that a launch set off by the next call finds it.
    SetGameModeCommand::HandlePressed(pressed);
    PluginAgents::CustomPluginAgent::TryImmediateLaunch();
}

void SetVehicleTypeCommand::Describe(engine::TypeBuilder<SetVehicleTypeCommand>& type)
{
    type.Base<ButtonCommand>().Field("vehicleType", &SetVehicleTypeCommand::vehicleType);
}

void SetVehicleTypeCommand::HandlePressed(Button&)
{
    Selection().SetVehicleType(vehicleType);
}

void OpenGameModeMenuOrSkipToLevelsMenu::Describe(
    engine::TypeBuilder<OpenGameModeMenuOrSkipToLevelsMenu>& type)
{
    type.Base<ButtonCommand>().Field("levelsMenuName",
                                     &OpenGameModeMenuOrSkipToLevelsMenu::levelsMenuName);
}

void OpenGameModeMenuOrSkipToLevelsMenu::HandlePressed(Button&)
{
    // Puts the difficulty back to Normal on each press, then goes straight to the levels menu
    // without asking for a mode.
    Selection().SetGameDifficulty(GameDifficulty::Normal);
    MenuManager::Instance().OpenMenu(levelsMenuName);
}
