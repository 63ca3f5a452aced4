/*
 * Sets off a mine when a vehicle enters its trigger and arms it again after four seconds.
 * OnTriggerEnter sorts out what doesn't count, finds the vehicle's body, disarms the mine and
 * reports to the MineManager, which for now only writes an error to the log. ArmAgain waits and
 * then goes through ResetObjectState, the same way back that a reset from outside takes.
 */
#include "game/mission/Mine.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/scenes/SceneSingleton.h"

namespace VorurazIvoz::Levels::Mines
{

namespace
{

/// Of the vehicle that a collider belongs to; null when it has none.
engine::Ref<engine::Rigidbody> BodyOf(const engine::Collider& collider)
{
    // Expects the collider two levels below the vehicle, as in vehicle, group, collider.
    const engine::Ref<engine::Transform> parent = collider.Transform().Parent();
    const engine::Ref<engine::Transform> vehicle =
        parent != nullptr ? parent->Parent() : engine::Ref<engine::Transform>();
    const engine::Ref<engine::Rigidbody> body = vehicle != nullptr
                                                    ? vehicle->GetComponent<engine::Rigidbody>()
                                                    : engine::Ref<engine::Rigidbody>();
    // A collider that isn't built that way may carry the body itself.
    return body != nullptr ? body : collider.GetComponent<engine::Rigidbody>();
}

} // namespace

void Mine::Describe(engine::TypeBuilder<Mine>& type)
{
    type.Base<LevelElement>()
        .Field("canApplyForce", &Mine::canApplyForce)
        .Field("explosionForceMultiplier", &Mine::explosionForceMultiplier)
        .Field("explosionRadius", &Mine::explosionRadius)
        .Field("upwardsModifier", &Mine::upwardsModifier);
}

void Mine::OnTriggerEnter(engine::Collider& other)
{
    // Mines do nothing while the game is paused or on the easiest setting, Baby.
    const bool isHarmless =
        Gameplay::GameManager::Instance()->IsPaused() ||
        GameSettings::Instance().levelSettings.GameDifficulty() == GameDifficulty::Baby;
    // A vehicle can enter with several colliders; canApplyForce lets the first one through and
    // stops the others until the mine is armed again.
    if (isHarmless || !canApplyForce || !VehicleActionTrigger::IsVehicle(other))
    {
        return;
    }
    const engine::Ref<engine::Rigidbody> body = BodyOf(other);
    if (body == nullptr)
    {
        engine::LogInfo("Did not find rigidbody");
        // Leaves before the mine is disarmed, so it can still go off for the next collider.
        return;
    }
    // Happens even when the scene has no manager, so the pause is the same either way.
    canApplyForce = false;
    if (const engine::Ref<MineManager> mines = MineManager::Instance())
    {
        mines->Explode(Transform().Position(), *body, explosionForceMultiplier, explosionRadius,
                       upwardsModifier);
    }
    StartRoutine(ArmAgain());
}

engine::Routine Mine::ArmAgain()
{
    constexpr double pause = 4.0; // s
    co_await engine::Seconds(pause);
    ResetObjectState();
}

void Mine::ResetObjectState()
{
    LevelElement::ResetObjectState();
    canApplyForce = true;
}

} // namespace VorurazIvoz::Levels::Mines

engine::Ref<MineManager> MineManager::Instance()
{
    return SceneSingleton<MineManager>::Find();
}

void MineManager::Explode(const engine::Vector3&, engine::Rigidbody&, float, float, float)
{
    engine::LogError("the mine manager is disabled");
}
