/*
 * Turns what the player asks for into the car's input, read afresh at each GetInput. Gear wishes
 * come another way: OnFirstFrame subscribes HandleAction to the player's actions and starts the
 * target at the current gear, and GetInput asks TargetGear which gear to request.
 */
#include "game/vehicles/TouchScreenCarController.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"

void TouchScreenCarController::Describe(engine::TypeBuilder<TouchScreenCarController>& type)
{
    type.Base<carphysics::CarController>();
}

void TouchScreenCarController::OnFirstFrame()
{
    CarController::OnFirstFrame();
    PlayerInput::Instance().ActionInputRegistered.Add(this,
                                                      &TouchScreenCarController::HandleAction);
    inputTargetGear = drivetrain->gear;
}

carphysics::CarInput TouchScreenCarController::GetInput()
{
    const PlayerInput& player = PlayerInput::Instance();
    carphysics::CarInput input;
    // At a time scale of 0.5 a full throttle of 1 arrives as 0.5; brake and steering are not
    // scaled.
    input.throttle = player.Throttle() * engine::Time::Scale(); // slow motion weakens it
    input.brake = player.Brakes();
    input.steer = player.Steer();
    input.handbrake = canDrive ? player.HandBrake() : 1.0f;
    input.startEngine = player.Engine();
    input.targetGear =
        TargetGear(drivetrain->gear, drivetrain->changingGear, drivetrain->autoReverse);
    return input;
}
