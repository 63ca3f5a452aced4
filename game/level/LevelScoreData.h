#pragma once

#include "engine/core/Dictionary.h"
#include "game/level/LevelState.h"
#include "game/level/VehicleType.h"

#include <memory>
#include <vector>

namespace VorurazIvoz::Scoring
{

/// The best that the player has reached in one level.
struct LevelScoreData
{
    static constexpr int maxStars = 3;

    ::LevelState LevelState = ::LevelState::Locked;
    int ScoreBest = 0; ///< 0: never scored
    int StarCount = 0;
    float TimeBest = 0.0f; ///< s; 0: never finished

    static void Describe(engine::TypeBuilder<LevelScoreData>& type);
};

/// All results of a mode and difficulty: for each level, by vehicle.
struct ScoresData
{
    using LevelScores = engine::Dictionary<VehicleType, std::shared_ptr<LevelScoreData>>;

    std::vector<LevelScores> ModeScores;

    static void Describe(engine::TypeBuilder<ScoresData>& type);
};

} // namespace VorurazIvoz::Scoring
