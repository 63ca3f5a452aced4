#pragma once

#include "engine/core/Component.h"

#include <vector>

class SwitchButton;

/// Of its switches at most one is on.
class SwitchButtonGroup final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SwitchButtonGroup>& type);

    void OnCreate() override;

    std::vector<engine::Ref<SwitchButton>> buttons; ///< all below its object when none is named
    bool allowButtonDisabling = false;              ///< a tap may switch the last one off

private:
    void HandleInit(SwitchButton& button);
    void HandleStateChange(bool state, SwitchButton& button);
    void HandleStateTold(SwitchButton& button);

    engine::Ref<SwitchButton> currentButton;
};
