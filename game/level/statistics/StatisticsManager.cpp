/*
 * Loads the statistics document when a level has loaded, and at the end of a run works the result
 * into it and saves it. HandleLevelFinished drives the work: it copies the meter's counts, selects
 * the entries for the vehicle and level, then lets AddFinishedRun and AddTotals add to them. Those
 * two rely on the collision count and currentCarStats being set beforehand. A history row is
 * written for failed runs as well.
 */
#include "game/level/statistics/StatisticsManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/level/Obstacle.h"
#include "game/level/statistics/VehicleStatsMeter.h"

namespace VorurazIvoz::Statistics
{

using Gameplay::GameManager;

namespace
{

const Settings::LevelSettings& Selected()
{
    return GameSettings::Instance().levelSettings;
}

} // namespace

StatisticsManager& StatisticsManager::Instance()
{
    return engine::OnePerWorld([] { return new StatisticsManager; });
}

void StatisticsManager::Init()
{
    // The guard keeps InitGameManager from being added to InstanceInit twice.
    if (!isInitialised)
    {
        isInitialised = true;
        GameManager::InstanceInit.Add(this, &StatisticsManager::InitGameManager);
        InitGameManager();
    }
}

void StatisticsManager::InitGameManager()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // This can run more than once for the same level, from Init and from InstanceInit.
        // Removing first leaves one subscription of each kind, so a finished run is not counted
        // twice.
        level->LevelLoaded.Remove(this, &StatisticsManager::LoadStatistics);
        level->GameFinished.Remove(this, &StatisticsManager::HandleLevelFinished);
        level->LevelLoaded.Add(this, &StatisticsManager::LoadStatistics);
        level->GameFinished.Add(this, &StatisticsManager::HandleLevelFinished);
    }
}

void StatisticsManager::RegisterCarMeter(Statistics::VehicleStatsMeter& meter)
{
    vehicleStatMeter = &meter;
}

void StatisticsManager::LoadStatistics()
{
    // The document is replaced as a whole, so a reference obtained from Stats() should not be kept
    // across a load.
    statistics = LoadData<StatisticsData>(documentKey);
    if (statistics == nullptr)
    {
        statistics = std::make_shared<StatisticsData>();
    }
    statistics->Complete();
}

void StatisticsManager::SaveStatistics()
{
    SaveData(documentKey, *statistics);
}

void StatisticsManager::HandleCarStatMeterObstacleCollision(const engine::Collision& collision)
{
    // A provisional count for the time of the run; HandleLevelFinished overwrites it with the
    // meter's own CollisionCount.
    ++statistics->GameStatTotal->Collisions;
    if (collision.object != nullptr)
    {
        if (const engine::Ref<Obstacle> obstacle = collision.object->GetComponent<Obstacle>())
        {
            CollisionRegistered(*obstacle);
        }
    }
}

void StatisticsManager::HandleLevelFinished()
{
    const GameManager& level = *GameManager::Instance();
    const Settings::LevelSettings& selected = Selected();
    GameStatTotals& totals = *statistics->GameStatTotal;
    // Has to be set before AddFinishedRun, which takes zero collisions as the sign of a clean run.
    totals.Collisions = vehicleStatMeter != nullptr ? vehicleStatMeter->CollisionCount : 0;
    statistics->maxConsecutiveHits =
        vehicleStatMeter != nullptr ? vehicleStatMeter->maxConsecutiveHits : 0;
    statistics->currentCarStats = statistics->StatsOf(selected.VehicleType());

    // Copied before StatsOf can append an entry, so a level played for the first time is not in
    // this list. The copy shares its entries with the document; only the list itself is separate.
    const std::vector<std::shared_ptr<LevelStatTotals>> playedBefore = statistics->LevelsStats;
    const std::shared_ptr<LevelStatTotals> current = statistics->StatsOf(
        selected.LevelName(), selected.GameDifficulty(), selected.VehicleType());
    statistics->currentLevelStats = current;
    const Scoring::IScore& score = *level.Score();
    // A failed run adds to FailsCount alone: no distance is credited and no totals are worked out.
    if (level.GameResult() == Gameplay::GameResult::Failed)
    {
        ++current->FailsCount;
    }
    else
    {
        AddFinishedRun(*current);
        if (selected.GameDifficulty() == GameDifficulty::Normal)
        {
            AddTotals(playedBefore);
        }
    }

    const auto row = std::make_shared<LevelHistoryData>();
    row->PlayedFirstTime = score.isFirst;
    row->WasHighscore = score.isHighscore;
    row->StarCount = score.StarCount;
    row->Score = score.finalScore;
    row->LevelName = selected.LevelName();
    row->GameDifficulty = selected.GameDifficulty();
    row->Vehicle = selected.VehicleType();
    // The row goes in before the event, so listeners already get this run from GetLastScore.
    // Saving comes last, so anything they change in the document is stored with it.
    statistics->AddScoreToHistory(row);
    LevelStatsRegistered();
    SaveStatistics();
}

void StatisticsManager::AddFinishedRun(LevelStatTotals& level)
{
    GameStatTotals& totals = *statistics->GameStatTotal;
    if (vehicleStatMeter != nullptr && totals.Collisions == 0)
    {
        // Both directions count together: 300 m forwards and 40 m in reverse add 340 m.
        statistics->currentCarStats->DistanceClean +=
            vehicleStatMeter->Distance() + vehicleStatMeter->DistanceReverse();
    }
    switch (GameManager::Instance()->Score()->StarCount)
    {
    case 0:
        ++level.StarCount0Runs;
        break;
    case 1:
        ++level.StarCount1Runs;
        break;
    case 2:
        ++level.StarCount2Runs;
        break;
    // Takes three stars, and any other value that is not 0, 1 or 2.
    default:
        ++level.StarCount3Runs;
        break;
    }
    // Runs after the switch, so the run just counted is part of the sums when it was driven on
    // Normal.
    for (const auto& other : statistics->LevelsStats)
    {
        if (other->VehicleType == level.VehicleType &&
            other->GameDifficulty == GameDifficulty::Normal)
        {
            totals.runs3Stars += other->StarCount3Runs;
            totals.runs2Stars += other->StarCount2Runs;
        }
    }
    // AddTotals counts these two up from the stored scores, so they have to start from zero.
    totals.levels3Stars = 0;
    totals.starCount = 0;
}

void StatisticsManager::AddTotals(const std::vector<std::shared_ptr<LevelStatTotals>>& playedBefore)
{
    GameStatTotals& totals = *statistics->GameStatTotal;
    if (vehicleStatMeter != nullptr)
    {
        statistics->currentCarStats->Distance += vehicleStatMeter->Distance();
        statistics->currentCarStats->DistanceReverse += vehicleStatMeter->DistanceReverse();
    }
    for (const auto& record : GameManager::Instance()->CurrentModeScoreData())
    {
        totals.totalModeScore += record->ScoreBest;
    }
    // Goes through the values registered for GameMode, so a mode added there is included without a
    // change here.
    for (const engine::EnumerationValue& mode : engine::TypeOf<GameMode>().values)
    {
        const auto scores = LevelScoreDataManager::Instance().LoadModeScoresRaw(
            static_cast<GameMode>(mode.number), GameDifficulty::Normal);
        // Records with 3, 1 and 0 stars add 2 to levelsMin1Stars, 1 to levels3Stars and 4 to
        // starCount.
        for (const auto& record : Scoring::ScoreRules::ExtractScores(*scores))
        {
            totals.levelsMin1Stars += record->StarCount > 0 ? 1 : 0;
            totals.levels3Stars += record->StarCount == 3 ? 1 : 0;
            totals.starCount += record->StarCount;
        }
    }
    for (const auto& level : playedBefore)
    {
        const bool isOfVehicle = level->VehicleType == Selected().VehicleType() &&
                                 level->GameDifficulty == GameDifficulty::Normal;
        // A level is golden for the selected vehicle once it has at least one three-star run on
        // Normal; how many such runs makes no difference.
        totals.levelsGolden += isOfVehicle && level->StarCount3Runs > 0 ? 1 : 0;
    }
    // Passed on only after the loop over all modes, when the sum is complete.
    IAP::StoreManager::Instance().SetCurencyStarCount(totals.starCount);
}

} // namespace VorurazIvoz::Statistics
