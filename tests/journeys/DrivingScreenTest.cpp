/*
 * Launches the game, loads a level through its settings and drives with on-screen arrows, buttons
 * and keys, then compares steering, gears and speed with what the screen promised. Begin() has to
 * come first in each test, as the car, the buttons and the pause menu belong to the loaded level.
 * After that, input goes through game.input or game.Tap(), and time passes only in the steps of
 * the game. Results are read from the player's input, the car or the layer of a control.
 */
#include "engine/carphysics/Drivetrain.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/CarSportMode.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Drives a car with what the screen offers.
class DrivingScreen : public testing::Test
{
protected:
    // The selection must be complete before LoadLevel(), which starts the level from it. The
    // asserts leave only this method when they fail; the test that called it goes on.
    void Begin(GameMode mode, const std::string& level, VehicleType vehicle)
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
        selection.SetGameMode(mode);
        selection.SetLevelName(level);
        selection.SetVehicleType(vehicle);
        LevelLoader::LoadLevel("game");
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        game.PlayUntil([] { return !IsWindowOpen("Loading"); });
        game.Step(60);
    }

    Vector2 PixelOf(const std::string& path) const
    {
        const Vector3 pixel =
            DragObserver::Instance()->Cam->WorldToScreen(FindObject(path)->Transform().Position());
        return {pixel.x, pixel.y};
    }

    // The number of frames is cut to a whole one, so a hold shorter than a frame would release the
    // key before any frame has seen it. The last step lets the game notice the release.
    void Hold(Key key, double seconds)
    {
        game.input->Hold(key);
        game.Step(static_cast<int>(seconds / game.frameLength));
        game.input->Release(key);
        game.Step();
    }

    // Each call flips the choice, so a second one brings back the first state. The steps at the
    // end let the menu go before keys are pressed again.
    void SwitchGearLever()
    {
        MenuManager::Instance().OpenMenu("PauseMenu");
        ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
        game.Tap("PauseMenu/Panel/GearLever");
        game.Tap("PauseMenu/Panel/Resume");
        game.Step(60);
    }

    // The cast throws if the level's vehicle is not a Car.
    static Car& Driven() { return dynamic_cast<Car&>(*GameManager::Instance()->Vehicle()); }

    // Has to be declared before the game, which is launched from this folder and must be gone
    // before the folder is.
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

} // namespace

TEST_F(DrivingScreen, TurnsTheOtherWayWhenAThumbSlidesToTheOtherArrow)
{
    Begin(GameMode::Quarnel, "level01", VehicleType::ClassicAmerican);
    const std::string arrows = "Driving/Controls/ButtonsRight/Steer/";
    const Vector2 left = PixelOf(arrows + "Left");
    const Vector2 right = PixelOf(arrows + "Right");
    const PlayerInput& player = PlayerInput::Instance();
    game.input->TouchDown(left);
    game.Step(2);
    EXPECT_EQ(player.Steer(), -1.0f);
    // The finger slides in three parts without being lifted, so the right arrow has to take over a
    // touch that began on the left one.
    for (const float share : {0.2f, 0.6f, 1.0f})
    {
        game.input->TouchMove(left + (right - left) * share);
        game.Step(2);
    }
    EXPECT_EQ(player.Steer(), 1.0f);
    game.input->TouchMove(right + Vector2{0.0f, 200.0f});
    game.Step(2);
    EXPECT_EQ(player.Steer(), 0.0f) << "it has left them";
    game.input->TouchMove(right);
    game.Step(2);
    EXPECT_EQ(player.Steer(), 1.0f);
    // Finger 0 still rests on the right arrow. The later finger wins, keeps its say when the first
    // one is lifted, and only its own release brings the steering back to 0.
    game.input->TouchDown(left, 1);
    game.Step(2);
    EXPECT_EQ(player.Steer(), -1.0f) << "another finger is quicker";
    game.input->TouchUp(right);
    game.Step(2);
    EXPECT_EQ(player.Steer(), -1.0f);
    game.input->TouchUp(left, 1);
    game.Step(2);
    EXPECT_EQ(player.Steer(), 0.0f);
}

TEST_F(DrivingScreen, HasNoLeverForWhoReversesByBraking)
{
    Begin(GameMode::Quarnel, "level03", VehicleType::ClassicAmerican);
    const SceneObject& lever = *FindObject("Driving/Controls/ButtonsRight/Pedals/Gears");
    // The lever stays in the scene either way; whether it is shown is told by its layer. That is
    // why FindObject() finds it even when it is hidden.
    const int shown = Layers::Number("GUI");
    EXPECT_EQ(lever.Layer(), shown);

    SwitchGearLever();
    EXPECT_NE(lever.Layer(), shown);
    Hold(Key::Down, 2);
    EXPECT_LT(Driven().DrivingDirection(), -2.0f);

    SwitchGearLever();
    EXPECT_EQ(lever.Layer(), shown);
    Hold(Key::Up, 3);
    EXPECT_GT(Driven().DrivingDirection(), 2.0f) << "ahead, as the lever says";
}

TEST_F(DrivingScreen, LeavesQuadsTheirReverse)
{
    Begin(GameMode::Quarnel, "level27", VehicleType::Quad);
    EXPECT_NE(FindObject("Driving/Controls/ButtonsRight/Pedals/Gears")->Layer(),
              Layers::Number("GUI"));
    EXPECT_EQ(FindObject("PauseMenu/Panel/GearLever"), nullptr) << "there is nothing to choose";
    Hold(Key::Down, 2);
    EXPECT_LT(Driven().DrivingDirection(), -2.0f);
}

TEST_F(DrivingScreen, OffersMoreInFreeRoam)
{
    Begin(GameMode::Sandbox, "FreeRoam", VehicleType::ClassicAmerican);
    EXPECT_EQ(Find<EndGameWarningTrigger>(), nullptr) << "nobody leaves it";
    const std::string onLand = "Display/Buttons/Functions/OnLand/";
    Car& car = Driven();
    Hold(Key::Up, 4);

    game.Tap(onLand + "SpeedControl");
    // Taken right after the tap and compared 100 frames later with no pedal pressed: without speed
    // control the car would have slowed down. A short touch of the brake must then end it.
    const float speed = car.DrivingDirection();
    game.Step(100);
    EXPECT_NEAR(car.DrivingDirection(), speed, 1.0f);
    Hold(Key::Down, 0.2);
    EXPECT_FALSE(car.SpeedControl());

    const carphysics::Drivetrain& gearbox = *car.Drivetrain();
    // A copy, while gearbox refers to the live drivetrain and shows each shift.
    const int gear = gearbox.gear;
    game.Tap(onLand + "InCars/GearDown");
    EXPECT_EQ(gearbox.gear, gear - 1);
    game.Step(100);
    EXPECT_EQ(gearbox.gear, gear - 1) << "the gearbox takes its time";
    game.Tap(onLand + "InCars/GearUp");
    EXPECT_EQ(gearbox.gear, gear);

    const float steeringSpeed = car.SteeringSensitivity();
    game.Tap(onLand + "InCars/Sport");
    EXPECT_TRUE(car.GetComponent<CarSportMode>()->IsOn());
    EXPECT_EQ(car.SteeringSensitivity(), steeringSpeed) << "the player has chosen it";

    game.Tap("Display/Buttons/Functions/Mirrored");
    const float heading = car.Transform().EulerAngles().y;
    Hold(Key::Right, 1);
    // Steering right normally raises the heading, so a turn by less than -5 degrees shows that the
    // key works the other way round.
    EXPECT_LT(DeltaAngle(heading, car.Transform().EulerAngles().y), -5.0f);
    LevelLoader::LoadLevel("menu");
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    // The player's input outlives the level, so the mirrored steering has to be reset when another
    // level is loaded.
    EXPECT_FALSE(PlayerInput::Instance().ReverseSteering) << "the next picture isn't mirrored";
}
