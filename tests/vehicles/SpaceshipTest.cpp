/*
 * Checks three pieces of vehicle control on small hand-made scenes: the thrusters of a spaceship,
 * the torque that rights a car in the air and the smoothed input of a rider's animation. The
 * expected numbers follow from forces, angles or rates over steps of 0.02 seconds.
 */
#include "game/vehicles/Spaceship.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Rigidbody.h"
#include "game/controls/PlayerInput.h"
#include "game/vehicles/AirAlignUp.h"
#include "tests/support/Clips.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Spaceship, FliesByItsThrustersInEachMode)
{
    // All push along the nose, whichever way that looks.
    for (const std::string mode : {"AtPosition", "Relative", "Simple"})
    {
        // The ship is turned by 90 degrees so that its nose lies along the world's x; a thruster
        // mode that mixed up local and world axes would push it elsewhere.
        GameScene scene(R"({"name": "Ship", "rotation": [0, 90, 0], "components": [
                {"type": "Rigidbody", "usesGravity": false, "mass": 10000}, {"type": "BoxCollider"},
                {"type": "TouchSpaceshipController"}, {"type": "Spaceship", "thrustersType": ")" +
                        mode + R"("}],
             "children": [
                {"name": "Back", "rotation": [0, 180, 0], "components": [{"type": "Thruster", "maxForce": 10000}]},
                {"name": "Side", "components": [{"type": "Thruster", "thrusterType": "Horizontal", "maxForce": 10000}]}]})");
        const Spaceship& ship = scene.Get<Spaceship>("Ship");
        PlayerInput::Instance().UseRemote = true;
        PlayerInput::Instance().remoteThrottle = 1;
        // 10000 N on 10000 kg give 1 m/s², and 51 steps last about a second, hence a speed of 1.
        scene.Step(51);
        EXPECT_NEAR(ship.Rigidbody()->Velocity().x, 1, 0.03f) << mode;
        EXPECT_EQ(ship.Transform().EulerAngles().y, 90);

        PlayerInput::Instance().remoteThrottle = 0;
        PlayerInput::Instance().remoteSteer = 1;
        scene.Step(20);
        EXPECT_GT(ship.Transform().EulerAngles().y, 90) << mode;
        // PlayerInput outlives the scene, so the steering is let go before the next mode starts.
        PlayerInput::Instance().remoteSteer = 0;
    }
}

TEST(AirAlignUp, TurnsBackWhatLeansAndKeepsTheHeading)
{
    GameScene scene;
    Transform& car = SceneObject::Create("Car").Transform();
    car.SetEulerAngles({0, 70, 0});
    EXPECT_EQ(UprightTorque(car), Vector3());
    car.SetEulerAngles({30, 70, 0}); // nose down
    // The torque is in the car's own axes. The sine of 30 degrees is 0.5; in world axes a heading
    // of 70 would leave only 0.5 * cos(70) = 0.17 of it in x.
    EXPECT_LT(UprightTorque(car).x, -0.4f);
    EXPECT_NEAR(UprightTorque(car).z, 0, 1e-4f);
    car.SetEulerAngles({0, 70, 90});
    EXPECT_LT(UprightTorque(car).z, -0.9f);
}

TEST(QuadRider, FollowsTheHandlebarSmoothly)
{
    GameScene scene;
    ProvideJson<AnimationClip>("ride", R"({"loop": true, "length": 1, "tracks": {}})");
    Animator& rider = scene.Add<Animator>();
    rider.SetController(ProvideJson<AnimatorController>("rider", R"({
        "parameters": {"steerInput": 0.0, "throttleInput": 0.0, "Steer": 0.0, "Throttle": 0.0, "Ready": 0.3},
        "states": {"Ride": {"clip": "ride", "behaviours": [
            {"type": "RestetParams", "paramsToReset": [{"paramName": "Ready", "paramType": "Float"}]},
            {"type": "SmoothInput", "speed": 2}, {"type": "UpdateParam", "floatParamsToUpdate": ["Ready"]}]}}})"));
    rider.SetFloat("steerInput", -1);
    // Twenty of the steps make 0.4 seconds: at speed 2 "Steer" covers 0.8 of its way to -1, and
    // "Ready" gains 0.4. Had RestetParams not cleared the 0.3 first, "Ready" would be near 0.7.
    scene.Step(21);
    EXPECT_NEAR(rider.GetFloat("Steer"), -0.8f, 0.05f);
    EXPECT_NEAR(rider.GetFloat("Ready"), 0.4f, 0.03f) << "from 0 on";
    // By now both have had time to run past their ends, so the exact values show that they stop
    // there.
    scene.Step(60);
    EXPECT_EQ(rider.GetFloat("Steer"), -1);
    EXPECT_EQ(rider.GetFloat("Ready"), 1);
}
