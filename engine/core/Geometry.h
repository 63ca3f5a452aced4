#pragma once

#include "engine/core/Matrix.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// A line from a point on; the direction has unit length.
struct Ray
{
    Vector3 origin;
    Vector3 direction = Vector3::Forward();

    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

/// An axis-aligned box. The "empty" box has centre and size zero.
struct Bounds
{
    Vector3 centre;
    Vector3 size;

    static Bounds FromMinMax(const Vector3& min, const Vector3& max)
    {
        return {(min + max) * 0.5f, max - min};
    }

    constexpr Vector3 Extents() const { return size * 0.5f; }
    constexpr Vector3 Min() const { return centre - Extents(); }
    constexpr Vector3 Max() const { return centre + Extents(); }
    constexpr bool IsEmpty() const { return centre == Vector3() && size == Vector3(); }

    /// Grows the box until it holds a point, or another box.
    void Encapsulate(const Vector3& point);
    void Encapsulate(const Bounds& other);

    /// Touching counts.
    bool Contains(const Vector3& point) const;
    bool Intersects(const Bounds& other) const;

    /// The axis-aligned box around this one once it has been moved by a matrix.
    Bounds Moved(const Matrix& matrix) const;

    constexpr bool operator==(const Bounds&) const = default;

    static void Describe(TypeBuilder<Bounds>& type);
};

/// A rectangle, by its lowest corner and its size.
struct Rect
{
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    constexpr bool Contains(const Vector2& point) const
    {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }

    constexpr bool operator==(const Rect&) const = default;

    static void Describe(TypeBuilder<Rect>& type);
};

} // namespace engine
