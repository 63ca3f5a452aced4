#pragma once

#include "game/ui/commands/ButtonCommand.h"

/// Base of commands that switch something on: the button looks pressed as long as it stays so.
class LitButtonCommand : public ButtonCommand
{
public:
    void OnFrame() override;

private:
    virtual bool IsOn() const = 0;
};
