#pragma once

#include "engine/core/Value.h"

#include <cstdint>
#include <functional>
#include <string>

namespace VorurazIvoz::Statistics
{
struct StatisticsData;
}

namespace VorurazIvoz::Achievements
{

/// Numbers the game service's achievements.
enum class AchievementName : std::int32_t
{
    Achievement01 = 0,
    Achievement02,
    Achievement03,
    Achievement04,
    Achievement05,
    Achievement06,
    Achievement07,
    Achievement08,
    Achievement09,
    Achievement10,
    Achievement11,
    Achievement12,
    Achievement13,
    Achievement14,
    Achievement15,
    Achievement16,
    Achievement17,
    Achievement18,
    Achievement19,
    Achievement20,
    Achievement21,
    Achievement22,
    Achievement23,
    Achievement24,
    Achievement25,
    Achievement26,
    Achievement27,
    Achievement28,
    Achievement29,
    Achievement30,
    Achievement31,
    Achievement32,
    Achievement33,
    Achievement34,
    Achievement35,
    Achievement36,
    Achievement37,
    Achievement38,
    Achievement39,
    Achievement40,
    Achievement41,
    Achievement42,
    Achievement43,
    Achievement44,
    Achievement45,
    Achievement46,
    Achievement47,
    Achievement48,
    Achievement49,
    Achievement50,
    Achievement51,
    Achievement52,
    Achievement53,
    Achievement54,
    Achievement55,
    Achievement56,
    Achievement57,
    Achievement58
};

/// Something to be proud of, and when it is reached.
class Achievement
{
public:
    /// Whether it is reached now. Reports how far the player has come.
    using CompletionCheckDelegate =
        std::function<bool(Achievement&, const Statistics::StatisticsData&)>;

    explicit Achievement(AchievementName newName) : name(newName) {}
    Achievement(AchievementName newName, engine::Value completionParam,
                CompletionCheckDelegate newCompletionChecker);

    /// As the game service knows it: "achievement_Achievement01".
    std::string GetAchievementID() const;

    /// False without a check.
    bool WasAchievementCompleted(const Statistics::StatisticsData& stats);

    AchievementName name;
    bool wasAchieved = false; ///< since this object was made

    /// What the check compares with: a number, a flag, or an array of two whole numbers.
    engine::Value completionConditionParameter;
    CompletionCheckDelegate completionChecker;
    std::string achievementPrefix = "achievement_"; ///< of the game service's names
};

} // namespace VorurazIvoz::Achievements
