#pragma once

#include "engine/core/Text.h"
#include "engine/core/Vector.h"

/// A place as log lines have it: "(1, 2.5, 3)".
inline std::string ToText(const engine::Vector3& place)
{
    return engine::Format("({0}, {1}, {2})", place.x, place.y, place.z);
}
