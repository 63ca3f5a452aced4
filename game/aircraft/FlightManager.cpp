#include "game/aircraft/FlightManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CarCameras.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/WaypointManager.h"
#include "game/rewind/GameStateRecorder.h"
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
        flight->finishMonitor = this;
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &FlightFinishMonitor::HandleGameRestart);
    }
}

// --- The flight

void FlightManager::Describe(engine::TypeBuilder<FlightManager>& type)
{
    type.Field("landingPlaceMarker", &FlightManager::landingPlaceMarker)
        .Field("CarCamera", &FlightManager::CarCamera)
        .Field("wheelsLayer", &FlightManager::wheelsLayer)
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
        level->GameRestart.Add(this, &FlightManager::HandleGameRestart);
    }
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->WaypointVisited.Add(this, &FlightManager::HandleWaypointVisited);
    }
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->ShouldGameEnd.Add(this, &FlightManager::HandleShouldGameEnd);
    }
    // An aeroplane goes on from its last waypoint instead.
    engine::Destroy(GameStateRecorder::Instance());
    LoadCalibration();
}

void FlightManager::LoadCalibration()
{
    constexpr float none = std::numeric_limits<float>::max();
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

void FlightManager::SetInvertInputMode(bool invert)
{
    isInputModeInvert = invert;
    InvertInput(invert);
}

float FlightManager::AirplaneSpeedRelativeToMax() const
{
    return flightSim != nullptr ? flightSim->speedRelativeToMax : 0.0f;
}

void FlightManager::SaveAirplaneData(const AirplaneData& data)
{
    savedAirplaneData_before = savedAirplaneData;
    savedAirplaneData = data;
}

void FlightManager::FinishLevelWithSuccess()
{
    if (finishMonitor != nullptr)
    {
        finishMonitor->FinishGameWithSuccess();
    }
}

void FlightManager::HandleGameRestart()
{
    // The next aeroplane does not go on from this one's crash.
    StopAllRoutines();
    CancelCalls();
}

void FlightManager::HandleLevelLoaded()
{
    numberOfVisitedWaypoints = 0;
    if (flightSim != nullptr && flightSim->LevelStartInAir())
    {
        StartLevelInAir();
    }
    else
    {
        StartLevelOnLand();
    }
}

void FlightManager::StartLevelInAir()
{
    StartRoutine(LevelInAirCor());
}

void FlightManager::StartLevelOnLand()
{
    SetThrottleValEvent(0.0f, false);
}

engine::Routine FlightManager::LevelInAirCor()
{
    co_await engine::Seconds(1);
    ShowGo();
    co_await engine::Seconds(1);
    SetThrottleValEvent(1.0f, true);
    GameManager::Instance()->StartGame();
}

void FlightManager::HandleWaypointVisited(Waypoint&, bool)
{
    ++numberOfVisitedWaypoints;
    if (!WaypointManager::Instance()->VisitedAll() && flightSim != nullptr)
    {
        SaveAirplaneData(flightSim->GetAirplaneData());
    }
}

void FlightManager::HandleShouldGameEnd(CrashHandlingResult result)
{
    constexpr double pause = 2.0; // s
    if (result == CrashHandlingResult::CrashHandlingCanceled || flightSim == nullptr)
    {
        return;
    }
    PlaneExplosion(flightSim->Model() != nullptr ? flightSim->Model()->Position()
                                                 : flightSim->Transform().Position());
    if (result == CrashHandlingResult::ContinueGame)
    {
        flightSim->Hold();
        CancelCalls("AnotherGo_airplane");
        CallLater("AnotherGo_airplane", pause);
    }
}

void FlightManager::PlaneExplosion(const engine::Vector3& position)
{
    StartRoutine(Explosion(position));
}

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
    co_await engine::Seconds(explosionParticleAnimationTime);
    engine::Destroy(explosion);
}

void FlightManager::AnotherGo_airplane()
{
    if (flightSim != nullptr)
    {
        flightSim->AnotherGo_airplane(savedAirplaneData);
        StartRoutine(RespawnAction());
    }
}

engine::Routine FlightManager::RespawnAction()
{
    flightSim->ManageAirplaneVisual(true);
    co_await engine::Seconds(1);
    ShowGo();
    co_await engine::Seconds(1);
    if (flightSim != nullptr)
    {
        flightSim->GoAfterRespawn();
    }
}
