#pragma once

#include "engine/core/Quaternion.h"
#include "engine/scene/Layers.h"
#include "game/aircraft/FlightModel.h"
#include "game/vehicles/Vehicle.h"

#include <cstdint>

namespace engine
{
class AudioSource;
}
class Waypoint;

/// How the stick steers.
enum class FlightSimulatorTypes : std::int32_t
{
    casual1 = 0, ///< it sets the attitude
    casual2 = 1, ///< the same, gently near the ground, and the aeroplane levels itself
    pro = 2      ///< it turns the aeroplane
};
void Describe(engine::TypeBuilder<FlightSimulatorTypes>& type);

/// What the player steers with.
enum class SteeringType : std::int32_t
{
    buttons = 0, ///< the stick on the screen
    tilt = 1     ///< the device
};

/// Where an aeroplane goes on after a crash.
struct AirplaneData
{
    engine::Quaternion airplaneRot;
    engine::Vector3 airplanePos;
    bool wasOnLand = true;
};

/// What is heard of a propeller: its pitch follows the throttle.
struct PropellerSound
{
    engine::Ref<engine::AudioSource> sound;
    float pitchMin = 0.5f;
    float pitchMax = 2.0f;
    float pitchMultiplier = 0.8f;

    static void Describe(engine::TypeBuilder<PropellerSound>& type);
};

/// The player's aeroplane, for flying with ease: it always goes where its nose points. The level's
/// FlightManager keeps what it shares with controls and instruments.
class FlightSimulator final : public Vehicle
{
public:
    static void Describe(engine::TypeBuilder<FlightSimulator>& type);

    float SteeringSensitivity() const override { return _steeringSensitivity; }
    void SetSteeringSensitivity(float value) override;

    float Altitude() const; ///< above what is below, m

    /// The present target with the aeroplane's attitude.
    AirplaneData GetAirplaneData() const;

    /// Puts the aeroplane back where it was, in the air, and holds it there until GoAfterRespawn.
    void AnotherGo_airplane(AirplaneData& savedData);
    void GoAfterRespawn();

    /// Holds it where it is, until it is put back or GoAfterRespawn.
    void Hold();

    /// Shows the aeroplane, or hides and stops it.
    void ManageAirplaneVisual(bool enable);

    bool LevelStartInAir() const { return levelStartInAir; }
    engine::Ref<engine::Transform> Model() const { return airplaneVisualModel; }

    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnCollisionStay(const engine::Collision& collision) override;

    float altitude = 0.0f;           ///< measured in the last step, m
    float speedRelativeToMax = 0.0f; ///< 0..1

private:
    // Events
    void HandleWaypointVisited(Waypoint& waypoint, bool visited);
    void HandleGameStarted();
    void HandleGameFinished() { isGameFinished = true; }
    void HandleBreakButtonPressedEvent(bool touchDown) { isBreaking = touchDown; }

    // A physics step
    void Measure();
    void ReadControls();
    void ReadTilt();
    void ShowInstruments();
    void HoldInAir();
    void HoldForRespawn();
    void CountWheels();
    void ChooseStick();
    bool WaitForStart();
    void PressTailDown();
    void Roll();
    void Fly();
    void SteerByAttitude();
    void SteerByTorque();
    void LevelOut();
    void KeepLimits();
    void TurnWithBank();
    void SinkOrFloat();
    void Push();

    void ResetRotVal();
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
    engine::LayerMask altitudeCheckLayers = engine::LayerMask::All();
    PropellerSound propellerSound;
    engine::Ref<engine::Transform> rayPoint;            ///< where the altitude is measured from
    engine::Ref<engine::Transform> airplaneVisualModel; ///< what one sees of it

    // --- State

    SteeringType steeringType = SteeringType::buttons;
    AirplaneState gameState = AirplaneState::onLandRespawnSpeedUp;
    bool isGameStarted = false;
    bool isGameFinished = false;
    bool levelStartInAir = false;
    bool waypointsVisitedAll = false;
    bool planeIsOnLand = false;
    bool hasTakenOff = false; ///< and has not landed since
    bool useJoy = false;      ///< the player steers
    bool isBreaking = false;
    bool freezeAirplane = false;
    bool isRespawing = false;
    bool onLandRespawn = false;
    int numOfWheelsOnLand = 0;
    int wheelsTouching = 0; ///< counted since the last step

    float speedMultiplierTemp = 500000.0f; ///< the engine's greatest force, N
    float relativeSpeed = 0.0f;            ///< its present force, N
    float speedTo = 0.0f;                  ///< that the throttle asks for, N
    float tempForce = 1.0f;                ///< while it waits in the air, N
    float throttleVal = 0.0f;
    float _steeringSensitivity = 1.0f; ///< the less, the quicker it answers
    float vRot = 0.0f;                 ///< pitch and roll that are aimed at, degrees
    float hRot = 0.0f;
    float turnVal = 0.0f; ///< of the rudder on the ground, degrees per step
    engine::Vector3 currRot;
    engine::Vector3 torque;  ///< about its own axes, rad/s²
    engine::Vector3 torque2; ///< about the world's
    engine::Vector3 additionalForce;

    engine::Vector3 targetWaypoint; ///< where to fly
    engine::Vector3 startPosition_airplane;
    engine::Quaternion startRotation_airplane;
    engine::Vector3 freezePosition;
    engine::Quaternion freezeRotation;
    engine::Vector3 respPos;
};
