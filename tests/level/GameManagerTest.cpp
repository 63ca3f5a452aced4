/*
 * Drives a GameManager through whole runs: loading, waiting for the player, playing, the end
 * animation and the end screen. LevelScene supplies the level files and moves time on by steps,
 * and loading takes a number of them, so a test that loads or restarts has to step before it can
 * start the game. Journal records events and state changes in one list, which makes their order
 * visible. The other tests look at the clock, time limits, pauses, scores and the choice of the
 * next level.
 */
#include "game/level/GameManager.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/controls/PlayerInput.h"
#include "game/level/IScore.h"
#include "game/level/LevelScoreDataManager.h"
#include "tests/level/LevelScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;
using namespace VorurazIvoz::GameConfiguration;

namespace
{

/// Writes down what a level manager tells.
class Journal final : public engine::Referable
{
public:
    // Hears what happens from here on, so a test creates it after the part it does not want to
    // see, such as the first loading.
    explicit Journal(GameManager& level)
    {
        level.LevelDataReloaded.Add(this, &Journal::Reloaded);
        level.LevelPreload.Add(this, &Journal::Preload);
        level.VehicleLoaded.Add(this, &Journal::VehicleLoaded);
        level.LevelLoaded.Add(this, &Journal::LevelLoaded);
        level.GameStarted.Add(this, &Journal::Started);
        level.GameRestart.Add(this, &Journal::Restart);
        level.EndGameAnimationStarted.Add(this, &Journal::EndStarted);
        level.GameFinished.Add(this, &Journal::Finished);
        level.GameStateChanged.Add(this, &Journal::StateChanged);
    }

    std::vector<std::string> entries;

private:
    void Reloaded() { entries.push_back("LevelDataReloaded"); }
    void Preload() { entries.push_back("LevelPreload"); }
    void VehicleLoaded() { entries.push_back("VehicleLoaded"); }
    void LevelLoaded() { entries.push_back("LevelLoaded"); }
    void Started() { entries.push_back("GameStarted"); }
    void Restart() { entries.push_back("GameRestart"); }
    void EndStarted() { entries.push_back("EndGameAnimationStarted"); }
    void Finished() { entries.push_back("GameFinished"); }
    // States go into the same list as the events, under their enum names, so a test can tell
    // whether a state was set before or after the event that belongs to it.
    void StateChanged(GameState state) { entries.push_back(engine::NameOf(state)); }
};

} // namespace

TEST(GameManager, TellsEachStepFromARestartToTheEndScreen)
{
    LevelScene scene;
    ASSERT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
    const Journal journal(scene.Level());

    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    scene.Level().StartGame();
    scene.DriveIntoFinish();
    ASSERT_TRUE(scene.PlayUntil(GameState::EndGameScreen));
    // The order is a promise to listeners: by the time LevelLoaded, GameStarted,
    // EndGameAnimationStarted or GameFinished is told, the state has already changed. GameRestart
    // and LevelDataReloaded come before their states.
    EXPECT_THAT(journal.entries,
                testing::ElementsAre("GameRestart", "RestartingLevel", "LevelDataReloaded",
                                     "LoadingLevel", "LevelPreload", "VehicleLoaded",
                                     "WaitingForPlayer", "LevelLoaded", "Playing", "GameStarted",
                                     "EndGameAnimation", "EndGameAnimationStarted", "EndGameScreen",
                                     "GameFinished"));
}

TEST(GameManager, BeginsOnceWithTheFirstThrottleAfterARestart)
{
    LevelScene scene;
    scene.Step(20);
    EXPECT_FALSE(scene.Level().IsGameStarted());
    scene.Level().RestartLevel();
    const Journal journal(scene.Level());

    PlayerInput::Instance().UseRemote = true;
    // The throttle stays down through loading and beyond. It must not start a level that is still
    // loading, and afterwards it must start it once, not again in each frame.
    PlayerInput::Instance().remoteThrottle = 1.0f;
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::LoadingLevel) << "nothing to drive yet";
    scene.Step(40);
    EXPECT_EQ(std::count(journal.entries.begin(), journal.entries.end(), "GameStarted"), 1);
}

TEST(GameManager, RefusesToLoadOrRestartWhileALevelIsLoading)
{
    LevelScene scene;
    scene.Level().RestartLevel();
    // Created after the first restart, so an entry could come from nothing but the two refused
    // calls.
    const Journal journal(scene.Level());
    scene.Level().RestartLevel();
    scene.Level().LoadLevel(false);
    EXPECT_THAT(journal.entries, testing::IsEmpty());
    EXPECT_TRUE(
        scene.log.Has(engine::LogKind::Warning,
                      "Loading of level already in progress. Wait for it to finish to load again"));
    EXPECT_TRUE(scene.PlayUntil(GameState::WaitingForPlayer));
}

TEST(GameManager, CountsTheTimeOfALevelThatFollowsInTheSamePlace)
{
    LevelScene scene("", {{"Levels/Quarnel/level02.document", LevelScene::Drive("level02")}});
    scene.Level().StartGame();
    scene.Step(50);
    scene.DriveIntoFinish();
    const float time = scene.Level().ElapsedTime();
    // The 50 steps make 1 s, and reaching the finish takes a few frames more.
    EXPECT_NEAR(time, 1.04f, 0.03f);
    ASSERT_TRUE(scene.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(scene.Level().ElapsedTime(), time) << "stands still since the finish";

    GameSettings::Instance().levelSettings.SetLevelName("level02");
    scene.Level().LoadLevel(false);
    scene.Step(LevelScene::loadingFrames);
    scene.Level().StartGame();
    scene.Step(50);
    // Again 1 s and not 2: the clock of a newly chosen level begins at zero.
    EXPECT_NEAR(scene.Level().ElapsedTime(), 1.0f, 0.03f);
    scene.DriveIntoFinish();
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameScreen)) << "the new level's own finish";
}

TEST(GameManager, GoesThroughTheStepsOfALevelWithOneClock)
{
    LevelScene scene(
        "", {{"Levels/Quarnel/level01.document", LevelScene::Drive("level01").NextStep("tow")},
             {"Levels/steps/tow.document", LevelScene::Drive("tow", 100.0f)}});
    scene.Level().StartGame();
    scene.Step(50);
    const auto score = scene.Level().Score();
    // Passing true goes on to the step named in the level file, while false loads what the level
    // settings select.
    scene.Level().LoadLevel(true);
    scene.Step(LevelScene::loadingFrames);
    EXPECT_TRUE(scene.Level().CurrentLevelIsSubStep());
    // The step has its own target, 100 s, which gives 100 * 1.5 = 150. Clock and score are carried
    // over from the level before it, and the loading frames do not count as played time.
    EXPECT_EQ(scene.Level().BestTime(), 150.0f);
    EXPECT_NEAR(scene.Level().ElapsedTime(), 1.0f, 0.03f);
    EXPECT_EQ(scene.Level().Score(), score);

    const Journal journal(scene.Level());
    scene.Level().LoadLevel(true);
    EXPECT_THAT(journal.entries, testing::IsEmpty()) << "there is no further step";

    // A restart leads back to the level itself and not to the step that was being played, and the
    // shared clock returns to zero.
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    EXPECT_FALSE(scene.Level().CurrentLevelIsSubStep());
    EXPECT_EQ(scene.Level().ElapsedTime(), 0.0f);
}

TEST(GameManager, GivesTimeByTheTargetAndTheDifficulty)
{
    LevelScene scene;
    EXPECT_EQ(scene.Level().BestTime(), 60.0f);
    // Three times the best time of 60 s. A penalty shortens what is left: 180 - 5 = 175.
    EXPECT_EQ(scene.Level().TimeLimit(), 180.0f);
    EXPECT_FALSE(scene.Level().IsInfiniteTime());
    scene.Level().ApplyTimePenalty(5.0f);
    EXPECT_EQ(scene.Level().TimeLeft(), 175.0f);
}

TEST(GameManager, HasNoLimitWhereTheTargetIsNegative)
{
    LevelScene scene("",
                     {{"Levels/Quarnel/level01.document", LevelScene::Drive("level01", -40.0f)}});
    EXPECT_TRUE(scene.Level().IsInfiniteTime());
    // The sign only takes the limit away. The best time is still positive, 40 * 1.5 = 60, and a
    // penalty is dropped because there is no limit to take it from.
    EXPECT_EQ(scene.Level().BestTime(), 60.0f);
    scene.Level().ApplyTimePenalty(5.0f);
    EXPECT_EQ(scene.Level().PenaltyTime(), 0.0f);
}

TEST(GameManager, PlaysAMissionThatOthersEnd)
{
    LevelScene scene(
        "", {{"Levels/Quarnel/level01.document", LevelFile("level01").Place("Vehicles/Car")}});
    // A level without a finish is noted as an ordinary log entry and loads like the others, since
    // something else may end it.
    EXPECT_TRUE(scene.log.Has(engine::LogKind::Log, "level level01 has no finish"));
    EXPECT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
}

TEST(GameManager, GoesOnInSlowMotionUntilSomebodyPauses)
{
    LevelScene scene;
    engine::TimeHold camera("action camera");
    camera.Slow(0.5f);
    scene.Level().PauseLevel(true);
    // Pausing is a switch and not a counter: after two calls a single PauseLevel(false) has to be
    // enough.
    scene.Level().PauseLevel(true);
    EXPECT_TRUE(scene.Level().IsPaused());
    scene.Level().PauseLevel(false);
    EXPECT_EQ(engine::Time::Scale(), 0.5f) << "others still want it slow";

    scene.Level().UnpauseBulletTime();
    EXPECT_FALSE(scene.Level().IsPaused());
    // Play resumes far below normal speed, and the camera's hold of 0.5 does not raise it.
    EXPECT_NEAR(engine::Time::Scale(), 0.1f, 0.01f);
    scene.Step(10);
    {
        // Any hold that stops time counts as a pause, even one the level knows nothing about. The
        // block ends this hold, and the 0.5 afterwards is the camera's alone: the slow motion does
        // not come back once the menu has closed.
        engine::TimeHold menu("menu");
        menu.Stop();
        scene.Step(10);
        EXPECT_TRUE(scene.Level().IsPaused()) << "a pause ends the slow motion";
    }
    EXPECT_EQ(engine::Time::Scale(), 0.5f);

    camera.Release();
    // Slow motion is started again so that the restart has something to clear. The camera has let
    // go before, as its hold would otherwise keep the scale at 0.5.
    scene.Level().UnpauseBulletTime();
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    EXPECT_EQ(engine::Time::Scale(), 1.0f) << "a new run begins at full speed";
}

TEST(GameManager, KeepsTheBestOfAllRuns)
{
    LevelScene scene;
    scene.Level().StartGame();
    // Just under the best time of 60 s, which earns three stars. The second run ends at 170 s,
    // within the limit of 180 but far slower, and earns one.
    scene.Level().SetElapsedTime(59.0f);
    scene.DriveIntoFinish();
    ASSERT_TRUE(scene.PlayUntil(GameState::EndGameScreen));
    EXPECT_TRUE(scene.Level().Score()->isFirst);
    const auto record = scene.Level().CurrentScoreData();
    EXPECT_EQ(record->StarCount, 3);
    EXPECT_EQ(record->LevelState, LevelState::Gold);
    // Copied as plain values, so that they still describe the first run whatever the second does
    // to the record.
    const int best = record->ScoreBest;
    const float time = record->TimeBest;

    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    scene.Level().StartGame();
    scene.Level().SetElapsedTime(170.0f);
    // Called without a result it means Finished. The call after it comes while the animation is
    // playing and must not turn the run into a failure.
    scene.Level().PlayEndGameAnimation();
    scene.Level().PlayEndGameAnimation(GameResult::Failed);
    ASSERT_TRUE(scene.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Finished) << "the first result counts";
    EXPECT_EQ(scene.Level().Score()->StarCount, 1);
    EXPECT_FALSE(scene.Level().Score()->isHighscore);

    // Without this the scores could come from memory; now they have to be read from storage, which
    // shows that the weaker run did not overwrite the better one.
    LevelScoreDataManager::Instance().ClearScoresCache();
    const auto stored = LevelScoreDataManager::Instance().LoadModeScores(
        GameMode::Quarnel, GameDifficulty::Normal, VehicleType::Six_Wheeler);
    EXPECT_EQ(stored.at(0)->LevelState, LevelState::Gold);
    EXPECT_EQ(stored.at(0)->StarCount, 3);
    EXPECT_EQ(stored.at(0)->ScoreBest, best);
    EXPECT_EQ(stored.at(0)->TimeBest, time);
}

TEST(GameManager, KnowsWhatComesAfterALevel)
{
    LevelScene scene("", {{"Levels/Quarnel/level02.document", LevelScene::Drive("level02")},
                          {"Levels/Sandbox/roam.document", LevelScene::Drive("roam")}});
    scene.Config().GameModeOrder = {GameMode::Quarnel, GameMode::Sandbox};
    GameMode mode = GameMode::Quarnel;
    EXPECT_EQ(scene.Level().GetNextLevelName(mode, 0), "level02");
    EXPECT_EQ(mode, GameMode::Quarnel);
    // The mode is passed by reference and may be changed. After index 1, the last level of
    // Quarnel, the search moves on to the first level of the next mode in GameModeOrder and sets
    // the variable to that mode.
    EXPECT_EQ(scene.Level().GetNextLevelName(mode, 1), "roam");
    EXPECT_EQ(mode, GameMode::Sandbox);
    EXPECT_EQ(scene.Level().GetNextMode(GameMode::Sandbox), std::nullopt);
}

TEST(GameManager, MeasuresTheVehicleAsIfItLookedForward)
{
    const LevelScene scene(
        "", {{"Levels/Quarnel/level01.document", LevelFile("level01")
                                                     .Place("Vehicles/Car", {50, 0, 0}, {}, 45.0f)
                                                     .Place("Finish", {0, 0, 50})}});
    const engine::Bounds& cab = scene.Level().VehicleSize().cabBounds;
    // The size is measured along the vehicle's own axes. A box around a car of 2 by 4 m turned by
    // 45 degrees would be about 4.24 m wide and long, (2 + 4) / √2. The centre is relative to the
    // vehicle, hence near zero although it stands at x = 50.
    EXPECT_LT((cab.size - engine::Vector3{2, 1.5f, 4}).Length(), 0.01f)
        << "high enough for cameras";
    EXPECT_LT(cab.centre.Length(), 0.01f);
    EXPECT_EQ(scene.Level().VehicleSize().totalBounds.size, cab.size);
    // Measuring must leave the car where the level file placed it.
    EXPECT_LT((scene.Car().Transform().Position() - engine::Vector3{50, 0, 0}).Length(), 0.01f);
}

TEST(GameManager, PlaysLevelsFromTheServer)
{
    LevelScene scene;
    // The cast is not checked at run time, so it relies on the scene having been built with a
    // ScriptedHttpClient.
    auto& server = static_cast<ScriptedHttpClient&>(*scene.world.Outside().http);
    server.Answer("new.txt", {LevelScene::Drive("new", 100.0f)});
    server.Answer("damaged.txt", {"-"});
    std::vector<std::string> answers;
    // A level is requested by its name with .txt added. The first has no answer prepared, the
    // second gets text that cannot be read as a level, and the third loads. The callback reports a
    // problem as text and success as an empty string, and the two failures must not keep the last
    // level from loading.
    for (const char* level : {"missing", "damaged", "new"})
    {
        scene.Level().LoadLevelWWW(level,
                                   [&](const std::string& problem) { answers.push_back(problem); });
        scene.Step(LevelScene::loadingFrames);
    }
    EXPECT_THAT(answers, testing::ElementsAre(testing::Not(""), "Serialization error", ""));
    EXPECT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
    EXPECT_EQ(scene.Level().BestTime(), 150.0f);
}
