#include "engine/render/Frustum.h"

namespace engine
{

Frustum::Frustum(const Matrix& projection)
{
    // A point is inside while each of x, y and z lies between -w and w.
    for (int side = 0; side < 6; ++side)
    {
        const int row = side / 2;
        const float sign = side % 2 == 0 ? 1.0f : -1.0f;
        const auto part = [&](int column) {
            return projection.At(3, column) + sign * projection.At(row, column);
        };
        planes[static_cast<std::size_t>(side)] = {{part(0), part(1), part(2)}, part(3)};
    }
}

bool Frustum::Sees(const Bounds& bounds) const
{
    const Vector3 extents = bounds.Extents();
    for (const Plane& plane : planes)
    {
        // The corner that lies deepest inside decides.
        const float reach = std::abs(plane.normal.x) * extents.x +
                            std::abs(plane.normal.y) * extents.y +
                            std::abs(plane.normal.z) * extents.z;
        if (Dot(plane.normal, bounds.centre) + plane.offset + reach < 0.0f)
        {
            return false;
        }
    }
    return true;
}

} // namespace engine
