#pragma once

#include "game/ui/commands/SwitchButtonCommand.h"

/// Shows one object while the switch is on, and another while it is off.
class SwitchObjectCommand final : public SwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SwitchObjectCommand>& type);

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;

    engine::Ref<engine::SceneObject> stateOn;
    engine::Ref<engine::SceneObject> stateOff;
};
