#pragma once

#include "engine/core/Vector.h"

#include <optional>

/// Where the mission leads next: to the active waypoint, the nearest point of interest that is
/// left, or the finish. Nothing where one roams freely.
std::optional<engine::Vector3> NextGoal();

/// The nearest one that is left to be visited.
std::optional<engine::Vector3> NearestPointOfInterest(const engine::Vector3& place);
