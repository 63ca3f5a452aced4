#include "game/vehicles/SoundController.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void SoundController::Describe(engine::TypeBuilder<SoundController>& type)
{
    type.Base<VehicleSound>();
}

void SoundController::FindParts()
{
    carController = GetComponent<carphysics::CarController>();
    drivetrain = GetComponent<carphysics::Drivetrain>();
    axles = GetComponent<carphysics::Axles>();
}

VehicleSound::EngineState SoundController::ReadEngine() const
{
    return {.rpm = drivetrain->rpm,
            .minRPM = drivetrain->minRPM,
            .maxRPM = drivetrain->maxRPM,
            .engageRPM = drivetrain->engageRPM,
            .throttle = drivetrain->throttle,
            .velo = drivetrain->velo,
            .starterTurns = drivetrain->startEngine,
            .isBacking = drivetrain->gear == carphysics::Drivetrain::firstReverse};
}

bool SoundController::TakeShift()
{
    const bool shifted = drivetrain->shiftTriggered;
    drivetrain->shiftTriggered = false;
    drivetrain->soundPlayed = drivetrain->soundPlayed || shifted;
    return shifted;
}

float SoundController::Brake() const
{
    return carController->brake;
}

bool SoundController::BrakeKey() const
{
    return carController->brakeKey;
}

std::size_t SoundController::WheelCount() const
{
    return axles->allWheels.size();
}

VehicleSound::WheelState SoundController::ReadWheel(std::size_t index) const
{
    const carphysics::Wheel& wheel = *axles->allWheels[index];
    return {.place = wheel.Transform().LocalPosition(),
            .angularVelocity = wheel.angularVelocity,
            .treadVelo = wheel.wheelTireVelo,
            .slipVelo = wheel.slipVelo,
            .rimScraping = wheel.rimScraping};
}
