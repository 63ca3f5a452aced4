#pragma once

#include "game/level/VehicleType.h"

#include <optional>
#include <string>

/// How missions and vehicles are called on the screen.
class MissionNames
{
public:
    /// 7 for "level07"; none for a name without a number.
    static std::optional<int> NumberOf(const std::string& levelName);

    /// "LIFE GUARD PICKUP"; the type's name for vehicles that have no other.
    static std::string DisplayNameOf(VehicleType vehicleType);
};
