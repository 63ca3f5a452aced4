#include "engine/core/Maths.h"
#include "engine/physics/Rigidbody.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "game/mission/Checkpoint.h"
#include "game/mission/WaypointManager.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <span>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;
namespace Traffic_v2 = VorurazIvoz::Traffic_v2;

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
        const bool isStanding = vehicle->Velocity() < 0.1f;
        waited = std::clamp(waited + (isStanding ? 0.02f : -0.01f), 0.0f, 4.0f);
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
    static constexpr float view = 30.0f;         // m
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
        speed = std::min(speed, std::sqrt(2 * deceleration * FreeWay()));
        const bool hasArrived = MustStop() && distance < 0.3f;
        Hold(Key::Up, !hasArrived && vehicle->Velocity() < speed);
        Hold(Key::Space, hasArrived || vehicle->Velocity() > speed + 0.5f);
    }

    /// How far the car can go before it must stop for another one or for a red light, m.
    float FreeWay() const
    {
        const auto traffic = Traffic_v2::TrafficManager::Instance();
        return traffic == nullptr ? view
                                  : std::min(WayToOthers(), WayToRedLight(traffic->trafficGroups));
    }

    float WayToOthers() const
    {
        // Between the middles of two that pass, m. Who has waited long squeezes through.
        const float room = waited < 2.0f ? 2.8f : 2.0f;
        constexpr float gap = 7.0f;     // to where they would meet, m
        constexpr float horizon = 4.0f; // s
        const float speed = std::max(vehicle->Velocity(), 4.0f);
        const std::vector<Vector2> now = Others(0.0f);
        for (float soon = 0.0f; soon < horizon; soon += 0.25f)
        {
            const Vector2 place = PlaceAfter(speed * soon);
            const Vector2 nose = PlaceAfter(speed * soon + 2.0f);
            const auto isInTheWay = [&](const Vector2& other) {
                return std::min((other - place).Length(), (other - nose).Length()) < room;
            };
            // They may go on, or stop.
            const std::vector<Vector2> then = Others(soon);
            if (std::any_of(then.begin(), then.end(), isInTheWay) ||
                std::any_of(now.begin(), now.end(), isInTheWay))
            {
                return std::max(speed * soon - gap, 0.0f);
            }
        }
        return view;
    }

    /// Where front and rear of all other cars, and all people, will be after a time, s.
    static std::vector<Vector2> Others(float soon)
    {
        std::vector<Vector2> places;
        for (const auto& car : Traffic_v2::TrafficManager::Instance()->activeTrafficCars)
        {
            std::vector<Vector2> way; // as its blinkers show it
            for (std::size_t index = 1; index < car->Route.size(); ++index)
            {
                way.push_back(OnGround(car->Route[index]->cachedGlobalPosition));
            }
            for (const float end : {-1.5f, 1.5f})
            {
                const Vector3 place =
                    car->Transform().Position() + car->Transform().Forward() * end;
                places.push_back(
                    Along(OnGround(place), way, car->CarRigidbody->Velocity().Length() * soon));
            }
        }
        for (const auto& person : Traffic_v2::PedestrianManager::Instance()->ActivePedestrians)
        {
            constexpr float walking = 1.3f; // m/s
            if (!person->Crashed)
            {
                places.push_back(OnGround(person->PedestrianPosition +
                                          person->Transform().Forward() * (walking * soon)));
            }
        }
        return places;
    }

    float WayToRedLight(const std::vector<Ref<Traffic_v2::TrafficLineGroup>>& lanes) const
    {
        for (const Ref<Traffic_v2::TrafficLineGroup>& lane : lanes)
        {
            if (lane->crossing == nullptr || lane->crossing->AllwaysGreen() ||
                lane->crossing->Light(lane->incomingSide) ==
                    Traffic_v2::TrafficCrossing::LightState::Green)
            {
                continue;
            }
            const Vector3& stop = lane->points.back()->cachedGlobalPosition;
            const Vector3 before = stop - lane->points.front()->cachedGlobalPosition;
            const Vector3 line = vehicle->Transform().ToLocalPoint(stop);
            if (line.z > 0.0f && line.z < view && std::abs(line.x) < 2.0f &&
                Dot(before, vehicle->Transform().Forward()) > 0.9f * before.Length())
            {
                return std::max(line.z - 3.0f, 0.0f);
            }
        }
        return view;
    }

    /// Where the car will be when it has driven so far, m.
    Vector2 PlaceAfter(float way) const
    {
        return Along(OnGround(vehicle->Transform().Position()), std::span(route).subspan(next),
                     way);
    }

    static Vector2 Along(Vector2 place, std::span<const Vector2> corners, float way)
    {
        for (const Vector2& corner : corners)
        {
            const Vector2 line = corner - place;
            const float length = line.Length();
            if (length > way)
            {
                return place + line * (way / length);
            }
            way -= length;
            place = corner;
        }
        return place;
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
    float waited = 0.0f; ///< for others, s
    bool isReversing = false;
    bool isInReverse = false;
};

bool Load(Launch& game, const Mission& mission)
{
    if (!game.PlayUntilOpen("Play"))
    {
        return false;
    }
    GameSettings::Instance().levelSettings.SetLevelName(mission.level);
    GameSettings::Instance().levelSettings.SetVehicleType(mission.vehicle);
    LevelLoader::LoadLevel("game");
    return game.PlayUntil(GameState::WaitingForPlayer);
}

class Missions : public testing::TestWithParam<Mission>
{
};

} // namespace

TEST_P(Missions, AGoodDriverEarnsAllStars)
{
    const Mission& mission = GetParam();
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(Load(game, mission));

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
        Mission{"level04",
                VehicleType::ClassicAmerican,
                {{-43, 47}, {-47, 54}, {-82, 52}, {-84.5f, 62}}},
        Mission{"level05",
                VehicleType::ClassicAmerican,
                {{107, 53.6f}, {95, 50.5f}, {83, 53.6f}, {80, 59}, {73.5f, 70}, {69, 84}},
                true},
        Mission{"level06", VehicleType::RIB, {}}, Mission{"level07", VehicleType::RIB, {}},
        Mission{"level08", VehicleType::RIB, {{58.5f, 60}}},
        Mission{"level09", VehicleType::RIB, {}}, Mission{"level10", VehicleType::RIB, {}}),
    [](const auto& mission) { return mission.param.level; });

/// Traffic stops for a player who stands on the road.
class WaitingPlayer : public testing::TestWithParam<const char*>
{
};

TEST_P(WaitingPlayer, IsHitByNobody)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(Load(game, {GetParam(), VehicleType::ClassicAmerican, {}}));
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.input->Release(Key::Up);
    game.input->Hold(Key::Space);
    game.Step(60);

    const Transform& player = GameManager::Instance()->Vehicle()->Transform();
    const Vector3 place = player.Position();
    game.PlayUntil([&] { return !game.IsAt(GameState::Playing); }, 90);
    EXPECT_LT(Distance(player.Position(), place), 0.2f);
    EXPECT_FALSE(CrashHandling::Instance()->IsHandlingCrash());
}

INSTANTIATE_TEST_SUITE_P(Town, WaitingPlayer,
                         testing::Values("level02", "level03", "level04", "level05"),
                         [](const auto& level) { return std::string(level.param); });
