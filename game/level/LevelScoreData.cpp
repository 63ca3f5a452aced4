/*
 * Registers the score properties of a level, and the collection of mode scores, with the engine's
 * type description.
 */
#include "game/level/LevelScoreData.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Scoring
{

void LevelScoreData::Describe(engine::TypeBuilder<LevelScoreData>& type)
{
    // The quoted names stand apart from the members, so renaming a member in code leaves its
    // registered name unchanged.
    type.Property("LevelState", &LevelScoreData::LevelState)
        .Property("ScoreBest", &LevelScoreData::ScoreBest)
        .Property("StarCount", &LevelScoreData::StarCount)
        .Property("TimeBest", &LevelScoreData::TimeBest);
}

void ScoresData::Describe(engine::TypeBuilder<ScoresData>& type)
{
    type.Property("ModeScores", &ScoresData::ModeScores);
}

} // namespace VorurazIvoz::Scoring
