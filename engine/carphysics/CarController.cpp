/*
 * Turns the driver's raw input into smoothed steering, pedals and a wanted gear, once in each
 * physics step. GetInput supplies the wishes, then Steer and ChangeDirection work on them before
 * the pedals are set, because the latter decides whether throttle and brake trade places. Speed
 * control may then raise the throttle, and RollOut and KeepReverseLimit come last, since they
 * judge or reduce the finished pedals. The drivetrain's gear and speed steer most of these
 * choices, so without a drivetrain a step does nothing.
 */
#include "engine/carphysics/CarController.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

namespace carphysics
{

namespace
{

/// Pedals below this count as released.
constexpr float pedalDeadZone = 0.05f;

/// The car counts as standing below this speed, m/s.
constexpr float standstill = 0.25f;

/// How long the player has to keep braking at standstill before the direction changes, s.
constexpr float timeToChangeDirection = 0.3f;

} // namespace

void CarController::Describe(engine::TypeBuilder<CarController>& type)
{
    type.Order(-20)
        .Field("steerTime", &CarController::steerTime)
        .Field("steerReleaseTime", &CarController::steerReleaseTime)
        .Field("veloSteerTime", &CarController::veloSteerTime)
        .Field("veloSteerReleaseTime", &CarController::veloSteerReleaseTime)
        .Field("steerableAcceleration", &CarController::steerableAcceleration)
        .Field("maxReverseSpeed", &CarController::maxReverseSpeed)
        .Field("antiLockBrakes", &CarController::antiLockBrakes)
        .Field("tractionControl", &CarController::tractionControl)
        .Field("stabilityControl", &CarController::stabilityControl);
}

void CarController::OnFirstFrame()
{
    drivetrain = GetComponent<carphysics::Drivetrain>();
}

// Asks for the present gear and no pedals, so no shift is wanted. Needs a drivetrain, which
// OnPhysicsStep checks before the call.
CarInput CarController::GetInput()
{
    return {.targetGear = drivetrain->gear};
}

void CarController::OnPhysicsStep()
{
    if (drivetrain == nullptr)
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    const CarInput input = GetInput();
    Steer(std::clamp(input.steer, -1.0f, 1.0f), seconds);

    // Comes before ChangeDirection, which may replace it with the opposite direction.
    targetGear = input.targetGear;
    ChangeDirection(input, seconds);

    throttle = engine::Clamp01(reverse ? input.brake : input.throttle);
    brake = engine::Clamp01(reverse ? input.throttle : input.brake);
    handbrake = engine::Clamp01(input.handbrake);
    clutch = engine::Clamp01(input.clutch);
    brakeKey = brake > pedalDeadZone;
    if (input.startEngine && !drivetrain->startEngine)
    {
        drivetrain->StartRoutine("Start");
    }

    if (brakeKey || handbrake > pedalDeadZone)
    {
        keepsSpeed = false;
    }
    if (keepsSpeed)
    {
        // The driver can still press harder than speed control does.
        throttle = std::max(throttle, PedalToKeepSpeed());
    }
    RollOut();
    KeepReverseLimit();
}

float CarController::SpeedAlongGear() const
{
    return drivetrain->gear == Drivetrain::firstReverse ? -drivetrain->velo : drivetrain->velo;
}

void CarController::RollOut()
{
    // Coasting forwards at 4.5 m/s, halfway between the two speeds, gives a hillHolding of 0.5 and
    // a selfBraking of 0.06.
    constexpr float gentle = 0.12f;
    constexpr float begins = 6.0f; // m/s
    constexpr float isFull = 3.0f; // m/s
    const float speed = SpeedAlongGear();
    const bool drivesBack = drivetrain->gear == Drivetrain::firstReverse; // nobody coasts that way
    const bool isLeftAlone = throttle <= pedalDeadZone && !brakeKey;
    const float share = drivesBack ? 1.0f : engine::InverseLerp(begins, isFull, speed);
    hillHolding = isLeftAlone ? share : 0.0f;
    // Rolling against the gear makes the speed negative, so that too is braked in full.
    selfBraking = isLeftAlone && speed < standstill ? 1.0f : gentle * hillHolding;
}

void CarController::Steer(float wanted, float seconds)
{
    const float speed = std::abs(drivetrain->velo);
    // Steering across the middle counts as a return until the wheel has passed it.
    const bool returns = std::abs(wanted) < std::abs(steering) || wanted * steering < 0.0f;
    // At 20 m/s the way to full lock takes 0.35 + 0.015 * 20 = 0.65 s, the way back 0.28 s.
    const float time = returns ? steerReleaseTime + veloSteerReleaseTime * speed
                               : steerTime + veloSteerTime * speed;
    steering = time > 0.0f ? engine::MoveTowards(steering, wanted, seconds / time) : wanted;
}

void CarController::ChangeDirection(const CarInput& input, float seconds)
{
    const bool drivesBack = drivetrain->gear == Drivetrain::firstReverse;
    reverse = drivesBack && drivetrain->autoReverse;
    const float onward = drivesBack ? input.brake : input.throttle;
    const float against = drivesBack ? input.throttle : input.brake;
    // A single step that fails one of these conditions starts the wait anew.
    const bool wantsChange = drivetrain->autoReverse && against > pedalDeadZone &&
                             onward <= pedalDeadZone && std::abs(drivetrain->velo) < standstill;
    brakedStillFor = wantsChange ? brakedStillFor + seconds : 0.0f;
    if (brakedStillFor >= timeToChangeDirection)
    {
        targetGear = drivesBack ? Drivetrain::first : Drivetrain::firstReverse;
        brakedStillFor = 0.0f;
    }
}

// Must follow RollOut, which would overwrite the braking set here.
void CarController::KeepReverseLimit()
{
    if (drivetrain->gear == Drivetrain::firstReverse)
    {
        constexpr float range = 1.5f; // m/s before the limit where the throttle begins to close
        // With a limit of 8 m/s, 7.25 m/s halves the throttle, and 8.75 m/s shuts it and brakes by
        // half.
        const float room = (maxReverseSpeed - SpeedAlongGear()) / range;
        throttle *= engine::Clamp01(room);
        selfBraking = std::max(selfBraking, engine::Clamp01(-room)); // down a hill
    }
}

void CarController::SetSpeedControl(bool on)
{
    keepsSpeed = on;
    // Kept without its sign, so it serves both directions.
    keptSpeed = drivetrain != nullptr ? std::abs(drivetrain->velo) : 0.0f;
}

float CarController::PedalToKeepSpeed() const
{
    constexpr float pedalPerSpeed = 0.5f; // for each m/s that is missing
    // The 0.15 holds the pedal slightly down at the kept speed; 1 m/s too slow gives 0.65, and 0.3
    // m/s too fast gives none.
    return engine::Clamp01((keptSpeed - std::abs(drivetrain->velo)) * pedalPerSpeed + 0.15f);
}

} // namespace carphysics
