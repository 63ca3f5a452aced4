/*
 * Checks that a display moves away when a level ends and is back in its place as soon as the next
 * one is loaded.
 */
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(DrivingView, LeavesForTheEndOfALevelAndIsThereInTheNextOne)
{
    GameScene scene(R"({"name": "Clock", "components": [
        {"type": "ScenodeAnimation", "animationTime": 0.1, "animationData": [{"isUsed": true, "positionTo": [0, 50, 0]}]},
        {"type": "HUDElementAnimationController", "placeOnScreenAtEndGame": false}]})");
    const auto height = [] { return FindObject("Clock")->Transform().Position().y; };

    scene.Level().EndGameAnimationStarted();
    // The animation takes 0.1 seconds, or 5 frames, so it is over by now.
    scene.Step(10);
    scene.Level().GameFinished();
    scene.Step();
    EXPECT_EQ(height(), 50.0f);

    scene.Level().LevelLoaded();
    // Read without another Step, so LevelLoaded itself must put the display back.
    EXPECT_EQ(height(), 0.0f);
}
