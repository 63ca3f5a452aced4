/*
 * Keeps track of which window is current and in what order the others lead back. Windows register
 * themselves and are removed when destroyed; opening and closing go through the base class's Show
 * and Hide. An empty last entry in menuCycle marks a place whose window is gone, from which GoBack
 * can still leave.
 */
#include "sdk/ui/menu/MenuManagerPMGUI.h"

#include "engine/core/OnePerWorld.h"

MenuManagerPMGUI& MenuManagerPMGUI::Instance()
{
    return engine::OnePerWorld([] { return new MenuManagerPMGUI; });
}

void MenuManagerPMGUI::RegisterElement(MenuWindowPMGUI& menu)
{
    menus[menu.Name()] = &menu;
    if (menu.isDefault)
    {
        OpenMenu(&menu, false, true);
    }
    else
    {
        menu.ResetPlacementDisabled(); // its animation may begin in sight
    }
}

void MenuManagerPMGUI::RemoveElement(MenuWindowPMGUI& menu)
{
    // Has to be found out before Forget takes the window from the cycle.
    const bool isLast =
        !menuCycle.empty() && (menuCycle.back() == nullptr || menuCycle.back() == &menu);
    Forget(menu);
    std::erase(menuCycle, nullptr);
    if (isLast && !menuCycle.empty())
    {
        // If B is destroyed in [A, B], the cycle becomes [A, empty], and GoBack drops the empty
        // entry and shows A. With [A] alone it would show nothing.
        menuCycle.emplace_back(); // from its place the way leads back to the one before
    }
}

void MenuManagerPMGUI::OpenMenu(const std::string& name, bool animate, bool overrideCurrent)
{
    OpenMenu(GetMenu(name), animate, overrideCurrent);
}

void MenuManagerPMGUI::OpenMenu(WindowRef menu, bool animate, bool overrideCurrent)
{
    if (menu == nullptr || menu->IsOpenOrOpening())
    {
        return;
    }
    if (overrideCurrent)
    {
        if (currentMenu != nullptr)
        {
            // Must precede DisableCurrent, which clears currentMenu.
            menu->LetArriveAfter(*currentMenu);
        }
        DisableCurrent(animate);
        currentMenu = menu;
        std::erase(menuCycle, nullptr);
        AddToCycle(menu);
    }
    Show(*menu, animate);
}

void MenuManagerPMGUI::GoBack(bool animate)
{
    if (currentMenu == nullptr && menuCycle.size() > 1 && menuCycle.back() != nullptr)
    {
        // After DisableCurrent, [A, B] becomes [A, B, empty], so the base class drops the empty
        // entry and shows B, not A.
        menuCycle.emplace_back(); // the place from which the way leads back to it
    }
    BaseMenuManager::GoBack(animate);
}

void MenuManagerPMGUI::CloseMenu(const std::string& name, bool animate)
{
    CloseMenu(GetMenu(name), animate);
}

void MenuManagerPMGUI::CloseMenu(WindowRef menu, bool animate)
{
    if (menu == nullptr)
    {
        return;
    }
    if (menu == currentMenu)
    {
        GoBack(animate);
    }
    else
    {
        Hide(*menu, animate);
    }
}
