/*
 * Names the fields of the statistics document for storage, and finds or creates the entries in it.
 * The lookups hand out shared pointers to the entries themselves, so what a caller changes lands
 * in the document. They read entries without a null test, which is why Complete has to run on a
 * loaded document before they are used.
 */
#include "game/level/statistics/StatisticsData.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace VorurazIvoz::Statistics
{

void VehicleStats::Describe(engine::TypeBuilder<VehicleStats>& type)
{
    type.Property("VehicleType", &VehicleStats::VehicleType)
        .Property("Distance", &VehicleStats::Distance)
        .Property("DistanceReverse", &VehicleStats::DistanceReverse)
        .Property("DistanceClean", &VehicleStats::DistanceClean);
}

void LevelStatTotals::Describe(engine::TypeBuilder<LevelStatTotals>& type)
{
    type.Property("LevelName", &LevelStatTotals::LevelName)
        .Property("GameDifficulty", &LevelStatTotals::GameDifficulty)
        .Property("VehicleType", &LevelStatTotals::VehicleType)
        .Property("FailsCount", &LevelStatTotals::FailsCount)
        .Property("StarCount0Runs", &LevelStatTotals::StarCount0Runs)
        .Property("StarCount1Runs", &LevelStatTotals::StarCount1Runs)
        .Property("StarCount2Runs", &LevelStatTotals::StarCount2Runs)
        .Property("StarCount3Runs", &LevelStatTotals::StarCount3Runs);
}

void GameStatTotals::Describe(engine::TypeBuilder<GameStatTotals>& type)
{
    // The star, level and score totals are not named here, so in a newly made object they begin at
    // their zero defaults.
    type.Property("Collisions", &GameStatTotals::Collisions)
        .Property("GamesFinished", &GameStatTotals::GamesFinished);
}

void LevelHistoryData::Describe(engine::TypeBuilder<LevelHistoryData>& type)
{
    type.Property("PlayedFirstTime", &LevelHistoryData::PlayedFirstTime)
        .Property("WasHighscore", &LevelHistoryData::WasHighscore)
        .Property("StarCount", &LevelHistoryData::StarCount)
        .Property("Score", &LevelHistoryData::Score)
        .Property("LevelName", &LevelHistoryData::LevelName)
        .Property("GameDifficulty", &LevelHistoryData::GameDifficulty)
        .Property("Vehicle", &LevelHistoryData::Vehicle);
}

void StatisticsData::Describe(engine::TypeBuilder<StatisticsData>& type)
{
    type.Property("VehicleStats", &StatisticsData::VehicleStats)
        .Property("GameStatTotal", &StatisticsData::GameStatTotal)
        .Property("LevelsStats", &StatisticsData::LevelsStats)
        .Property("LevelHistory", &StatisticsData::LevelHistory);
}

void StatisticsData::AddScoreToHistory(std::shared_ptr<LevelHistoryData> row)
{
    LevelHistory.push_back(std::move(row));
    // Keeps the newest maxHistoryCount rows, which stand at the back. With 51 rows, end minus 50
    // is the second row, so just the first is erased; a longer history is cut down in one go.
    if (LevelHistory.size() > maxHistoryCount)
    {
        LevelHistory.erase(LevelHistory.begin(), LevelHistory.end() - maxHistoryCount);
    }
}

std::shared_ptr<LevelHistoryData> StatisticsData::GetLastScore() const
{
    return LevelHistory.empty() ? nullptr : LevelHistory.back();
}

std::shared_ptr<LevelHistoryData> StatisticsData::GetSecondLastScore(VehicleType vehicle) const
{
    // Needed before the search below, since stepping past rbegin of an empty vector is undefined.
    if (LevelHistory.empty())
    {
        return nullptr;
    }
    // Walks from newest to oldest and skips the last run. With a single row the search starts at
    // rend and the result is null.
    const auto found = std::find_if(std::next(LevelHistory.rbegin()), LevelHistory.rend(),
                                    [vehicle](const auto& row) { return row->Vehicle == vehicle; });
    return found == LevelHistory.rend() ? nullptr : *found;
}

std::shared_ptr<VehicleStats> StatisticsData::StatsOf(::VehicleType vehicle)
{
    for (const auto& stats : VehicleStats)
    {
        if (stats->VehicleType == vehicle)
        {
            return stats;
        }
    }
    // The qualified name is required: inside this struct, plain VehicleStats means the vector
    // member, not the type.
    const auto added = std::make_shared<Statistics::VehicleStats>();
    added->VehicleType = vehicle;
    VehicleStats.push_back(added);
    return added;
}

// Level name, difficulty and vehicle together form the key, so the same level driven with two
// vehicles has two entries. A new entry starts with all its counts at zero.
std::shared_ptr<LevelStatTotals> StatisticsData::StatsOf(const std::string& levelName,
                                                         GameDifficulty difficulty,
                                                         VehicleType vehicle)
{
    for (const auto& stats : LevelsStats)
    {
        if (stats->LevelName == levelName && stats->GameDifficulty == difficulty &&
            stats->VehicleType == vehicle)
        {
            return stats;
        }
    }
    const auto added = std::make_shared<LevelStatTotals>();
    added->LevelName = levelName;
    added->GameDifficulty = difficulty;
    added->VehicleType = vehicle;
    LevelsStats.push_back(added);
    return added;
}

void StatisticsData::Complete()
{
    // HandleLevelFinished dereferences the totals unchecked, so they have to exist from here on.
    if (GameStatTotal == nullptr)
    {
        GameStatTotal = std::make_shared<GameStatTotals>();
    }
    std::erase(VehicleStats, nullptr);
    std::erase(LevelsStats, nullptr);
    std::erase(LevelHistory, nullptr);
}

} // namespace VorurazIvoz::Statistics
