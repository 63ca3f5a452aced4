/*
 * Plays the town scenery for simulated minutes and checks that cars and people keep moving and
 * reach most of the network. The car tests put routes into the TrafficRouteContainer before
 * Begin() starts play, then read the manager's active cars. From there Play() advances the world
 * in slices of seconds, and the tests sample groups, places and speeds between the slices. The
 * pedestrian manager is reached as a singleton, so people join the same world as the cars.
 */
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

/// The streets that the town's page describes serve real traffic: it keeps moving, and gets
/// everywhere.
TEST(Town, TrafficGetsEverywhereAndNeverStandsStill)
{
    TrafficScene scene("town");
    // This is a copy, so erasing the groups of other point types below leaves the manager's own
    // list whole.
    std::vector<Ref<TrafficLineGroup>> lanes = scene.Traffic().trafficGroups;
    std::erase_if(lanes, [](const Ref<TrafficLineGroup>& lane) {
        return lane->pointType != PointType::Traffic;
    });
    auto& container = scene.Get<TrafficRouteContainer>("Traffic");
    // Every second lane gets a route of its own with one spawn point: 31 lanes would give the
    // indices 0, 2 ... 30, so 16 routes.
    for (std::size_t index = 0; index < lanes.size(); index += 2)
    {
        auto start = std::make_shared<SpawnPoint>();
        start->PointId = 1;
        auto route = std::make_shared<TrafficRoute>();
        route->GroupsGUIDS = {lanes[index]->GUID};
        route->SpawnPoints = {start};
        container.routes.push_back(route);
    }
    scene.Begin();
    // A copy keeps an index tied to the same car, here and in standing, whatever the manager does
    // to its list during play.
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    // Without cars the loop below would check nothing and pass, hence an assertion that ends the
    // test.
    ASSERT_GT(cars.size(), 15u);

    std::set<std::string> visited;
    std::vector<int> standing(cars.size());
    constexpr int seconds = 240;
    for (int second = 0; second < seconds; ++second)
    {
        scene.Play(1.0);
        for (std::size_t index = 0; index < cars.size(); ++index)
        {
            const TrafficCarBehaviour& car = *cars[index];
            const auto wrapper = car.GetComponent<RouteWrapperTraffic_v2>();
            visited.insert(wrapper->GetCurrentGroup()->GUID);
            const bool isStanding = car.CarRigidbody->Velocity().Length() < 0.1f;
            // Counts standing samples in a row, one a second. A single sample at 0.1 or faster
            // sets it back to 0, so a wait at a light or crossing is fine as long as it stays
            // below 90 samples.
            standing[index] = isStanding ? standing[index] + 1 : 0;
            ASSERT_LT(standing[index], 90)
                << car.Name() << " stands on " << wrapper->GetCurrentGroup()->GUID << " at "
                << car.CarPosition.x << "," << car.CarPosition.z << " after " << second;
            // The y of the up vector is the cosine of the tilt, so 0.9 allows a lean of about 25
            // degrees.
            ASSERT_GT(car.Transform().Up().y, 0.9f) << car.Name() << " has fallen over";
        }
    }
    // Integer arithmetic: of 31 lanes, 279 / 10 gives 27, so at least 28 different groups have to
    // be visited.
    EXPECT_GT(visited.size(), lanes.size() * 9 / 10);
    EXPECT_TRUE(scene.log.Texts(LogKind::Error).empty());
}

TEST(Town, CarsWaitForWhoWalksOverTheStreet)
{
    TrafficScene scene("town");
    // More than four points mean that the lane goes on behind points[3], where the person is put,
    // while the car starts at point 0.
    TrafficLineGroup& lane =
        **std::find_if(scene.Traffic().trafficGroups.begin(), scene.Traffic().trafficGroups.end(),
                       [](const auto& one) {
                           return one->pointType == PointType::Traffic && one->PointCount() > 4;
                       });
    auto start = std::make_shared<SpawnPoint>();
    start->PointId = 0;
    auto route = std::make_shared<TrafficRoute>();
    route->GroupsGUIDS = {lane.GUID};
    route->SpawnPoints = {start};
    scene.Get<TrafficRouteContainer>("Traffic").routes.push_back(route);
    scene.Begin();
    const TrafficCarBehaviour& car = *scene.Traffic().activeTrafficCars.at(0);

    const auto pavements = FindAll<TrafficLineGroup>();
    const auto zebra = std::find_if(pavements.begin(), pavements.end(), [](const auto& one) {
        return one->pointType == PointType::PavementConnector;
    });
    ASSERT_NE(zebra, pavements.end());
    PedestrianBehaviour& person = *Instantiate(*Templates::Load("People/Neighbour"))
                                       .GetComponentInChildren<PedestrianBehaviour>();
    // The component is switched off and its group, place and velocity are set by hand, so the test
    // decides where the person is.
    person.SetEnabled(false);
    person.CurrentGroup = *zebra;
    person.PedestrianPosition = lane.points[3]->cachedGlobalPosition;
    person.Velocity = 1.0f;
    PedestrianManager::Instance()->ActivePedestrians.push_back(&person);
    scene.Play(12.0);
    EXPECT_LT(car.CarRigidbody->Velocity().Length(), 0.1f);
    // Standing still is not enough: a car that stopped on top of the person would do that too, so
    // the gap counts as well.
    EXPECT_GT(Distance(car.CarPosition, person.PedestrianPosition), 3.0f);

    // A person who has stopped in the lane must hold the car just like one who walks.
    person.Velocity = 0.0f;
    scene.Play(3.0);
    EXPECT_LT(car.CarRigidbody->Velocity().Length(), 0.1f) << "it would hit them";
    person.PedestrianPosition += car.Transform().Right() * 2.0f; // they stand, and let it pass
    scene.Play(3.0);
    EXPECT_GT(car.CarRigidbody->Velocity().Length(), 1.0f);
}

TEST(Town, PeopleWalkRoundTheBlocksAndOverTheStreets)
{
    TrafficScene scene("town");
    scene.Begin();
    const auto& pavements = PedestrianManager::Instance()->TrafficGroups;
    const Ref<SceneObject> neighbour = Templates::Load("People/Neighbour");
    std::vector<Ref<PedestrianBehaviour>> people;
    // Every fifth pavement gets a person, who starts from its second point.
    for (std::size_t index = 0; index < pavements.size(); index += 5)
    {
        people.push_back(Instantiate(*neighbour).GetComponentInChildren<PedestrianBehaviour>());
        people.back()->Init(pavements[index]->points[1]);
    }

    std::set<std::string> visited;
    std::vector<Vector3> places(people.size());
    for (int minute = 0; minute < 4; ++minute)
    {
        for (int second = 0; second < 60; ++second)
        {
            scene.Play(1.0);
            for (const Ref<PedestrianBehaviour>& person : people)
            {
                visited.insert(person->CurrentGroup->GUID);
            }
        }
        // Groups are noted each second, but progress is judged once a minute, so a short wait at a
        // kerb is no failure.
        for (std::size_t index = 0; index < people.size(); ++index)
        {
            const Vector3 place = people[index]->Transform().Position();
            EXPECT_GT(Distance(place, places[index]), 1.0f)
                << "nobody moves on at " << people[index]->CurrentGroup->GUID;
            places[index] = place;
        }
    }
    const auto isZebra = [](const std::string& name) { return name.starts_with("Zebras"); };
    // The set holds each name once, so this asks for more than 20 different crossings, not 20
    // crossings of the same one.
    EXPECT_GT(std::count_if(visited.begin(), visited.end(), isZebra), 20);
}
