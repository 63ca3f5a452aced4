#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/VehicleType.h"

#include <memory>
#include <string>
#include <vector>

/// What the player has driven so far: one stored document, and what is worked out from it when a
/// level ends.
namespace VorurazIvoz::Statistics
{

/// How far a kind of vehicle was driven, m.
struct VehicleStats
{
    ::VehicleType VehicleType{};
    float Distance = 0.0f; ///< forwards
    float DistanceReverse = 0.0f;
    float DistanceClean = 0.0f; ///< both ways, in runs without a collision

    static void Describe(engine::TypeBuilder<VehicleStats>& type);
};

/// How the runs of a level with one kind of vehicle ended.
struct LevelStatTotals
{
    std::string LevelName;
    ::GameDifficulty GameDifficulty{};
    ::VehicleType VehicleType{};
    int FailsCount = 0;
    int StarCount0Runs = 0;
    int StarCount1Runs = 0;
    int StarCount2Runs = 0;
    int StarCount3Runs = 0;

    static void Describe(engine::TypeBuilder<LevelStatTotals>& type);
};

struct GameStatTotals
{
    int Collisions = 0; ///< of the last run
    int GamesFinished = 0;

    // Not stored: worked out when a level ends.
    int runs3Stars = 0;
    int runs2Stars = 0;
    int levels3Stars = 0;
    int levelsMin1Stars = 0;
    int levelsGolden = 0;
    int totalModeScore = 0;
    int starCount = 0;

    static void Describe(engine::TypeBuilder<GameStatTotals>& type);
};

/// One run.
struct LevelHistoryData
{
    bool PlayedFirstTime = false;
    bool WasHighscore = false;
    int StarCount = 0;
    int Score = 0;
    std::string LevelName;
    ::GameDifficulty GameDifficulty{};
    ::VehicleType Vehicle{};

    static void Describe(engine::TypeBuilder<LevelHistoryData>& type);
};

struct StatisticsData
{
    std::vector<std::shared_ptr<Statistics::VehicleStats>> VehicleStats;
    std::shared_ptr<GameStatTotals> GameStatTotal = std::make_shared<GameStatTotals>();
    std::vector<std::shared_ptr<LevelStatTotals>> LevelsStats;
    std::vector<std::shared_ptr<LevelHistoryData>> LevelHistory; ///< oldest first

    // Not stored: the entries of the run that ended last.
    std::shared_ptr<LevelStatTotals> currentLevelStats = std::make_shared<LevelStatTotals>();
    std::shared_ptr<Statistics::VehicleStats> currentCarStats =
        std::make_shared<Statistics::VehicleStats>();

    int maxConsecutiveHits = 0; ///< in the run that ended last, one soon after the other

    static constexpr std::size_t maxHistoryCount = 50;

    /// Drops the oldest runs when there are too many.
    void AddScoreToHistory(std::shared_ptr<LevelHistoryData> row);

    /// The last run; null when there is none.
    std::shared_ptr<LevelHistoryData> GetLastScore() const;

    /// The latest run of a vehicle before the last run; null when there is none.
    std::shared_ptr<LevelHistoryData> GetSecondLastScore(VehicleType vehicle) const;

    /// The entry of a vehicle, or of a level, added when it is missing.
    std::shared_ptr<Statistics::VehicleStats> StatsOf(VehicleType vehicle);
    std::shared_ptr<LevelStatTotals> StatsOf(const std::string& levelName,
                                             GameDifficulty difficulty, VehicleType vehicle);

    /// Gives a document that was stored with gaps what it lacks.
    void Complete();

    static void Describe(engine::TypeBuilder<StatisticsData>& type);
};

} // namespace VorurazIvoz::Statistics
