#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// The axis that a capsule lies along.
enum class CapsuleAxis : unsigned char
{
    X,
    Y,
    Z
};
void Describe(TypeBuilder<CapsuleAxis>& type);

/// A cylinder with round ends.
class CapsuleCollider final : public Collider
{
public:
    static void Describe(TypeBuilder<CapsuleCollider>& type);

    /// In the object's space.
    const Vector3& Centre() const { return centre; }
    void SetCentre(const Vector3& newCentre);
    float Radius() const { return radius; }
    void SetRadius(float newRadius);

    /// From end to end, the round ends included.
    float Height() const { return height; }
    void SetHeight(float newHeight);
    CapsuleAxis Axis() const { return axis; }
    void SetAxis(CapsuleAxis newAxis);

    engine::Bounds Bounds() const override;

private:
    /// Radius and half the length between the centres of the round ends, at a scale.
    struct Measures
    {
        float radius;
        float halfLength;
    };
    Measures Measure(const Vector3& scale) const;

    std::unique_ptr<btCollisionShape> CreateShape(const Vector3& scale) const override;
    Vector3 ShapeCentre() const override { return centre; }
    Quaternion ShapeRotation() const override;

    Vector3 centre;
    float radius = 0.5f;
    float height = 2.0f;
    CapsuleAxis axis = CapsuleAxis::Y;
};

} // namespace engine
