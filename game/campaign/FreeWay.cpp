/*
 * Estimates how far a vehicle can drive on before it must stop, by moving it and everybody around
 * it a few seconds ahead. Cars follow their planned route, people walk straight on, and the
 * vehicle follows the given corners; the first moment at which two come too close gives the
 * distance. Lights that are not green are checked separately, and the shorter way counts.
 */
#include "game/campaign/FreeWay.h"

#include "engine/physics/Rigidbody.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

namespace
{

constexpr float view = 30.0f; // m

/// The place on a road that is so far ahead.
Vector2 Along(Vector2 place, const std::vector<Vector2>& corners, float way)
{
    // Uses up the way corner by corner: from (0, 0) over (3, 0) and (3, 4), 5 m lead to (3, 2).
    // Past the last corner the place stays there, and without corners it does not move. The
    // division is safe from zero, as length is greater than way.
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

/// Whether a lane ends here before a crossing that has no lights to stop anybody.
bool CrossesWithoutLights(const TrafficPointData& end)
{
    const auto& lane =
        TrafficManager::Instance()->trafficGroups[static_cast<std::size_t>(end.groupId)];
    return end.pointId + 1 == lane->PointCount() && lane->crossing != nullptr &&
           lane->crossing->allwaysGreen;
}

/// Where front and rear of all other cars will be after a time, s.
std::vector<Vector2> CarsAfter(float soon)
{
    std::vector<Vector2> places;
    for (const auto& car : TrafficManager::Instance()->activeTrafficCars)
    {
        std::vector<Vector2> way; // as its blinkers show it
        for (std::size_t index = 1; index < car->Route.size(); ++index)
        {
            way.push_back(OnGround(car->Route[index]->cachedGlobalPosition));
        }
        std::vector<float> parts{-1.5f, 1.5f}; // m
        // Such a car gets a straight way over the crossing and a third place 6 m ahead of its
        // middle. That place counts even while the car stands, so it is expected to pull out.
        if (!car->Route.empty() && CrossesWithoutLights(*car->Route.back()))
        {
            constexpr float acrossIt = 25.0f; // m; nobody knows yet where it will turn to
            constexpr float hurry = 6.0f;     // m
            const TrafficPointData& end = *car->Route.back();
            const Vector3 forward =
                Quaternion::Euler(end.cachedGlobalRotation) * Vector3::Forward();
            way.push_back(OnGround(end.cachedGlobalPosition + forward * acrossIt));
            parts.push_back(hurry);
        }
        for (const float part : parts)
        {
            const Vector3 place = car->Transform().Position() + car->Transform().Forward() * part;
            places.push_back(
                Along(OnGround(place), way, car->CarRigidbody->Velocity().Length() * soon));
        }
    }
    return places;
}

/// Where all people will be.
std::vector<Vector2> PeopleAfter(float soon)
{
    std::vector<Vector2> places;
    if (const auto people = PedestrianManager::Instance())
    {
        for (const auto& person : people->ActivePedestrians)
        {
            // Anybody at or below walking speed is taken to stand still.
            const bool isWalking = person->Velocity > PedestrianBehaviour::walkingVelocity;
            const float walking = isWalking ? person->maxMoveSpeed : 0.0f;
            if (!person->Crashed)
            {
                places.push_back(OnGround(person->PedestrianPosition +
                                          person->Transform().Forward() * (walking * soon)));
            }
        }
    }
    return places;
}

float WayToOthers(const Vehicle& vehicle, const std::vector<Vector2>& road, float room)
{
    constexpr float gap = 7.0f;           // to where they would meet, m
    constexpr float horizon = 4.0f;       // s
    constexpr float roomForPeople = 2.8f; // m; they don't make way
    constexpr float straight = 4.0f;      // m, before the vehicle has turned to where it goes
    const Vector2 start = OnGround(vehicle.Transform().Position());
    std::vector<Vector2> ahead = road;
    ahead.insert(ahead.begin(), start + OnGround(vehicle.Transform().Forward()) * straight);
    // Whoever stands can turn the wheel before driving on.
    const std::vector<Vector2>& amongCars = vehicle.Velocity() < 1.0f ? road : ahead;

    // At least 4 m/s is assumed, so that a standing vehicle also looks ahead, up to 15 m at the
    // last step of 3.75 s.
    const float speed = std::max(vehicle.Velocity(), 4.0f);
    const std::vector<Vector2> cars = CarsAfter(0.0f);
    const std::vector<Vector2> people = PeopleAfter(0.0f);
    for (float soon = 0.0f; soon < horizon; soon += 0.25f)
    {
        const auto meets = [&](const std::vector<Vector2>& others, const std::vector<Vector2>& way,
                               float distance) {
            const Vector2 place = Along(start, way, speed * soon);
            const Vector2 nose = Along(start, way, speed * soon + 2.0f);
            // The vehicle is tested at two places, its middle and 2 m further on; the nearer one
            // decides.
            return std::any_of(others.begin(), others.end(), [&](const Vector2& other) {
                return std::min((other - place).Length(), (other - nose).Length()) < distance;
            });
        };
        // They may go on, or stop.
        if (meets(cars, amongCars, room) || meets(CarsAfter(soon), amongCars, room) ||
            meets(people, ahead, roomForPeople) || meets(PeopleAfter(soon), ahead, roomForPeople))
        {
            // At 10 m/s a meeting after 1.5 s leaves 15 - 7 = 8 m; one after 0.5 s gives 0. At
            // high speed this can exceed the view, but FreeWay then takes the smaller value from
            // the lights.
            return std::max(speed * soon - gap, 0.0f);
        }
    }
    return view;
}

float WayToRedLight(const Vehicle& vehicle)
{
    for (const auto& lane : TrafficManager::Instance()->trafficGroups)
    {
        // Every state other than green counts as red.
        if (lane->crossing == nullptr || lane->crossing->allwaysGreen ||
            lane->crossing->Light(lane->incomingSide) == TrafficCrossing::LightState::Green)
        {
            continue;
        }
        const Vector3& stop = lane->points.back()->cachedGlobalPosition;
        const Vector3 before = stop - lane->points.front()->cachedGlobalPosition;
        const Vector3 line = vehicle.Transform().ToLocalPoint(stop);
        // In the vehicle's own space z is ahead and x is sideways. The lane must end less than 2 m
        // to the side and run within about 25 degrees of the vehicle's direction, which leaves out
        // crossing and oncoming lanes. A stop line already passed has a negative z and holds
        // nobody back.
        if (line.z > 0.0f && line.z < view && std::abs(line.x) < 2.0f &&
            Dot(before, vehicle.Transform().Forward()) > 0.9f * before.Length())
        {
            // Stops 3 m before the line: 12 m away gives 9 m, 2 m away gives 0.
            return std::max(line.z - 3.0f, 0.0f);
        }
    }
    return view;
}

} // namespace

float FreeWay(const Vehicle& vehicle, const std::vector<Vector2>& road, float room)
{
    // Both helpers use the traffic manager unchecked, so this test has to come first.
    return TrafficManager::Instance() == nullptr
               ? view
               : std::min(WayToOthers(vehicle, road, room), WayToRedLight(vehicle));
}
