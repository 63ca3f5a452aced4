/*
 * Drives menus, level and rewind through a scripted pad. Pads live in the input prepared for the
 * next frame, so a change to a stick, a trigger or the list itself counts only after a Step. Press
 * does both edges of a button with frames in between, while the tests set sticks and triggers
 * directly and leave them so until changed. What comes of it is read from PlayerInput, the game's
 * state, the recorder and the name of the current controls.
 */
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Plays the whole game with a pad, and never touches the screen.
class GamePadPlayer : public testing::Test
{
protected:
    static constexpr int lowerButton = 0;
    static constexpr int rightButton = 1;
    static constexpr int leftButton = 2;
    static constexpr int pauseButton = 10;

    // Frames pass after both the hold and the release, so that the game sees the button go down
    // and come up before the next press.
    void Press(int button)
    {
        game.input->Hold(PadButton(button));
        game.Step(3);
        game.input->Release(PadButton(button));
        game.Step(3);
    }

    // Needs a plugged pad, as front() of an empty list is undefined. It is asked for anew each
    // time because Plug and erase can move the pads in the vector.
    GamePad& Pad() { return game.input->next.pads.front(); }
    // The count only grows, so a pad plugged in later never gets the number of an earlier one.
    void Plug() { game.input->next.pads.push_back({.id = ++pads, .name = "Pad"}); }

    /// Which controls are on the screen.
    static std::string Layout()
    {
        return SteeringOptionsManager::Instance()->CurrentSteeringSetupObject()->Name();
    }

    // Must stand before the game, which is built from this folder and destroyed before it.
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
    int pads = 0;
};

} // namespace

TEST_F(GamePadPlayer, StartsDrivesAndPausesFromTheFirstPress)
{
    Plug();
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    game.Step(30);
    Press(lowerButton);
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    Press(lowerButton);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_EQ(Layout(), "Pad");
    game.PlayUntil([] { return !IsWindowOpen("Loading"); });

    Pad().rightTrigger = 1.0f;
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    const Vehicle& car = *GameManager::Instance()->Vehicle();
    EXPECT_TRUE(game.PlayUntil([&] { return car.Velocity() > 3.0f; }));
    Pad().rightTrigger = 0.0f;
    Pad().leftStick = {-1.0f, 0.05f};
    game.Step(2);
    EXPECT_NEAR(PlayerInput::Instance().Steer(), -1.0f, 0.01f);
    // A deflection of 0.1 must give exactly 0, not merely little, or the car would drift with
    // nobody touching the stick.
    Pad().leftStick = {0.1f, 0.05f};
    game.Step(2);
    EXPECT_EQ(PlayerInput::Instance().Steer(), 0.0f) << "no stick rests in its middle";

    Press(pauseButton);
    ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
    game.Step(30);
    // The button stays down while another one closes the menu, so that the game resumes with it
    // still held.
    game.input->Hold(PadButton(lowerButton));
    game.Step(3);
    EXPECT_EQ(PlayerInput::Instance().Throttle(), 0.0f) << "here it presses a button";
    Press(rightButton);
    ASSERT_TRUE(game.PlayUntil([] { return !GameManager::Instance()->IsPaused(); }));
    game.Step(2);
    EXPECT_EQ(PlayerInput::Instance().Throttle(), 0.0f) << "it was pressed in the menu";
    // Press ends in a release, which ends the hold from the menu. The Hold after it is a new
    // press, and that one does count as throttle.
    Press(lowerButton);
    game.input->Hold(PadButton(lowerButton));
    game.Step(2);
    EXPECT_EQ(PlayerInput::Instance().Throttle(), 1.0f);
}

TEST_F(GamePadPlayer, TakesWhatTheLevelOffers)
{
    Plug();
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName("trials/hints");
    GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::ClassicAmerican);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    Pad().rightTrigger = 1.0f;
    // The trigger is fully pulled for 100 frames and still must not start the level. It stays
    // pulled, so play begins once the left button has dealt with the hint.
    game.Step(100);
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer)) << "the hint wants to be read";
    Press(leftButton);
    EXPECT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(150);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.SetRewindOnDemandActive(true);
    game.Step(50);
    Press(leftButton);
    ASSERT_EQ(recorder.State(), RecorderState::Rewinding);
    // Taken when the rewind begins; the stick held to the left must then bring the elapsed time
    // below it.
    const float crash = GameManager::Instance()->ElapsedTime();
    game.Step(50);
    Pad().leftStick = {-1.0f, 0.0f};
    game.Step(30);
    Pad().leftStick = {};
    game.Step(30);
    EXPECT_LT(GameManager::Instance()->ElapsedTime(), crash);
    Press(leftButton);
    EXPECT_NE(recorder.State(), RecorderState::Rewinding);
}

TEST_F(GamePadPlayer, MayPlugItInAndOutAtAnyTime)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    game.Step(30);
    game.Tap("Play/PlayButton");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    game.input->Hold(Key::Return);
    game.Step(3);
    game.input->Release(Key::Return);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // Kept to compare with once the last pad is gone, whatever these controls are called.
    const std::string touch = Layout();
    game.Step(50);

    Plug();
    Plug();
    game.Step(2);
    EXPECT_EQ(Layout(), "Pad");
    Pad().leftTrigger = 1.0f;
    game.Step(2);
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 1.0f) << "the pad in the player's hands counts";

    // Takes away the pad with the pulled trigger. The second one has touched nothing, so the
    // brakes fall to 0 while the pad's controls stay.
    game.input->next.pads.erase(game.input->next.pads.begin());
    game.Step(2);
    EXPECT_EQ(Layout(), "Pad") << "there is another one";
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 0.0f);
    game.input->next.pads.clear();
    game.Step(2);
    EXPECT_EQ(Layout(), touch);
}
