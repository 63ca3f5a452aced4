/*
 * Flips a stored state on release and keeps the button's look in step with it: SetState updates
 * both, then raises StateChange and lastly StateTold, whose listeners may set the state again.
 */
#include "game/ui/buttons/SwitchButton.h"

#include "engine/core/TypeBuilder.h"

void SwitchButton::Describe(engine::TypeBuilder<SwitchButton>& type)
{
    type.Base<Button>().Field("defaultState", &SwitchButton::defaultState);
}

void SwitchButton::OnFirstFrame()
{
    Button::OnFirstFrame();
    SetState(defaultState);
    SetButtonVisualState(); // whoever heard of the state may have changed it
    OnInit();
}

void SwitchButton::OnEnable()
{
    Button::OnEnable();
    SetButtonVisualState(); // other buttons come back released
}

void SwitchButton::SetState(bool newState)
{
    SetStateWithoutEvent(newState);
    OnStateChange();
    StateTold(*this);
}

void SwitchButton::SetStateWithoutEvent(bool newState)
{
    state = newState;
    SetButtonVisualState();
}

void SwitchButton::SetButtonVisualState()
{
    if (state)
    {
        // Calls the base directly, since this class's own overrides of the animations do nothing.
        Button::AnimateDown();
    }
    else
    {
        Button::AnimateCancel();
    }
}

void SwitchButton::Release()
{
    Button::Release();
    SetState(!state);
}
