/*
 * Pushes a vehicle back towards upright while at least one wheel is off the ground. Each physics
 * step turns the lean into a torque about the body's own axes and hands it to the Rigidbody as an
 * acceleration, so mass plays no part.
 */
#include "game/vehicles/AirAlignUp.h"

#include "engine/carphysics/CarDynamics.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeDynamics.h"

engine::Vector3 UprightTorque(const engine::Transform& body)
{
    // Up is at right angles to Forward and Right, so the two products come down to Forward.y and
    // -Right.y: a level body gets no torque.
    const engine::Vector3 lean = body.Up() - engine::Vector3::Up();
    return {-Dot(lean, body.Forward()), 0.0f, Dot(lean, body.Right())};
}

template <class Dynamics>
void AirAlignUp<Dynamics>::OnFirstFrame()
{
    dynamics = GetComponent<Dynamics>();
    rb = GetComponent<engine::Rigidbody>();
}

template <class Dynamics>
void AirAlignUp<Dynamics>::OnPhysicsStep()
{
    if (!dynamics->AllWheelsOnGround())
    {
        rb->AddRelativeTorque(UprightTorque(Transform()) * (engine::Time::StepLength() * strength),
                              engine::ForceMode::Acceleration);
    }
}

// The template's bodies are in this file, so both kinds have to be instantiated here to link.
template class AirAlignUp<carphysics::CarDynamics>;
template class AirAlignUp<BikeDynamics>;

void CarAirAlignUp::Describe(engine::TypeBuilder<CarAirAlignUp>& type)
{
    type.Field("strength", &CarAirAlignUp::strength);
}

void BikeAirAlignUp::Describe(engine::TypeBuilder<BikeAirAlignUp>& type)
{
    type.Field("strength", &BikeAirAlignUp::strength);
}
