/*
 * Works the rewind through keys and buttons, as a player would, in a scene with a recorder, a
 * crate and the commands. R starts the rewind, the arrow keys move through the recording, and R or
 * Return drives on, but not before some time has been undone. The scene's clock is set by hand for
 * five seconds first, so that there is something to go back through.
 */
#include "game/rewind/GameStateRecorder.h"
#include "game/rewind/RewindCommands.h"
#include "game/ui/buttons/Button.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(RewindByKeys, DrivesOnOnlyFromBeforeTheCrash)
{
    GameScene scene(R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]},
        {"name": "Crate", "components": [{"type": "Rigidbody"}, {"type": "RigidbodyStateRecorder"}]},
        {"name": "Keys", "components": [{"type": "KeyboardControls"}]},
        {"name": "DriveOn", "components": [{"type": "Button"}, {"type": "StopRewindCommand"}]},
        {"name": "Back", "components": [{"type": "Button"},
            {"type": "MoveRecordingCommand", "direction": "Decreasing", "moveSpeed": 0.05}]},
        {"name": "Forward", "components": [{"type": "Button"},
            {"type": "MoveRecordingCommand", "direction": "Increasing", "moveSpeed": 0.05}]})");
    GameStateRecorder& recorder = scene.Get<GameStateRecorder>("Recorder");
    const auto press = [&](Key key, int frames) {
        scene.input->Hold(key);
        scene.Step(frames);
        scene.input->Release(key);
        // The extra step lets the release be seen, so that the next press of the same key counts
        // as a new one.
        scene.Step();
    };
    scene.Level().LevelLoaded();
    scene.Level().StartGame();
    for (float time = 0.0f; time < 5.0f; time += 0.02f)
    {
        scene.Level().SetElapsedTime(time);
        scene.Step();
    }
    recorder.SetRewindOnDemandActive(true);

    press(KeyOf('r'), 1);
    ASSERT_EQ(recorder.State(), RecorderState::Rewinding);
    const float crash = scene.Level().ElapsedTime();
    // The level still stands at the moment of the crash, so driving on would lead straight back
    // into it; R is refused until the time has been moved back.
    press(KeyOf('r'), 1);
    EXPECT_EQ(recorder.State(), RecorderState::Rewinding) << "nothing has been undone yet";

    press(Key::Left, 40);
    const float shown = scene.Level().ElapsedTime();
    EXPECT_LT(shown, crash - 0.3f);
    // The time moves while a key is held and must stay put without one, to the exact value.
    scene.Step(10);
    EXPECT_EQ(scene.Level().ElapsedTime(), shown) << "the key was let go";
    press(Key::Right, 20);
    EXPECT_GT(scene.Level().ElapsedTime(), shown);

    press(Key::Return, 1);
    EXPECT_EQ(recorder.State(), RecorderState::Recording) << "as with R";

    recorder.StopRecording(); // the level has ended
    Button& driveOn = scene.Get<Button>("DriveOn");
    // A press that comes after the recording has ended must not start it again.
    scene.Get<StopRewindCommand>("DriveOn").HandlePressed(driveOn);
    EXPECT_EQ(recorder.State(), RecorderState::Idle);
}
