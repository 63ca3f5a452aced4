/*
 * Opens and closes the frame around a hint together with its dimmer and touch blocker, and picks
 * the icon shown in it. OpenBorder and CloseBorder both go through Switch, which also records the
 * state in isBorderOpened; HandleMenuClose relies on that to restore the dimmer. The skip buttons
 * are only reported here, they do not close the border.
 */
#include "game/mission/hints/HintsBorderVariant.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/mission/hints/HintSkipping.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

namespace Hints
{

void HintsBorderVariant::Describe(engine::TypeBuilder<HintsBorderVariant>& type)
{
    type.Field("border", &HintsBorderVariant::border)
        .Field("buttonSkip", &HintsBorderVariant::buttonSkip)
        .Field("buttonSkipAll", &HintsBorderVariant::buttonSkipAll)
        .Field("useDimmer", &HintsBorderVariant::useDimmer)
        .Field("dimmer", &HintsBorderVariant::dimmer)
        .Field("touchBlocker", &HintsBorderVariant::touchBlocker)
        .Field("icons", &HintsBorderVariant::icons);
}

void HintsBorderVariant::OnFirstFrame()
{
    MenuManager::Instance().MenuClose.Add(this, &HintsBorderVariant::HandleMenuClose);
    // Starts closed without an animation, whatever state the scene was saved in.
    CloseBorder(true);
    for (const engine::Ref<Button>& button : {buttonSkip, buttonSkipAll})
    {
        // Either button may be left out of a layout.
        if (button != nullptr)
        {
            button->ButtonUp.Add(this, &HintsBorderVariant::HandleSkip);
        }
    }
}

void HintsBorderVariant::OpenBorder(bool immediate)
{
    Switch(true, immediate);
}

void HintsBorderVariant::CloseBorder(bool immediate)
{
    Switch(false, immediate);
}

void HintsBorderVariant::Switch(bool open, bool immediate)
{
    // Set at once, not when the animation ends, so a menu closing during the animation already
    // sees the new state.
    isBorderOpened = open;
    const engine::Ref<DimmManager> dimmers = DimmManager::Instance();
    if (useDimmer && dimmers != nullptr)
    {
        open ? dimmers->EnableDimm(false, dimmer) : dimmers->DisableDimm(false, dimmer);
    }
    if (touchBlocker != nullptr)
    {
        touchBlocker->SetEnabled(open);
    }
    // A running animation is stopped first, so it cannot go on over the position or direction
    // chosen below.
    border->Stop();
    if (immediate)
    {
        open ? border->SetLastFrame() : border->Rewind();
    }
    else
    {
        open ? border->Play() : border->PlayReverse();
    }
}

void HintsBorderVariant::HandleMenuClose(MenuWindow&)
{
    // The window may have taken the darkness with it.
    const engine::Ref<DimmManager> dimmers = DimmManager::Instance();
    if (isBorderOpened && useDimmer && dimmers != nullptr)
    {
        dimmers->EnableDimm(false, dimmer);
    }
}

void HintsBorderVariant::HandleSkip(Button& button)
{
    // One handler serves both buttons: whatever is not buttonSkip counts as skipping all.
    ReportSkipping(buttonSkip == &button ? "PART_HINT_SKIPPED" : "ALL_HINT_SKIPPED");
}

void HintsBorderVariant::SelectIcon(LevelHint::HintType type)
{
    // Several icons may share a type and are then all shown; if none has it, all are hidden.
    for (const HintsManager::HintIcon& icon : icons)
    {
        icon.icon->SetActive(icon.hintType == type);
        // The pose is reset for hidden icons too, so each one appears centred, upright and in full
        // size relative to its parent.
        icon.icon->Transform().SetLocalPosition({});
        icon.icon->Transform().SetLocalRotation({});
        icon.icon->Transform().SetLocalScale(engine::Vector3::One());
    }
}

} // namespace Hints
