#pragma once

#include "engine/core/Vector.h"

#include <vector>

class Vehicle;

/// A place as the map shows it: east and north.
inline engine::Vector2 OnGround(const engine::Vector3& place)
{
    return {place.x, place.z};
}

/// How far a vehicle can go before it must stop for another one, for people or for a red light, m.
/// No more than the driver of the tests looks ahead.
/// @param road the corners that are ahead
/// @param room between the middles of two that pass each other, m
float FreeWay(const Vehicle& vehicle, const std::vector<engine::Vector2>& road, float room);
