/*
 * Declares a road vehicle that holds references to its drivetrain, axles, sound and controller,
 * and answers the general vehicle calls through them.
 */
#pragma once

#include "game/vehicles/RoadVehicle.h"

// Declaring the parts is enough for the references here; code that uses their members has to
// include their headers, as Bike.cpp does.
class BikeAxles;
class BikeDrivetrain;
class BikeSoundController;
class TouchScreenBikeController;

/// The player's motorbike.
class Bike final : public RoadVehicle
{
public:
    static void Describe(engine::TypeBuilder<Bike>& type);

    /// The parts on the same object.
    engine::Ref<BikeDrivetrain> Drivetrain() const;
    engine::Ref<BikeAxles> Axles() const;
    engine::Ref<BikeSoundController> SoundController() const;
    engine::Ref<TouchScreenBikeController> CarController() const;

    void SetCanDrive(bool can) override;
    void StartDrivetrain() override;

    /// Reads the opposite of what is written, as a car's does.
    bool ManualReverse() const override;
    void SetManualReverse(bool manual) override;

    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    bool SpeedControl() const override;
    void SetSpeedControl(bool on) override;

private:
    // These are mutable so that the const getters can hand them to FindPart as references it may
    // write to.
    mutable engine::Ref<BikeDrivetrain> drivetrain;
    mutable engine::Ref<BikeAxles> axles;
    mutable engine::Ref<BikeSoundController> soundController;
    mutable engine::Ref<TouchScreenBikeController> carController;
};
