#pragma once

#include "game/vehicles/RoadVehicle.h"

namespace carphysics
{
class Axles;
class Drivetrain;
} // namespace carphysics
class SoundController;
class TouchScreenCarController;

/// The player's car.
class Car : public RoadVehicle
{
public:
    static void Describe(engine::TypeBuilder<Car>& type);

    /// The parts on the same object.
    engine::Ref<carphysics::Drivetrain> Drivetrain() const;
    engine::Ref<carphysics::Axles> Axles() const;
    engine::Ref<::SoundController> SoundController() const;
    engine::Ref<TouchScreenCarController> CarController() const;

    void SetCanDrive(bool can) override;
    void StartDrivetrain() override;

    /// Reads the opposite of what is written: true means that reversing is automatic. The driving
    /// controls count on it.
    bool ManualReverse() const override;
    void SetManualReverse(bool manual) override;

    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    bool SpeedControl() const override;
    void SetSpeedControl(bool on) override;

private:
    mutable engine::Ref<carphysics::Drivetrain> drivetrain;
    mutable engine::Ref<carphysics::Axles> axles;
    mutable engine::Ref<::SoundController> soundController;
    mutable engine::Ref<TouchScreenCarController> carController;
};
