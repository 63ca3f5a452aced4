/*
 * Drives the on-screen controls with a simulated finger, with tilt values and with keys, and reads
 * the result from the shared PlayerInput. Each scene is described as text, so a control and its
 * colliders are built together. The finger hands its touches straight to one collider, and scene
 * steps then let the controls pass their state on. The keyboard tests go both ways: keys must
 * drive the vehicle, and the controls on the screen must move as if they were touched.
 */
#include "engine/sprites/Sprite.h"
#include "game/controls/Pedal.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SeamlessControllGroup.h"
#include "game/controls/SteeringAccelerometer.h"
#include "game/controls/SteeringWheelGUI.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

namespace
{

/// A finger that touches one thing only.
struct Finger
{
    // The object must exist in the scene and carry an ObserverCollider, since both are used
    // without a check. The scene has to outlive the finger, which keeps only a reference to the
    // collider.
    explicit Finger(const std::string& objectName)
        : collider(*FindObject(objectName)->GetComponent<ObserverCollider>()),
          touch(observer, 0)
    {
    }

    void Down(Vector2 place)
    {
        touch.worldPosition = place;
        collider.TouchDown(touch);
    }
    void Move(Vector2 place)
    {
        touch.worldPosition = place;
        collider.Moving(touch);
    }
    void Up() { collider.TouchUp(touch); }

    // Members are initialised in this order, and the touch is built from the observer, so the
    // observer has to come first.
    DragObserver observer;
    ObserverCollider& collider;
    ObserverTouch touch;
};

Vector2 OnCircle(float clockwiseDegrees)
{
    // Sine and cosine are swapped against the usual order so that 0 degrees is at the top and
    // angles grow clockwise: 0 gives (0, 20) and 90 gives (20, 0).
    const float angle = clockwiseDegrees * degreesToRadians;
    return Vector2{std::sin(angle), std::cos(angle)} * 20.0f;
}

} // namespace

TEST(SteeringWheel, TurnsWithTheFingerAndBackInTimeWithHowFarItWasTurned)
{
    GameScene scene(R"({"name": "Steer", "components": [
        {"type": "Sprite"}, {"type": "BoxCollider"}, {"type": "ObserverCollider"},
        {"type": "SteeringWheelGUI"}]})");
    const SteeringWheelGUI& wheel = scene.Get<SteeringWheelGUI>("Steer");
    Finger finger("Steer");

    finger.Down(OnCircle(0));
    for (int degrees = 10; degrees <= 90; degrees += 10)
    {
        // The wheel follows in small steps of 10 degrees. A clockwise turn counts as negative, so
        // the quarter turn ends at -90.
        finger.Move(OnCircle(static_cast<float>(degrees)));
    }
    scene.Step();
    EXPECT_NEAR(wheel.CurrentAngle(), -90.0f, 0.01f);
    // The wheel ends at 540 degrees, and 90 / 540 is a sixth of full steering. The sign changes on
    // the way: a negative angle steers to the positive side.
    EXPECT_NEAR(PlayerInput::Instance().Steer(), 1.0f / 6.0f, 1e-4f) << "to the right";

    finger.Up();
    scene.Step(5);
    EXPECT_GT(PlayerInput::Instance().Steer(), 0.05f);
    scene.Step(6);
    EXPECT_EQ(PlayerInput::Instance().Steer(), 0.0f) << "a sixth of the way takes a sixth of 1 s";

    finger.Down(OnCircle(0));
    // Places on the circle repeat after 360 degrees, so the wheel can only get further by adding
    // up the changes between moves. The finger asks for 1000 degrees and the wheel stops at 540.
    for (int degrees = 0; degrees <= 1000; degrees += 20)
    {
        finger.Move(OnCircle(static_cast<float>(degrees)));
    }
    EXPECT_EQ(wheel.CurrentAngle(), -540.0f) << "it has an end";
    // These two places lie on opposite sides of the middle but only 2 units away from it, so the
    // half turn between them is ignored.
    finger.Move({0, 2});
    finger.Move({0, -2});
    EXPECT_EQ(wheel.CurrentAngle(), -540.0f) << "too near to its middle to turn it";
}

TEST(SteeringWheel, ShowsWhereAKeySteers)
{
    GameScene scene(R"({"name": "Steer", "components": [
        {"type": "Sprite"}, {"type": "BoxCollider"}, {"type": "ObserverCollider"},
        {"type": "SteeringWheelGUI", "maximumAngle": 220}]})");
    const auto shown = [] { return FindObject("Steer")->Transform().EulerAngles().z; };
    PlayerInput::Instance().keySteer = -1.0f;
    scene.Step();
    // After one step the wheel has started to turn but is not there yet. Left is the positive
    // direction here, and given time it reaches the maximumAngle of the scene.
    EXPECT_GT(shown(), 0.0f);
    EXPECT_LT(shown(), 90.0f) << "to the left";
    scene.Step(200);
    EXPECT_NEAR(shown(), 220.0f, 0.1f);
    PlayerInput::Instance().keySteer = 0.0f;
}

TEST(SteeringByTilt, IsGentleAroundTheMiddleAndNeverLost)
{
    PlayerInput::minSteerSensitivity = 1.0f;
    PlayerInput::maxSteerSensitivity = 3.0f;
    PlayerInput::Instance().SetSteeringSensitivity(1.0f);
    EXPECT_EQ(SteeringAccelerometer::SteeringFor(0.0f), 0.0f);
    // A small tilt steers far less than in proportion, 0.0378 for 0.18, and equally to both sides.
    // A tilt of 0.5 already gives full steering.
    EXPECT_NEAR(SteeringAccelerometer::SteeringFor(0.18f), 0.0378f, 1e-3f);
    EXPECT_NEAR(SteeringAccelerometer::SteeringFor(-0.18f), -0.0378f, 1e-3f);
    EXPECT_EQ(SteeringAccelerometer::SteeringFor(-0.5f), -1.0f);

    // A vehicle whose sensitivity cannot be changed.
    PlayerInput::minSteerSensitivity = PlayerInput::maxSteerSensitivity = 0.0f;
    EXPECT_EQ(SteeringAccelerometer::SteeringFor(0.0f), 0.0f);
    // Equal limits leave no range to place the sensitivity in, yet the result must stay a usable
    // number. It is about 0.0406 here, and the tolerance is narrow enough to tell it from the
    // 0.0378 above.
    EXPECT_NEAR(SteeringAccelerometer::SteeringFor(0.18f), 0.0378f * 1.075f, 1e-3f);
}

TEST(Pedals, AFingerSlidesFromTheBrakeToTheThrottle)
{
    // The position is pasted into the scene text, which is why x is passed as a string.
    const auto pedal = [](const std::string& name, const std::string& x) {
        return R"({"name": ")" + name + R"(", "position": [)" + x + R"(, 0, 0], "components": [
            {"type": "Sprite"}, {"type": "BoxCollider", "size": [10, 10, 0]},
            {"type": "ObserverCollider"}, {"type": "Pedal"}]})";
    };
    GameScene scene(pedal("Brakes", "0") + "," + pedal("Throttle", "20") +
                    R"(,{"name": "Pedals", "components": [
                        {"type": "BoxCollider", "size": [40, 10, 0]}, {"type": "ObserverCollider"},
                        {"type": "SeamlessControllGroup", "controlls": ["/Brakes", "/Throttle"]}]})");
    // The pedals are 10 wide around 0 and 20, so they cover -5 to 5 and 15 to 25, and x = 10
    // touches neither. The finger itself is only ever on the group, which has to pass the touch on
    // to the right pedal.
    scene.Get<SeamlessControllGroup>("Pedals").Initialize();
    const PlayerInput& input = PlayerInput::Instance();
    Finger finger("Pedals");

    finger.Down({0, 0});
    scene.Step();
    EXPECT_EQ(input.Brakes(), 1.0f);
    finger.Move({10, 0});
    scene.Step();
    EXPECT_EQ(input.Brakes() + input.Throttle(), 0.0f) << "between them";
    finger.Move({20, 0});
    scene.Step();
    EXPECT_EQ(input.Throttle(), 1.0f);
    finger.Up();
    // No step comes before this check: letting go must release the throttle at once.
    EXPECT_EQ(input.Throttle(), 0.0f);
}

TEST(Keyboard, DrivesInPlaceOfWhatTheScreenSays)
{
    GameScene scene(R"({"name": "Throttle", "components": [
        {"type": "Sprite"}, {"type": "BoxCollider"}, {"type": "ObserverCollider"}, {"type": "Pedal"}]},
        {"name": "Keys", "components": [{"type": "KeyboardControls"}]})");
    const PlayerInput& player = PlayerInput::Instance();
    Finger finger("Throttle");
    finger.Down({});

    scene.input->Hold(Key::Down);
    scene.input->Hold(KeyOf('a'));
    scene.Step(2);
    EXPECT_EQ(player.Brakes(), 1.0f);
    EXPECT_EQ(player.Steer(), -1.0f);
    // Keys and touch work side by side: the arrow brakes while the finger keeps its pedal down.
    EXPECT_EQ(player.Throttle(), 1.0f) << "the pedal under the finger";

    finger.Up();
    scene.input->Release(Key::Down);
    scene.input->Release(KeyOf('a'));
    scene.input->Hold(Key::Up);
    scene.Step(2);
    EXPECT_EQ(player.Brakes(), 0.0f);
    EXPECT_EQ(player.Steer(), 0.0f);
    EXPECT_EQ(player.Throttle(), 1.0f);

    // The Up key stays held through the pause, so the throttle must drop now and come back
    // afterwards without a new press.
    scene.Level().PauseLevel(true);
    scene.Step();
    EXPECT_EQ(player.Throttle(), 0.0f) << "in a window the arrows choose";
    scene.Level().PauseLevel(false);
    scene.Step();
    EXPECT_EQ(player.Throttle(), 1.0f);

    // The key is still down here as well, so a switched-off KeyboardControls must not leave its
    // last value behind.
    FindObject("Keys")->SetActive(false);
    scene.Step();
    EXPECT_EQ(player.Throttle(), 0.0f) << "nobody holds the pedal";
}

TEST(Keyboard, MovesTheControlsOnTheScreen)
{
    const auto button = [](const std::string& name) {
        // The child named Down is shown only while the button is pressed, so finding it or not
        // tells the button's state.
        return R"({"name": ")" + name +
               R"(", "components": [{"type": "Button", "buttonAnimationType": "ScenodeEnabling", "buttonStates": {"stateDown": "Down"}}],
                   "children": [{"name": "Down"}]})";
    };
    GameScene scene(R"({"name": "Throttle", "components": [
        {"type": "Sprite"}, {"type": "BoxCollider"}, {"type": "ObserverCollider"}, {"type": "Pedal"}]},
        {"name": "HandBrake", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
            {"type": "HandBrake", "model": ".", "targetRotation": [0, 0, 30]}]},
        {"name": "Steer", "components": [{"type": "ButtonSteer", "buttons": {"buttonLeft": "Left", "buttonRight": "Right"}}],
         "children": [)" +
                    button("Left") + "," + button("Right") + "]}");
    PlayerInput& player = PlayerInput::Instance();
    // The key values are set directly, as this scene has no KeyboardControls that would write
    // them.
    player.keyThrottle = player.keyHandBrake = player.keySteer = 1.0f;
    scene.Step(60);
    EXPECT_LT(scene.Get<Sprite>("Throttle").Scale().y, 0.8f);
    EXPECT_NEAR(FindObject("HandBrake")->Transform().EulerAngles().z, 30.0f, 0.01f);
    EXPECT_NE(FindObject("Steer/Right/Down"), nullptr);
    EXPECT_EQ(FindObject("Steer/Left/Down"), nullptr);

    player.keyThrottle = player.keyHandBrake = player.keySteer = 0.0f;
    scene.Step(60);
    EXPECT_GT(scene.Get<Sprite>("Throttle").Scale().y, 0.95f);
    EXPECT_EQ(FindObject("HandBrake")->Transform().EulerAngles().z, 0.0f);
    EXPECT_EQ(FindObject("Steer/Right/Down"), nullptr);
}
