#pragma once

#include "engine/core/Quaternion.h"

namespace engine
{

/// A 4 by 4 matrix in columns, as the graphics library takes it.
struct Matrix
{
    float values[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix Pose(const Vector3& position, const Quaternion& rotation, const Vector3& scale);

    /// Projections of a left-handed space: depth runs from near (-1) to far (1).
    static Matrix Perspective(float verticalFieldOfView, float aspect, float near, float far);
    static Matrix Orthographic(float halfHeight, float aspect, float near, float far);

    float& At(int row, int column) { return values[column * 4 + row]; }
    float At(int row, int column) const { return values[column * 4 + row]; }

    Matrix operator*(const Matrix& other) const;

    /// Where a point goes, divided by depth.
    Vector3 Project(const Vector3& point) const;

    /// Where a point goes, for matrices without perspective.
    Vector3 Point(const Vector3& point) const
    {
        return {values[0] * point.x + values[4] * point.y + values[8] * point.z + values[12],
                values[1] * point.x + values[5] * point.y + values[9] * point.z + values[13],
                values[2] * point.x + values[6] * point.y + values[10] * point.z + values[14]};
    }

    /// Where a direction goes, with its length.
    Vector3 Direction(const Vector3& direction) const
    {
        return {values[0] * direction.x + values[4] * direction.y + values[8] * direction.z,
                values[1] * direction.x + values[5] * direction.y + values[9] * direction.z,
                values[2] * direction.x + values[6] * direction.y + values[10] * direction.z};
    }

    /// The inverse, or all zeros where there is none.
    Matrix Inverse() const;
};

} // namespace engine
