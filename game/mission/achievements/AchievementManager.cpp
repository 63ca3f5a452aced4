/*
 * Turns the player's statistics into reports to the game service through PluginManager. One family
 * of checks sends a percentage whenever it is called, as long as the service does not have the
 * achievement as reached. The other uses the comparers, which go through UnlockIf and report 100
 * percent once. The manager holds no state: what was unlocked is remembered in the Achievement
 * object, so a new object can unlock again.
 */
#include "game/mission/achievements/AchievementManager.h"

#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/level/statistics/StatisticsData.h"
#include "sdk/core/PluginManager.h"

namespace VorurazIvoz::Achievements
{

using Statistics::LevelHistoryData;

namespace
{

// 30 of 40 gives 75, and 50 of 40 is held at 100.
float Percent(float value, float goal)
{
    return engine::Clamp01(value / goal) * 100.0f;
}

/// Reports the way to the number that the achievement asks for. True when it is met exactly.
template <class T>
bool ReportProgress(const Achievement& achievement, T value)
{
    // T is the type of the statistic passed in, so the parameter has to hold that same type;
    // otherwise nothing is reported.
    const T* goal = achievement.completionConditionParameter.As<T>();
    if (goal == nullptr)
    {
        return false;
    }
    AchievementManager::RegisterAchievement(
        achievement, Percent(static_cast<float>(value), static_cast<float>(*goal)));
    return value == *goal;
}

// A high score on the very first play beats nothing and does not count.
bool IsImprovement(const LevelHistoryData& run)
{
    return run.WasHighscore && !run.PlayedFirstTime;
}

} // namespace

void AchievementManager::RegisterAchievement(const Achievement& achievement, float progress)
{
    // Asks the service first, so progress that is lower than before cannot be sent for an
    // achievement already reached.
    if (!PluginManager::IsAchievementReached(achievement.GetAchievementID()))
    {
        ReportAchievement(achievement.GetAchievementID(), progress);
    }
}

void AchievementManager::ReportAchievement(const std::string& achievementID, float percent)
{
    PluginManager::ReportAchievement(achievementID, percent);
}

void AchievementManager::ShowAchievements()
{
    PluginManager::ShowAchievements();
}

bool AchievementManager::UnlockIf(bool isReached, Achievement& achievement)
{
    // True at most once for each object: later calls give false even while the condition holds, so
    // a caller can take true as the moment of unlocking.
    if (achievement.wasAchieved || !isReached)
    {
        return false;
    }
    achievement.wasAchieved = true;
    // Leaves out the progress and so reports the default of 100 percent.
    RegisterAchievement(achievement);
    return true;
}

bool AchievementManager::CompletedLevelsCheck(Achievement& achievement, const StatisticsData& stats)
{
    return ReportProgress(achievement, stats.GameStatTotal->levelsMin1Stars);
}

bool AchievementManager::StarCountCheck(Achievement& achievement, const StatisticsData& stats)
{
    return ReportProgress(achievement, stats.GameStatTotal->starCount);
}

// The others only report: the game service says when they are reached.

bool AchievementManager::ThreeStarLevelsCountCheck(Achievement& achievement,
                                                   const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->levels3Stars);
    return false;
}

bool AchievementManager::GoldenLevelsCountCheck(Achievement& achievement,
                                                const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->levelsGolden);
    return false;
}

bool AchievementManager::ModeTotalScoreCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->totalModeScore);
    return false;
}

bool AchievementManager::Runs3StarsCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->runs3Stars);
    return false;
}

bool AchievementManager::Runs2StarsCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->runs2Stars);
    return false;
}

bool AchievementManager::HitsCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.GameStatTotal->Collisions);
    return false;
}

// This check and the two after it read the statistics of the current car, not the totals, so
// currentCarStats has to be set.
bool AchievementManager::ReverseDriveCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.currentCarStats->DistanceReverse);
    return false;
}

bool AchievementManager::ForwardsDriveCheck(Achievement& achievement, const StatisticsData& stats)
{
    const float distance = stats.currentCarStats->Distance;
    // The goal is fetched here only for the log; a distance of 500 with a goal of 2000 is logged
    // with 25 percent. ReportProgress fetches it again for the report.
    if (const float* goal = achievement.completionConditionParameter.As<float>())
    {
        engine::LogInfo(engine::ToText(distance) + ":" + engine::ToText(Percent(distance, *goal)));
    }
    ReportProgress(achievement, distance);
    return false;
}

bool AchievementManager::CleanDriveCheck(Achievement& achievement, const StatisticsData& stats)
{
    ReportProgress(achievement, stats.currentCarStats->DistanceClean);
    return false;
}

// Ignores the statistics passed in and counts the records of the current mode. With the parameter
// {1000, 5}, three levels of at least 1000 points report 60 percent and give false; five report
// 100 and give true. As it does not go through UnlockIf, it gives true on each call while enough
// levels qualify.
bool AchievementManager::LevelsScoreCheck(Achievement& achievement, const StatisticsData&)
{
    const auto* goal = achievement.completionConditionParameter.As<engine::Array<int>>();
    const engine::Ref<Gameplay::GameManager> level = Gameplay::GameManager::Instance();
    // Both entries are read below, so a shorter array ends the check here.
    if (goal == nullptr || goal->Size() < 2 || level == nullptr)
    {
        return false;
    }
    const int minScore = (*goal)[0];
    const int wanted = (*goal)[1];
    const auto& records = level->CurrentModeScoreData();
    const auto reached = std::count_if(records.begin(), records.end(), [&](const auto& record) {
        return record->ScoreBest >= minScore;
    });
    RegisterAchievement(achievement,
                        Percent(static_cast<float>(reached), static_cast<float>(wanted)));
    return reached >= wanted;
}

bool AchievementManager::LastLevelStarCountCheck(Achievement& achievement,
                                                 const StatisticsData& stats)
{
    const auto run = stats.GetLastScore();
    // The null test comes first because there may be no last run; this holds for the other checks
    // of a last run too.
    return run != nullptr && ValueGreaterComparer(achievement, run->StarCount);
}

bool AchievementManager::LevelScoreCheck(Achievement& achievement, const StatisticsData& stats)
{
    const auto run = stats.GetLastScore();
    return run != nullptr && ValueGreaterComparer(achievement, run->Score);
}

// Wants the exact score: with a parameter of 0, a run of 10 points does not pass.
bool AchievementManager::LevelFailCheck(Achievement& achievement, const StatisticsData& stats)
{
    const auto run = stats.GetLastScore();
    return run != nullptr && ValueEqualComparer(achievement, run->Score);
}

// The parameter has to be a flag. True asks for an improvement, while false would be met by a run
// without one.
bool AchievementManager::ImprovemenetCheck(Achievement& achievement, const StatisticsData& stats)
{
    const auto run = stats.GetLastScore();
    return run != nullptr && ValueEqualComparer(achievement, IsImprovement(*run));
}

bool AchievementManager::ImprovemenetImmediateCheck(Achievement& achievement,
                                                    const StatisticsData& stats)
{
    // The step back by two below needs at least two runs in the history.
    if (stats.LevelHistory.size() < 2)
    {
        return false;
    }
    const LevelHistoryData& last = *stats.LevelHistory.back();
    const LevelHistoryData& before = **std::prev(stats.LevelHistory.end(), 2);
    // Level, difficulty and vehicle must all agree; a change in one of them means that the runs do
    // not follow on from each other. Only the last run has to be the improvement.
    const bool isSameDrive = last.LevelName == before.LevelName &&
                             last.GameDifficulty == before.GameDifficulty &&
                             last.Vehicle == before.Vehicle;
    return isSameDrive && ValueEqualComparer(achievement, IsImprovement(last));
}

// Reads the count kept for the current level, not the last run, so currentLevelStats has to be
// set.
bool AchievementManager::FailCountCheck(Achievement& achievement, const StatisticsData& stats)
{
    return ValueGreaterComparer(achievement, stats.currentLevelStats->FailsCount);
}

bool AchievementManager::LastScoreRangeCheck(Achievement& achievement, const StatisticsData& stats)
{
    const auto run = stats.GetLastScore();
    // A score of 0 never passes, even when the range includes it: with bounds 0 and 100, a run of
    // 1 unlocks and a run of 0 does not.
    return run != nullptr && run->Score != 0 && ValueInRangeComparer(achievement, run->Score);
}

bool AchievementManager::ConsecutiveHitsCheck(Achievement& achievement, const StatisticsData& stats)
{
    return ValueGreaterComparer(achievement, stats.maxConsecutiveHits);
}

void OpenAchievementsCommand::Describe(engine::TypeBuilder<OpenAchievementsCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenAchievementsCommand::HandlePressed(Button&)
{
    AchievementManager::ShowAchievements();
}

void RegisterAchievementCommand::Describe(engine::TypeBuilder<RegisterAchievementCommand>& type)
{
    type.Base<ButtonCommand>();
}

void RegisterAchievementCommand::HandlePressed(Button&)
{
    // This temporary object has neither a check nor a parameter; it is made only to form the name.
    const std::string id = Achievement(AchievementName::Achievement01).GetAchievementID();
    engine::LogInfo("======ACH Achievement01 for (achievement plist ID: " + id + ")");
    // Goes straight to the service without asking whether the achievement was reached, so each
    // press sends a report.
    AchievementManager::ReportAchievement(id, 100.0f);
}

} // namespace VorurazIvoz::Achievements
