#pragma once

#include "game/ui/commands/PrefSwitchButtonCommand.h"

/// Lets the player choose reverse with a lever, instead of by going on braking. The switch is there
/// for vehicles that come with the lever; others never had one.
class GearshiftButtonCommand final : public PrefSwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GearshiftButtonCommand>& type);

    void SetValue(bool state) override;
    void OnCreate() override;

private:
    void HandleInputSettingsLoaded();

    bool hasLever = false;
};
