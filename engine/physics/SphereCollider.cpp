#include "engine/physics/SphereCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/scene/Transform.h"

namespace engine
{

namespace
{

float ScaledRadius(float radius, const Vector3& scale)
{
    return std::abs(radius) * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

} // namespace

void SphereCollider::Describe(TypeBuilder<SphereCollider>& type)
{
    type.Base<Collider>()
        .Property("centre", &SphereCollider::Centre, &SphereCollider::SetCentre)
        .Property("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void SphereCollider::SetCentre(const Vector3& newCentre)
{
    centre = newCentre;
    Reshape();
}

void SphereCollider::SetRadius(float newRadius)
{
    radius = newRadius;
    Reshape();
}

Bounds SphereCollider::Bounds() const
{
    const float diameter = 2.0f * ScaledRadius(radius, Transform().LossyScale());
    return {Transform().ToWorldPoint(centre), Vector3::One() * diameter};
}

std::unique_ptr<btCollisionShape> SphereCollider::CreateShape(const Vector3& scale) const
{
    const float scaled = ScaledRadius(radius, scale);
    return scaled > 0.0f ? std::make_unique<btSphereShape>(scaled) : nullptr;
}

} // namespace engine
