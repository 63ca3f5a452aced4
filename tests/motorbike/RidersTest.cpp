/*
 * Rides a minimal motorbike with different controllers and checks the parts that follow its
 * motion. Scenes are built from JSON text, input is written to the scene's scripted input, and
 * Step lets frames pass before speed, steering or pose is read. PlainBike holds the shared bike;
 * the bone test needs no vehicle and builds a scene of its own.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/sprites/Sprite.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDriver.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BoneTransform.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The smallest motorbike that can be ridden, on a plane, with a controller and riders of the
/// test's choice.
class PlainBike : public GameScene
{
public:
    // The controller text goes among the bike's own components, the riders among its children next
    // to the wheels, and the objects beside the bike at the top level. Each must be valid JSON
    // without a leading comma of its own, as the last two are joined on by AndMore.
    explicit PlainBike(const std::string& controller, const std::string& riders = "",
                       const std::string& objects = "")
        : GameScene(R"({"name": "Bike", "layer": "Vehicle", "components": [
                {"type": "BoxCollider", "centre": [0, 0.8, 0], "size": [0.3, 0.5, 1.4]},
                {"type": "Rigidbody", "mass": 600},
                {"type": "BikeAxles", "frontAxle": {"wheel": "Front", "maxSteeringAngle": 25},
                                      "rearAxle": {"wheel": "Rear"}},
                {"type": "BikeDrivetrain", "finalDriveRatio": 4}, )" +
                    controller + R"(, {"type": "BikeDynamics", "centerOfMass": "COG"}],
             "children": [{"name": "COG", "position": [0, 0.5, 0]},
                {"name": "Front", "layer": "Vehicle", "position": [0, 0.4, 0.7], "components": [{"type": "BikeWheel"}]},
                {"name": "Rear", "layer": "Vehicle", "position": [0, 0.4, -0.7], "components": [{"type": "BikeWheel"}]})" +
                    AndMore(riders) + "]}" + AndMore(objects))
    {
        // The ground must exist before the game starts and the frames run, or the bike would fall.
        // The 50 steps let it come to rest on its wheels, so that tests begin from a standing
        // bike.
        AddGround({}, {1000, 1, 1000});
        Level().StartGame();
        Step(50);
    }

    BikeController& Rider() const { return Get<BikeController>("Bike"); }
    BikeDrivetrain& Gearbox() const { return Get<BikeDrivetrain>("Bike"); }
    float Speed() const { return Get<Rigidbody>("Bike").Velocity().z; }
};

} // namespace

TEST(AxisBikeController, RidesByNamedAxes)
{
    PlainBike bike(R"({"type": "AxisBikeController", "throttleAxis": "joystickAxis12",
                       "steerAxis": "joystickAxis1"})");
    // The axis keeps this value until a test changes it, so the throttle stays open through the
    // later steps as well.
    bike.input->next.axes["joystickAxis12"] = 1.0f;
    bike.Step(150);
    EXPECT_GT(bike.Speed(), 3.0f);
    bike.input->next.axes["joystickAxis1"] = -0.5f;
    bike.Step(100);
    EXPECT_LT(bike.Rider().steering, -0.05f);

    const int gear = bike.Gearbox().gear;
    // With the automatic left on, the gearbox could change gear by itself and the count below
    // would prove nothing.
    bike.Gearbox().automatic = false;
    // The axis is held for all 100 frames, yet the gear may rise by just one: the shift answers to
    // the press, not to the time it is held.
    bike.input->next.axes["ShiftUp"] = 1.0f;
    bike.Step(100);
    EXPECT_EQ(bike.Gearbox().gear, gear + 1) << "once for each press";
}

TEST(MobileBikeController, RidesByTiltAndButtonsOfItsOwn)
{
    PlainBike bike(
        R"({"type": "MobileBikeController", "throttleButton": {"texture": "/Throttle"}})", "",
        R"({"name": "Throttle", "components": [
                            {"type": "Sprite", "width": 200, "height": 200}]})");
    const Sprite& button = bike.Get<Sprite>("Throttle");
    // Touches are given in screen coordinates, so the button's place in the world is projected
    // through the main camera first.
    const Vector3 place = Camera::Main()->WorldToScreen(button.Transform().Position());
    // The sideways tilt of -0.5 is what steers here. No steering axis is set, so steerInput below
    // -0.4 must come from the tilt.
    bike.input->next.acceleration = {-0.5f, -0.8f, 0};
    bike.input->TouchDown({place.x, place.y});
    bike.Step(10);
    EXPECT_FLOAT_EQ(button.Colour().a, 0.2f) << "shows that it is pressed";
    bike.Step(140);
    EXPECT_GT(bike.Speed(), 3.0f);
    EXPECT_LT(bike.Rider().steerInput, -0.4f);
    // Lifting the finger at the same place ends the press. Five frames later the button has its
    // resting alpha of 0.3 again and the throttle input is exactly zero.
    bike.input->TouchUp({place.x, place.y});
    bike.Step(5);
    EXPECT_FLOAT_EQ(button.Colour().a, 0.3f);
    EXPECT_EQ(bike.Rider().throttleInput, 0.0f);
}

TEST(BikeDriver, LagsBehindAndTurnsItsHead)
{
    PlainBike bike(R"({"type": "TouchScreenBikeController"})",
                   R"({"name": "Seat", "position": [0, 0.9, 0], "children": [
                        {"name": "Rider", "components": [{"type": "BikeDriver"}]}]})");
    const Transform& seat = FindObject("Seat")->Transform();
    // Euler angles may come back as 350 instead of -10. DeltaAngle from 0 gives the signed
    // difference, which can be compared with small values near zero.
    EXPECT_NEAR(DeltaAngle(0, seat.LocalEulerAngles().x), 10, 0.5f) << "bent forward at rest";
    // The bike faces along z, so a speed along x pushes it sideways and the seat has to lean about
    // its z axis.
    bike.Get<Rigidbody>("Bike").SetVelocity({3, 0, 0});
    bike.Step(5);
    EXPECT_GT(std::abs(DeltaAngle(0, seat.LocalEulerAngles().z)), 0.2f);
}

TEST(BoneTransform, FollowsAlongChosenAxes)
{
    GameScene scene(R"({"name": "Hand", "position": [1, 2, 3]},
                       {"name": "Follower", "rotation": [10, 20, 30], "components": [
                            {"type": "BoneTransform", "targetTransform": "/Hand",
                             "positionAxis": [1, 0, 1], "rotationAxis": [0, 1, 0]}]})");
    scene.Step();
    const Transform& follower = FindObject("Follower")->Transform();
    // The marked axes x and z arrive from the hand as 1 and 3, while y stays at 0 instead of
    // becoming 2. In the rotation the marked y keeps the follower's 20 degrees, and the unmarked x
    // goes from 10 to 0.
    EXPECT_EQ(follower.Position(), Vector3(1, 0, 3));
    EXPECT_NEAR(follower.EulerAngles().y, 20, 0.1f);
    EXPECT_NEAR(DeltaAngle(0, follower.EulerAngles().x), 0, 0.1f);
}
