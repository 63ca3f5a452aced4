/*
 * Rights a vehicle by casting a ray down for the ground, taking the ground's normal as the new up
 * direction, and then setting the pose and clearing all motion.
 */
#include "game/vehicles/StandUp.h"

#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <optional>

using engine::Vector3;

void StandUp(engine::Rigidbody& body)
{
    constexpr float above = 1.0f;          // m
    // The height of a unit normal is the cosine of the slope, so ground counts up to just under 60
    // degrees.
    constexpr float steepestGround = 0.5f; // height of its normal
    engine::LayerMask others = engine::LayerMask::All();
    // Leaves out the vehicle's own layer, else the ray, which starts above its centre of mass,
    // could hit the vehicle itself.
    others.bits &= ~(1u << body.Object().Layer());
    const engine::Ray down{body.WorldCentreOfMass() + Vector3::Up() * above, -Vector3::Up()};
    const std::optional<engine::RayHit> ground =
        engine::Physics::RayCast(down, {.length = 5.0f, .layers = others, .triggers = false});
    const bool isDrivable = ground && ground->normal.y > steepestGround;
    const Vector3 up = isDrivable ? ground->normal : Vector3::Up();

    engine::Transform& vehicle = body.Transform();
    const Vector3 ahead = ProjectOnPlane(vehicle.Forward(), Vector3::Up());
    // A vehicle pointing straight up or down has no heading along the ground, so a fixed one is
    // used.
    const Vector3 level = ahead.Length() > 0.0f ? ahead : Vector3::Forward();
    vehicle.SetPose(isDrivable ? ground->point : vehicle.Position(),
                    engine::Quaternion::LookRotation(ProjectOnPlane(level, up), up));
    body.SetVelocity({});
    body.SetAngularVelocity({});
}
