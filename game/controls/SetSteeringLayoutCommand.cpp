/*
 * Brings a switch in line with a choice by SetStateWithoutEvent, first in Begin together with its
 * default state, later in Follow only where it differs.
 */
#include "game/controls/SetSteeringLayoutCommand.h"

#include "game/ui/buttons/SwitchButton.h"

void SetSteeringLayoutCommand::Begin(bool isChosen)
{
    SwitchButton& choice = *button;
    choice.defaultState = isChosen;
    choice.SetStateWithoutEvent(isChosen);
    choice.OnInit();
}

void SetSteeringLayoutCommand::Follow(bool isChosen)
{
    SwitchButton& choice = *button;
    if (choice.State() != isChosen)
    {
        choice.SetStateWithoutEvent(isChosen);
    }
}
