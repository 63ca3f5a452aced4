/*
 * Draws small scenes into a real window and checks the pixels that come out. The fixture sets up
 * an orthographic camera that shows 20 by 10 units on 400 by 200 pixels, so a unit is 20 pixels
 * and the origin lies at pixel 200, 100. Tests add sprites, meshes or a GUI, step the world to
 * draw them, and let Share capture the screen and count the pixels of a colour. A scene has to be
 * stepped again after a change before Share can see it.
 */
#include "engine/RegisterTypes.h"
#include "engine/app/Window.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/GlDevice.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Texture.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteClipping.h"
#include "engine/sprites/SpriteFont.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr int width = 400;
constexpr int height = 200;

class Panel : public Component
{
public:
    void OnGui() override { Gui::Button(Rect{0, 0, 100, 50}, "MMM"); }
};

/// Looks at what the screen shows; two of its pixels are one of a sprite.
class SpritePictureTest : public testing::Test
{
protected:
    SpritePictureTest() : window("Test", {width, height, 60}, true)
    {
        RegisterEngineTypes();
        Resources::SetFolders({BuiltContentFolder()});
        renderer = &test.world.AddSystem(std::make_unique<RenderSystem>(device));
        test.world.AddSystem(std::make_unique<GuiSystem>());
        Camera& camera = test.Add<Camera>("Camera");
        camera.isOrthographic = true;
        // Half the height of the view in units: 10 units fill the 200 pixels.
        camera.orthographicSize = 5;
        camera.clearMode = ClearMode::Colour;
        camera.background = Colour::Black();
        camera.Transform().SetPosition({0, 0, -10});
    }

    /// The share of an area, in pixels from the bottom left, that has a colour.
    float Share(const Rect& area, const std::function<bool(const Colour&)>& hasColour)
    {
        const std::unique_ptr<Texture> picture = Screen::Capture();
        int count = 0;
        for (int y = 0; y < static_cast<int>(area.height); ++y)
        {
            for (int x = 0; x < static_cast<int>(area.width); ++x)
            {
                count += hasColour(
                    picture->Pixel(static_cast<int>(area.x) + x, static_cast<int>(area.y) + y));
            }
        }
        return static_cast<float>(count) / (area.width * area.height);
    }

    Window window;
    // Built after the window and before the world, because OpenGL needs a context and the render
    // system needs the device.
    std::shared_ptr<GlDevice> device = std::make_shared<GlDevice>();
    TestWorld test;
    // Owned by the world; kept here for its statistics.
    RenderSystem* renderer = nullptr;
};

bool IsRed(const Colour& colour)
{
    // The limit on green keeps white out, so no pixel counts as both red and white.
    return colour.r > 0.6f && colour.g < 0.4f;
}

bool IsWhite(const Colour& colour)
{
    return colour.r > 0.8f && colour.g > 0.8f && colour.b > 0.8f;
}

} // namespace

TEST_F(SpritePictureTest, SpritesAndLettersShowInOneDrawCall)
{
    Sprite& plate = test.Add<Sprite>("Plate");
    plate.SetFrame("white");
    plate.SetWidth(100);
    plate.SetHeight(100);
    plate.SetColour({1, 0, 0, 1});
    SpriteFont& text = test.Add<SpriteFont>("Text");
    text.SetText("MM");
    text.SetSize(50);
    // Nearer to the camera, which stands at -10, so the letters lie in front of the plate.
    text.Transform().SetPosition({0, 0, -1});
    test.Step(2);

    // The plate is 100 sprite pixels wide, which are 10 units or 200 screen pixels, so it covers
    // columns 100 to 300.
    const Rect all{100, 0, 200, 200};
    EXPECT_GT(Share(all, IsRed), 0.6f);
    EXPECT_GT(Share(all, IsWhite), 0.05f) << "the text";
    EXPECT_EQ(Share({0, 0, 90, 200}, IsRed), 0.0f);
    EXPECT_EQ(renderer->Statistics().drawCalls, 1);

    // Letters of four pixels still cover what they should.
    plate.SetEnabled(false);
    text.SetText("MMMMMMMMMM");
    text.SetScale({0.2f, 0.2f});
    device->EndFrame();
    test.Step();
    // The plate is hidden, so red can only come from the white letters; the low limit also counts
    // edges that are blended with the black behind them.
    EXPECT_GT(Share({180, 90, 40, 20}, [](const Colour& colour) { return colour.r > 0.3f; }),
              0.25f);

    SpriteClipping& window = test.Add<SpriteClipping>("Window");
    // Centred on -3, the window reaches from -5 to -1 units, which are columns 100 to 180. The
    // checks below leave two pixels free on either side of that edge.
    window.width = 4;
    window.height = 10;
    window.Transform().SetPosition({-3, 0, 0});
    window.AddPlane(plate);
    plate.SetEnabled(true);
    device->EndFrame();
    test.Step();
    EXPECT_GT(Share({100, 0, 78, 200}, IsRed), 0.9f);
    EXPECT_EQ(Share({182, 0, 200, 200}, IsRed), 0.0f);
}

TEST_F(SpritePictureTest, APartOfATextureMayChangeWhileItIsShown)
{
    Texture texture(128, 128, Colour::White());
    const std::unique_ptr<Mesh> quad = Mesh::Quad(10, 10);
    Material material("Unlit");
    material.SetMainTexture(&texture);
    MeshRenderer& shown = test.Add<MeshRenderer>("Shown");
    shown.GetComponent<MeshFilter>()->SetSharedMesh(quad.get());
    shown.SetSharedMaterial(&material);
    test.Step(2);
    EXPECT_GT(Share({100, 0, 200, 200}, IsWhite), 0.99f);

    const Texture red(128, 64, {1, 0, 0, 1});
    // Replaces the lower half, as rows count from the bottom. The texture has been drawn by now,
    // so the change must reach the copy that the device uses.
    texture.SetPixels(0, 0, 128, 64, red.Pixels());
    device->EndFrame();
    test.Step();
    // The halves meet at row 100; two rows on either side are left out, where filtering mixes the
    // colours.
    EXPECT_GT(Share({100, 0, 200, 98}, IsRed), 0.99f);
    EXPECT_GT(Share({100, 102, 200, 98}, IsWhite), 0.99f);

    // From afar a smaller version of it counts.
    shown.Transform().SetLocalScale({0.1f, 0.1f, 1});
    device->EndFrame();
    test.Step();
    EXPECT_GT(Share({191, 91, 18, 7}, IsRed), 0.99f);
    EXPECT_GT(Share({191, 102, 18, 7}, IsWhite), 0.99f);
}

TEST_F(SpritePictureTest, TheGuiLiesOverEverything)
{
    test.Add<Panel>();
    test.Step(2);
    // The GUI counts from the top and Share from the bottom, so the button's rows start at 200 -
    // 50 = 150.
    const Rect button{0, height - 50, 100, 50};
    EXPECT_GT(Share(button, [](const Colour& colour) { return colour.b > 0.4f; }), 0.8f);
    EXPECT_GT(Share(button, IsWhite), 0.03f) << "its text";
    // Stops one row short of the button, so that its edge cannot count.
    EXPECT_EQ(Share({0, 0, width, height - 51}, IsWhite), 0.0f);
}
