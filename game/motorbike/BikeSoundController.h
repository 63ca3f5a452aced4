#pragma once

#include "game/vehicles/VehicleSound.h"

class BikeAxles;
class BikeController;
class BikeDrivetrain;

/// What is heard of the player's motorbike.
class BikeSoundController final : public VehicleSound
{
public:
    static void Describe(engine::TypeBuilder<BikeSoundController>& type);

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
    engine::Ref<BikeController> carController;
    engine::Ref<BikeDrivetrain> drivetrain;
    engine::Ref<BikeAxles> axles;
};
