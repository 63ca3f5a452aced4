/*
 * Works out the impulse that levels both speeds by the end of the moment, and cuts it to what the
 * clutch can hold.
 */
#include "engine/carphysics/Clutch.h"

#include <algorithm>

namespace carphysics
{

float Clutch::DragImpulse(const ClutchSides& sides, float seconds)
{
    speedDifference = sides.engineVelo - sides.gearboxVelo;
    const float engine = sides.engineInertia;
    // Seen from the engine: 5 kg m² behind a ratio of 10 weighs 0.05.
    const float gearbox = sides.gearboxInertia / (sides.ratio * sides.ratio);
    const float toEqual = (gearbox * sides.engineImpulse + engine * gearbox * speedDifference -
                           engine * sides.wheelImpulse / sides.ratio) /
                          (gearbox + engine);
    const float most = position * maxTorque * seconds;
    return std::clamp(toEqual, -most, most);
}

} // namespace carphysics
