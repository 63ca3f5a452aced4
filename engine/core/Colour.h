/*
 * Holds a colour as four floats, with arithmetic that works part by part, a tolerant equality and
 * linear blending. The operators never clamp, so results may leave 0..1; both blends rely on this,
 * because their difference between two colours can be negative.
 */
#pragma once

#include "engine/core/Maths.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// A colour with opacity, each part 0..1.
struct Colour
{
    float r = 1.0f;
    float g = 1.0f;
    float b = 1.0f;
    float a = 1.0f;

    static constexpr Colour White() { return {1.0f, 1.0f, 1.0f, 1.0f}; }
    static constexpr Colour Black() { return {0.0f, 0.0f, 0.0f, 1.0f}; }
    static constexpr Colour Red() { return {1.0f, 0.0f, 0.0f, 1.0f}; }
    static constexpr Colour Green() { return {0.0f, 1.0f, 0.0f, 1.0f}; }
    static constexpr Colour Yellow() { return {1.0f, 235.0f / 255.0f, 4.0f / 255.0f, 1.0f}; }
    static constexpr Colour Clear() { return {0.0f, 0.0f, 0.0f, 0.0f}; }

    constexpr Colour operator*(const Colour& other) const
    {
        return {r * other.r, g * other.g, b * other.b, a * other.a};
    }
    constexpr Colour operator*(float factor) const
    {
        return {r * factor, g * factor, b * factor, a * factor};
    }
    constexpr Colour operator+(const Colour& other) const
    {
        return {r + other.r, g + other.g, b + other.b, a + other.a};
    }
    constexpr Colour operator-(const Colour& other) const
    {
        return {r - other.r, g - other.g, b - other.b, a - other.a};
    }

    /// Colours closer than the eye could tell count as equal.
    constexpr bool operator==(const Colour& other) const
    {
        // The squared distance covers all four parts, and the limit matches a distance of about
        // 0.00001. One step of an 8-bit channel, 1/255 or about 0.0039, therefore still counts as
        // different.
        const Colour gap = *this - other;
        return gap.r * gap.r + gap.g * gap.g + gap.b * gap.b + gap.a * gap.a < 9.9999994e-11f;
    }

    static void Describe(TypeBuilder<Colour>& type);
};

constexpr Colour Lerp(const Colour& from, const Colour& to, float factor)
{
    return from + (to - from) * Clamp01(factor);
}

constexpr Colour LerpUnclamped(const Colour& from, const Colour& to, float factor)
{
    // Factors outside 0..1 extrapolate: from 0.2 to 0.6 with factor 2 gives 1.0.
    return from + (to - from) * factor;
}

} // namespace engine
