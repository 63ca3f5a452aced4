#pragma once

#include "engine/core/Array.h"
#include "game/mission/achievements/Achievement.h"
#include "game/ui/commands/ButtonCommand.h"

namespace VorurazIvoz::Achievements
{

/// Reports achievements to the game service, and offers the checks that they are made of. Which
/// there are is up to whoever makes them.
class AchievementManager
{
public:
    using StatisticsData = Statistics::StatisticsData;

    /// Report how far one has come, in percent; nothing for one that was reached before.
    static void RegisterAchievement(const Achievement& achievement, float progress = 100.0f);
    static void ReportAchievement(const std::string& achievementID, float percent);
    static void ShowAchievements();

    // --- Checks that report the way to a number.

    static bool CompletedLevelsCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ThreeStarLevelsCountCheck(Achievement& achievement, const StatisticsData& stats);
    static bool GoldenLevelsCountCheck(Achievement& achievement, const StatisticsData& stats);
    static bool StarCountCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ModeTotalScoreCheck(Achievement& achievement, const StatisticsData& stats);
    static bool Runs3StarsCheck(Achievement& achievement, const StatisticsData& stats);
    static bool Runs2StarsCheck(Achievement& achievement, const StatisticsData& stats);
    static bool HitsCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ReverseDriveCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ForwardsDriveCheck(Achievement& achievement, const StatisticsData& stats);
    static bool CleanDriveCheck(Achievement& achievement, const StatisticsData& stats);

    /// So many levels of the mode with at least such a score; the parameter names both.
    static bool LevelsScoreCheck(Achievement& achievement, const StatisticsData& stats);

    // --- Checks of the last run.

    static bool LastLevelStarCountCheck(Achievement& achievement, const StatisticsData& stats);
    static bool LevelScoreCheck(Achievement& achievement, const StatisticsData& stats);
    static bool LevelFailCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ImprovemenetCheck(Achievement& achievement, const StatisticsData& stats);

    /// The same, when the run before was in the same level with the same vehicle.
    static bool ImprovemenetImmediateCheck(Achievement& achievement, const StatisticsData& stats);
    static bool FailCountCheck(Achievement& achievement, const StatisticsData& stats);
    static bool LastScoreRangeCheck(Achievement& achievement, const StatisticsData& stats);
    static bool ConsecutiveHitsCheck(Achievement& achievement, const StatisticsData& stats);

    // --- Comparers: the first time that the condition holds they report the achievement, and give
    // true. One whose parameter is of another type is never reached.

    template <class T>
    static bool ValueEqualComparer(Achievement& achievement, const T& val)
    {
        const T* parameter = achievement.completionConditionParameter.As<T>();
        return parameter != nullptr && UnlockIf(val == *parameter, achievement);
    }

    /// At least the parameter, or at most.
    template <class T>
    static bool ValueGreaterComparer(Achievement& achievement, const T& val)
    {
        const T* parameter = achievement.completionConditionParameter.As<T>();
        return parameter != nullptr && UnlockIf(val >= *parameter, achievement);
    }
    template <class T>
    static bool ValueLesserComparer(Achievement& achievement, const T& val)
    {
        const T* parameter = achievement.completionConditionParameter.As<T>();
        return parameter != nullptr && UnlockIf(val <= *parameter, achievement);
    }

    /// Between two bounds, both included.
    template <class T>
    static bool ValueInRangeComparer(Achievement& achievement, const T& val)
    {
        const auto* bounds = achievement.completionConditionParameter.As<engine::Array<T>>();
        return bounds != nullptr && bounds->Size() >= 2 &&
               UnlockIf((*bounds)[0] <= val && val <= (*bounds)[1], achievement);
    }

private:
    static bool UnlockIf(bool isReached, Achievement& achievement);
};

/// Shows the game service's achievements.
class OpenAchievementsCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenAchievementsCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// For trying out a game service: reports the first achievement as reached.
class RegisterAchievementCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RegisterAchievementCommand>& type);

    void HandlePressed(Button& pressed) override;
};

} // namespace VorurazIvoz::Achievements
