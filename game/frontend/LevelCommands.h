#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/GameState.h"
#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>
#include <vector>

class MenuWindow;
class MissionButton;
class ScenodeAnimation;

// Commands that choose what is played, and start, restart or end it.

/// Starts what is selected on the map.
class PlayMission final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<PlayMission>& type);

    /// Boats roam the water.
    static std::string GetFreeRoamForVehicle(VehicleType vehicleType);

    void HandlePressed(Button& pressed) override;
};

/// Free roam among the missions of a chapter; open once all of them have a star.
class FreeRoamCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<FreeRoamCommand>& type);

    void SetProperState();
    void LaunchFreeRoam();
    void LaunchLockedAnim();

    void HandlePressed(Button& pressed) override;
    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> lockedState;
    engine::Ref<ScenodeAnimation> lockedAnimation;
    std::string freeRoamStr = "FreeRoam";
    std::vector<engine::Ref<MissionButton>> buttons; ///< the chapter's missions

private:
    void HandleMenuOpen(MenuWindow& menu);
    engine::Routine LockedAnimCoro();

    bool canShowLockedAnim = false; ///< it is being shown
    bool buttonLocked = false;
};

class LoadLevelCommand : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<LoadLevelCommand>& type);

    void HandlePressed(Button& pressed) override;

    std::string levelName; ///< the scene
};

/// Goes on to the level after the one that has ended.
class LoadNextLevelCommand final : public LoadLevelCommand
{
public:
    static void Describe(engine::TypeBuilder<LoadNextLevelCommand>& type);

    void HandlePressed(Button& pressed) override;
    void OnCreate() override;

private:
    void HandleLevelFinished();

    std::string levelToLoad;
    GameMode nextGameMode = GameMode::Quarnel;
};

class RetryLevelCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RetryLevelCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// The same where a window offers other modes first; when that closes, the last selection holds.
class RetryLevelWithModeMenuCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RetryLevelWithModeMenuCommand>& type);

    void HandlePressed(Button& pressed) override;
    void OnCreate() override;

    std::string menuName = "GameMode";
    std::string menuToClose; ///< may be empty

private:
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);

    bool wasOpened = false;
};

/// Ends the run.
class FinishGameCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<FinishGameCommand>& type);

    void HandlePressed(Button& pressed) override;

    VorurazIvoz::Gameplay::GameResult gameResult = VorurazIvoz::Gameplay::GameResult::Failed;
};

class SetGameDifficultyCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SetGameDifficultyCommand>& type);

    void HandlePressed(Button& pressed) override;

    GameDifficulty gameDifficulty = GameDifficulty::Normal;
};

class SetGameModeCommand : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SetGameModeCommand>& type);

    void HandlePressed(Button& pressed) override;

    GameMode gameMode = GameMode::Quarnel;
};

/// The same; a new player's first press starts a level at once.
class SetGameModeAndTryStartGameCommand final : public SetGameModeCommand
{
public:
    static void Describe(engine::TypeBuilder<SetGameModeAndTryStartGameCommand>& type);

    void HandlePressed(Button& pressed) override;
};

class SetVehicleTypeCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SetVehicleTypeCommand>& type);

    void HandlePressed(Button& pressed) override;

    VehicleType vehicleType = VehicleType::ClassicAmerican;
};

/// To the levels at Normal; there is no choice of modes on the way.
class OpenGameModeMenuOrSkipToLevelsMenu final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenGameModeMenuOrSkipToLevelsMenu>& type);

    void HandlePressed(Button& pressed) override;

    std::string levelsMenuName = "Levels";
};
