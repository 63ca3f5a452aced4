/*
 * Slows boats that head out to sea and turns their bows homewards. While a boat is inside the
 * trigger, its outward speed is compared with a limit that shrinks towards the edge; above the
 * limit it is pushed back, and turned if it faces outwards. The flag that is cleared in each
 * physics step keeps this to one push per step.
 */
#include "game/boats/HomeCurrent.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/BoatController.h"

using engine::Vector3;

void HomeCurrent::Describe(engine::TypeBuilder<HomeCurrent>& type)
{
    type.Field("reach", &HomeCurrent::reach);
}

void HomeCurrent::OnTriggerStay(engine::Collider& other)
{
    const engine::Ref<BoatController> boat = other.GetComponentInParent<BoatController>();
    if (boat == nullptr || hasPushed) // a boat has several colliders
    {
        return;
    }
    hasPushed = true;

    // The nearer to the edge, the slower one may go there; at the edge one drifts back.
    constexpr float drift = 2.5f;         // m/s
    constexpr float speedPerMetre = 0.7f; // 1/s
    constexpr float strongest = 12.0f;    // m/s²
    engine::Rigidbody& body = *boat->GetComponent<engine::Rigidbody>();
    const Vector3 home = Transform().Forward();
    // Zero at half the reach outwards from this object's place, and negative beyond.
    const float toEdge = Dot(body.Position() - Transform().Position(), home) + reach * 0.5f;
    const float outwards = -Dot(body.Velocity(), home);
    // With 15 m to go, 8 m/s outwards are allowed; at the edge the limit is -2.5, so even a boat
    // at rest is pushed.
    const float tooFast = outwards - (toEdge * speedPerMetre - drift);
    if (tooFast <= 0.0f)
    {
        return;
    }
    warning.Show("Open sea!\nThe current takes you back.");
    // Enough to remove the excess at once, but capped: 3 m/s too much take at least a quarter of a
    // second.
    const float slowing = std::min(tooFast / engine::Time::Delta(), strongest);
    body.AddForce(home * slowing, engine::ForceMode::Acceleration);

    constexpr float turning = 3.0f;    // rad/s²
    constexpr float clearSteer = 0.3f; // from there on the current turns with the rudder
    if (Dot(boat->Transform().Forward(), home) < 0.0f)
    {
        const bool isSteered = std::abs(boat->Steer()) > clearSteer;
        // Without clear steering the bow takes the shorter way round, towards the side on which
        // home lies.
        const float side = isSteered ? boat->Steer() : Dot(boat->Transform().Right(), home);
        body.AddTorque(Vector3::Up() * std::copysign(turning, side),
                       engine::ForceMode::Acceleration);
    }
}
