#pragma once

namespace VorurazIvoz::Scoring
{

/// The points and stars of one run. The kinds differ in what they count.
class IScore
{
public:
    virtual ~IScore() = default;

    /// The points that the run would get if it ended now, the stars, and how far it still is above
    /// the next threshold.
    virtual int CalculateTimeScore() const = 0;
    virtual int CalculateStarsCount() const = 0;
    virtual float CalculateStarsLimit() const = 0;

    /// Fixes the result of the run that has just ended.
    virtual void CalculatePoints();

    /// For runs that are not about time; otherwise 0.
    virtual int PointsForThreeStars() const { return 0; }

    bool AllStars() const { return StarCount == 3; }

    int finalScore = 0;
    bool isHighscore = false; ///< better than the stored best
    bool isFirst = false;     ///< the level had no score before
    int StarCount = 0;
    float ScoredTime = 0.0f; ///< s; counts for the best time
};

/// Points of a run that exactly meets the target, and of three stars.
struct LevelScoreValues
{
    static constexpr int TimeScoreMax = 5000;
};

/// The time of the run against the level's target time.
class LevelScore : public IScore
{
public:
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;
};

/// The points of all drifts.
class DriftLevelScore final : public IScore
{
public:
    int PointsForThreeStars() const override { return LevelScoreValues::TimeScoreMax; }
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;
};

/// What is left of the passengers' comfort.
class ComfortScore final : public IScore
{
public:
    /// Whether the present level is scored so.
    static bool CountsNow();

    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;
    void CalculatePoints() override;
    int PointsForThreeStars() const override;
};

/// For countdowns: the time of the run against the level's default time.
class ReverseTimeScore final : public IScore
{
public:
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;

private:
    /// The longest time that still gives two stars, s.
    static float TwoStarTime();
};

} // namespace VorurazIvoz::Scoring
