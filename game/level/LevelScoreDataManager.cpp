/*
 * Keeps the player's results as one document for each mode and difficulty, held in a cache and
 * written back to storage. LoadModeScoresRaw is the way in: it fills the cache from storage or
 * builds a new document, and hands out the shared object, so a change made through one pointer is
 * seen by every holder of it. Unlocking and merging change that object in place, save it and then
 * raise events. ScoreRules turns a document into a flat list with one record for each level and
 * back again, and a list can only be saved while its document is in the cache.
 */
#include "game/level/LevelScoreDataManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/LevelDataManager.h"

using VorurazIvoz::GameConfiguration::GameModeConfig;
using VorurazIvoz::GameConfiguration::SimpleConfigurationParameters;
using VorurazIvoz::Scoring::ScoreRules;

namespace
{

/// Calls something for each mode with each difficulty.
template <class Visitor>
void ForEachDocument(Visitor visitor)
{
    for (const engine::EnumerationValue& mode : engine::TypeOf<GameMode>().values)
    {
        for (const engine::EnumerationValue& difficulty : engine::TypeOf<GameDifficulty>().values)
        {
            visitor(static_cast<GameMode>(mode.number),
                    static_cast<GameDifficulty>(difficulty.number));
        }
    }
}

/// Opens a level for one vehicle. What was reached in it stays.
void Unlock(std::shared_ptr<VorurazIvoz::Scoring::LevelScoreData>& record)
{
    // A null pointer stands for a vehicle without results. The new record starts as Locked, so the
    // test below opens it.
    if (record == nullptr)
    {
        record = std::make_shared<VorurazIvoz::Scoring::LevelScoreData>();
    }
    // Only Locked is raised. Unlocked and Gold stay, so opening a level twice changes nothing.
    if (record->LevelState == LevelState::Locked)
    {
        record->LevelState = LevelState::Unlocked;
    }
}

// Opens a run of consecutive levels, cut off at the end of the list. With 10 levels per chapter,
// chapter 2 covers indices 20 to 29, or 20 to 24 when the list has 25 levels. A chapter past the
// end, or a negative one that turns into a huge index, opens nothing.
void UnlockChapter(VorurazIvoz::Scoring::ScoresData& scores, int chapter, VehicleType vehicle)
{
    const std::size_t first =
        static_cast<std::size_t>(chapter * IAP::IAPStoreData::levelsPerChapter);
    const std::size_t last =
        std::min(first + IAP::IAPStoreData::levelsPerChapter, scores.ModeScores.size());
    for (std::size_t level = first; level < last; ++level)
    {
        auto& records = scores.ModeScores[level];
        // An untouched level gets its first record under this vehicle. In other levels the vehicle
        // is not added, because ScoreRules reads only the first record, and opening the existing
        // ones is enough.
        if (records.IsEmpty())
        {
            Unlock(records[vehicle]);
        }
        for (auto& [driven, record] : records)
        {
            if (record != nullptr)
            {
                Unlock(record);
            }
        }
    }
}

// Merges field by field, so the result can join the score of one run with the time of another. The
// maximum of the states works because LevelState is numbered in rising order from Locked to Gold.
void KeepBest(VorurazIvoz::Scoring::LevelScoreData& record,
              const VorurazIvoz::Scoring::LevelScoreData& other)
{
    record.LevelState = std::max(record.LevelState, other.LevelState);
    record.ScoreBest = std::max(record.ScoreBest, other.ScoreBest);
    record.StarCount = std::max(record.StarCount, other.StarCount);
    // A lower time is better, but 0 means never finished and must not win. Own 0 and other 42 give
    // 42, own 50 and other 42 give 42, own 42 and other 0 stay at 42.
    if (other.TimeBest > 0 && (record.TimeBest <= 0 || other.TimeBest < record.TimeBest))
    {
        record.TimeBest = other.TimeBest;
    }
}

// Merges a whole document into the first one. The list grows to the longer of the two before the
// loop, so each index of the other document is valid in both.
void KeepBest(VorurazIvoz::Scoring::ScoresData& scores,
              const VorurazIvoz::Scoring::ScoresData& other)
{
    scores.ModeScores.resize(std::max(scores.ModeScores.size(), other.ModeScores.size()));
    for (std::size_t level = 0; level < other.ModeScores.size(); ++level)
    {
        for (const auto& [vehicle, record] : other.ModeScores[level])
        {
            if (record != nullptr)
            {
                std::shared_ptr<VorurazIvoz::Scoring::LevelScoreData>& own =
                    scores.ModeScores[level][vehicle];
                if (own == nullptr)
                {
                    // The merge starts from a fresh record instead of taking over the pointer, so
                    // the two documents never share one.
                    own = std::make_shared<VorurazIvoz::Scoring::LevelScoreData>();
                }
                KeepBest(*own, *record);
            }
        }
    }
}

} // namespace

LevelScoreDataManager& LevelScoreDataManager::Instance()
{
    return engine::OnePerWorld([] { return new LevelScoreDataManager; });
}

// Mode Sandbox with difficulty Kids gives "Scores/Sandbox_Kids" if the values are registered under
// those names. Results are found again only by this text, so a changed prefix or name leaves
// earlier documents unread.
std::string LevelScoreDataManager::CreateScoreFilePath(GameMode mode,
                                                       GameDifficulty difficulty) const
{
    return scorePath + engine::NameOf(mode) + "_" + engine::NameOf(difficulty);
}

std::shared_ptr<LevelScoreDataManager::ScoresData> LevelScoreDataManager::LoadModeScoresRaw(
    GameMode mode, GameDifficulty difficulty)
{
    // The reference points into the map, so what is assigned below is cached at once. It stays
    // valid when other entries are added, as std::map does not move its elements.
    std::shared_ptr<ScoresData>& cached = scoresCache[{mode, difficulty}];
    if (cached == nullptr)
    {
        cached = LoadData<ScoresData>(CreateScoreFilePath(mode, difficulty));
        // A document without levels counts as missing. MatchScoresWithLevelCount relies on this,
        // since it reads the last stored level.
        if (cached != nullptr && !cached->ModeScores.empty())
        {
            MatchScoresWithLevelCount(*cached, mode, difficulty);
        }
        else
        {
            cached = InitModeScoreData(mode, difficulty);
        }
    }
    return cached;
}

// Builds a document sized to the mode's level list, opens the first levels for every vehicle and
// saves it. The caller puts it into the cache.
std::shared_ptr<LevelScoreDataManager::ScoresData> LevelScoreDataManager::InitModeScoreData(
    GameMode mode, GameDifficulty difficulty)
{
    auto scores = std::make_shared<ScoresData>();
    scores->ModeScores.resize(LevelDataManager::Instance().GetLevelList(mode, false).size());

    const std::optional<engine::Value> interval =
        GameConfigDataManager::Instance().Config().TryGetCustomParameter(
            mode, SimpleConfigurationParameters::LevelUnlockInterval);
    // At least one level opens, whatever the configuration says, and never more than exist. An
    // interval of 3 opens indices 0, 1 and 2, and an interval of 0 still opens index 0.
    const int open = std::max(1, interval.value_or(engine::Value()).Or(1));
    const std::size_t openLevels =
        std::min(static_cast<std::size_t>(open), scores->ModeScores.size());
    for (const VehicleType vehicle : ScoreRules::GetVehiclesForLevelUnlock())
    {
        for (std::size_t level = 0; level < openLevels; ++level)
        {
            Unlock(scores->ModeScores[level][vehicle]);
        }
    }
    SaveModeScores(*scores, mode, difficulty);
    return scores;
}

// Extends a stored document when the mode has gained levels, and never shortens one. With 10
// stored and 12 present, index 10 opens for each vehicle that has a star at index 9, while index
// 11 is left without records.
void LevelScoreDataManager::MatchScoresWithLevelCount(ScoresData& scores, GameMode mode,
                                                      GameDifficulty difficulty)
{
    // Taken before the resize, because afterwards the old size, which marks the first new level,
    // would be lost.
    const std::size_t stored = scores.ModeScores.size();
    const std::size_t levels = LevelDataManager::Instance().GetLevelList(mode, false).size();
    if (stored >= levels)
    {
        return;
    }
    // The first new level opens for every vehicle that has won the last one.
    scores.ModeScores.resize(levels);
    for (const auto& [vehicle, record] : scores.ModeScores[stored - 1])
    {
        if (record != nullptr && record->StarCount > 0)
        {
            Unlock(scores.ModeScores[stored][vehicle]);
        }
    }
    SaveModeScores(scores, mode, difficulty);
}

// The vehicle has no influence on the result, as all vehicles share the first record of a level.
LevelScoreDataManager::Records LevelScoreDataManager::LoadModeScores(GameMode mode,
                                                                     GameDifficulty difficulty,
                                                                     VehicleType)
{
    return ScoreRules::ExtractScores(*LoadModeScoresRaw(mode, difficulty));
}

// Needs an earlier load of the same mode and difficulty. After ClearScoresCache nothing is written
// until the document has been loaded again.
void LevelScoreDataManager::SaveModeScores(const Records& records, GameMode mode,
                                           GameDifficulty difficulty, VehicleType vehicle)
{
    const auto cached = scoresCache.find({mode, difficulty});
    if (cached == scoresCache.end())
    {
        engine::LogInfo("<<<<>>>> NOT FOUND IN CACHE");
        return;
    }
    // The cached document takes over the records first, so that memory and storage hold the same
    // results.
    ScoreRules::ApplyScores(vehicle, records, *cached->second);
    SaveModeScores(*cached->second, mode, difficulty);
}

// Writes only. The cache is not touched, so callers pass the cached object or put theirs into the
// cache themselves.
void LevelScoreDataManager::SaveModeScores(const ScoresData& scores, GameMode mode,
                                           GameDifficulty difficulty)
{
    SaveData(CreateScoreFilePath(mode, difficulty), scores);
}

void LevelScoreDataManager::UnlockLevel(GameMode mode, GameDifficulty difficulty,
                                        VehicleType vehicle, int levelIndex)
{
    const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(mode, difficulty);
    if (levelIndex >= 0 && levelIndex < static_cast<int>(scores->ModeScores.size()))
    {
        ScoresData::LevelScores& level = scores->ModeScores[static_cast<std::size_t>(levelIndex)];
        // Each vehicle gets an open record of its own, although the event below names just the one
        // that was passed in.
        for (const VehicleType each : ScoreRules::GetVehiclesForLevelUnlock())
        {
            Unlock(level[each]);
        }
        SaveModeScores(*scores, mode, difficulty);
        LevelUnlocked(mode, difficulty, vehicle, levelIndex);
    }
    engine::LogError("try to unlock level " + engine::ToText(levelIndex));
}

void LevelScoreDataManager::UnlockAllLevels()
{
    ForEachDocument([this](GameMode mode, GameDifficulty difficulty) {
        const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(mode, difficulty);
        for (ScoresData::LevelScores& level : scores->ModeScores)
        {
            for (const VehicleType vehicle : ScoreRules::GetVehiclesForLevelUnlock())
            {
                Unlock(level[vehicle]);
            }
        }
        SaveModeScores(*scores, mode, difficulty);
    });
    // Raised once, after all documents are saved, and not for each level.
    AllLevelsUnlocked();
}

void LevelScoreDataManager::UnlockLevelsWithVehicleType(VehicleType vehicle)
{
    // The index of the vehicle serves as the number of the chapter that it opens.
    const int chapter = IAP::IAPStoreData::GetVehicleIndex(vehicle);
    ForEachDocument([&](GameMode mode, GameDifficulty difficulty) {
        const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(mode, difficulty);
        const std::shared_ptr<GameModeConfig> config =
            GameConfigDataManager::Instance().Config().FindMode(mode);
        // Sandbox and modes without configured levels have no chapters to open. Their documents
        // are still loaded and saved.
        if (mode != GameMode::Sandbox && config != nullptr && !config->LevelsConfig.IsEmpty())
        {
            UnlockChapter(*scores, chapter, vehicle);
        }
        SaveModeScores(*scores, mode, difficulty);
    });
    AllLevelsUnlocked();
}

void LevelScoreDataManager::MeetTravellingScores()
{
    ForEachDocument([this](GameMode mode, GameDifficulty difficulty) {
        // Read before LoadModeScoresRaw, which may itself save a new document under the same name.
        const std::shared_ptr<ScoresData> travelling =
            LoadTravellingData<ScoresData>(CreateScoreFilePath(mode, difficulty));
        const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(mode, difficulty);
        if (travelling != nullptr)
        {
            // Merged into the cached object, so records that were handed out earlier show the
            // better results too.
            KeepBest(*scores, *travelling);
        }
        SaveModeScores(*scores, mode, difficulty);
    });
    ScoreReloadHandler();
}

// Documents that are still held elsewhere live on, but the next load makes new objects, and
// changes to the old ones no longer reach the cache. Listeners of the event should load again.
void LevelScoreDataManager::ClearScoresCache()
{
    scoresCache.clear();
    ScoreReloadHandler();
}

namespace VorurazIvoz::Scoring
{

// Entry n of the list belongs to level n, so a level without records still needs one. It gets a
// new Locked record, which is not part of the document until ApplyScores puts it there.
LevelScoreDataManager::Records ScoreRules::ExtractScores(const ScoresData& scores)
{
    LevelScoreDataManager::Records records;
    for (const ScoresData::LevelScores& level : scores.ModeScores)
    {
        const std::shared_ptr<LevelScoreData> first =
            level.IsEmpty() ? nullptr : level.begin()->second;
        records.push_back(first != nullptr ? first : std::make_shared<LevelScoreData>());
    }
    return records;
}

// The counterpart of ExtractScores. A record goes back under the key that it came from, the
// level's first one, and the given vehicle becomes the key only where the level was empty. Entries
// beyond the shorter of the two lists are ignored.
void ScoreRules::ApplyScores(VehicleType vehicle, const LevelScoreDataManager::Records& records,
                             ScoresData& scores)
{
    for (std::size_t index = 0; index < std::min(records.size(), scores.ModeScores.size()); ++index)
    {
        ScoresData::LevelScores& level = scores.ModeScores[index];
        level.Set(level.IsEmpty() ? vehicle : level.begin()->first, records[index]);
    }
}

// Takes the vehicles from the type's description, so a new one is included here as soon as it is
// registered there.
std::vector<VehicleType> ScoreRules::GetVehiclesForLevelUnlock()
{
    std::vector<VehicleType> vehicles;
    for (const engine::EnumerationValue& value : engine::TypeOf<VehicleType>().values)
    {
        vehicles.push_back(static_cast<VehicleType>(value.number));
    }
    return vehicles;
}

} // namespace VorurazIvoz::Scoring
