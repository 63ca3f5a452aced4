#pragma once

#include "game/ui/commands/PrefSwitchButtonCommand.h"

/// Lets the player choose reverse, instead of the gearbox.
class GearshiftButtonCommand final : public PrefSwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GearshiftButtonCommand>& type);

    void SetValue(bool state) override;
};
