/*
 * Checks when LevelLoader::LoadLevel() stays in the present scenery, switches scenes or waits for
 * a connection. The fixture loads level01 through LevelScene and then adds the scenery settings.
 * Load() selects a level in GameSettings before it calls the loader, because the call itself names
 * just the scene.
 */
#include "game/level/LevelLoader.h"

#include "game/online/ConnectionManager.h"
#include "game/scenes/VantorSceneManager.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using VorurazIvoz::ConnectionManager;
using VorurazIvoz::Gameplay::GameState;
using namespace VorurazIvoz::GameConfiguration;

namespace
{

class Loading : public testing::Test
{
protected:
    Loading()
    {
        auto mode = std::make_shared<GameModeConfig>();
        mode->SceneryName = "town";
        // level05 has an entry of its own, "harbour"; level03 has none, so the mode's "town"
        // applies to it.
        auto harbour = std::make_shared<ModeLevelConfig>();
        harbour->SceneryName = "harbour";
        mode->LevelsConfig.Set("level05", harbour);
        scene.Config().ModeConfigs.Set(GameMode::Quarnel, mode);
    }

    void SetReachable(bool reachable) const
    {
        static_cast<ScriptedNetwork&>(*scene.world.Outside().network).isReachable = reachable;
    }

    static void Load(const std::string& level)
    {
        GameSettings::Instance().levelSettings.SetLevelName(level);
        LevelLoader::LoadLevel("game");
    }

    GameState State() const { return scene.Level().GameState(); }

    LevelScene scene{"", {{"Levels/Quarnel/level03.document", LevelScene::Drive("level03")}}};
};

} // namespace

TEST_F(Loading, StaysInTheSceneryThatIsThere)
{
    Load("level03");
    EXPECT_FALSE(VantorSceneManager::IsLoading());
    EXPECT_EQ(State(), GameState::LoadingLevel);
    scene.Step(LevelScene::loadingFrames);
    Load("level05");
    EXPECT_TRUE(VantorSceneManager::IsLoading());
}

TEST_F(Loading, WaitsForAConnectionWhereALevelNeedsOne)
{
    SetReachable(false);
    Load("level01");
    EXPECT_EQ(State(), GameState::LoadingLevel) << "the first levels need none";
    scene.Step(LevelScene::loadingFrames);

    // With no network the request stays pending and the state remains that of the loaded level01.
    // The first CheckConnection() is in vain; the second, after the network is back, starts the
    // load.
    Load("level03");
    ConnectionManager::Instance().CheckConnection();
    EXPECT_EQ(State(), GameState::WaitingForPlayer);
    SetReachable(true);
    ConnectionManager::Instance().CheckConnection();
    EXPECT_EQ(State(), GameState::LoadingLevel) << "also after a vain attempt";
}

TEST_F(Loading, TheWayToTheMenuNeedsNoConnection)
{
    SetReachable(false);
    GameSettings::Instance().levelSettings.SetLevelName("level03");
    LevelLoader::LoadLevel("menu");
    EXPECT_TRUE(VantorSceneManager::IsLoading());
}
