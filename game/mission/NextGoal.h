#pragma once

#include "engine/core/Vector.h"

#include <optional>

/// Where the mission leads next: to the active waypoint, the nearest point of interest that is
/// left, or the finish. Nothing once that was reached, nor where one roams freely.
std::optional<engine::Vector3> NextGoal();

/// The active one; nothing once all have been visited.
std::optional<engine::Vector3> NextWaypoint();

/// The one that was visited last; nothing at the start.
std::optional<engine::Vector3> LastWaypoint();
