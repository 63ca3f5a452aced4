/*
 * Follows one load from request to finish. The handlers write both events into a shared list,
 * whose content and order the test compares after two steps.
 */
#include "game/scenes/VantorSceneManager.h"

#include "game/level/GameSettings.h"
#include "tests/support/GameScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace
{

std::vector<std::string> told;

void HandleStarted(const std::string& scene)
{
    told.push_back("started " + scene);
}

void HandleFinished(const std::string& scene)
{
    told.push_back("finished " + scene);
}

} // namespace

TEST(VantorSceneManager, LoadsTheGameInTheSceneryOfTheLevelAndOneAtATime)
{
    GameScene scene;
    VantorSceneManager::LoadSceneStarted.Add(&HandleStarted);
    VantorSceneManager::LoadSceneFinished.Add(&HandleFinished);
    GameSettings::Instance().levelSettings.SetSceneryName("town");
    EXPECT_TRUE(VantorSceneManager::CurrentSceneEquals("game"));

    VantorSceneManager::LoadVantorScene("game");
    // Refused with a warning while the first load runs, so the list below holds nothing about the
    // menu.
    VantorSceneManager::LoadVantorScene("menu");
    EXPECT_TRUE(scene.log.Has(engine::LogKind::Warning, "Loading already in progress"));
    EXPECT_TRUE(VantorSceneManager::IsLoading());
    scene.Step(2);
    EXPECT_FALSE(VantorSceneManager::IsLoading());
    // The start is told with the name asked for, the finish with the scene loaded: game in the
    // scenery town becomes game_town.
    EXPECT_THAT(told, testing::ElementsAre("started game", "finished game_town"));
    EXPECT_TRUE(VantorSceneManager::SceneEquals("game_town", "game"));
    EXPECT_FALSE(VantorSceneManager::SceneEquals("", "menu"));
}
