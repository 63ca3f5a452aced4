/*
 * Turns stick, speed and height into targets, and into the shares by which FlightSimulator moves
 * towards them in each physics step. It keeps no state, so a result depends on the arguments
 * alone.
 */
#include "game/aircraft/FlightModel.h"

namespace FlightModel
{

float SpeedShare(AirplaneState state, bool isBraking, float seconds)
{
    switch (state)
    {
    case AirplaneState::inAirSpeedDown:
        return 0.15f * seconds;
    case AirplaneState::onLandRespawnSpeedDown:
        return (isBraking ? 1.0f : 0.4f) * seconds;
    case AirplaneState::inAirSpeedUp:
    case AirplaneState::onLandRespawnSpeedUp:
        return 0.1f * seconds;
    }
    return 0.0f;
}

float RollAuthority(float bank)
{
    const float lean = std::abs(Signed(bank));
    return lean < 20.0f ? 60.0f : lean < 40.0f ? 70.0f : lean < 60.0f ? 80.0f : 90.0f;
}

float PitchTarget(float stick, float altitude)
{
    constexpr float noseUp = 8.0f; // high up, with the stick in the middle
    return altitude < 5.0f    ? stick * 30.0f
           : altitude < 15.0f ? stick * 50.0f
           : altitude < 20.0f ? stick * 65.0f
                              : stick * 80.0f - noseUp;
}

float YawFromBank(float bank, float perDegree)
{
    constexpr float level = 2.2f; // degrees
    const float lean = std::abs(Signed(bank));
    // A bank of 30 gives -30 * perDegree; 330 is a lean of 30 to the other side and gives 30 *
    // perDegree.
    return lean < level ? 0.0f : lean * (bank > 180.0f ? perDegree : -perDegree);
}

Lift LiftAt(float speed, float altitude, float seconds)
{
    constexpr float stallSpeed = 0.5f;
    constexpr float cushion = 10.0f; // m
    if (speed < stallSpeed && altitude > 0.3f)
    {
        const float sink = altitude > 5.0f ? 20.0f : 40.0f;
        // At a quarter of the top speed and 10 m up this is -20 / 0.25 = -80 m/s². The lower bound
        // of 0.1 keeps a standstill from dividing by zero.
        return {engine::Vector3::Up() * (-sink / std::clamp(speed, 0.1f, 1.0f)), 0.5f * seconds};
    }
    if (altitude > 0.5f && altitude < cushion)
    {
        return {engine::Vector3::Up() * (30.0f * speed), seconds};
    }
    return {{}, 10.0f * seconds};
}

TaxiTurn TaxiTurnAt(float speed, float stick, float takeoffSpeed, float seconds)
{
    // Also keeps the division below away from a speed of zero.
    if (speed < 0.01f || stick == 0.0f)
    {
        return {0.0f, 0.5f * seconds};
    }
    const bool isFast = speed > takeoffSpeed + 0.2f;
    return {-stick / speed, speed * seconds * (isFast ? 0.5f : 1.0f / 3.0f)};
}

bool IsNearLimit(float angle, float limit)
{
    constexpr float share = 0.7f;
    // A limit of 90 begins to hold between 63 and 297 degrees.
    return angle > share * limit && angle < 360.0f - share * limit;
}

} // namespace FlightModel
