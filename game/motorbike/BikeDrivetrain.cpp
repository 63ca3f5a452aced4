/*
 * Simulates engine, clutch, gearbox and chain, and turns the rear wheel with the result. Each
 * physics step first settles clutch and gear, then works out the engine's impulse, exchanges it
 * with the shaft through the clutch and passes the shaft's speed on to the wheel. The steps share
 * engineAngularVelo, differentialSpeed, clutch.position and ratio, so their order matters: a gear
 * chosen in one step changes the ratio only in the next. A clutch position of 0 is open and 1 is
 * fully closed.
 */
#include "game/motorbike/BikeDrivetrain.h"

#include "engine/carphysics/FuelTank.h"
#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeWheel.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The shaft turns a little faster than the wheel, which keeps the chain tight.
constexpr float drivetrainFraction = 1.01f;

/// An engine that turns slower than this has died, rpm.
constexpr float deadEngine = 20.0f;

/// The gearbox waits until both sides of the clutch turn about alike, rad/s.
constexpr float mostClutchSlip = 50.0f;

} // namespace

void Describe(engine::TypeBuilder<BikeDrivetrain::Transmissions>& type)
{
    type.Value("RWD", BikeDrivetrain::Transmissions::RWD)
        .Value("FWD", BikeDrivetrain::Transmissions::FWD)
        .Value("AWD", BikeDrivetrain::Transmissions::AWD)
        .Value("XWD", BikeDrivetrain::Transmissions::XWD);
}

void BikeDrivetrain::Describe(engine::TypeBuilder<BikeDrivetrain>& type)
{
    type.Order(-25)
        .Field("maxPower", &BikeDrivetrain::maxPower)
        .Field("maxPowerRPM", &BikeDrivetrain::maxPowerRPM)
        .Field("maxTorque", &BikeDrivetrain::maxTorque)
        .Field("maxTorqueRPM", &BikeDrivetrain::maxTorqueRPM)
        .Field("minRPM", &BikeDrivetrain::minRPM)
        .Field("maxRPM", &BikeDrivetrain::maxRPM)
        .Field("canStall", &BikeDrivetrain::canStall)
        .Field("revLimiter", &BikeDrivetrain::revLimiter)
        .Field("revLimiterTime", &BikeDrivetrain::revLimiterTime)
        .Field("engineInertia", &BikeDrivetrain::engineInertia)
        .Field("engineFrictionFactor", &BikeDrivetrain::engineFrictionFactor)
        .Field("engineOrientation", &BikeDrivetrain::engineOrientation)
        .Field("transmission", &BikeDrivetrain::transmission)
        .Field("gearRatios", &BikeDrivetrain::gearRatios)
        .Field("finalDriveRatio", &BikeDrivetrain::finalDriveRatio)
        .Field("drivetrainInertia", &BikeDrivetrain::drivetrainInertia)
        .Field("shifter", &BikeDrivetrain::shifter)
        .Field("automatic", &BikeDrivetrain::automatic)
        .Field("autoReverse", &BikeDrivetrain::autoReverse)
        .Field("shiftDownRPM", &BikeDrivetrain::shiftDownRPM)
        .Field("shiftUpRPM", &BikeDrivetrain::shiftUpRPM)
        .Field("shiftTime", &BikeDrivetrain::shiftTime)
        .Field("autoClutch", &BikeDrivetrain::autoClutch)
        .Field("engageRPM", &BikeDrivetrain::engageRPM)
        .Field("disengageRPM", &BikeDrivetrain::disengageRPM)
        .Field("fuelConsumptionAtCostantSpeed", &BikeDrivetrain::fuelConsumptionAtCostantSpeed)
        .Field("fuelConsumptionSpeed", &BikeDrivetrain::fuelConsumptionSpeed)
        .Method("Start", &BikeDrivetrain::Start);
}

void BikeDrivetrain::OnCreate()
{
    body = GetComponent<engine::Rigidbody>();
    carController = GetComponent<BikeController>();
    axles = GetComponent<BikeAxles>();
    fuelTanks = GetComponentsInChildren<carphysics::FuelTank>();
    // Until the level has started the wheel is left out of Couple and DriveWheel, so the engine
    // can rev without moving the motorbike.
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &BikeDrivetrain::HandleGameStarted);
        blockWheels = !level->IsGameStarted();
    }
}

void BikeDrivetrain::OnFirstFrame()
{
    // The routine is started by the name under which Describe registers it, so the two strings
    // must stay alike.
    StartRoutine("Start");
}

// Fills in settings that were left at 0 and brings the engine to idle. Neutral has to be found
// here because shifting and OnDisable compare gears with it and with first.
engine::Routine BikeDrivetrain::Start()
{
    CalcValues(1.0f, engineTorqueFromFile);
    shiftUpRPM = shiftUpRPM == 0.0f ? maxPowerRPM : shiftUpRPM;
    FindNeutral();
    SetTransmission(transmission);
    if (clutch.maxTorque == 0.0f)
    {
        CalcClutchTorque();
    }
    // DoGearShifting and ChooseGear divide by the shift time, so it must not stay 0.
    constexpr float usualShiftTime = 0.5f;
    shiftTime = shiftTime == 0.0f ? usualShiftTime : shiftTime;
    fuelConsumptionAtCostantSpeed = std::max(0.0f, fuelConsumptionAtCostantSpeed);
    fuelConsumptionSpeed = std::max(1.0f, fuelConsumptionSpeed);
    CalcIdleThrottle();

    Idle();
    co_return;
}

// The clutch can carry 1.6 times the engine's best net torque: 100 gives 160.
void BikeDrivetrain::CalcClutchTorque()
{
    constexpr double reserve = 1.6;
    clutchMaxTorque = static_cast<float>(engine::Round(maxNetTorque * reserve));
    clutch.maxTorque = clutchMaxTorque;
}

// With minRPM 1000 and engageRPM 1500 the wish is 1500 rpm, but the upper bound of 0.9 * 1500
// makes it 1350. engageRPM must not be negative, or the bounds of the clamp would change places.
void BikeDrivetrain::StartEngine()
{
    // A little above idle, and below where the clutch would take hold.
    engineAngularVelo =
        std::clamp(1.5f * minRPM * RPM2angularVelo, 0.0f, 0.9f * engageRPM / angularVelo2RPM);
}

// With the clutch open and no engagement under way, WorkClutch waits for engageRPM before it takes
// hold again.
void BikeDrivetrain::Idle()
{
    StartEngine();
    clutch.position = 0.0f;
    engaging = false;
}

void BikeDrivetrain::OnDisable()
{
    // The rpm is worked out by hand since LimitEngine, which otherwise keeps it in line with the
    // engine's speed, runs only in a physics step. Gears above first fall back to first; neutral
    // and reverse stay.
    Idle();
    rpm = engineAngularVelo * angularVelo2RPM;
    throttle = velo = wheelTireVelo = 0.0f;
    changingGear = false;
    gear = std::min(gear, first); // it drives off anew
}

// Gears are indices into gearRatios, with reverse below neutral and the forward gears above it.
// For {-3, 0, 3, 2} the search from the end stops two places before rend, so neutral is 1, first
// is 2 and firstReverse is 0. Of several zeros the last one counts. Without a zero the former
// indices stay as they are.
void BikeDrivetrain::FindNeutral()
{
    const auto last = std::find(gearRatios.rbegin(), gearRatios.rend(), 0.0f);
    if (last == gearRatios.rend())
    {
        engine::LogError("VantorBike: Neutral gear (a gear with value 0) is missing in gearRatios "
                         "array. Neutral gear is mandatory (" +
                         Name() + ")");
        return;
    }
    neutral = static_cast<int>(std::distance(last, gearRatios.rend())) - 1;
    first = neutral + 1;
    firstReverse = neutral - 1;
    // OnPhysicsStep reads the ratio with at(), which throws for an index beyond the end.
    if (gear >= static_cast<int>(gearRatios.size()))
    {
        gear = neutral; // the new gearbox has fewer
    }
}

// The rear wheel is driven whichever layout is passed. All wheels are first cleared of the impulse
// and inertia that DriveWheel writes, so that nothing is left over on a wheel that is not driven.
void BikeDrivetrain::SetTransmission(Transmissions)
{
    for (const engine::Ref<BikeWheel>& wheel : axles->allWheels)
    {
        if (wheel != nullptr)
        {
            wheel->lockingTorqueImpulse = 0.0f;
            wheel->drivetrainInertia = 0.0f;
            wheel->isPowered = wheel == axles->rearAxle.wheel;
        }
    }
    poweredWheel = axles->rearAxle.wheel;
    axles->frontAxle.powered = false;
    axles->rearAxle.powered = true;
}

bool BikeDrivetrain::OnGround() const
{
    return poweredWheel != nullptr && poweredWheel->onGroundDown;
}

// Asks for a gear; DoGearShifting carries it out in the physics steps. A request is dropped if the
// gear does not exist, a shift is under way, or the rider works the clutch and has not fully
// opened it.
void BikeDrivetrain::Shift(int m_gear)
{
    const bool exists = m_gear >= 0 && m_gear < static_cast<int>(gearRatios.size());
    const bool isClutchIn = !autoClutch && clutch.position != 0.0f;
    if (!exists || changingGear || isClutchIn)
    {
        return;
    }
    soundPlayed = false;
    // While time stands still no shift begins.
    changingGear = engine::Time::Scale() != 0.0f;
    nextGear = m_gear;
    // A hand shifter, a change into neutral and a start from neutral into first or first reverse
    // skip the timed sequence.
    shiftImmediately = shifter || m_gear == neutral ||
                       (gear == neutral && (m_gear == first || m_gear == firstReverse));
}

void BikeDrivetrain::OnPhysicsStep()
{
    if (poweredWheel == nullptr || body->IsKinematic())
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    automatic = automatic && !shifter;
    ratio = gearRatios.at(static_cast<std::size_t>(gear)) * finalDriveRatio;
    // Idle throttle fades as the engine picks up. With minRPM 1000 and maxRPM 8000 it is whole up
    // to 1000 rpm, half at 1250 and a fifth at 1400, above which it is cut to 0.
    idlethrottle = rpm <= minRPM + 0.05f * maxRPM
                       ? (minRPM + 500.0f - std::max(rpm, minRPM)) * 0.002f * idlethrottleMinRPMDown
                       : 0.0f;
    velo = std::abs(Dot(body->Velocity(), Transform().Forward()));

    // The clutch works before the gearbox, so that a shift under way can open it again in the same
    // step.
    WorkClutch(seconds);
    if (changingGear)
    {
        DoGearShifting();
    }
    else
    {
        // A value of 0 tells DoGearShifting that the next shift has yet to start its clock.
        lastShiftTime = 0.0;
    }
    if (automatic)
    {
        ChooseGear();
    }
    RunEngine(seconds);
    Couple(seconds);
    DriveWheel(seconds);
    LimitRevs(seconds);
}

// The automatic clutch starts to close at engageRPM and then carries on even if the revs drop,
// because engaging stays set. It opens at disengageRPM only while it is not closing, which keeps
// the two thresholds from working against each other.
void BikeDrivetrain::WorkClutch(float seconds)
{
    const bool isLeftAlone =
        carController->clutchInput == 0.0f && carController->handbrakeInput == 0.0f;
    if ((rpm >= engageRPM || engaging) && autoClutch && isLeftAlone && clutch.position != 1.0f &&
        ratio != 0.0f)
    {
        EngageClutch(seconds);
    }
    if (rpm <= disengageRPM && !engaging && autoClutch)
    {
        clutch.position = 0.0f;
    }
}

void BikeDrivetrain::EngageClutch(float seconds)
{
    constexpr float quickest = 0.1f; // s
    engaging = true;
    if (rpm < 0.5f * maxPowerRPM)
    {
        // The more the engine has to drag along, the more slowly the clutch takes hold.
        const float load = netTorqueImpulse != 0.0f ? clutchDragImpulse / netTorqueImpulse : 0.0f;
        // Half the engine's impulse taken by drag gives a time of 0.5 s, so a step of 0.02 s
        // closes the clutch by 0.04. The lower bound limits one step to half the travel; the step
        // must not exceed 0.5 s, or the bounds would cross.
        const float time = std::clamp(load, 2.0f * seconds, 1.0f);
        // When the drag is as strong as the engine the clutch backs off instead of pulling the
        // revs down, unless the engine gives next to no torque anyway.
        const bool engineWins = clutchDragImpulse < netTorqueImpulse || netTorque < 1.0f;
        clutch.position += (engineWins ? seconds : -seconds) / time;
    }
    else
    {
        clutch.position += seconds / quickest;
    }
    clutch.position = engine::Clamp01(clutch.position);
    // A fully closed clutch also ends the shift. DoGearShifting relies on this when the revs are
    // at or above engageRPM.
    if (clutch.position == 1.0f)
    {
        engaging = false;
        changingGear = false;
    }
}

void BikeDrivetrain::DoGearShifting()
{
    if (shiftImmediately)
    {
        gear = nextGear;
        shiftTriggered = gear != neutral;
        changingGear = false;
        return;
    }
    // The clock below has not started yet, so waiting here does not use up shift time.
    if (automatic && throttle > 1.1f * idlethrottle)
    {
        return; // the foot comes off the throttle first
    }
    const double now = engine::Time::Now();
    lastShiftTime = lastShiftTime == 0.0 ? now : lastShiftTime;
    // With a shift time of 0.5 s the old gear stays until 0.165 s, neutral follows until 0.33 s,
    // then the new gear is in, and the clutch is held open until 0.5 s.
    const double progress = (now - lastShiftTime) / shiftTime;
    if (progress < 1.0)
    {
        clutch.position = 0.0f;
    }
    if (progress >= 0.66)
    {
        gear = nextGear;
        // Raised in every step until soundPlayed is set; Shift clears that for each new request.
        shiftTriggered = !soundPlayed;
    }
    else if (progress >= 0.33)
    {
        gear = neutral;
    }
    if (progress >= 1.0 && (rpm < engageRPM || carController->clutchInput != 0.0f))
    {
        changingGear = false;
    }
}

bool BikeDrivetrain::CanChooseGear() const
{
    return !changingGear && clutch.position != 0.0f && !engaging;
}

// Shifts up or down by engine speed. The automatic clutch is forced on, since Shift would
// otherwise refuse while the clutch is closed. With a shift time of 0.5 s at least 0.75 s must
// pass before canShiftAgain is set anew.
void BikeDrivetrain::ChooseGear()
{
    const double now = engine::Time::Now();
    autoClutch = true;
    canShiftAgain = canShiftAgain || (now - shiftDelay) / (1.5 * shiftTime) >= 1.0;
    if (!CanChooseGear())
    {
        return;
    }
    const int last = static_cast<int>(gearRatios.size()) - 1;
    // Higher reverse gears lie at lower indices, so shifting up there means counting down. Shift
    // turns away an index below 0.
    const int upwards = gearRatios[static_cast<std::size_t>(gear)] > 0.0f ? 1 : -1;
    // Slip of 0.12 against an ideal 0.1 gives 1.2 and counts as spinning. The test is negated so
    // that NaN counts as spinning too.
    const bool isSpinning = !(std::abs(poweredWheel->slipRatio / poweredWheel->idealSlipRatio) <=
                              1.0f); // or in the air
    if (rpm >= shiftUpRPM && gear < last && !isSpinning && clutch.speedDifference < mostClutchSlip)
    {
        if (canShiftAgain && OnGround())
        {
            Shift(gear + upwards);
        }
        canShiftAgain = false;
        shiftDelay = now;
    }
    const bool isLowest = gear == first || gear == firstReverse || gear == neutral;
    // The second check of CanChooseGear sees a shift that was begun just above, so one step cannot
    // ask for both directions.
    if (rpm <= shiftDownRPM && !isLowest && CanChooseGear() && canShiftAgain && OnGround() &&
        std::abs(clutch.speedDifference) < mostClutchSlip)
    {
        constexpr float almostStanding = 3.0f; // m/s
        // At a crawl it goes straight to first instead of through the gears between.
        Shift(velo < almostStanding ? first : gear - upwards);
        canShiftAgain = false;
        shiftDelay = now;
    }
}

// A motorbike without tanks never runs dry; with several, one that is not empty is enough.
bool BikeDrivetrain::HasFuel() const
{
    return fuelTanks.empty() ||
           std::any_of(fuelTanks.begin(), fuelTanks.end(),
                       [](const auto& tank) { return tank->CurrentFuel() != 0.0f; });
}

void BikeDrivetrain::RunEngine(float seconds)
{
    const bool hasFuel = HasFuel();
    // startThrottle still holds what TurnStarter set in the previous step; it is cleared only
    // after this use and then set for the next one.
    const float torque = hasFuel ? CalcEngineTorque(1.0f, rpm) * (throttle + startThrottle) : 0.0f;
    // A dead engine gives neither torque nor friction, so only the starter can get it turning.
    netTorque = rpm < deadEngine ? 0.0f : torque - CalcEngineFrictionTorque(1.0f, rpm);
    startTorque = startThrottle = 0.0f;
    TurnStarter();
    netTorqueImpulse = (netTorque + (hasFuel ? startTorque : 0.0f)) * seconds;
    LimitEngine();
}

void BikeDrivetrain::TurnStarter()
{
    if (rpm >= minRPM)
    {
        duration = 0.0;
        return;
    }
    // Below idle the throttle opens by itself, the more the slower the engine turns: 750 rpm with
    // minRPM 1000 gives 0.25.
    startThrottle = 1.0f - rpm / minRPM;
    if (!startEngine)
    {
        return;
    }
    constexpr double burst = 0.1; // s
    constexpr double pause = 0.2;
    const double now = engine::Time::Now();
    if (now <= nextStartImpulse)
    {
        duration = 0.0;
        return;
    }
    // duration holds the time at which the burst ends, not its length. A start at 10.0 s turns
    // until just after 10.1 s, then rests for 0.2 s, during which duration goes back to 0 for the
    // next burst.
    duration = duration == 0.0 ? now + burst : duration;
    nextStartImpulse = now > duration ? now + pause : nextStartImpulse;
    startThrottle = 1.0f;
    startTorque = idleNetTorque;
}

// With a limiter time of 0 the speed is simply capped. Otherwise only the trigger is set, which
// LimitRevs takes back. An engine that cannot stall is held at minRPM from below.
void BikeDrivetrain::LimitEngine()
{
    const float highest = maxRPM * RPM2angularVelo;
    const float lowest = canStall ? 0.0f : minRPM * RPM2angularVelo;
    if (engineAngularVelo >= highest)
    {
        if (revLimiter && revLimiterTime == 0.0f)
        {
            engineAngularVelo = highest;
        }
        else
        {
            revLimiterTriggered = true;
        }
    }
    engineAngularVelo = std::max(engineAngularVelo, lowest);
    rpm = engineAngularVelo * angularVelo2RPM;
}

void BikeDrivetrain::Couple(float seconds)
{
    wheelSpeed = 0.0f;
    float wheelImpulse = 0.0f;
    float wheelInertia = 0.0f;
    if (!blockWheels)
    {
        wheelSpeed = poweredWheel->angularVelocity * drivetrainFraction;
        wheelImpulse = poweredWheel->wheelImpulse;
        wheelInertia = poweredWheel->rotationalInertia;
        wheelTireVelo = poweredWheel->wheelTireVelo * drivetrainFraction;
    }
    // A dead engine holds its shaft still, so in gear with the clutch closed it brakes the wheel.
    // With the clutch open the branch below sets the shaft to the wheel's speed again and lets it
    // roll.
    if (rpm < deadEngine && startTorque == 0.0f)
    {
        differentialSpeed = 0.0f;
        wheelImpulse = 0.0f;
    }
    const float shaftInertia = drivetrainInertia + wheelInertia;
    clutchDragImpulse = 0.0f;
    if (ratio == 0.0f || clutch.position == 0.0f)
    {
        differentialSpeed = wheelSpeed;
        // Neutral opens the automatic clutch too, so the next gear has to be taken up through
        // EngageClutch.
        clutch.position = autoClutch ? 0.0f : clutch.position;
    }
    else
    {
        clutchDragImpulse = clutch.DragImpulse({.engineVelo = engineAngularVelo,
                                                .gearboxVelo = differentialSpeed * ratio,
                                                .engineInertia = engineInertia,
                                                .gearboxInertia = shaftInertia,
                                                .ratio = ratio,
                                                .wheelImpulse = wheelImpulse,
                                                .engineImpulse = netTorqueImpulse},
                                               seconds);
    }
    // The clutch takes from the engine what it gives to the shaft, there multiplied by the ratio.
    // With a net impulse of 4, a drag of 3 and an engine inertia of 0.5 the engine gains 2 rad/s;
    // at ratio 10 and shaft inertia 5 the shaft gains 6.
    engineAngularVelo += (netTorqueImpulse - clutchDragImpulse) / engineInertia;
    differentialSpeed += (wheelImpulse + clutchDragImpulse * ratio) / shaftInertia;
    // With blocked wheels and no drivetrain inertia this can be 0 / 0. A NaN would stay for good,
    // as each step builds on the last value.
    differentialSpeed = std::isnan(differentialSpeed) ? 0.0f : differentialSpeed;
}

void BikeDrivetrain::DriveWheel(float seconds)
{
    if (blockWheels)
    {
        return;
    }
    BikeWheel& wheel = *poweredWheel;
    if (revLimiter && ratio != 0.0f)
    {
        // At maxRPM 9000 and ratio 10 the wheel may turn at 900 rpm, about 94 rad/s.
        const float fastest = maxRPM / (std::abs(ratio) * angularVelo2RPM);
        wheel.angularVelocity = std::min(wheel.angularVelocity, fastest);
    }
    // Must come before the wheel's speed is changed below, since it measures the lead of the shaft
    // over the wheel.
    wheel.lockingTorqueImpulse = (wheelSpeed - wheel.angularVelocity) * seconds;
    // Seen from the wheel, the inertia grows with the square of the ratio: 0.02 at ratio 10 counts
    // as 2.02 with the chain's lead. An open clutch adds none.
    wheel.drivetrainInertia =
        drivetrainFraction * ratio * ratio * drivetrainInertia * clutch.position;
    // wheelSpeed already contains the shaft's lead of 1 percent. A wheel at 100 rad/s is left
    // alone by a shaft at 101 and brought to 102 by one at 103.
    wheel.angularVelocity += differentialSpeed - wheelSpeed;
}

// Ends a cut after revLimiterTime and raises revLimiterReleased for that one step. Without a
// limiter the trigger that LimitEngine may have set is dropped within the same step.
void BikeDrivetrain::LimitRevs(float seconds)
{
    revLimiterReleased = false;
    if (!revLimiter)
    {
        revLimiterTriggered = false;
    }
    if (!revLimiterTriggered)
    {
        return;
    }
    limitedFor += seconds;
    if (limitedFor >= revLimiterTime)
    {
        limitedFor = 0.0f;
        revLimiterTriggered = false;
        revLimiterReleased = true;
    }
}
