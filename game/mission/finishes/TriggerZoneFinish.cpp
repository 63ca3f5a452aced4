/*
 * Ends the level, or the current step of it, once the vehicle has entered a sphere and nearly come
 * to rest. The sphere is switched on when all waypoints are visited; entering it sets wasVisited,
 * which stays set even if the vehicle leaves again. From then on a stop message is shown during
 * play, and CanEndGame, asked by the base class every frame, takes it away when the vehicle is
 * slow enough. A restart or the end of the game clears wasVisited.
 */
#include "game/mission/finishes/TriggerZoneFinish.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/PlayerInput.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/WaypointManager.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::Levels
{

using Gameplay::GameManager;

void TriggerZoneFinish::Describe(engine::TypeBuilder<TriggerZoneFinish>& type)
{
    type.Base<GameFinishMonitor>().Needs<engine::SphereCollider>().Field(
        "message", &TriggerZoneFinish::message);
}

void TriggerZoneFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    const engine::Ref<engine::SphereCollider> trigger = GetComponent<engine::SphereCollider>();
    // Off until the route is driven, so that passing through the zone early has no effect.
    trigger->SetEnabled(false);
    trigger->SetTrigger(true);
    vehicleLayer = engine::Layers::Number("Vehicle");
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &TriggerZoneFinish::HandleLevelLoaded);
        level->GameRestart.Add(this, &TriggerZoneFinish::HandleGameRestart);
        level->GameFinished.Add(this, &TriggerZoneFinish::HandleGameFinished);
        level->GameStateChanged.Add(this, &TriggerZoneFinish::HandleGameStateChanged);
    }
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->WaypointVisited.Add(this, &TriggerZoneFinish::HandleWaypointVisited);
    }
}

void TriggerZoneFinish::HandleLevelLoaded()
{
    // A level without waypoints gets its zone here, since no waypoint event would ever switch it
    // on.
    GetComponent<engine::SphereCollider>()->SetEnabled(AllWaypointsVisited());
}

void TriggerZoneFinish::HandleWaypointVisited(Waypoint&, bool)
{
    if (AllWaypointsVisited())
    {
        GetComponent<engine::SphereCollider>()->SetEnabled(true);
    }
}

void TriggerZoneFinish::OnTriggerEnter(engine::Collider& other)
{
    // The route is checked again because HandleGameRestart does not switch the sphere off.
    if (!wasVisited && other.Object().Layer() == vehicleLayer && AllWaypointsVisited())
    {
        SetWasVisited(true);
    }
}

void TriggerZoneFinish::SetWasVisited(bool visited)
{
    wasVisited = visited;
    ShowMessageWhilePlayed();
}

void TriggerZoneFinish::ShowMessageWhilePlayed()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // Any state other than Playing takes the message down; the next change of state back to
    // Playing shows it again.
    if (!wasVisited || level == nullptr || level->GameState() != Gameplay::GameState::Playing)
    {
        StopMessage();
    }
    else if (display != nullptr && warrningMessageID == noMessage)
    {
        // Over eleven days, so in practice only StopMessage ends the message. The ID check above
        // keeps repeated calls from stacking it.
        constexpr float untilStopped = 1000000.0f; // s
        warrningMessageID =
            display->DisplayMessage(message, MessageStyle::Emergency, 0.0f, untilStopped,
                                    MessageDisplayManager::Priority::Command);
    }
}

void TriggerZoneFinish::StopMessage()
{
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    if (display != nullptr && warrningMessageID != noMessage)
    {
        display->StopMessageDisplay(warrningMessageID);
    }
    // The ID is forgotten even without a display, so that the message can be shown anew later.
    warrningMessageID = noMessage;
}

// Not a pure question: it shows the message while the answer is no and removes it when the answer
// is yes.
bool TriggerZoneFinish::CanEndGame()
{
    constexpr float slowEnough = 2.0f; // m/s, and rad/s
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    if (!wasVisited || vehicle == nullptr ||
        vehicle->Rigidbody()->Velocity().Length() >= slowEnough ||
        vehicle->Rigidbody()->AngularVelocity().Length() >= slowEnough)
    {
        ShowMessageWhilePlayed(); // another command may have held its place
        return false;
    }
    StopMessage();
    return true;
}

void TriggerZoneFinish::EndGame()
{
    // When the animation player takes over with a next step, the level itself must not finish.
    if (!OnObjectAnimationPlayer::EndStep(*this))
    {
        GameFinishMonitor::EndGame();
    }
}

void TriggerZoneFinish::HandleGameRestart()
{
    // Cleared first, so that a change of state during the restart does not bring the message back.
    wasVisited = false;
    StopMessage();
}

void TriggerZoneFinish::HandleGameFinished()
{
    wasVisited = false;
    PlayerInput::Instance().UseRemote = false;
    GetComponent<engine::SphereCollider>()->SetEnabled(false);
}

} // namespace VorurazIvoz::Levels
