/*
 * Ties the shared sound code to the motorbike's controller, drivetrain and axles, so that only the
 * reading of the engine's state differs here.
 */
#pragma once

#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeWheel.h"
#include "game/vehicles/SoundOfParts.h"

/// What is heard of the player's motorbike.
class BikeSoundController final : public SoundOfParts<BikeController, BikeDrivetrain, BikeAxles>
{
public:
    static void Describe(engine::TypeBuilder<BikeSoundController>& type);

protected:
    EngineState ReadEngine() const override;
};
