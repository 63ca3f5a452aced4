#include "game/motorbike/TouchScreenBikeController.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/motorbike/BikeDrivetrain.h"

void TouchScreenBikeController::Describe(engine::TypeBuilder<TouchScreenBikeController>& type)
{
    type.Base<BikeController>();
}

void TouchScreenBikeController::OnFirstFrame()
{
    BikeController::OnFirstFrame();
    PlayerInput::Instance().ActionInputRegistered.Add(this,
                                                      &TouchScreenBikeController::HandleAction);
    inputTargetGear = targetForwardValue; // a motorbike is parked in neutral, and drives off ahead
}

BikeInput TouchScreenBikeController::GetInput()
{
    const PlayerInput& player = PlayerInput::Instance();
    BikeInput input;
    input.throttle = canDrive ? player.Throttle() * engine::Time::Scale() : 0.0f;
    input.brake = player.Brakes();
    input.steer = canDrive ? player.Steer() : 0.0f;
    input.handbrake = player.HandBrake();
    input.startEngine = player.Engine();
    input.targetGear =
        TargetGear(drivetrain->gear, drivetrain->changingGear, drivetrain->autoReverse);
    return input;
}
