/*
 * Adapts the trigger that ends the game to the mode and the steering in use. The waiting time is
 * handed to EndGameTrigger on the first frame; after each loading of a level the box collider
 * becomes either a solid wall or a trigger that may be switched off.
 */
#include "game/mission/triggers/EndGameTriggerSwitcher.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/triggers/VehicleActionTrigger.h"

using VorurazIvoz::Gameplay::GameManager;

void EndGameTriggerSwitcher::Describe(engine::TypeBuilder<EndGameTriggerSwitcher>& type)
{
    type.Base<NestedLevelElement>()
        .Field("steeringToTrigger", &EndGameTriggerSwitcher::steeringToTrigger)
        .Field("switchTo", &EndGameTriggerSwitcher::switchTo)
        .Field("changeTriggerTimeTo", &EndGameTriggerSwitcher::changeTriggerTimeTo)
        .Field("isNotTriggerOnSandbox", &EndGameTriggerSwitcher::isNotTriggerOnSandbox);
}

void EndGameTriggerSwitcher::ElementParametersLoaded()
{
    // Stored as a number, so renumbering SteeringSetupName would change the meaning of saved
    // levels.
    steeringToTrigger = static_cast<SteeringSetupName>(Parameter<int>("steeringToTrigger"));
    switchTo = Parameter<bool>("switchTo");
    changeTriggerTimeTo = Parameter<float>("changeTriggerTimeTo");
}

void EndGameTriggerSwitcher::ElementParametersSaving()
{
    elementParameters->Set("steeringToTrigger", static_cast<int>(steeringToTrigger));
    elementParameters->Set("switchTo", switchTo);
    elementParameters->Set("changeTriggerTimeTo", changeTriggerTimeTo);
}

void EndGameTriggerSwitcher::OnFirstFrame()
{
    // Copied just once, so the parameters have to be loaded before the first frame to take effect.
    GetComponent<EndGameTrigger>()->waitTimeBeforeGameEnd = changeTriggerTimeTo;
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &EndGameTriggerSwitcher::HandleLevelLoaded);
    }
}

void EndGameTriggerSwitcher::HandleLevelLoaded()
{
    engine::BoxCollider& area = *GetComponent<engine::BoxCollider>();
    const bool isWall =
        isNotTriggerOnSandbox && GameSettings::Instance().levelSettings.IsModeSandbox();
    area.SetTrigger(!isWall);
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    // A wall keeps its enabled state, and so does a trigger when no steering setup is known.
    if (!isWall && controls != nullptr && controls->CurrentSteeringSetup() != nullptr)
    {
        const bool isMeant = controls->CurrentSteeringSetup()->setupName == steeringToTrigger;
        // With switchTo true the trigger works only under the named steering; with false it works
        // under all others.
        area.SetEnabled(isMeant == switchTo);
    }
}
