#pragma once

#include "tools/build_places/Page.h"

#include <vector>

/// The edge of an area on the map; it closes by itself.
using Outline = std::vector<engine::Vector2>;

/// Clockwise through the points. Two are the corners of a rectangle.
Outline OutlineOf(const std::vector<Point>& points);

bool IsWithin(const engine::Vector2& place, const Outline& outline);

/// The lowest and the highest corner of the rectangle around an outline.
struct Extent
{
    engine::Vector2 from;
    engine::Vector2 to;
};
Extent ExtentOf(const Outline& outline);
