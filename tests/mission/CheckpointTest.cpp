/*
 * Plays a level with one parking bay and a finish behind it, together with the waypoint manager,
 * the countdown text and the arrow that shows the way. The fixture builds the scene and starts
 * play; each test then sets the vehicle's position or speed, steps the scene and reads the result
 * from the countdown, the route or the arrow. Nobody drives: the vehicle is put where it is
 * needed, and the number of steps that follow decides how far the countdown has come.
 */
#include "game/mission/Checkpoint.h"

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/hud/CheckPointCounter.h"
#include "game/mission/WaypointManager.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Levels::ElementParameterMap;

namespace
{

/// A level with a bay 20 m ahead of the vehicle, to park in for three seconds.
LevelFile LevelWithABay()
{
    // These values belong to this one placed element, while its components come from the Bay
    // template in the fixture. The bay at z = 20 and the finish at z = 100 lie on one line, so the
    // tests move along z to reach them and along x to stand beside them.
    ElementParameterMap bay;
    bay.Set("index", 0);
    bay.Set("checkpointTime", 3.0f);
    bay.Set("requiredPrecision", 0.7f);
    bay.Set("isStepEnd", false);
    return LevelFile("level01")
        .Place("Vehicles/Car")
        .Place("Bay", {0, 0, 20}, bay)
        .Place("Finish", {0, 0, 100});
}

class Parking : public testing::Test
{
protected:
    // The members below are built before this body runs, so the level is there to be started.
    Parking() { scene.Level().StartGame(); }

    Vehicle& Car() const { return scene.Car(); }
    const std::string& Countdown() const { return CheckPointCounter::Instance()->GetText(); }

    // Paths are the keys here. An element placed as "Bay" is built from
    // Moldins/PerLevel/Bay.template.json, while a field such as "template:Text" leads to
    // Text.template.json. A name that differs between the two places would leave the element or
    // the field without its template.
    LevelScene scene{
        R"({"name": "Route", "components": [{"type": "WaypointManager"}]},
           {"name": "Counter", "components": [{"type": "SpriteFont"}, {"type": "CheckPointCounter"}]},
           {"name": "WayThere", "components": [{"type": "WaypointArrow", "gameplayArrowMoldin": "template:Arrow"}]})",
        {{"Levels/Quarnel/level01.document", LevelWithABay()},
         {"Moldins/PerLevel/Bay.template.json",
          R"({"name": "Bay", "components": [
                 {"type": "BoxCollider", "isTrigger": true, "size": [1, 4, 1]},
                 {"type": "VehicleVisualPlacement", "cabinTag": "Checkpoint"},
                 {"type": "Checkpoint", "timerObj": "template:Text"}]})"},
         {"Text.template.json",
          R"({"name": "Text", "children": [{"name": "Letters", "components": [{"type": "SpriteFont"}]}]})"},
         {"Arrow.template.json",
          R"({"name": "Arrow", "children": [{"name": "Model", "components": [{"type": "SpriteFont"}]}]})"},
         {"Moldins/PerLevel/Finish.template.json",
          R"({"name": "Finish", "components": [{"type": "PreciseParkingFinish"},
                 {"type": "VehicleVisualPlacement", "arrowDown": "template:ArrowDown"}]})"},
         {"ArrowDown.template.json", R"({"name": "ArrowDown"})"},
         {"Moldins/Particles/waypoint.template.json",
          R"({"name": "Look", "components": [{"type": "ParticleWaypointVisual"}]})"}}};
    // It refers into the scene and must stay declared after it, as members are initialised in the
    // order of their declaration.
    WaypointManager& route = scene.Get<WaypointManager>("Route");
};

} // namespace

TEST_F(Parking, TakesStandingStillInTheBayUntilTheCountdownEnds)
{
    ASSERT_TRUE(scene.Level().IsLevelLoaded());
    // The finish is placed in the level too, yet only the bay counts as a waypoint.
    ASSERT_EQ(route.Count(), 1);
    EXPECT_FALSE(route.VisitedAll());

    // Half a metre past the middle of the bay is near enough to start the countdown.
    Car().Transform().SetPosition({0, 0, 20.5f});
    scene.Step(25);
    EXPECT_EQ(Countdown(), "3");
    scene.Step(50);
    EXPECT_EQ(Countdown(), "2");

    // Two steps of moving are enough to lose the progress: the text goes from 2 back to 3 although
    // the vehicle has hardly left its place.
    Car().Rigidbody()->SetVelocity({0, 0, 3});
    scene.Step(2);
    Car().Rigidbody()->SetVelocity({});
    scene.Step(5);
    EXPECT_EQ(Countdown(), "3") << "moving begins it anew";

    scene.Step(150);
    EXPECT_EQ(Countdown(), "GO!");
    EXPECT_TRUE(route.VisitedAll());
}

TEST_F(Parking, BeginsAnewWhenTheVehicleComesBack)
{
    Car().Transform().SetPosition({0, 0, 20.5f});
    scene.Step(25);
    ASSERT_EQ(Countdown(), "3");
    Car().Transform().SetPosition({0, 0, 0});
    // These are more steps than a whole countdown takes in the test above, so one that ran on
    // without the vehicle would have visited the bay by now.
    scene.Step(200);
    Car().Transform().SetPosition({0, 0, 20.5f});
    scene.Step(25);
    EXPECT_EQ(Countdown(), "3");
    EXPECT_FALSE(route.VisitedAll());
}

TEST_F(Parking, IsNextAtTheFinishOnceAllWaypointsAreVisited)
{
    // The finish names ArrowDown as its template, so an object of that name exists only while the
    // finish is next.
    const auto isOpen = [] { return FindObject("ArrowDown") != nullptr; };
    scene.Step();
    EXPECT_FALSE(isOpen());
    Car().Transform().SetPosition({0, 0, 20.5f});
    scene.Step(250);
    ASSERT_TRUE(route.VisitedAll());
    EXPECT_TRUE(isOpen());

    // The flag is changed on the waypoint itself, so the manager has to be told before the finish
    // can close again.
    route.Waypoints().front()->SetVisited(false); // as a rewind does
    route.WaypointStateChanged();
    scene.Step();
    EXPECT_FALSE(isOpen());
}

TEST_F(Parking, IsPointedToByAnArrowUntilTheFinishIsNext)
{
    const auto points = [] { return FindObject("Arrow")->Transform().Forward(); };
    // The vehicle stands 20 m to the left of the bay at the same z, so the way there is exactly
    // +x. The steps give the arrow time to turn.
    Car().Transform().SetPosition({-20, 0, 20});
    scene.Step(100);
    EXPECT_LT(Distance(points(), Vector3::Right()), 0.01f);

    Car().Transform().SetPosition({0, 0, 20.5f});
    scene.Step(200);
    ASSERT_TRUE(route.VisitedAll());
    // Now the target is the finish at x = 0, z = 100. From x = 50 the way there is exactly -x, the
    // opposite of before.
    Car().Transform().SetPosition({50, 0, 100});
    scene.Step(100);
    EXPECT_LT(Distance(points(), -Vector3::Right()), 0.01f);

    const auto isSeen = [] {
        return FindObject("Arrow/Model")->GetComponent<Renderer>()->Enabled();
    };
    EXPECT_TRUE(isSeen());
    // Once the view is through another camera, the arrow object stays but its renderer must be
    // off.
    Camera& other = SceneObject::Create("Other").AddComponent<Camera>();
    VorurazIvoz::Cameras::CameraSettingsManager::Instance().ShowThrough(&other);
    scene.Step();
    EXPECT_FALSE(isSeen()) << "it would lie in the middle of nowhere";
}
