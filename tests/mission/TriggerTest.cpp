/*
 * Drives the vehicle into trigger areas at different moments of a level: before the start, during
 * play, while a crash is being decided and after a restart. The same area must act or keep quiet
 * depending on the level's state, so each test sets that state first and then moves the vehicle.
 * Results are read from the level's state, the shown messages or the error log. A trigger reacts
 * to entering, so the vehicle has to be elsewhere before it can enter again.
 */
#include "game/common/MiscTexts.h"
#include "game/level/CrashHandling.h"
#include "game/mission/triggers/TutorialTrigger.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/level/LevelScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

using namespace engine;
using GameState = LevelScene::GameState;

namespace
{

// Two areas 60 m apart let a test enter a fresh one while the vehicle still stands in the other.
const std::string areas =
    R"({"name": "West", "position": [-30, 0, 0], "components": [{"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "EndGameTrigger"}]},
       {"name": "East", "position": [30, 0, 0], "components": [{"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "EndGameTrigger"}]})";

} // namespace

TEST(EndOfTheArea, EndsTheLevelAfterTheStart)
{
    LevelScene scene(areas);
    // Standing in the area before the start must change nothing, not even when play begins later.
    scene.Car().Transform().SetPosition({-30, 0, 0});
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::WaitingForPlayer);
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({30, 0, 0});
    scene.Step(5);
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation));

    scene.Level().RestartLevel();
    ASSERT_TRUE(scene.PlayUntil(GameState::WaitingForPlayer));
    scene.Level().StartGame();
    // After the restart an area has to work again, and this time it is the one that was ignored in
    // the first round.
    scene.Car().Transform().SetPosition({-30, 0, 0});
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation)) << "and again";
}

TEST(EndOfTheArea, IsNotForgottenAfterABump)
{
    LevelScene scene(areas);
    scene.Config().EndGameAtCrash = true;
    scene.Level().StartGame();
    scene.Crash(10.0f);
    // The crash is still being decided when the vehicle enters the area, so the level does not end
    // at once. The entry is remembered and ends the level when the decision is over.
    scene.Car().Transform().SetPosition({30, 0, 0});
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::CheckingContinue);
    EXPECT_TRUE(scene.PlayUntil(GameState::EndGameAnimation));
}

TEST(EndOfTheArea, WarnsOnlyWhileTheLevelIsPlayedAndNoLongerThanUntilACrash)
{
    // The shared display is already a scene object in text form, so what is added here begins with
    // a comma.
    LevelScene scene(messageDisplay + R"(,
           {"name": "Past", "components": [{"type": "GameStateRecorder"}]},
           {"name": "Crate", "components": [{"type": "Rigidbody", "usesGravity": false}, {"type": "RigidbodyStateRecorder"}]},
           {"name": "Edge", "position": [30, 0, 0], "components": [
               {"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "EndGameWarningTrigger"}]})");
    scene.Config().EndGameAtCrash = true;
    // Going back to the origin first makes each call a new entry; without it the second call would
    // find the vehicle already inside.
    const auto driveToTheEdge = [&scene] {
        scene.Car().Transform().SetPosition({});
        scene.Step(3);
        scene.Car().Transform().SetPosition({30, 0, 0});
        scene.Step(3);
    };
    driveToTheEdge();
    EXPECT_EQ(ShownMessages(), "") << "before the start";
    scene.Level().StartGame();
    driveToTheEdge();
    // Each message is followed by a bar, so comparing the whole text also shows that the warning
    // came just once.
    EXPECT_EQ(ShownMessages(), MiscTexts::levelEndZoneWarning + std::string("|"));

    scene.Level().StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash, 1.0f);
    // No step lies in between: the crash itself takes the warning away, not the passing of time.
    EXPECT_EQ(ShownMessages(), "");
    driveToTheEdge();
    EXPECT_EQ(ShownMessages(), "") << "while the crash is being decided";
    // Long enough for the decision to fall. The rewind then has its own message, which giving up
    // replaces with the one for the crash.
    scene.Step(120);
    EXPECT_EQ(GameStateRecorder::Instance()->State(), RecorderState::Rewinding);
    EXPECT_EQ(ShownMessages(), "Rewind available!|");
    CrashHandling::Instance()->EndGame();
    EXPECT_EQ(ShownMessages(), "Crash!|") << "the player gives up";
}

TEST(TutorialTrigger, LeavesTheLevelRunningWithoutItsWindow)
{
    VorurazIvoz::Levels::ElementParameterMap parameters;
    // The index becomes part of the window's name, Tutorial_3, and the scene has no such window.
    // The trigger reports this and must leave the level unpaused, as there would be no window
    // whose closing could resume it.
    parameters.Set("index", 3);
    parameters.Set("repeat", false);
    LevelScene scene("", {{"Levels/Quarnel/level01.document",
                           LevelScene::Drive("level01").Place("Tutorial", {0, 0, 10}, parameters)},
                          {"Moldins/PerLevel/Tutorial.template.json",
                           R"({"name": "Tutorial", "components": [
                              {"type": "BoxCollider", "isTrigger": true}, {"type": "TutorialTrigger"}]})"}});
    scene.Car().Transform().SetPosition({0, 0, 10});
    scene.Step(5);
    EXPECT_TRUE(scene.log.Has(LogKind::Error, "there is no tutorial window Tutorial_3"));
    EXPECT_FALSE(scene.Level().IsPaused());
}

TEST(TutorialTrigger, ExplainsAgainAfterARestartOnlyWhenItIsToldTo)
{
    // A new scene is built in each round, so its log starts empty and the first entry gives 1 both
    // times.
    for (const bool repeats : {false, true})
    {
        VorurazIvoz::Levels::ElementParameterMap parameters;
        parameters.Set("index", 3);
        parameters.Set("repeat", repeats);
        LevelScene scene(
            "", {{"Levels/Quarnel/level01.document",
                  LevelScene::Drive("level01").Place("Tutorial", {0, 0, 10}, parameters)},
                 {"Moldins/PerLevel/Tutorial.template.json", R"({"name": "Tutorial", "components": [
                      {"type": "BoxCollider", "isTrigger": true}, {"type": "TutorialTrigger"}]})"}});
        // With no window to open, each attempt to explain leaves one error, so counting the errors
        // counts the attempts. The number covers the whole life of the scene, not just the latest
        // entry.
        const auto driveIn = [&scene] {
            scene.PlayUntil(GameState::WaitingForPlayer);
            scene.Car().Transform().SetPosition({0, 0, 10});
            scene.Step(5);
            return std::ranges::count(scene.log.Texts(LogKind::Error),
                                      "there is no tutorial window Tutorial_3");
        };
        EXPECT_EQ(driveIn(), 1);
        for (const int restarts : {1, 2})
        {
            scene.Level().RestartLevel();
            // With repeat the count grows by one for each restart, to 2 and then 3; without it, it
            // stays at 1.
            EXPECT_EQ(driveIn(), repeats ? 1 + restarts : 1);
        }
        // Loading anew, unlike a restart, forgets that the tutorial was shown, so both cases gain
        // one: 3 + 1 = 4 with repeat and 1 + 1 = 2 without.
        scene.Level().LoadLevel(false);
        EXPECT_EQ(driveIn(), repeats ? 4 : 2) << "it is a new game";
    }
}
