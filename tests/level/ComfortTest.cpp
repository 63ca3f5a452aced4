/*
 * Plays small scenes and checks how comfort points fall, rise and turn into stars. The scene
 * builds the ComfortPoints component that the tests then reach through Instance, so a scene has to
 * exist first. Points stand at 500 when play starts, and running out of them fails the level.
 */
#include "engine/physics/Rigidbody.h"
#include "game/level/ComfortPoints.h"
#include "game/level/IScore.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Scoring::ComfortPoints;
using VorurazIvoz::Scoring::ComfortScore;
using Change = ComfortPoints::ComfortPointsType;

namespace
{

class Comfort : public testing::Test
{
protected:
    Comfort() { scene.Level().StartGame(); }

    LevelScene scene{R"({"name": "Passengers", "components": [{"type": "ComfortPoints"}]})"};
    // Has to stay declared below scene: members are initialised in that order, and the component
    // comes from the scene.
    ComfortPoints& comfort = *ComfortPoints::Instance();
};

} // namespace

TEST_F(Comfort, IsLostByCrashesUntilTheLevelIsToo)
{
    ASSERT_EQ(comfort.currentPoints, 500);
    scene.Level().SetElapsedTime(10);
    scene.Crash(1);
    scene.Level().SetElapsedTime(11);
    scene.Crash(1);
    EXPECT_EQ(comfort.currentPoints, 460) << "two in one go count once";
    // One crash costs 40, and 2 s after the last one the next counts again. The loop crashes 12
    // times, from 12 s to 34 s: eleven leave 460 - 440 = 20, and the twelfth stops at 0 instead of
    // -20.
    for (float time = 12; time < 36; time += 2)
    {
        EXPECT_EQ(scene.Level().GameState(), LevelScene::GameState::Playing);
        scene.Level().SetElapsedTime(time);
        scene.Crash(1);
    }
    EXPECT_EQ(comfort.currentPoints, 0);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
}

TEST_F(Comfort, StaysWithinItsBounds)
{
    comfort.DecreasePoints(Change::Waypoint, 2.75f);
    EXPECT_EQ(comfort.currentPoints, 473) << "whole points for each second";
    comfort.DecreasePoints(Change::Braking, 1);
    comfort.IncreasePoints(Change::Crash, 1);
    EXPECT_EQ(comfort.currentPoints, 473);
    comfort.currentPoints = 990;
    comfort.IncreasePoints(Change::Doors, 1);
    EXPECT_EQ(comfort.currentPoints, 1000);
}

TEST_F(Comfort, GivesStars)
{
    const ComfortScore score;
    for (const auto& [points, stars] : {std::pair(800.0f, 3), {500.0f, 2}, {1.0f, 1}, {0.0f, 0}})
    {
        comfort.currentPoints = points;
        EXPECT_EQ(score.CalculateStarsCount(), stars) << points;
    }
    // The fraction is cut off; rounding would give 500.
    comfort.currentPoints = 499.9f;
    EXPECT_EQ(score.CalculateTimeScore(), 499);
}

TEST(Patient, FeelsHardStopsAndSleepsThroughGentleOnes)
{
    for (const auto& [deceleration, lost] : {std::pair(2.0f, 0.0f), {8.0f, 40.0f}})
    {
        LevelScene scene(
            R"({"name": "Bed", "components": [{"type": "ComfortPoints"}, {"type": "Patient"}]})");
        scene.Level().StartGame();
        const ComfortPoints& comfort = *ComfortPoints::Instance();
        const float start = comfort.currentPoints;
        Rigidbody& car = *scene.Car().Rigidbody();
        // At 8 m/s² a step of 0.02 s takes off 0.16 m/s, so the stop lasts about 50 steps, yet it
        // costs 40 points once and not per step.
        for (float speed = 8.0f; speed > 0.0f; // it stands before the finish
             speed -= deceleration * 0.02f)
        {
            car.SetVelocity({0, 0, speed});
            scene.Step();
        }
        EXPECT_EQ(comfort.currentPoints, start - lost) << deceleration;
    }
}
