#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine
{

/// Lines in the world that show their makers what code thinks. Every camera draws them over
/// everything, while they are switched on.
class DebugLines
{
public:
    static void SetShown(bool shown);
    static bool IsShown();

    /// Shows a line for some game time, or for one frame.
    static void Add(const Vector3& from, const Vector3& to, const Colour& colour,
                    double seconds = 0.0);
};

} // namespace engine
