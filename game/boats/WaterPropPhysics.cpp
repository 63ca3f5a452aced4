/*
 * Runs the inherited floating steps on an object's own rigid body, in a fixed order at each
 * physics step.
 */
#include "game/boats/WaterPropPhysics.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"

void WaterPropPhysics::Describe(engine::TypeBuilder<WaterPropPhysics>& type)
{
    type.Base<FloatingBody>();
}

void WaterPropPhysics::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
    FindWater();
}

void WaterPropPhysics::OnPhysicsStep()
{
    // Without water or a rigid body the object is left to ordinary physics.
    if (waterSurface == nullptr || body == nullptr)
    {
        return;
    }
    Submerge();
    DampDive();
    Lift();
    HoldBack();
}
