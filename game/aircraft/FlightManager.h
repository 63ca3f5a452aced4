#pragma once

#include "engine/core/Event.h"
#include "game/aircraft/FlightSimulator.h"
#include "game/level/CrashHandling.h"
#include "game/mission/finishes/GameFinishMonitor.h"

namespace engine
{
class AudioClip;
}
namespace VorurazIvoz::Cameras
{
class CarCameras;
}

/// Ends a flight level once the aeroplane has touched down after the last waypoint.
class FlightFinishMonitor final : public VorurazIvoz::Levels::GameFinishMonitor
{
public:
    static void Describe(engine::TypeBuilder<FlightFinishMonitor>& type);

    bool CanEndGame() override { return endGame; }
    void FinishGameWithSuccess() { endGame = true; }

    void OnFirstFrame() override;

private:
    void HandleGameRestart() { endGame = false; }

    bool endGame = false;
};

/// What the aeroplane, its controls and its instruments share in a flight level. Starts levels that
/// begin in the air, and brings the aeroplane back after a crash.
class FlightManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FlightManager>& type);

    /// Null outside of flight levels.
    static engine::Ref<FlightManager> Instance();

    void SetInvertInputMode(bool invert);

    /// How the device is held at rest, in g. It is kept for later levels.
    const engine::Vector3& AccelerometerDefault() const { return _accelerometerDefault; }
    void SetAccelerometerDefault(const engine::Vector3& acceleration);

    float AirplaneSpeedRelativeToMax() const; ///< 0..1

    /// Keeps a place to go on from.
    void SaveAirplaneData(const AirplaneData& data);

    /// Begins a level that starts in the air by itself, or with the throttle at rest.
    void StartLevelInAir();
    void StartLevelOnLand();

    /// Shows an explosion.
    void PlaneExplosion(const engine::Vector3& position);

    /// Puts the aeroplane back to where it was last saved, and lets it fly on.
    void AnotherGo_airplane();

    void FinishLevelWithSuccess();

    engine::Event<bool> InvertInput;             ///< whether pulling the stick lowers the nose
    engine::Event<bool> BreakButtonPressedEvent; ///< whether it goes down
    engine::Event<float, bool>
        SetThrottleValEvent; ///< its value, and whether one starts in the air
    void OnInvertInputAction(bool invert) { InvertInput(invert); }
    void OnBreakButtonPressedEvent(bool touchDown) { BreakButtonPressedEvent(touchDown); }
    void OnSetThrottleValEvent(float value, bool inAir) { SetThrottleValEvent(value, inAir); }

    void OnFirstFrame() override;

    // --- Settings

    engine::Ref<engine::Transform> landingPlaceMarker;
    engine::Ref<VorurazIvoz::Cameras::CarCameras> CarCamera;
    engine::LayerMask wheelsLayer;
    engine::LayerMask landingAreaLayer;
    engine::Ref<engine::SceneObject> explosionMoldin; ///< a template; none for no explosion
    engine::Ref<engine::AudioClip> explosionSound;
    float explosionParticleAnimationTime = 3.0f; ///< until the explosion has gone, s
    engine::Ref<engine::Transform> arrow_north;  ///< needles of the instruments; may be absent
    engine::Ref<engine::Transform> arrow_compass_rot_bone;
    engine::Ref<engine::Transform> arrow_speedMeter;

    // --- State

    engine::Ref<FlightSimulator> flightSim;
    engine::Ref<FlightFinishMonitor> finishMonitor;
    FlightSimulatorTypes flightSimulatorType = FlightSimulatorTypes::casual2;
    float axisHorizontal = 0.0f; ///< -1 rolls to the right, 1 to the left
    float axisVertical = 0.0f;   ///< -1 nose up, 1 nose down
    bool joystickIsInUse = false;
    bool isInputModeInvert = false;
    int numberOfVisitedWaypoints = 0;
    AirplaneData savedAirplaneData;
    AirplaneData savedAirplaneData_before; ///< the one kept before it

private:
    void HandleGameRestart();
    void HandleLevelLoaded();
    void HandleWaypointVisited(Waypoint& waypoint, bool visited);
    void HandleShouldGameEnd(CrashHandling::CrashHandlingResult result);
    void LoadCalibration();
    engine::Routine LevelInAirCor();
    engine::Routine RespawnAction();
    engine::Routine Explosion(engine::Vector3 position);

    engine::Vector3 _accelerometerDefault{0.0f, -0.5f, -0.5f};
};
