#pragma once

#include "game/vehicles/Vehicle.h"

namespace carphysics
{
class Axles;
class Drivetrain;
} // namespace carphysics
namespace engine
{
class Animator;
}
class SoundController;
class TouchScreenCarController;

/// The player's car, with the switches in its cabin.
class Car final : public Vehicle
{
public:
    static void Describe(engine::TypeBuilder<Car>& type);

    /// The parts on the same object.
    engine::Ref<carphysics::Drivetrain> Drivetrain() const;
    engine::Ref<carphysics::Axles> Axles() const;
    engine::Ref<::SoundController> SoundController() const;
    engine::Ref<TouchScreenCarController> CarController() const;

    void SetCanDrive(bool can) override;

    /// Reads the opposite of what is written: true means that reversing is automatic. The driving
    /// controls count on it.
    bool ManualReverse() const override;
    void SetManualReverse(bool manual) override;

    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    void StopEngine() override;

    bool Wipers() const { return wipers; }
    void SetWipers(bool on);

    bool LeftBlinkers = false;
    bool RightBlinkers = false;
    bool Seatbelts = false;
    int FrontLights = 0; ///< level of the front lights

protected:
    void OnVehicleCollision(const engine::Collision& collision) override;

private:
    mutable engine::Ref<carphysics::Drivetrain> drivetrain;
    mutable engine::Ref<carphysics::Axles> axles;
    mutable engine::Ref<::SoundController> soundController;
    mutable engine::Ref<TouchScreenCarController> carController;
    engine::Ref<engine::Animator> insideWipers;
    engine::Ref<engine::Animator> outsideWipers;
    bool wipers = false;
};
