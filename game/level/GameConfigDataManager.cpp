/*
 * Loads the game configuration and the part for a chosen mode from resources, and keeps both for
 * later readers.
 */
#include "game/level/GameConfigDataManager.h"

#include "engine/core/OnePerWorld.h"

using VorurazIvoz::GameConfiguration::GameConfig;
using VorurazIvoz::GameConfiguration::GameModeConfig;

GameConfigDataManager& GameConfigDataManager::Instance()
{
    return engine::OnePerWorld([] { return new GameConfigDataManager; });
}

const std::shared_ptr<GameConfig>& GameConfigDataManager::LoadGameConfig()
{
    config = LoadData<GameConfig>(pathBase);
    if (config == nullptr)
    {
        // Defaults replace a null result, because Config() dereferences the pointer without a
        // test.
        config = std::make_shared<GameConfig>();
    }
    return config;
}

const std::shared_ptr<GameModeConfig>& GameConfigDataManager::LoadGameModeConfig(GameMode gameMode)
{
    if (std::shared_ptr<GameModeConfig> found = config->FindMode(gameMode))
    {
        modeConfig = std::move(found);
    }
    return modeConfig;
}
