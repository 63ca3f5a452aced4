/*
 * Plays levels with lane traffic for some minutes, rewinds them again and again, and fails when
 * cars get stuck, tip over, enter a crossing without leave or run somebody over. The test steps
 * the game frame by frame and lets the watch compare the cars with what it remembered from the
 * frame before. After a rewind that memory is partly wrong, so the lanes are forgotten before the
 * next look, and the lanes' own counts are compared with who is really on them. Cars, people and
 * the clock come from the game's singletons, so a level must be running.
 */
#include "engine/physics/Rigidbody.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/Chance.h"
#include "tests/support/Setting.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Watches the cars of a town: nobody stands for ever, falls over, drives through red or into
/// people.
class TrafficWatch
{
public:
    void Look()
    {
        // Needs a call for every frame: at 15 frames a second 3 m are 45 m/s, so a larger step
        // means a car placed elsewhere, not one driven there.
        const float now = GameManager::Instance()->ElapsedTime();
        for (const Ref<TrafficCarBehaviour>& car : TrafficManager::Instance()->activeTrafficCars)
        {
            Seen& seen = cars[car.Get()];
            constexpr float furthest = 3.0f; // m in a frame
            if (Distance(seen.place, car->CarPosition) > furthest)
            {
                seen = {}; // taken from the road, and placed anew
            }
            seen.place = car->CarPosition;
            LookAtCrossing(*car, seen);
            // A car without a time counts as driving now, so its standing starts at zero.
            if (!seen.drove || car->CarRigidbody->Velocity().Length() > 0.1f)
            {
                seen.drove = now;
            }
            // If it last drove at 100 s and the clock went back to 80 s, standing would be -20 s;
            // the smaller time makes it 0.
            seen.drove = std::min(*seen.drove, now); // after a rewind
            const float standing = now - *seen.drove;
            longest = std::max(longest, standing);
            // The height of the up vector is the cosine of the tilt, so 0.7 allows about 45
            // degrees.
            EXPECT_GT(car->Transform().Up().y, 0.7f) << Name(*car) << " has fallen over";
            EXPECT_LT(standing, 120.0f) << Name(*car) << " stands for ever";
        }
        for (const Ref<PedestrianBehaviour>& person :
             PedestrianManager::Instance()->ActivePedestrians)
        {
            EXPECT_FALSE(person->Crashed)
                << person->Name() << " was run over after " << now << " s";
        }
    }

    /// After a rewind cars are on other lanes than just before.
    void ForgetLanes()
    {
        for (auto& [car, seen] : cars)
        {
            // With -1 neither check in LookAtCrossing applies at the next look, which then notes
            // the new lane. The time of standing is kept.
            seen.lane = -1;
        }
    }

    float longest = 0.0f; ///< that a car has stood, s
    int crossed = 0;      ///< cars that drove over a crossing

private:
    struct Seen
    {
        std::optional<float> drove; ///< when it last did, on the level's clock, s
        Vector3 place;
        int lane = -1;
        bool wasLetIn = false;
    };

    static std::string Name(const TrafficCarBehaviour& car)
    {
        return car.Name() + " at " + std::to_string(car.CarPosition.x) + ", " +
               std::to_string(car.CarPosition.z) + " after " +
               std::to_string(GameManager::Instance()->ElapsedTime()) + " s";
    }

    // Checks two moments: a car that leaves a lane with a crossing must have been let in at the
    // look before, and when it is let in the light must allow it.
    void LookAtCrossing(const TrafficCarBehaviour& car, Seen& seen)
    {
        if (car.Route.empty())
        {
            return;
        }
        const int lane = car.Route[0]->groupId;
        const auto& lanes = TrafficManager::Instance()->trafficGroups;
        if (seen.lane >= 0 && seen.lane != lane)
        {
            const TrafficLineGroup& before = *lanes[static_cast<std::size_t>(seen.lane)];
            if (before.crossing != nullptr)
            {
                ++crossed;
                EXPECT_TRUE(seen.wasLetIn) << Name(car) << " has not waited until it was let in";
            }
        }
        const TrafficLineGroup& now = *lanes[static_cast<std::size_t>(lane)];
        // Tested in the frame in which the flag rises, since the light may change while the car is
        // still crossing. The lane must be the same as before, which leaves out cars just seen,
        // reset or rewound.
        if (car.OnCrossroad && !seen.wasLetIn && now.crossing != nullptr && seen.lane == lane)
        {
            EXPECT_TRUE(now.crossing->allwaysGreen ||
                        car.dir == VorurazIvoz::Traffic_v2::Direction::Right ||
                        now.crossing->Light(now.incomingSide) == TrafficCrossing::LightState::Green)
                << Name(car) << " was let in at red";
        }
        // Stored last, because both checks compare with the look before.
        seen.lane = lane;
        seen.wasLetIn = car.OnCrossroad;
    }

    std::map<const TrafficCarBehaviour*, Seen> cars;
};

/// Lanes count who is on them, and take nobody more when they are full.
void ExpectEverybodyCountedOnce()
{
    std::map<const TrafficLineGroup*, int> present;
    for (const Ref<TrafficCarBehaviour>& car : TrafficManager::Instance()->activeTrafficCars)
    {
        ++present[car->RouteWrapper->GetCurrentGroup().Get()];
    }
    for (const Ref<PedestrianBehaviour>& person : PedestrianManager::Instance()->ActivePedestrians)
    {
        ++present[person->CurrentGroup.Get()];
    }
    for (const auto* lanes : {&TrafficManager::Instance()->trafficGroups,
                              &PedestrianManager::Instance()->TrafficGroups})
    {
        for (const Ref<TrafficLineGroup>& lane : *lanes)
        {
            // A lane that nobody is on gets 0 from the map, so a count left over from before the
            // rewind shows up too.
            EXPECT_EQ(lane->ObjectsOnGroup(), present[lane.Get()]) << lane->Name();
        }
    }
}

/// Places with much traffic.
class TownTraffic : public testing::TestWithParam<const char*>
{
};

} // namespace

TEST_P(TownTraffic, GoesOnAfterManyRewinds)
{
    Random chance(SequenceOfChance(GetParam()));
    const TemporaryFolder device;
    // The game gets a generator of its own, so what it draws does not change the lengths of the
    // rewinds below.
    Launch game(FolderOfAPlayer(device), {.random = std::make_shared<Random>(chance.Seed())});
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    ChooseDeviceClass(chance);
    if (GetParam() == std::string("FreeRoam"))
    {
        Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
        selection.SetGameMode(GameMode::Sandbox);
        selection.SetLevelName(GetParam());
        selection.SetVehicleType(VehicleType::ClassicAmerican);
        LevelLoader::LoadLevel("game");
    }
    else
    {
        MissionDriver(*game.input, Mission::Load(GetParam())).Begin();
    }
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    GameManager& level = *GameManager::Instance();
    level.StartGame();
    // The level must not end by its clock, as each part has to finish in the state Playing.
    level.IncreaseTimeLimit(1e6f);
    // The player is in nobody's way: above the roofs, and flies round so that people come and go.
    Vehicle& player = *level.Vehicle();
    player.Rigidbody()->SetKinematic(true);
    const Vector3 above = player.Transform().Position() + Vector3{0.0f, 40.0f, 0.0f};
    const auto fly = [&] {
        constexpr float reach = 60.0f; // m
        constexpr float turn = 0.15f;  // radians a second
        // At 0.15 radians a second a round takes about 42 s. The angle follows the level's clock,
        // so a rewind takes the player back along the circle too.
        const float angle = level.ElapsedTime() * turn;
        player.Transform().SetPosition(above +
                                       Vector3{std::sin(angle), 0.0f, std::cos(angle)} * reach);
    };

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    TrafficWatch watch;
    const int rewinds = Setting("TRAFFIC_REWINDS", 1000000);
    // The division is whole: 3 minutes give 180 / 40 = 4 parts.
    constexpr int between = 40; // s
    // TRAFFIC_MINUTES=180 makes it three hours.
    const int parts = Setting("TRAFFIC_MINUTES", 3) * 60 / between;
    for (int part = 0; part < parts && !testing::Test::HasFailure(); ++part)
    {
        const double frame = part % 2 == 0 ? 1.0 / 15 : Launch::frameLength; // slow devices, too
        for (double played = 0.0; played < between; played += frame)
        {
            fly();
            game.Step(1, frame);
            watch.Look();
        }
        ASSERT_TRUE(game.IsAt(GameState::Playing));
        if (part < rewinds)
        {
            if (part % 2 == 1) // after a crash it first goes back by itself
            {
                recorder.SetTimeEndLimit(level.ElapsedTime() - recorder.forcedTimeRewind);
            }
            recorder.StartRewind();
            ASSERT_TRUE(
                game.PlayUntil([&] { return recorder.State() == RecorderState::Rewinding; }));
            // From 40 s with 10 s drawn, the times set are 40, 39 and so on down to 31.
            const float back = level.ElapsedTime() - chance.Float(1.0f, 25.0f);
            for (float time = level.ElapsedTime(); time > back; time -= 1.0f)
            {
                recorder.SetTime(time);
                game.Step();
            }
            recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
            // Must come before the next look, or a car back on an earlier lane would count as
            // having crossed.
            watch.ForgetLanes();
            ExpectEverybodyCountedOnce();
        }
    }
    std::cout << watch.crossed << " cars crossed, none stood longer than " << watch.longest
              << " s\n";
    // Without cars at the crossings the checks there would have passed unused.
    EXPECT_GT(watch.crossed, 10);
}

INSTANTIATE_TEST_SUITE_P(Places, TownTraffic,
                         testing::Values("level16", "level17", "level18", "level38", "FreeRoam"),
                         [](const auto& level) { return std::string(level.param); });
