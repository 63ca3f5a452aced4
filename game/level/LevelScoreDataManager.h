#pragma once

#include "engine/core/Event.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/LevelScoreData.h"
#include "game/saving/DocsDataManager.h"

#include <map>
#include <string>
#include <utility>

/// Stores the player's best results, one document for each mode and difficulty, and unlocks levels.
class LevelScoreDataManager final : public DocsDataManager
{
public:
    using LevelScoreData = VorurazIvoz::Scoring::LevelScoreData;
    using ScoresData = VorurazIvoz::Scoring::ScoresData;
    using Records = std::vector<std::shared_ptr<LevelScoreData>>;

    static LevelScoreDataManager& Instance();

    /// The name that it is stored by.
    std::string CreateScoreFilePath(GameMode mode, GameDifficulty difficulty) const;

    /// The stored document, made anew when there is none; the same object each time.
    std::shared_ptr<ScoresData> LoadModeScoresRaw(GameMode mode, GameDifficulty difficulty);

    /// One record for each level. They are the stored ones: change them, and save the list.
    Records LoadModeScores(GameMode mode, GameDifficulty difficulty, VehicleType vehicle);
    void SaveModeScores(const Records& records, GameMode mode, GameDifficulty difficulty,
                        VehicleType vehicle);
    void SaveModeScores(const ScoresData& scores, GameMode mode, GameDifficulty difficulty);

    void UnlockLevel(GameMode mode, GameDifficulty difficulty, VehicleType vehicle, int levelIndex);
    void UnlockAllLevels();

    /// Opens the levels of a bought vehicle's chapter.
    void UnlockLevelsWithVehicleType(VehicleType vehicle);

    void ClearScoresCache();

    /// The store that follows the player has loaded: of its results and the device's, the better
    /// ones stay.
    void MeetTravellingScores();

    engine::Event<> ScoreReloadHandler;
    engine::Event<GameMode, GameDifficulty, VehicleType, int> LevelUnlocked;
    engine::Event<> AllLevelsUnlocked;

private:
    std::shared_ptr<ScoresData> InitModeScoreData(GameMode mode, GameDifficulty difficulty);
    void MatchScoresWithLevelCount(ScoresData& scores, GameMode mode, GameDifficulty difficulty);

    std::string scorePath = "Scores/";
    std::map<std::pair<GameMode, GameDifficulty>, std::shared_ptr<ScoresData>> scoresCache;
};

namespace VorurazIvoz::Scoring
{

/// How the records of a level's vehicles are told apart: all vehicles share the first one.
struct ScoreRules
{
    static LevelScoreDataManager::Records ExtractScores(const ScoresData& scores);
    static void ApplyScores(VehicleType vehicle, const LevelScoreDataManager::Records& records,
                            ScoresData& scores);

    /// All vehicles, in order.
    static std::vector<VehicleType> GetVehiclesForLevelUnlock();
};

} // namespace VorurazIvoz::Scoring
