#pragma once

#include "engine/core/Event.h"
#include "game/level/statistics/StatisticsData.h"
#include "game/saving/DocsDataManager.h"

namespace engine
{
struct Collision;
}
class Obstacle;

namespace VorurazIvoz::Statistics
{

class VehicleStatsMeter;

/// Keeps the player's statistics: reads them when a level has loaded, and stores them with the run
/// that has just ended.
class StatisticsManager final : public engine::Referable, public DocsDataManager
{
public:
    static StatisticsManager& Instance();

    /// Once at start-up; further calls change nothing.
    void Init();

    /// The vehicle of the present run says who measures it.
    void RegisterCarMeter(Statistics::VehicleStatsMeter& meter);
    engine::Ref<Statistics::VehicleStatsMeter> VehicleStatsMeter() const
    {
        return vehicleStatMeter;
    }

    StatisticsData& Stats() const { return *statistics; }
    void LoadStatistics();
    void SaveStatistics();

    /// Counts a collision at once, for those who want to know before the level ends.
    void HandleCarStatMeterObstacleCollision(const engine::Collision& collision);

    engine::Event<Obstacle&> CollisionRegistered; ///< with an obstacle of the level
    engine::Event<> LevelStatsRegistered;         ///< a run was added, and is about to be stored

private:
    void InitGameManager();
    void HandleLevelFinished();
    void AddFinishedRun(LevelStatTotals& level);
    void AddTotals(const std::vector<std::shared_ptr<LevelStatTotals>>& playedBefore);

    static constexpr const char* documentKey = "Statistics/statistics";

    bool isInitialised = false;
    engine::Ref<Statistics::VehicleStatsMeter> vehicleStatMeter; ///< null without a vehicle
    std::shared_ptr<StatisticsData> statistics = std::make_shared<StatisticsData>();
};

} // namespace VorurazIvoz::Statistics
