#pragma once

#include "engine/core/Geometry.h"

#include <vector>

namespace VorurazIvoz::Gameplay
{

/// How large the player's vehicle is, measured as if it stood at the origin and looked forward.
struct VehicleSize
{
    engine::Bounds totalBounds; ///< with all trailers
    engine::Bounds cabBounds;   ///< the vehicle alone
    std::vector<engine::Bounds> trailersBounds;
};

} // namespace VorurazIvoz::Gameplay
