#pragma once

#include "engine/core/Geometry.h"

#include <optional>

class btCollisionShape;

namespace engine
{

/// Where a shape was hit, in its own space.
struct ShapeHit
{
    float distance = 0.0f;
    Vector3 point;
    Vector3 normal;
};

/// The first place where a ray enters a shape that it starts outside of.
std::optional<ShapeHit> CastRay(const btCollisionShape& shape, const Ray& ray, float length);

/// The first touch of a moving sphere; the distance is the way of its centre. A shape that it
/// overlaps at its start is hit at distance 0, where it is nearest to the centre.
std::optional<ShapeHit> CastSphere(const btCollisionShape& shape, const Ray& ray, float radius,
                                   float length);

} // namespace engine
