/*
 * Checks an interface element that follows an object of the world: the object is seen through one
 * camera and the element placed before another, that of the interface. The cases are a target in
 * view, one far outside the picture and one too high for words to hang above it. Each test sets
 * worldCam before the first frame, since the scene's text gives just the interface's camera.
 */
#include "game/hud/TranslatePosition.h"

#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(TranslatePosition, FollowsAThingInTheWorldAndPointsToItFromTheEdge)
{
    InterfaceScene scene(R"({"name": "Eye", "components": [{"type": "Camera"}]},
        {"name": "Car", "position": [0, 0, 20]},
        {"name": "Arrow", "components": [{"type": "TranslatePosition", "guiCam": "/Touches",
            "worldTarget": "/Car", "clampToScreen": true, "isPointer": true}]})");
    TranslatePosition& arrow = scene.Get<TranslatePosition>("Arrow");
    arrow.worldCam = &scene.Get<Camera>("Eye");
    Transform& car = FindObject("Car")->Transform();
    scene.Step();
    // The car is straight ahead of the eye, so the arrow is in the middle.
    EXPECT_NEAR(arrow.Transform().Position().x, 0, 0.1f);
    EXPECT_NEAR(arrow.Transform().Position().z, -49.5f, 1e-3f) << "before the interface's camera";

    // The screen is 16 by 9 and reaches 100 units up from its middle, so 177.8 to the side.
    const float halfWidth = 100.0f * 16 / 9; // of the screen, in the interface's world
    // 500 to the right at a distance of 20 is far outside the picture. The arrow stops at the
    // right edge and turns by 90 degrees to point there.
    car.SetPosition({500, 0, 20});
    scene.Step();
    EXPECT_NEAR(arrow.Transform().Position().x, halfWidth, 0.1f);
    EXPECT_NEAR(arrow.Transform().LocalEulerAngles().z, 90, 0.1f);
}

TEST(TranslatePosition, HidesWordsThatWouldHangBelowTheirPlace)
{
    InterfaceScene scene(R"({"name": "Eye", "components": [{"type": "Camera"}]}, {"name": "Bay"},
        {"name": "Words", "components": [{"type": "TranslatePosition", "guiCam": "/Touches",
            "worldTarget": "/Bay", "targetOffsetOutsideCam": [0, 6, 0], "highest": 0.7, "scaleWithDistance": true}]})");
    TranslatePosition& words = scene.Get<TranslatePosition>("Words");
    words.worldCam = &scene.Get<Camera>("Eye");
    Transform& bay = FindObject("Bay")->Transform();

    // The offset lifts the words 6 above the bay at a distance of 10, and "highest" holds them at
    // 0.7 of the screen.
    bay.SetPosition({0, 0, 10});
    scene.Step();
    EXPECT_GT(words.Transform().LocalScale().x, 0) << "they stop on their way up";
    bay.SetPosition({0, 3, 10});
    scene.Step();
    EXPECT_GT(words.Transform().LocalScale().x, 0) << "they are just below it";
    bay.SetPosition({0, 8, 10});
    scene.Step();
    // The words are hidden by a scale of zero, so a scale above zero is what the other cases look
    // for.
    EXPECT_EQ(words.Transform().LocalScale().x, 0) << "the place itself is higher";
}
