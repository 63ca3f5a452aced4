#pragma once

#include "game/ui/commands/SwitchButtonCommand.h"

/// Base of the switches that choose the driving controls: of those for one choice, only the one
/// that holds is on.
class SetSteeringLayoutCommand : public SwitchButtonCommand
{
protected:
    /// The stored choice is known: the switch begins as it says.
    void Begin(bool isChosen);

    /// Another choice was made.
    void Follow(bool isChosen);
};
