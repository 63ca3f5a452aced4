/*
 * Checks where interface elements end up for a given screen size, grid or margin. The scenes are
 * built from JSON, a window size is reported through Screen::Report, and a step of the scene lets
 * the layout follow before positions are read back. Expected values are worked out from a view
 * that reaches 100 units up and down from the middle, with the width following from the window's
 * shape. Screen size and device type are set through shared objects, not through the scene.
 */
#include "engine/physics/BoxCollider.h"
#include "engine/render/Screen.h"
#include "game/performance/DevicePerformance.h"
#include "game/ui/placement/CorneredElement.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/placement/Grid.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// About 177.8: half the height, 100, times the 16:9 shape of the window.
const float halfWidth = 100.0f * 16 / 9; // of the screen, in the interface's world

} // namespace

TEST(Placement, PutsThingsAtTheScreensEdges)
{
    InterfaceScene scene(R"({"name": "Pause", "position": [3, 4, 5], "components": [
        {"type": "BoxCollider", "size": [20, 10, 1], "centre": [5, 0, 0]},
        {"type": "CorneredElement", "screenEdgePosition": "TopRight", "margin": [2, 3],
         "placeByCollider": true}]})");
    const CorneredElement& pause = scene.Get<CorneredElement>("Pause");
    EXPECT_TRUE(pause.WasPlaced());
    const Vector3 position = pause.Transform().Position();
    // From 177.8 go the margin 2, half the collider's width 10 and the 5 by which its centre is
    // off the pivot, leaving about 160.8. Upwards it is 100 - 3 - 5 = 92, and the depth of 5 from
    // the scene is kept.
    EXPECT_NEAR(position.x, halfWidth - 2 - 10 - 5, 1e-3f) << "its collider, not its pivot";
    EXPECT_NEAR(position.y, 100 - 3 - 5, 1e-3f);
    EXPECT_EQ(position.z, 5);

    const PlacementManager& placement = PlacementManager::Instance();
    const Bounds bounds{position, {20, 10, 1}};
    const auto place = [&](ScreenEdgePosition edge) {
        return placement.GetScreenEdgePosition(edge, pause.Transform(), {1, 2, 3}, bounds, {}, true,
                                               false);
    };
    EXPECT_EQ(place(ScreenEdgePosition::None), Vector3(1, 2, 3));
    // The lower edge is at -100 and half the height of the bounds is 5, so they sit wholly below
    // it; x and z come from the position passed in.
    EXPECT_EQ(place(ScreenEdgePosition::Bottom), Vector3(1, -105, 3)) << "just out of sight";
    EXPECT_EQ(PlacementManager::GetOppositeEdge(ScreenEdgePosition::TopLeft),
              ScreenEdgePosition::BottomRight);
    EXPECT_EQ(PlacementManager::GetRelativeDirection(
                  PlacementManager::GetOppositeEdge(ScreenEdgePosition::None)),
              Vector2());
}

TEST(Placement, FollowsTheSizeOfTheWindow)
{
    InterfaceScene scene(R"({"name": "Screen", "components": [{"type": "ScreenChangeHandler"}]},
        {"name": "Pause", "components": [{"type": "BoxCollider", "size": [20, 20, 1]},
        {"type": "CorneredElement", "screenEdgePosition": "TopRight", "placeByCollider": true}]})");
    const CorneredElement& pause = scene.Get<CorneredElement>("Pause");
    // A square window is narrower than 4:3, yet the layout stops at that shape: half the width is
    // 100 * 4 / 3 = 133.3, less 10 for half the collider.
    Screen::Report({1000, 1000, 60});
    scene.Step();
    EXPECT_NEAR(pause.Transform().Position().x, 400.0f / 3 - 10, 1e-3f) << "as on 4:3";

    // The size changes while the object is off. Switching it on has to place it anew at once, as
    // no step comes before the check.
    pause.Object().SetActive(false);
    Screen::Report({1280, 720, 60});
    scene.Step();
    pause.Object().SetActive(true);
    EXPECT_NEAR(pause.Transform().Position().x, halfWidth - 10, 1e-3f);
}

TEST(Placement, FitsIntoAScreenThatStandsUpright)
{
    InterfaceScene scene(R"({"name": "View", "position": [0, 0, -50], "components": [
        {"type": "Camera", "isOrthographic": true, "orthographicSize": 100},
        {"type": "ScreenChangeHandler"},
        {"type": "WideViewport", "barBelow": "Below", "barAbove": "Above"}], "children": [
            {"name": "Below", "components": [{"type": "Camera"}]},
            {"name": "Above", "components": [{"type": "Camera"}]}]},
        {"name": "Pause", "components": [{"type": "BoxCollider", "size": [20, 20, 1]},
        {"type": "CorneredElement", "screenEdgePosition": "TopRight", "placeByCollider": true}]})");
    EXPECT_FALSE(scene.Get<Camera>("Above").Enabled());
    // The picture is 500 by 250 pixels, so 200 units of height make 1.25 pixels a unit and the
    // view is 400 wide. The collider's middle is at (190, 90), which gives 250 + 190 * 1.25 =
    // 487.5 and 500 + 90 * 1.25 = 612.5.
    Screen::Report({500, 1000, 60});
    scene.Step();
    const Vector3 pixel = scene.Get<Camera>("View").WorldToScreen(
        scene.Get<CorneredElement>("Pause").Transform().Position());
    EXPECT_NEAR(pixel.x, 487.5f, 1);
    EXPECT_NEAR(pixel.y, 612.5f, 1) << "the picture is 250 pixels high";
    EXPECT_TRUE(scene.Get<Camera>("Above").Enabled());
    Screen::Report({1280, 720, 60});
}

TEST(Placement, FindsTheEdgeAnewWhileItsGroupIsOutOfTheWay)
{
    InterfaceScene scene(R"({"name": "Screen", "components": [{"type": "ScreenChangeHandler"}]},
        {"name": "Controls", "components": [{"type": "ScenodeAnimation", "animationTime": 0.1,
            "animationData": [{"isUsed": true, "positionTo": [0, -90, 0]}]}], "children": [
        {"name": "Pedal", "components": [{"type": "BoxCollider", "size": [20, 20, 1]},
            {"type": "CorneredElement", "screenEdgePosition": "BottomRight",
             "placeByCollider": true}]}]})");
    const Transform& pedal = FindObject("Controls/Pedal")->Transform();
    ScenodeAnimation& group = scene.Get<ScenodeAnimation>("Controls");
    // Puts the group at its end, 90 below its usual place, before the window changes. The pedal's
    // own edge is at -100 + 10 = -90, so the two add up to -180; had the edge been measured from
    // the shifted group, the shift would be lost.
    group.SetLastFrame();
    Screen::Report({1000, 1000, 60});
    scene.Step();
    EXPECT_NEAR(pedal.Position().y, -90 - 90, 1e-3f) << "it stays away";
    // With the group back at its start, the pedal must stand at the edge of the new 4:3 width, not
    // of the old one.
    group.Rewind();
    EXPECT_LT(Distance(pedal.Position(), {400.0f / 3 - 10, -90, 0}), 1e-3f);
}

TEST(Grids, FillTheirCellsRowByRow)
{
    std::string cells;
    // The names are out of order on purpose of the check: "a" comes second here but is expected in
    // the first cell, so the grid fills by name and not by the order of the children.
    for (const char* name : {"c", "a", "b", "e", "d", "f", "g"})
    {
        cells += std::string(cells.empty() ? "" : ",") + R"({"name": ")" + name +
                 R"(", "components": [{"type": "BoundsObject", "boundsMode": "BoundsRelative",
                     "bounds": {"centre": [0.5, 0, 0], "size": [2.5, 1.5, 0]}}]})";
    }
    InterfaceScene scene(R"({"name": "Grid", "components": [
        {"type": "BoxCollider", "size": [10, 4, 0]}, {"type": "PlaceChildrenOnGrid"},
        {"type": "Grid", "elementMargin": [0.5, 0.5]}], "children": [)" +
                         cells + "]}");
    const Grid& grid = scene.Get<Grid>("Grid");
    // A cell needs 2.5 by 1.5 plus the margin of 0.5, so 3 by 2. Three fit across 10 and two down
    // 4, which makes 6 for 7 children.
    EXPECT_EQ(grid.GridCapacity(), 6);
    EXPECT_EQ(grid.Elements().size(), 6u) << "there is no room for the last one";
    const auto place = [](const char* name) { return FindObject(name)->Transform().Position(); };
    // The three columns share the width of 10, so their middles are 10 / 3 apart. The further -0.5
    // makes up for the bounds' centre, which lies 0.5 to the right of the pivot.
    EXPECT_LT(Distance(place("a"), {-10.0f / 3 - 0.5f, 1, -0.1f}), 1e-4f);
    EXPECT_LT(Distance(place("e"), {-0.5f, -1, -0.1f}), 1e-4f) << "second row, second column";
    EXPECT_TRUE(scene.log.Has(LogKind::Log, "Grid ?????? OVER CAPACITY"));
}

TEST(MeasuredBounds, GrowByTheirMarginOnce)
{
    InterfaceScene scene(R"({"name": "Box", "components": [
        {"type": "BoxCollider", "size": [2, 2, 0]},
        {"type": "BoundsObject", "boundsMode": "MainCollider",
         "margin": {"marginLeft": 1, "marginBottom": 2}}]})");
    BoundsObject& box = scene.Get<BoundsObject>("Box");
    // The result is dropped: asking once before the checks shows that a second measurement does
    // not add the margin again.
    box.Bounds();
    EXPECT_EQ(box.Bounds().Min(), Vector3(-1, -3, 0));
    EXPECT_EQ(box.Bounds().Max(), Vector3(2, 1, 0)) << "left is towards +x";

    auto& device = Performance::DevicePerformance::Instance();
    // The right margin of 3 goes to the low x side: -1 - 3 = -4, while the bottom margin of 2
    // still holds y at -3.
    box.iPhoneXMargin.marginRight = 3;
    device.SetDeviceType(Performance::iOSDeviceType::iPhoneX);
    EXPECT_EQ(box.Bounds().Min(), Vector3(-4, -3, 0)) << "besides the usual one";
    device.SetDeviceType(Performance::iOSDeviceType::iPhone6);

    // With nothing to measure, two more calls must leave the box as it was, without another margin
    // on top.
    box.boundsMode = BoundsObject::BoundsCalculation::MainRenderer; // there is none
    box.Bounds();
    EXPECT_EQ(box.Bounds().Max(), Vector3(2, 1, 0));
}
