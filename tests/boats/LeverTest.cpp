/*
 * Checks how a simulated finger on a boat's lever becomes throttle, brake and steering values.
 * Each test builds a lever in an interface scene of its own, moves the finger by a share of the
 * lever's way, lets frames pass and then reads the player's input. The last test goes the other
 * way round and lets a key move the knob.
 */
#include "game/boats/AnalogBarController.h"
#include "game/controls/PlayerInput.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A lever that moves up to 40 m from its middle, and the finger that holds it.
class Lever
{
public:
    explicit Lever(const std::string& type)
        : scene(R"({"name": "Lever", "components": [
                       {"type": "BoxCollider", "size": [90, 90, 1]}, {"type": "ObserverCollider", "cancelOnExitCollider": false},
                       {"type": "AnalogBarController", "leverType": ")" +
                type +
                R"(", "leverTrans": "Knob", "leverTrans_MAX": "End", "sensitivity": 20,
                        "dotsGreen": ["1", "2", "3", "4"]}],
                    "children": [{"name": "Knob"}, {"name": "End", "position": [40, 40, 0]},
                        {"name": "1"}, {"name": "2"}, {"name": "3"}, {"name": "4"}]})")
    {
    }

    /// Holds the lever at a share of its way, -1 to 1.
    void Hold(float share)
    {
        // The share goes to both axes, so upright and sideways levers need no separate code: 0.45
        // gives the point (18, 18).
        const Vector2 pixel = scene.PixelAt(Vector2{share, share} * 40.0f);
        // Only the first hold after a release puts the finger down; later ones move the same
        // touch.
        isHeld ? scene.input->TouchMove(pixel) : scene.input->TouchDown(pixel);
        isHeld = true;
        scene.Step(60);
    }

    void LetGo()
    {
        scene.input->TouchUp({});
        isHeld = false;
        scene.Step(2);
    }

    bool IsLit(const std::string& dot) const { return FindObject(dot) != nullptr; }

    InterfaceScene scene;
    PlayerInput& player = PlayerInput::Instance();
    bool isHeld = false;
};

} // namespace

TEST(BoatLevers, GiveThrottleAboveTheMiddleAndBrakeBelowIt)
{
    Lever lever("vertical");
    lever.Hold(0.45f);
    EXPECT_NEAR(lever.player.Throttle(), 0.45f, 0.01f);
    EXPECT_TRUE(lever.IsLit("2"));
    EXPECT_FALSE(lever.IsLit("3"));
    // The finger is now at 80, outside the collider, which ends at 45; cancelOnExitCollider is
    // false, so the touch goes on.
    lever.Hold(2.0f);
    EXPECT_NEAR(lever.player.Throttle(), 1.0f, 0.01f) << "it has an end";
    lever.Hold(-1.0f);
    EXPECT_EQ(lever.player.Throttle(), 0.0f);
    EXPECT_NEAR(lever.player.Brakes(), 1.0f, 0.01f);
    lever.Hold(0.1f);
    EXPECT_EQ(lever.player.Throttle() + lever.player.Brakes(), 0.0f) << "it snaps to the middle";
    EXPECT_EQ(FindObject("Knob")->Transform().Position(), Vector3());

    lever.Hold(1.0f);
    lever.LetGo();
    EXPECT_EQ(lever.player.Throttle(), 0.0f) << "it springs back";
    // A further wait catches a value that returns after the release.
    lever.scene.Step(20);
    EXPECT_EQ(lever.player.Throttle(), 0.0f) << "and stays there";
}

TEST(BoatLevers, SteerSidewaysOrGiveThrottleAlone)
{
    {
        // The inner scope ends this lever's scene before the next one creates objects of the same
        // names.
        Lever rudder("horizontal");
        rudder.Hold(-0.5f);
        EXPECT_NEAR(rudder.player.Steer(), -0.5f, 0.01f);
    }
    Lever throttle("heli");
    throttle.Hold(-1.0f);
    EXPECT_EQ(throttle.player.Throttle(), 0.0f);
    throttle.Hold(1.0f);
    EXPECT_NEAR(throttle.player.Throttle(), 1.0f, 0.01f);
}

TEST(BoatLevers, ShowWhatAKeyAsksFor)
{
    Lever lever("vertical");
    lever.player.keyBrakes = 1.0f;
    lever.scene.Step(2);
    EXPECT_FLOAT_EQ(FindObject("Knob")->Transform().Position().y, -40.0f);

    // The key is let go first, so that the throttle comes from the finger alone.
    lever.player.keyBrakes = 0.0f;
    lever.Hold(0.5f);
    EXPECT_NEAR(lever.player.Throttle(), 0.5f, 0.01f) << "a finger finds it at rest";
}
