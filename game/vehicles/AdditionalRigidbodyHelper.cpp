/*
 * Collects the rigid bodies at and below this object once, on creation, and wakes the sleeping
 * ones when the level reports that it has loaded. Without a GameManager at creation nothing is
 * registered.
 */
#include "game/vehicles/AdditionalRigidbodyHelper.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void AdditionalRigidbodyHelper::Describe(engine::TypeBuilder<AdditionalRigidbodyHelper>&) {}

void AdditionalRigidbodyHelper::OnCreate()
{
    rigidbodies = GetComponentsInChildren<engine::Rigidbody>();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &AdditionalRigidbodyHelper::HandleLevelLoaded);
    }
}

void AdditionalRigidbodyHelper::HandleLevelLoaded()
{
    for (const engine::Ref<engine::Rigidbody>& body : rigidbodies)
    {
        // A body may have gone between creation and loading, so each reference is checked again.
        if (body != nullptr && body->IsSleeping())
        {
            body->WakeUp();
        }
    }
}
