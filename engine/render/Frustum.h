#pragma once

#include "engine/core/Geometry.h"

#include <array>

namespace engine
{

/// The part of space that a camera sees, or that a light's shadow covers.
class Frustum
{
public:
    /// @param projection takes world points to where they are seen
    explicit Frustum(const Matrix& projection);

    /// Whether any of a box may be inside. A box outside can pass near the corners, never the other
    /// way round.
    bool Sees(const Bounds& bounds) const;

private:
    struct Plane
    {
        Vector3 normal; ///< towards the inside
        float offset = 0.0f;
    };

    std::array<Plane, 6> planes;
};

} // namespace engine
