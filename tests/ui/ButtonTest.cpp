#include "game/ui/buttons/Button.h"

#include "engine/render/Camera.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Counts what happens to a button.
struct Presses : Referable
{
    explicit Presses(Button& button)
    {
        button.ButtonUp.Add(this, &Presses::HandleUp);
        button.ButtonCancel.Add(this, &Presses::HandleCancel);
    }

    void HandleUp(Button&) { ++ups; }
    void HandleCancel(Button&) { ++cancels; }

    int ups = 0;
    int cancels = 0;
};

} // namespace

TEST(Buttons, ArePressedByAFingerThatStaysOnThem)
{
    GameScene scene(R"({"name": "Touches", "position": [0, 0, -50], "components": [
            {"type": "Camera", "isOrthographic": true, "orthographicSize": 100},
            {"type": "DragObserver", "Cam": "."}]},
        {"name": "Go", "components": [{"type": "BoxCollider", "size": [40, 40, 1]},
            {"type": "ObserverCollider"}, {"type": "Button", "buttonAnimationType": "None"}]})");
    Presses presses(scene.Get<Button>("Go"));
    const Camera& camera = scene.Get<Camera>("Touches");
    const auto place = [&](float x) {
        const Vector3 pixel = camera.WorldToScreen({x, 0, 0});
        return Vector2{pixel.x, pixel.y};
    };

    scene.input->TouchDown(place(5));
    scene.Step();
    EXPECT_EQ(presses.ups, 0);
    scene.input->TouchUp(place(5));
    scene.Step();
    EXPECT_EQ(presses.ups, 1);

    scene.input->TouchDown(place(5));
    scene.Step();
    scene.input->TouchMove(place(60));
    scene.Step();
    scene.input->TouchUp(place(60));
    scene.Step();
    EXPECT_EQ(presses.ups, 1) << "the finger slid off";
    EXPECT_EQ(presses.cancels, 1);

    DragObserver::SetBlockTouches(true);
    scene.input->TouchDown(place(5));
    scene.Step();
    scene.input->TouchUp(place(5));
    scene.Step();
    DragObserver::SetBlockTouches(false);
    EXPECT_EQ(presses.ups, 1);
}
