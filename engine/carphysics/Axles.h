#pragma once

#include "engine/carphysics/Wheel.h"
#include "engine/core/Component.h"

#include <vector>

namespace carphysics
{

class SkidMarks;

/// Two wheels, or one, that share suspension, brakes and grip.
struct Axle
{
    engine::Ref<Wheel> leftWheel;
    engine::Ref<Wheel> rightWheel;

    float suspensionTravel = 0.18f;  ///< m
    float suspensionRate = 32000.0f; ///< N/m
    float bumpRate = 2600.0f;        ///< Ns/m
    float reboundRate = 3800.0f;     ///< Ns/m
    float antiRollBarRate = 9000.0f; ///< N per m of difference between both sides
    float forwardGripFactor = 1.0f;
    float sidewaysGripFactor = 1.0f;
    float brakeFrictionTorque = 1500.0f;  ///< for each wheel, Nm
    float handbrakeFrictionTorque = 0.0f; ///< for each wheel, Nm
    float maxSteeringAngle = 0.0f;        ///< degrees; below 0 steers against the front
    bool powered = false;

    /// Both wheels, or the one there is.
    std::vector<Wheel*> Wheels() const;

    static void Describe(engine::TypeBuilder<Axle>& type);
};

/// All axles of a car or trailer, from front to rear.
class Axles final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Axles>& type);

    Axle frontAxle;
    Axle rearAxle;
    std::vector<Axle> otherAxles;
    engine::Ref<SkidMarks> skidMarks; ///< of all wheels that have none of their own

    /// Front left, front right, rear left, rear right, then those of the other axles.
    std::vector<engine::Ref<Wheel>> allWheels;

    std::vector<Axle*> All();

    void OnCreate() override;
};

} // namespace carphysics
