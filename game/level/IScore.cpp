/*
 * Turns a run into points, stars and a share above the last threshold, by time, drift points or
 * comfort. IScore::CalculatePoints fixes the result and calls the overrides of the kind in use.
 * The other calculations read the level's clock or the point counters afresh, so their values
 * change while the run goes on.
 */
#include "game/level/IScore.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/level/PointsManager.h"

namespace VorurazIvoz::Scoring
{

namespace
{

constexpr int threeStarScore = LevelScoreValues::TimeScoreMax;
constexpr int twoStarScore = LevelScoreValues::TimeScoreMax / 2;

const Gameplay::GameManager& Level()
{
    // Dereferenced without a check, so a level manager has to exist whenever a score is
    // calculated.
    return *Gameplay::GameManager::Instance();
}

int StarsFor(int score)
{
    // 5000 and more give three stars, 2500 to 4999 two, and anything below still one; only a
    // failed run gets none, through CalculatePoints.
    return score >= threeStarScore ? 3 : score >= twoStarScore ? 2 : 1;
}

float ShareAboveLimit(int score)
{
    // The share is relative to the threshold reached: 6000 gives 1000 / 5000 = 0.2, and 3000 gives
    // 500 / 2500 = 0.2. Below two stars it is a fixed 1.
    const auto above = [score](int threshold) {
        return static_cast<float>(score - threshold) / static_cast<float>(threshold);
    };
    return score >= threeStarScore ? above(threeStarScore)
           : score >= twoStarScore ? above(twoStarScore)
                                   : 1.0f;
}

/// The run so far with its penalties, s.
float TimeWithPenalties()
{
    return Level().ElapsedTime() + Level().PenaltyTime();
}

constexpr float threeStarComfort = 0.8f; // shares of the whole range
constexpr float twoStarComfort = 0.5f;

/// All of it where nobody is aboard yet who could complain.
float ComfortAboveMinimum()
{
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    // Without comfort points this and ComfortRange both give 1, so the share is 1 and the division
    // stays defined.
    return comfort != nullptr ? comfort->currentPoints - comfort->minPoints : 1.0f;
}

float ComfortRange()
{
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    return comfort != nullptr ? comfort->maxPoints - comfort->minPoints : 1.0f;
}

} // namespace

void IScore::CalculatePoints()
{
    ScoredTime = TimeWithPenalties();
    const bool hasFailed = Level().GameResult() == Gameplay::GameResult::Failed;
    // The result is asked first, so a failed run gets 0 points whatever its time was.
    finalScore = hasFailed ? 0 : CalculateTimeScore();
    StarCount = hasFailed ? 0 : CalculateStarsCount();
}

int LevelScore::CalculateTimeScore() const
{
    constexpr float shortestTime = 0.05f;
    constexpr float timeOfAnInstant = 0.1f;
    const float time = TimeWithPenalties();
    // Times up to 0.05 s count as 0.1 s, which keeps the division away from zero. A best time of
    // 60 s gives 4000 points for 75 s and 6000 for 50 s.
    return engine::RoundToInt(Level().BestTime() / (time > shortestTime ? time : timeOfAnInstant) *
                              LevelScoreValues::TimeScoreMax);
}

int LevelScore::CalculateStarsCount() const
{
    return StarsFor(CalculateTimeScore());
}

float LevelScore::CalculateStarsLimit() const
{
    return ShareAboveLimit(CalculateTimeScore());
}

int DriftLevelScore::CalculateTimeScore() const
{
    const engine::Ref<PointsManager> points = PointsManager::Instance();
    // The drift points are compared with the same 5000 and 2500 as the time scores; without a
    // points manager they are 0.
    return points != nullptr ? points->GetTotalPoints() : 0;
}

int DriftLevelScore::CalculateStarsCount() const
{
    return StarsFor(CalculateTimeScore());
}

float DriftLevelScore::CalculateStarsLimit() const
{
    return ShareAboveLimit(CalculateTimeScore());
}

float ReverseTimeScore::TwoStarTime()
{
    const float best = Level().BestTimeDefault();
    // Halfway between best time and limit: 60 s and 100 s give 80 s.
    return best + (Level().TimeLimitDefault() - best) * 0.5f;
}

int ReverseTimeScore::CalculateTimeScore() const
{
    const float time = TimeWithPenalties();
    // With a best time of 60 s, 80 s give 3750 points; a time of zero or less gives 0 instead of a
    // division by zero.
    return time <= 0.0f ? 0
                        : engine::RoundToInt(Level().BestTimeDefault() *
                                             LevelScoreValues::TimeScoreMax / time);
}

int ReverseTimeScore::CalculateStarsCount() const
{
    const float time = TimeWithPenalties();
    // Stars come from the times themselves and not from the points, so the level's time limit
    // shifts the two-star border.
    return time <= Level().BestTimeDefault() ? 3 : time <= TwoStarTime() ? 2 : 1;
}

float ReverseTimeScore::CalculateStarsLimit() const
{
    const float time = TimeWithPenalties();
    const float best = Level().BestTimeDefault();
    const float twoStars = TwoStarTime();
    // Measured against the border just kept: with 60 s and 80 s, a run of 45 s gives 0.25 and one
    // of 70 s gives 0.125.
    return time <= best       ? (best - time) / best
           : time <= twoStars ? (twoStars - time) / twoStars
                              : 1.0f;
}

bool ComfortScore::CountsNow()
{
    const engine::Ref<Gameplay::GameManager> level = Gameplay::GameManager::Instance();
    // The cast tells whether the level's score object is of this kind; a missing level or missing
    // comfort points give false.
    return level != nullptr && ComfortPoints::Instance() != nullptr &&
           dynamic_cast<ComfortScore*>(level->Score().get()) != nullptr;
}

int ComfortScore::PointsForThreeStars() const
{
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    const float minimum = comfort != nullptr ? comfort->minPoints : 0.0f;
    // A range from 20 to 120 gives 20 + 0.8 * 100 = 100 points.
    return engine::TruncateToInt(minimum + threeStarComfort * ComfortRange());
}

int ComfortScore::CalculateTimeScore() const
{
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    const int points = comfort != nullptr ? engine::TruncateToInt(comfort->currentPoints) : 0;
    engine::LogInfo(std::to_string(points));
    return points;
}

int ComfortScore::CalculateStarsCount() const
{
    const float above = ComfortAboveMinimum();
    // The share is taken within the range: 75 points between 20 and 120 give 0.55, which is two
    // stars.
    const float share = above / ComfortRange();
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    const float oneStarComfort = comfort != nullptr ? comfort->minPoints : 0.0f;
    return share >= threeStarComfort ? 3
           : share >= twoStarComfort ? 2
           : above > oneStarComfort  ? 1
                                     : 0;
}

float ComfortScore::CalculateStarsLimit() const
{
    const float share = ComfortAboveMinimum() / ComfortRange();
    return share >= threeStarComfort ? 1.0f
           : share >= twoStarComfort ? (share - threeStarComfort) / threeStarComfort
                                     : (share - twoStarComfort) / twoStarComfort;
}

void ComfortScore::CalculatePoints()
{
    IScore::CalculatePoints();
    // Has to follow the base call, which sets the time with penalties; here the plain elapsed time
    // counts.
    ScoredTime = Level().ElapsedTime();
}

} // namespace VorurazIvoz::Scoring
