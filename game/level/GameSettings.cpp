/*
 * Hands out the one shared settings object and copies the last loaded selection back over the
 * current one, field by field, through the setters.
 */
#include "game/level/GameSettings.h"

#include "engine/core/OnePerWorld.h"

GameSettings& GameSettings::Instance()
{
    return engine::OnePerWorld([] { return new GameSettings; });
}

void GameSettings::ResetLevelSettingsToLoaded()
{
    levelSettings.SetGameMode(loadedLevelSettings.GameMode());
    levelSettings.SetGameDifficulty(loadedLevelSettings.GameDifficulty());
    levelSettings.SetLevelName(loadedLevelSettings.LevelName());
    levelSettings.SetVehicleType(loadedLevelSettings.VehicleType());
}
