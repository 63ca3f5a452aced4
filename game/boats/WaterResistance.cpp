/*
 * Brakes a vehicle's horizontal motion in each physics step according to how deep it stands in the
 * water. Body and water are looked up once, on the first frame.
 */
#include "game/boats/WaterResistance.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/WaterSurface.h"

using engine::Vector3;

void WaterResistance::Describe(engine::TypeBuilder<WaterResistance>& type)
{
    type.Needs<engine::Rigidbody>();
}

void WaterResistance::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
    water = engine::Find<WaterSurface>();
}

void WaterResistance::OnPhysicsStep()
{
    constexpr float sills = 0.35f;   // m above the ground
    constexpr float height = 1.2f;   // m from there to the roof
    constexpr float strength = 0.5f; // by depth and the square of the speed, 1/m²
    if (water == nullptr)
    {
        return;
    }
    // Clamping at zero keeps the force from pushing a dry vehicle forward, and beyond the roof
    // more depth adds nothing. With the water at 1 m and the vehicle at 0 m the depth is 0.65 m.
    const float depth = std::clamp(water->Level() - Transform().Position().y - sills, 0.0f, height);
    // Vertical speed is left out, so sinking and bobbing are not slowed here.
    const Vector3 way = ProjectOnPlane(body->Velocity(), Vector3::Up());
    // Multiplying the velocity by its own length gives the square of the speed. At 10 m/s and 0.65
    // m depth that is 32.5 m/s² backwards, whatever the vehicle's mass.
    body->AddForce(way * (-strength * depth * way.Length()), engine::ForceMode::Acceleration);
}
