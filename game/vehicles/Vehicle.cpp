/*
 * Turns physics callbacks into what the game reads from the player's vehicle: its speed, whether
 * it faces the right way in a zone, and events for zones and collisions. The trigger callbacks
 * count colliders per kind of zone, so that only the first to enter and the last to leave raise an
 * event. In between, a routine refreshes the approach angle every second. OnCreate has to run
 * before collisions are judged, because it looks up the layers they are compared with.
 */
#include "game/vehicles/Vehicle.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/CarProximitySensor.h"
#include "game/vehicles/Trailer.h"

using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

const std::string checkpointTag = "Checkpoint";

} // namespace

void Vehicle::Describe(engine::TypeBuilder<Vehicle>& type)
{
    // The same strings are passed to StartRoutine and StopRoutine below, so a routine must be
    // renamed in all these places together.
    type.Field("placementTag", &Vehicle::placementTag)
        .Method("CheckAgain", &Vehicle::CheckAgain)
        .Method("CheckpointAgain", &Vehicle::CheckpointAgain);
}

void Vehicle::OnCreate()
{
    ignoreCollisionLayer = engine::Layers::Number("IgnoreVehicleCollisions");
    ignoreWheelsCollision = engine::Layers::Number("Wheels");
}

const std::vector<engine::Ref<CarProximitySensor>>& Vehicle::Sensors()
{
    // Filled on first use and then kept, so sensors added later are not seen. An empty result is
    // searched for again at the next call.
    if (sensors.empty())
    {
        sensors = GetComponentsInChildren<CarProximitySensor>(true);
    }
    return sensors;
}

engine::Transform& Vehicle::SensorAt(RelativeCameraPosition position)
{
    for (const engine::Ref<CarProximitySensor>& sensor : Sensors())
    {
        if (sensor->relativePosition == position)
        {
            return sensor->Transform();
        }
    }
    return Transform();
}

engine::Ref<engine::Rigidbody> Vehicle::Rigidbody() const
{
    if (rigidbodyThis == nullptr)
    {
        rigidbodyThis = GetComponent<engine::Rigidbody>();
    }
    return rigidbodyThis;
}

void Vehicle::OnPhysicsStep()
{
    const engine::Vector3 speed = Rigidbody()->Velocity();
    velocity = speed.Length();
    // Keeps only the part of the speed along the nose: 10 m/s straight back gives -10 and a pure
    // sideways slide gives 0, while velocity is 10 in both cases.
    drivingDirection = Dot(Transform().Forward(), speed);
}

float Vehicle::ShownSpeed() const
{
    // Call it only while a GameManager exists, since the factor is read from it.
    return GameManager::Instance()->unitToKm * velocity;
}

bool Vehicle::IsApproachCorrect(const engine::Transform& vehicle, const engine::Transform& zone)
{
    constexpr float widestAngle = 100.0f; // degrees
    // A vehicle at 95 degrees to the zone still passes; one at exactly 100 does not.
    return Angle(vehicle.Forward(), zone.Forward()) < widestAngle;
}

void Vehicle::OnTriggerEnter(engine::Collider& other)
{
    const std::string& tag = other.Object().Tag();
    const bool isCheckpoint = tag == checkpointTag;
    if (tag != placementTag && !isCheckpoint)
    {
        return;
    }
    int& inside = isCheckpoint ? collidersInCheckpoint : collidersInEndZone;
    // Several colliders may overlap a zone. Only the step from 0 to 1 goes on; a second collider
    // makes it 2 and ends here.
    if (inside++ != 0)
    {
        return;
    }
    engine::Transform& zone = other.Transform();
    carParkingZoneTransform = &zone;
    isCheckpoint ? CheckIfInCheckpoint() : CheckIfInParkingZone();
    // Done before the event is raised, so that listeners asking for CorrectApproachAngle get the
    // answer for this zone.
    SetCorrectApproachAngle(IsApproachCorrect(Transform(), zone));
    isCheckpoint ? OnCheckpointTriggerEntered(zone) : OnEndGameTriggerEntered(zone);
}

void Vehicle::OnTriggerExit(engine::Collider& other)
{
    const std::string& tag = other.Object().Tag();
    const bool isCheckpoint = tag == checkpointTag;
    if (tag != placementTag && !isCheckpoint)
    {
        return;
    }
    int& inside = isCheckpoint ? collidersInCheckpoint : collidersInEndZone;
    // Counts down on every exit but acts only on the step from 1 to 0: with three colliders
    // inside, the first two exits just leave 2 and then 1.
    if (inside-- == 1)
    {
        SetCorrectApproachAngle(false);
        StopRoutine(isCheckpoint ? "CheckpointAgain" : "CheckAgain");
        OnEndGameTriggerExited(other.Transform());
    }
}

void Vehicle::CheckIfInParkingZone()
{
    // Stopped first, so that a second call begins the wait anew and does not leave two routines
    // running.
    StopRoutine("CheckAgain");
    StartRoutine("CheckAgain");
}

void Vehicle::CheckIfInCheckpoint()
{
    StopRoutine("CheckpointAgain");
    StartRoutine("CheckpointAgain");
}

engine::Routine Vehicle::CheckAgain()
{
    return LookAgain(&Vehicle::collidersInEndZone);
}

engine::Routine Vehicle::CheckpointAgain()
{
    return LookAgain(&Vehicle::collidersInCheckpoint);
}

engine::Routine Vehicle::LookAgain(int Vehicle::*collidersInside)
{
    co_await engine::Seconds(1);
    // The count is tested before the wait, not after it. If it fell to 0 during the wait, the
    // angle would still be set once more; StopRoutine in OnTriggerExit prevents that.
    while (this->*collidersInside >= 1)
    {
        co_await engine::Seconds(1);
        if (carParkingZoneTransform == nullptr)
        {
            co_return; // the zone has left the level
        }
        SetCorrectApproachAngle(IsApproachCorrect(Transform(), *carParkingZoneTransform));
    }
}

void Vehicle::OnCollisionEnter(const engine::Collision& collision)
{
    if (!cancollide || collision.contacts.empty())
    {
        return;
    }
    const engine::ContactPoint& first = collision.contacts.front();
    const auto isOn = [](const engine::Ref<engine::Collider>& collider, int layer) {
        return collider != nullptr && collider->Object().Layer() == layer;
    };
    const bool isIgnored =
        collision.object != nullptr && collision.object->Layer() == ignoreCollisionLayer;
    // Only the first contact is asked about wheels, on both of its sides, as the wheel may be
    // either collider.
    if (!isIgnored && !isOn(first.collider, ignoreWheelsCollision) &&
        !isOn(first.otherCollider, ignoreWheelsCollision))
    {
        OnVehicleCollision(collision);
    }
}

void Vehicle::StartEngine()
{
    SetKinematic(false);
}

void Vehicle::StopEngine()
{
    SetKinematic(true);
}

void Vehicle::SetKinematic(bool kinematic)
{
    Rigidbody()->SetKinematic(kinematic);
    // Without a level manager only the vehicle itself is switched.
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        for (const engine::Ref<Trailer>& trailer : level->Trailers())
        {
            if (trailer != nullptr)
            {
                trailer->Rigidbody()->SetKinematic(kinematic);
            }
        }
    }
}
