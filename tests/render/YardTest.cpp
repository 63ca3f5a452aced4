/*
 * Loads the yard scene into a hidden window and compares pictures of it to see that each thing in
 * it is really drawn. After four seconds of scene time the clock stands still, so two pictures
 * differ only by what the test changed in between. The test hides, clips or fades one thing at a
 * time, measures the share of changed pixels and puts the thing back before the next. At the end
 * it draws into a texture and makes sure that nothing was logged as an error.
 */
#include "engine/RegisterTypes.h"
#include "engine/app/EngineSystems.h"
#include "engine/app/Window.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/render/GlDevice.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "tests/support/GameContent.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The yard shows everything that the engine can draw, unseen by anyone but this test.
class YardTest : public testing::Test
{
protected:
    YardTest()
        : window("Test", {640, 360}, true),
          device(std::make_shared<GlDevice>()),
          clock(std::make_shared<ManualClock>()),
          world(MakePlatform())
    {
        RegisterEngineTypes();
        UseGameContent();
        AddEngineSystems(world, device);
        world.Scenes().Load("yard");
        for (int frame = 0; frame < 16; ++frame) // until the smoke has risen
        {
            // Sixteen steps of a quarter of a second make 4 seconds.
            clock->Advance(0.25);
            world.Step();
        }
    }

    /// Draws another picture of the same moment.
    std::unique_ptr<Texture> TakePicture()
    {
        // Closes the previous frame before the next one. The clock is not advanced, so smoke and
        // flag stay where they are.
        device->EndFrame();
        world.Step();
        return Screen::Capture();
    }

    /// The share of pixels, in percent, that are clearly different.
    static double Difference(const Texture& a, const Texture& b)
    {
        int different = 0;
        // Four bytes make a pixel; the alpha channel is not compared. Both pictures must have the
        // same size.
        for (std::size_t pixel = 0; pixel < a.Pixels().size(); pixel += 4)
        {
            int gap = 0;
            for (std::size_t channel = pixel; channel < pixel + 3; ++channel)
            {
                gap = std::max(gap, std::abs(a.Pixels()[channel] - b.Pixels()[channel]));
            }
            // The largest gap of the three channels counts, and up to 12 of 255 passes as equal,
            // so slight rounding is no difference.
            different += gap > 12 ? 1 : 0;
        }
        return 100.0 * different / (a.Width() * a.Height());
    }

    // Used while the members are being initialised: it hands on the clock, which must therefore be
    // declared above the world.
    Platform MakePlatform() const
    {
        Platform platform;
        platform.clock = clock;
        platform.input = std::make_shared<ScriptedInput>();
        return platform;
    }

    // Stands first so that it also catches errors from setting up the window, the device and the
    // world.
    LogCapture log;
    Window window;
    std::shared_ptr<GlDevice> device;
    std::shared_ptr<ManualClock> clock;
    World world;
};

} // namespace

TEST_F(YardTest, NothingHasVanishedFromThePicture)
{
    // Must hold first, since every share measured below would otherwise contain this noise.
    EXPECT_LT(Difference(*TakePicture(), *TakePicture()), 0.01) << "the same moment looks the same";
    const struct
    {
        const char* object;
        double leastShare; ///< of the picture that it covers, percent
    } things[] = {
        {"Yard/Station/Smoke", 0.2}, {"Yard/Station", 3}, {"Yard/Land", 3},
        {"Yard/Court", 10},          {"Yard/Lake", 1},    {"Yard/Car", 3},
        {"Yard/Lamp", 0.2},          {"Yard/Flag", 0.2},  {"Yard/Plants", 3},
        {"Menu/Panel", 5},           {"Menu/Title", 0.3}, {"Menu/Task", 0.2},
        {"Menu/Star 1", 0.2},        {"Menu/Button", 1},  {"Coins", 0.5},
        {"Speed/Needle", 0.03},
    };
    for (const auto& thing : things)
    {
        const Ref<SceneObject> object = FindObject(thing.object);
        // Stops here if the scene no longer has the object, before it is used.
        ASSERT_NE(object, nullptr) << thing.object;
        const std::unique_ptr<Texture> with = TakePicture();
        object->SetActive(false);
        EXPECT_GT(Difference(*with, *TakePicture()), thing.leastShare) << thing.object;
        // Shown again at once, so the next picture lacks only its own object.
        object->SetActive(true);
    }

    const std::unique_ptr<Texture> complete = TakePicture();

    // Clipped to its middle, the panel loses its rim.
    const Ref<Renderer> panel = FindObject("Menu/Panel")->GetComponent<Renderer>();
    const Vector3 middle = panel->Transform().Position();
    Properties clip;
    clip.SetVector("_ClipRect", {middle.x, middle.y, 50, 50});
    panel->SetOwnProperties(clip);
    const double lost = Difference(*complete, *TakePicture());
    // The lower bound shows that clipping takes something away, the upper one that it doesn't take
    // too much.
    EXPECT_GT(lost, 1);
    EXPECT_LT(lost, 10);
    // Empty properties take back the clipping, so the pictures below can be compared with the
    // complete one.
    panel->SetOwnProperties({});

    // What fades before the camera still throws its shadow.
    const Ref<Renderer> station = FindObject("Yard/Station")->GetComponent<Renderer>();
    const float away = Distance(station->Bounds().centre, Camera::Main()->Transform().Position());
    const auto fadeFrom = [&](float distance) {
        Properties fade;
        fade.SetFloat("_FadeDistance", distance);
        station->SetOwnProperties(fade);
        return TakePicture();
    };
    // At half the way to the camera the station lies beyond the fade distance and must look
    // exactly as it did without one.
    const double lostFromAfar = Difference(*complete, *fadeFrom(0.5f * away));
    // At four times the way it lies well within the fade distance and largely vanishes.
    const std::unique_ptr<Texture> faded = fadeFrom(4.0f * away);
    // Switched off, the station throws no shadow either. What the faded picture has beyond this
    // one is mainly that shadow.
    station->SetEnabled(false);
    const double shadow = Difference(*faded, *TakePicture());
    station->SetEnabled(true);
    EXPECT_EQ(lostFromAfar, 0);
    EXPECT_GT(Difference(*complete, *faded), 3);
    EXPECT_GT(shadow, 0.5);
    station->SetOwnProperties({});

    const Ref<Light> sun = FindObject("Yard/Sun")->GetComponent<Light>();
    sun->castsShadow = false;
    EXPECT_GT(Difference(*complete, *TakePicture()), 2) << "the shadow";
    // Back on before the fog goes, so that each difference has a single cause.
    sun->castsShadow = true;
    RenderSettings::Current().hasFog = false;
    EXPECT_GT(Difference(*complete, *TakePicture()), 1) << "the fog";

    // Into a texture goes the same picture, without the interface.
    RenderTexture mirror(64, 36);
    const Ref<Camera> camera = Camera::Main();
    // The texture has the window's proportions at a tenth of its size, so the view is the same.
    camera->target = &mirror;
    camera->Render();
    // The picture was drawn on the graphics device and has to be fetched before pixels can be
    // read.
    mirror.ReadBack();
    // Rows count from the bottom: 34 of 36 is near the upper edge, and 4 is near the lower one. An
    // upside-down picture would fail the comparison.
    const Colour sky = mirror.Pixel(40, 34);
    const Colour road = mirror.Pixel(20, 4);
    EXPECT_GT(sky.b, road.b + 0.1f);
    // The road must not be black, as it would be if nothing had been drawn there.
    EXPECT_GT(road.b, 0.1f);
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}
