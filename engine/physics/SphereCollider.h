#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// A sphere; on a stretched object the largest stretch counts.
class SphereCollider final : public Collider
{
public:
    static void Describe(TypeBuilder<SphereCollider>& type);

    /// In the object's space.
    const Vector3& Centre() const { return centre; }
    void SetCentre(const Vector3& newCentre);
    float Radius() const { return radius; }
    void SetRadius(float newRadius);

    engine::Bounds Bounds() const override;

private:
    std::unique_ptr<btCollisionShape> CreateShape(const Vector3& scale) const override;
    Vector3 ShapeCentre() const override { return centre; }

    Vector3 centre;
    float radius = 0.5f;
};

} // namespace engine
