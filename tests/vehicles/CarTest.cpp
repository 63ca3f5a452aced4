/*
 * Drives one complete car on a flat plane and checks its gears, reverse speed, hand brake, sport
 * mode, crash sounds and how it gets back on its wheels. The fixture builds the car from JSON and
 * switches PlayerInput to its remote values. Tests then set throttle, brakes or gear there, step
 * the scene and read the result from the car and its drivetrain. Input and driving permission take
 * effect only as the scene steps, whereas the sport mode and crash tests call the components
 * directly and look at once.
 */
#include "game/vehicles/Car.h"

#include "engine/audio/AudioSource.h"
#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/vehicles/CarSportMode.h"
#include "game/vehicles/SettingsLoader.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"
#include "tests/support/GameScene.h"
#include "tests/support/Sounds.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A car on a plane, with all its parts.
class RoadTest : public testing::Test
{
protected:
    RoadTest()
    {
        scene.AddGround({0, 0, 0}, {1000, 1, 1000});
        PlayerInput::Instance().UseRemote = true;
        scene.Step(100); // the springs settle, the engine starts
    }

    /// The clips come first: the car looks for its sounds when it is made.
    static const char* Scene()
    {
        // The axles name their wheels, so the letters have to agree with the children below. The
        // wheels stand 1.5 m apart across and 2.6 m along the car, and only the rear axle is
        // powered.
        return R"({"name": "Car", "layer": "Vehicle", "position": [0, 0.1, 0], "components": [
            {"type": "BoxCollider", "centre": [0, 0.8, 0], "size": [1.7, 0.9, 4.2]},
            {"type": "Rigidbody", "mass": 1400},
            {"type": "Axles", "frontAxle": {"leftWheel": "A", "rightWheel": "B"},
                              "rearAxle": {"leftWheel": "C", "rightWheel": "D", "powered": true}},
            {"type": "Drivetrain"}, {"type": "TouchScreenCarController"}, {"type": "CarDynamics"},
            {"type": "SoundController"}, {"type": "CarSportMode"}, {"type": "Car"}, {"type": "TippedOver"}],
         "children": [
            {"name": "A", "position": [-0.75, 0.32, 1.3], "components": [{"type": "Wheel"}]},
            {"name": "B", "position": [0.75, 0.32, 1.3], "components": [{"type": "Wheel"}]},
            {"name": "C", "position": [-0.75, 0.32, -1.3], "components": [{"type": "Wheel"}]},
            {"name": "D", "position": [0.75, 0.32, -1.3], "components": [{"type": "Wheel"}]}]})";
    }

    // Members are made in this order: the scene has to exist before the car is looked up in it,
    // and both before the constructor's body steps them.
    GameScene scene{Scene()};
    Car& car = scene.Get<Car>("Car");
    PlayerInput& player = PlayerInput::Instance();
};

} // namespace

TEST_F(RoadTest, TheGearStickChoosesReverseAndThenLeavesTheGearsToTheCar)
{
    car.SetManualReverse(true);
    EXPECT_FALSE(car.ManualReverse()) << "reads whether reversing is automatic";

    // Gear 0 is reverse: throttle in it gives a negative DrivingDirection.
    player.GearDown();
    scene.Step(100);
    EXPECT_EQ(car.Drivetrain()->gear, 0);
    player.remoteThrottle = 1.0f;
    scene.Step(100);
    EXPECT_LT(car.DrivingDirection(), -1.0f);

    // The car still rolls backwards, so it is braked before the stick goes forward. GearUp is
    // called only once; a gear above 2 can therefore only come from automatic changes.
    player.remoteThrottle = 0.0f;
    player.remoteBrakes = 1.0f;
    scene.Step(150);
    player.GearUp();
    player.remoteBrakes = 0.0f;
    player.remoteThrottle = 1.0f;
    scene.Step(400);
    EXPECT_GT(car.DrivingDirection(), 5.0f);
    EXPECT_GT(car.Drivetrain()->gear, 2) << "the gearbox has taken over";
}

TEST_F(RoadTest, BackwardsItIsNeverFast)
{
    car.SetManualReverse(true);
    player.GearDown();
    player.remoteThrottle = 1.0f;
    // Long enough to reach the limit: full throttle in reverse must end between 5 and 8.1 m/s,
    // which is at most about 29 km/h.
    scene.Step(1000);
    EXPECT_LT(car.DrivingDirection(), -5.0f);
    EXPECT_GT(car.DrivingDirection(), -8.1f);
}

TEST_F(RoadTest, StandsUpAfterLyingOnItsSideWhenThereIsNoWayBackInTime)
{
    scene.Get<VorurazIvoz::Gameplay::GameManager>("Level").StartGame();
    // Rolled by 90 degrees, the car's up vector has y = 0. After 50 steps it must still lie there
    // (below 0.3 is more than 72 degrees of lean); after 250 more it must stand within about 18
    // degrees of upright and still face roughly 30 degrees.
    car.Transform().SetPose({0, 1, 0}, Quaternion::Euler({0, 30, 90}));
    scene.Step(50);
    EXPECT_LT(car.Transform().Up().y, 0.3f);
    scene.Step(250);
    EXPECT_GT(car.Transform().Up().y, 0.95f);
    EXPECT_NEAR(car.Transform().EulerAngles().y, 30, 10);
}

TEST_F(RoadTest, ACarThatMayNotDriveHoldsItsHandBrake)
{
    car.SetCanDrive(false);
    scene.Step();
    EXPECT_EQ(car.CarController()->handbrake, 1.0f);
    car.SetCanDrive(true);
    scene.Step();
    EXPECT_EQ(car.CarController()->handbrake, 0.0f);
}

TEST_F(RoadTest, SportModeTwiceIsNoSportMode)
{
    CarSportMode& sport = scene.Get<CarSportMode>("Car");
    const float power = car.Drivetrain()->maxPower;
    const float steerTime = car.SteeringSensitivity();
    // Each call toggles: the first doubles the power and halves the steering time, the second has
    // to bring back exactly the values read before.
    sport.ChangeMode();
    EXPECT_FLOAT_EQ(car.Drivetrain()->maxPower, power * 2.0f);
    EXPECT_FLOAT_EQ(car.SteeringSensitivity(), steerTime * 0.5f);
    sport.ChangeMode();
    EXPECT_FLOAT_EQ(car.Drivetrain()->maxPower, power);
    EXPECT_FLOAT_EQ(car.SteeringSensitivity(), steerTime);
}

TEST_F(RoadTest, CrashesSoundAsHardAsTheyAre)
{
    // The fixture has already stepped the scene, so clips that are put in now need the first-frame
    // hook called by hand.
    SoundController& sounds = *car.SoundController();
    sounds.crashHiSpeed = ProvideTone("Hard", 2);
    sounds.crashLowSpeed = ProvideTone("Light", 2);
    sounds.OnFirstFrame(); // takes the clips
    const auto isHeard = [&](const Ref<AudioClip>& clip) {
        const auto sources = car.GetComponentsInChildren<AudioSource>();
        return std::any_of(sources.begin(), sources.end(), [&](const Ref<AudioSource>& source) {
            return source->Clip() == clip && source->IsPlaying();
        });
    };
    const auto hit = [&](float speed) {
        // A collision made by hand needs no second body. Only the speed differs between the hits:
        // 5 m/s must choose the light clip and 10 m/s the hard one.
        Collision collision;
        collision.relativeVelocity = {0, 0, speed};
        collision.contacts = {{{}, Vector3::Forward(), car.GetComponent<Collider>(), {}}};
        sounds.OnCollisionEnter(collision);
    };
    hit(5);
    EXPECT_TRUE(isHeard(sounds.crashLowSpeed));
    EXPECT_FALSE(isHeard(sounds.crashHiSpeed));
    hit(10);
    EXPECT_TRUE(isHeard(sounds.crashHiSpeed));

    // No step has passed in which the earlier crash could fade out, so stopping the engine must
    // silence that one as well as keep the new hit quiet.
    car.StopEngine();
    hit(10);
    EXPECT_FALSE(isHeard(sounds.crashHiSpeed)) << "the level is over";
}
