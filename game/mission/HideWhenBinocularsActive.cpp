/*
 * Switches the object's first child, and its colliders if wanted, by whether the steering setup in
 * use is the binoculars. OnFirstFrame collects the colliders and listens to three events of the
 * level; HandleLevelLoaded looks at the setup, while LayAside takes it that nobody is looking.
 * Both end in Switch.
 */
#include "game/mission/HideWhenBinocularsActive.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void HideWhenBinocularsActive::Describe(engine::TypeBuilder<HideWhenBinocularsActive>& type)
{
    type.Field("showWhenBinocularsActive", &HideWhenBinocularsActive::showWhenBinocularsActive)
        .Field("includeColliders", &HideWhenBinocularsActive::includeColliders);
}

void HideWhenBinocularsActive::OnFirstFrame()
{
    if (includeColliders)
    {
        colliders = GetComponentsInChildren<engine::Collider>();
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // A talk may come before the next look, and who ran out of time is seen from outside.
        level->LevelPreload.Add(this, &HideWhenBinocularsActive::LayAside);
        level->EndGameAnimationStarted.Add(this, &HideWhenBinocularsActive::LayAside);
        level->LevelLoaded.Add(this, &HideWhenBinocularsActive::HandleLevelLoaded);
    }
}

void HideWhenBinocularsActive::LayAside()
{
    // Nobody looking doesn't mean hidden: an object meant for the binoculars goes, and one meant
    // for the plain view appears.
    Switch(false);
}

void HideWhenBinocularsActive::HandleLevelLoaded()
{
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    if (controls == nullptr)
    {
        // Without a manager the object stays as it was last switched.
        return;
    }
    const SteeringOptionsManager::SteeringSetup* setup = controls->CurrentSteeringSetup();
    // No setup counts as not looking.
    Switch(setup != nullptr && setup->setupName == SteeringSetupName::Binoculars);
}

void HideWhenBinocularsActive::Switch(bool isLooking)
{
    // Shown when both agree: with the field false, it is shown while nobody looks and hidden while
    // somebody does.
    const bool isShown = isLooking == showWhenBinocularsActive;
    Transform().Child(0).Object().SetActive(isShown);
    for (const engine::Ref<engine::Collider>& collider : colliders)
    {
        // The list is filled once, so a collider may have gone since.
        if (collider != nullptr)
        {
            collider->SetEnabled(isShown);
        }
    }
}
