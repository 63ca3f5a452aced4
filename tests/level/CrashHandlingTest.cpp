/*
 * Crashes a car in a running level and follows the level's state through the handling. Without a
 * recorder in the scene, a first hard crash is forgiven after a short check and a later one fails
 * the level; with one, the crash leads to a rewind, and play goes on when that stops.
 * CrashHandling does its work some frames after the impact, so the tests step the scene before
 * they look, and several put a finish, a restart or a level change into that gap. Fifty steps are
 * about one second.
 */
#include "game/level/CrashHandling.h"

#include "game/rewind/GameStateRecorder.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;
using namespace VorurazIvoz::GameConfiguration;
using CrashContext = CrashHandling::CrashContext;

namespace
{

constexpr const char* recorder =
    R"({"name": "Past", "components": [{"type": "GameStateRecorder"}]},
       {"name": "Crate", "components": [{"type": "Rigidbody", "usesGravity": false}, {"type": "RigidbodyStateRecorder"}]})";

/// A level that is being played, and where crashes matter.
class Crashing : public testing::Test
{
protected:
    // Crashes are made to matter before play starts, and the ten steps let the level run a little
    // before a test interferes.
    explicit Crashing(const std::string& objects = "") : scene(objects)
    {
        scene.Config().EndGameAtCrash = true;
        scene.Level().StartGame();
        scene.Step(10);
    }

    GameState State() const { return scene.Level().GameState(); }
    static CrashHandling& Crashes() { return *CrashHandling::Instance(); }

    LevelScene scene;
};

// The recorder in the scene is what switches the handling from forgiving to rewinding.
class CrashingWithThePast : public Crashing
{
protected:
    CrashingWithThePast() : Crashing(recorder) {}
};

// The two speeds enclose the limit: 3.9 is still ignored, 4.0 already counts.
constexpr float harmless = 3.9f; // m/s
constexpr float hard = 4.0f;     // m/s

} // namespace

TEST_F(Crashing, IsForgivenOnceAndThenEndsTheLevel)
{
    scene.Crash(harmless);
    EXPECT_EQ(State(), GameState::Playing);

    scene.Crash(hard);
    EXPECT_EQ(State(), GameState::CheckingContinue);
    // A second impact during the check must not count as the second crash, or the level would end
    // here instead of going on.
    scene.Crash(hard);
    scene.Step(20);
    EXPECT_EQ(State(), GameState::Playing);
    EXPECT_TRUE(Crashes().CrashProtectionActive());

    scene.Crash(hard);
    scene.Step(20);
    EXPECT_EQ(State(), GameState::Playing) << "protected for some seconds";

    // About 6 s, enough for the protection to run out. The forgiveness has been used by then, so
    // the next hard crash is final.
    scene.Step(300);
    scene.Crash(hard);
    scene.Step(20);
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
}

TEST_F(Crashing, DoesNotMatterWhereTheRulesSaySoExceptForPedestrians)
{
    scene.Config().EndGameAtCrash = false;
    scene.Crash(hard);
    scene.Step(20);
    EXPECT_EQ(State(), GameState::Playing);
    EXPECT_FALSE(Crashes().CrashProtectionActive());

    // A cruel crash is handled even with EndGameAtCrash off, and its protection is there at once,
    // without a step in between.
    scene.Level().CallCrashHandling(CrashContext::CruelCrash);
    EXPECT_TRUE(Crashes().CrashProtectionActive());
}

TEST_F(Crashing, DoesNotUndoAFinishThatComesRightAfterIt)
{
    scene.Crash(hard);
    // The finish comes while the crash is still waiting to be handled. The 20 steps below give
    // that handling time to come due, and it must leave both state and result alone.
    scene.DriveIntoFinish();
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    scene.Step(20);
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Finished);
    scene.Crash(hard);
    EXPECT_EQ(State(), GameState::EndGameAnimation);
}

TEST_F(Crashing, IsForgottenByARestart)
{
    scene.Crash(hard);
    scene.Level().RestartLevel();
    scene.Step(40);
    EXPECT_EQ(State(), GameState::WaitingForPlayer);
}

TEST_F(Crashing, LeavingTheLevelEndsItWhereNothingCanBeRewound)
{
    // With nothing to rewind the delay of 2.5 s is not waited for: the level has ended when the
    // call returns.
    scene.Level().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 2.5f);
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
}

TEST_F(Crashing, RunningOutOfTimeEndsACountdown)
{
    scene.Level().SetElapsedTime(1000.0f);
    scene.Step(2);
    EXPECT_EQ(State(), GameState::Playing) << "nothing is counted down";

    scene.Config().TimeSettings->TimeFlow = TimeFlow::Decrease;
    scene.Config().TimeSettings->TimeoutBehaviour = TimeoutBehaviour::EndGame;
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    scene.Level().StartGame();
    // The limit is 180 s. Two steps of 0.02 s lead to about 179.94, still in play; ten more pass
    // 180 and end the level.
    scene.Level().SetElapsedTime(179.9f);
    scene.Step(2);
    EXPECT_EQ(State(), GameState::Playing);
    scene.Step(10);
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
}

TEST_F(CrashingWithThePast, RewindsEachTimeAndLeavesTimeToDrive)
{
    scene.Config().TimeSettings->TimeFlow = TimeFlow::Decrease;
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    scene.Level().StartGame();
    GameStateRecorder& past = *GameStateRecorder::Instance();
    for (int crash = 0; crash < 3; ++crash)
    {
        // About 7 s, so that the protection from the round before is over and the next crash
        // counts.
        scene.Step(350);
        scene.Level().SetElapsedTime(177.0f);
        scene.Crash(hard);
        scene.Step(20);
        ASSERT_EQ(past.State(), RecorderState::Rewinding);
        EXPECT_EQ(State(), GameState::CheckingContinue);

        past.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
        EXPECT_EQ(State(), GameState::Playing);
        // The crash came with 3 s left of 180, too few to drive on with, so the rewind hands back
        // a full 10 s.
        EXPECT_NEAR(scene.Level().TimeLeft(), 10.0f, 0.001f);
        EXPECT_TRUE(Crashes().CrashProtectionActive());
        scene.Level().SetElapsedTime(0.0f);
        // Brings the limit back to 180 whatever the rewind added, by passing a negative difference
        // if it has grown. Without this the next round would not begin with 3 s left.
        scene.Level().IncreaseTimeLimit(180.0f - scene.Level().TimeLimit());
    }
}

TEST_F(CrashingWithThePast, ARewindThatIsLeftByARestartHasNoSay)
{
    scene.Crash(hard);
    scene.Step(20);
    ASSERT_TRUE(Crashes().IsHandlingCrash());
    // The restart comes in the middle of the handling, which must neither keep the new run paused
    // nor move it out of waiting.
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    EXPECT_EQ(State(), GameState::WaitingForPlayer);
    EXPECT_FALSE(Crashes().IsHandlingCrash());
    EXPECT_FALSE(scene.Level().IsPaused());
}

TEST_F(CrashingWithThePast, GivingUpARewindEndsItWithTheLevel)
{
    scene.Crash(hard);
    scene.Step(20);
    Crashes().EndGame();
    EXPECT_EQ(State(), GameState::EndGameAnimation);
    EXPECT_EQ(scene.Level().GameResult(), GameResult::Failed);
    EXPECT_EQ(GameStateRecorder::Instance()->State(), RecorderState::Idle);
}

TEST_F(CrashingWithThePast, LeavingTheLevelRewindsAfterAMoment)
{
    scene.Step(100);
    scene.Level().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 0.5f);
    EXPECT_EQ(State(), GameState::CheckingContinue);
    EXPECT_EQ(GameStateRecorder::Instance()->State(), RecorderState::Recording);
    // About 0.6 s, just past the delay of 0.5 s; until then the recorder goes on recording.
    scene.Step(30);
    EXPECT_EQ(GameStateRecorder::Instance()->State(), RecorderState::ForcingRewind);
}

TEST(CrashingLate, IsForgottenWithTheStepThatHasEnded)
{
    LevelScene scene(recorder, {{"Levels/Quarnel/level01.document",
                                 LevelScene::Drive("level01").NextStep("tow")},
                                {"Levels/steps/tow.document", LevelScene::Drive("tow")}});
    scene.Config().EndGameAtCrash = true;
    scene.Level().StartGame();
    scene.Step(50);
    // Due after 0.1 s, about five steps, which falls into the loading of the next step. The loop
    // looks at every frame, because a rewind that began and ended during loading would not show at
    // the end.
    scene.Level().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 0.1f);
    scene.Level().LoadLevel(true);
    for (int frame = 0; frame < LevelScene::loadingFrames; ++frame)
    {
        scene.Step();
        EXPECT_FALSE(GameStateRecorder::IsGoingBack());
    }
    EXPECT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
}
