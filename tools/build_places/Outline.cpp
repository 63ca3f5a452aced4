/*
 * Turns the points of a page into closed clockwise outlines, and answers whether a place lies
 * inside one and how far one reaches.
 */
#include "tools/build_places/Outline.h"

#include "engine/render/Triangulation.h"

#include <algorithm>

using engine::Vector2;

Outline OutlineOf(const std::vector<Point>& points)
{
    Outline outline;
    for (const Point& point : points)
    {
        outline.push_back(point.place);
    }
    if (outline.size() == 2)
    {
        // From 0,0 and 10,5 come the corners 0,0, then 0,5, 10,5 and 10,0, which is clockwise.
        // From 10,0 and 0,5 the order comes out the other way round, and the reversal below mends
        // it.
        outline = {
            outline[0], {outline[0].x, outline[1].y}, outline[1], {outline[1].x, outline[0].y}};
    }
    if (engine::SignedArea(outline) > 0.0f)
    {
        std::reverse(outline.begin(), outline.end());
    }
    return outline;
}

bool IsWithin(const Vector2& place, const Outline& outline)
{
    // A line to the east crosses the edge an odd number of times.
    bool isWithin = false;
    for (std::size_t index = 0; index < outline.size(); ++index)
    {
        const Vector2& a = outline[index];
        const Vector2& b = outline[(index + 1) % outline.size()];
        // A level edge fails the first test, so the division never meets zero.
        if ((a.y > place.y) != (b.y > place.y) &&
            place.x < a.x + (b.x - a.x) * (place.y - a.y) / (b.y - a.y))
        {
            isWithin = !isWithin;
        }
    }
    return isWithin;
}

Extent ExtentOf(const Outline& outline)
{
    // Needs at least one corner.
    Extent extent{outline.front(), outline.front()};
    for (const Vector2& corner : outline)
    {
        extent.from = {std::min(extent.from.x, corner.x), std::min(extent.from.y, corner.y)};
        extent.to = {std::max(extent.to.x, corner.x), std::max(extent.to.y, corner.y)};
    }
    return extent;
}
