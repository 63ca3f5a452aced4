/*
 * Carries the driver's pedal through engine, clutch and gearbox to a drive torque on each powered
 * wheel. Control comes first: it runs the shift timers, picks the gear and leaves throttle and
 * clutchPosition behind. Turn then uses both to move the engine speed on and to load the wheels.
 * The rpm it stores feeds back into the clutch, the idle governor and the starter routine, which
 * waits for it to reach idle.
 */
#include "engine/carphysics/Drivetrain.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Clutch.h"
#include "engine/carphysics/Wheel.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>
#include <numeric>

namespace carphysics
{

namespace
{

/// The clutch passes at most this many times the engine's greatest torque.
constexpr float clutchReserve = 2.0f;

/// Between two automatic gear changes, s.
constexpr float shortestTimeInGear = 0.8f;

/// For which it keeps a gear that the driver has chosen, s.
constexpr float timeInChosenGear = 8.0f;

/// How slowly the shift points follow the throttle, s: who holds a speed with taps stays in gear.
constexpr float timeToHurry = 1.0f;
constexpr float timeToCalmDown = 5.0f;

/// Mean angular velocity of the wheels, rad/s.
float MeanSpeed(std::span<Wheel* const> wheels)
{
    const float sum =
        std::accumulate(wheels.begin(), wheels.end(), 0.0f, [](float total, const Wheel* wheel) {
            return total + wheel->angularVelocity;
        });
    // The span must not be empty, or this is 0/0 and the result no number; callers test for that,
    // or rely on an open clutch.
    return sum / static_cast<float>(wheels.size());
}

} // namespace

void Drivetrain::Describe(engine::TypeBuilder<Drivetrain>& type)
{
    type.Field("maxTorque", &Drivetrain::maxTorque)
        .Field("maxTorqueRPM", &Drivetrain::maxTorqueRPM)
        .Field("maxPower", &Drivetrain::maxPower)
        .Field("maxPowerRPM", &Drivetrain::maxPowerRPM)
        .Field("minRPM", &Drivetrain::minRPM)
        .Field("maxRPM", &Drivetrain::maxRPM)
        .Field("engageRPM", &Drivetrain::engageRPM)
        .Field("engineInertia", &Drivetrain::engineInertia)
        .Field("gearRatios", &Drivetrain::gearRatios)
        .Field("finalDriveRatio", &Drivetrain::finalDriveRatio)
        .Field("shiftUpRPM", &Drivetrain::shiftUpRPM)
        .Field("shiftDownRPM", &Drivetrain::shiftDownRPM)
        .Field("shiftTime", &Drivetrain::shiftTime)
        .Field("automatic", &Drivetrain::automatic)
        .Field("autoReverse", &Drivetrain::autoReverse)
        .Field("differentialLock", &Drivetrain::differentialLock)
        .Method("Start", &Drivetrain::Start);
}

EngineFigures Drivetrain::Figures() const
{
    return {maxTorque, maxTorqueRPM, maxPower, maxPowerRPM, maxRPM};
}

float Drivetrain::Ratio() const
{
    // With the default figures first gear gives 3.6 * 3.9 = 14.04 and reverse -13.26. A gear
    // outside the list throws.
    return gearRatios.at(static_cast<std::size_t>(gear)) * finalDriveRatio;
}

void Drivetrain::OnFirstFrame()
{
    StartRoutine("Start");
}

engine::Routine Drivetrain::Start()
{
    if (IsRunning())
    {
        co_return;
    }
    // The flag lets the governor in Turn open the throttle below the speed at which IsRunning
    // holds, and it stays set until idle speed is reached.
    startEngine = true;
    co_await engine::Until([this] { return rpm >= minRPM; });
    startEngine = false;
}

void Drivetrain::Shift(int newGear)
{
    // A change under way has to end first, and the range test also lets ChooseGear ask for one
    // gear above the top without harm.
    if (changingGear || newGear == gear || newGear < 0 ||
        newGear >= static_cast<int>(gearRatios.size()))
    {
        return;
    }
    gear = newGear;
    changingGear = true;
    shiftTriggered = true;
    soundPlayed = false;
    shiftTimeLeft = shiftTime;
    sinceShift = 0.0f;
    isChosenByHand = false;
}

void Drivetrain::ShiftByHand(int newGear)
{
    Shift(newGear);
    // Set after Shift, which clears the flag. It stays false when the gearbox refused the gear.
    isChosenByHand = gear == newGear;
}

void Drivetrain::Control(CarController& controller, std::span<Wheel* const> powered, float seconds)
{
    sinceShift += seconds;
    shiftTimeLeft -= seconds;
    // Both timers run on without limit; only this flag says whether a change is going on. A
    // shiftTime of 0.35 s ends at the 18th step of 0.02 s.
    changingGear = changingGear && shiftTimeLeft > 0.0f;

    const float pedal = controller.throttle;
    // From 0 to full throttle haste takes 1 s, and back to 0 it takes 5 s.
    haste =
        engine::MoveTowards(haste, pedal, seconds / (pedal > haste ? timeToHurry : timeToCalmDown));
    // Before throttle and clutch are set, so that a change begun here cuts the torque and opens
    // the clutch in this very step.
    ChooseGear(controller, powered);
    throttle = changingGear ? 0.0f : pedal;
    // An empty span must give 0 here: it keeps AutomaticClutch, and later the clutch branch in
    // Turn, from taking the mean of no wheels.
    clutchPosition = changingGear || gear == neutral || powered.empty()
                         ? 0.0f
                         : AutomaticClutch(throttle, powered) * (1.0f - controller.clutch);
}

void Drivetrain::ChooseGear(const CarController& controller, std::span<Wheel* const> powered)
{
    if (changingGear || powered.empty())
    {
        return;
    }
    if (controller.targetGear != gear)
    {
        Shift(controller.targetGear);
        return;
    }
    if (!automatic || gear < first || sinceShift < shortestTimeInGear)
    {
        return;
    }
    // By the speed of the car, so that spinning wheels do not ask for a higher gear.
    const float wheelRpm = std::abs(velo) / powered.front()->radius * radiansPerSecondToRpm;
    const float engineRpm = wheelRpm * Ratio();
    constexpr float races = 0.97f; // times the speed of the limiter
    // The driver's gear holds for 8 s, but only while the engine would turn between 850 and 6305
    // rpm with the default figures.
    if (isChosenByHand && sinceShift < timeInChosenGear && engineRpm > minRPM &&
        engineRpm < maxRPM * races)
    {
        return;
    }
    // With haste at 0 the default points are 3640 rpm up and 1300 rpm down, at full haste 5600 and
    // 2000. They must lie far enough apart: a change from first to second at 3640 lands at 2123
    // rpm, above the point for changing down.
    const float eager = engine::Lerp(0.65f, 1.0f, haste); // earlier changes for a gentle foot
    if (engineRpm > shiftUpRPM * eager)
    {
        Shift(gear + 1);
    }
    else if (gear > first && engineRpm < shiftDownRPM * eager)
    {
        Shift(gear - 1);
    }
}

float Drivetrain::AutomaticClutch(float accelerator, std::span<Wheel* const> powered) const
{
    // Wheels that roll backwards in reverse give a positive speed, as both factors are below 0.
    const float shaftRpm = MeanSpeed(powered) * Ratio() * radiansPerSecondToRpm;
    if (shaftRpm >= engageRPM)
    {
        return 1.0f;
    }
    // Below that the engine pulls away on a slipping clutch, or comes to run free.
    if (accelerator > 0.0f)
    {
        constexpr float closedAt = 1.3f; // times the speed where the clutch begins to take hold
        // By engine speed, since the shaft may stand still: with the default figures it begins at
        // 1600 rpm, is half closed at 1840 and fully at 2080.
        return engine::InverseLerp(engageRPM, engageRPM * closedAt, rpm);
    }
    // Without throttle the clutch opens as the car slows, so that it does not drag the engine
    // below idle. The square opens it early: a shaft at 1225 rpm is halfway, which leaves a
    // quarter.
    const float byShaft = engine::InverseLerp(minRPM, engageRPM, shaftRpm);
    return byShaft * byShaft;
}

void Drivetrain::Turn(std::span<Wheel* const> powered, float seconds)
{
    const EngineFigures figures = Figures();
    constexpr float governorRange = 150.0f; // rpm over which the idle governor opens the throttle
    const bool runs = IsRunning() || startEngine;
    // At a minRPM of 850 the governor is fully open up to 775 rpm, half open at 850 and shut from
    // 925. It does nothing once the engine has stalled, unless the starter turns.
    const float governor =
        runs ? engine::Clamp01((minRPM + governorRange * 0.5f - rpm) / governorRange) : 0.0f;
    const float opening = std::max(IsRunning() ? throttle : 0.0f, governor);

    // Already a light foot overcomes what the engine costs by itself.
    constexpr float openingWithoutDrag = 0.1f;
    // Drag fades out as the throttle opens: whole at 0, half at 0.05, none from 0.1 on.
    const float coasting = engine::Clamp01(1.0f - opening / openingWithoutDrag);
    const float engineTorque =
        FullTorque(figures, rpm) * opening - DragTorque(figures, rpm) * coasting;

    const float ratio = Ratio();
    float clutchTorque = 0.0f;
    // DragImpulse divides by the ratio, so neutral must not get there.
    if (clutchPosition > 0.0f && ratio != 0.0f)
    {
        float wheelInertia = 0.0f;
        for (const Wheel* wheel : powered)
        {
            wheelInertia += wheel->Inertia();
        }
        Clutch clutch{.position = clutchPosition, .maxTorque = maxTorque * clutchReserve};
        // Impulses go in and come out, hence the torque is multiplied by the time before and
        // divided by it after.
        clutchTorque = clutch.DragImpulse({.engineVelo = engineAngularVelo,
                                           .gearboxVelo = MeanSpeed(powered) * ratio,
                                           .engineInertia = engineInertia,
                                           .gearboxInertia = wheelInertia,
                                           .ratio = ratio,
                                           .engineImpulse = engineTorque * seconds},
                                          seconds) /
                       seconds;
    }
    // The engine never turns backwards, however hard the clutch holds it.
    engineAngularVelo =
        std::max(0.0f, engineAngularVelo + (engineTorque - clutchTorque) * seconds / engineInertia);
    rpm = engineAngularVelo * radiansPerSecondToRpm;

    const float mean = powered.empty() ? 0.0f : MeanSpeed(powered);
    for (Wheel* wheel : powered)
    {
        // The second part only moves torque between the wheels, as the differences from the mean
        // cancel out. At 50 and 54 rad/s and a lock of 40 the slower wheel gains 80 Nm and the
        // faster loses 80.
        wheel->driveTorque = clutchTorque * ratio / static_cast<float>(powered.size()) +
                             (mean - wheel->angularVelocity) * differentialLock;
    }
}

} // namespace carphysics
