#pragma once

#include "engine/core/Vector.h"

#include <array>
#include <cstddef>
#include <vector>

namespace engine
{

/// Twice the area of a triangle; below 0 when its corners run clockwise.
float Turn(const Vector2& a, const Vector2& b, const Vector2& c);

/// The area within an outline; below 0 when it runs clockwise.
float SignedArea(const std::vector<Vector2>& outline);

/// Cuts an outline that runs counter-clockwise into triangles of its corners.
std::vector<std::array<std::size_t, 3>> CutIntoTriangles(const std::vector<Vector2>& outline);

} // namespace engine
