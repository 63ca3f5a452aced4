#pragma once

#include "engine/carphysics/Engine.h"
#include "engine/core/Component.h"

#include <span>
#include <vector>

namespace carphysics
{

class CarController;
class CarDynamics;
class Wheel;

/// Engine, clutch, gearbox and differential of a car. The game reads its state for sounds, gauges
/// and rewinding; CarDynamics runs it.
class Drivetrain final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Drivetrain>& type);

    // --- Settings

    float maxTorque = 210.0f;     ///< Nm
    float maxTorqueRPM = 3200.0f; ///< where it is reached
    float maxPower = 95.0f;       ///< kW
    float maxPowerRPM = 5600.0f;  ///< where it is reached
    float minRPM = 850.0f;        ///< when idle
    float maxRPM = 6500.0f;       ///< where the limiter cuts in
    float engageRPM = 1600.0f;    ///< where the automatic clutch takes hold
    float engineInertia = 0.18f;  ///< kg m²

    /// Reverse, neutral, first and higher gears.
    std::vector<float> gearRatios{-3.4f, 0.0f, 3.6f, 2.1f, 1.4f, 1.05f, 0.85f};
    float finalDriveRatio = 3.9f;

    float shiftUpRPM = 5600.0f;
    float shiftDownRPM = 2000.0f;
    float shiftTime = 0.35f; ///< s

    /// Chooses the forward gear by itself.
    bool automatic = true;

    /// Changes into reverse when the player goes on braking at standstill, and back likewise.
    bool autoReverse = true;

    /// Torque that passes between the powered wheels of an axle when one of them spins, Nm per
    /// rad/s.
    float differentialLock = 40.0f;

    // --- State

    int gear = 2; ///< 0 reverse, 1 neutral, 2 first, higher gears above
    bool changingGear = false;
    float throttle = 0.0f; ///< what reaches the engine, 0..1
    float rpm = 0.0f;
    float engineAngularVelo = 0.0f; ///< rad/s
    float velo = 0.0f;              ///< speed of the car, m/s, backwards below 0
    float clutchPosition = 0.0f;    ///< 0 open, 1 closed

    /// The starter is turning.
    bool startEngine = false;

    /// Set when a gear is changed; whoever plays the sound clears the first and sets the second.
    bool shiftTriggered = false;
    bool soundPlayed = false;

    static constexpr int firstReverse = 0;
    static constexpr int neutral = 1;
    static constexpr int first = 2;

    /// Begins to change into a gear. One that the gearbox lacks, and a change during another one,
    /// are ignored.
    void Shift(int newGear);

    /// The same for the driver: an automatic gearbox keeps this gear for a while, unless the engine
    /// would stall or race.
    void ShiftByHand(int newGear);

    /// Turns the starter until the engine runs. Harmless when it runs already.
    engine::Routine Start();

    /// From the engine to the wheels in the present gear, below 0 in reverse; 0 in neutral.
    float Ratio() const;

    bool IsRunning() const { return rpm >= minRPM * 0.5f; }

    void OnFirstFrame() override;

private:
    friend class CarDynamics;

    EngineFigures Figures() const;

    /// Once a physics step: throttle, clutch and gear.
    void Control(CarController& controller, std::span<Wheel* const> powered, float seconds);
    void ChooseGear(const CarController& controller, std::span<Wheel* const> powered);

    float AutomaticClutch(float pedal, std::span<Wheel* const> powered) const;

    /// Several times a physics step: passes torque from the engine to the wheels.
    void Turn(std::span<Wheel* const> powered, float seconds);

    float shiftTimeLeft = 0.0f;  ///< s
    float sinceShift = 10.0f;    ///< s
    bool isChosenByHand = false; ///< the present gear
    float haste = 0.0f;          ///< 0..1: follows the throttle slowly, and decides when to shift
};

} // namespace carphysics
