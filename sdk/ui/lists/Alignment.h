#pragma once

#include "engine/core/Vector.h"

#include <cstdint>

/// The way in which a list, a bar or a slider lies.
enum class Alignment : std::int32_t
{
    Horizontal = 0,
    Vertical = 1
};
void Describe(engine::TypeBuilder<Alignment>& type);

/// Where the next element of a list stands: towards larger or smaller coordinates, from the left or
/// the top.
enum class Direction : std::int32_t
{
    Decreasing = -1,
    Increasing = 1
};
void Describe(engine::TypeBuilder<Direction>& type);

/// The coordinate that counts along it: x or y.
inline float Along(const engine::Vector2& vector, Alignment alignment)
{
    return alignment == Alignment::Horizontal ? vector.x : vector.y;
}

inline float Along(const engine::Vector3& vector, Alignment alignment)
{
    return alignment == Alignment::Horizontal ? vector.x : vector.y;
}

inline void SetAlong(engine::Vector3& vector, Alignment alignment, float value)
{
    (alignment == Alignment::Horizontal ? vector.x : vector.y) = value;
}

// Their names in the SDK.
using AlignmentPMGUI = Alignment;
using DirectionPMGUI = Direction;
