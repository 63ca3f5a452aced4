/*
 * Turns a centre and a size in the object's space into a box in the world and a Bullet shape. The
 * setters store first and then call Reshape, which marks the shape to be made again.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/scene/Transform.h"

namespace engine
{

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type)
{
    type.Base<Collider>()
        .Property("centre", &BoxCollider::Centre, &BoxCollider::SetCentre)
        .Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void BoxCollider::SetCentre(const Vector3& newCentre)
{
    centre = newCentre;
    Reshape();
}

void BoxCollider::SetSize(const Vector3& newSize)
{
    size = newSize;
    Reshape();
}

Bounds BoxCollider::Bounds() const
{
    return engine::Bounds{centre, size}.Moved(Transform().LocalToWorld());
}

std::unique_ptr<btCollisionShape> BoxCollider::CreateShape(const Vector3& scale) const
{
    // Bullet takes half extents, which must not be negative: size (2, 0, 4) at scale (1, 1, -1)
    // gives (1, 0, 2), one flat side, so a shape is made. The centre is left out here and comes
    // from ShapeCentre.
    const btVector3 half = ToBullet(size.Scaled(scale) / 2.0f).absolute();
    // A flat box is still a thing to touch; a line or a point is not.
    const int flatSides = (half.x() == 0.0f) + (half.y() == 0.0f) + (half.z() == 0.0f);
    return flatSides > 1 ? nullptr : std::make_unique<btBoxShape>(half);
}

} // namespace engine
