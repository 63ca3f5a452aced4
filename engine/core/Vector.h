/*
 * Small value types of two to four floats for points and directions, with arithmetic defined
 * inline and usable at compile time except where a root is taken. The two- and three-part vectors
 * compare with a tolerance, by the squared length of their difference, while the four-part one
 * compares exactly. Length builds on the squared length, and normalising and distance build on
 * length, so a change to one of them runs through the rest.
 */
#pragma once

#include "engine/core/Maths.h"

namespace engine
{

// Declared only, so that the vectors can name it in `Describe` without its header.
template <class T>
class TypeBuilder;

/// Points closer than the root of this count as equal.
inline constexpr float equalSquaredDistance = 9.9999994e-11f;

/// Vectors shorter than this have no direction.
inline constexpr float shortestNormalisable = 1e-5f;

struct Vector2
{
    // The defaults make `Vector2()` the zero vector, on which `Normalised` relies.
    float x = 0.0f;
    float y = 0.0f;

    constexpr Vector2 operator+(const Vector2& other) const { return {x + other.x, y + other.y}; }
    constexpr Vector2 operator-(const Vector2& other) const { return {x - other.x, y - other.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
    // A zero divisor gives infinite or not-a-number parts, so `Normalised` tests the length before
    // it divides.
    constexpr Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    // The sum is complete before it is assigned, so `v += v` works too.
    constexpr Vector2& operator+=(const Vector2& other) { return *this = *this + other; }
    constexpr Vector2& operator-=(const Vector2& other) { return *this = *this - other; }
    constexpr Vector2& operator*=(float factor) { return *this = *this * factor; }

    // Takes no root, which keeps it constexpr and makes it the cheaper way to compare lengths.
    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalised() const
    {
        const float length = Length();
        // (3, 4) has length 5 and becomes (0.6, 0.8); a length of 0.00001 or less gives the zero
        // vector.
        return length > shortestNormalisable ? *this / length : Vector2();
    }

    // Not transitive: a may equal b and b equal c while a differs from c, so it does not suit keys
    // of a sorted or hashed container. A vector with a not-a-number part is not even equal to
    // itself.
    constexpr bool operator==(const Vector2& other) const
    {
        return (*this - other).SquaredLength() < equalSquaredDistance;
    }

    static void Describe(TypeBuilder<Vector2>& type);
};

/// A point or direction: x right, y up, z forward, metres.
struct Vector3
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;

    // Functions and not constants, because a class is still incomplete inside its own body and
    // cannot hold a constexpr member of its own type.
    static constexpr Vector3 Zero() { return {0.0f, 0.0f, 0.0f}; }
    static constexpr Vector3 One() { return {1.0f, 1.0f, 1.0f}; }
    static constexpr Vector3 Right() { return {1.0f, 0.0f, 0.0f}; }
    static constexpr Vector3 Up() { return {0.0f, 1.0f, 0.0f}; }
    static constexpr Vector3 Forward() { return {0.0f, 0.0f, 1.0f}; }

    constexpr Vector3 operator+(const Vector3& other) const
    {
        return {x + other.x, y + other.y, z + other.z};
    }
    constexpr Vector3 operator-(const Vector3& other) const
    {
        return {x - other.x, y - other.y, z - other.z};
    }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vector3 operator/(float divisor) const
    {
        return {x / divisor, y / divisor, z / divisor};
    }
    constexpr Vector3& operator+=(const Vector3& other) { return *this = *this + other; }
    constexpr Vector3& operator-=(const Vector3& other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float factor) { return *this = *this * factor; }
    constexpr Vector3& operator/=(float divisor) { return *this = *this / divisor; }

    /// Component by component.
    constexpr Vector3 Scaled(const Vector3& factors) const
    {
        return {x * factors.x, y * factors.y, z * factors.z};
    }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }

    /// The direction, or zero where the vector is too short to have one.
    Vector3 Normalised() const
    {
        const float length = Length();
        return length > shortestNormalisable ? *this / length : Vector3();
    }

    constexpr bool operator==(const Vector3& other) const
    {
        // The limit is on the whole distance, not on each part: a difference of 0.000007 in x
        // alone counts as equal, but the same in x, y and z gives 1.47e-10 and does not.
        return (*this - other).SquaredLength() < equalSquaredDistance;
    }

    static void Describe(TypeBuilder<Vector3>& type);
};

struct Vector4
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 0.0f;

    // Exact, part by part: the smallest rounding difference makes two of these unequal.
    constexpr bool operator==(const Vector4&) const = default;

    static void Describe(TypeBuilder<Vector4>& type);
};

// Lets the factor stand on the left as well; the member operator does the work.
constexpr Vector2 operator*(float factor, const Vector2& vector)
{
    return vector * factor;
}
constexpr Vector3 operator*(float factor, const Vector3& vector)
{
    return vector * factor;
}

constexpr float Dot(const Vector2& a, const Vector2& b)
{
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(const Vector3& a, const Vector3& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

// The order matters: swapping the arguments flips the sign. `Right()` crossed with `Up()` gives
// `Forward()`, and parallel vectors give zero.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline float Distance(const Vector2& a, const Vector2& b)
{
    return (a - b).Length();
}
inline float Distance(const Vector3& a, const Vector3& b)
{
    return (a - b).Length();
}

/// The angle between two directions, degrees, 0..180; 0 when one of them has no direction.
float Angle(const Vector3& a, const Vector3& b);

/// The part of a vector that lies along an axis, and the part that lies in the plane across it.
Vector3 Project(const Vector3& vector, const Vector3& axis);
Vector3 ProjectOnPlane(const Vector3& vector, const Vector3& normal);

constexpr Vector2 Lerp(const Vector2& from, const Vector2& to, float factor)
{
    return from + (to - from) * Clamp01(factor);
}
// At factor 1 this is `from + (to - from)`, which rounding may leave a hair away from `to`.
constexpr Vector3 Lerp(const Vector3& from, const Vector3& to, float factor)
{
    return from + (to - from) * Clamp01(factor);
}
// A factor outside 0..1 goes on along the line past either end: from x = 2 to x = 6, 1.5 gives 8
// and -0.5 gives 0.
constexpr Vector3 LerpUnclamped(const Vector3& from, const Vector3& to, float factor)
{
    return from + (to - from) * factor;
}

Vector3 MoveTowards(const Vector3& value, const Vector3& target, float maxStep);
Vector3 SmoothDamp(const Vector3& value, const Vector3& target, Vector3& velocity, float smoothTime,
                   float deltaTime);

} // namespace engine
