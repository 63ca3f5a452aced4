/*
 * Keeps a way as a row of points in space and answers questions by the distance walked from its
 * start. Such distances are measured on the map, without height, so a value from Length or
 * NearestTo can go straight into At, DirectionAt or Between. Methods that cut, shift, reverse or
 * thin a line return a new one and leave this one as it was.
 */
#include "tools/build_places/Line.h"

#include "engine/core/Maths.h"

#include <algorithm>
#include <cmath>
#include <limits>

using namespace engine;

// x comes first in atan2, so 0 is along the map's y and angles grow towards x: (1, 0) is 90, and
// (-1, 0) gives -90, returned as 270.
float Heading(const Vector2& direction)
{
    const float degrees = std::atan2(direction.x, direction.y) * 180.0f / pi;
    return degrees < 0.0f ? degrees + 360.0f : degrees;
}

Line Line::Through(const std::vector<Vector3>& points)
{
    constexpr float step = 4.0f; // m
    const auto at = [&points](std::ptrdiff_t index) {
        const auto last = static_cast<std::ptrdiff_t>(points.size()) - 1;
        // Beyond the ends the line goes straight on.
        if (index < 0)
        {
            return points[0] * 2.0f - points[1];
        }
        return index > last ? points.back() * 2.0f - points[points.size() - 2]
                            : points[static_cast<std::size_t>(index)];
    };

    Line line;
    for (std::size_t index = 0; index + 1 < points.size(); ++index)
    {
        const auto place = static_cast<std::ptrdiff_t>(index);
        const Vector3& from = points[index];
        const Vector3& to = points[index + 1];
        const float length = Distance(OnMap(from), OnMap(to));

        // The direction at a point is that between its neighbours; how strongly it pulls follows
        // the length of the piece, so that points at uneven distances make no loops.
        const auto pull = [&](std::ptrdiff_t around) {
            // On a straight row at 0, 10 and 40 m, the pull at the middle point is 40 * 30 / 40 =
            // 30 for the longer piece and 10 for the shorter one: each time the length of the
            // piece.
            const Vector3 before = at(around - 1);
            const Vector3 after = at(around + 1);
            const float way = Distance(OnMap(before), OnMap(at(around))) +
                              Distance(OnMap(at(around)), OnMap(after));
            return (after - before) * (length / std::max(way, 0.01f));
        };
        const Vector3 leaving = pull(place);
        const Vector3 arriving = pull(place + 1);
        // A piece of 10 m gets 3 steps. Its end is left to the next piece, or to the last line of
        // the method, so that no joint comes twice.
        const int steps = std::max(1, static_cast<int>(std::ceil(length / step)));
        for (int count = 0; count < steps; ++count)
        {
            const float t = static_cast<float>(count) / static_cast<float>(steps);
            const float t2 = t * t;
            const float t3 = t2 * t;
            // A cubic Hermite curve: at t = 0 only the weight of from is left, so the line passes
            // through every given point.
            line.points.push_back(from * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) +
                                  to * (3 * t2 - 2 * t3) + arriving * (t3 - t2));
        }
    }
    line.points.push_back(points.back());
    return line;
}

float Line::Length() const
{
    float length = 0.0f;
    for (std::size_t index = 1; index < points.size(); ++index)
    {
        length += Distance(OnMap(points[index - 1]), OnMap(points[index]));
    }
    return length;
}

Vector3 Line::At(float way) const
{
    for (std::size_t index = 1; index < points.size(); ++index)
    {
        const float length = Distance(OnMap(points[index - 1]), OnMap(points[index]));
        // Pieces without length are passed over, as they would divide by zero. With pieces of 10
        // and 5 m, a way of 12 is 2 / 5 along the second; beyond the end it is the last point.
        if (way <= length && length > 0.0f)
        {
            return Lerp(points[index - 1], points[index], way / length);
        }
        way -= length;
    }
    return points.back();
}

Vector2 Line::DirectionAt(float way) const
{
    for (std::size_t index = 1; index < points.size(); ++index)
    {
        const Vector2 piece = OnMap(points[index] - points[index - 1]);
        // At a joint the earlier piece counts, and beyond the end the last one.
        if (way <= piece.Length() || index + 1 == points.size())
        {
            return piece / std::max(piece.Length(), 1e-5f);
        }
        way -= piece.Length();
    }
    return {0.0f, 1.0f};
}

Line Line::Between(float from, float to) const
{
    constexpr float least = 0.05f; // m between points
    Line piece({At(from)});
    float way = 0.0f;
    for (std::size_t index = 1; index + 1 < points.size(); ++index)
    {
        way += Distance(OnMap(points[index - 1]), OnMap(points[index]));
        // Points almost at a cut are dropped: they would leave tiny pieces whose direction means
        // little, and Beside relies on directions.
        if (way > from + least && way < to - least)
        {
            piece.points.push_back(points[index]);
        }
    }
    piece.points.push_back(At(to));
    return piece;
}

Line Line::Reversed() const
{
    return Line({points.rbegin(), points.rend()});
}

Line Line::Simplified() const
{
    constexpr float tolerance = 0.01f; // m
    Line simple({points.front()});
    std::size_t last = 0;
    for (std::size_t next = 2; next < points.size(); ++next)
    {
        const Vector3 way = points[next] - points[last];
        // All points since the last kept one are measured again, since each new end moves the
        // straight line between. When one is off by more than the tolerance, the point before this
        // end is kept, the last for which all were near enough.
        for (std::size_t between = last + 1; between < next; ++between)
        {
            const Vector3 offset = points[between] - points[last];
            const float share = Dot(offset, way) / std::max(way.SquaredLength(), 1e-6f);
            if ((offset - way * share).Length() > tolerance)
            {
                last = next - 1;
                simple.points.push_back(points[last]);
                break;
            }
        }
    }
    simple.points.push_back(points.back());
    return simple;
}

std::vector<Vector3> Line::Sideways() const
{
    std::vector<Vector3> sideways;
    const auto direction = [this](std::size_t index) {
        return OnMap(points[index + 1] - points[index]).Normalised();
    };
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        const Vector2 before = direction(index > 0 ? index - 1 : 0);
        const Vector2 after = direction(std::min(index, points.size() - 2));
        const Vector2 mean = (before + after).Normalised();
        constexpr float sharpest = 0.3f;
        // Longer at a bend, so that both pieces move by the full distance: at a right angle the
        // dot product is 0.71 and the factor 1.41. The limit stops sharp bends from throwing the
        // point more than 3.3 times as far.
        sideways.push_back(Level(RightOf(mean)) / std::max(Dot(mean, after), sharpest));
    }
    return sideways;
}

// To the right for a positive distance, to the left for a negative one. The points keep their
// number, but bends change the length, so a way along this line is another place on the new one.
Line Line::Beside(float distance) const
{
    const std::vector<Vector3> sideways = Sideways();
    Line line = *this;
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        line.points[index] += sideways[index] * distance;
    }
    return line;
}

Line::Nearest Line::NearestTo(const Vector2& place) const
{
    Nearest nearest{std::numeric_limits<float>::max(), 0.0f};
    float way = 0.0f;
    for (std::size_t index = 1; index < points.size(); ++index)
    {
        const Vector2 from = OnMap(points[index - 1]);
        const Vector2 piece = OnMap(points[index]) - from;
        const float length = std::max(piece.Length(), 1e-5f);
        // The clamp keeps the foot on the piece. For a piece from (0, 0) to (10, 0) and a place at
        // (4, 3), along is 4 and the distance 3.
        const float along = std::clamp(Dot(place - from, piece) / length, 0.0f, length);
        const float distance = Distance(from + piece * (along / length), place);
        // Of equally near places, the first along the line wins.
        if (distance < nearest.distance)
        {
            nearest = {distance, way + along};
        }
        way += length;
    }
    return nearest;
}
