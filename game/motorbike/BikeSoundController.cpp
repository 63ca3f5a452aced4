#include "game/motorbike/BikeSoundController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeWheel.h"

void BikeSoundController::Describe(engine::TypeBuilder<BikeSoundController>& type)
{
    type.Base<VehicleSound>();
}

void BikeSoundController::FindParts()
{
    carController = GetComponent<BikeController>();
    drivetrain = GetComponent<BikeDrivetrain>();
    axles = GetComponent<BikeAxles>();
}

VehicleSound::EngineState BikeSoundController::ReadEngine() const
{
    constexpr float almostStanding = 0.5f; // m/s
    return {.rpm = drivetrain->rpm,
            .minRPM = drivetrain->minRPM,
            .maxRPM = drivetrain->maxRPM,
            .engageRPM = drivetrain->engageRPM,
            .throttle = drivetrain->throttle,
            .velo = drivetrain->velo,
            .starterTurns = drivetrain->startEngine,
            .isBacking = drivetrain->gear == 0,
            .idlesAtRest = drivetrain->wheelTireVelo < almostStanding && drivetrain->OnGround()};
}

bool BikeSoundController::TakeShift()
{
    const bool shifted = drivetrain->shiftTriggered;
    drivetrain->shiftTriggered = false;
    drivetrain->soundPlayed = drivetrain->soundPlayed || shifted;
    return shifted;
}

float BikeSoundController::Brake() const
{
    return carController->brake;
}

bool BikeSoundController::BrakeKey() const
{
    return carController->brakeKey;
}

std::size_t BikeSoundController::WheelCount() const
{
    return axles->allWheels.size();
}

VehicleSound::WheelState BikeSoundController::ReadWheel(std::size_t index) const
{
    const engine::Ref<BikeWheel>& wheel = axles->allWheels[index];
    return {.place = Transform().ToLocalPoint(wheel->Transform().Position()),
            .angularVelocity = wheel->angularVelocity,
            .treadVelo = wheel->wheelTireVelo,
            .slipVelo = wheel->slipVelo,
            .rimScraping = wheel->rimScraping};
}
