/*
 * Opens a numbered tutorial window the first time the vehicle drives in. A restart replaces the
 * trigger, so HandleGameRestart leaves its number in a set shared by the world, and OnFirstFrame
 * of the new one takes it out and counts as done.
 */
#include "game/mission/triggers/TutorialTrigger.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;

void TutorialTrigger::Describe(engine::TypeBuilder<TutorialTrigger>& type)
{
    type.Base<LevelElement>();
}

void TutorialTrigger::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("index", tutorialIndex);
    ReadParameter("repeat", repeatAfterRestart);
}

void TutorialTrigger::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("index", tutorialIndex);
    elementParameters->Set("repeat", repeatAfterRestart);
}

void TutorialTrigger::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &TutorialTrigger::HandleGameRestart);
    }
    // Takes out one entry at most, so two finished triggers with index 3 leave two entries and
    // each finds its own. A trigger that starts as done puts its number back at the next restart.
    triggeredOnce = !doneBeforeRestart->extract(tutorialIndex).empty();
}

void TutorialTrigger::HandleGameRestart()
{
    if (triggeredOnce && !repeatAfterRestart)
    {
        doneBeforeRestart->insert(tutorialIndex);
    }
}

void TutorialTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (triggeredOnce || !VehicleActionTrigger::IsVehicle(other))
    {
        return;
    }
    // Set before the window is looked up, so a missing one is logged once and not for each
    // collider.
    triggeredOnce = true;
    const std::string window = "Tutorial_" + std::to_string(tutorialIndex);
    if (MenuManager::Instance().GetMenu(window) == nullptr)
    {
        engine::LogError("there is no tutorial window " + window);
        return;
    }
    explanation.Open(window);
}
