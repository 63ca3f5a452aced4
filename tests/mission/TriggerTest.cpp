#include "game/level/CrashHandling.h"
#include "game/mission/triggers/TutorialTrigger.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using GameState = LevelScene::GameState;

namespace
{

const std::string areas =
    R"({"name": "West", "position": [-30, 0, 0], "components": [{"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "EndGameTrigger"}]},
       {"name": "East", "position": [30, 0, 0], "components": [{"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "EndGameTrigger"}]})";

} // namespace

TEST(EndOfTheArea, EndsTheLevelAfterTheStart)
{
    LevelScene scene(areas);
    scene.Car().Transform().SetPosition({-30, 0, 0});
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({30, 0, 0});
    scene.Step(5);
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation));

    scene.Level().RestartLevel();
    ASSERT_TRUE(scene.PlayUntil(GameState::WaitingForPlayer));
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({-30, 0, 0});
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation)) << "and again";
}

TEST(EndOfTheArea, IsNotForgottenAfterABump)
{
    LevelScene scene(areas);
    scene.Config().EndGameAtCrash = true;
    scene.Level().StartGame();
    scene.Crash(10.0f);
    scene.Car().Transform().SetPosition({30, 0, 0});
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::CheckingContinue);
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation));
}

TEST(TutorialTrigger, LeavesTheLevelRunningWithoutItsWindow)
{
    VorurazIvoz::Levels::ElementParameterMap parameters;
    parameters.Set("index", 3);
    parameters.Set("repeat", false);
    LevelScene scene("", {{"Levels/Quarnel/level01.document",
                           LevelScene::Drive("level01").Place("Tutorial", {0, 0, 10}, parameters)},
                          {"Moldins/PerLevel/Tutorial.template.json",
                           R"({"name": "Tutorial", "components": [
                              {"type": "BoxCollider", "isTrigger": true}, {"type": "TutorialTrigger"}]})"}});
    scene.Car().Transform().SetPosition({0, 0, 10});
    scene.Step(5);
    EXPECT_TRUE(scene.log.Has(LogKind::Error, "there is no tutorial window Tutorial_3"));
    EXPECT_FALSE(scene.Level().IsPaused());
}

TEST(TutorialTrigger, ExplainsAgainAfterARestartOnlyWhenItIsToldTo)
{
    for (const bool repeats : {false, true})
    {
        VorurazIvoz::Levels::ElementParameterMap parameters;
        parameters.Set("index", 3);
        parameters.Set("repeat", repeats);
        LevelScene scene(
            "", {{"Levels/Quarnel/level01.document",
                  LevelScene::Drive("level01").Place("Tutorial", {0, 0, 10}, parameters)},
                 {"Moldins/PerLevel/Tutorial.template.json", R"({"name": "Tutorial", "components": [
                      {"type": "BoxCollider", "isTrigger": true}, {"type": "TutorialTrigger"}]})"}});
        const auto driveIn = [&scene] {
            scene.PlayUntil(GameState::WaitingForPlayer);
            scene.Car().Transform().SetPosition({0, 0, 10});
            scene.Step(5);
            return std::ranges::count(scene.log.Texts(LogKind::Error),
                                      "there is no tutorial window Tutorial_3");
        };
        EXPECT_EQ(driveIn(), 1);
        for (const int restarts : {1, 2})
        {
            scene.Level().RestartLevel();
            EXPECT_EQ(driveIn(), repeats ? 1 + restarts : 1);
        }
        scene.Level().LoadLevel(false);
        EXPECT_EQ(driveIn(), repeats ? 4 : 2) << "it is a new game";
    }
}
