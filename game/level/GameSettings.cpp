#include "game/level/GameSettings.h"

GameSettings& GameSettings::Instance()
{
    static GameSettings instance;
    return instance;
}

void GameSettings::ResetLevelSettingsToLoaded()
{
    levelSettings.SetGameMode(loadedLevelSettings.GameMode());
    levelSettings.SetGameDifficulty(loadedLevelSettings.GameDifficulty());
    levelSettings.SetLevelName(loadedLevelSettings.LevelName());
    levelSettings.SetVehicleType(loadedLevelSettings.VehicleType());
}
