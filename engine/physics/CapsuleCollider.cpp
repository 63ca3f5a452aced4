/*
 * Turns a centre, radius, height and axis into a Bullet capsule and a box in the world. Measure
 * does the scaling for both, so that the two agree, and ShapeRotation turns the upright capsule
 * onto the chosen axis.
 */
#include "engine/physics/CapsuleCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/scene/Transform.h"

namespace engine
{

void Describe(TypeBuilder<CapsuleAxis>& type)
{
    type.Value("X", CapsuleAxis::X).Value("Y", CapsuleAxis::Y).Value("Z", CapsuleAxis::Z);
}

void CapsuleCollider::Describe(TypeBuilder<CapsuleCollider>& type)
{
    type.Base<Collider>()
        .Property("centre", &CapsuleCollider::Centre, &CapsuleCollider::SetCentre)
        .Property("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius)
        .Property("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight)
        .Property("axis", &CapsuleCollider::Axis, &CapsuleCollider::SetAxis);
}

void CapsuleCollider::SetCentre(const Vector3& newCentre)
{
    centre = newCentre;
    Reshape();
}

void CapsuleCollider::SetRadius(float newRadius)
{
    radius = newRadius;
    Reshape();
}

void CapsuleCollider::SetHeight(float newHeight)
{
    height = newHeight;
    Reshape();
}

void CapsuleCollider::SetAxis(CapsuleAxis newAxis)
{
    axis = newAxis;
    Reshape();
}

CapsuleCollider::Measures CapsuleCollider::Measure(const Vector3& scale) const
{
    const float stretch[] = {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)};
    const int along = static_cast<int>(axis);
    // A capsule stays round, so the larger of the two scales across the axis counts for the
    // radius. The remainder picks the other two axes: for Y (1) they are 2 and 0.
    const float across = std::max(stretch[(along + 1) % 3], stretch[(along + 2) % 3]);
    const float scaled = std::abs(radius) * across;
    // Radius 0.5 and height 2 along Y at scale (1, 3, 2) give radius 1 and half length 2 * 3 / 2 -
    // 1 = 2. A height below twice the radius would go negative; it ends at 0, which leaves a
    // sphere.
    return {scaled, std::max(std::abs(height) * stretch[along] / 2.0f - scaled, 0.0f)};
}

Quaternion CapsuleCollider::ShapeRotation() const
{
    // Bullet's btCapsuleShape lies along y, so only X and Z need a turn.
    switch (axis)
    {
    case CapsuleAxis::X:
        return Quaternion::FromTo(Vector3::Up(), Vector3::Right());
    case CapsuleAxis::Z:
        return Quaternion::FromTo(Vector3::Up(), Vector3::Forward());
    case CapsuleAxis::Y:
        break;
    }
    return {};
}

Bounds CapsuleCollider::Bounds() const
{
    const Measures measures = Measure(Transform().LossyScale());
    const Vector3 middle = Transform().ToWorldPoint(centre);
    const Vector3 way =
        Transform().Rotation() * (ShapeRotation() * Vector3::Up()) * measures.halfLength;
    // Each round end fits in a cube as wide as its diameter, and the box around both cubes holds
    // the cylinder between them too.
    const Vector3 ends = Vector3::One() * (2.0f * measures.radius);
    engine::Bounds bounds{middle + way, ends};
    bounds.Encapsulate(engine::Bounds{middle - way, ends});
    return bounds;
}

std::unique_ptr<btCollisionShape> CapsuleCollider::CreateShape(const Vector3& scale) const
{
    const Measures measures = Measure(scale);
    if (measures.radius == 0.0f)
    {
        return nullptr;
    }
    // Bullet wants the whole length between the centres of the round ends, without the ends
    // themselves.
    return std::make_unique<btCapsuleShape>(measures.radius, 2.0f * measures.halfLength);
}

} // namespace engine
