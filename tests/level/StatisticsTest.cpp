/*
 * Checks what a drive adds to the statistics, from the meter on the car to the stored totals. The
 * fixture prepares the manager before the game starts and then adds the meter. DriveOn() covers
 * distance, and End() plays the level out and loads the statistics again, so what is compared
 * afterwards has been stored.
 */
#include "game/economy/StoreManager.h"
#include "game/level/statistics/StatisticsManager.h"
#include "game/level/statistics/VehicleStatsMeter.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Statistics;
using VorurazIvoz::Gameplay::GameResult;

namespace
{

class Statistics : public testing::Test
{
protected:
    Statistics()
    {
        StatisticsManager::Instance().Init();
        StatisticsManager::Instance().Init(); // a second time counts nothing twice
        scene.Level().StartGame();
        meter = &scene.Car().Object().AddComponent<VehicleStatsMeter>();
        scene.Step();
    }

    void DriveOn(float speed, int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
        {
            // Set anew before every frame, so that slowing does not add up: 50 frames of 0.02 s at
            // 10 m/s make 10 m.
            scene.Car().Rigidbody()->SetVelocity({0, 0, speed});
            scene.Step();
        }
        scene.Car().Rigidbody()->SetVelocity({});
        scene.Step(2);
    }

    void End(GameResult result)
    {
        scene.Level().PlayEndGameAnimation(result);
        ASSERT_TRUE(scene.PlayUntil(LevelScene::GameState::EndGameScreen));
        StatisticsManager::Instance().LoadStatistics(); // as the next level does
    }

    static StatisticsData& Stats() { return StatisticsManager::Instance().Stats(); }

    LevelScene scene;
    Ref<VehicleStatsMeter> meter;
};

} // namespace

TEST_F(Statistics, KeepTheWaysOfAWonLevel)
{
    DriveOn(10, 50);
    DriveOn(-5, 50);
    EXPECT_NEAR(meter->Distance(), 10, 0.5f);
    EXPECT_NEAR(meter->DistanceReverse(), 5, 0.5f);
    End(GameResult::Finished);
    ASSERT_EQ(Stats().VehicleStats.size(), 1U);
    EXPECT_NEAR(Stats().VehicleStats[0]->Distance, 10, 0.5f);
    // The clean distance takes in both directions, 10 + 5, as there was no hit.
    EXPECT_NEAR(Stats().VehicleStats[0]->DistanceClean, 15, 1.0f);
    ASSERT_EQ(Stats().LevelsStats.size(), 1U);
    EXPECT_EQ(Stats().LevelsStats[0]->StarCount3Runs, 1);
    EXPECT_EQ(Stats().GetLastScore()->StarCount, 3);
    EXPECT_TRUE(Stats().GetLastScore()->PlayedFirstTime);
    EXPECT_EQ(IAP::StoreManager::Instance().GetCurencyStarCount(), 3);
}

TEST_F(Statistics, CountOnlyTheFailureOfALostLevel)
{
    DriveOn(10, 50);
    scene.Crash(1);
    End(GameResult::Failed);
    EXPECT_EQ(Stats().GameStatTotal->Collisions, 1);
    EXPECT_EQ(Stats().LevelsStats[0]->FailsCount, 1);
    EXPECT_EQ(Stats().VehicleStats[0]->Distance, 0);
    EXPECT_EQ(Stats().GetLastScore()->Score, 0);
}

TEST_F(Statistics, CountHitsThatFollowEachOther)
{
    static int hits = 0;
    // A lambda with a capture would not convert to a plain function pointer, hence the static. The
    // value is read at the event because End() loads the statistics anew.
    StatisticsManager::Instance().LevelStatsRegistered.Add(
        +[] { hits = Stats().maxConsecutiveHits; });
    // The gaps between the hits are 0.5, 1, 0.5 and 5 s: the first four hits form a chain, and the
    // fifth starts a new one.
    for (const double pause : {0.5, 1.0, 0.5, 5.0, 1.0})
    {
        scene.Crash(1);
        scene.Step(50, pause / 50);
    }
    End(GameResult::Failed);
    EXPECT_EQ(hits, 4);
}

TEST_F(Statistics, TellEachStretchOnce)
{
    static int stretches = 0;
    scene.Car().Transform().SetPosition({100, 0, 0}); // beside the finish
    meter->DistanceThresholdReached.Add(+[](float) { ++stretches; });
    DriveOn(100, 125); // 250 m
    EXPECT_EQ(stretches, 2);
    // 200 m in reverse add no stretch to the two from the 250 m ahead.
    DriveOn(-100, 100);
    EXPECT_EQ(stretches, 2);
}

TEST(StatisticsData, RemembersTheLastFiftyRuns)
{
    StatisticsData data;
    EXPECT_EQ(data.GetLastScore(), nullptr);
    // Runs 0 to 50 are one too many, so run 0 drops out. Run 50 is the last one of ClassicAmerican
    // and 49 belongs to RIB, which leaves 48 as its second last.
    for (int run = 0; run < 51; ++run)
    {
        const auto row = std::make_shared<LevelHistoryData>();
        row->Score = run;
        row->Vehicle = run == 49 ? VehicleType::RIB : VehicleType::ClassicAmerican;
        data.AddScoreToHistory(row);
    }
    ASSERT_EQ(data.LevelHistory.size(), 50U);
    EXPECT_EQ(data.LevelHistory.front()->Score, 1);
    EXPECT_EQ(data.GetSecondLastScore(VehicleType::ClassicAmerican)->Score, 48);
    EXPECT_EQ(data.GetSecondLastScore(VehicleType::Quad), nullptr);
}
