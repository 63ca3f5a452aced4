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

/// Numbers the game service's achievements: 0 is "Achievement01", 57 the last.
enum class AchievementName : std::int32_t
{
    Achievement01 = 0,
    Achievement58 = 57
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
};

} // namespace VorurazIvoz::Achievements
