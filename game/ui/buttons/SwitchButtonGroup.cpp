/*
 * Keeps at most one switch on by following the events of its buttons. OnCreate subscribes to them
 * and leaves at most one default on. A switch that turns on becomes currentButton, and the former
 * one goes off without events.
 */
#include "game/ui/buttons/SwitchButtonGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/buttons/SwitchButton.h"

void SwitchButtonGroup::Describe(engine::TypeBuilder<SwitchButtonGroup>& type)
{
    type.Field("buttons", &SwitchButtonGroup::buttons)
        .Field("allowButtonDisabling", &SwitchButtonGroup::allowButtonDisabling);
}

void SwitchButtonGroup::OnCreate()
{
    if (buttons.empty())
    {
        buttons = GetComponentsInChildren<SwitchButton>();
    }
    for (const engine::Ref<SwitchButton>& button : buttons)
    {
        button->StateChange.Add(this, &SwitchButtonGroup::HandleStateChange);
        button->StateTold.Add(this, &SwitchButtonGroup::HandleStateTold);
        button->Init.Add(this, &SwitchButtonGroup::HandleInit);
        if (button->defaultState && currentButton == nullptr)
        {
            currentButton = button;
        }
        else
        {
            // Only the first button whose default is on keeps it.
            button->defaultState = false;
        }
    }
}

void SwitchButtonGroup::HandleInit(SwitchButton& button)
{
    if (!button.State())
    {
        return;
    }
    for (const engine::Ref<SwitchButton>& other : buttons)
    {
        // This clears the reporting button as well, so it is switched on again below.
        other->SetStateWithoutEvent(false);
    }
    currentButton = &button;
    button.SetStateWithoutEvent(true);
}

void SwitchButtonGroup::HandleStateChange(bool state, SwitchButton& button)
{
    if (state && currentButton != &button)
    {
        if (currentButton != nullptr)
        {
            currentButton->SetStateWithoutEvent(false);
        }
        currentButton = &button;
    }
}

void SwitchButtonGroup::HandleStateTold(SwitchButton& button)
{
    if (!button.State() && currentButton == &button && !allowButtonDisabling)
    {
        // Undone here and not in HandleStateChange, so that listeners have heard "off" before they
        // hear "on". The nested call comes back to this handler with the state on and stops there.
        button.SetState(true);
    }
}
