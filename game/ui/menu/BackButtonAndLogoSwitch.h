#pragma once

#include "engine/core/Component.h"

class MenuWindow;
class ScenodeAnimation;

/// Shows the logo on the first screen, and the way back on all others.
class BackButtonAndLogoSwitch final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BackButtonAndLogoSwitch>& type);

    void OnFirstFrame() override;

    engine::Ref<ScenodeAnimation> logo;       ///< may be absent
    engine::Ref<ScenodeAnimation> backButton; ///< may be absent

private:
    void HandleMenuOpen(MenuWindow& menu);

    bool state = false; ///< the player has left the first screen
};
