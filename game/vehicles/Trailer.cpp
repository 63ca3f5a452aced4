/*
 * Sorts what the trailer touches. Colliders with the tag of its own bay are counted and reported
 * through its events, those of the truck's bay are passed over, and other triggers go on to the
 * level's vehicle, as do collisions outside the ignored layer. While a bay collider is overlapped,
 * the routine CheckAgain keeps correctApproachAngle up to date. The truck is looked up at each
 * contact, so contacts without a level or vehicle are dropped.
 */
#include "game/vehicles/Trailer.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

engine::Ref<Vehicle> Truck()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr ? level->Vehicle() : engine::Ref<Vehicle>();
}

} // namespace

void Trailer::Describe(engine::TypeBuilder<Trailer>& type)
{
    type.Field("index", &Trailer::index)
        .Field("placementTag", &Trailer::placementTag)
        .Field("carPlacementTag", &Trailer::carPlacementTag)
        .Method("CheckAgain", &Trailer::CheckAgain);
}

void Trailer::OnCreate()
{
    ignoreCollisionLayer = engine::Layers::Number("IgnoreVehicleCollisions");
}

engine::Ref<engine::Rigidbody> Trailer::Rigidbody() const
{
    // Looked up on first use, so callers need not wait for OnCreate; as long as none is found,
    // each call looks again.
    if (rigidbodyThis == nullptr)
    {
        rigidbodyThis = GetComponent<engine::Rigidbody>();
    }
    return rigidbodyThis;
}

void Trailer::BrakeWith(const Vehicle& vehicle)
{
    if (const auto dynamics = GetComponent<carphysics::CarDynamics>())
    {
        dynamics->BrakeWith(vehicle.GetComponent<carphysics::CarController>());
    }
}

void Trailer::OnTriggerEnter(engine::Collider& other)
{
    const std::string& tag = other.Object().Tag();
    if (tag == placementTag)
    {
        // Counts overlaps, not bays: with two colliders the count goes 0, 1, 2, and only the first
        // entry stores the zone, starts the routine and tells the listeners.
        if (collidersInEndZone++ == 0)
        {
            carParkingZoneTransform = &other.Transform();
            CheckIfInParkingZone();
            correctApproachAngle = Vehicle::IsApproachCorrect(Transform(), other.Transform());
            OnEndGameTriggerEntered(other.Transform());
        }
    }
    else if (const engine::Ref<Vehicle> truck = Truck(); truck != nullptr && tag != carPlacementTag)
    {
        truck->OnTriggerEnter(other);
    }
}

void Trailer::OnTriggerExit(engine::Collider& other)
{
    const std::string& tag = other.Object().Tag();
    if (tag == placementTag)
    {
        // Compares the count before it is lowered, so only the step from 1 to 0 ends the visit.
        // correctApproachAngle keeps its last value.
        if (collidersInEndZone-- == 1)
        {
            StopRoutine("CheckAgain");
            OnEndGameTriggerExited(other.Transform());
        }
    }
    else if (const engine::Ref<Vehicle> truck = Truck(); truck != nullptr && tag != carPlacementTag)
    {
        truck->OnTriggerExit(other);
    }
}

void Trailer::OnCollisionEnter(const engine::Collision& collision)
{
    const engine::Ref<Vehicle> truck = Truck();
    if (truck != nullptr && collision.object != nullptr &&
        collision.object->Layer() != ignoreCollisionLayer)
    {
        truck->OnCollisionEnter(collision);
    }
}

void Trailer::CheckIfInParkingZone()
{
    // Stopping first keeps a second call from leaving two routines running side by side.
    StopRoutine("CheckAgain");
    StartRoutine("CheckAgain");
}

engine::Routine Trailer::CheckAgain()
{
    co_await engine::Seconds(1);
    // The first refresh comes two seconds after the start, one waited above and one in the loop.
    // The zone is tested after the wait, because it may go away in that time.
    while (collidersInEndZone >= 1)
    {
        co_await engine::Seconds(1);
        if (carParkingZoneTransform == nullptr)
        {
            co_return; // the zone has left the level
        }
        correctApproachAngle = Vehicle::IsApproachCorrect(Transform(), *carParkingZoneTransform);
    }
}
