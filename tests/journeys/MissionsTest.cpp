#include "engine/core/Maths.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "game/mission/Checkpoint.h"
#include "game/mission/WaypointManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

struct Mission
{
    std::string level;
    VehicleType vehicle;
    std::vector<Vector2> turns; ///< x and z of the corners between the last waypoint and the finish
    bool isBackwards = false;   ///< the bay is reversed into
};

void PrintTo(const Mission& mission, std::ostream* out)
{
    *out << mission.level;
}

/// Drives a mission with the keys, from corner to corner, as a player does who knows the way.
class Driver
{
public:
    Driver(Launch& launch, const Mission& drivenMission)
        : game(launch),
          mission(drivenMission),
          vehicle(GameManager::Instance()->Vehicle())
    {
        route.push_back(OnGround(vehicle->Transform().Position()));
        for (const Ref<Waypoint>& waypoint : WaypointManager::Instance()->Waypoints())
        {
            route.push_back(OnGround(waypoint->Transform().Position()));
        }
        waypointCount = route.size();
        route.insert(route.end(), mission.turns.begin(), mission.turns.end());
        const Transform& finish = FindWithTag("TruckPlacement")->Transform();
        route.push_back(OnGround(finish.Position() +
                                 finish.Forward() * (mission.isBackwards ? roomToReverse : 0.0f)));
    }

    /// Call before each frame.
    void Drive()
    {
        const Vector2 place = OnGround(vehicle->Transform().Position());
        while (next + 1 < route.size() && HasPassed(place))
        {
            ++next;
        }
        const Vector2 way = route[next] - place;
        if (mission.isBackwards && !isReversing && next + 1 == route.size() && way.Length() < 6.0f)
        {
            TurnRound();
        }
        isReversing ? Reverse() : DriveTo(way.Length(), PointAhead(place) - place);
    }

private:
    static constexpr float roomToReverse = 8.0f; ///< between the bay and where the car turns, m

    static Vector2 OnGround(const Vector3& place) { return {place.x, place.z}; }

    bool HasPassed(const Vector2& place) const
    {
        constexpr float cornerCut = 5.0f; // m
        return next < waypointCount
                   ? WaypointManager::Instance()->ActiveWaypointIndex() >= static_cast<int>(next)
                   : (route[next] - place).Length() < cornerCut;
    }

    /// At the finish, and for the countdown of a checkpoint.
    bool MustStop() const
    {
        const auto& waypoints = WaypointManager::Instance()->Waypoints();
        return next + 1 == route.size() ||
               (next < waypointCount && dynamic_cast<Checkpoint*>(waypoints[next - 1].Get()));
    }

    /// A little further along the straight line that leads to the next corner.
    Vector2 PointAhead(const Vector2& place) const
    {
        // Boats have room, and take the shortest way.
        const float lookAhead = mission.vehicle == VehicleType::RIB ? 1000.0f : 10.0f; // m
        const Vector2 line = route[next] - route[next - 1];
        const Vector2 driven = place - route[next - 1];
        const float length = line.Length();
        const float along = (driven.x * line.x + driven.y * line.y) / length + lookAhead;
        return route[next - 1] + line * (std::clamp(along, 0.0f, length) / length);
    }

    void DriveTo(float distance, const Vector2& way)
    {
        const Vector2 forward = OnGround(vehicle->Transform().Forward());
        const float angle = std::atan2(way.x * forward.y - way.y * forward.x,
                                       way.x * forward.x + way.y * forward.y);
        Steer(angle * 3.0f);

        constexpr float cruise = 14.0f;      // m/s
        constexpr float aroundCorner = 5.0f; // m/s
        constexpr float deceleration = 2.5f; // m/s², less than the brakes can
        const float atTarget = MustStop() ? 0.0f : aroundCorner;
        float speed = std::sqrt(atTarget * atTarget + 2 * deceleration * distance);
        speed = std::min(speed, std::abs(angle) > 0.3f ? aroundCorner : cruise);
        const bool hasArrived = MustStop() && distance < 0.3f;
        Hold(Key::Up, !hasArrived && vehicle->Velocity() < speed);
        Hold(Key::Space, hasArrived || vehicle->Velocity() > speed + 0.5f);
    }

    /// Manoeuvring is left out: the car stands before the bay, with its back to it.
    void TurnRound()
    {
        const Transform& bay = FindWithTag("TruckPlacement")->Transform();
        Vector3 place = bay.Position() + bay.Forward() * roomToReverse;
        place.y = vehicle->Transform().Position().y;
        vehicle->Transform().SetPose(place, bay.Rotation());
        vehicle->Rigidbody()->SetVelocity({});
        vehicle->Rigidbody()->SetAngularVelocity({});
        isReversing = true;
        Steer(0.0f);
        Hold(Key::Up, false);
    }

    void Reverse()
    {
        const Transform& bay = FindWithTag("TruckPlacement")->Transform();
        if (!isInReverse)
        {
            // The lever moves when the car stands and the key is pressed anew.
            isInReverse = vehicle->Velocity() < 0.01f;
            Hold(Key::Space, true);
            return;
        }
        const float way = Dot(vehicle->Transform().Position() - bay.Position(), bay.Forward());
        const bool isTooFast = way < 0.3f || vehicle->Velocity() > std::sqrt(2 * way);
        Hold(Key::Down, !isTooFast);
        Hold(Key::Space, isTooFast);
    }

    /// Turns the wheel by tapping the keys: the more often, the further.
    void Steer(float share)
    {
        steering += std::clamp(share, -1.0f, 1.0f);
        Hold(Key::Right, steering > 0.5f);
        Hold(Key::Left, steering < -0.5f);
        steering -= std::round(steering);
    }

    void Hold(Key key, bool isHeld) { isHeld ? game.input->Hold(key) : game.input->Release(key); }

    Launch& game;
    const Mission& mission;
    Ref<Vehicle> vehicle;
    std::vector<Vector2> route;
    std::size_t waypointCount = 0;
    std::size_t next = 1; ///< in the route, which begins at the start
    float steering = 0.0f;
    bool isReversing = false;
    bool isInReverse = false;
};

class Missions : public testing::TestWithParam<Mission>
{
};

} // namespace

TEST_P(Missions, AGoodDriverEarnsAllStars)
{
    const Mission& mission = GetParam();
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    GameSettings::Instance().levelSettings.SetLevelName(mission.level);
    GameSettings::Instance().levelSettings.SetVehicleType(mission.vehicle);
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));

    Driver driver(game, mission);
    const GameManager& level = *GameManager::Instance();
    const auto hasFinished = [&] {
        driver.Drive();
        return game.IsAt(GameState::EndGameAnimation);
    };
    constexpr double patience = 150; // s
    ASSERT_TRUE(game.PlayUntil(hasFinished, patience))
        << "the way ends at " << level.Vehicle()->Transform().Position().x << ", "
        << level.Vehicle()->Transform().Position().z;
    ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(level.Score()->StarCount, 3) << "after " << level.Score()->ScoredTime << " s";
}

INSTANTIATE_TEST_SUITE_P(
    Quarnel, Missions,
    testing::Values(
        Mission{"level01", VehicleType::ClassicAmerican, {}},
        Mission{"level02", VehicleType::ClassicAmerican, {{77, -102}, {83.4f, -92}}},
        Mission{"level03", VehicleType::ClassicAmerican, {{78, -27}, {83, -16}, {84, -3}}, true},
        Mission{
            "level04", VehicleType::ClassicAmerican, {{-45, 47}, {-52, 52}, {-80, 52}, {-84, 62}}},
        Mission{"level05",
                VehicleType::ClassicAmerican,
                {{107, 53.6f}, {95, 50.5f}, {83, 53.6f}, {80, 59}, {73.5f, 70}, {69, 84}},
                true},
        Mission{"level06", VehicleType::RIB, {}}, Mission{"level07", VehicleType::RIB, {}},
        Mission{"level08", VehicleType::RIB, {{58.5f, 60}}},
        Mission{"level09", VehicleType::RIB, {}}, Mission{"level10", VehicleType::RIB, {}}),
    [](const auto& mission) { return mission.param.level; });
