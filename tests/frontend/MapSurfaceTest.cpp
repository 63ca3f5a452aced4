/*
 * Drives a draggable, zoomable map with simulated fingers and checks where its ground and places
 * end up. The fixture builds the scene from JSON and steps it before each test, which then moves
 * fingers or calls the surface directly and reads the ground's local position. The last test
 * checks the curve of a map line without a scene.
 */
#include "game/frontend/MapAuthoring.h"
#include "game/frontend/MapElement.h"
#include "game/frontend/MapTouchSurface.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A map of 1000 by 800 units, with two places, behind a screen that shows 200 units of height.
class MapSurface : public testing::Test
{
protected:
    void SetUp() override { scene.Step(2); }

    // Place "2" stands before "1" on purpose of order: the surface has to sort them by name, not
    // by their order in the scene.
    InterfaceScene scene{
        R"({"name": "Map", "components": [{"type": "BoxCollider", "size": [2000, 2000, 1]},
                {"type": "ObserverCollider", "multiColliderTouch": true, "isMultitouch": true, "cancelOnExitCollider": false},
                {"type": "MapTouchSurface", "mapParent": "Ground", "positionsParent": "Ground/Places"}],
            "children": [{"name": "Ground", "components": [{"type": "BoundsObject", "boundsMode": "BoundsRelative",
                    "bounds": {"centre": [0, 0, 0], "size": [1000, 800, 0]}}],
                "children": [{"name": "Places", "children": [
                    {"name": "2", "position": [450, 100, 0], "components": [{"type": "MapElement"}]},
                    {"name": "1", "position": [-100, 50, 0], "components": [{"type": "MapElement"}]}]}]}]})"};
    // Both references are taken from the scene, so they must stay declared after it, and ground
    // after map.
    MapTouchSurface& map = scene.Get<MapTouchSurface>("Map");
    const Transform& ground = *map.mapParent;
};

} // namespace

TEST_F(MapSurface, FollowsAFingerAsFarAsItReaches)
{
    scene.Down({0, 0});
    scene.Move({-20, 0});
    scene.Move({-30, 0});
    const float moved = ground.LocalPosition().x;
    EXPECT_LT(moved, -14.0f) << "half as far again as the finger";
    for (int place = -30; place > -160; place -= 10)
    {
        scene.Move({static_cast<float>(place), 0});
    }
    // The finger is lifted where the loop left it, at -150, so lifting adds no movement of its
    // own.
    scene.Up({-150, 0});
    EXPECT_LT(ground.LocalPosition().x, moved);

    map.SetActiveElement(Vector3{10000, 0, 0}, false);
    // Half the visible height is 100 units, so half the width is 100 times the aspect. At an
    // aspect of 1.5 the ground stops at -(500 - 150) = -350, where its right edge meets the edge
    // of the screen.
    const float halfScreen = DragObserver::Instance()->Cam->Aspect() * 100.0f;
    EXPECT_NEAR(ground.LocalPosition().x, -(500.0f - halfScreen), 0.5f) << "it covers the screen";
}

TEST_F(MapSurface, ShowsItsPlacesByTheirNames)
{
    ASSERT_EQ(map.Positions().size(), 2u);
    map.SetActiveElement(0, false);
    // Index 0 is place "1" at (-100, 50); the ground moves by the opposite amount to bring it to
    // the centre.
    EXPECT_NEAR(ground.LocalPosition().x, 100, 0.1f);
    EXPECT_NEAR(ground.LocalPosition().y, -50, 0.1f);

    SceneObject& flag = SceneObject::Create("Flag");
    map.ParentElement(flag.Transform(), 1);
    EXPECT_EQ(flag.Transform().Parent()->Name(), "2");
    EXPECT_EQ(flag.Transform().LocalPosition(), Vector3());
}

TEST_F(MapSurface, GrowsBetweenTwoFingersAndKeepsItsPlacesApart)
{
    const Transform& place = *map.Positions()[0];
    scene.Down({-20, 0}, 1);
    scene.Down({20, 0}, 2);
    for (int spread = 20; spread <= 90; spread += 10)
    {
        scene.Move({static_cast<float>(-spread), 0}, 1);
        scene.Move({static_cast<float>(spread), 0}, 2);
    }
    EXPECT_EQ(map.CurrentScale(), map.maxScale);
    // The fingers go from 40 to 180 units apart, more than the scale allows. The place started at
    // -100, so -200 stands for a largest scale of 2 and has to change along with maxScale.
    EXPECT_NEAR(place.LocalPosition().x, -200, 0.5f);
    for (int spread = 90; spread >= 5; spread -= 5)
    {
        scene.Move({static_cast<float>(-spread), 0}, 1);
        scene.Move({static_cast<float>(spread), 0}, 2);
    }
    EXPECT_EQ(map.CurrentScale(), map.minScale);
    EXPECT_NEAR(place.LocalPosition().x, -100 * map.minScale, 0.5f);
}

TEST_F(MapSurface, ForgetsFingersThatAreTakenAway)
{
    scene.Down({-20, 0}, 1);
    scene.Down({20, 0}, 2);
    scene.Move({-30, 0}, 1);
    scene.Move({30, 0}, 2);
    TouchBlock block;
    block.Take(); // as a window does that opens
    // The fingers are lifted while touches are blocked. If the surface still counted them
    // afterwards, the next single finger would not drag the map as it should.
    scene.Up({-30, 0}, 1);
    scene.Up({30, 0}, 2);
    block.Release();

    const float scale = map.CurrentScale();
    const float before = ground.LocalPosition().x;
    scene.Down({0, 0});
    scene.Move({-20, 0});
    scene.Move({-40, 0});
    EXPECT_LT(ground.LocalPosition().x, before) << "one finger moves the map again";
    EXPECT_EQ(map.CurrentScale(), scale);
}

TEST(MapLines, BendTowardsTheirMiddlePoint)
{
    const MapLineCreator::Line straight({0, 0, 0}, {10, 0, 0});
    EXPECT_EQ(straight.GetPoint(0.5f), Vector3(5, 0, 0));
    const MapLineCreator::Line bent({0, 0, 0}, {10, 0, 0}, {5, 10, 0});
    // The middle point pulls the line without lying on it: halfway, its weight is 2 * 0.5 * 0.5,
    // so a height of 10 gives 5.
    EXPECT_EQ(bent.GetPoint(0.5f), Vector3(5, 5, 0));
    // Values beyond 1 are held at the end of the line.
    EXPECT_EQ(bent.GetPoint(2.0f), Vector3(10, 0, 0));
}
