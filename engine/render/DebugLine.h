#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine
{

/// Shows a thin line between two points of the world for one frame.
void DrawDebugLine(const Vector3& from, const Vector3& to, const Colour& colour);

} // namespace engine
