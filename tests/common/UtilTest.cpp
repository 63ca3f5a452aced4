/*
 * Checks a set of independent helpers for text, colours, screen and memory, rectangles, meshes,
 * textures and waiting. Most need only a call and a comparison; the object bounds and the waits
 * run in a test world. The cases favour the edges, such as limits that are met exactly and input
 * that cannot be read.
 */
#include "game/common/Util.h"

#include "engine/core/Device.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using VorurazIvoz::Util;

namespace
{

class Host final : public engine::Component
{
};

} // namespace

TEST(Util, WrapsLongTexts)
{
    EXPECT_EQ(Util::Wrap("short", 9), "short");
    // Lines break at a space if there is one, and the space moves to the next line and counts
    // there: " four to" has 8 characters. A word that is too long is cut at the limit. Wrapped
    // text ends with a line break, while text that fits is returned as it is.
    EXPECT_EQ(Util::Wrap("four four to", 9), "four\n four to\n");
    EXPECT_EQ(Util::Wrap("unbreakable word", 5), "unbre\nakabl\ne\n word\n");
}

TEST(Util, ColoursReadBackWithoutOpacity)
{
    const std::string text = Util::ColorToString({0.25f, 0.5f, 0.75f, 0.3f});
    EXPECT_EQ(Util::ColorFromString(text), (engine::Colour{0.25f, 0.5f, 0.75f, 1.0f}));
    // The literal is split because a hexadecimal escape takes in every hex digit that follows, so
    // the 2 would become part of it. Two components are too few, and the result is white.
    EXPECT_EQ(Util::ColorFromString("1\x1E"
                                    "2"),
              engine::Colour::White());
    EXPECT_EQ(Util::ColorFromString("1\x1E"
                                    "2\x1Ered"),
              engine::Colour::White());
}

TEST(Util, KnowsTheScreenAndTheMemory)
{
    engine::Screen::SetResolution(1280, 768, false);
    EXPECT_FALSE(Util::IsScreenHD());
    EXPECT_TRUE(Util::IsScreenBig());
    // A size of 0 does not count as low memory, while a size equal to the limit does.
    engine::Device::Current().memorySize = 0;
    EXPECT_FALSE(Util::IsLoMemory(1024));
    engine::Device::Current().memorySize = 1024;
    EXPECT_TRUE(Util::IsLoMemory(1024));
    EXPECT_EQ(Util::GetiOSVersion(), 0.0f);
}

TEST(Util, ARectangleOfNegativeWidthHasNoSides)
{
    EXPECT_TRUE(Util::Contains({0.0f, 0.0f, 2.0f, 2.0f}, {2.0f, 0.0f}));
    EXPECT_FALSE(Util::Contains({0.0f, 0.0f, 2.0f, 2.0f}, {2.1f, 0.0f}));
    // A negative width lifts the limits on x only: 50 is inside, but y must still lie between 0
    // and 2.
    EXPECT_TRUE(Util::Contains({0.0f, 0.0f, -1.0f, 2.0f}, {50.0f, 1.0f}));
    EXPECT_FALSE(Util::Contains({0.0f, 0.0f, -1.0f, 2.0f}, {50.0f, 3.0f}));
}

TEST(Util, MakesQuadsAndSmallerPictures)
{
    const std::unique_ptr<engine::Mesh> quad = Util::PrepareMesh(10.0f, 20.0f);
    EXPECT_EQ(quad->Name(), "plane10x20");
    EXPECT_EQ(quad->Bounds(), (engine::Bounds{{}, {1.0f, 2.0f, 0.0f}}));
    EXPECT_EQ(quad->Vertices().front(), (engine::Vector3{-0.5f, -1.0f, 0.0f}));

    engine::Texture picture(4, 1, engine::Colour::Black());
    picture.SetPixel(2, 0, engine::Colour::White());
    // Each new pixel is taken from one old pixel without blending: pixel 1 comes from pixel 2 and
    // stays pure white, although pixel 3 beside it is black.
    const std::unique_ptr<engine::Texture> half = Util::ResizeTexture(picture, 2, 1);
    EXPECT_EQ(half->Pixel(0, 0), engine::Colour::Black());
    EXPECT_EQ(half->Pixel(1, 0), engine::Colour::White());
}

TEST(Util, MeasuresObjectsWithAllBelowThem)
{
    TestWorld test;
    engine::SceneObject& parent = engine::SceneObject::Create("parent");
    EXPECT_EQ(Util::CalculateObjectBounds(parent), engine::Bounds());

    const std::unique_ptr<engine::Mesh> mesh = engine::Mesh::Quad(2.0f, 2.0f);
    for (const float x : {0.0f, 10.0f})
    {
        engine::SceneObject& child = engine::SceneObject::Create("child", &parent.Transform());
        child.Transform().SetPosition({x, 0.0f, 0.0f});
        child.AddComponent<engine::MeshFilter>().SetSharedMesh(mesh.get());
        child.AddComponent<engine::MeshRenderer>();
    }
    // The quads reach from -1 to 1 and from 9 to 11, together 12 wide around x = 5.
    EXPECT_EQ(Util::CalculateObjectBounds(parent),
              (engine::Bounds{{5.0f, 0.0f, 0.0f}, {12.0f, 2.0f, 0.0f}}));
}

TEST(Util, WaitsOnTheWallClockWhileTheGameIsPaused)
{
    TestWorld test;
    Host& host = test.Add<Host>();
    // With the time scale at 0 game time stands still, so both waits have to end by other means.
    engine::Time::SetScale(0.0f);
    const engine::RoutineHandle wait = host.StartRoutine(Util::WaitForSecondsRealTime(0.05f));
    const engine::RoutineHandle frames = host.StartRoutine(Util::WaitForFrames(2));
    test.Step(1);
    EXPECT_NE(frames, nullptr);
    test.Step(1);
    EXPECT_EQ(frames, nullptr);
    EXPECT_NE(wait, nullptr);
    test.Step(2);
    EXPECT_EQ(wait, nullptr);
    // Nothing is left to wait for, so the routine is over before StartRoutine returns.
    EXPECT_EQ(host.StartRoutine(Util::WaitForFrames(0)), nullptr);
}
