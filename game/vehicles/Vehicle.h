#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/physics/Collision.h"
#include "game/cameras/RelativeCameraPosition.h"

#include <string>
#include <vector>

namespace engine
{
class AudioSource;
}
class CarProximitySensor;

/// Base of everything that the player drives. Knows its speed and the zones it stands in, reports
/// collisions that count, and is switched on and off as a whole. There is one in a level.
class Vehicle : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Vehicle>& type);

    /// The markers on the vehicle's sides.
    const std::vector<engine::Ref<CarProximitySensor>>& Sensors();

    /// The first marker of a side; the vehicle's own place when it has none.
    engine::Transform& SensorAt(VorurazIvoz::Cameras::RelativeCameraPosition position);

    engine::Ref<engine::Rigidbody> Rigidbody() const;

    virtual bool CanDrive() const { return canDrive; }
    virtual void SetCanDrive(bool can) { canDrive = can; }

    /// Reverse is chosen by the player, and not by going on braking.
    virtual bool ManualReverse() const { return manualReverse; }
    virtual void SetManualReverse(bool manual) { manualReverse = manual; }

    virtual float SteeringSensitivity() const { return steeringSensitivity; }
    virtual void SetSteeringSensitivity(float value) { steeringSensitivity = value; }

    /// Whether the sensitivity is a strength, of which more steers quicker. Otherwise it is the
    /// time that steering takes.
    virtual bool SensitivityIsStrength() const { return false; }

    /// The vehicle came into its zone or checkpoint facing the right way.
    virtual bool CorrectApproachAngle() const { return correctApproachAngle; }

    float Velocity() const { return velocity; } ///< m/s

    /// For the rewind, while the vehicle stands still in another moment of its past.
    void SetVelocity(float newVelocity) { velocity = newVelocity; }

    /// For the speedometer, km/h.
    virtual float ShownSpeed() const;

    float DrivingDirection() const { return drivingDirection; } ///< m/s, forward above 0

    /// Null for a vehicle without one.
    virtual engine::Ref<engine::AudioSource> Horn() const { return nullptr; }

    /// Let the vehicle and its trailers move, or hold them where they are.
    virtual void StartEngine();
    virtual void StopEngine();

    /// Lets the drivetrain work out its values anew, once its settings have been changed.
    virtual void StartDrivetrain() {}

    /// Look again, every second, whether the vehicle faces the right way.
    void CheckIfInParkingZone();
    void CheckIfInCheckpoint();

    /// Tell everybody, as if the vehicle had come there.
    void OnCheckpointTriggerEntered(engine::Transform& trigger)
    {
        CheckpointTriggerEntered(trigger);
    }
    void OnEndGameTriggerEntered(engine::Transform& trigger) { EndGameTriggerEntered(trigger); }
    void OnEndGameTriggerExited(engine::Transform& trigger) { EndGameTriggerExited(trigger); }

    engine::Event<engine::Transform&> CheckpointTriggerEntered;
    engine::Event<engine::Transform&> EndGameTriggerEntered;
    engine::Event<engine::Transform&> EndGameTriggerExited; ///< of checkpoints as well
    engine::Event<const engine::Collision&> VehicleCollision;

    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnCollisionEnter(const engine::Collision& collision) override;

    /// Whether something that faces one way approaches something else correctly.
    static bool IsApproachCorrect(const engine::Transform& vehicle, const engine::Transform& zone);

    bool cancollide = true; ///< false: no collision is reported

protected:
    virtual void SetCorrectApproachAngle(bool correct) { correctApproachAngle = correct; }
    virtual void OnVehicleCollision(const engine::Collision& collision)
    {
        VehicleCollision(collision);
    }

private:
    engine::Routine CheckAgain();
    engine::Routine CheckpointAgain();
    engine::Routine LookAgain(int Vehicle::*collidersInside);
    void SetKinematic(bool kinematic);

    std::vector<engine::Ref<CarProximitySensor>> sensors;
    int collidersInEndZone = 0;
    int collidersInCheckpoint = 0;
    std::string placementTag = "TruckPlacement"; ///< of the triggers of finish zones
    int ignoreCollisionLayer = -1;
    int ignoreWheelsCollision = -1;
    bool canDrive = true;
    bool manualReverse = false;
    float steeringSensitivity = 0.0f;
    float drivingDirection = 0.0f;
    bool correctApproachAngle = false;
    float velocity = 0.0f;
    mutable engine::Ref<engine::Rigidbody> rigidbodyThis;
    engine::Ref<engine::Transform> carParkingZoneTransform; ///< the zone or checkpoint entered last
};
