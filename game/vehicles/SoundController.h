/*
 * Binds SoundOfParts to the car's own controller, drivetrain and axles; the parts are read in that
 * template.
 */
#pragma once

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "game/vehicles/SoundOfParts.h"

/// What is heard of the player's car.
class SoundController final
    : public SoundOfParts<carphysics::CarController, carphysics::Drivetrain, carphysics::Axles>
{
public:
    static void Describe(engine::TypeBuilder<SoundController>& type);
};
