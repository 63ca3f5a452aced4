#pragma once

#include "game/mission/hints/HintsManager.h"
#include "game/ui/dimmers/DimmManager.h"

class MenuWindow;

namespace engine
{
class Collider;
}

namespace Hints
{

/// Another look for a hint: a box that can darken what lies behind it, and keep touches to itself.
class HintsBorderVariant final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HintsBorderVariant>& type);

    /// Without an animation when it has to be there, or gone, at once.
    void OpenBorder(bool immediate);
    void CloseBorder(bool immediate);
    void SelectIcon(LevelHint::HintType type);

    bool IsBorderOpened() const { return isBorderOpened; }

    void OnFirstFrame() override;

private:
    void Switch(bool open, bool immediate);
    void HandleMenuClose(MenuWindow& window);
    void HandleSkip(Button& button);

    engine::Ref<ScenodeAnimation> border; ///< begins closed and ends open
    engine::Ref<Button> buttonSkip;       ///< may be absent
    engine::Ref<Button> buttonSkipAll;
    bool useDimmer = false;
    DimmLayer dimmer = DimmLayer::Background;
    engine::Ref<engine::Collider> touchBlocker; ///< may be absent
    std::vector<HintsManager::HintIcon> icons;

    bool isBorderOpened = false;
};

} // namespace Hints
