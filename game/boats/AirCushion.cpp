#include "game/boats/AirCushion.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/BoatController.h"
#include "game/boats/WaterSurface.h"
#include "game/controls/PlayerInput.h"

#include <algorithm>

using engine::Vector3;

void AirCushion::Describe(engine::TypeBuilder<AirCushion>& type)
{
    type.Order(-10) // before the boat measures how it lies
        .Needs<BoatController>()
        .Field("size", &AirCushion::size)
        .Field("groundLayers", &AirCushion::groundLayers);
}

void AirCushion::OnFirstFrame()
{
    boat = GetComponent<BoatController>();
    water = engine::Find<WaterSurface>();
}

void AirCushion::OnPhysicsStep()
{
    if (water == nullptr)
    {
        return;
    }
    constexpr float foresight = 0.2f; // s: what rises pushes before the craft is on it
    const Vector3 velocity = GetComponent<engine::Rigidbody>()->Velocity();
    const Vector3 soon = Vector3{velocity.x, 0.0f, velocity.z} * foresight;
    const auto corner = [&](float side, float ahead) {
        Vector3 point =
            Transform().ToWorldPoint({side * size.x * 0.5f, 0.0f, ahead * size.y * 0.5f});
        point.y = std::max(HeightBelow(point), HeightBelow(point + soon));
        return point;
    };
    const Vector3 frontLeft = corner(-1.0f, 1.0f);
    const Vector3 frontRight = corner(1.0f, 1.0f);
    const Vector3 rearLeft = corner(-1.0f, -1.0f);
    const Vector3 rearRight = corner(1.0f, -1.0f);
    const float ends = (frontLeft.y + frontRight.y + rearLeft.y + rearRight.y) * 0.25f;
    const float level = std::max(ends, corner(0.0f, 0.0f).y); // also on top of a crest

    constexpr float reach = 1.5f; // m: thrown higher, the craft falls
    if (Transform().Position().y - level >= reach)
    {
        return;
    }
    const Vector3 up = Cross(frontRight - rearLeft, rearRight - frontLeft).Normalised();
    boat->FloatOver(level, up);
    Push(up);
}

void AirCushion::Push(const Vector3& up) const
{
    engine::Rigidbody& body = *GetComponent<engine::Rigidbody>();
    const Vector3 velocity = body.Velocity();

    // The air can't get away as quickly as the craft comes down.
    constexpr float hardness = 12.0f; // 1/s
    const float sinking = std::max(-Dot(velocity, up), 0.0f);
    body.AddForce(up * (sinking * hardness * body.Mass()));

    // Who brakes lets air out: the skirt drags, and the craft no longer slides aside.
    constexpr float drag = 1.5f; // 1/s
    const Vector3 right = Transform().Right();
    const float brakes = PlayerInput::Instance().Brakes();
    body.AddForce(right * (-Dot(velocity, right) * drag * brakes * body.Mass()));

    // Under the lower end there is more pressure, so the craft lies as the land does.
    constexpr float righting = 90.0f; // 1/s²
    constexpr float damping = 14.0f;  // 1/s
    const float inertia = body.Mass() * size.y * size.y / 12.0f;
    const Vector3 spin = body.AngularVelocity();
    body.AddTorque(
        (Cross(Transform().Up(), up) * righting - (spin - up * Dot(spin, up)) * damping) * inertia);
}

float AirCushion::HeightBelow(const Vector3& corner) const
{
    constexpr float above = 1.0f; // m: also finds ground that the corner has run into
    const std::optional<engine::RayHit> ground = engine::Physics::RayCast(
        {corner + Vector3::Up() * above, -Vector3::Up()},
        {.length = above + 3.0f, .layers = groundLayers, .triggers = false});
    return ground ? std::max(ground->point.y, water->Level()) : water->Level();
}
