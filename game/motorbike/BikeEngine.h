#pragma once

#include "engine/core/Vector.h"

#include <vector>

/// The engine of a motorbike by its figures: torque, friction, and what follows from both. Power is
/// given in CV, metric horsepower.
class BikeEngine
{
public:
    static constexpr float angularVelo2RPM = 9.549296f;
    static constexpr float RPM2angularVelo = 0.10471976f;
    static constexpr float KW2CV = 1.359f;
    static constexpr float CV2KW = 0.7358f;

    // --- Settings

    float maxPower = 210.0f;      ///< CV
    float maxPowerRPM = 5000.0f;  ///< where it is reached
    float maxTorque = 360.0f;     ///< Nm
    float maxTorqueRPM = 2500.0f; ///< where it is reached
    float minRPM = 1000.0f;       ///< when idle
    float maxRPM = 6000.0f;       ///< where the limiter cuts in
    float engineFrictionFactor = 0.25f;

    /// Takes the torque from the rows below, (rpm, Nm) by rising rpm, and not from the figures.
    bool engineTorqueFromFile = false;
    std::vector<engine::Vector2> torqueRPMValues;

    // --- Found out by the functions below

    float maxPowerAngVel = 0.0f;       ///< rad/s
    float maxPowerEngineTorque = 0.0f; ///< Nm
    float maxNetTorque = 0.0f;         ///< Nm, friction taken off
    float maxNetTorqueRPM = 0.0f;
    float maxNetPower = 0.0f; ///< CV
    float maxNetPowerRPM = 0.0f;
    float idlethrottle = 0.0f;           ///< keeps the engine running, 0..1
    float idlethrottleMinRPMDown = 0.0f; ///< the same at idle speed
    float idleNetTorque = 0.0f;          ///< Nm

    /// At full throttle, Nm.
    float CalcEngineTorque(float factor, float rpm) const;

    /// What turning the engine costs by itself, Nm.
    float CalcEngineFrictionTorque(float factor, float rpm) const;

    /// Looks for the highest torque and power.
    /// @param setMaxPower takes them over as the engine's figures
    void CalcValues(float externalFactor, bool setMaxPower);

    void CalcIdleThrottle();
};
