#include "game/boats/AirCushion.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/BoatController.h"
#include "game/boats/WaterSurface.h"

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
    const auto corner = [this](float side, float ahead) {
        Vector3 point =
            Transform().ToWorldPoint({side * size.x * 0.5f, 0.0f, ahead * size.y * 0.5f});
        point.y = HeightBelow(point);
        return point;
    };
    const Vector3 frontLeft = corner(-1.0f, 1.0f);
    const Vector3 frontRight = corner(1.0f, 1.0f);
    const Vector3 rearLeft = corner(-1.0f, -1.0f);
    const Vector3 rearRight = corner(1.0f, -1.0f);
    const Vector3 middle = (frontLeft + frontRight + rearLeft + rearRight) * 0.25f;

    constexpr float reach = 1.5f; // m: thrown higher, the craft falls
    if (Transform().Position().y - middle.y < reach)
    {
        boat->FloatOver(middle.y, Cross(frontRight - rearLeft, rearRight - frontLeft).Normalised());
    }
}

float AirCushion::HeightBelow(const Vector3& corner) const
{
    constexpr float above = 1.0f; // m: also finds ground that the corner has run into
    const std::optional<engine::RayHit> ground = engine::Physics::RayCast(
        {corner + Vector3::Up() * above, -Vector3::Up()},
        {.length = above + 3.0f, .layers = groundLayers, .triggers = false});
    return ground ? std::max(ground->point.y, water->Level()) : water->Level();
}
