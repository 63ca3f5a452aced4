#pragma once

#include "engine/core/Event.h"
#include "game/aircraft/Airplane.h"
#include "game/aircraft/FlightSimulator.h"
#include "game/level/CrashHandling.h"
#include "game/mission/finishes/GameFinishMonitor.h"

namespace engine
{
class AudioClip;
}
class Waypoint;

/// Ends a flight once the aeroplane has landed after its last waypoint. It stands where the wheels
/// should touch down.
class FlightFinishMonitor final : public VorurazIvoz::Levels::GameFinishMonitor
{
public:
    static void Describe(engine::TypeBuilder<FlightFinishMonitor>& type);

    bool CanEndGame() override { return endGame; }
    void EndGame() override;
    void FinishGameWithSuccess() { endGame = true; }

    /// After a crash, or when the level begins anew.
    void TakeBack() { endGame = false; }

    void OnFirstFrame() override;

private:
    bool endGame = false;
};

/// What the aeroplane, its controls and its instruments share in flight. Starts levels that begin
/// in the air, and brings the aeroplane back to its last waypoint after each crash.
class FlightManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FlightManager>& type);

    /// Null unless the player flies.
    static engine::Ref<FlightManager> Instance();

    void SetInvertInputMode(bool invert);

    /// How the device is held at rest, in g. It is kept for later levels.
    const engine::Vector3& AccelerometerDefault() const { return _accelerometerDefault; }
    void SetAccelerometerDefault(const engine::Vector3& acceleration);

    float AirplaneSpeedRelativeToMax() const; ///< 0..1

    /// Where the way leads now: to the next waypoint, and then to the runway.
    engine::Vector3 Target() const;

    /// The last waypoint is near, or behind.
    bool IsComingDown() const;

    /// Too far to a side of the runway to land on it. The grass near it will do.
    bool IsBesideRunway() const;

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
    void OnFrame() override;

    // --- Settings

    engine::LayerMask wheelsLayer;
    engine::LayerMask landingAreaLayer;
    engine::Ref<engine::SceneObject> explosionMoldin; ///< a template; none for no explosion
    engine::Ref<engine::AudioClip> explosionSound;
    float explosionParticleAnimationTime = 3.0f; ///< until the explosion has gone, s
    engine::Ref<engine::Transform> arrow_north;  ///< needles of the instruments; may be absent
    engine::Ref<engine::Transform> arrow_compass_rot_bone; ///< to the next waypoint
    engine::Ref<engine::Transform> arrow_speedMeter;

    // --- State

    engine::Ref<Airplane> flightSim;
    engine::Ref<FlightFinishMonitor> finishMonitor;
    engine::Ref<engine::Transform> landingPlaceMarker;
    FlightSimulatorTypes flightSimulatorType = FlightSimulatorTypes::casual2;
    float axisHorizontal = 0.0f; ///< -1 rolls to the right, 1 to the left
    float axisVertical = 0.0f;   ///< -1 nose up, 1 nose down
    bool joystickIsInUse = false;
    bool isInputModeInvert = false;
    AirplaneData savedAirplaneData;
    AirplaneData savedAirplaneData_before; ///< the one kept before it

private:
    void HandleLevelLoaded();
    void HandleGameStarted();
    void HandleWaypointVisited(Waypoint& waypoint, bool visited);
    void HandleShouldGameEnd(CrashHandling::CrashHandlingResult result);
    void LoadCalibration();
    void HoldLevel(); ///< however the device is held now, the aeroplane flies level
    engine::Routine LevelInAirCor();
    engine::Routine RespawnAction();
    engine::Routine Explosion(engine::Vector3 position);

    void EndAfterLanding();
    void ShowInstruments();

    engine::Vector3 _accelerometerDefault{0.0f, -0.5f, -0.5f};
    float savedTime = 0.0f; ///< on the level's clock, when the last place was kept, s
};
