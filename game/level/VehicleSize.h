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

    /// On the ground, from where the vehicle stands: trailers hang behind it.
    engine::Vector3 Middle() const { return {totalBounds.centre.x, 0.0f, totalBounds.centre.z}; }
};

} // namespace VorurazIvoz::Gameplay
