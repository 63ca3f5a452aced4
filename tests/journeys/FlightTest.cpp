/*
 * Flies both aeroplanes through their trials: along the rings, into the ground, past the runway
 * and down onto it. The fixture brings a level into play before each test begins; tests then
 * either steer all the way or put the plane where the interesting part starts. Crashes are
 * followed through Plane().IsHeld(), which turns true while the plane is set back and false when
 * it flies on. The route counts the rings, the level keeps time and penalties, and
 * PutAboveRunway() marks all rings as visited so that only the landing is left.
 */
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/ThrottleController.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/economy/StoreManager.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/traffic/guidance/WaypointArrow.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// In the air with either aeroplane. The missions fly from the start to the end.
class Flights : public testing::TestWithParam<const char*>
{
protected:
    // A constructor can't use the ASSERT macros, as they return a value-less result, so failures
    // are noted and the steps go on. The settings must be made before LoadLevel(), and holding w
    // is what takes the level from waiting to playing; it is released again so that tests start
    // with no key down.
    Flights()
    {
        EXPECT_TRUE(game.PlayUntilOpen("Play"));
        GameSettings::Instance().levelSettings.SetLevelName(GetParam());
        GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::ClassicAmerican);
        LevelLoader::LoadLevel("game");
        EXPECT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        game.input->Hold(KeyOf('w'));
        EXPECT_TRUE(game.PlayUntil(GameState::Playing));
        game.Step(60);
        game.input->Release(KeyOf('w'));
    }

    static GameManager& Level() { return *GameManager::Instance(); }
    static WaypointManager& Route() { return *WaypointManager::Instance(); }
    static Airplane& Plane() { return *FlightManager::Instance()->flightSim; }

    /// Lets it fly there, straight ahead.
    static void PutAt(const Vector3& place, const Quaternion& rotation)
    {
        // The order matters: the first call sets the place and the turn, the second lets the plane
        // go on from there.
        Plane().AnotherGo_airplane(
            {.airplaneRot = rotation, .airplanePos = place, .wasOnLand = false});
        Plane().GoAfterRespawn();
    }

    /// After its last ring; the place is measured from the runway's end.
    static void PutAboveRunway(const Vector3& place)
    {
        for (const Ref<Waypoint>& ring : Route().Waypoints())
        {
            Route().CountVisit(*ring, true);
        }
        const Transform& end = *FlightManager::Instance()->landingPlaceMarker;
        PutAt(end.ToWorldPoint(place), end.Rotation());
    }

    bool PlayUntilItFliesOn()
    {
        // Two waits, because the plane isn't held before the crash either: the second alone would
        // be true at once.
        return game.PlayUntil([] { return Plane().IsHeld(); }) &&
               game.PlayUntil([] { return !Plane().IsHeld(); });
    }

    /// As a pilot would who looks where the next ring is.
    static void SteerTo(const Vector3& goal)
    {
        PlayerInput& player = PlayerInput::Instance();
        const Vector3 way = goal - Plane().Transform().Position();
        const Vector3 angles = Plane().Transform().EulerAngles();
        // Measured from the z axis towards x, as the plane's own heading is: a goal at x 100, z
        // 100 lies at 45 degrees.
        const float heading = std::atan2(way.x, way.z) * radiansToDegrees;
        const float climb = std::atan2(way.y, std::hypot(way.x, way.z)) * radiansToDegrees;
        const auto stick = [](float share) { return std::clamp(share, -1.0f, 1.0f); };
        // Full stick from 30 degrees on: 15 degrees to the right give 0.5, and 45 give 1.5, cut to
        // 1.
        player.remoteCyclicLeftRight = stick(DeltaAngle(angles.y, heading) / 30.0f);
        // A positive x angle points the nose down, hence the minus. DeltaAngle() turns 355 into
        // -5: for a climb of 5 degrees that gives (-5 + 5) / 10 = 0, while a level plane gets -0.5
        // and lifts its nose.
        player.remoteCyclicUpDown = stick((-climb - DeltaAngle(0, angles.x)) / 10.0f);
    }

    const TemporaryFolder device;
    // Initialised after the folder and before the constructor's body, which already plays in it.
    Launch game{FolderOfAPlayer(device)};
};

// A type of its own, so that its tests can be instantiated for the airliner alone.
class AirlinerFlights : public Flights
{
};

} // namespace

TEST_P(Flights, TakeOffFollowTheRingsAndLand)
{
    PlayerInput& player = PlayerInput::Instance();
    // Lets the remote values that SteerTo() and the lambda below write steer the plane.
    player.UseRemote = true;
    game.input->Hold(Key::Space);
    const auto fly = [&player] {
        const FlightManager& flight = *FlightManager::Instance();
        const Transform& end = *flight.landingPlaceMarker;
        // A point on the runway's axis, always 300 further than the plane. At z -1400 it aims at
        // -1100; from a height of 30 that is a descent of nearly 6 degrees.
        const float ahead = end.ToLocalPoint(Plane().Transform().Position()).z + 300;
        SteerTo(Route().VisitedAll() ? end.ToWorldPoint({0, 0, ahead}) : flight.Target());
        // Full throttle towards the rings, less while the route leads down, and none once the last
        // ring is behind.
        player.remoteThrottle = Route().VisitedAll() ? 0.0f : flight.IsComingDown() ? 0.3f : 1.0f;
        return !Level().IsBeingDriven();
    };
    EXPECT_TRUE(game.PlayUntil(fly, 240));
    EXPECT_EQ(Level().GameResult(), GameResult::Finished);
    EXPECT_EQ(Level().PenaltyTime(), 0) << "no ring is missed";
    EXPECT_LT(Level().ElapsedTime(), Level().BestTime());
}

TEST_P(Flights, GoOnAtTheLastRingAfterEachCrash)
{
    const Transform& ring = Route().Waypoints().front()->Transform();
    PutAt(ring.ToWorldPoint({0, 0, -20}), ring.Rotation());
    ASSERT_TRUE(game.PlayUntil([] { return Route().ActiveWaypointIndex() == 1; }));
    // Taken when the first ring has just been passed. Each crash must set the clock back to this
    // moment, however long the plane flew on before it.
    const float time = Level().ElapsedTime();
    for (int crash = 0; crash < 3; ++crash)
    {
        game.Step(100);
        // 60 up with the nose 60 degrees down: it hits the ground soon.
        PutAt({100, 60, -600}, Quaternion::Euler({60, 0, 0}));
        ASSERT_TRUE(PlayUntilItFliesOn()) << crash;
        EXPECT_NEAR(Level().ElapsedTime(), time, 0.1f) << "and lose no time";
        EXPECT_LT(Distance(Plane().Transform().Position(), ring.Position()), 20);
        EXPECT_EQ(Route().ActiveWaypointIndex(), 1);
    }
    game.Step(50);
    EXPECT_GT(Plane().Velocity(), 30);
    EXPECT_TRUE(game.IsAt(GameState::Playing));
}

TEST_P(Flights, PayForNoRingThatACrashKeptThemFrom)
{
    const Waypoint& ring = *Route().Waypoints().front();
    // Far enough before the ring that five frames don't reach it, so the crash comes while the
    // ring is still to be flown through.
    PutAt(ring.Transform().ToWorldPoint({0, 0, -20 - ring.Box()->Size().x}),
          ring.Transform().Rotation());
    game.Step(5);
    Level().CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    ASSERT_TRUE(PlayUntilItFliesOn());
    game.Step(10);
    EXPECT_EQ(Route().ActiveWaypointIndex(), 0);
    EXPECT_EQ(Level().PenaltyTime(), 0);
}

TEST_P(Flights, FlyOnAlsoWhereCrashesDontEndTheGame)
{
    GameConfigDataManager::Instance().Config().EndGameAtCrash = false;
    PutAt({100, 60, -600}, Quaternion::Euler({60, 0, 0}));
    EXPECT_TRUE(PlayUntilItFliesOn());
}

TEST_P(Flights, FlyOnAfterACrashRightAfterMoreTimeWasGranted)
{
    IAP::StoreManager::Instance().AddGameItems(IAP::GameItemID::continue_level, 1);
    // Uses up all the time that is left, which opens the menu for buying more. The item added
    // above is what the player continues with.
    Level().SetElapsedTime(Level().ElapsedTime() + Level().TimeLeft());
    ASSERT_TRUE(game.PlayUntilOpen("ContinueCurrencyMenu"));
    CrashHandling::Instance()->ContinueGame();
    PutAt({100, 60, -600}, Quaternion::Euler({60, 0, 0}));
    EXPECT_TRUE(PlayUntilItFliesOn());
}

TEST_P(Flights, HaveNotLandedWhenTheyCrashOnTheRunway)
{
    PutAboveRunway({0, 30, -1400});
    // No frame passes between this and the crash, so both fall together, and the crash must win:
    // the level goes on instead of being finished.
    FlightManager::Instance()->FinishLevelWithSuccess(); // touched down in the very same step
    Level().CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    EXPECT_TRUE(PlayUntilItFliesOn());
    EXPECT_TRUE(game.IsAt(GameState::Playing));
}

TEST_P(Flights, ObeyAPadAndATiltedDevice)
{
    constexpr int tilt = 1;
    const auto turnsTo = [this](float heading) {
        return game.PlayUntil([heading] {
            // The difference goes the short way round, so 270 and -90 count as the same heading.
            // It is enough that the plane comes within 3 degrees once while it turns.
            return std::abs(DeltaAngle(Plane().Transform().EulerAngles().y, heading)) < 3;
        });
    };
    PutAt({0, 300, -600}, {});
    game.input->next.pads.push_back({.name = "Pad", .leftStick = {1.0f, 0.05f}});
    EXPECT_TRUE(turnsTo(90));

    // The pad has to go first, or its stick would still be turning the plane.
    game.input->next.pads.clear();
    SteeringOptionsManager::Instance()->SetSteeringType(tilt);
    PutAt({0, 300, -600}, {});
    game.Step(200);
    EXPECT_NEAR(Plane().Transform().Position().y, 300, 10) << "as the device was held at the start";
    // Only the sideways part is changed; the rest stays as it was when the level began. From
    // heading 0 the tilt to the left leads to 270.
    game.input->next.acceleration.x = -0.5f;
    EXPECT_TRUE(turnsTo(270));
}

TEST_P(Flights, LevelTheDeviceAtTheStartWithoutForgettingHowItIsHeld)
{
    // What counts as level is the reading at the start, while the stored setting keeps its own
    // value.
    EXPECT_EQ(FlightManager::Instance()->AccelerometerDefault(), Input::Acceleration());
    EXPECT_FLOAT_EQ(RemotePrefsAgent::GetFloat("accelDefy"), -0.5f);
}

TEST_P(Flights, ClimbNoHigherThanTwoKilometres)
{
    // Starts above the limit already and pulls up for 200 frames, so without a ceiling it would
    // pass 2020.
    PutAt({0, 2010, -600}, {});
    game.input->Hold(Key::Down);
    game.Step(200);
    EXPECT_LT(Plane().Transform().Position().y, 2020);
}

TEST_P(Flights, OfferNoGearLever)
{
    MenuManager::Instance().OpenMenu("PauseMenu");
    ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
    EXPECT_NE(FindObject("PauseMenu/Panel/FlightOptions"), nullptr);
    EXPECT_EQ(FindObject("PauseMenu/Panel/GearLever"), nullptr);
}

TEST_P(Flights, TurnTheNeedlesOfTheirInstruments)
{
    FlightManager& flight = *FlightManager::Instance();
    Transform& needle = SceneObject::Create("Needle").Transform();
    // A bare object takes the place of the needle, so its turn can be read whatever the cockpit
    // looks like.
    flight.arrow_north = &needle;
    PutAt({0, 300, -600}, Quaternion::Euler({0, 60, 0}));
    game.Step(200);
    EXPECT_NEAR(needle.LocalRotation().EulerAngles().z, 60, 5);
}

TEST_P(Flights, GoOnPastARingForSomeSecondsMore)
{
    const Waypoint& ring = *Route().Waypoints().front();
    // A whole width from the middle is outside the box, which reaches half a width to each side.
    const float beside = ring.Box()->Size().x;
    PutAt(ring.Transform().ToWorldPoint({beside, 0, -20}), ring.Transform().Rotation());
    ASSERT_TRUE(game.PlayUntil([] { return Route().ActiveWaypointIndex() == 1; }));
    // Passing beside the ring moves the route on to the next one and costs these seconds, but does
    // not hold the plane.
    EXPECT_EQ(Level().PenaltyTime(), 5);
}

TEST_P(Flights, AreToldWhereToSteerUnlessTheyFlyIntoTheNextRing)
{
    const Waypoint& next = *Route().ActiveWaypoint();
    const Transform& ring = next.Transform();
    const Renderer& arrow = *FindObject("WayThere")
                                 ->GetComponent<WaypointArrow>()
                                 ->GetComponentInChildren<Renderer>(true);
    PutAt(ring.ToWorldPoint({0, 0, -400}), ring.Rotation());
    game.Step(10);
    EXPECT_FALSE(arrow.Enabled());
    // As far above the line as the ring's box is wide, which is enough to miss it. The arrow must
    // then point within about 26 degrees of straight down, as -0.9 is the cosine of that angle to
    // it.
    PutAt(ring.ToWorldPoint({0, next.Box()->Size().x, -400}), ring.Rotation());
    game.Step(10);
    EXPECT_TRUE(arrow.Enabled());
    EXPECT_LT(arrow.Transform().Forward().y, -0.9f) << "down";
    // Beside the ring this time and only 80 before it: nearness alone must not hide the arrow.
    PutAt(ring.ToWorldPoint({next.Box()->Size().x, 0, -80}), ring.Rotation());
    game.Step(10);
    EXPECT_TRUE(arrow.Enabled()) << "so near, and it will miss the ring";
}

TEST_P(Flights, LandHoweverFarTheNoseIsPushedDown)
{
    PutAboveRunway({0, 30, -1400});
    for (const Key key : {Key::Up, Key::Space, KeyOf('s')})
    {
        game.input->Hold(key);
    }
    // Either outcome ends the wait, so a crash fails on the next line instead of using up the
    // time.
    EXPECT_TRUE(game.PlayUntil([] { return Plane().HasLanded() || Plane().IsHeld(); }));
    EXPECT_FALSE(Plane().IsHeld());
    EXPECT_TRUE(game.PlayUntil([] { return !Level().IsBeingDriven(); }));
}

TEST_P(Flights, LandWithAnOpenLever)
{
    PutAboveRunway({0, 30, -1400});
    game.input->Hold(KeyOf('s'));
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil([] { return Plane().IsOnLand(); }));
    game.input->Release(KeyOf('s'));
    for (int times = 0; times < 2; ++times) // the second time after it had begun to brake
    {
        ThrottleController::Instance()->Push(0.5f);
        game.Step(30);
        // Braking for only five frames and then opening the lever again must not keep the level
        // from finishing, neither before nor after the plane has begun to brake.
        game.input->Hold(Key::Space);
        game.Step(5);
        game.input->Release(Key::Space);
    }
    EXPECT_TRUE(game.PlayUntil([] { return !Level().IsBeingDriven(); }));
    EXPECT_EQ(Level().GameResult(), GameResult::Finished);
}

TEST_P(AirlinerFlights, AreToldToBrakeWhateverElseTheScreenSays)
{
    PutAboveRunway({0, 30, -1400});
    game.input->Hold(KeyOf('s'));
    game.input->Hold(Key::Up);
    MessageDisplayManager& display = *MessageDisplayManager::Instance();
    const auto hasLanded = [&display] {
        // Repeated each frame down to the touchdown, so there is a warning on the screen when the
        // call to brake is due.
        display.Warn("Missed the ring: -5 sec");
        return Plane().IsOnLand();
    };
    ASSERT_TRUE(game.PlayUntil(hasLanded));
    const auto isTold = [&display] {
        // There may be no label at the moment, so this is checked before its text is read.
        return display.DefaultLabel() != nullptr &&
               display.DefaultLabel()->GetComponent<SpriteFont>()->Text() == "Brake (space bar)!";
    };
    EXPECT_TRUE(game.PlayUntil(isTold, 5));
}

TEST_P(Flights, BeginOnceMoreAtTheLastRingWhenTheRunwayIsMissed)
{
    const Transform& ring = Route().Waypoints().back()->Transform();
    game.input->Hold(KeyOf('s'));
    game.input->Hold(Key::Up);
    // The first place is too high and too near to the marker to get down in time, the second 120
    // to the side of the runway. Both must lead back to the last ring, not to the first.
    for (const Vector3 place : {Vector3{0, 40, -30}, Vector3{120, 30, -1000}})
    {
        PutAboveRunway(place);
        ASSERT_TRUE(PlayUntilItFliesOn()) << place.x;
        EXPECT_LT(Distance(Plane().Transform().Position(), ring.Position()), 20) << place.x;
    }
}

TEST_P(Flights, LeaveTheRewindToWhoeverDrivesNext)
{
    LevelLoader::LoadLevel("menu");
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName("trials/fire");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // Started directly, without a key, since the level only has to be running when the crash is
    // called.
    Level().StartGame();
    game.Step(100);
    Level().CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    // A car is rewound by the player in this window. The flight before it must not leave its own
    // way of handling crashes behind.
    EXPECT_TRUE(game.PlayUntilOpen("TimeRewind"));
}

INSTANTIATE_TEST_SUITE_P(Aeroplanes, Flights, testing::Values("trials/flight", "trials/airliner"),
                         [](const auto& trial) {
                             // Names of tests may not contain a slash. sizeof counts the closing
                             // zero too, 8 for "trials/", so 7 characters are cut and
                             // "trials/flight" becomes "flight".
                             return std::string(trial.param).substr(sizeof "trials/" - 1);
                         });
INSTANTIATE_TEST_SUITE_P(Aeroplanes, AirlinerFlights, testing::Values("trials/airliner"));
