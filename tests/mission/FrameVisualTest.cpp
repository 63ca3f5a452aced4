/*
 * Builds a frame from one corner tile and one side tile and measures where the pieces end up. The
 * tiles are plain objects in the scene, made from a mesh and a material that must be provided
 * before the scene is loaded. SetSize places and stretches the pieces, and the tests then compare
 * positions and renderer bounds with sums done by hand. The colour is checked on the frame's own
 * material and on the shared one.
 */
#include "game/mission/FrameVisual.h"

#include "engine/render/MeshRenderer.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A flat tile on the ground; "tile" is a mesh of 1 m, "paint" its material.
std::string Tile(const std::string& name, const std::string& scale)
{
    // The text ends in a comma, so another object has to follow it in the scene.
    return R"({"name": ")" + name + R"(", "scale": )" + scale + R"(, "components": [
        {"type": "MeshRenderer", "materials": ["paint"]}, {"type": "MeshFilter", "mesh": "tile"}]},)";
}

void ProvideTile()
{
    auto mesh = std::make_unique<Mesh>();
    // One triangle is enough, as its corners span 1 m along each axis. The bounds of a tile that
    // is not turned are therefore equal to its scale.
    mesh->SetVertices({{-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}, {0.5f, -0.5f, 0.5f}});
    mesh->SetTriangles({0, 1, 2});
    Resources::Provide<Mesh>("tile", std::move(mesh));
    auto paint = std::make_unique<Material>("Standard");
    paint->SetColour({1.0f, 0.5f, 0.0f, 0.8f});
    Resources::Provide<Material>("paint", std::move(paint));
}

Vector3 PlaceOf(const char* tile)
{
    return FindObject(std::string("Frame/") + tile)->Transform().LocalPosition();
}

} // namespace

TEST(FrameVisual, LaysItsTilesAroundABayOfAnySize)
{
    ProvideTile();
    GameScene scene(Tile("Corner", "[0.5, 0.1, 0.5]") + Tile("Side", "[0.1, 0.1, 1]") +
                    R"({"name": "Frame", "components": [{"type": "FrameVisual",
                        "frameCorner": "/Corner", "frameSide": "/Side", "allowColorChanges": true}]})");
    FrameVisual& frame = scene.Get<FrameVisual>("Frame");

    for (int time = 0; time < 2; ++time) // the second time with the tiles that are there
    {
        // A corner is 0.5 m wide and lies inside the edge: 3 / 2 - 0.25 = 1.25 along x and 6 / 2 -
        // 0.25 = 2.75 along z. A side has its middle on the edge itself, at 6 / 2 = 3.
        frame.SetSize({3, 1, 6});
        EXPECT_EQ(PlaceOf("FrontRight"), (Vector3{1.25f, 0, 2.75f}));
        EXPECT_EQ(PlaceOf("BackLeft"), (Vector3{-1.25f, 0, -2.75f}));
        EXPECT_EQ(PlaceOf("Front"), (Vector3{0, 0, 3}));
        const Bounds front = FindObject("Frame/Front")->GetComponent<Renderer>()->Bounds();
        const Bounds left = FindObject("Frame/Left")->GetComponent<Renderer>()->Bounds();
        // Sides fill what two corners leave free: 3 - 2 * 0.5 = 2 along the front and 6 - 2 * 0.5
        // = 5 along the left.
        EXPECT_NEAR(front.size.x, 2.0f, 1e-4f);
        EXPECT_NEAR(left.size.z, 5.0f, 1e-4f);
        // Four corners and four sides, also in the second round, so no tile is added when the size
        // changes.
        EXPECT_EQ(frame.Transform().ChildCount(), 8);
        // Another size in between makes the second round move and stretch the tiles again.
        frame.SetSize({10, 1, 10});
    }

    // Its colours are its own, and fade from where they began.
    EXPECT_EQ(frame.DefaultColor(), (Colour{1.0f, 0.5f, 0.0f, 0.8f}));
    frame.SetVisibility(0.5f);
    frame.SetColor({0, 1, 0, 1});
    // The alpha is that of the paint times the visibility times that of the new colour: 0.8 * 0.5
    // * 1 = 0.4. The visibility set earlier thus survives a change of colour.
    EXPECT_EQ(frame.renderers.front()->SharedMaterial()->Colour(), (Colour{0, 1, 0, 0.4f}));
    EXPECT_EQ(Resources::Load<Material>("paint")->Colour().a, 0.8f);
}

TEST(FrameVisual, HasNoGapBesideCornersThatReachOverTheEdge)
{
    ProvideTile();
    GameScene scene(
        R"({"name": "Corner", "children": [{"name": "Line", "position": [0.05, 0, 0.05], "scale": [0.5, 0.1, 0.5],
            "components": [{"type": "MeshRenderer", "materials": ["paint"]}, {"type": "MeshFilter", "mesh": "tile"}]}]},)" +
        Tile("Side", "[0.1, 0.1, 1]") +
        R"({"name": "Frame", "components": [{"type": "FrameVisual",
                        "frameCorner": "/Corner", "frameSide": "/Side"}]})");
    scene.Get<FrameVisual>("Frame").SetSize({3, 1, 6});

    const Bounds side = FindObject("Frame/Left")->GetComponent<Renderer>()->Bounds();
    const Bounds corner = FindObject("Frame/FrontLeft/Line")->GetComponent<Renderer>()->Bounds();
    // The front end of the left side must meet the rear end of the corner's line. The line is
    // moved 0.05 m off the corner's origin, so a side measured from the corner's size alone would
    // end in the wrong place.
    EXPECT_NEAR(side.centre.z + side.size.z / 2, corner.centre.z - corner.size.z / 2, 1e-4f);
}
