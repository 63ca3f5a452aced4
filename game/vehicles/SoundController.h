#pragma once

#include "game/vehicles/VehicleSound.h"

namespace carphysics
{
class Axles;
class CarController;
class Drivetrain;
} // namespace carphysics

/// What is heard of the player's car.
class SoundController final : public VehicleSound
{
public:
    static void Describe(engine::TypeBuilder<SoundController>& type);

protected:
    void FindParts() override;
    bool HasEngine() const override { return drivetrain != nullptr; }
    EngineState ReadEngine() const override;
    bool TakeShift() override;
    float Brake() const override;
    bool BrakeKey() const override;
    std::size_t WheelCount() const override;
    WheelState ReadWheel(std::size_t index) const override;

private:
    engine::Ref<carphysics::CarController> carController;
    engine::Ref<carphysics::Drivetrain> drivetrain;
    engine::Ref<carphysics::Axles> axles;
};
