/*
 * Shows or hides an element according to whether the window that counts is listed by name. The
 * first frame registers for windows opening and closing and for the camera being there, which
 * triggers the first showing. All paths end in Show, which either switches the object at once or
 * plays the animation forwards or backwards.
 */
#include "game/ui/visibility/ShowElementOnMenu.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>
#include <cmath>

void ShowElementOnMenu::Describe(engine::TypeBuilder<ShowElementOnMenu>& type)
{
    type.Field("menuNames", &ShowElementOnMenu::menuNames)
        .Field("scenodeAnimation", &ShowElementOnMenu::scenodeAnimation)
        .Field("ignorePopUpMenus", &ShowElementOnMenu::ignorePopUpMenus);
}

void ShowElementOnMenu::OnFirstFrame()
{
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    MenuManager::Instance().MenuOpen.Add(this, &ShowElementOnMenu::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &ShowElementOnMenu::HandleMenuClose);
    PlacementManager::Instance().WhenCameraIsThere(this, &ShowElementOnMenu::ShowAtStart);
}

bool ShowElementOnMenu::IsListed(const engine::Ref<MenuWindow>& menu) const
{
    // No window at all counts as not listed, so the element is hidden then.
    return menu != nullptr &&
           std::find(menuNames.begin(), menuNames.end(), menu->Name()) != menuNames.end();
}

void ShowElementOnMenu::ShowAtStart()
{
    const bool show = IsListed(MenuManager::Instance().CurrentMenu());
    shown = !show; // the animation plays in any case
    Show(show);
}

void ShowElementOnMenu::Show(bool show)
{
    if (scenodeAnimation == nullptr)
    {
        Object().SetActive(show);
        return;
    }
    // Going from one listed window to another changes nothing and must not restart the animation.
    if (show == shown)
    {
        return;
    }
    shown = show;
    float start = show ? scenodeAnimation->animationStartTime : 0.0f;
    if (scenodeAnimation->IsPlaying())
    {
        // Turns round where it is.
        scenodeAnimation->Stop();
        // The time is mirrored, since the opposite run counts from the other end. Stopped at 0.5 s
        // of 2 s, the new run starts at 1.5 s and has 0.5 s left.
        start = std::abs(scenodeAnimation->CurrentTime() - scenodeAnimation->animationTime);
    }
    if (show)
    {
        scenodeAnimation->Play(start);
    }
    else
    {
        scenodeAnimation->PlayReverse(start);
    }
}

void ShowElementOnMenu::HandleMenuOpen(MenuWindow& menu)
{
    if (!ignorePopUpMenus || menu.windowType == MenuWindowType::NormalWindow)
    {
        Show(IsListed(&menu));
    }
}

void ShowElementOnMenu::HandleMenuClose(MenuWindow& menu)
{
    const MenuManager& menus = MenuManager::Instance();
    if (menu.windowType == MenuWindowType::NormalWindow)
    {
        Show(false);
    }
    else if (menu.windowType == MenuWindowType::PopupWindow && !ignorePopUpMenus)
    {
        // After a popup closes, the window now in front decides: the current menu if no popup is
        // left, otherwise the current popup.
        Show(IsListed(menus.OpenPopups() < 1 ? menus.CurrentMenu() : menus.CurrentPopupMenu()));
    }
}
