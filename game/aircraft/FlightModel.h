#pragma once

#include "engine/core/Vector.h"

#include <cstdint>

// The arithmetic of the arcade aeroplane: what comes of the stick, the speed and the height.
// Speeds are shares of the highest, sticks run from -1 to 1, angles are degrees.

/// How quickly the engine answers.
enum class AirplaneState : std::int32_t
{
    inAirSpeedUp = 0,
    inAirSpeedDown = 1,
    onLandRespawnSpeedUp = 2,
    onLandRespawnSpeedDown = 3
};

namespace FlightModel
{

/// The share of the way to the wanted engine force that is done in a step.
float SpeedShare(AirplaneState state, bool isBraking, float seconds);

/// How far the aeroplane banks with the stick at its end: the more, the further it banks already.
float RollAuthority(float bank);

/// The pitch that the stick asks for. Near the ground it asks for less.
float PitchTarget(float stick, float altitude);

/// What a bank adds to the turn about the world's up axis, rad/s².
/// @param bank 0 to 360
float YawFromBank(float bank, float perDegree);

/// What a slow aeroplane sinks with, and what carries it close above the ground, m/s².
/// @param share how much of the way there is done in a step
struct Lift
{
    engine::Vector3 acceleration;
    float share = 0.0f;
};
Lift LiftAt(float speed, float altitude, float seconds);

/// How fast the rudder turns a rolling aeroplane, and how quickly it gets there.
struct TaxiTurn
{
    float degreesPerStep = 0.0f;
    float share = 0.0f;
};
TaxiTurn TaxiTurnAt(float speed, float stick, float takeoffSpeed, float seconds);

/// Whether an angle lies so far from 0 that a limit begins to hold.
bool IsNearLimit(float angle, float limit);

/// An angle of 0 to 360 as one of -180 to 180.
inline float Signed(float angle)
{
    return angle > 180.0f ? angle - 360.0f : angle;
}

} // namespace FlightModel
