/*
 * Plays the campaign's missions from the menu to the end, and checks single rules of the game in
 * missions that show them. Most tests start a Launch in a folder of its own, wait for the menu and
 * let a MissionDriver begin. Its Play must then be called in every frame, which is done inside the
 * condition given to PlayUntil. Tests that need an exact situation move the vehicle, the clock or
 * the recorder themselves once the level is there.
 */
#include "engine/animation/Animation.h"
#include "engine/core/Log.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/Obstacle.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/vehicles/Vehicle.h"
#include "tests/journeys/Launch.h"
#include "tests/support/Chance.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::Traffic_v2::PedestrianManager;

namespace
{

/// What the game warns of and a mission's content can mend, such as traffic on a lane that isn't
/// there. Not every mission has a radar, a map or a vehicle that one can buy.
std::vector<std::string> ContentMistakes(const LogCapture& log)
{
    // Takes all warnings and strikes out the harmless ones by how they begin, so a new kind of
    // warning counts as a mistake until it is listed here.
    std::vector<std::string> mistakes = log.Texts(LogKind::Warning);
    std::erase_if(mistakes, [](const std::string& text) {
        return text.starts_with("[MRRadar]") || text.starts_with("[MRMap]") ||
               text.starts_with("GarageManager: ") || text.starts_with("Advertising identifier");
    });
    return mistakes;
}

/// Plays a mission from the menu to its end.
MissionDriver::Report Play(const std::string& name, MissionDriver::Style style,
                           GameDifficulty difficulty = GameDifficulty::Normal)
{
    const TemporaryFolder device;
    // The mission's name picks the sequence, and the game and the choice of device class share it.
    // Each mission thus has a sequence of its own.
    const auto chance = std::make_shared<Random>(SequenceOfChance(name));
    Launch game(FolderOfAPlayer(device), {.random = chance});
    EXPECT_TRUE(game.PlayUntilOpen("Play"));
    ChooseDeviceClass(*chance);
    MissionDriver driver(*game.input, Mission::Load(name), style);
    // Set before Begin, which starts the level with what the settings hold.
    GameSettings::Instance().levelSettings.SetGameDifficulty(difficulty);
    // Listens only from here on, so that warnings from loading the menu are not blamed on the
    // mission.
    const LogCapture log;
    driver.Begin();
    constexpr double patience = 600; // s
    const auto isOver = [&] {
        driver.Play();
        return driver.Result().isOver;
    };
    EXPECT_TRUE(game.PlayUntil(isOver, patience)) << driver.Whereabouts();
    EXPECT_THAT(ContentMistakes(log), testing::IsEmpty());
    // A copy, since driver and game end with this function.
    return driver.Result();
}

/// How a run went, for who has just written the mission: stars follow from its time.
std::string Advice(const MissionDriver::Report& result)
{
    return result.ToText() +
           ". If it was driven well, write down in the mission's \"seconds\" how long that took";
}

/// All missions that there are.
class Missions : public testing::TestWithParam<std::string>
{
};

} // namespace

// Three stars and no crash are asked of every mission. The time is compared only if each step
// states its seconds, because a single step without them makes the sum useless.
TEST_P(Missions, AGoodDriverEarnsAllStars)
{
    const MissionDriver::Report result = Play(GetParam(), MissionDriver::Style::Good);
    std::cout << GetParam() << ": " << result.ToText() << "\n";
    EXPECT_EQ(result.stars, 3) << Advice(result);
    EXPECT_EQ(result.crashes, 0);

    UseGameContent(); // the game that was played has ended, and its resources with it
    // Whoever looks through binoculars gets time to find something.
    float seconds = 0.0f;
    // The part of the sum spent with binoculars. It lowers only the lower bound, as something may
    // be found at once.
    float timeToLook = 0.0f;
    bool hasClock = true;
    for (const Mission::Step& step : Mission::Load(GetParam()).steps)
    {
        seconds += step.seconds;
        hasClock = hasClock && step.seconds > 0.0f;
        timeToLook += step.vehicle == VehicleType::Binoculars ? step.seconds : 0.0f;
    }
    if (!hasClock)
    {
        return;
    }
    // Steps of 60 s in all, 10 s of them with binoculars, give a tolerance of 1 + 18 = 19 s. The
    // run must then take less than 79 s and more than 60 - 10 - 19 = 31 s.
    const float tolerance = 1.0f + 0.3f * seconds; // traffic is never the same
    EXPECT_LT(result.seconds, seconds + tolerance) << Advice(result);
    EXPECT_GT(result.seconds, seconds - timeToLook - tolerance) << Advice(result);
}

// Driving carefully may cost time, so one star is enough here, and neither the time nor crashes
// are checked.
TEST_P(Missions, ACarefulDriverEarnsAStar)
{
    const MissionDriver::Report result = Play(GetParam(), MissionDriver::Style::Careful);
    std::cout << GetParam() << ": " << result.ToText() << "\n";
    EXPECT_GE(result.stars, 1) << Advice(result);
}

INSTANTIATE_TEST_SUITE_P(Campaign, Missions,
                         testing::ValuesIn(Mission::List(RepositoryFolder() + "/content")),
                         [](const auto& mission) { return mission.param; });

TEST(Talks, AreSeenBeforeLaterStepsToo)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level40"));
    driver.Begin();
    // level40a is a later step of the mission that starts as level40, so the driver has to finish
    // the first step before this can be true.
    const auto isTalking = [&] {
        driver.Play();
        return GameSettings::Instance().levelSettings.LevelName() == "level40a" &&
               IsWindowOpen("StoryMenu");
    };
    ASSERT_TRUE(game.PlayUntil(isTalking, 120));
    EXPECT_FALSE(IsWindowOpen("Comic")) << "nothing covers them";
}

TEST(Stars, ThatWentOutStayOutInTheNextStep)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level40"));
    driver.Begin();
    // Lets the driver go on until the given step is really being played. The level's name alone is
    // not enough, as it says nothing about whether the level has been loaded and started.
    const auto playUntilDriving = [&](const std::string& step) {
        const auto isDriving = [&] {
            driver.Play();
            return GameSettings::Instance().levelSettings.LevelName() == step &&
                   GameManager::Instance() != nullptr && game.IsAt(GameState::Playing);
        };
        return game.PlayUntil(isDriving, 120);
    };
    ASSERT_TRUE(playUntilDriving("level40"));
    // Used again after the next step has begun, so the test relies on this GameManager living on
    // from step to step.
    GameManager& level = *GameManager::Instance();
    // With a best time of 30 s this is 31 s. The limit is raised to it first, so that the jump of
    // the clock costs a star and doesn't end the level for lack of time.
    const float late = level.BestTime() + 1.0f;
    level.IncreaseTimeLimit(late);
    EXPECT_EQ(level.Score()->CalculateStarsCount(), 3);
    level.SetElapsedTime(late);
    EXPECT_EQ(level.Score()->CalculateStarsCount(), 2);

    ASSERT_TRUE(playUntilDriving("level40a"));
    // The lost star must not come back with the new step, although the time bar below is full
    // again.
    EXPECT_EQ(level.Score()->CalculateStarsCount(), 2);
    // The bar shrinks along x from 1. A few frames may have passed, hence not exactly 1.
    EXPECT_GT(FindObject("Time/Bar/Left")->Transform().LocalScale().x, 0.98f)
        << "each step has a time of its own";
}

TEST(Arrow, LeadsOnWhoComesToAGateAgainstTheWayOfTheTrack)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level52"));
    driver.Begin();
    // There is no route while a level loads, and an empty one has no last waypoint, so both are
    // ruled out before back() is called.
    const auto isGateNext = [&] { // the last one, beside the track
        driver.Play();
        const Ref<WaypointManager> route = WaypointManager::Instance();
        return route != nullptr && route->Count() > 0 &&
               route->ActiveWaypoint() == route->Waypoints().back();
    };
    ASSERT_TRUE(game.PlayUntil(isGateNext, 120));

    Vehicle& bike = *GameManager::Instance()->Vehicle();
    const Vector3 gate = WaypointManager::Instance()->ActiveWaypoint()->Transform().Position();
    // The direction in which the bike comes to the gate, level with the ground and of length one,
    // so that distances along it are in metres.
    const Vector3 way = Vector3{54, 0, 3}.Normalised();
    // Carries the bike from 54 m to 14 m before the gate in steps of 0.2 m, about 200 frames, so
    // that the arrow has time to turn.
    for (float distance = 54; distance > 14; distance -= 0.2f)
    {
        const Vector3 place = gate - way * distance;
        // Height is left to the physics; only the place on the ground and the heading are forced.
        bike.Transform().SetPose({place.x, bike.Transform().Position().y, place.z},
                                 Quaternion::LookRotation(way, Vector3::Up()));
        // The velocity is set as well, so that the game sees a bike that rides and not one that
        // stands and is moved.
        bike.Rigidbody()->SetVelocity(way * 10);
        game.Step();
    }
    // The renderer's parent is what turns, so its forward direction is the arrow's.
    const Transform& arrow =
        *FindObject("WayThere")->GetComponentInChildren<Renderer>()->Transform().Parent();
    // 0.7 is the cosine of about 45 degrees: the arrow must point onwards, roughly the way the
    // bike rides.
    EXPECT_GT(Dot(arrow.Forward(), way), 0.7f);
}

TEST(DriversView, MovesToTheVehicleOfEachStepWhereverItIsPlayed)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level19")); // drives, flies and drives
    driver.Begin();
    // One driver plays all three steps, so they have to be named in the order in which they come.
    for (const char* step : {"level19", "level19a", "level19b"})
    {
        const auto isPlaying = [&] {
            driver.Play();
            return GameSettings::Instance().levelSettings.LevelName() == step &&
                   game.IsAt(GameState::Playing);
        };
        ASSERT_TRUE(game.PlayUntil(isPlaying, 200)) << step;
        const engine::Ref<engine::Camera> view =
            VorurazIvoz::Cameras::CameraSettingsManager::Instance().CabCamera();
        ASSERT_NE(view, nullptr) << step;
        // Each step has a vehicle of its own. A camera that stayed with the last one would not be
        // a child of the present vehicle.
        EXPECT_TRUE(view->Transform().IsChildOf(GameManager::Instance()->Vehicle()->Transform()))
            << step;
    }
}

TEST(Passengers, SitDownAsTheyArePickedUp)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level08"));
    driver.Begin();
    // Counts the active children of the vehicle's Passengers; an empty seat is an inactive object.
    // The vehicle is looked up anew each time.
    const auto seated = [] {
        const auto seats = GameManager::Instance()->Vehicle()->Transform().FindChild("Passengers");
        return std::ranges::count_if(seats->Children(),
                                     [](const auto* seat) { return seat->Object().IsActive(); });
    };
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // Checked before the driver first plays, so nobody can have been picked up yet.
    EXPECT_EQ(seated(), 0);
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            driver.Play();
            return PointsOfInterestManager::Instance()->visitedPoints() == 2;
        },
        60));
    // Gives the seats two frames to change after the second point has been visited.
    game.Step(2);
    EXPECT_EQ(seated(), 2);
}

/// Missions with vehicles of every kind.
class EasierMissions : public testing::TestWithParam<std::tuple<const char*, GameDifficulty>>
{
};

TEST_P(EasierMissions, CanBeWon)
{
    const auto [name, difficulty] = GetParam();
    const MissionDriver::Report result = Play(name, MissionDriver::Style::Good, difficulty);
    EXPECT_EQ(result.stars, 3) << result.ToText();
    EXPECT_EQ(result.crashes, 0);
}

// Seven missions in three difficulties make 21 tests. Normal is left out, as Missions plays it for
// the whole campaign.
INSTANTIATE_TEST_SUITE_P(Campaign, EasierMissions,
                         testing::Combine(testing::Values("level07", "level12", "level19",
                                                          "level23", "level28", "level33",
                                                          "level38"),
                                          testing::Values(GameDifficulty::Fun, GameDifficulty::Kids,
                                                          GameDifficulty::Baby)),
                         [](const auto& test) {
                             // The mission alone would not do as a name, since each comes up once
                             // for every difficulty.
                             return std::string(std::get<0>(test.param)) +
                                    NameOf(std::get<1>(test.param));
                         });

/// Missions with something in tow.
class TowingMissions : public testing::TestWithParam<const char*>
{
};

// Drives, notes where both vehicles are, drives on and rewinds to that moment. The joint must hold
// all the way back and after the rewind, since both ends are put in place by the recorder and not
// by the physics.
TEST_P(TowingMissions, GoOnAfterARewind)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load(GetParam()));
    driver.Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    const GameManager& level = *GameManager::Instance();
    const Vehicle& vehicle = *level.Vehicle();
    const ConfigurableJoint& joint = *Find<ConfigurableJoint>();
    // The distance between the joint's two anchor points in the world. It is zero when the joint
    // holds exactly.
    const auto gap = [&] {
        return Distance(joint.Transform().ToWorldPoint(joint.Anchor()),
                        joint.ConnectedBody()->Transform().ToWorldPoint(joint.ConnectedAnchor()));
    };
    // The widest gap in normal driving, which serves as the measure for the rewind. It must
    // therefore be gathered before that starts.
    float widest = 0.0f; // ropes give way a little
    // Measures on the level's clock and not in frames, because the rewind below goes by the same
    // clock.
    const auto playFor = [&](float seconds) {
        const float end = level.ElapsedTime() + seconds;
        return game.PlayUntil([&] {
            driver.Play();
            widest = std::max(widest, gap());
            return level.ElapsedTime() >= end;
        });
    };

    ASSERT_TRUE(playFor(8));
    // Noted after 8 s. The 5 s that follow are there only to be taken back.
    const Vector3 place = vehicle.Transform().Position();
    const Vector3 placeInTow = joint.ConnectedBody()->Transform().Position();
    const float speed = vehicle.Velocity();
    const float time = level.ElapsedTime();
    ASSERT_TRUE(playFor(5));
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Goes back in steps of 0.1 s, some 50 frames for the 5 s, so that the joint is looked at on
    // the way and not just at the end.
    for (float past = level.ElapsedTime(); past > time; past -= 0.1f)
    {
        recorder.SetTime(past);
        game.Step();
        EXPECT_LT(gap(), widest + 0.1f);
    }
    // The loop stops at or just before this time by its steps of 0.1 s, so the exact one is set
    // before the places are compared.
    recorder.SetTime(time);
    EXPECT_LT(Distance(vehicle.Transform().Position(), place), 0.2f);
    EXPECT_LT(Distance(joint.ConnectedBody()->Transform().Position(), placeInTow), 0.2f);

    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // A joint that was strained by the rewind would show it in the first frames of physics, as a
    // wide gap or a sudden speed.
    for (int frame = 0; frame < 20; ++frame)
    {
        game.Step();
        EXPECT_LT(gap(), widest + 0.1f);
        EXPECT_LT(vehicle.Velocity(), speed + 1.5f) << "nothing throws it";
    }
}

INSTANTIATE_TEST_SUITE_P(Campaign, TowingMissions,
                         testing::Values("level12", "level22", "level34", "level37"),
                         [](const auto& level) { return std::string(level.param); });

/// Those who wait for the player, by mission.
class Guests : public testing::TestWithParam<std::tuple<const char*, const char*>>
{
};

// Drives into a waiting person twice. The first time the game must catch the crash while the
// person still stands; the second time, just after a rewind, the person falls. Then the recorder
// must keep that fall when the player only looks back, and undo it when the player really goes
// back.
TEST_P(Guests, AreNotDrivenThrough)
{
    const auto [mission, name] = GetParam();
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load(mission)).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // Starts the level without a key, so the vehicle stays where it is until the test moves it.
    GameManager::Instance()->StartGame();
    game.Step(150); // the recorder has something to go back to
    const Transform& guest = FindObject(name)->Transform();
    Vehicle& vehicle = *GameManager::Instance()->Vehicle();
    const Vector3 way = guest.Forward(); // they look to where the player comes from
    // Puts the vehicle 8 m in front of the person, a little above the ground and facing them, at 6
    // m/s. It arrives after about 1.3 s, well within the 3 s waited for.
    const auto driveIntoThem = [&] {
        vehicle.Transform().SetPose(guest.Position() + way * 8.0f + Vector3{0, 0.1f, 0},
                                    Quaternion::LookRotation(-way, Vector3::Up()));
        vehicle.Rigidbody()->SetVelocity(way * -6.0f);
    };
    const Transform& head =
        *guest.GetComponentInChildren<Animation>()->Transform().FindChild("Hips/Spine/Head");
    // Lying means that the head is less than 0.5 m above the person's own position. Between that
    // and the 1 m asked for at the end, neither is claimed.
    const auto isLying = [&] { return head.Position().y < guest.Position().y + 0.5f; };
    driveIntoThem();
    const CrashHandling& crashes = *CrashHandling::Instance();
    EXPECT_TRUE(game.PlayUntil([&] { return crashes.IsHandlingCrash(); }, 3));
    EXPECT_EQ(crashes.CurrentCrashContext(), CrashHandling::CrashContext::CruelCrash);
    EXPECT_FALSE(isLying());

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    // Goes 1.5 s back and drives on from there. It doesn't call StartRewind, so a rewind must be
    // under way: here it follows on the crash, and further down StartRewind is called first.
    const auto goBack = [&] {
        recorder.SetTime(GameManager::Instance()->ElapsedTime() - 1.5f);
        game.Step(2);
        recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    };
    goBack();
    driveIntoThem();
    EXPECT_TRUE(game.PlayUntil(isLying, 3)) << "while the player is crash-proof";
    recorder.StartRewind();
    // The present is noted, because the rewind goes back by 1.5 s and then returns to exactly this
    // time before it stops.
    const float end = GameManager::Instance()->ElapsedTime();
    recorder.SetTime(end - 1.5f);
    game.Step(2);
    recorder.SetTime(end);
    game.Step(2);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    EXPECT_TRUE(game.PlayUntil(isLying, 1)) << "who looks back only changes nothing";
    // This time the rewind stops in the past, so the fall has not happened.
    recorder.StartRewind();
    goBack();
    game.Step(10);
    EXPECT_GT(head.Position().y, guest.Position().y + 1.0f) << "upright again";
}

INSTANTIATE_TEST_SUITE_P(Campaign, Guests,
                         testing::Values(std::tuple("level31", "Guest"),
                                         std::tuple("level55", "Child")),
                         [](const auto& test) { return std::string(std::get<1>(test.param)); });

/// Traffic stops for a player who stands on the road.
class WaitingPlayer : public testing::TestWithParam<const char*>
{
};

// Sets off, brakes on the road and stands there for up to 90 s while traffic comes. Nobody may
// push the vehicle or cause a crash.
TEST_P(WaitingPlayer, IsHitByNobody)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load(GetParam())).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // The level must have been started by driving off, or the traffic would meet a player who is
    // still in the waiting state.
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.input->Release(Key::Up);
    // The brake is held to the end. After 60 frames the vehicle should stand, and its place is
    // noted only then.
    game.input->Hold(Key::Space);
    game.Step(60);

    const Transform& player = GameManager::Instance()->Vehicle()->Transform();
    const Vector3 place = player.Position();
    // The result is not needed: whether the time runs out or the level stops playing early, the
    // checks below decide.
    game.PlayUntil([&] { return !game.IsAt(GameState::Playing); }, 90);
    EXPECT_LT(Distance(player.Position(), place), 0.2f);
    EXPECT_FALSE(CrashHandling::Instance()->IsHandlingCrash());
}

INSTANTIATE_TEST_SUITE_P(Town, WaitingPlayer, testing::Values("level17", "level18"),
                         [](const auto& level) { return std::string(level.param); });

// Watches the pedestrians of one level for 8000 frames and fails as soon as one is inside a parked
// car. The sequence of chance is fixed by a name, as there is no mission parameter to take it
// from.
TEST(Pedestrians, WalkRoundParkedCars)
{
    const TemporaryFolder device;
    const auto chance = std::make_shared<Random>(SequenceOfChance("ParkedCars"));
    Launch game(FolderOfAPlayer(device), {.random = chance});
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load("level44")).Begin(); // they stand on its pavements
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    GameManager::Instance()->StartGame();
    std::vector<Ref<Obstacle>> cars = FindAll<Obstacle>();
    // Obstacles of other kinds are dropped; parked cars are known only by how their names begin.
    std::erase_if(cars, [](const auto& thing) { return !thing->Name().starts_with("Parked"); });

    int passing = 0;
    // Looks at every tenth frame, 800 times, which is often enough for someone at walking pace.
    for (int time = 0; time < 800; ++time)
    {
        game.Step(10);
        for (const auto& person : PedestrianManager::Instance()->ActivePedestrians)
        {
            for (const Ref<Obstacle>& car : cars)
            {
                // In the car's own frame, x runs across it and z along it, so the limits hold
                // however it is parked. Someone at x = 1.5 and z = 0.5 passes by it, while x = 0.5
                // and z = 1 is inside and fails the test.
                const Vector3 place = car->Transform().ToLocalPoint(person->PedestrianPosition);
                passing += std::abs(place.x) < 3.0f && std::abs(place.z) < 2.0f ? 1 : 0;
                ASSERT_FALSE(std::abs(place.x) < 0.7f && std::abs(place.z) < 1.8f);
            }
        }
    }
    // Without anyone near a car, or without any car found, the loop would have proved nothing.
    EXPECT_GT(passing, 0);
}
