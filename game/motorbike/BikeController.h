#pragma once

#include "engine/core/Component.h"

#include <array>

namespace engine
{
class Rigidbody;
}
class BikeDrivetrain;
class BikeDynamics;
class BikeWheel;

/// What a rider asks of the motorbike, each 0..1 but where noted.
struct BikeInput
{
    float throttle = 0.0f;
    float brake = 0.0f;
    float steer = 0.0f; ///< -1 left, 1 right
    float handbrake = 0.0f;
    float clutch = 0.0f;
    bool startEngine = false;
    int targetGear = 0;
    bool canReverse = true; ///< braking on at standstill drives back
};

/// The rider's hands and feet: turns what is asked into smooth steering and pedals, with the aids
/// that keep the wheels from sliding. Derived classes say where the input comes from.
class BikeController : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BikeController>& type);

    // --- Settings

    bool smoothInput = true;
    float throttleTime = 0.1f; ///< from 0 to 1, s
    float throttleReleaseTime = 0.1f;
    float brakesTime = 0.1f;
    float brakesReleaseTime = 0.1f;
    float steerTime = 0.1f;             ///< from straight to full lock, s
    float steerReleaseTime = 0.1f;      ///< back to straight, s
    float veloSteerTime = 0.05f;        ///< added to the first for each m/s
    float veloSteerReleaseTime = 0.05f; ///< added to the second for each m/s
    float steerCorrectionFactor = 0.0f; ///< returns quicker when steered to the other side
    float maxThrottleInReverse = 1.0f;
    float maxReverseSpeed = 0.0f; ///< 0 for as fast as the gear allows, m/s
    float maxVelo = 0.25f; ///< up to this speed a motorbike that is left alone holds its brake, m/s

    bool steerAssistance = true;              ///< steers no further than the tyres can follow
    float SteerAssistanceMinVelocity = 20.0f; ///< km/h
    bool TCS = true;                          ///< traction control
    float TCSThreshold = 0.0f;
    float TCSMinVelocity = 20.0f; ///< km/h
    float externalTCSThreshold = 0.0f;
    bool ABS = true;
    float ABSThreshold = 0.0f;
    float ABSMinVelocity = 20.0f; ///< km/h
    bool ESP = true;              ///< tells when the motorbike slides
    float ESPStrength = 2.0f;     ///< set-up texts carry it along
    float ESPMinVelocity = 35.0f; ///< km/h

    // --- What is asked for

    float throttleInput = 0.0f;
    float brakeInput = 0.0f;
    float steerInput = 0.0f;
    float handbrakeInput = 0.0f;
    float clutchInput = 0.0f;
    bool startEngineInput = false;

    // --- What comes of it

    float throttle = 0.0f;
    float brake = 0.0f;
    float steering = 0.0f;
    bool brakeKey = false; ///< the rider brakes
    bool accelKey = false;
    bool reverse = false;     ///< throttle and brake have changed places, since it drives backwards
    float maxSteer = 1.0f;    ///< as far as the tyres follow; below 0 against the slide
    float maxThrottle = 1.0f; ///< that traction control leaves
    bool TCSTriggered = false;
    bool ABSTriggered = false;
    bool ESPTriggered = false;

    /// Holds the present speed until the rider brakes or opens the throttle.
    bool SpeedControl() const { return _speedControl; }
    void SetSpeedControl(bool on);

    // --- The parts of a physics step: hands and feet, then the aids

    void SmoothSteer();
    void smoothThrottle();
    void smoothBrakes();
    void SteerAssistance();
    void DoTCS();
    void DoESP();
    void DoABS();

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

protected:
    /// Called every frame.
    virtual BikeInput GetInput() = 0;

    engine::Ref<BikeDrivetrain> drivetrain;

private:
    void HoldSpeed();
    void ChangeDirection(bool canReverse);

    void LimitThrottle();
    void PassOn(float oldSteering, bool keepsBrakes);

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<BikeDynamics> cardynamics;
    std::array<engine::Ref<BikeWheel>, 2> allWheels;
    float velo = 0.0f;       ///< m/s
    float steerTimer = 0.0f; ///< s that the assistance has run
    bool _speedControl = false;
    float _limitSpeedValue = 0.0f; ///< the speed that is held, m/s
};
