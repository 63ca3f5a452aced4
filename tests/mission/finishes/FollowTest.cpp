/*
 * Checks how a level is won or lost in which the player has to keep within a window of distances
 * to another vehicle. Pursuit puts the window into a level file, and the Following fixture starts
 * the game and hands the finish a bare object to follow. The car stays at the origin while the
 * tests move that object along z, so its z is the distance, and the number of steps says how long
 * it lasts.
 */
#include "game/hud/MessageDisplayManager.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "tests/level/LevelScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Levels::FollowVehicleFinish;

namespace
{

LevelFile Pursuit()
{
    VorurazIvoz::Levels::ElementParameterMap window;
    window.Set("trafficGroupID", 0);
    window.Set("minDistance", 5.0f);
    window.Set("minDistanceWarning", 10.0f);
    window.Set("maxDistanceWarning", 20.0f);
    // The fixture's 17 m lies between the two warning distances, and the 30 m of the tests is the
    // outer limit itself.
    window.Set("maxDistance", 30.0f);
    window.Set("lostVisibilityTimer", 10.0f);
    window.Set("warningZoneTimer", 2.0f);
    return LevelFile("level01").Place("Vehicles/Car").Place("Pursuit", {}, window);
}

class Following : public testing::Test
{
protected:
    Following()
    {
        scene.Level().StartGame();
        // The finish is given the Transform, so moving the object later changes the distance
        // without another call.
        finish.Follow(other.Transform());
        SetDistance(17);
    }

    void SetDistance(float metres)
    {
        other.Transform().SetPosition({0, 0, metres});
        scene.Step(5);
    }

    LevelScene scene{
        R"({"name": "Indicator", "components": [
                {"type": "ScenodeAnimation"},
                {"type": "FollowIndicator", "scenodeAnimation": ".", "barProgress": "Bar", "roundProgressDistance": "Timer"}],
            "children": [
                {"name": "Bar", "components": [{"type": "Sprite"}, {"type": "BarProgress", "bar": ".", "barSprite": ".", "colorZones": [{"changeValue": 0.3}, {"changeValue": 0.6}]}]},
                {"name": "Timer", "components": [{"type": "ScenodeAnimation", "animationData": [{"isUsed": true}]}, {"type": "RoundProgress", "scenodeAnimation": "."}]}]},
            {"name": "Label", "components": [
                {"type": "SpriteFont"}, {"type": "Label"}, {"type": "MessageLabel"}]},
            {"name": "Messages", "components": [{"type": "MessageDisplayManager", "label": "/Label"}]})",
        {{"Levels/Quarnel/level01.document", Pursuit()},
         {"Moldins/PerLevel/Pursuit.template.json",
          R"({"name": "Pursuit", "components": [{"type": "FollowVehicleFinish"}]})"}}};
    SceneObject& other = SceneObject::Create("Other");
    // Looked up in the loaded level, so it has to be declared after the scene.
    FollowVehicleFinish& finish = *Find<FollowVehicleFinish>();
};

} // namespace

TEST_F(Following, IsWonAtTheRightDistance)
{
    SetDistance(30);
    // With the 5 steps in SetDistance that makes 55 steps too far away, which are forgiven; the
    // 135 steps of the next test lose the level.
    scene.Step(50);
    SetDistance(17);
    // Keeping the distance doesn't win by itself, however long it lasts. The level is won when the
    // playback of the other vehicle ends while the player is near enough.
    scene.Step(200);
    EXPECT_EQ(scene.Level().GameState(), LevelScene::GameState::Playing) << "back in time";
    finish.HandlePlaybackEnded();
    scene.Step(2);
    EXPECT_EQ(scene.Level().GameState(), LevelScene::GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Finished);
}

TEST_F(Following, IsLostByWhoStaysBehind)
{
    SetDistance(30);
    scene.Step(130);
    EXPECT_EQ(scene.Level().GameState(), LevelScene::GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
    EXPECT_EQ(finish.WhyLost(), "You got too far!");
}

TEST_F(Following, TellsNothingMoreOnceTheLevelHasEnded)
{
    SetDistance(30);
    // The level is ended from outside while the distance is still wrong, so the finish has a
    // reason to speak and must keep quiet, even when the playback ends afterwards.
    scene.Level().PlayEndGameAnimation(GameResult::Failed);
    scene.Step(100);
    ASSERT_EQ(ShownMessages(), "");
    finish.HandlePlaybackEnded();
    EXPECT_EQ(ShownMessages(), "");
}
