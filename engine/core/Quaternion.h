#pragma once

#include "engine/core/Vector.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// A rotation.
struct Quaternion
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 1.0f;

    static constexpr Quaternion Identity() { return {}; }

    /// From degrees about the three axes, applied z first, then x, then y.
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }

    static Quaternion AngleAxis(float degrees, const Vector3& axis);

    /// Looks along forward with the given up; identity when forward has no direction.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up());

    /// The shortest turn that brings one direction onto another.
    static Quaternion FromTo(const Vector3& from, const Vector3& to);

    /// Degrees about the three axes, each in [0, 360).
    Vector3 EulerAngles() const;

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }

    /// Of unit length; identity when all four numbers are zero.
    Quaternion Normalised() const;

    /// First the right-hand rotation, then the left-hand one.
    constexpr Quaternion operator*(const Quaternion& other) const
    {
        return {w * other.x + x * other.w + y * other.z - z * other.y,
                w * other.y + y * other.w + z * other.x - x * other.z,
                w * other.z + z * other.w + x * other.y - y * other.x,
                w * other.w - x * other.x - y * other.y - z * other.z};
    }

    constexpr Vector3 operator*(const Vector3& point) const
    {
        const Vector3 axis{x, y, z};
        const Vector3 twice = Cross(axis, point) * 2.0f;
        return point + twice * w + Cross(axis, twice);
    }

    constexpr bool operator==(const Quaternion& other) const;

    static void Describe(TypeBuilder<Quaternion>& type);
};

constexpr float Dot(const Quaternion& a, const Quaternion& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

/// Rotations this close count as equal.
inline constexpr float equalRotationDot = 0.999999f;

constexpr bool Quaternion::operator==(const Quaternion& other) const
{
    return Dot(*this, other) > equalRotationDot;
}

/// The angle between two rotations, degrees.
float Angle(const Quaternion& a, const Quaternion& b);

/// Normalised component-wise blend along the shorter arc; the factor is clamped to 0..1.
Quaternion Lerp(const Quaternion& from, const Quaternion& to, float factor);

/// Blend at even speed along the shorter arc; the factor is clamped to 0..1.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor);

/// Turns towards a target by at most the given number of degrees.
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees);

} // namespace engine
