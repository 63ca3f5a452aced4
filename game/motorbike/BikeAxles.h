#pragma once

#include "engine/carphysics/TyreTables.h"
#include "engine/core/Component.h"

#include <array>

class BikeWheel;

/// One wheel of a motorbike, and how it is sprung, braked and shod.
struct BikeAxle
{
    engine::Ref<BikeWheel> wheel;
    bool powered = false; ///< set by the drivetrain

    float suspensionTravel = 0.2f;   ///< m
    float suspensionRate = 20000.0f; ///< N/m
    float bumpRate = 4000.0f;        ///< Ns/m while the suspension is pressed in
    float reboundRate = 4000.0f;     ///< Ns/m while it stretches
    float fastBumpFactor = 0.3f;     ///< on these rates when it moves fast
    float fastReboundFactor = 0.3f;
    float brakeFrictionTorque = 1500.0f;  ///< Nm, shared out by the brake balance
    float handbrakeFrictionTorque = 0.0f; ///< Nm, likewise
    float maxSteeringAngle = 0.0f;        ///< degrees
    float forwardGripFactor = 1.0f;
    float sidewaysGripFactor = 1.0f;
    carphysics::TyreType tires = carphysics::TyreType::competition_front;
    float tiresPressure = 0.0f; ///< kPa; 0 takes the tyre as rigid
    float optimalTiresPressure = 0.0f;

    static void Describe(engine::TypeBuilder<BikeAxle>& type);
};

/// Both wheels of a motorbike.
class BikeAxles final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BikeAxles>& type);

    BikeAxle frontAxle;
    BikeAxle rearAxle;

    /// Front and rear; either may be missing.
    std::array<engine::Ref<BikeWheel>, 2> allWheels;

    int NumberOfAllWheels() const { return static_cast<int>(allWheels.size()); }
    int NumberOfWheelsOnGround() const;

    void SetWheels();
    void CheckWheels() const;

    void OnCreate() override { SetWheels(); }
    void OnFirstFrame() override { CheckWheels(); }
};
