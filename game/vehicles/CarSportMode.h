/*
 * Holds the mode and the factors that one ChangeMode applies and the next takes back.
 */
#pragma once

#include "engine/core/Component.h"

/// Makes the car livelier, and tame again, by fixed factors.
class CarSportMode final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarSportMode>& type);

    void ChangeMode();
    bool IsOn() const { return sportMode; }

private:
    bool sportMode = false;
    // Factors on the car's own values, not values themselves: a shiftTime of 0.5 halves the time a
    // shift takes.
    float maxPower = 2.0f;
    float maxTorque = 2.0f;
    float shiftTime = 0.5f;
    float finalDriveRatio = 0.8f;
    float steerReleaseTime = 0.5f;
    float steerTime = 0.5f;
    float veloSteerReleaseTime = 0.5f;
    float veloSteerTime = 0.5f;
    float engineThrottlePitchFactor = 1.5f;
    // From here on 1 leaves the car as it is, unless a vehicle's settings give another factor.
    float forwardGripFactor = 1.0f;
    float sidewaysGripFactor = 1.0f;
    float brakeFrictionTorque = 1.0f;
    float suspensionRate = 1.0f;
    float bumpRate = 1.0f;
    float reboundRate = 1.0f;
};
