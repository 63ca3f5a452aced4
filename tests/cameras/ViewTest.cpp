/*
 * Checks the button that steps through a list of camera views, and the component that copies
 * single angles from another object. The first test releases the button and reads the index of the
 * view shown; the second compares angles after one frame.
 */
#include "game/cameras/CameraFreeMove.h"
#include "game/cameras/Followers.h"
#include "game/cameras/ToggleView.h"
#include "game/ui/buttons/Button.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Cameras::CameraFreeMove;

TEST(ToggleView, StepsThroughTheViewsAndFirstBackToAMovedOne)
{
    InterfaceScene scene(
        R"({"name": "CarCamera", "components": [{"type": "CarCameras"}], "children": [{"name": "Eye", "components": [{"type": "Camera"}]}]},
           {"name": "View", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"}, {"type": "CameraFreeMove"}]},
           {"name": "Toggle", "components": [{"type": "Button"}, {"type": "ToggleView", "views": [
                {"cameraType": "Outside"}, {"cameraType": "Outside", "cameraPosition": "Front"}, {"cameraType": "Cabin"}]}]})");
    Button& button = scene.Get<Button>("Toggle");
    const auto shown = [&] { return scene.Get<ToggleView>("Toggle").CurrentView(); };
    // The list starts at view 0, so the first release shows 1.
    button.Release();
    EXPECT_EQ(shown(), 1);
    // Reports a camera moved by hand. The next release then only restores view 1, and the one
    // after it goes on to 2.
    CameraFreeMove::Instance()->OnCameraMoved();
    button.Release();
    EXPECT_EQ(shown(), 1) << "the same view again";
    button.Release();
    EXPECT_EQ(shown(), 2);
    button.Release();
    // After the last of the three views the index goes round to 0.
    EXPECT_EQ(shown(), 0);
}

TEST(Followers, TakeOverTheChosenAngles)
{
    GameScene scene(R"({"name": "Anchor", "rotation": [10, 200, 30]},
        {"name": "Follower", "rotation": [5, 0, 0], "components": [
            {"type": "FolowObjectRotation", "anchor": "/Anchor", "axisY": true}]})");
    scene.Step();
    const Vector3 angles = FindObject("Follower")->Transform().LocalEulerAngles();
    EXPECT_NEAR(angles.x, 5, 0.1f);
    EXPECT_NEAR(angles.y, 200, 0.1f);
    EXPECT_NEAR(angles.z, 0, 0.1f);
}
