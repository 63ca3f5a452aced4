#pragma once

#include "game/vehicles/Vehicle.h"

class BoatController;

/// The player's boat.
class Boat final : public Vehicle
{
public:
    static void Describe(engine::TypeBuilder<Boat>& type);

    /// On the same object.
    engine::Ref<::BoatController> BoatController() const;

    engine::Ref<engine::AudioSource> Horn() const override { return horn; }

    void SetCanDrive(bool can) override;

    /// As with cars, true means that reversing is automatic.
    bool ManualReverse() const override;
    void SetManualReverse(bool manual) override;

    float SteeringSensitivity() const override;
    void SetSteeringSensitivity(float value) override;
    bool SensitivityIsStrength() const override { return true; }

    /// Boats may enter their finish from any side.
    bool CorrectApproachAngle() const override;

private:
    engine::Ref<engine::AudioSource> horn;
    mutable engine::Ref<::BoatController> boatController;
};
