/*
 * Builds the name under which an achievement is reported and runs the check attached to it.
 */
#include "game/mission/achievements/Achievement.h"

namespace VorurazIvoz::Achievements
{

Achievement::Achievement(AchievementName newName, engine::Value completionParam,
                         CompletionCheckDelegate newCompletionChecker)
    : name(newName),
      completionConditionParameter(std::move(completionParam)),
      completionChecker(std::move(newCompletionChecker))
{
}

std::string Achievement::GetAchievementID() const
{
    // The enum starts at 0 and the names at 1: value 0 gives "01", value 9 gives "10".
    const std::string number = std::to_string(static_cast<int>(name) + 1);
    return achievementPrefix + "Achievement" + std::string(number.size() < 2 ? "0" : "") + number;
}

bool Achievement::WasAchievementCompleted(const Statistics::StatisticsData& stats)
{
    // Calling an empty std::function would throw, so it is tested first.
    return completionChecker && completionChecker(*this, stats);
}

} // namespace VorurazIvoz::Achievements
