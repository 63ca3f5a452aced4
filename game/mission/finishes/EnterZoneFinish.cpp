/*
 * Notes when a vehicle enters a box after the waypoints are done, and at the end of the game
 * brakes it through the remote input. OnTriggerEnter records the visit in wasVisited, EndGame
 * takes the controls from the player, and OnFrame repeats Brake while isBraking is set.
 * HandleGameFinished gives the controls back; OnDestroy does so if the zone goes away before that.
 */
#include "game/mission/finishes/EnterZoneFinish.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::Levels
{

using engine::Vector3;
using Gameplay::GameManager;

void EnterZoneFinish::Describe(engine::TypeBuilder<EnterZoneFinish>& type)
{
    type.Base<GameFinishMonitor>().Field("zoneVisuals", &EnterZoneFinish::zoneVisuals);
}

void EnterZoneFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    vehicleLayer = engine::Layers::Number("Vehicle");
    if (zoneVisuals != nullptr)
    {
        zoneVisualsInstance = &engine::Instantiate(*zoneVisuals);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &EnterZoneFinish::HandleGameFinished);
    }
}

void EnterZoneFinish::OnFirstFrame()
{
    if (zoneVisualsInstance != nullptr)
    {
        FitVisuals();
    }
}

void EnterZoneFinish::FitVisuals()
{
    constexpr float heightAboveGround = 0.05f; // m
    engine::Transform& visuals = zoneVisualsInstance->Transform();
    const engine::Bounds bounds = Util::CalculateObjectBounds(*zoneVisualsInstance);
    const Vector3 anchorOffset = visuals.Position() - bounds.centre;
    const Vector3 zone =
        GetComponent<engine::BoxCollider>()->Size().Scaled(Transform().LocalScale());

    const auto ratio = [](float wanted, float present) {
        // A picture 4 wide in a zone 10 wide gets a scale of 2.5. One with no extent along an axis
        // gets 1, which avoids a division by zero.
        return present > 0.0f ? wanted / present : 1.0f;
    };
    visuals.SetLocalScale(
        {ratio(zone.x, bounds.size.x), visuals.LocalScale().y, ratio(zone.z, bounds.size.z)});
    visuals.SetPosition(Transform().Position() - anchorOffset -
                        Vector3::Up() * (bounds.size.y * 0.5f - heightAboveGround));
    visuals.SetRotation(Transform().LocalRotation());
}

void EnterZoneFinish::OnFrame()
{
    GameFinishMonitor::OnFrame();
    if (zoneVisualsInstance != nullptr)
    {
        zoneVisualsInstance->SetActive(AllWaypointsVisited());
    }
    if (isBraking)
    {
        // Repeated in each frame, because the pedal has to be let go once the vehicle is slow
        // enough.
        Brake();
    }
}

void EnterZoneFinish::OnTriggerEnter(engine::Collider& other)
{
    // The waypoints are judged at the moment of entering: a vehicle that comes in too early has to
    // leave and enter again. Once set, the flag is not undone by later contacts.
    wasVisited = wasVisited || (other.Object().Layer() == vehicleLayer && AllWaypointsVisited());
}

void EnterZoneFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    isBraking = true;
    PlayerInput::Instance().UseRemote = true;
    // Brakes at once instead of waiting for the next OnFrame.
    Brake();
}

void EnterZoneFinish::Brake()
{
    constexpr float almostStanding = 1.0f; // m/s; from there on the pedal would lead backwards
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    // Full brake or none: 3 m/s gives 1, while 0.8 m/s, exactly 1 m/s or no vehicle gives 0.
    const bool isRolling =
        vehicle != nullptr && vehicle->Rigidbody()->Velocity().Length() > almostStanding;
    PlayerInput::Instance().remoteBrakes = isRolling ? 1.0f : 0.0f;
}

void EnterZoneFinish::HandleGameFinished()
{
    // Tells OnDestroy that the controls have been given back, so that it does not touch the shared
    // input again later.
    wasVisited = false;
    isBraking = false;
    PlayerInput::Instance().UseRemote = false;
    engine::Destroy(zoneVisualsInstance);
}

void EnterZoneFinish::OnDestroy()
{
    GameFinishMonitor::OnDestroy();
    if (wasVisited)
    {
        PlayerInput::Instance().UseRemote = false; // a restart comes before the game has finished
    }
    engine::Destroy(zoneVisualsInstance);
}

} // namespace VorurazIvoz::Levels
