#pragma once

#include "engine/core/Component.h"

class SwitchButton;

/// Base of what switches do. Each hears the first state of its switch as well.
class SwitchButtonCommand : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SwitchButtonCommand>& type);

    virtual void HandleButtonStateChange(bool /*state*/, SwitchButton& /*changed*/) {}

    void OnCreate() override;

    /// Its object's own, or the first one below, unless it is set.
    engine::Ref<SwitchButton> button;
};
