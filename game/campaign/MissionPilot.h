#pragma once

#include "engine/core/Vector.h"

#include <string>

namespace engine
{
class Transform;
}

class Airplane;

/// Tells how to fly the aeroplane of a mission: through the rings, from the last one's height down
/// to the runway, and there to a stop. The MissionDriver's hands do it.
class MissionPilot
{
public:
    /// What to do now with stick, lever and brake.
    struct Controls
    {
        float roll = 0.0f;     ///< -1 left, 1 right
        float pitch = 0.0f;    ///< -1 nose up, 1 nose down
        float throttle = 0.0f; ///< 0..1
        bool isBraking = false;
    };

    MissionPilot(const std::string& aeroplane, bool newIsCareful);

    Controls Fly() const;

private:
    Controls Land(const engine::Transform& runway) const;

    /// Towards a place, with the lever at rest.
    Controls Towards(const engine::Vector3& goal) const;

    const Airplane& plane;
    const bool isHeavy;
    const bool isCareful;
};
