/*
 * Reads the player's wishes from the shared PlayerInput and makes the motorbike's input of them at
 * each GetInput. OnFirstFrame prepares this: it subscribes to the player's actions, measures the
 * wheelbase that UsefulSteering reckons with and chooses the first gear wish.
 */
#include "game/motorbike/TouchScreenBikeController.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeWheel.h"

void TouchScreenBikeController::Describe(engine::TypeBuilder<TouchScreenBikeController>& type)
{
    type.Base<BikeController>()
        .Field("steerableAcceleration", &TouchScreenBikeController::steerableAcceleration)
        .Field("feelsWheelSpin", &TouchScreenBikeController::feelsWheelSpin);
}

void TouchScreenBikeController::OnFirstFrame()
{
    BikeController::OnFirstFrame();
    PlayerInput::Instance().ActionInputRegistered.Add(this,
                                                      &TouchScreenBikeController::HandleAction);
    const BikeAxles& axles = *GetComponent<BikeAxles>();
    // The wheel objects stand at the fully pressed-in position, so the springs do not change this
    // distance.
    wheelbase = Distance(axles.frontAxle.wheel->Transform().Position(),
                         axles.rearAxle.wheel->Transform().Position());
    inputTargetGear = targetForwardValue; // a motorbike is parked in neutral, and drives off ahead
}

BikeInput TouchScreenBikeController::GetInput()
{
    const PlayerInput& player = PlayerInput::Instance();
    BikeInput input;
    // Slow motion at half speed halves the throttle too.
    input.throttle = canDrive ? player.Throttle() * engine::Time::Scale() : 0.0f;
    input.brake = player.Brakes();
    input.steer = canDrive ? player.Steer() * UsefulSteering() : 0.0f;
    input.handbrake = player.HandBrake();
    input.startEngine = player.Engine();
    input.targetGear =
        TargetGear(drivetrain->gear, drivetrain->changingGear, drivetrain->autoReverse);
    input.canReverse = canDrive;
    if (feelsWheelSpin)
    {
        externalTCSThreshold = -GetComponent<BikeAxles>()->rearAxle.wheel->longitudinalSlip;
    }
    return input;
}

float TouchScreenBikeController::UsefulSteering() const
{
    const float fullLock = GetComponent<BikeAxles>()->frontAxle.maxSteeringAngle;
    if (steerableAcceleration == 0.0f || fullLock == 0.0f)
    {
        return 1.0f;
    }
    // The floor of 1 avoids a division by zero at a standstill.
    const float speed = std::max(drivetrain->velo, 1.0f);
    // The steering angle for a circle of radius speed² / acceleration. With a wheelbase of 1.5 m,
    // 10 m/s² and a full lock of 30°, 20 m/s gives about 2.1°, so 0.07 of the lock; 5 m/s gives
    // 31°, which is capped at 1.
    const float useful =
        std::atan(wheelbase * steerableAcceleration / (speed * speed)) * engine::radiansToDegrees;
    return std::min(useful / fullLock, 1.0f);
}
