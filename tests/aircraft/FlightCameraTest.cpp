/*
 * Checks that a camera following a steadily turning aeroplane turns just as steadily at low and
 * high frame rates.
 */
#include "game/aircraft/FlightCamera.h"

#include "engine/physics/Rigidbody.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(FlightCamera, TurnsEvenlyAtAnyFrameRate)
{
    GameScene scene(R"({"name": "Aeroplane", "components": [{"type": "Rigidbody"}]},
        {"name": "Outside", "components": [{"type": "FlightCamera", "target": "/Aeroplane"}],
         "children": [{"name": "Lens", "components": [{"type": "Camera"}]}]})");
    constexpr float speed = 30.0f; // degrees per second
    Rigidbody& plane = scene.Get<Rigidbody>("Aeroplane");
    // Without gravity and drag nothing changes the turn, so the expected speed holds throughout.
    plane.SetUsesGravity(false);
    plane.SetAngularDrag(0);
    plane.SetAngularVelocity({0, speed * degreesToRadians, 0});
    // Gives the camera time to settle behind its target before it is measured.
    scene.Step(200);
    const Transform& camera = scene.Get<FlightCamera>("Outside").Transform();
    for (const float rate : {15.0f, 60.0f, 144.0f})
    {
        float last = 0.0f;
        for (int frame = 0; frame < 30; ++frame)
        {
            scene.Step(1, 1.0 / rate);
            const float heading = camera.EulerAngles().y;
            // The first frame at a new rate has no earlier heading to compare with.
            if (frame > 0)
            {
                // Degrees per frame times frames per second: at 15 frames, 2 * 15 = 30. DeltaAngle
                // bridges the jump from 360 to 0.
                EXPECT_NEAR(DeltaAngle(last, heading) * rate, speed, 1) << rate;
            }
            last = heading;
        }
    }
}
