/*
 * Casts one ray per call of UpdateRay from the front of the car and turns what it meets into
 * braking, following or waiting. CheckRay sorts the hit by layer and hands it to MeetCar or
 * MeetCrossroad, which leave their verdict in fields such as brakeFactor, slowCarAhead and
 * crossroadStop. While the car is on a crossroad, a second ray looks backwards until an exit lies
 * behind, and LeaveCrossroads then gives up its place. MeasureFront supplies the ray origins, so
 * it has to run before the first ray.
 */
#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

using engine::Vector3;

namespace VorurazIvoz::Traffic
{

void TrafficCarBehaviour::MeasureFront()
{
    engine::Bounds bounds{Transform().Position(), {}};
    for (const auto& collider : GetComponentsInChildren<engine::Collider>(true))
    {
        bounds.Encapsulate(collider->Bounds());
    }
    // The margin draws the outer rays in from the sides and moves all three ahead of the front.
    // The offsets are taken along the x and z axes of the box but used as local ones later, so the
    // car has to face along z when it is measured.
    constexpr float margin = 0.1f; // m
    const float side = bounds.size.x / 2.0f - rayPositionsCorrection - margin;
    const float front = bounds.Max().z - Transform().Position().z + margin;
    rayOrigins = {Vector3{side, raycastHeight, front}, Vector3{0.0f, raycastHeight, front},
                  Vector3{-side, raycastHeight, front}};
}

void TrafficCarBehaviour::UpdateRay()
{
    if (!crashed && Object().IsActive())
    {
        CheckRay();
    }
}

void TrafficCarBehaviour::CheckRay()
{
    // One ray at a time, from each part of the front in turn; a shorter one in a bend.
    rayIndex = (rayIndex + 1) % rayOrigins.size();
    // Steering below 0.1 counts as straight. From there the ray shrinks with the bend: 0.1 gives a
    // bend of 0.4 and 80 % of the length, 0.25 and more give 1 and half the length.
    const float bend = std::abs(steering) < 0.1f ? 0.0f : std::min(4.0f * std::abs(steering), 1.0f);
    const float length = defaultRayLength * (1.0f - 0.5f * bend);
    // Taken from the middle origin for whichever ray is due, so the three rays stay parallel.
    // Without its height the way does not tilt the ray on slopes.
    Vector3 way = lookouts[far].place - Transform().ToWorldPoint(rayOrigins[1]);
    way.y = 0.0f;
    const Vector3 direction = Lerp(Transform().Forward(), way.Normalised(), rayAngleFactor);
    const auto hit = engine::Physics::RayCast(
        {Transform().ToWorldPoint(rayOrigins[rayIndex]), direction.Normalised()},
        {.length = length});
    if (!hit)
    {
        slowCarAhead = false;
    }
    else
    {
        const int layer = hit->collider->Object().Layer();
        // 0 at the end of the ray, nearly 1 at the bumper: a hit at 5 m on a ray of 20 m gives
        // 0.75.
        const float closeness = 1.0f - hit->distance / length;
        if (layer == engine::Layers::Number("TrafficCar"))
        {
            MeetCar(*hit->collider, hit->distance, length);
        }
        else if (layer == engine::Layers::Number("Crossroad") && !crossroadStop && !onCrossroad)
        {
            // Reached only by a car that neither waits nor drives on a crossroad. Asking enters it
            // in the crossroad's list, so a second request would list it twice.
            MeetCrossroad(*hit, closeness);
        }
        else if (layer == engine::Layers::Number("Vehicle"))
        {
            BrakeUntil(closeness);
            brakeFactor = closeness * maxBrakeForce;
        }
    }
    // Checked after the front ray, so a car that was let in just now looks back in the same call.
    if (onCrossroad)
    {
        CheckBackRay();
    }
}

void TrafficCarBehaviour::MeetCar(const engine::Collider& collider, float distance, float length)
{
    const engine::Ref<TrafficCarBehaviour> last = carInFrontOfMe;
    carInFrontOfMe = collider.GetComponentInParent<TrafficCarBehaviour>();
    // A car is ignored only off the crossroad, until forceGoEnd, and if it is the one met last
    // time; another car is heeded at once.
    const bool isIgnored =
        !onCrossroad && engine::Time::Now() < forceGoEnd && carInFrontOfMe == last;
    if (carInFrontOfMe == nullptr || carInFrontOfMe == this || isIgnored)
    {
        return;
    }
    const TrafficCarBehaviour& other = *carInFrontOfMe;
    const float sameWay = Dot(Transform().Forward(), other.Transform().Forward());
    // More than 90 degrees apart, the other car is oncoming and causes no braking here.
    if (sameWay < 0.0f)
    {
        // Two that wait for each other: this one goes first.
        constexpr float standing = 0.01f; // m/s
        if (speed < standing && other.speed < standing && onCrossroad)
        {
            forceGoEnd = engine::Time::Now() + 1.0;
            carInFrontOfMe->Wait();
        }
        return;
    }
    // A wreck is not followed: full force applies at whatever distance.
    if (other.crashed)
    {
        slowCarAhead = false;
        brakeFactor = maxBrakeForce;
        BrakeUntil(minBrakingDuration);
        return;
    }
    // Within 45 degrees the other car is followed; between 45 and 90 degrees it crosses the way.
    constexpr float followed = 0.7071f; // cosine of the angle between both
    slowerCarSpeed = other.speed;
    slowCarAhead = sameWay > followed;
    brakeFactor = maxBrakeForce * (1.0f - distance / length);
    BrakeUntil(minBrakingDuration);
    // Set after BrakeUntil to have the last word. On a ray of 20 m, a followed car at 12 m only
    // sets the speed to keep, while one at 8 m brakes with 0.6 of the maximum. A crossing car
    // brakes at any distance.
    braking = !slowCarAhead || 2.0f * distance < length;
}

// --- Crossroads

void TrafficCarBehaviour::EnterOnCrossway()
{
    // Called by the crossroad when this car moves up to the front of the queue, so it ends the
    // wait that MeetCrossroad began.
    slowCarAhead = false;
    crossroadStop = false;
    onCrossroad = true;
}

void TrafficCarBehaviour::MeetCrossroad(const engine::RayHit& hit, float closeness)
{
    const auto entry = hit.collider->GetComponent<TrafficCrossroadCollider>();
    if (entry == nullptr || entry->IsExitFor(Transform().Forward()))
    {
        return;
    }
    const Direction direction = CheckDirectionOnCrossroad();
    // A refused car stays in the queue and is let in later through EnterOnCrossway. That does not
    // fetch the exits, so they are stored here in either case.
    const bool mayEnter = entry->CanEnterOnCrossroads(*this, direction);
    currentCrossList = entry->GetExitingCrossColliderList();
    onCrossroad = mayEnter;
    crossroadStop = !mayEnter;
    // The added 0.01 keeps some force even for a hit at the very end of the ray, where closeness
    // is 0.
    crossroadBrakeForce = maxBrakeForce * (closeness + 0.01f);
    StartRoutine(StartBlink(direction));
    if (DEBUG)
    {
        engine::LogInfo(std::string("cross.type = ") +
                        (entry->HasLights() ? "trafficLight" : "basic") +
                        ", crossroadBrakeForce = " + engine::ToText(crossroadBrakeForce) +
                        ", raycastHit.distance = " + engine::ToText(hit.distance));
    }
}

TrafficCarBehaviour::Direction TrafficCarBehaviour::CheckDirectionOnCrossroad() const
{
    // Where the way leads behind the crossroad: a point that is too near lies before it.
    constexpr float behindCrossroad = 33.0f; // m
    const bool isForwards = carDirection == DrivingDirection::Ordered;
    engine::Ref<Traffic::TrafficPoint> point = analizedTrafficPoint[near];
    const auto next = [&] {
        return isForwards ? point->trafficPointNext : point->trafficPointPrevious;
    };
    // In order, the search starts one point further on. If that point is nearer than 33 m, one
    // more step follows; at the end of the chain the last point stays.
    if (isForwards && next() != nullptr)
    {
        point = next();
    }
    if (Distance(point->Transform().Position(), Transform().Position()) < behindCrossroad &&
        next() != nullptr)
    {
        point = next();
    }
    const auto heading = [](const Vector3& way) {
        return std::atan2(way.x, way.z) / engine::degreesToRadians;
    };
    // Headings are 0 along z and 90 along x, so they grow to the right: from 30 to 75 degrees is a
    // right turn, from 30 to 38 still straight.
    const float angle = engine::DeltaAngle(
        heading(Transform().Forward()), heading(point->Transform().Position() - ReferencePoint()));
    constexpr float straight = 10.0f; // degrees
    return std::abs(angle) <= straight ? Direction::straight
           : angle > 0.0f              ? Direction::right
                                       : Direction::left;
}

void TrafficCarBehaviour::CheckBackRay()
{
    // Only the crossroad layer counts, so a car behind cannot hide the exit.
    const auto hit = engine::Physics::RayCast(
        {Transform().Position() + Vector3::Up(), -Transform().Forward()},
        {.length = 2.0f * defaultRayLength, .layers = engine::LayerMask::Of({"Crossroad"})});
    if (!hit)
    {
        return;
    }
    const auto exit = hit->collider->GetComponent<TrafficCrossroadCollider>();
    const bool isOnList =
        std::find(currentCrossList.begin(), currentCrossList.end(), exit) != currentCrossList.end();
    // Colliders of other crossroads are not on the list and are passed over.
    if (exit != nullptr && isOnList && exit->IsPassed(Transform().Forward()))
    {
        LeaveCrossroads();
    }
}

void TrafficCarBehaviour::LeaveCrossroads()
{
    // Whoever is forgotten on a crossroad blocks it for ever.
    for (const engine::Ref<TrafficCrossroadCollider>& collider :
         std::exchange(currentCrossList, {}))
    {
        // The exits may share one crossroad. Without lights, the first call removes the car and
        // wakes the next one; further calls find nothing to remove.
        if (collider != nullptr)
        {
            collider->RemoveCar(*this);
        }
    }
    onCrossroad = false;
    crossroadStop = false;
}

} // namespace VorurazIvoz::Traffic
