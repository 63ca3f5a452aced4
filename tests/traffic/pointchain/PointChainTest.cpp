/*
 * Tests the cars that follow chains of linked points: at lights, before obstacles, behind triggers
 * and through rewinds. The fixture loads a crossroads together with a recorder object, which the
 * rewinds need. Its Begin() marks the spawn points first and starts play afterwards, and from then
 * on Cars() finds the cars in the manager's list. The tests alternate Play() with checks of the
 * cars' places, and move the level's time back through the recorder. The last test builds a scene
 * of its own, because it feeds saved data in through the object description.
 */
#include "engine/core/Encoding.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/TrafficGroupTrigger.h"
#include "game/traffic/pointchain/RouteWrapperTrafficOld.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"
#include "game/traffic/pointchain/TrafficLightCrossroad.h"
#include "game/traffic/pointchain/TrafficManager.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Traffic;

namespace
{

/// The crossroads in the country, with cars on both chains.
class PointChain : public testing::Test
{
protected:
    void Begin(int cars)
    {
        const auto points = FindAll<TrafficPoint>();
        for (int car = 0; car < cars; ++car)
        {
            // Spreads the cars evenly over the points of both chains. Multiplying before dividing
            // keeps the gaps even: 4 cars on 10 points take the places 0, 2, 5 and 7. With no cars
            // the loop is skipped, so nothing is divided by zero.
            const std::size_t place =
                static_cast<std::size_t>(car) * points.size() / static_cast<std::size_t>(cars);
            points[place]->pointType = TrafficPoint::TrafficPointType::CertainSpawnPoint;
        }
        // The spawn points have to be marked by now, since this starts play and brings the cars
        // onto the street.
        scene.Begin();
    }

    std::vector<Ref<TrafficCarBehaviour>> Cars() const
    {
        std::vector<Ref<TrafficCarBehaviour>> cars;
        for (const Ref<SceneObject>& car : TrafficManager::Instance()->ActiveCars)
        {
            cars.push_back(car->GetComponent<TrafficCarBehaviour>());
        }
        return cars;
    }

    void Rewind(float seconds) const
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.StartRewind();
        // The recorder takes a time on the level's clock, not a span. At 19 s, a rewind of 5 s
        // asks for 14 s.
        recorder.SetTime(scene.Level().ElapsedTime() - seconds);
        recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    }

    // Measures how far a car is from the nearest stretch between two linked points. Every point
    // needs a successor at another place, so this suits closed chains.
    static float DistanceFromChain(const TrafficCarBehaviour& car)
    {
        const Vector3 place = car.Transform().Position();
        float nearest = std::numeric_limits<float>::infinity();
        for (const Ref<TrafficPoint>& point : car.TrafficPoint->TrafficGroup->points)
        {
            const Vector3 from = point->Transform().Position();
            const Vector3 way = point->trafficPointNext->Transform().Position() - from;
            // The share of the stretch at which the car is level with it, kept within its ends. On
            // a stretch from x 0 to 10, a car at x 12 and 1 to the side gets 1.2, clamped to 1,
            // and so a distance of about 2.24 from the end point.
            const float progress = Clamp01(Dot(place - from, way) / way.SquaredLength());
            nearest = std::min(nearest, Distance(place, from + way * progress));
        }
        return nearest;
    }

    TrafficScene scene{"game_crossroads",
                       R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]})"};
};

} // namespace

TEST_F(PointChain, CarsTakeTurnsAtTheLightsAndNeverTouch)
{
    Begin(8);
    const auto cars = Cars();
    ASSERT_EQ(cars.size(), 8u);
    std::vector<float> driven(cars.size()); // m
    std::vector<Vector3> places;
    for (const auto& car : cars)
    {
        places.push_back(car->Transform().Position());
    }
    for (int second = 0; second < 240; ++second)
    {
        // Rewinds after 19, 39 ... 239, so twelve times in the whole run, and then plays on from
        // the earlier moment.
        if (second % 20 == 19)
        {
            Rewind(5.0f);
        }
        scene.Play(1.0);
        for (std::size_t index = 0; index < cars.size(); ++index)
        {
            ASSERT_FALSE(cars[index]->crashed) << index << " after " << second;
            const Vector3 place = cars[index]->Transform().Position();
            ASSERT_LT(DistanceFromChain(*cars[index]), 2.5f) << index << " after " << second;
            // Sums straight lines between samples, so the jump of a rewind counts towards the way
            // too.
            driven[index] += Distance(place, places[index]);
            places[index] = place;
            // Compares with earlier indices only, because their places already belong to this
            // second. Eight cars make 28 pairs, each checked once.
            for (std::size_t other = 0; other < index; ++other)
            {
                ASSERT_GT(Distance(place, places[other]), 2.5f) << "after " << second;
            }
        }
    }
    for (const float way : driven)
    {
        EXPECT_GT(way, 450.0f) << "nearly once round, in spite of all rewinds";
    }
}

TEST_F(PointChain, StopsForThePlayerAndIsAWreckOnceHit)
{
    Begin(1);
    TrafficCarBehaviour& car = *Cars()[0];
    scene.Play(8.0);
    BoxCollider& player = scene.Add<BoxCollider>("Player");
    player.SetSize({4, 4, 4});
    player.Object().SetLayer(Layers::Number("Vehicle"));
    // The box's centre is 13 m ahead, which leaves the car room to brake before it.
    player.Transform().SetPosition(car.Transform().Position() + car.Transform().Forward() * 13.0f);
    scene.Play(6.0);
    // Six seconds were for braking; from here the car has to stay where it is. It must not have
    // crashed, or it would be standing for the wrong reason.
    const Vector3 waiting = car.Transform().Position();
    EXPECT_FALSE(car.crashed);
    scene.Play(3.0);
    EXPECT_LT(Distance(car.Transform().Position(), waiting), 0.5f);

    // The collision is handed over directly instead of being provoked in the physics, so the
    // moment of the crash is exact.
    Collision hit;
    hit.collider = &player;
    car.OnCollisionEnter(hit);
    EXPECT_TRUE(car.crashed);
    // With the obstacle gone, a car that still stands does so because it is a wreck.
    DestroyNow(player.Object());
    scene.Play(3.0);
    EXPECT_LT(Distance(car.Transform().Position(), waiting), 1.0f);

    car.NoticeVisibility(false);
    scene.Play(6.0);
    EXPECT_FALSE(car.Object().IsActive()) << "nobody has looked for a while";
    // The hit came at about 17 s and the notice of being out of sight at 20 s. Going back from 26
    // s to 23 s thus lands after the crash but before the wreck vanished, so it must be back and
    // still be crashed.
    Rewind(3.0f);
    EXPECT_TRUE(car.Object().IsActive());
    EXPECT_TRUE(car.crashed);
    // The wait for vanishing has to run again after the rewind, or the wreck would stay for good.
    scene.Play(6.0);
    EXPECT_FALSE(car.Object().IsActive());
    EXPECT_NEAR(car.Transform().Position().y, waiting.y, 0.05f) << "it stands on its wheels";

    scene.Level().GameRestart();
    EXPECT_TRUE(Cars().empty());
    // The point marked by Begin(1) keeps its type over the restart, so starting play is enough to
    // get a new car.
    scene.Begin();
    EXPECT_FALSE(Cars().at(0)->crashed);
}

TEST_F(PointChain, WaitsForItsTrigger)
{
    // Changed before play starts, so that the car is held from the beginning. The test relies on
    // the first point found, which Begin(1) marks, belonging to group 0.
    TrafficManager::Instance()->FindGroup(0)->groupType =
        TrafficGroup::TrafficGroupType::TriggeredStart;
    Begin(1);
    const Transform& car = Cars()[0]->Transform();
    const Vector3 start = car.Position();
    scene.Play(4.0);
    EXPECT_EQ(car.Position(), start);

    auto& trigger = scene.Add<VorurazIvoz::Traffic_v2::TrafficGroupTrigger>("Trigger");
    trigger.trafficGroupID = 0;
    // One step lets the new trigger start with its group number set, before anything enters it.
    scene.Step();
    BoxCollider& player = scene.Add<BoxCollider>("Player");
    player.Object().SetLayer(Layers::Number("Vehicle"));
    trigger.OnTriggerEnter(player);
    // Lifted out of the way, since the car would otherwise stop for the player instead of driving
    // off.
    player.Transform().SetPosition({0, 100, 0});
    scene.Play(4.0);
    EXPECT_GT(Distance(car.Position(), start), 5.0f);
}

TEST_F(PointChain, CarsDriveOnFromWhereARewindPutsThem)
{
    Begin(4);
    scene.Play(10.0);
    const auto cars = Cars();
    const auto places = [&] {
        std::vector<Vector3> result;
        for (const auto& car : cars)
        {
            result.push_back(car->Transform().Position());
        }
        return result;
    };
    // The places at 10 s are what the rewind has to restore; those at 14 s show how far the cars
    // get from there.
    const std::vector<Vector3> then = places();
    const float time = scene.Level().ElapsedTime();
    scene.Play(4.0);
    const std::vector<Vector3> later = places();
    Collision hit;
    hit.collider = &cars[0]->Object().AddComponent<BoxCollider>();
    // The crash comes after the noted time, so a rewind to that time has to undo it.
    cars[0]->OnCollisionEnter(hit);
    scene.Play(1.0);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    scene.Step(5);
    recorder.SetTime(time);
    // Checked while the rewind is still on, so the places come from the recording and not from
    // driving on.
    for (std::size_t index = 0; index < cars.size(); ++index)
    {
        EXPECT_LT(Distance(places()[index], then[index]), 0.5f) << index;
    }
    EXPECT_FALSE(cars[0]->crashed);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    scene.Play(4.0);
    for (std::size_t index = 0; index < cars.size(); ++index)
    {
        // The second drive need not match the first exactly, so 8 m of difference are allowed.
        // More than 5 m from the restored place proves that the cars really drive again, the
        // former wreck included.
        EXPECT_LT(Distance(places()[index], later[index]), 8.0f) << index;
        EXPECT_GT(Distance(places()[index], then[index]), 5.0f) << index;
    }
}

TEST_F(PointChain, LeadsCarsOfTheLaneGraphTowardsItsFirstPoint)
{
    Begin(0);
    TrafficGroup& chain = *TrafficManager::Instance()->FindGroup(0);
    auto& wrapper = scene.Add<RouteWrapperTrafficOld>("Wrapper");
    wrapper.InitRoute(*chain.points[1], chain);
    const int last = static_cast<int>(chain.points.size()) - 1;
    // The wrapper follows the links backwards and moves on with each call. From point 1 of a chain
    // of 10 it gives 0, then 9 over the closed end, then 8.
    for (const int index : {0, last, last - 1})
    {
        EXPECT_EQ(wrapper.GetNextPoint()->pointId, index);
    }
    // Cutting this link opens the ring, so a route that begins at the last point has nowhere to
    // go.
    chain.points[static_cast<std::size_t>(last)]->trafficPointPrevious = nullptr;
    wrapper.InitRoute(*chain.points[static_cast<std::size_t>(last)], chain);
    EXPECT_EQ(wrapper.GetNextPoint(), nullptr) << "an open chain ends";
}

TEST_F(PointChain, LightsAreStoredWithTheScenery)
{
    TrafficLightCrossroad& lights = *Find<TrafficLightCrossroad>();
    ASSERT_FALSE(lights.transToSave.empty());
    Transform& entry = *lights.transToSave.front();
    entry.SetPosition({9, 0, 1});
    lights.type = TrafficLightCrossroad::LightChangeType::counter;
    lights.path2time = 20;
    lights.path1counter = 7;
    const auto stored = lights.ElementSerializable();
    // Overwrites what was stored. The snapshot has to be independent of the live object, or these
    // values would come back below.
    entry.SetPosition({});
    lights.type = {};
    lights.path2time = 0;
    lights.path1counter = 0;

    lights.SetElementSerializable(stored);
    EXPECT_EQ(entry.Position(), (Vector3{9, 0, 1}));
    EXPECT_EQ(lights.type, TrafficLightCrossroad::LightChangeType::counter);
    EXPECT_EQ(lights.path2time, 20);
    EXPECT_EQ(lights.path1counter, 7);
}

TEST(PointChainData, OutlastsALevelSavedWithoutItsScenery)
{
    // The data is serialised before there is a scene, so the types are registered here first.
    RegisterGameTypes();
    TrafficPointsData data;
    data.PointParams.Set("a", std::make_shared<VorurazIvoz::Levels::ElementParameterMap>());
    const std::string text = ToBase64(Serialise(data));
    // The saved text goes in as a component's field, and the element has to hand its content out
    // again although the test adds no point chain to the scene.
    TrafficScene scene("streets",
                       R"({"name": "Data", "components": [{
                              "type": "VorurazIvoz.Traffic.TrafficGroupsDataElement",
                              "lastSerializedData": ")" +
                           text + R"("}]})");
    const auto stored = scene.Get<TrafficGroupsDataElement>("Data").ElementSerializable();
    const Value* value = stored->ElementParameters->Find(std::string("trafficGroupData"));
    ASSERT_NE(value, nullptr);
    ASSERT_NE(value->As<TrafficPointsData>(), nullptr);
    EXPECT_NE(value->As<TrafficPointsData>()->PointParams.Find("a"), nullptr);
}
