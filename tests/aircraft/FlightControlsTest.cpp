/*
 * Works the flight controls with simulated touches and checks what arrives in PlayerInput,
 * FlightManager and the stored preferences. The scenes are built from JSON around a shared
 * touchable surface. Touches take effect over the steps that follow, so a test steps the scene
 * before it reads a value that a finger has changed.
 */
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlightOptions.h"
#include "game/boats/AnalogInputHelper.h"
#include "game/controls/PlayerInput.h"
#include "game/saving/RemotePrefsAgent.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The box reaches 45 to either side of its middle. With cancelOnExitCollider off a drag goes on
// outside it, which the joystick test needs when it pulls down to -50.
const std::string surface =
    R"({"type": "BoxCollider", "size": [90, 90, 1]}, {"type": "ObserverCollider", "cancelOnExitCollider": false})";

/// Something to touch, with its component and what is below it.
std::string Control(const std::string& component, const std::string& children)
{
    return R"({"name": "Control", "components": [)" + surface + "," + component +
           R"(], "children": [)" + children + "]}";
}

} // namespace

TEST(FlightJoystick, ComesUpUnderTheFingerAndSpringsBack)
{
    InterfaceScene scene(
        Control(R"({"type": "FlightJoystick", "joystickRange": 20, "joystickPad": "Total/Knob",
                    "joystickOuterRing": "Total/Ring", "joystickTotal": "Total"})",
                R"({"name": "Total", "children": [{"name": "Knob"}, {"name": "Ring"}]})"));
    const PlayerInput& player = PlayerInput::Instance();
    scene.input->TouchDown(scene.PixelAt({15, -10}));
    scene.Step(3);
    // The whole stick has moved to the finger, so the touch itself is the neutral point and gives
    // no deflection.
    EXPECT_NEAR(FindObject("Control/Total")->Transform().Position().x, 15, 0.5f);
    EXPECT_EQ(player.CyclicLeftRight(), 0.0f);

    // From (15, -10) the finger goes 10 right and 40 down. With a range of 20 that is 10 / 20 =
    // 0.5 and -40 / 20 = -2, held at -1. The sideways value stays 0.5, so the axes are limited
    // separately.
    scene.input->TouchMove(scene.PixelAt({25, -50}));
    scene.Step(60);
    EXPECT_NEAR(player.CyclicLeftRight(), 0.5f, 0.03f);
    EXPECT_NEAR(player.CyclicUpDown(), -1.0f, 0.03f) << "the ring ends there";

    scene.input->TouchUp({});
    scene.Step(2);
    // The input drops to 0 at once, while the picture takes longer to glide back.
    EXPECT_EQ(player.CyclicUpDown(), 0.0f);
    scene.Step(100);
    EXPECT_NEAR(FindObject("Control/Total")->Transform().Position().x, 0, 0.1f);
}

TEST(ThrottleController, StaysWhereItIsLeftUntilTheLevelIsRestarted)
{
    InterfaceScene scene(Control(
        R"({"type": "ThrottleController", "leverTrans": "Knob", "leverTrans_MAX": "End"})",
        R"({"name": "Knob", "position": [0, -30, 0]}, {"name": "End", "position": [0, 30, 0]})"));
    const PlayerInput& player = PlayerInput::Instance();
    // A second source for the same "Throttle" input. As nobody touches it, it must not overwrite
    // what the lever gives.
    SceneObject& pedals = SceneObject::Create("Pedals"); // made later, and never seen here
    AnalogInputHelper::AddTo(pedals, "Throttle");
    scene.input->TouchDown(scene.PixelAt({0, -30}));
    scene.Step(3);
    // The lever runs from -30 to 30, so a finger at 0 means (0 + 30) / 60 = 0.5.
    scene.input->TouchMove(scene.PixelAt({0, 0}));
    scene.Step(150);
    scene.input->TouchUp({});
    scene.Step(50);
    // Read long after the finger has gone: unlike the stick, the lever must not spring back.
    EXPECT_NEAR(player.Throttle(), 0.5f, 0.02f);
}

TEST(FlightOptions, AreKeptAndReachTheFlight)
{
    // The surfaces lie 200 and 300 away from the first, farther than their boxes reach, so a touch
    // in the middle meets the invert button alone.
    InterfaceScene scene(R"({"name": "Flight", "components": [{"type": "FlightManager"}]},
        {"name": "Invert", "components": [)" +
                         surface + R"(, {"type": "InvertJoystickButton"}]},
        {"name": "Casual", "position": [0, 200, 0], "components": [)" +
                         surface +
                         R"(]}, {"name": "Pro", "position": [0, 300, 0], "components": [)" +
                         surface + R"(]},
        {"name": "Mode", "components": [{"type": "SteeringModeSwitch", "ocCas2": "/Casual", "ocPro": "/Pro"}]})");
    const FlightManager& flight = *FlightManager::Instance();
    EXPECT_FALSE(flight.isInputModeInvert);
    EXPECT_EQ(flight.flightSimulatorType, FlightSimulatorTypes::casual2);

    scene.input->TouchDown(scene.PixelAt({0, 0}));
    scene.Step(2);
    // Pressing is enough; the finger has not been lifted yet.
    EXPECT_TRUE(flight.isInputModeInvert);
    EXPECT_EQ(RemotePrefsAgent::GetInt("invertInput"), 1);

    // Set directly, without a touch. The mode has to reach the running flight and the stored value
    // alike.
    Find<SteeringModeSwitch>()->SetModeVal(FlightSimulatorTypes::pro);
    EXPECT_EQ(flight.flightSimulatorType, FlightSimulatorTypes::pro);
    EXPECT_EQ(RemotePrefsAgent::GetInt("GameSteeringFlightMode"), 1);
    EXPECT_EQ(SteeringModeSwitch::StoredMode(), FlightSimulatorTypes::pro);
}
