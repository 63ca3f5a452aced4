#include "sdk/ui/menu/MenuManagerPMGUI.h"

MenuManagerPMGUI& MenuManagerPMGUI::Instance()
{
    static MenuManagerPMGUI instance;
    return instance;
}

void MenuManagerPMGUI::RegisterElement(MenuWindowPMGUI& menu)
{
    menus[menu.Name()] = &menu;
    if (menu.isDefault)
    {
        OpenMenu(&menu, false, true);
    }
}

void MenuManagerPMGUI::OpenMenu(const std::string& name, bool animate, bool overrideCurrent)
{
    OpenMenu(GetMenu(name), animate, overrideCurrent);
}

void MenuManagerPMGUI::OpenMenu(WindowRef menu, bool animate, bool overrideCurrent)
{
    if (menu == nullptr || IsOpenOrOpening(*menu))
    {
        return;
    }
    if (overrideCurrent)
    {
        DisableCurrent(animate);
        currentMenu = menu;
        AddToCycle(menu);
    }
    Show(*menu, animate);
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
