/*
 * Moves a vehicle through trigger boxes and checks in which order a WaypointManager accepts visits
 * and when it takes the route as done. The Route fixture builds a scene from JSON and notes both
 * of the manager's events in static fields; its tests place the vehicle, let the scene step and
 * then ask the manager. The last test loads a level file instead, whose points fall under a group
 * that allows skipping. In both settings a visit needs scene steps after the vehicle was moved, so
 * a check straight after a move would still see the old state.
 */
#include "game/mission/WaypointManager.h"

#include "game/mission/Waypoint.h"
#include "game/mission/WaypointGroup.h"
#include "tests/level/LevelScene.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Three waypoints along the road, 10 m apart, and whatever drives there.
class Route : public testing::Test
{
protected:
    // Index 2 gives "Waypoint2" at z = 20. With boxes 4 m long and 10 m apart, 6 m stay free
    // between neighbours, so one place can't touch two of them.
    static std::string WaypointAt(int index)
    {
        const std::string number = std::to_string(index);
        return R"({"name": "Waypoint)" + number + R"(", "position": [0, 0, )" +
               std::to_string(index * 10) + R"(], "components": [
                   {"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]},
                   {"type": "Waypoint", "index": )" +
               number + "}]}";
    }

    Route()
    {
        // The static fields outlive the fixture, and a new fixture is built for each test, so what
        // the test before has noted must go first.
        visits.clear();
        ends = 0;
        // The listeners are added before LevelLoaded begins the route, so nothing that it reports
        // from then on is missed.
        route.WaypointVisited.Add(&NoteVisit);
        route.allWaypointsVisited.Add(&NoteEnd);
        scene.Level().LevelLoaded();
        // Kinematic, so that gravity and contacts don't move it and it stays where Visit puts it.
        vehicle.SetKinematic(true);
        vehicle.Object().SetLayer(GameScene::vehicleLayer);
    }

    /// Puts the vehicle into a waypoint, and away from all of them.
    void Visit(int index)
    {
        vehicle.Transform().SetPosition({0, 0, static_cast<float>(index) * 10.0f});
        scene.Step(3);
        // Leaving matters as much as entering: without it a second Visit of the same index would
        // find the vehicle still inside and cause no new entry.
        vehicle.Transform().SetPosition({100, 0, 0});
        scene.Step(3);
    }

    static void NoteVisit(Waypoint& waypoint, bool) { visits.push_back(waypoint.Index()); }
    static void NoteEnd() { ++ends; }

    // Static because the listeners are plain static functions that have no fixture to write to.
    static inline std::vector<int> visits;
    static inline int ends = 0;

    // The file needn't list them in order.
    GameScene scene{R"({"name": "Route", "components": [{"type": "WaypointManager"}]},)" +
                    WaypointAt(2) + "," + WaypointAt(0) + "," + WaypointAt(1)};
    // Members are initialised in the order of declaration, so the scene has to stand above these
    // two references into it.
    WaypointManager& route = scene.Get<WaypointManager>("Route");
    Rigidbody& vehicle = scene.AddCrate({100, 0, 0});
};

} // namespace

TEST_F(Route, OnlyTheNextWaypointCanBeVisited)
{
    EXPECT_FALSE(route.VisitedAll());
    // Six drives make three visits: 0 counts, 2 is refused while 1 is due, 1 counts, the second 1
    // changes nothing, 2 counts and ends the route, and the last 0 comes too late.
    for (const int index : {0, 2, 1, 1, 2, 0})
    {
        Visit(index);
    }
    EXPECT_EQ(visits, (std::vector{0, 1, 2}));
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(route.VisitedAll());

    scene.Level().LevelLoaded();
    EXPECT_FALSE(route.VisitedAll()) << "a restart begins anew";
    EXPECT_EQ(route.ActiveWaypointIndex(), 0);
}

TEST_F(Route, GoesBackToWhatARewindHasUndone)
{
    Visit(0);
    Visit(1);
    // After two visits 2 would be next. Taking back the visit of 1 isn't enough by itself;
    // WaypointStateChanged makes the manager look again for the one that is due.
    route.Waypoints()[1]->SetVisited(false);
    route.WaypointStateChanged();
    EXPECT_EQ(route.ActiveWaypoint(), route.Waypoints()[1]);
    // Refused, since 1 is due again. It has to be visited once more after 1.
    Visit(2);
    EXPECT_FALSE(route.VisitedAll());
    Visit(1);
    Visit(2);
    EXPECT_TRUE(route.VisitedAll());
}

TEST_F(Route, IsDoneFromTheStartInALevelWithoutWaypoints)
{
    for (const int index : {0, 1, 2})
    {
        Destroy(FindObject("Waypoint" + std::to_string(index)));
    }
    // The step lets the destroyed objects go before LevelLoaded begins the route anew.
    scene.Step();
    scene.Level().LevelLoaded();
    EXPECT_TRUE(route.VisitedAll());
    // An empty route counts as done, but the event for the last visit isn't sent, as there was no
    // visit.
    EXPECT_EQ(ends, 0);
}

TEST(SkippingRoute, LetsTheVehiclePassAllButTheLastWaypoint)
{
    using VorurazIvoz::Levels::ElementParameterMap;
    // Generic in the value, since it has to take both a number and a visit mode.
    const auto parameter = [](const char* key, const auto& value) {
        ElementParameterMap parameters;
        parameters.Set(key, value);
        return parameters;
    };
    LevelScene scene(
        R"({"name": "Route", "components": [{"type": "WaypointManager"}]})",
        {{"Levels/Quarnel/level01.document",
          LevelFile("level01")
              .Place("Vehicles/Car")
              .Place("Point", {0, 0, 20}, parameter("index", 0))
              .Place("Point", {0, 0, 40}, parameter("index", 1))
              .Place("Group", {},
                     parameter("visitMode", WaypointGroup::VisitMode::OrderedAllowSkipping))
              .Place("Finish", {0, 0, 100})},
         {"Moldins/PerLevel/Point.template.json",
          R"({"name": "Point", "components": [
                 {"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "Waypoint"}]})"},
         {"Moldins/PerLevel/Group.template.json",
          R"({"name": "Group", "components": [{"type": "WaypointGroup"}]})"},
         {"Moldins/PerLevel/Finish.template.json",
          R"({"name": "Finish", "components": [{"type": "PreciseParkingFinish"}]})"},
         {"Moldins/Particles/waypoint.template.json",
          R"({"name": "Look", "components": [{"type": "ParticleWaypointVisual"}]})"}});
    const WaypointManager& route = scene.Get<WaypointManager>("Route");
    ASSERT_EQ(route.Count(), 2);

    // At x = 10 the car passes 8 m beside the boxes, which reach 2 m to each side, so it enters
    // neither. It stops at z = 79.5, short of the finish at 100.
    for (float way = 0.0f; way < 80.0f; way += 0.5f)
    {
        scene.Car().Transform().SetPosition({10, 0, way});
        scene.Step();
    }
    EXPECT_EQ(route.ActiveWaypointIndex(), 1) << "the first was passed, the last has to be entered";
    scene.Car().Transform().SetPosition({0, 0, 40});
    scene.Step(3);
    EXPECT_TRUE(route.VisitedAll());
}
