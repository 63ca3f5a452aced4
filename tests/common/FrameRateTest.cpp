/*
 * Plays the same third of a second at four frame rates and expects the same picture at the end of
 * each. Every rate builds a fresh scene from one description, sets the throttle, puts a finger on
 * the garage and then alternates finger moves with scene steps. Afterwards a table of readers
 * compares angles, positions and scales with values that do not depend on the rate.
 */
#include "game/controls/PlayerInput.h"
#include "game/economy/GarageRotation.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/ui/touch/ObserverTouch.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

#include <functional>

using namespace engine;

namespace
{

/// Things that go on by themselves, and two that somebody moves.
constexpr const char* things = R"(
    {"name": "Sweep", "components": [{"type": "RotateObject", "Axis": [0, 0, 2]}]},
    {"name": "Boat", "components": [
        {"type": "RuddersAndPropellersRotation", "propellers": ["Propeller"]}],
        "children": [{"name": "Propeller"}]},
    {"name": "Pulse", "components": [{"type": "Poping", "CanPoping": true}]},
    {"name": "Lights", "components": [{"type": "DeluxeLightAnim", "lightOff": "Off", "lightOn": "On"}],
        "children": [{"name": "Off"}, {"name": "On"}]},
    {"name": "Text", "components": [
        {"type": "GuiTranslateObject", "delta": true, "hideOrDeltaPos": [100, 0, 0], "showAnimAtAwake": true}]},
    {"name": "Garage", "components": [{"type": "DragObserver"},
        {"type": "GarageRotation", "platformParent": "Platform", "zoomCamera": false}],
        "children": [{"name": "Platform"}]})";

float AngleOf(const char* name, float Vector3::*axis)
{
    // The angle is taken as a signed difference from 0, so a platform turned backwards reads as
    // -18 and not as 342.
    return DeltaAngle(0, FindObject(name)->Transform().EulerAngles().*axis);
}

} // namespace

TEST(FrameRate, ChangesNothingThatCanBeSeen)
{
    // The readers look their objects up by name on each call, because the table outlives the
    // scenes, which are rebuilt for each rate.
    const struct
    {
        const char* what;
        std::function<float()> read;
        float expected; ///< after the scene's first frame and the time below
        float tolerance;
    } sights[] = {
        {"a radar's sweep", [] { return AngleOf("Sweep", &Vector3::z); }, 42.4f, 0.1f},
        {"a propeller that starts", [] { return AngleOf("Propeller", &Vector3::z); }, 77.5f, 8},
        {"a pulsing button", [] { return FindObject("Pulse")->Transform().LocalScale().x; }, 1,
         0.01f},
        {"blinking lights", [] { return FindObject("Lights/On") != nullptr ? 1.0f : 0.0f; }, 0, 0},
        {"a text that slides in", [] { return FindObject("Text")->Transform().Position().x; }, 16,
         6},
        {"a platform under a finger", [] { return AngleOf("Platform", &Vector3::y); }, -18, 2},
    };
    constexpr double time = 1.0 / 3.0; // s
    for (const int rate : {15, 30, 60, 144})
    {
        GameScene scene(things);
        PlayerInput::Instance().UseRemote = true;
        PlayerInput::Instance().remoteThrottle = 1;
        GarageRotation& garage = scene.Get<GarageRotation>("Garage");
        ObserverTouch finger(*DragObserver::Instance(), 0);
        finger.position.x = 100;
        garage.HandleColliderTouchDown(finger);
        const int frames = rate / 3;
        for (int frame = 0; frame < frames; ++frame)
        {
            // Distance and time are both divided by the number of frames, which keeps their totals
            // equal. At 15 frames a second there are 5 steps of 60 units and 1/15 s, at 60 there
            // are 20 steps of 15 units and 1/60 s.
            finger.position.x += 300.0f / static_cast<float>(frames);
            garage.HandleColliderMoving(finger);
            scene.Step(1, time / frames);
        }
        for (const auto& [what, read, expected, tolerance] : sights)
        {
            EXPECT_NEAR(read(), expected, tolerance)
                << what << " at " << rate << " frames a second";
        }
    }
}
