#pragma once

#include "game/motorbike/BikeController.h"
#include "game/vehicles/GearWish.h"

/// Drives the player's motorbike by what the player asks for. One that may not drive still brakes.
class TouchScreenBikeController final : public BikeController, public GearWish
{
public:
    static void Describe(engine::TypeBuilder<TouchScreenBikeController>& type);

    void OnFirstFrame() override;

    /// The most sideways acceleration that the rider steers for, m/s²: at speed the bar turns less.
    /// 0 turns it as far as the player says.
    float steerableAcceleration = 0.0f;

    /// Lets traction control close the throttle while the rear wheel spins.
    bool feelsWheelSpin = false;

protected:
    BikeInput GetInput() override;

private:
    float UsefulSteering() const;

    float wheelbase = 1.5f; ///< m
};
