/*
 * Holds the choice of mode, difficulty, vehicle, gameplay type, level and scenery, and tells
 * listeners of changes. Vehicle and scenery are worked out when asked for, because the current
 * mode's configuration may overrule the choice.
 */
#include "game/level/SettingsLevelSettings.h"

#include "game/level/GameConfigDataManager.h"

namespace Settings
{

LevelSettings::LevelSettings()
{
    // Makes the configuration fit the default mode before anyone asks for a vehicle or scenery.
    GameConfigDataManager::Instance().LoadGameModeConfig(gameMode);
}

void LevelSettings::SetGameMode(::GameMode value)
{
    gameMode = value;
    // Must come before the event: listeners that ask for the vehicle then get the new mode's
    // answer.
    GameConfigDataManager::Instance().LoadGameModeConfig(value);
    GameModeChanged(value);
}

void LevelSettings::SetGameDifficulty(::GameDifficulty value)
{
    gameDifficulty = value;
    GameDifficultyChanged(value);
}

::VehicleType LevelSettings::VehicleType() const
{
    const auto& config = GameConfigDataManager::Instance().ModeConfig();
    return config != nullptr ? config->TryGetVehicleType(levelName).value_or(vehicleType)
                             : vehicleType;
}

void LevelSettings::SetVehicleType(::VehicleType value)
{
    vehicleType = value;
    // Carries the chosen value, which VehicleType() may overrule.
    VehicleTypeChanged(value);
}

void LevelSettings::SetGameplayType(::GameplayType value)
{
    gameplayType = value;
    GameplayTypeChanged(value);
}

std::string LevelSettings::SceneryName() const
{
    const auto& config = GameConfigDataManager::Instance().ModeConfig();
    return config != nullptr ? config->TryGetSceneryName(levelName).value_or(sceneryName)
                             : sceneryName;
}

bool LevelSettings::IsModeSandbox() const
{
    // Counts Sandbox and every mode numbered above it, so the order of the enumeration matters.
    return gameMode >= ::GameMode::Sandbox;
}

} // namespace Settings
