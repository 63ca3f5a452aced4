#include "game/level/GameConfigDataManager.h"

using VorurazIvoz::GameConfiguration::GameConfig;
using VorurazIvoz::GameConfiguration::GameModeConfig;

GameConfigDataManager& GameConfigDataManager::Instance()
{
    static GameConfigDataManager instance;
    return instance;
}

const std::shared_ptr<GameConfig>& GameConfigDataManager::LoadGameConfig()
{
    config = LoadData<GameConfig>(pathBase);
    if (config == nullptr)
    {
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
