/*
 * Checks how a run's time becomes points and stars, and how stored records decide which levels are
 * open. The score tests load a level through LevelScene and set the elapsed time by hand; the
 * record tests use a plain GameScene. Loaded records are cached, so ClearScoresCache() comes
 * before a read that has to show what was stored.
 */
#include "game/level/IScore.h"
#include "game/level/LevelScoreDataManager.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace VorurazIvoz::GameConfiguration;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Scoring::LevelScoreData;
using VorurazIvoz::Scoring::ScoresData;

namespace
{

struct Run
{
    float time; ///< s
    int points;
    int stars;
    float aboveThreshold; ///< share
};

void ExpectScores(LevelScene& scene, std::initializer_list<Run> runs)
{
    for (const Run& run : runs)
    {
        scene.Level().SetElapsedTime(run.time);
        const VorurazIvoz::Scoring::IScore& score = *scene.Level().Score();
        EXPECT_EQ(score.CalculateTimeScore(), run.points) << run.time;
        EXPECT_EQ(score.CalculateStarsCount(), run.stars) << run.time;
        EXPECT_NEAR(score.CalculateStarsLimit(), run.aboveThreshold, 0.0001f) << run.time;
    }
}

LevelScoreDataManager& Scores()
{
    return LevelScoreDataManager::Instance();
}

LevelScoreDataManager::Records Records()
{
    return Scores().LoadModeScores(GameMode::Quarnel, GameDifficulty::Normal,
                                   VehicleType::Six_Wheeler);
}

/// Only the names of level files count here.
GameScene::Files Levels(int count)
{
    GameScene::Files files;
    // The fixed "level0" keeps the names in order for up to ten levels; "level010" would sort
    // before "level02".
    for (int level = 0; level < count; ++level)
    {
        files.emplace("Levels/Quarnel/level0" + std::to_string(level) + ".document", "-");
    }
    return files;
}

std::shared_ptr<LevelScoreData> WithStars(int stars)
{
    auto record = std::make_shared<LevelScoreData>();
    record->StarCount = stars;
    return record;
}

} // namespace

TEST(Score, ComparesTheRunWithTheTarget)
{
    LevelScene scene; // with a target of 60 s
    // The points are 5000 * 60 / time: 48 s gives 300000 / 48 = 6250, and 121 s gives 2479. A time
    // of zero counts as 0.1 s, hence 3000000 points and a share of 60 / 0.1 - 1 = 599. Twice the
    // target still earns two stars.
    ExpectScores(scene, {{60.0f, 5000, 3, 0.0f},
                         {48.0f, 6250, 3, 0.25f},
                         {120.0f, 2500, 2, 0.0f},
                         {121.0f, 2479, 1, 1.0f},
                         {0.0f, 3000000, 3, 599.0f}});

    scene.Level().SetElapsedTime(50.0f);
    scene.Level().ApplyTimePenalty(10.0f);
    scene.Level().PlayEndGameAnimation(GameResult::Finished);
    EXPECT_EQ(scene.Level().Score()->finalScore, 5000);
    EXPECT_EQ(scene.Level().Score()->ScoredTime, 60.0f);
}

TEST(Score, ComparesACountdownWithTheLevelsOwnLimit)
{
    LevelFile level = LevelScene::Drive("level01");
    level.Settings().LevelParameters.Set(LevelSettingsParameters::DefaultTimeLimit, 30.0f);
    LevelScene scene("", {{"Levels/Quarnel/level01.document", level}});
    scene.Config().ScoringMode = ScoringMode::ReversedTime;
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    // Now the level's own 30 s is the measure: 5000 * 30 / 61 = 2459. Zero gives no points here,
    // but still three stars.
    ExpectScores(scene, {{0.0f, 0, 3, 1.0f},
                         {30.0f, 5000, 3, 0.0f},
                         {60.0f, 2500, 2, 0.0f},
                         {61.0f, 2459, 1, 1.0f}});
}

TEST(LevelScores, OpenAsManyLevelsAsTheModeSays)
{
    const GameScene scene("", Levels(3));
    EXPECT_EQ(Records().at(0)->LevelState, LevelState::Unlocked);
    EXPECT_EQ(Records().at(1)->LevelState, LevelState::Locked);

    auto mode = std::make_shared<GameModeConfig>();
    // An interval of 5 exceeds the three levels, so even the last one is open. The Kids records
    // have not been read before in this test, unlike the Normal ones.
    mode->CustomViewParameters.Set(SimpleConfigurationParameters::LevelUnlockInterval, 5);
    GameConfigDataManager::Instance().Config().ModeConfigs.Set(GameMode::Quarnel, mode);
    const auto kids =
        Scores().LoadModeScores(GameMode::Quarnel, GameDifficulty::Kids, VehicleType::Six_Wheeler);
    EXPECT_EQ(kids.at(2)->LevelState, LevelState::Unlocked);
}

TEST(LevelScores, OpenANewLevelForVehiclesThatWonTheLastOne)
{
    const GameScene scene("", Levels(4));
    ScoresData old;
    // The stored scores know two levels, while four files exist. Loading fills the list up to
    // four, and the level after the last stored one opens for RIB, which has stars there, but not
    // for Quad with 0.
    old.ModeScores.resize(2);
    old.ModeScores[1].Set(VehicleType::Quad, WithStars(0));
    old.ModeScores[1].Set(VehicleType::RIB, WithStars(2));
    Scores().SaveModeScores(old, GameMode::Quarnel, GameDifficulty::Normal);
    Scores().ClearScoresCache();

    const auto document = Scores().LoadModeScoresRaw(GameMode::Quarnel, GameDifficulty::Normal);
    ASSERT_EQ(document->ModeScores.size(), 4u);
    ASSERT_EQ(document->ModeScores[2].Size(), 1u);
    EXPECT_EQ(document->ModeScores[2].At(VehicleType::RIB)->LevelState, LevelState::Unlocked);
    EXPECT_TRUE(document->ModeScores[3].IsEmpty());
}

TEST(LevelScores, StartAnewWhereTheStoredOnesAreDamaged)
{
    GameScene scene("", Levels(2));
    scene.world.Outside().preferences->SetText("Scores/Quarnel_Normal", "no document");
    EXPECT_EQ(Records().size(), 2u);
}

TEST(LevelScores, KeepGoldWhenLevelsAreUnlocked)
{
    const GameScene scene("", Levels(3));
    // This changes the cached record itself. The unlocking below stores it too, as the gold is
    // still there after the cache is cleared.
    Records().at(0)->LevelState = LevelState::Gold;
    const auto unlock = [](int level) {
        Scores().UnlockLevel(GameMode::Quarnel, GameDifficulty::Normal, VehicleType::RIB, level);
    };
    // With three levels the indices run from 0 to 2; the ones just outside are ignored.
    unlock(-1);
    unlock(3);
    EXPECT_EQ(Records().at(1)->LevelState, LevelState::Locked);
    unlock(0);
    // The unlocking names RIB, yet the level is then open for the Six_Wheeler that Records() asks
    // for.
    unlock(1);
    Scores().ClearScoresCache();
    EXPECT_EQ(Records().at(1)->LevelState, LevelState::Unlocked);
    EXPECT_EQ(Records().at(2)->LevelState, LevelState::Locked);
    Scores().UnlockAllLevels();
    EXPECT_EQ(Records().at(0)->LevelState, LevelState::Gold);
    EXPECT_EQ(Records().at(2)->LevelState, LevelState::Unlocked);
}
