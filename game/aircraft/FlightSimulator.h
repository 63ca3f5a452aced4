#pragma once

#include "game/aircraft/Airplane.h"
#include "game/aircraft/FlightModel.h"

#include <cstdint>

/// How the stick steers.
enum class FlightSimulatorTypes : std::int32_t
{
    casual1 = 0, ///< it sets the attitude
    casual2 = 1, ///< the same, gently near the ground, and the aeroplane levels itself
    pro = 2      ///< it turns the aeroplane
};
void Describe(engine::TypeBuilder<FlightSimulatorTypes>& type);

/// A small aeroplane, for flying with ease: it always goes where its nose points.
class FlightSimulator final : public Airplane
{
public:
    static void Describe(engine::TypeBuilder<FlightSimulator>& type);

    float SteeringSensitivity() const override { return _steeringSensitivity; }
    void SetSteeringSensitivity(float value) override;

    bool IsOnLand() const override { return planeIsOnLand; }
    bool HasLanded() const override { return planeIsOnLand; }
    bool CanTakeOff() const override { return planeIsOnLand && speedRelativeToMax > takeoffSpeed; }
    bool IsTooFastToLand() const override { return speedRelativeToMax > maxLandingSpeed; }
    float SpeedRelativeToMax() const override { return speedRelativeToMax; }

    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnCollisionStay(const engine::Collision& collision) override;

private:
    void HandleGameStarted() { isGameStarted = true; }
    void HandleGameFinished() { isGameFinished = true; }
    void HandleBreakButtonPressedEvent(bool touchDown) { isBreaking = touchDown; }

    // A physics step
    void CountWheels();
    void ChooseStick();
    void PressTailDown();
    void Roll();
    void Fly();
    void Settle();
    void SteerByAttitude();
    void SteerByTorque();
    void LevelOut();
    void KeepLimits();
    void TurnWithBank();
    void SinkOrFloat();
    void Push();

    void ResetRotVal(float speed) override;
    void TurnTowards(const engine::Quaternion& target, float share);
    bool IsLandingWheel(const engine::ContactPoint& contact) const;
    bool HasStick(float least) const;

    // --- Settings

    bool freeRotation = false;                 ///< no limits to pitch and roll
    bool airplaneHaveASingleBackWheel = false; ///< its nose has to come down to roll
    float maxLandingSpeed = 0.6f;   ///< the fastest touchdown, share of the highest speed
    int maxRollRotationAngle = 90;  ///< degrees
    int maxPitchRotationAngle = 90; ///< degrees
    float speedMultiplier = 1.0f;   ///< of the engine's force; 1 is 500 kN
    float takeOffStrength = 1.0f;
    float takeoffSpeed = 0.4f; ///< share of the highest speed
    float yawRotationSpeed = 1.0f;
    float pitchAxisSpeedPRO = 2.0f;
    float rollAxisSpeedPRO = 2.0f;

    // --- State

    AirplaneState gameState = AirplaneState::onLandRespawnSpeedUp;
    bool isGameStarted = false;
    bool isGameFinished = false;
    bool planeIsOnLand = false;
    bool useJoy = false; ///< the player steers
    bool isBreaking = false;
    int numOfWheelsOnLand = 0;
    int wheelsTouching = 0; ///< counted since the last step

    float speedMultiplierTemp = 500000.0f; ///< the engine's greatest force, N
    float relativeSpeed = 0.0f;            ///< its present force, N
    float speedRelativeToMax = 0.0f;       ///< 0..1
    float speedTo = 0.0f;                  ///< that the throttle asks for, N
    float _steeringSensitivity = 1.0f;     ///< the less, the quicker it answers
    float vRot = 0.0f;                     ///< pitch and roll that are aimed at, degrees
    float hRot = 0.0f;
    float turnVal = 0.0f; ///< of the rudder on the ground, degrees per step
    engine::Vector3 currRot;
    engine::Vector3 torque;  ///< about its own axes, rad/s²
    engine::Vector3 torque2; ///< about the world's
    engine::Vector3 additionalForce;
};
