/*
 * Turns a rider's input into commands for the wheels and the drivetrain, in two stages. OnFrame
 * takes a BikeInput from the derived class, then applies speed control, gear shifts, the swap of
 * pedals for reversing and a brake at standstill. OnPhysicsStep eases steering, throttle and brake
 * towards those inputs, lets the driving aids and limits change them, and passes them on. The
 * stages meet in the input fields, so a physics step works with the inputs of the latest frame.
 */
#include "game/motorbike/BikeController.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeWheel.h"

using engine::MoveTowards;

namespace
{

// The minimum speeds of the aids are compared in km/h, while velo is in m/s: 10 m/s counts as 36.
constexpr float metresPerSecondToKmh = 3.6f;

/// A pedal follows the foot; released, it falls back by itself.
float FollowPedal(float pedal, float foot, float pressTime, float releaseTime)
{
    // The times are seconds for the whole travel from 0 to 1: with a pressTime of 0.5 s, a step of
    // 0.02 s moves the pedal by 0.04. A negative foot counts as 0.
    return MoveTowards(pedal, std::max(foot, 0.0f),
                       engine::Time::Delta() / (foot > pedal ? pressTime : releaseTime));
}

} // namespace

void BikeController::Describe(engine::TypeBuilder<BikeController>& type)
{
    type.Order(-30)
        .Field("smoothInput", &BikeController::smoothInput)
        .Field("throttleTime", &BikeController::throttleTime)
        .Field("throttleReleaseTime", &BikeController::throttleReleaseTime)
        .Field("brakesTime", &BikeController::brakesTime)
        .Field("brakesReleaseTime", &BikeController::brakesReleaseTime)
        .Field("steerTime", &BikeController::steerTime)
        .Field("steerReleaseTime", &BikeController::steerReleaseTime)
        .Field("veloSteerTime", &BikeController::veloSteerTime)
        .Field("veloSteerReleaseTime", &BikeController::veloSteerReleaseTime)
        .Field("steerCorrectionFactor", &BikeController::steerCorrectionFactor)
        .Field("maxThrottleInReverse", &BikeController::maxThrottleInReverse)
        .Field("maxReverseSpeed", &BikeController::maxReverseSpeed)
        .Field("maxVelo", &BikeController::maxVelo)
        .Field("steerAssistance", &BikeController::steerAssistance)
        .Field("SteerAssistanceMinVelocity", &BikeController::SteerAssistanceMinVelocity)
        .Field("TCS", &BikeController::TCS)
        .Field("TCSThreshold", &BikeController::TCSThreshold)
        .Field("TCSMinVelocity", &BikeController::TCSMinVelocity)
        .Field("externalTCSThreshold", &BikeController::externalTCSThreshold)
        .Field("ABS", &BikeController::ABS)
        .Field("ABSThreshold", &BikeController::ABSThreshold)
        .Field("ABSMinVelocity", &BikeController::ABSMinVelocity)
        .Field("ESP", &BikeController::ESP)
        .Field("ESPStrength", &BikeController::ESPStrength)
        .Field("ESPMinVelocity", &BikeController::ESPMinVelocity);
}

void BikeController::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
    cardynamics = GetComponent<BikeDynamics>();
    drivetrain = GetComponent<BikeDrivetrain>();
    // A copy, with the front wheel at 0 and the rear at 1. BikeAxles has to have filled its array
    // by now, which it does on creation.
    allWheels = GetComponent<BikeAxles>()->allWheels;
}

void BikeController::SetSpeedControl(bool on)
{
    _speedControl = on;
    // The speed to hold is the one at the moment of switching. It is overwritten on switching off
    // too, which does not matter, as HoldSpeed reads it only while the control is on.
    _limitSpeedValue = velo;
}

void BikeController::OnFrame()
{
    const BikeInput input = GetInput();
    throttleInput = input.throttle;
    brakeInput = input.brake;
    steerInput = input.steer;
    handbrakeInput = input.handbrake;
    clutchInput = input.clutch;
    startEngineInput = input.startEngine;

    // Has to come before ChangeDirection: it works with the pedals as the rider presses them, not
    // yet swapped for reversing.
    HoldSpeed();
    // A request that comes during a gear change is dropped, not queued.
    if (!drivetrain->changingGear && input.targetGear != drivetrain->gear)
    {
        drivetrain->Shift(input.targetGear);
    }
    ChangeDirection(input.canReverse);
    // Taken after the swap, so in reverse accelKey stands for the brake pedal. Taken before the
    // automatic brake below, so brakeKey does not report that one.
    brakeKey = brakeInput > 0.0f;
    accelKey = throttleInput > 0.0f;

    constexpr float released = 0.1f;
    const bool isPushedBack =
        maxReverseSpeed > 0.0f && drivetrain->gear == drivetrain->firstReverse;
    if (throttleInput < released && brakeInput < released && (velo <= maxVelo || isPushedBack))
    {
        brakeInput = 1.0f; // it stays where it is, and nobody lets it roll backwards
    }
}

void BikeController::HoldSpeed()
{
    if (!_speedControl)
    {
        return;
    }
    // Touching either pedal ends the speed control, and the rider's input stands as it is.
    if (throttleInput > 0.0f || brakeInput > 0.0f)
    {
        SetSpeedControl(false);
        return;
    }
    // In reverse the brake pedal is the one that drives, since ChangeDirection will swap it into
    // the throttle.
    float& pedal = reverse ? brakeInput : throttleInput;
    // Full pedal or none: holding 20 m/s, it gives 1 at 19.9 and 0 at 20.
    pedal = velo < _limitSpeedValue ? 1.0f : 0.0f;
}

void BikeController::ChangeDirection(bool canReverse)
{
    constexpr float almostStanding = 0.5f; // m/s
    if (!drivetrain->automatic || !drivetrain->autoReverse || !canReverse)
    {
        reverse = false;
        return;
    }
    const auto change = [this](bool backwards, int gear) {
        reverse = backwards;
        // A pedal held at standstill comes here each frame, and the gear is to be asked for only
        // once.
        if (drivetrain->gear != gear)
        {
            drivetrain->Shift(gear);
        }
    };
    const bool stands = velo <= almostStanding;
    // The direction changes only at a near standstill. Braking from forward speed therefore slows
    // the bike first; at 0.5 m/s or less the held brake selects reverse, and from then on it acts
    // as the throttle. With both pedals pressed, forward wins.
    if (stands && throttleInput > 0.0f)
    {
        change(false, drivetrain->first);
    }
    else if (stands && brakeInput > 0.0f)
    {
        change(true, drivetrain->firstReverse);
    }
    if (reverse)
    {
        std::swap(throttleInput, brakeInput);
    }
}

void BikeController::OnPhysicsStep()
{
    // Kept from before any change, so that PassOn can tell the wheels how far the steering moved
    // in this step.
    const float oldSteering = steering;
    velo = cardynamics->velo;
    const float speed = velo * metresPerSecondToKmh;
    const bool drivesForward = drivetrain->ratio > 0.0f;
    const bool isDown = drivetrain->OnGround();

    if (smoothInput)
    {
        SmoothSteer();
        smoothThrottle();
        smoothBrakes();
    }
    else
    {
        steering = steerInput;
        brake = brakeInput;
        // The throttle is cut while an automatic gearbox changes gear, as smoothThrottle does in
        // the other branch.
        throttle = drivetrain->automatic && drivetrain->changingGear ? 0.0f : throttleInput;
    }

    // The aids.
    maxThrottle = 1.0f;
    // The flags describe this step alone, so each one starts cleared.
    TCSTriggered = ABSTriggered = ESPTriggered = false;
    if (steerAssistance && drivesForward && speed > SteerAssistanceMinVelocity)
    {
        SteerAssistance();
    }
    else
    {
        // Starts the fade again, so that the limit does not grip at once the next time the
        // assistance comes in.
        steerTimer = 0.0f;
        maxSteer = 1.0f;
    }
    constexpr float clutchIsIn = 0.9f;
    // At idle throttle or with the clutch apart there is no drive for the aid to hold back.
    if (TCS && drivesForward && isDown && drivetrain->clutch.position >= clutchIsIn &&
        throttle > drivetrain->idlethrottle && speed > TCSMinVelocity)
    {
        DoTCS();
    }
    if (ESP && drivesForward && isDown && speed > ESPMinVelocity)
    {
        DoESP();
    }
    const bool isFastEnough = ABS && speed > ABSMinVelocity;
    if (isFastEnough && brake > 0.0f && isDown)
    {
        DoABS();
    }

    // Comes after the aids because it applies maxThrottle, and before the clamp because it can
    // push the brake above 1.
    LimitThrottle();
    brake = engine::Clamp01(brake);
    steering = std::clamp(steering, -1.0f, 1.0f);
    PassOn(oldSteering, isFastEnough && brakeInput > 0.0f);
}

void BikeController::SmoothSteer()
{
    const float difference = steerInput - steering;
    if (difference == 0.0f)
    {
        return;
    }
    // To the centre it goes by another time than away from it, and in slow motion as fast as ever.
    const bool returns = difference * steering < 0.0f;
    // The time for a full turn of the bar grows with speed: with steerTime 0.1 and veloSteerTime
    // 0.01, it is 0.1 s at rest and 0.3 s at 20 m/s.
    float rate = 1.0f / (returns ? steerReleaseTime + veloSteerReleaseTime * velo
                                 : steerTime + veloSteerTime * velo);
    if (returns && steerInput * steering < 0.0f)
    {
        // Steering over to the other side goes faster the more the two amounts differ: from 0.5 to
        // -1 with a factor of 4, the rate is multiplied by 3.
        rate *= 1.0f + steerCorrectionFactor * std::abs(std::abs(steering) - std::abs(steerInput));
    }
    // This one is a time scale, not a speed; at or below it the steering stays put, which also
    // avoids a division by 0 when the game is paused.
    constexpr float almostStanding = 0.05f;
    const float scale = engine::Time::Scale();
    const float step = scale > almostStanding ? rate * engine::Time::Delta() / scale : 0.0f;
    steering = MoveTowards(steering, steerInput, step);
}

void BikeController::smoothThrottle()
{
    const bool isCut = drivetrain->automatic && drivetrain->changingGear;
    // During a cut the throttle falls by its release time instead of dropping at once.
    throttle =
        FollowPedal(throttle, isCut ? 0.0f : throttleInput, throttleTime, throttleReleaseTime);
}

void BikeController::smoothBrakes()
{
    brake = FollowPedal(brake, brakeInput, brakesTime, brakesReleaseTime);
}

void BikeController::SteerAssistance()
{
    constexpr float towardsLimit = 40.0f; // per second
    const float seconds = engine::Time::Delta();
    const float slip = (allWheels[0]->lateralSlip + allWheels[1]->lateralSlip) * 0.5f;
    // The more the wheels slip sideways, the less lock is allowed: an average slip of 0.4 leaves
    // 0.6. Past 1 the value turns negative, which is used below.
    maxSteer = std::clamp(1.0f - std::abs(slip), -1.0f, 1.0f);
    if (steerTimer <= 1.0f) // the limit fades in over its first second
    {
        steerTimer += seconds;
        // Blends from no limit to the full one: half a second in, a limit of 0.6 still allows 0.8.
        maxSteer = 1.0f - steerTimer + steerTimer * maxSteer;
    }
    // With a slip beyond 1 the rider's steering is replaced by one of the opposite sign to the
    // slip, at most half lock: a slip of 1.5 gives -0.25.
    const float limited = maxSteer > 0.0f ? std::clamp(steering, -maxSteer, maxSteer)
                                          : (slip >= 0.0f ? 0.5f : -0.5f) * maxSteer;
    steering = limited - towardsLimit / cardynamics->InvFixedTimeStepScalar() * seconds *
                             (limited - steering);
}

void BikeController::DoTCS()
{
    const float excess = -(TCSThreshold + externalTCSThreshold);
    if (excess <= 1.0f)
    {
        return;
    }
    constexpr float hardlyAnything = 0.9f;
    const float left = std::max(2.0f - excess, 0.0f);
    TCSTriggered = left <= hardlyAnything;
    maxThrottle = TCSTriggered ? left : 1.0f;
}

void BikeController::DoESP()
{
    constexpr float slowest = 1.0f;      // m/s
    constexpr float allowedAngle = 0.1f; // rad
    // At a crawl the direction of the velocity says too little to compare with the heading.
    if (velo <= slowest)
    {
        return;
    }
    const engine::Vector3 up = Transform().Up();
    const engine::Vector3 heading = ProjectOnPlane(body->Velocity(), up).Normalised();
    // The angle between where the bike points and where it moves, measured about its up axis. The
    // clamp keeps rounding from pushing the value outside what asin accepts. The allowed 0.1 rad
    // is about 5.7 degrees.
    const float slide =
        std::asin(std::clamp(Dot(Cross(Transform().Forward(), heading), up), -1.0f, 1.0f));
    ESPTriggered = std::abs(slide) > allowedAngle;
}

void BikeController::DoABS()
{
    for (const engine::Ref<BikeWheel>& wheel : allWheels)
    {
        // Each wheel is judged by its own slip: with a threshold of 0.2, a wheel at -1.3 gets no
        // brake, while one at -1.1 gets all of it.
        ABSTriggered = -wheel->longitudinalSlip >= ABSThreshold + 1.0f;
        wheel->brake = ABSTriggered ? 0.0f : brake;
    }
}

void BikeController::LimitThrottle()
{
    // Comes first, so that the idle throttle at the end cannot feed the engine while the limiter
    // cuts it.
    if (drivetrain->revLimiterTriggered)
    {
        throttle = 0.0f;
        return;
    }
    if (drivetrain->revLimiterReleased)
    {
        // Goes straight to the rider's input, past the smoothing and the limits below.
        throttle = throttleInput;
        return;
    }
    // The gear is an index into the ratios, and at() throws if it lies outside them. A ratio of 0
    // does not count as forward.
    const bool drivesForward =
        drivetrain->gearRatios.at(static_cast<std::size_t>(drivetrain->gear)) > 0.0f;
    const bool isFastBackwards = maxReverseSpeed > 0.0f && velo > maxReverseSpeed;
    if (isFastBackwards && drivetrain->gear == drivetrain->firstReverse)
    {
        // The brake grows with the excess: with a limit of 5 m/s it is at least 0.4 at 5.4 m/s,
        // and full from 6 m/s once it has been clamped.
        brake = std::max(brake, velo - maxReverseSpeed); // down a hill
    }
    const float most = drivesForward ? maxThrottle : isFastBackwards ? 0.0f : maxThrottleInReverse;
    // The throttle never rests below idle. Above it the cap applies: with idle at 0.1 and a cap of
    // 0.6, 0.05 becomes 0.1 and 0.8 becomes 0.6.
    throttle =
        throttle < drivetrain->idlethrottle ? drivetrain->idlethrottle : std::min(throttle, most);
}

void BikeController::PassOn(float oldSteering, bool keepsBrakes)
{
    for (const engine::Ref<BikeWheel>& wheel : allWheels)
    {
        wheel->brake = keepsBrakes ? wheel->brake : brake; // ABS has its own
        wheel->steering = steering;
        wheel->handbrake = handbrakeInput;
        wheel->deltaSteering = steering - oldSteering;
    }
    drivetrain->throttle = throttle;
    drivetrain->startEngine = startEngineInput;
    // An automatic clutch is left to the drivetrain until the rider touches the lever. The lever
    // works in reverse: pulled fully, at 1, it sets the position to 0.
    if (clutchInput != 0.0f || !drivetrain->autoClutch)
    {
        drivetrain->clutch.position = 1.0f - clutchInput;
    }
}
