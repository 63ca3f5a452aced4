/*
 * Measures outlines and cuts them into triangles by taking off one corner after another. The
 * cutting expects an outline that runs counterclockwise, for which SignedArea is positive.
 */
#include "engine/render/Triangulation.h"

#include <algorithm>

namespace engine
{

float SignedArea(const std::vector<Vector2>& outline)
{
    float area = 0.0f;
    for (std::size_t index = 0; index < outline.size(); ++index)
    {
        const Vector2& a = outline[index];
        const Vector2& b = outline[(index + 1) % outline.size()];
        // Sums the cross products of neighbouring points, twice the area: a unit square gives 1
        // after halving, or -1 when it runs clockwise. Fewer than three points give 0.
        area += a.x * b.y - b.x * a.y;
    }
    return area * 0.5f;
}

float Turn(const Vector2& a, const Vector2& b, const Vector2& c)
{
    // Twice the area of the triangle, positive when the path turns left at b.
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

std::vector<std::array<std::size_t, 3>> CutIntoTriangles(const std::vector<Vector2>& outline)
{
    std::vector<std::size_t> left(outline.size());
    for (std::size_t index = 0; index < left.size(); ++index)
    {
        left[index] = index;
    }
    // Ear by ear.
    const auto isEar = [&](std::size_t place) {
        const std::size_t count = left.size();
        const Vector2& a = outline[left[(place + count - 1) % count]];
        const Vector2& b = outline[left[place]];
        const Vector2& c = outline[left[(place + 1) % count]];
        return Turn(a, b, c) > 0.0f &&
               std::none_of(left.begin(), left.end(), [&](std::size_t other) {
                   // Points that coincide with a corner are passed over, so a place the outline
                   // visits twice does not block the ear.
                   const Vector2& point = outline[other];
                   return !(point == a) && !(point == b) && !(point == c) &&
                          Turn(a, b, point) >= 0.0f && Turn(b, c, point) >= 0.0f &&
                          Turn(c, a, point) >= 0.0f;
               });
    };

    std::vector<std::array<std::size_t, 3>> triangles;
    while (left.size() > 2)
    {
        std::size_t ear = 0;
        // If no corner passes, the last one is cut anyway, so the outer loop ends and n points
        // give n - 2 triangles.
        while (ear < left.size() - 1 && !isEar(ear))
        {
            ++ear;
        }
        const std::size_t count = left.size();
        triangles.push_back({left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return triangles;
}

} // namespace engine
