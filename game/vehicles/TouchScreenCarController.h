#pragma once

#include "engine/carphysics/CarController.h"
#include "game/vehicles/GearWish.h"

/// Drives the player's car by what the player asks for. A car that may not drive holds its hand
/// brake.
class TouchScreenCarController final : public carphysics::CarController, public GearWish
{
public:
    static void Describe(engine::TypeBuilder<TouchScreenCarController>& type);

    void OnFirstFrame() override;

protected:
    carphysics::CarInput GetInput() override;
};
