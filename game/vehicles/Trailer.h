#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

namespace engine
{
class Rigidbody;
}
class Vehicle;

/// A trailer of the player's truck. It has a parking bay of its own; everything else that it
/// touches counts as touched by the truck.
class Trailer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Trailer>& type);

    bool CorrectApproachAngle() const { return correctApproachAngle; }
    engine::Ref<engine::Rigidbody> Rigidbody() const;

    /// Brakes from now on whenever the vehicle that draws it does.
    void BrakeWith(const Vehicle& vehicle);

    void CheckIfInParkingZone();

    /// Tell everybody, as if the trailer had come there.
    void OnEndGameTriggerEntered(engine::Transform& trigger)
    {
        EndGameTriggerEntered(trigger, index);
    }
    void OnEndGameTriggerExited(engine::Transform& trigger)
    {
        EndGameTriggerExited(trigger, index);
    }

    engine::Event<engine::Transform&, int> EndGameTriggerEntered; ///< with the trailer's index
    engine::Event<engine::Transform&, int> EndGameTriggerExited;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnCollisionEnter(const engine::Collision& collision) override;

    int index = 0; ///< among the level's trailers

private:
    engine::Routine CheckAgain();

    std::string placementTag = "TrailerPlacement";
    std::string carPlacementTag = "TruckPlacement";
    int collidersInEndZone = 0;
    engine::Ref<engine::Transform> carParkingZoneTransform;
    int ignoreCollisionLayer = -1;
    bool correctApproachAngle = false;
    mutable engine::Ref<engine::Rigidbody> rigidbodyThis;
};
