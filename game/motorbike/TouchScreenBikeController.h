#pragma once

#include "game/motorbike/BikeController.h"
#include "game/vehicles/GearWish.h"

/// Drives the player's motorbike by what the player asks for. One that may not drive still brakes.
class TouchScreenBikeController final : public BikeController, public GearWish
{
public:
    static void Describe(engine::TypeBuilder<TouchScreenBikeController>& type);

    void OnFirstFrame() override;

protected:
    BikeInput GetInput() override;
};
