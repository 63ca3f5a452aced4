#pragma once

#include "engine/core/Component.h"

namespace carphysics
{

class Drivetrain;

/// What a driver asks of the car, each 0..1 but where noted.
struct CarInput
{
    float throttle = 0.0f;
    float brake = 0.0f;
    float steer = 0.0f; ///< -1 left, 1 right
    float handbrake = 0.0f;
    float clutch = 0.0f;
    bool startEngine = false;
    int targetGear = 0;
};

/// The driver's hands and feet: turns what is asked into smooth steering and pedals. Derived
/// classes say where the input comes from.
class CarController : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarController>& type);

    // --- Settings

    float steerTime = 0.35f;             ///< from straight to full lock, s
    float steerReleaseTime = 0.2f;       ///< back to straight, s
    float veloSteerTime = 0.015f;        ///< added to the first for each m/s
    float veloSteerReleaseTime = 0.004f; ///< added to the second for each m/s

    /// The most sideways acceleration that the steering asks for, m/s²: at speed it turns less.
    float steerableAcceleration = 7.5f;

    float maxReverseSpeed = 8.0f; ///< m/s

    bool antiLockBrakes = true;
    bool tractionControl = true;

    /// Eases the throttle and brakes single wheels when the car turns more than it is steered.
    bool stabilityControl = true;

    // --- State

    float steering = 0.0f; ///< -1 left, 1 right, after smoothing
    float throttle = 0.0f;
    float brake = 0.0f;
    float handbrake = 0.0f;
    float clutch = 0.0f;
    bool brakeKey = false; ///< the player brakes
    bool reverse = false;  ///< the pedals have changed places, since the car drives backwards
    int targetGear = 2;

    /// How hard the car brakes by itself, 0..1: while nobody touches the pedals it rolls out, and
    /// then stands.
    float selfBraking = 0.0f;

    /// The share of a hill's pull that the brakes take up meanwhile.
    float hillHolding = 0.0f;

    /// Holds the present speed until the player brakes.
    bool SpeedControl() const { return keepsSpeed; }
    void SetSpeedControl(bool on);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

protected:
    /// What the player or a program asks for; called every physics step.
    virtual CarInput GetInput();

    engine::Ref<carphysics::Drivetrain> drivetrain;

private:
    void Steer(float wanted, float seconds);
    void ChangeDirection(const CarInput& input, float seconds);
    void RollOut();
    void KeepReverseLimit();
    float PedalToKeepSpeed() const;

    /// m/s in the direction in which the gear drives; below 0 the car rolls against it.
    float SpeedAlongGear() const;

    bool keepsSpeed = false;
    float keptSpeed = 0.0f;      ///< m/s
    float brakedStillFor = 0.0f; ///< s
};

} // namespace carphysics
