#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

/// Scalar helpers. All values are 32-bit floats, computed in the order given.
namespace engine
{

inline constexpr float pi = std::numbers::pi_v<float>;
inline constexpr float degreesToRadians = pi / 180.0f;
inline constexpr float radiansToDegrees = 180.0f / pi;

constexpr float Clamp01(float value)
{
    return value < 0.0f ? 0.0f : (value > 1.0f ? 1.0f : value);
}

/// A blend from one value to another; the factor is clamped to 0..1.
constexpr float Lerp(float from, float to, float factor)
{
    return from + (to - from) * Clamp01(factor);
}

constexpr float LerpUnclamped(float from, float to, float factor)
{
    return from + (to - from) * factor;
}

/// Where a value lies between two others, clamped to 0..1; 0 when they are equal.
constexpr float InverseLerp(float from, float to, float value)
{
    return from == to ? 0.0f : Clamp01((value - from) / (to - from));
}

/// The value wrapped into [0, length).
inline float Repeat(float value, float length)
{
    return std::clamp(value - std::floor(value / length) * length, 0.0f, length);
}

/// The value moving to and fro between 0 and length.
inline float PingPong(float value, float length)
{
    return length - std::abs(Repeat(value, length * 2.0f) - length);
}

/// The shortest way from one angle to another, in degrees, in (-180, 180].
inline float DeltaAngle(float from, float to)
{
    const float turned = Repeat(to - from, 360.0f);
    return turned > 180.0f ? turned - 360.0f : turned;
}

/// The value moved towards a target by at most the given step, without passing it.
inline float MoveTowards(float value, float target, float maxStep)
{
    return std::abs(target - value) <= maxStep ? target
                                               : value + std::copysign(maxStep, target - value);
}

/// Critically damped smoothing towards a target that may move.
/// @param velocity the current speed, kept by the caller between calls
/// @param smoothTime about the time that reaching the target takes, s
float SmoothDamp(float value, float target, float& velocity, float smoothTime, float deltaTime);

/// The same for an angle in degrees, taking the shorter way round.
float SmoothDampAngle(float value, float target, float& velocity, float smoothTime,
                      float deltaTime);

} // namespace engine
