/*
 * Brings colliders into the simulation and out of it as they are enabled and disabled. A state
 * that is not null means that the collider takes part, and changes are passed on only then.
 */
#include "engine/physics/Collider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

// Defined here, where ColliderState is complete, as the unique_ptr to it requires.
Collider::Collider() = default;

Collider::~Collider() = default;

void Collider::Describe(TypeBuilder<Collider>& type)
{
    type.Property("isTrigger", &Collider::IsTrigger, &Collider::SetTrigger)
        .Property("material", &Collider::Material, &Collider::SetMaterial);
}

void Collider::SetTrigger(bool trigger)
{
    isTrigger = trigger;
    // A trigger has an object of its own while other colliders may be parts of a body, so the
    // switch needs a rebuild too.
    Reshape();
}

Ref<Rigidbody> Collider::Body() const
{
    return GetComponentInParent<Rigidbody>();
}

void Collider::OnEnable()
{
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Add(*this);
    }
}

void Collider::OnDisable()
{
    // Null when there was no simulation on enabling, so nothing has to be taken out.
    if (state != nullptr)
    {
        Simulation::Current()->Remove(*this);
    }
}

void Collider::Reshape()
{
    if (state != nullptr)
    {
        state->needsShape = true;
        Simulation::Current()->Outdate(*this);
    }
}

} // namespace engine
