/*
 * Describes the player's car sound by way of its base, VehicleSound.
 */
#include "game/vehicles/SoundController.h"

#include "engine/core/TypeBuilder.h"

void SoundController::Describe(engine::TypeBuilder<SoundController>& type)
{
    type.Base<VehicleSound>();
}
