/*
 * Plays the animations of logo and back button in opposite directions when the player leaves the
 * default window or returns to it. The field state remembers which side is shown, so going on from
 * one inner window to the next plays nothing.
 */
#include "game/ui/menu/BackButtonAndLogoSwitch.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/tween/ScenodeAnimation.h"

void BackButtonAndLogoSwitch::Describe(engine::TypeBuilder<BackButtonAndLogoSwitch>& type)
{
    type.Field("logo", &BackButtonAndLogoSwitch::logo)
        .Field("backButton", &BackButtonAndLogoSwitch::backButton);
}

void BackButtonAndLogoSwitch::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &BackButtonAndLogoSwitch::HandleMenuOpen);
    if (logo != nullptr)
    {
        logo->SetLastFrame();
    }
    if (backButton != nullptr)
    {
        backButton->Rewind();
    }
}

void BackButtonAndLogoSwitch::HandleMenuOpen(MenuWindow& menu)
{
    const bool leaves = !menu.isDefault;
    // A pop-up never becomes the current menu, so opening one leaves the logo as it is.
    if (leaves == state || (leaves && MenuManager::Instance().CurrentMenu() != &menu))
    {
        return;
    }
    state = leaves;
    const auto show = [](const engine::Ref<ScenodeAnimation>& animation, bool isShown) {
        if (animation != nullptr)
        {
            isShown ? animation->Play() : animation->PlayReverse();
        }
    };
    show(logo, !leaves);
    show(backButton, leaves);
}
