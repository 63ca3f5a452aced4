/*
 * Runs a flight from the loading of the level to the landing, and links the plane, flightSim, with
 * the level, the waypoints and the crashes. Loading and each ring reported save a place to return
 * to. A crash that lets the game go on leads, after an explosion and a pause, to
 * AnotherGo_airplane, which puts plane and clock back to what was saved; RespawnAction lets both
 * go two seconds later. FlightFinishMonitor hands itself over as the finish and as the marker of
 * the runway, and EndAfterLanding reports success to it.
 */
#include "game/aircraft/FlightManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightOptions.h"
#include "game/aircraft/ThrottleController.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/SceneSingleton.h"

#include <limits>

using VorurazIvoz::Gameplay::GameManager;
using CrashHandlingResult = CrashHandling::CrashHandlingResult;

namespace
{

// Preferences that keep how the device is held.
constexpr const char* accelDef_x = "accelDefx";
constexpr const char* accelDef_y = "accelDefy";
constexpr const char* accelDef_z = "accelDefz";

void ShowGo()
{
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        const engine::Vector3 above = display->defaultPosition + engine::Vector3::Up() * 15.0f;
        display->DisplayMessage("GO!", MessageStyle::Default, above, 0.1f, 1.0f);
    }
}

/// Turns it smoothly about its axis to an angle in degrees.
void TurnNeedle(const engine::Ref<engine::Transform>& needle, float angle)
{
    constexpr float quickness = 3.0f; // 1/s
    if (needle != nullptr)
    {
        // Covers about a twentieth of the remaining way in each frame at 60 frames a second. A
        // needle that isn't set is passed over, so an aeroplane may have only some of them.
        needle->SetLocalRotation(Lerp(needle->LocalRotation(),
                                      engine::Quaternion::Euler(0.0f, 0.0f, angle),
                                      quickness * engine::Time::Delta()));
    }
}

} // namespace

// --- The finish

void FlightFinishMonitor::Describe(engine::TypeBuilder<FlightFinishMonitor>& type)
{
    type.Base<GameFinishMonitor>();
}

void FlightFinishMonitor::OnFirstFrame()
{
    if (const engine::Ref<FlightManager> flight = FlightManager::Instance())
    {
        // The manager gets both its finish and its runway marker from here. IsBesideRunway uses
        // the marker without a check, so a level with a landing needs this component.
        flight->finishMonitor = this;
        flight->landingPlaceMarker = &Transform();
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &FlightFinishMonitor::TakeBack);
    }
}

void FlightFinishMonitor::EndGame()
{
    // If EndStep returns true, the usual end of the game is left out here.
    if (!OnObjectAnimationPlayer::EndStep(*this))
    {
        GameFinishMonitor::EndGame();
    }
}

// --- The flight

void FlightManager::Describe(engine::TypeBuilder<FlightManager>& type)
{
    type.Field("wheelsLayer", &FlightManager::wheelsLayer)
        .Field("landingAreaLayer", &FlightManager::landingAreaLayer)
        .Field("explosionMoldin", &FlightManager::explosionMoldin)
        .Field("explosionSound", &FlightManager::explosionSound)
        .Field("explosionParticleAnimationTime", &FlightManager::explosionParticleAnimationTime)
        .Field("arrow_north", &FlightManager::arrow_north)
        .Field("arrow_compass_rot_bone", &FlightManager::arrow_compass_rot_bone)
        .Field("arrow_speedMeter", &FlightManager::arrow_speedMeter)
        .Method("AnotherGo_airplane", &FlightManager::AnotherGo_airplane);
}

engine::Ref<FlightManager> FlightManager::Instance()
{
    return SceneSingleton<FlightManager>::Find();
}

void FlightManager::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &FlightManager::HandleLevelLoaded);
        level->GameStarted.Add(this, &FlightManager::HandleGameStarted);
    }
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->WaypointVisited.Add(this, &FlightManager::HandleWaypointVisited);
    }
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->ShouldGameEnd.Add(this, &FlightManager::HandleShouldGameEnd);
    }
    flightSimulatorType = SteeringModeSwitch::StoredMode();
    isInputModeInvert = InvertJoystickButton::StoredState();
    LoadCalibration();
}

void FlightManager::LoadCalibration()
{
    constexpr float none = std::numeric_limits<float>::max();
    // The x value stands for all three, as SetAccelerometerDefault writes them together. The
    // largest float marks a value that was never stored; in that case the present default is
    // stored.
    if (RemotePrefsAgent::GetFloat(accelDef_x, none) == none)
    {
        SetAccelerometerDefault(_accelerometerDefault);
        return;
    }
    _accelerometerDefault = {RemotePrefsAgent::GetFloat(accelDef_x),
                             RemotePrefsAgent::GetFloat(accelDef_y),
                             RemotePrefsAgent::GetFloat(accelDef_z)};
}

void FlightManager::SetAccelerometerDefault(const engine::Vector3& acceleration)
{
    _accelerometerDefault = acceleration;
    RemotePrefsAgent::SetFloat(accelDef_x, acceleration.x);
    RemotePrefsAgent::SetFloat(accelDef_y, acceleration.y);
    RemotePrefsAgent::SetFloat(accelDef_z, acceleration.z);
}

void FlightManager::HoldLevel()
{
    // Takes the way the device is held at this moment as the neutral one. Unlike
    // SetAccelerometerDefault it doesn't write the preferences, so the stored calibration stays as
    // it was.
    _accelerometerDefault = engine::Input::Acceleration();
}

void FlightManager::SetInvertInputMode(bool invert)
{
    isInputModeInvert = invert;
    InvertInput(invert);
}

float FlightManager::AirplaneSpeedRelativeToMax() const
{
    return flightSim != nullptr ? flightSim->SpeedRelativeToMax() : 0.0f;
}

engine::Vector3 FlightManager::Target() const
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // Falls back step by step, from the active ring to the runway and at last to the manager's own
    // place, so callers get a position even without a route.
    const bool isOnRoute =
        route != nullptr && !route->VisitedAll() && route->ActiveWaypoint() != nullptr;
    return isOnRoute                       ? route->ActiveWaypoint()->Center()
           : landingPlaceMarker != nullptr ? landingPlaceMarker->Position()
                                           : Transform().Position();
}

bool FlightManager::IsComingDown() const
{
    constexpr float timeToSlowDown = 8.0f; // s
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // Without a route, or with all rings visited, the answer is yes at once. Otherwise the last
    // ring must be the active one and less than 8 s away: at 50 m/s that is within 400 m.
    return route == nullptr || route->VisitedAll() ||
           (route->ActiveWaypointIndex() + 1 == route->Count() &&
            Distance(Target(), flightSim->Transform().Position()) <
                timeToSlowDown * flightSim->Velocity());
}

bool FlightManager::IsBesideRunway() const
{
    constexpr float beside = 80.0f; // m, from its middle
    // Measures only sideways in the marker's own axes, to the left and right alike; how far along
    // the runway the plane is doesn't matter here.
    return std::abs(landingPlaceMarker->ToLocalPoint(flightSim->Transform().Position()).x) > beside;
}

void FlightManager::SaveAirplaneData(const AirplaneData& data)
{
    savedAirplaneData_before = savedAirplaneData;
    savedAirplaneData = data;
    // Saved along with the place, so that a respawn brings back plane and clock from the same
    // moment.
    savedTime = GameManager::Instance()->ElapsedTime();
}

void FlightManager::FinishLevelWithSuccess()
{
    if (finishMonitor != nullptr)
    {
        finishMonitor->FinishGameWithSuccess();
    }
}

void FlightManager::HandleLevelLoaded()
{
    // Gives a crash before the first ring a place to return to, too.
    SaveAirplaneData({.airplaneRot = flightSim->Transform().Rotation(),
                      .airplanePos = flightSim->Transform().Position(),
                      .wasOnLand = !flightSim->LevelStartInAir()});
    flightSim->LevelStartInAir() ? StartLevelInAir() : StartLevelOnLand();
}

void FlightManager::StartLevelInAir()
{
    StartRoutine(LevelInAirCor());
}

void FlightManager::StartLevelOnLand()
{
    // Only closes the throttle. Nothing here starts the game, unlike in the air, where
    // LevelInAirCor does so after two seconds.
    SetThrottleValEvent(0.0f, false);
}

engine::Routine FlightManager::LevelInAirCor()
{
    GameManager& level = *GameManager::Instance();
    co_await engine::Seconds(1);
    if (level.IsHeldByHint())
    {
        co_return; // it begins when that has been read
    }
    ShowGo();
    co_await engine::Seconds(1);
    if (!level.IsGameStarted()) // else the player was quicker
    {
        level.StartGame();
    }
}

void FlightManager::HandleGameStarted()
{
    HoldLevel();
    if (flightSim->LevelStartInAir())
    {
        // A plane that begins in the air needs full throttle and has to be let go; one on land was
        // given zero throttle at loading.
        SetThrottleValEvent(1.0f, true);
        flightSim->GoAfterRespawn();
    }
}

void FlightManager::HandleWaypointVisited(Waypoint& waypoint, bool visited)
{
    // Chimes only for a ring that was flown through. A missed one is silent, but still becomes the
    // place to return to below.
    if (const engine::Ref<engine::AudioSource> chime = GetComponent<engine::AudioSource>();
        visited && chime != nullptr)
    {
        chime->Play();
    }
    const engine::Vector3 place = waypoint.Center();
    // The plane will come back in the middle of the ring and not where it went past, turned
    // towards Target().
    SaveAirplaneData({.airplaneRot = engine::Quaternion::LookRotation(Target() - place),
                      .airplanePos = place,
                      .wasOnLand = false});
}

void FlightManager::OnFrame()
{
    EndAfterLanding();
    if (flightSim != nullptr)
    {
        ShowInstruments();
    }
}

void FlightManager::EndAfterLanding()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // The order matters: flightSim is checked before it is used, and IsBesideRunway, which uses
    // both plane and marker unchecked, is asked last, after a landing.
    if (flightSim != nullptr && !flightSim->IsHeld() && flightSim->HasLanded() &&
        (route == nullptr || route->VisitedAll()) && !IsBesideRunway())
    {
        FinishLevelWithSuccess();
    }
}

void FlightManager::ShowInstruments()
{
    constexpr float dial = 280.0f; // degrees from no speed to the highest
    const engine::Transform& plane = flightSim->Transform();
    const auto headingFrom = [&plane](const engine::Vector3& way) {
        // The turn from a direction to the plane's nose, reduced to its angle about y: with the
        // nose along x, the north needle goes to 90 degrees. For the compass needle the direction
        // is that to Target().
        return engine::Quaternion::FromTo(way, plane.Forward()).EulerAngles().y;
    };
    TurnNeedle(arrow_north, headingFrom(engine::Vector3::Forward()));
    TurnNeedle(arrow_compass_rot_bone, headingFrom(Target() - plane.Position()));
    // The angle falls as the speed rises: standing still gives 360 degrees, half the highest speed
    // 220 and the highest 80.
    TurnNeedle(arrow_speedMeter, 360.0f - dial * AirplaneSpeedRelativeToMax());
}

void FlightManager::HandleShouldGameEnd(CrashHandlingResult result)
{
    constexpr double pause = 2.0; // s
    // A cancelled crash changes nothing, nor does one that comes while HasAskedForTime holds: no
    // explosion, and the plane stays visible.
    if (GameManager::Instance()->HasAskedForTime() ||
        result == CrashHandlingResult::CrashHandlingCanceled)
    {
        return;
    }
    if (finishMonitor != nullptr)
    {
        finishMonitor->TakeBack(); // it may have touched down before
    }
    PlaneExplosion(flightSim->Transform().Position());
    flightSim->ManageAirplaneVisual(false);
    if (result == CrashHandlingResult::ContinueGame)
    {
        // A second crash within the two seconds replaces the call that is still waiting, so the
        // plane is put back once and not twice.
        CancelCalls("AnotherGo_airplane");
        CallLater("AnotherGo_airplane", pause);
    }
}

void FlightManager::PlaneExplosion(const engine::Vector3& position)
{
    StartRoutine(Explosion(position));
}

// Takes the position by value, because the reference given to PlaneExplosion may be gone once the
// coroutine has paused.
engine::Routine FlightManager::Explosion(engine::Vector3 position)
{
    engine::Ref<engine::SceneObject> explosion;
    if (explosionMoldin != nullptr)
    {
        explosion = &engine::Instantiate(*explosionMoldin);
        explosion->Transform().SetPosition(position);
        explosion->AddComponent<engine::AudioSource>().PlayOneShot(explosionSound);
        for (const auto& fire : explosion->GetComponentsInChildren<engine::ParticleSystem>())
        {
            fire->Play();
        }
    }
    // Fire and sound belong to the object destroyed below, so they have only this time to play.
    co_await engine::Seconds(explosionParticleAnimationTime);
    engine::Destroy(explosion);
}

// Copilot calls this directly, a crash by its name after a pause. With the last ring saved at 40 s
// and a crash at 55 s, the clock goes back to 40.
void FlightManager::AnotherGo_airplane()
{
    BreakButton::Hide();
    // What the crash took is given back, as by a rewind, and the clock waits for the pilot.
    GameManager::Instance()->SetElapsedTime(savedTime);
    GameManager::Instance()->CanCountTimeChange(false);
    flightSim->AnotherGo_airplane(savedAirplaneData);
    StartRoutine(RespawnAction());
}

// Second half of AnotherGo_airplane, which has stopped the clock. Clock and plane are let go
// together at the end, so the two seconds of waiting cost the pilot nothing.
engine::Routine FlightManager::RespawnAction()
{
    co_await engine::Seconds(1);
    ShowGo();
    co_await engine::Seconds(1);
    GameManager::Instance()->CanCountTimeChange(true);
    // Measured just before the plane is let go, so that a device shifted during the wait doesn't
    // steer it at once.
    HoldLevel();
    flightSim->GoAfterRespawn();
}
