/*
 * Checks how cars and pedestrians fill the streets around the player, and how pedestrians behave
 * when something blocks, hits or lets them pass. Each test builds a small level, plays it for some
 * seconds of game time and then reads positions, animation states or crash flags. The pedestrian
 * tests share a fixture that has already begun the level and picked one person to watch. Several
 * tests also drive the recorder: start a rewind, set a time, stop it, then play on to see that the
 * past was truly restored.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "tests/traffic/TrafficScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

// The player's car jumps from one corner to the opposite one, about 170 m away (120 m along both x
// and z). Traffic near the first place is then far out of range, and new cars have to appear
// around the second.
TEST(Traffic, ComesAndGoesAroundThePlayer)
{
    PlayerScene scene("pavements");
    scene.Car().Transform().SetPosition({60, 0, 60});
    scene.Begin();
    const TrafficManager& traffic = scene.Traffic();
    // Reads the player's position at each call, so the same lambda is right before and after the
    // jump.
    const auto distance = [&](const TrafficCarBehaviour& car) {
        return Distance(car.CarPosition, scene.Car().Transform().Position());
    };
    ASSERT_GT(traffic.activeTrafficCars.size(), 3u) << "the level begins with traffic";

    scene.Car().Transform().SetPosition({-60, 0, -60});
    // A copy, since the live list changes while the level plays. It is renewed after each frame,
    // so a car counts as a newcomer only in the frame in which it appears.
    TrafficManager::Cars before = traffic.activeTrafficCars;
    int newcomers = 0;
    // 1500 frames of 0.02 s are 30 s of play.
    for (int frame = 0; frame < 1500; ++frame)
    {
        scene.Play(0.02);
        for (const auto& car : traffic.activeTrafficCars)
        {
            if (std::find(before.begin(), before.end(), car) == before.end())
            {
                ++newcomers;
                // Allows 39 to 71 m. The distance is taken in the frame of arrival, before the car
                // has had time to drive nearer or further away.
                EXPECT_NEAR(distance(*car), 55.0f, 16.0f) << "they come from afar";
            }
        }
        before = traffic.activeTrafficCars;
    }
    EXPECT_GT(newcomers, 2);
    for (const auto& car : traffic.activeTrafficCars)
    {
        EXPECT_LT(distance(*car), 90.0f) << "who is left behind is taken back";
    }
}

namespace
{

/// Somebody on the pavement.
class Pedestrian : public testing::Test
{
protected:
    /// Begins the level; gives one of those who are there then.
    PedestrianBehaviour& Begin()
    {
        // The player is put in place before the level begins. The call to at() throws if nobody is
        // on the pavement, which fails the test instead of binding a reference to nothing.
        scene.Car().Transform().SetPosition({60, 0, 60});
        scene.Begin();
        return *PedestrianManager::Instance()->ActivePedestrians.at(0);
    }

    /// Drives something that belongs to a layer into the pedestrian.
    void Hit(const char* layer)
    {
        // The box is not moved: it is created overlapping the person, one metre above their
        // position, and without gravity it does not drop away. A tenth of a second lets physics
        // report the contact. The box is then destroyed, so a second hit in the same test begins
        // with a fresh contact.
        BoxCollider& box = scene.Add<BoxCollider>("Bumper");
        box.Object().SetLayer(Layers::Number(layer));
        box.Transform().SetPosition(person.PedestrianPosition + Vector3{0, 1, 0});
        box.Object().AddComponent<Rigidbody>().SetUsesGravity(false);
        scene.Play(0.1);
        DestroyNow(box.Object());
    }

    // Tells standing from lying: the tests expect over 1.3 m for somebody upright and under 0.7 m
    // for somebody who has fallen. The model must have this exact path of bones.
    float HeadHeight() const
    {
        return person.Transform().FindChild("Hips/Spine/Head")->Position().y;
    }

    // Must stay declared before the person, because members are initialised in this order and
    // Begin() uses the scene.
    PlayerScene scene{"pavements",
                      R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]})"};
    PedestrianBehaviour& person = Begin();
};

} // namespace

TEST_F(Pedestrian, WalksAlongThePavementAndWaitsForWhatIsInTheWay)
{
    const Vector3 start = person.PedestrianPosition;
    scene.Play(6.0);
    EXPECT_GT(Distance(person.PedestrianPosition, start), 3.0f);
    EXPECT_TRUE(person.Controller->CurrentState().Is("Walk"));

    BoxCollider& car = scene.Add<BoxCollider>("Car");
    car.Object().SetLayer(Layers::Number("TrafficCar"));
    // Kinematic, so the obstacle stays where it is put.
    car.Object().AddComponent<Rigidbody>().SetKinematic(true);
    car.Transform().SetPosition(person.PedestrianPosition + person.Transform().Forward() * 4.0f);
    // Half a second to come to a halt. Without it the last steps would count against the 0.1 m
    // allowed below.
    scene.Play(0.5);
    const Vector3 waiting = person.PedestrianPosition;
    scene.Play(2.0);
    EXPECT_LT(Distance(person.PedestrianPosition, waiting), 0.1f);
    EXPECT_TRUE(person.Controller->CurrentState().Is("Idle"));
}

TEST_F(Pedestrian, WalksRoundAPlayerWhoStandsInTheWay)
{
    scene.Play(3.0);
    const Vector3 start = person.PedestrianPosition;
    // The first heading is kept, because the person turns while walking round the car.
    const Vector3 way = person.Transform().Forward();
    BoxCollider& car = scene.Add<BoxCollider>("Car");
    car.Object().SetLayer(Layers::Number("Vehicle"));
    car.SetSize({2, 2, 4});
    car.Transform().SetPosition(start + way * 5.0f);

    float furthest = 0.0f;
    for (int second = 0; second < 20; ++second)
    {
        scene.Play(1.0);
        // Measures progress along the first heading only and keeps the greatest value, so turning
        // back later does no harm. The box is centred 5 m on and its corners are about 2.2 m from
        // its centre, so 8 m is beyond it however it is turned.
        furthest = std::max(furthest, Dot(person.PedestrianPosition - start, way));
    }
    EXPECT_GT(furthest, 8.0f) << "past it";
    EXPECT_FALSE(person.Crashed) << "without touching it";
}

TEST_F(Pedestrian, FallsWhenHitAndStandsAgainAfterARewind)
{
    scene.Play(3.0);
    // Place and time are noted at the same moment, so that the rewind to this time can be compared
    // with this place.
    const Vector3 place = person.PedestrianPosition;
    const float time = scene.Level().ElapsedTime();
    EXPECT_GT(HeadHeight(), 1.3f);
    person.InvisibleStartTime = 1000.0f; // somebody looks on
    Hit("TrafficCar");
    EXPECT_TRUE(person.Crashed);
    scene.Play(3.0);
    EXPECT_LT(HeadHeight(), 0.7f);
    // The lower bound catches a body that has sunk through the ground, which would pass the check
    // above.
    EXPECT_GT(HeadHeight(), -0.1f) << "and lies on the ground";

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    // These checks run while the rewind is still on: setting the time alone must bring back the
    // upright pose and the place. Walking on is tested only after the rewind has stopped.
    EXPECT_FALSE(person.Crashed);
    EXPECT_GT(HeadHeight(), 1.3f);
    EXPECT_LT(Distance(person.Transform().Position(), place), 0.3f);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    scene.Play(3.0);
    EXPECT_GT(Distance(person.PedestrianPosition, place), 1.0f) << "walks on";
}

TEST_F(Pedestrian, HitByThePlayerIsACrashOfTheLevel)
{
    Hit("Vehicle");
    EXPECT_FALSE(person.Crashed) << "who walks into a player who stands was not hit";
    // The speed of the level's vehicle makes the difference, not that of the box: both hits are
    // alike, but only the second one comes while the vehicle is moving.
    scene.Level().Vehicle()->Rigidbody()->SetVelocity({0, 0, 5});
    Hit("Vehicle");
    EXPECT_TRUE(person.Crashed);
    EXPECT_EQ(CrashHandling::Instance()->CurrentCrashContext(),
              CrashHandling::CrashContext::CruelCrash);
}

TEST_F(Pedestrian, FallsWhereACrashDoesNotCount)
{
    // Called before each hit, since the rewind in between may change the vehicle's velocity.
    const auto drive = [&] { scene.Level().Vehicle()->Rigidbody()->SetVelocity({0, 0, 5}); };
    scene.Play(3.0);
    drive();
    Hit("Vehicle");
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // The first crash starts a rewind by itself. The rest of the test steers that rewind, so there
    // is no point in going on without it.
    ASSERT_EQ(recorder.State(), RecorderState::Rewinding);
    EXPECT_GT(HeadHeight(), 1.3f) << "the crash may be undone";
    // Going back one second and resuming leaves the player crash-proof for a while, which is the
    // state the second hit needs.
    recorder.SetTime(scene.Level().ElapsedTime() - 1.0f);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    ASSERT_TRUE(CrashHandling::Instance()->CrashProtectionActive());

    person.InvisibleStartTime = 1000.0f; // somebody looks on
    drive();
    Hit("Vehicle");
    scene.Play(3.0);
    EXPECT_LT(HeadHeight(), 0.7f) << "while the player is crash-proof";
}

TEST_F(Pedestrian, FallsInFreeRoam)
{
    // Set after the level has begun, because the fixture begins it before the test body runs.
    GameSettings::Instance().levelSettings.SetGameMode(GameMode::Sandbox);
    person.InvisibleStartTime = 1000.0f; // somebody looks on
    scene.Level().Vehicle()->Rigidbody()->SetVelocity({0, 0, 5});
    Hit("Vehicle");
    scene.Play(3.0);
    EXPECT_LT(HeadHeight(), 0.7f);
}

TEST_F(Pedestrian, AtThePlayersBumperIsHitWhenTheyDriveOn)
{
    // Unlike the box in Hit(), this one stays. The contact therefore begins while the player
    // stands, and the crash has to be noticed later, during a contact that is already going on.
    BoxCollider& bumper = scene.Add<BoxCollider>("Bumper");
    bumper.Object().SetLayer(Layers::Number("Vehicle"));
    bumper.Transform().SetPosition(person.PedestrianPosition + Vector3{0, 1, 0});
    const Vehicle& player = *scene.Level().Vehicle();
    // The player is 2 m from the person on the negative z side, so a velocity of -2 along z leads
    // away and +2 leads towards them.
    player.Transform().SetPosition(person.PedestrianPosition - Vector3{0, 0, 2});
    scene.Play(0.1);
    EXPECT_FALSE(person.Crashed);
    player.Rigidbody()->SetVelocity({0, 0, -2});
    scene.Play(0.1);
    EXPECT_FALSE(person.Crashed) << "they drive away";
    player.Rigidbody()->SetVelocity({0, 0, 2});
    scene.Play(0.1);
    EXPECT_TRUE(person.Crashed);
}

TEST_F(Pedestrian, LetsAPlayerPassWhoCouldNotStopBeforeTheZebra)
{
    const TrafficLineGroup& pavement = scene.Lane("Pavement");
    const TrafficLineGroup& zebra = scene.Lane("Zebra");
    // Puts the person at the end of the pavement with no next point, so that they have to choose
    // one. The zebra's first point is what they should get once the way is free.
    person.CurrentPoint = pavement.points.back();
    person.Transform().SetPosition(person.CurrentPoint->cachedGlobalPosition);
    person.NextPoint = nullptr;
    person.NextGroup = 1;

    Vehicle& player = *scene.Level().Vehicle();
    player.Transform().SetPosition({56, 0, 32});
    // At 10 m/s the player covers only 2 m in the 0.2 s played, so they are still approaching when
    // the person is checked.
    player.Rigidbody()->SetVelocity({0, 0, 10});
    scene.Play(0.2);
    EXPECT_EQ(person.NextPoint, nullptr);

    player.Rigidbody()->SetVelocity(Vector3::Zero());
    scene.Play(0.1);
    EXPECT_EQ(person.NextPoint, zebra.points.front()) << "who stops lets them go first";
}

TEST(Traffic, TakesTheSameWaysAgainAfterARewind)
{
    TrafficScene scene("streets",
                       R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]})");
    scene.Begin();
    scene.Play(12.0);
    // A copy that stays the same to the end. Places and lanes are compared by index, so both must
    // be gathered from the same cars in the same order.
    const TrafficManager::Cars cars = scene.Traffic().activeTrafficCars;
    const auto places = [&] {
        std::vector<Vector3> result;
        for (const auto& car : cars)
        {
            result.push_back(car->Transform().Position());
        }
        return result;
    };
    const std::vector<Vector3> then = places();
    const float time = scene.Level().ElapsedTime();
    const auto lanes = [&] {
        std::vector<Ref<TrafficLineGroup>> result;
        for (const auto& car : cars)
        {
            result.push_back(car->RouteWrapper->GetCurrentGroup());
        }
        return result;
    };
    scene.Play(12.0);
    const std::vector<Ref<TrafficLineGroup>> later = lanes();

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    scene.Step(5);
    recorder.SetTime(time);
    const std::vector<Vector3> shown = places();
    for (std::size_t index = 0; index < cars.size(); ++index)
    {
        EXPECT_LT(Distance(shown[index], then[index]), 0.5f) << cars[index]->Name();
    }
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    int onLanes = 0;
    for (const char* lane : {"NorthLoop", "EastLoop", "SouthLoop", "WestLoop"})
    {
        // A car still counted on the lane it had before the rewind would make the sum too large,
        // and one not entered again would make it too small.
        onLanes += scene.Lane(lane).ObjectsOnGroup();
    }
    EXPECT_EQ(onLanes, static_cast<int>(cars.size())) << "every car is counted once";

    scene.Play(12.0);
    const std::vector<Ref<TrafficLineGroup>> again = lanes();
    int same = 0;
    for (std::size_t index = 0; index < cars.size(); ++index)
    {
        same += again[index] == later[index] ? 1 : 0;
    }
    // The size is cast before the subtraction, as an unsigned size below two would wrap round.
    // With 12 cars, at least 10 must be on the same lane as the first time.
    EXPECT_GE(same, static_cast<int>(cars.size()) - 2) << "up to who had to wait a little longer";
}
