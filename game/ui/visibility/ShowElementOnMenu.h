#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class MenuWindow;
class ScenodeAnimation;

/// Only while certain windows are open. With an animation the element comes and goes by it.
class ShowElementOnMenu final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementOnMenu>& type);

    void OnFirstFrame() override;

    std::vector<std::string> menuNames;
    engine::Ref<ScenodeAnimation> scenodeAnimation; ///< its object's own, if any, unless it is set
    bool ignorePopUpMenus = true;                   ///< only normal windows count

private:
    bool IsListed(const engine::Ref<MenuWindow>& menu) const;
    void ShowAtStart();
    void Show(bool show);
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);

    bool shown = false;
};
