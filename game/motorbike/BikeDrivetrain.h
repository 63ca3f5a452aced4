#pragma once

#include "engine/carphysics/Clutch.h"
#include "engine/core/Component.h"
#include "game/motorbike/BikeEngine.h"

#include <cstdint>

namespace carphysics
{
class FuelTank;
}
namespace engine
{
class Rigidbody;
}
class BikeAxles;
class BikeController;
class BikeWheel;

/// Engine, clutch and gearbox of the player's motorbike; the rear wheel is driven. Until the level
/// begins the wheel is left out.
class BikeDrivetrain final : public engine::Component, public BikeEngine
{
public:
    enum class Transmissions : std::int32_t
    {
        RWD = 0,
        FWD = 1,
        AWD = 2,
        XWD = 3
    };

    static void Describe(engine::TypeBuilder<BikeDrivetrain>& type);

    // --- Settings, besides those of the engine

    bool canStall = false; ///< otherwise the engine never turns slower than idle
    bool revLimiter = false;
    float revLimiterTime = 0.1f; ///< for which it cuts the throttle, s; 0: a hard limit
    float engineInertia = 0.3f;  ///< kg m²
    engine::Vector3 engineOrientation = engine::Vector3::Forward(); ///< set-up texts carry it along

    Transmissions transmission = Transmissions::RWD; ///< likewise

    /// Reverse gears below 0, neutral 0, forward gears above.
    std::vector<float> gearRatios{-2.66f, 0.0f, 2.66f, 1.91f, 1.39f, 1.0f, 0.71f};
    float finalDriveRatio = 6.09f;
    float drivetrainInertia = 0.02f; ///< kg m²
    bool shifter = false;            ///< changes gear at once, and only when asked to
    bool automatic = true;           ///< changes gear by itself
    bool autoReverse = true;         ///< braking at standstill selects reverse
    float shiftDownRPM = 2000.0f;
    float shiftUpRPM = 0.0f; ///< 0: where the engine is strongest
    float shiftTime = 0.5f;  ///< s
    float clutchMaxTorque = 0.0f;
    bool autoClutch = true;
    float engageRPM = 1500.0f;                  ///< where the automatic clutch takes hold
    float disengageRPM = 1000.0f;               ///< where it lets go
    float fuelConsumptionAtCostantSpeed = 4.3f; ///< l/100 km; set-up texts carry it along
    float fuelConsumptionSpeed = 130.0f;        ///< km/h; likewise

    // --- Gears, by their place in the list

    int neutral = 1;
    int first = 2;
    int firstReverse = 0;
    int gear = 1;

    // --- State

    float throttle = 0.0f;          ///< given by the controller, 0..1
    bool startEngine = false;       ///< likewise: the player turns the starter
    float rpm = 0.0f;               ///< of the engine
    float engineAngularVelo = 0.0f; ///< rad/s
    float ratio = 0.0f;             ///< from the engine to the wheel; 0 in neutral
    float velo = 0.0f;              ///< of the motorbike, m/s
    float wheelTireVelo = 0.0f;     ///< speed of the rear tread, m/s
    carphysics::Clutch clutch;
    bool changingGear = false;
    bool revLimiterTriggered = false; ///< the throttle is cut
    bool revLimiterReleased = false;  ///< in the step in which it comes back

    /// Set when a gear is changed; whoever plays the sound clears the first and sets the second.
    bool shiftTriggered = false;
    bool soundPlayed = false;

    /// Asks for a gear; one that there is not, and one during another change, are ignored.
    void Shift(int m_gear);

    /// The driven wheel touches the ground.
    bool OnGround() const;

    /// Works out engine and gears from the settings, and makes ready to drive off.
    engine::Routine Start();

    /// Lets the engine turn as fast as it does when it has just been started.
    void StartEngine();

    /// As strong as the engine needs it.
    void CalcClutchTorque();

    /// Finds the wheel that is driven: whatever is asked for, that in the rear.
    void SetTransmission(Transmissions transmission);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnDisable() override;

private:
    void HandleGameStarted() { blockWheels = false; }
    void FindNeutral();
    void Idle();

    void WorkClutch(float seconds);
    void EngageClutch(float seconds);
    void DoGearShifting();
    void ChooseGear();
    bool CanChooseGear() const;
    bool HasFuel() const;
    void RunEngine(float seconds);
    void TurnStarter();
    void LimitEngine();
    void Couple(float seconds);
    void DriveWheel(float seconds);
    void LimitRevs(float seconds);

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<BikeController> carController;
    engine::Ref<BikeAxles> axles;
    engine::Ref<BikeWheel> poweredWheel;
    std::vector<engine::Ref<carphysics::FuelTank>> fuelTanks;

    bool blockWheels = false; ///< until the level begins

    // Engine.
    float netTorque = 0.0f;        ///< Nm
    float netTorqueImpulse = 0.0f; ///< Nms
    float startTorque = 0.0f;      ///< of the starter, Nm
    float startThrottle = 0.0f;    ///< that keeps the engine from dying, 0..1
    double nextStartImpulse = 0.0; ///< the starter turns in bursts; game time, s
    double duration = 0.0;         ///< end of the present one
    float limitedFor = 0.0f;       ///< s

    // Clutch and gearbox.
    bool engaging = false;
    float clutchDragImpulse = 0.0f; ///< Nms
    float differentialSpeed = 0.0f; ///< rad/s, of the shaft to the wheel
    float wheelSpeed = 0.0f;        ///< the same, as the wheel turns it
    int nextGear = 1;
    bool shiftImmediately = false;
    bool canShiftAgain = true;
    double lastShiftTime = 0.0; ///< when the change under way began; 0: it has not
    double shiftDelay = -1.0;   ///< when the gearbox chose a gear last
};
void Describe(engine::TypeBuilder<BikeDrivetrain::Transmissions>& type);
