#include "game/vehicles/TouchScreenCarController.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"

using carphysics::Drivetrain;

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
    input.throttle = player.Throttle() * engine::Time::Scale(); // slow motion weakens it
    input.brake = player.Brakes();
    input.steer = player.Steer();
    input.handbrake = canDrive ? player.HandBrake() : 1.0f;
    input.startEngine = player.Engine();
    input.targetGear = TargetGear();
    return input;
}

int TouchScreenCarController::TargetGear()
{
    if (inputTargetGear > targetForwardValue || drivetrain->autoReverse)
    {
        return drivetrain->gear;
    }
    const int wanted = inputTargetGear;
    if (drivetrain->gear == targetForwardValue && wanted == targetForwardValue &&
        !drivetrain->changingGear)
    {
        inputTargetGear = targetAutomaticValue; // first gear is in: the gearbox takes over
    }
    return wanted;
}

void TouchScreenCarController::HandleAction(PlayerInput::InputActions action)
{
    if (!canDrive)
    {
        inputTargetGear = Drivetrain::neutral;
    }
    else if (action == PlayerInput::InputActions::GearUp)
    {
        inputTargetGear = targetForwardValue;
    }
    else if (action == PlayerInput::InputActions::GearDown)
    {
        inputTargetGear = targetReverseValue;
    }
}
