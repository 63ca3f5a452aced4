#include "game/aircraft/FlightSimulator.h"
#include "game/aircraft/FlyScript.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// How somebody flies an aeroplane.
struct Pilot
{
    float cruise = 1.0f;      ///< throttle
    float approach = 0.3f;    ///< throttle on the way down
    float descent = 0.08f;    ///< m for each metre to the runway
    float lookAhead = 200.0f; ///< m
    float pitchRange = 15.0f; ///< error for which the stick is pulled fully, degrees
};

/// Flies whole levels with the stick and the throttle.
class Flights : public testing::Test
{
protected:
    void Begin(const std::string& level)
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        GameSettings::Instance().levelSettings.SetLevelName(level);
        GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::ClassicAmerican);
        LevelLoader::LoadLevel("game");
        ASSERT_TRUE(game.PlayUntil([] { return GameManager::Instance() != nullptr; }));
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        player.UseRemote = true;
    }

    /// Flies through all rings, and then down onto the runway, as a pilot would who looks where the
    /// next ring is. False when the level does not end.
    bool FlyHome(const Pilot& pilot)
    {
        const WaypointManager& route = *WaypointManager::Instance();
        const Transform& plane = GameManager::Instance()->Vehicle()->Transform();
        return game.PlayUntil(
            [&] {
                const Vector3 place = plane.Position();
                const bool lands = route.VisitedAll();
                const float glide =
                    runwayHeight + std::max(0.0f, touchdown - place.z) * pilot.descent;
                SteerTo(lands ? Vector3{0, glide, place.z + pilot.lookAhead}
                              : route.ActiveWaypoint()->Center(),
                        plane, pilot.pitchRange);
                player.remoteThrottle = !lands                           ? pilot.cruise
                                        : place.y < runwayHeight + 10.0f ? 0.0f
                                                                         : pilot.approach;
                return game.IsAt(GameState::EndGameAnimation);
            },
            240);
    }

    void SteerTo(const Vector3& goal, const Transform& plane, float pitchRange)
    {
        const Vector3 way = goal - plane.Position();
        const Vector3 angles = plane.EulerAngles();
        const float heading = std::atan2(way.x, way.z) * radiansToDegrees;
        const float climb = std::atan2(way.y, std::hypot(way.x, way.z)) * radiansToDegrees;
        const auto stick = [](float degrees) { return std::clamp(degrees, -1.0f, 1.0f); };
        player.remoteCyclicLeftRight = stick(DeltaAngle(angles.y, heading) / 30.0f);
        player.remoteCyclicUpDown = stick((-climb - DeltaAngle(0, angles.x)) / pitchRange);
    }

    static constexpr float runwayHeight = 5.0f;
    static constexpr float touchdown = -680.0f; ///< how far south

    PlayerInput& player = PlayerInput::Instance();
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

} // namespace

TEST_F(Flights, ASmallAeroplaneTakesOffFollowsTheRingsAndLands)
{
    Begin("trials/flight");
    EXPECT_TRUE(FlyHome(
        {.cruise = 1, .approach = 0.3f, .descent = 0.08f, .lookAhead = 200, .pitchRange = 15}));
    EXPECT_EQ(GameManager::Instance()->GameResult(), GameResult::Finished);
    EXPECT_LT(GameManager::Instance()->ElapsedTime(), GameManager::Instance()->BestTime());
}

TEST_F(Flights, AfterACrashASmallAeroplaneGoesOnAtItsLastRing)
{
    Begin("trials/flight");
    const FlightSimulator& plane = *Find<FlightSimulator>();
    const WaypointManager& route = *WaypointManager::Instance();
    player.remoteThrottle = 1;
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            SteerTo(route.ActiveWaypoint()->Center(), plane.Transform(), 15);
            return route.ActiveWaypointIndex() == 1;
        },
        60));
    const Vector3 ring = route.Waypoints().front()->Center();
    player.remoteCyclicUpDown = 1;
    ASSERT_TRUE(game.PlayUntil([&] { return !plane.Model()->Object().IsActive(); }));
    player.remoteCyclicUpDown = 0;
    ASSERT_TRUE(game.PlayUntil([&] { return plane.Model()->Object().IsActive(); }));
    game.Step(10);
    EXPECT_LT(Distance(plane.Transform().Position(), ring), 40);
    game.Step(200);
    EXPECT_GT(plane.Velocity(), 20) << "and it flies";
    EXPECT_TRUE(game.IsAt(GameState::Playing));
}

TEST_F(Flights, AnAirlinerTakesOffFollowsTheRingsAndLands)
{
    Begin("trials/airliner");
    EXPECT_TRUE(FlyHome(
        {.cruise = 0.9f, .approach = 0.45f, .descent = 0.07f, .lookAhead = 400, .pitchRange = 8}));
    EXPECT_EQ(GameManager::Instance()->GameResult(), GameResult::Finished);
    EXPECT_LT(FlyScript::speedAirPlane, 170) << "slow enough to land";
}
