/*
 * Passes colliders in the vehicle layer on to the derived areas, and has them reset when the level
 * restarts. EndGameTrigger is armed by an entry during play, and reports the crash from
 * OnTriggerStay once the level's state allows it. EndGameWarningTrigger counts colliders, so that
 * one visit gives one warning.
 */
#include "game/mission/triggers/VehicleActionTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/MiscTexts.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void VehicleActionTrigger::OnCreate()
{
    if (GameManager::Instance() != nullptr)
    {
        HookLevel();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &VehicleActionTrigger::HookLevel);
    }
}

void VehicleActionTrigger::HookLevel()
{
    // A manager that comes later must not hook the restart twice.
    GameManager::InstanceInit.Remove(this, &VehicleActionTrigger::HookLevel);
    GameManager::Instance()->GameRestart.Add(this, &VehicleActionTrigger::ResetTriggerState);
}

bool VehicleActionTrigger::IsVehicle(const engine::Collider& collider)
{
    return collider.Object().Layer() == engine::Layers::Number("Vehicle");
}

bool VehicleActionTrigger::IsTrailer(const engine::Collider& collider)
{
    // A trailer is known by the name of the object two levels above the collider. A collider
    // without a parent or grandparent belongs to none.
    const engine::Ref<engine::Transform> body = collider.Transform().Parent();
    const engine::Ref<engine::Transform> vehicle =
        body != nullptr ? body->Parent() : engine::Ref<engine::Transform>();
    return vehicle != nullptr && vehicle->Name() == "Trailer";
}

void VehicleActionTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (IsVehicle(other))
    {
        VehicleEnteredTrigger(other);
    }
}

void VehicleActionTrigger::OnTriggerExit(engine::Collider& other)
{
    if (IsVehicle(other))
    {
        VehicleExitedTrigger(other);
    }
}

void EndGameTrigger::Describe(engine::TypeBuilder<EndGameTrigger>& type)
{
    type.Field("waitTimeBeforeGameEnd", &EndGameTrigger::waitTimeBeforeGameEnd);
}

void EndGameTrigger::VehicleEnteredTrigger(engine::Collider&)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // An entry before the game has started does not arm the area, so a vehicle placed inside is
    // not reported for it.
    isToReport = level != nullptr && level->IsGameStarted();
}

void EndGameTrigger::OnTriggerStay(engine::Collider& other)
{
    // A bump may have to be decided first, and a rewind may end in here again.
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The flag is tested first: it is set only when there was a manager, which the last test
    // needs.
    if (isToReport && IsVehicle(other) && level->GameState() == GameState::Playing)
    {
        level->StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash,
                                         waitTimeBeforeGameEnd);
        // If play has ended the flag stays set, and a rewind to a moment in here reports again. If
        // play goes on it is cleared, or each further contact would ask anew.
        isToReport = level->GameState() != GameState::Playing; // free roam takes no notice
    }
}

void EndGameWarningTrigger::VehicleEnteredTrigger(engine::Collider&)
{
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // The count is raised before the display is tested, so it stays right without one. The first
    // collider takes it from 0 to 1 and warns, the second from 1 to 2 and does not.
    if (collidersInWarningArea++ == 0 && display != nullptr)
    {
        constexpr float textAnimationTime = 0.25f; // s
        constexpr float duration = 2.0f;           // s
        display->Warn(MiscTexts::levelEndZoneWarning, textAnimationTime, duration);
    }
}

void EndGameWarningTrigger::VehicleExitedTrigger(engine::Collider&)
{
    collidersInWarningArea = std::max(collidersInWarningArea - 1, 0);
}
