#pragma once

#include "game/level/GameConfig.h"
#include "game/saving/ResourcesDataManager.h"

/// Keeps the game configuration, which ships with the game, and the part of the current mode.
class GameConfigDataManager final : public BinaryResourcesDataManager
{
public:
    static GameConfigDataManager& Instance();

    /// A missing or damaged configuration leaves the defaults.
    const std::shared_ptr<VorurazIvoz::GameConfiguration::GameConfig>& LoadGameConfig();

    /// Makes a mode the current one; a mode without configuration changes nothing.
    const std::shared_ptr<VorurazIvoz::GameConfiguration::GameModeConfig>& LoadGameModeConfig(
        GameMode gameMode);

    /// Never null.
    VorurazIvoz::GameConfiguration::GameConfig& Config() const { return *config; }

    /// Null until a configured mode was chosen.
    const std::shared_ptr<VorurazIvoz::GameConfiguration::GameModeConfig>& ModeConfig() const
    {
        return modeConfig;
    }

private:
    GameConfigDataManager() { LoadGameConfig(); }

    std::string pathBase = "GameConfig/GameConfig";
    std::shared_ptr<VorurazIvoz::GameConfiguration::GameConfig> config;
    std::shared_ptr<VorurazIvoz::GameConfiguration::GameModeConfig> modeConfig;
};
