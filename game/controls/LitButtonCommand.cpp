/*
 * Redraws the button each frame, as pressed while the command is on or a press lasts.
 */
#include "game/controls/LitButtonCommand.h"

#include "game/ui/buttons/Button.h"

void LitButtonCommand::OnFrame()
{
    if (button != nullptr)
    {
        const bool isLit = IsOn() || button->buttonState == Button::ButtonState::Down;
        isLit ? button->AnimateDown() : button->AnimateUp();
    }
}
