/*
 * Drives traffic over a crossing with lights and checks who may enter and when. The tests step a
 * scene by hand and read the lights and the state of each car after a step. One measures how long
 * each light shows, one watches cars enter over a long run, one asks the crossing directly on
 * behalf of a single car, and one rewinds the game and lets the same thing happen again.
 */
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/vehicles/EmergencyLights.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;
using Light = TrafficCrossing::LightState;

TEST(Crossing, ServesTwoOppositeSidesAtATime)
{
    TrafficScene scene;
    TrafficCrossing& crossing = scene.Get<TrafficCrossing>("Streets/Crossing");
    scene.Level().StartGame();
    scene.Step();

    std::map<Light, double> shown; // s, of the bottom side
    // The expected times add up to 32 s. Each pair of sides takes 10 s of green, 4 of yellow and 2
    // of yellow and red, which makes the 16 s of red for the other pair.
    const double cycle = 2.0 * scene.Traffic().TotalLightsTimeCycle();
    for (double time = 0.0; time < cycle; time += 0.1)
    {
        scene.Play(0.1);
        const Light bottom = crossing.Light(CrossroadSide::Bottom);
        const Light right = crossing.Light(CrossroadSide::Right);
        EXPECT_EQ(crossing.Light(CrossroadSide::Top), bottom);
        EXPECT_EQ(crossing.Light(CrossroadSide::Left), right);
        EXPECT_TRUE(bottom == Light::Red || right == Light::Red) << "one of them has to wait";
        shown[bottom] += 0.1;
    }
    // The light is sampled every 0.1 s, so 0.3 leaves room for about three samples at the changes.
    EXPECT_NEAR(shown[Light::Green], 10.0, 0.3);
    EXPECT_NEAR(shown[Light::Yellow], 4.0, 0.3);
    EXPECT_NEAR(shown[Light::YellowAndRed], 2.0, 0.3);
    EXPECT_NEAR(shown[Light::Red], 16.0, 0.3);
}

TEST(Crossing, LetsNobodyInAtRedExceptToTheRight)
{
    TrafficScene scene;
    const TrafficCrossing& crossing = scene.Get<TrafficCrossing>("Streets/Crossing");
    scene.Begin();
    // A copy, so that an index means the same car here and in wasIn throughout the run.
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    std::vector<bool> wasIn(cars.size());
    std::map<Direction, int> turns;
    for (int frame = 0; frame < 90 * 50; ++frame)
    {
        // The sides are noted before the step, because a car that enters during it may no longer
        // have the lane it came from at the front of its route.
        std::vector<CrossroadSide> sides;
        for (const auto& car : cars)
        {
            sides.push_back(scene.Traffic()
                                .trafficGroups[static_cast<std::size_t>(car->Route[0]->groupId)]
                                ->incomingSide);
        }
        scene.Play(TrafficScene::frameLength);
        for (std::size_t index = 0; index < cars.size(); ++index)
        {
            const TrafficCarBehaviour& car = *cars[index];
            // Counts the frame of entry alone. A car that is already on the crossing may stay
            // there after the light has changed.
            if (car.OnCrossroad && !wasIn[index])
            {
                ++turns[car.dir];
                EXPECT_TRUE(crossing.Light(sides[index]) == Light::Green ||
                            car.dir == Direction::Right);
            }
            wasIn[index] = car.OnCrossroad;
        }
    }
    // Without these the check above would also pass if no car ever came.
    EXPECT_GT(turns[Direction::Left], 2);
    EXPECT_GT(turns[Direction::Right], 2);
    EXPECT_GT(turns[Direction::Straight], 2);
}

TEST(Crossing, WhoTurnsLeftLetsThePlayerPassButWaitsNotForEver)
{
    PlayerScene scene("unsignalled");
    scene.Begin();
    auto& crossing = scene.Get<TrafficCrossing>("Streets/Crossing");
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    // Takes the other traffic out, so that the answers depend on the player alone.
    for (const auto& car : cars)
    {
        car->DisableCar();
        car->SetEnabled(false);
    }
    TrafficCarBehaviour& turning = *cars.front();
    turning.dir = Direction::Left;
    // Takes the car off both lists first, so that each question is put as if the car had just
    // arrived.
    const auto askAgain = [&] {
        crossing.RemoveCarFromCrossRoad(turning);
        crossing.RemoveCarFromWaiting(turning);
        scene.Step();
        return crossing.IsCrossroadFree(scene.Lane("EastLoop"), turning); // from the north
    };

    Transform& player = scene.Car().Transform();
    // Keeps physics from moving the car away from where the test puts it.
    scene.Car().Rigidbody()->SetKinematic(true);
    // Driving towards the crossing, but still 60 m off.
    player.SetPose({2, 0, 60}, Quaternion::Euler(0, 180, 0));
    EXPECT_TRUE(askAgain());
    Siren& siren = scene.Car().Object().AddComponent<Siren>();
    siren.Play();
    // Close by now, with the siren on and on the other side of the road. The same place without
    // the siren, further down, is no reason to wait.
    player.SetPose({-2, 0, 14}, Quaternion::Euler(0, 180, 0));
    EXPECT_FALSE(askAgain()) << "the player overtakes";
    siren.Stop();
    EXPECT_TRUE(askAgain());
    // Now the player comes from the opposite side, where a car turning left has to let him pass.
    player.SetPose({2, 0, -14}, Quaternion::Identity());
    EXPECT_FALSE(askAgain());
    // The player never moves, so the wait must end by itself: after 2 s the car still stands,
    // after 4 s it has gone.
    scene.Play(2);
    EXPECT_FALSE(turning.OnCrossroad);
    scene.Play(2);
    EXPECT_TRUE(turning.OnCrossroad);
}

TEST(Crossing, IsGreenForASirenAlsoAfterARewind)
{
    TrafficScene scene("streets",
                       R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]})");
    scene.Begin();
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    Ref<TrafficCarBehaviour> waiting;
    // Ends at the first car that has to wait, and gives up after 3000 frames.
    for (int frame = 0; frame < 60 * 50 && waiting == nullptr; ++frame)
    {
        scene.Play(TrafficScene::frameLength);
        const auto found = std::find_if(cars.begin(), cars.end(),
                                        [](const auto& car) { return car->WaitingOnCrossroad; });
        waiting = found != cars.end() ? *found : waiting;
    }
    ASSERT_NE(waiting, nullptr) << "nobody came at red";
    // The moment to return to, when the car waits and no siren is there yet.
    const float time = scene.Level().ElapsedTime();

    Siren& siren = scene.Add<Siren>("Siren");
    // Fifteen metres behind the waiting car, facing the same way.
    siren.Transform().SetPose(waiting->CarPosition - waiting->Transform().Forward() * 15.0f,
                              waiting->Transform().Rotation());
    siren.Play();
    scene.Play(1.0);
    EXPECT_TRUE(waiting->OnCrossroad);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    scene.Step(5);
    // The rewind has taken the car off the crossing again. The test has not stopped the siren, so
    // the car must be let in a second time.
    EXPECT_FALSE(waiting->OnCrossroad);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    scene.Play(1.0);
    EXPECT_TRUE(waiting->OnCrossroad);
}
