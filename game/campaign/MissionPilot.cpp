#include "game/campaign/MissionPilot.h"

#include "engine/core/Maths.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"

#include <cmath>

using namespace engine;

MissionPilot::MissionPilot(const std::string& aeroplane, bool newIsCareful)
    : plane(*FlightManager::Instance()->flightSim),
      isHeavy(aeroplane.ends_with("Airliner")),
      isCareful(newIsCareful)
{
}

MissionPilot::Controls MissionPilot::Fly() const
{
    const FlightManager& flight = *FlightManager::Instance();
    if (WaypointManager::Instance()->VisitedAll())
    {
        return Land(*flight.landingPlaceMarker);
    }
    constexpr float round = 0.3f; // to the ring's front, to fly on straight ahead
    const Transform& ring = WaypointManager::Instance()->ActiveWaypoint()->Transform();
    const float distance = Distance(ring.Position(), plane.Transform().Position());
    Controls controls = Towards(ring.ToWorldPoint({0.0f, 0.0f, -round * distance}));
    controls.throttle = flight.IsComingDown() ? 0.3f : isCareful ? 0.7f : 1.0f;
    return controls;
}

/// First along the runway, and then down to it.
MissionPilot::Controls MissionPilot::Land(const Transform& runway) const
{
    constexpr float lookAhead = 5.0f;   // s
    constexpr float besideLine = 12.0f; // m
    constexpr float slant = 0.08f;
    constexpr float safeHeight = 20.0f; // m
    const Vector3 place = runway.ToLocalPoint(plane.Transform().Position());
    const bool isStraight =
        std::abs(place.x) < besideLine &&
        std::abs(runway.ToLocalDirection(plane.Transform().Forward()).x) < slant;
    Controls controls = Towards(runway.ToWorldPoint(
        {0.0f, isStraight ? 0.0f : safeHeight, place.z + lookAhead * plane.Velocity()}));
    controls.throttle = isStraight || plane.IsOnLand() ? 0.0f : 0.5f;
    controls.isBraking = plane.IsOnLand();
    return controls;
}

MissionPilot::Controls MissionPilot::Towards(const Vector3& goal) const
{
    // A heavy one only turns while the stick is held.
    const float fullBank = isHeavy ? 2.0f : 20.0f; // off the way, for a stick at its end, degrees
    const float reaction = isHeavy ? 0.4f : 1.4f;  // in which it turns on as it does, s
    constexpr float fullPitch = 12.0f;             // degrees
    const Vector3 way = goal - plane.Transform().Position();
    const Vector3 angles = plane.Transform().EulerAngles();
    const float turn = plane.Rigidbody()->AngularVelocity().y * radiansToDegrees * reaction;
    const float heading = std::atan2(way.x, way.z) * radiansToDegrees;
    const float climb = std::atan2(way.y, std::hypot(way.x, way.z)) * radiansToDegrees;
    return {.roll = (DeltaAngle(angles.y, heading) - turn) / fullBank,
            .pitch = (-climb - DeltaAngle(0.0f, angles.x)) / fullPitch};
}
