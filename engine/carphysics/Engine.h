#pragma once

namespace carphysics
{

constexpr float radiansPerSecondToRpm = 9.549297f;

/// The figures of an engine, from which its whole torque curve follows.
struct EngineFigures
{
    float maxTorque = 0.0f;    ///< Nm
    float maxTorqueRPM = 0.0f; ///< where it is reached
    float maxPower = 0.0f;     ///< kW
    float maxPowerRPM = 0.0f;  ///< where it is reached
    float maxRPM = 0.0f;       ///< where the limiter cuts in
};

/// Torque at full throttle, Nm: passes through both figures, and is 0 beyond the limiter.
float FullTorque(const EngineFigures& figures, float rpm);

/// Torque that turning the engine costs by itself, Nm.
float DragTorque(const EngineFigures& figures, float rpm);

} // namespace carphysics
