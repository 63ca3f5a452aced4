#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// A box along the object's axes. One without depth is still hit by rays.
class BoxCollider final : public Collider
{
public:
    static void Describe(TypeBuilder<BoxCollider>& type);

    /// In the object's space.
    const Vector3& Centre() const { return centre; }
    void SetCentre(const Vector3& newCentre);
    const Vector3& Size() const { return size; }
    void SetSize(const Vector3& newSize);

    engine::Bounds Bounds() const override;

private:
    std::unique_ptr<btCollisionShape> CreateShape(const Vector3& scale) const override;
    Vector3 ShapeCentre() const override { return centre; }

    Vector3 centre;
    Vector3 size = Vector3::One();
};

} // namespace engine
