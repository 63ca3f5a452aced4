#pragma once

#include "engine/core/Vector.h"

#include <cstddef>
#include <vector>

/// To the right of a direction on the map.
inline engine::Vector2 RightOf(const engine::Vector2& direction)
{
    return {direction.y, -direction.x};
}

inline engine::Vector2 OnMap(const engine::Vector3& place)
{
    return {place.x, place.z};
}

inline engine::Vector3 Level(const engine::Vector2& direction)
{
    return {direction.x, 0.0f, direction.y};
}

/// The compass direction in degrees: north 0, east 90.
float Heading(const engine::Vector2& direction);

/// A way through several points. Lengths are measured on the map, without slopes.
class Line
{
public:
    Line() = default;
    explicit Line(std::vector<engine::Vector3> newPoints) : points(std::move(newPoints)) {}

    /// A smooth line through points; two are joined by a straight one. It has a point every few
    /// metres.
    static Line Through(const std::vector<engine::Vector3>& points);

    const std::vector<engine::Vector3>& Points() const { return points; }
    std::vector<engine::Vector3>& Points() { return points; }
    const engine::Vector3& Start() const { return points.front(); }
    const engine::Vector3& End() const { return points.back(); }

    float Length() const;
    engine::Vector3 At(float way) const;
    engine::Vector2 DirectionAt(float way) const;

    Line Between(float from, float to) const;
    Line Reversed() const;

    /// Without points that change nothing.
    Line Simplified() const;

    /// How far to the right each point moves for a line beside this one: longer in a bend.
    std::vector<engine::Vector3> Sideways() const;

    /// A line beside this one, on its right.
    Line Beside(float distance) const;

    struct Nearest
    {
        float distance = 0.0f;
        float way = 0.0f;
    };
    Nearest NearestTo(const engine::Vector2& place) const;

private:
    std::vector<engine::Vector3> points;
};
