/*
 * Checks cars that follow a predefined route over two lanes, from their start to the chosen action
 * at the end. The fixture replaces the level's routes with a single one before the level begins,
 * so that exactly one car matters and its lane counts and position can be foretold. Further tests
 * cover storing routes and a level with broken lanes, neither of which needs the fixture.
 */
#include "game/saving/Serializer.h"
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"
#include "game/vehicles/EmergencyLights.h"
#include "tests/traffic/TrafficScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

namespace
{

/// One car on a route of its own.
class Route : public testing::Test
{
protected:
    // The routes must be set before the scene begins, as that is when the car is made. The tests
    // keep the returned reference even after the car has left the active list.
    TrafficCarBehaviour& Start(RoadEndAction atEnd, bool triggered = false)
    {
        auto route = std::make_shared<TrafficRoute>();
        route->RouteType = RouteType::Predefined;
        route->RoadEndAction = atEnd;
        route->Triggered = triggered;
        route->GroupsGUIDS = {"NorthLoop", "SouthLoop"};
        route->SpawnPoints = {std::make_shared<SpawnPoint>()};
        // The car starts at this point of the first lane, and a looping route brings it back here.
        route->SpawnPoints.front()->PointId = 16;
        scene.Get<TrafficRouteContainer>("Traffic").routes = {route};
        scene.Begin();
        return *scene.Traffic().activeTrafficCars.at(0);
    }

    const TrafficManager::Cars& Cars() const { return scene.Traffic().activeTrafficCars; }

    TrafficScene scene;
};

} // namespace

TEST_F(Route, IsFollowedToItsEndWhereTheCarLeaves)
{
    const TrafficCarBehaviour& car = Start(RoadEndAction::Despawn);
    TrafficLineGroup& last = scene.Lane("SouthLoop");
    EXPECT_EQ(scene.Lane("NorthLoop").ObjectsOnGroup(), 1);
    scene.Play(60.0);
    EXPECT_EQ(car.RouteWrapper->GetCurrentGroup(), nullptr);
    EXPECT_LT(Distance(car.CarPosition, last.points.back()->cachedGlobalPosition), 12.0f);
    EXPECT_TRUE(Cars().empty());
    // The car is switched off, not destroyed, so it can still be asked for its state here.
    EXPECT_FALSE(car.Object().IsActive());
    EXPECT_EQ(last.ObjectsOnGroup(), 0);
}

TEST_F(Route, MakesWayForASirenUntilItHasPassed)
{
    const TrafficCarBehaviour& car = Start(RoadEndAction::Stay);
    scene.Play(3.0);
    Siren& siren = scene.Add<Siren>("Siren");
    // Begins 20 m behind the car with the same heading, like a vehicle coming up from the rear.
    siren.Transform().SetPose(car.CarPosition - car.Transform().Forward() * 20.0f,
                              car.Transform().Rotation());
    siren.Play();
    scene.Play(8.0);
    EXPECT_LT(car.CarRigidbody->Velocity().Length(), 0.1f);
    // The direction comes from the lane, not from the car, which may stand at an angle after
    // pulling over.
    const Vector3 way =
        (car.Route[1]->cachedGlobalPosition - car.Route[0]->cachedGlobalPosition).Normalised();
    // Up crossed with the way gives the right-hand side: for a way along +z the result is +x. The
    // check below thus wants the car over 0.7 m to the right of its lane's line.
    const Vector3 right = Cross(Vector3::Up(), way);
    EXPECT_GT(Dot(car.CarPosition - car.Route[0]->cachedGlobalPosition, right), 0.7f);

    // Now 10 m ahead, so the siren has passed although it is still playing.
    siren.Transform().SetPose(car.CarPosition + car.Transform().Forward() * 10.0f,
                              car.Transform().Rotation());
    scene.Play(6.0);
    EXPECT_GT(car.CarRigidbody->Velocity().Length(), 2.0f);
}

TEST_F(Route, MayEndWithTheCarStandingThere)
{
    const TrafficCarBehaviour& car = Start(RoadEndAction::Stay);
    scene.Play(60.0);
    EXPECT_EQ(Cars().size(), 1u);
    EXPECT_EQ(car.RouteWrapper->GetCurrentGroup(), &scene.Lane("SouthLoop"));
    EXPECT_LT(car.CarRigidbody->Velocity().Length(), 0.1f);
}

TEST_F(Route, WaitsForItsTriggerInEveryAttempt)
{
    const TrafficCarBehaviour& car = Start(RoadEndAction::Stay, true);
    // The second round shows that a restart also resets the trigger: the car must wait again and
    // not drive off because of the first round.
    for (int attempt = 0; attempt < 2; ++attempt)
    {
        // Read anew in each round, since the car is set up again after the restart.
        const Vector3 start = car.CarPosition;
        scene.Play(3.0);
        EXPECT_LT(Distance(car.CarPosition, start), 0.5f);
        scene.Traffic().GroupTriggered(7);
        scene.Play(1.0);
        EXPECT_LT(Distance(car.CarPosition, start), 0.5f) << "that was another route";
        scene.Traffic().GroupTriggered(0);
        scene.Play(3.0);
        EXPECT_GT(Distance(car.CarPosition, start), 5.0f);

        scene.Level().GameRestart();
        EXPECT_TRUE(Cars().empty());
        scene.Begin();
    }
}

TEST_F(Route, BegunAgainFromACrossingLeavesItFree)
{
    TrafficCarBehaviour& car = Start(RoadEndAction::Loop);
    // Up to 60 s in small steps, so that the loop stops as soon as the car is on the crossing and
    // not after it has left.
    for (int frame = 0; frame < 3000 && !car.OnCrossroad; ++frame)
    {
        scene.Play(0.02);
    }
    ASSERT_TRUE(car.OnCrossroad);
    auto& crossing = scene.Get<TrafficCrossing>("Streets/Crossing");
    const TrafficLineGroup& lane = scene.Lane("NorthLoop");
    // Reports the end of the route early, while the car is still on the crossing. The looping
    // route puts it back at point 16 at once.
    car.RouteWrapper->NoticeRoadEnd();
    EXPECT_LT(Distance(car.CarPosition, lane.Point(16).cachedGlobalPosition), 0.1f);

    // Were it still there, it would need no permission now.
    while (crossing.Light(CrossroadSide::Right) != TrafficCrossing::LightState::Red)
    {
        // Moves the level's clock on by a second for each step, so the light turns red without
        // playing all that time out.
        scene.Level().SetElapsedTime(scene.Level().ElapsedTime() + 1.0f);
        scene.Step();
    }
    EXPECT_FALSE(crossing.IsCrossroadFree(lane, car));
    EXPECT_TRUE(car.WaitingOnCrossroad);
}

TEST(Routes, AreStoredWithTheLevel)
{
    RegisterGameTypes();
    using List = std::vector<std::shared_ptr<TrafficRoute>>;
    List routes = {std::make_shared<TrafficRoute>()};
    routes[0]->GroupsGUIDS = {"a", "b"};
    routes[0]->RoadEndAction = RoadEndAction::Loop;
    routes[0]->SpawnPoints = {std::make_shared<SpawnPoint>()};
    routes[0]->SpawnPoints[0]->PointId = 5;
    routes[0]->SpawnPoints[0]->VehicleType = VorurazIvoz::TrafficCommon::TrafficVehicleType::Car7;

    // Writes and reads the list back, so the checks below look at new objects and not at those
    // filled in above.
    const std::shared_ptr<List> read = Serializer::Deserialize<List>(Serializer::Serialize(routes));
    ASSERT_TRUE(read != nullptr && read->size() == 1);
    const TrafficRoute& route = *read->front();
    EXPECT_THAT(route.GroupsGUIDS, testing::ElementsAre("a", "b"));
    EXPECT_EQ(route.RoadEndAction, RoadEndAction::Loop);
    ASSERT_EQ(route.SpawnPoints.size(), 1u);
    EXPECT_EQ(route.SpawnPoints[0]->PointId, 5);
    EXPECT_EQ(route.SpawnPoints[0]->VehicleType,
              VorurazIvoz::TrafficCommon::TrafficVehicleType::Car7);
}

TEST(Lanes, NameWhatIsBrokenInTheLogAndGoOnWithoutIt)
{
    TrafficScene scene("broken");
    scene.Begin();
    using testing::HasSubstr;
    // Other warnings may be present and the order does not matter, but each of these four must be
    // named.
    EXPECT_THAT(scene.log.Texts(LogKind::Warning),
                testing::IsSupersetOf({HasSubstr("EmptyLane"), HasSubstr("StrayLane"),
                                       HasSubstr("NoSuchLane"), HasSubstr("99")}));

    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    ASSERT_EQ(cars.size(), 2u) << "one on the loop, one on the stray lane";
    const Vector3 start = cars[0]->CarPosition;
    scene.Play(4.0);
    EXPECT_GT(Distance(cars[0]->CarPosition, start), 10.0f);
    EXPECT_TRUE(scene.log.Texts(LogKind::Error).empty());
    EXPECT_TRUE(scene.log.Texts(LogKind::Exception).empty());
}
