/*
 * Checks the two displays that mark objects of the level: a radar that shows directions on a ring
 * around the vehicle, and a map with a pointer above each object of a kind it knows. Both tests
 * load the same objects, in which the target is meant for the radar and the enemy for the map, so
 * each also shows that the other's object is left out.
 */
#include "engine/render/Renderer.h"
#include "game/hud/radar/MRMap.h"
#include "game/hud/radar/MRRadar.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// "Dot" is the pattern for the pointers of both displays. A path that begins with a slash starts
// at the top of the scene, "." is the object itself, and "Dots" is a child.
constexpr const char* displays = R"(
    {"name": "Dot", "components": [{"type": "MeshFilter", "mesh": "Body"}, {"type": "MeshRenderer"},
        {"type": "MRRadarPointer", "pointerRenderers": ["."]}]},
    {"name": "Radar", "components": [{"type": "MRRadar", "targetRadarObject": "/Dot", "enemyRadarObject": "/Dot", "dotsParent": "Dots"}],
     "children": [{"name": "Dots"}]},
    {"name": "Map", "position": [0, 50, 0], "components": [
        {"type": "MRMap", "mapTransform": ".", "pointersMoldins": [{"objectType": "ENEMY", "pointerMoldin": "/Dot"}]}]},
    {"name": "Target", "position": [0, 0, 25], "components": [
        {"type": "MRObjectDetectedOnRadar", "objectType": "TARGET", "alwaysShowOnRadar": true}]},
    {"name": "Enemy", "position": [30, 0, 0], "components": [
        {"type": "MRObjectDetectedOnRadar", "objectType": "ENEMY", "updateRadarPosition": true}]})";

} // namespace

TEST(Radar, ShowsOnARingWhereDistantObjectsLie)
{
    LevelScene scene(displays);
    scene.Step(5);
    Transform& dots = scene.Get<Transform>("Radar/Dots");
    ASSERT_EQ(dots.ChildCount(), 1) << "the enemy isn't for the radar";
    const Transform& dot = dots.Child(0);
    const auto isShown = [&] { return dot.GetComponent<Renderer>()->Enabled(); };
    // The target is 25 straight ahead. Its direction is brought to length 1, with forwards in the
    // world becoming up on the radar.
    EXPECT_EQ(dot.LocalPosition(), Vector3(0, 1, -1));
    EXPECT_TRUE(isShown());

    Transform& target = scene.Get<Transform>("Target");
    target.SetPosition({15, 0, 0});
    scene.Car().Transform().SetEulerAngles({0, 90, 0});
    scene.Step(5);
    // Now the target is to the east, so the dot is at the right of the ring; the car's heading
    // doesn't enter into this position.
    EXPECT_EQ(dot.LocalPosition(), Vector3(1, 0, -1));
    EXPECT_FALSE(isShown()) << "near enough to be seen";
    // The radar as a whole turns with the car. A quarter turn brings the dot from the right to the
    // top, which is right for a car that now faces the target.
    EXPECT_NEAR(scene.Get<Transform>("Radar").EulerAngles().z, 90, 0.1);

    Destroy(target.Object());
    // The reference to the target must not be used from here on. Its dot goes without being asked
    // to.
    scene.Step(2);
    EXPECT_EQ(dots.ChildCount(), 0);
}

TEST(Map, HasAPointerAboveEachMarkedObject)
{
    LevelScene scene(displays);
    scene.Step(5);
    const Transform& map = scene.Get<Transform>("Map");
    ASSERT_EQ(map.ChildCount(), 1) << "there is no pointer for targets";
    // The pointer has the enemy's x and z but the map's height, 50, plus 1.
    EXPECT_EQ(map.Child(0).Position(), Vector3(30, 51, 0));
    scene.Get<Transform>("Enemy").SetPosition({10, 3, 5});
    scene.Step();
    // The enemy's own height of 3 makes no difference.
    EXPECT_EQ(map.Child(0).Position(), Vector3(10, 51, 5));
}
