/*
 * Checks when achievements count as reached, by calling the comparers directly or by running a
 * check against statistics filled by hand. Wanting() builds the achievement, with a check where
 * WasAchievementCompleted() is to be asked.
 */
#include "game/level/statistics/StatisticsData.h"
#include "game/mission/achievements/AchievementManager.h"

#include <gtest/gtest.h>

using namespace VorurazIvoz::Achievements;
using VorurazIvoz::Statistics::LevelHistoryData;
using VorurazIvoz::Statistics::StatisticsData;

namespace
{

Achievement Wanting(engine::Value parameter, Achievement::CompletionCheckDelegate check = {})
{
    return {static_cast<AchievementName>(6), std::move(parameter), std::move(check)};
}

void EndRun(StatisticsData& stats, int score)
{
    const auto run = std::make_shared<LevelHistoryData>();
    run->Score = score;
    stats.AddScoreToHistory(run);
}

} // namespace

TEST(Achievement, IsUnlockedOnce)
{
    Achievement achievement = Wanting(3);
    // The number in the ID is one above the enum value: 6 gives 07.
    EXPECT_EQ(achievement.GetAchievementID(), "achievement_Achievement07");
    EXPECT_FALSE(AchievementManager::ValueGreaterComparer(achievement, 2));
    EXPECT_TRUE(AchievementManager::ValueGreaterComparer(achievement, 3));
    // The 3 has already unlocked it, so a higher value reports nothing new.
    EXPECT_FALSE(AchievementManager::ValueGreaterComparer(achievement, 4));
    // The text "3" does not equal the number 3.
    Achievement ofAnotherKind = Wanting("3");
    EXPECT_FALSE(AchievementManager::ValueEqualComparer(ofAnotherKind, 3));
}

TEST(Achievement, ChecksTheLastRun)
{
    StatisticsData stats;
    Achievement range =
        Wanting(engine::Array<int>{100, 200}, AchievementManager::LastScoreRangeCheck);
    EXPECT_FALSE(range.WasAchievementCompleted(stats)) << "nothing was driven";
    // Scores outside 100 to 200. The history keeps growing, but the run added last decides.
    for (const int score : {0, 99, 201})
    {
        EndRun(stats, score);
        EXPECT_FALSE(range.WasAchievementCompleted(stats)) << score;
    }
    EndRun(stats, 200);
    EXPECT_TRUE(range.WasAchievementCompleted(stats));
}

TEST(Achievement, MeetsANumberOfLevelsExactly)
{
    StatisticsData stats;
    Achievement levels = Wanting(10, AchievementManager::CompletedLevelsCheck);
    // The same achievement is asked each time: 10 meets it, 12 afterwards does not. The first pair
    // states the type for the braced ones after it.
    for (const auto& [completed, isMet] : {std::pair(4, false), {10, true}, {12, false}})
    {
        stats.GameStatTotal->levelsMin1Stars = completed;
        EXPECT_EQ(levels.WasAchievementCompleted(stats), isMet) << completed;
    }
}
