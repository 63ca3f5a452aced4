#pragma once

#include "sdk/ui/menu/BaseMenuManager.h"
#include "sdk/ui/menu/MenuWindowPMGUI.h"

/// Opens and closes the windows of the SDK.
class MenuManagerPMGUI final : public BaseMenuManager<MenuWindowPMGUI>
{
public:
    static MenuManagerPMGUI& Instance();

    /// A window that opens or is open already, or a name that none has, changes nothing.
    /// @param overrideCurrent whether it takes the current window's place; else it lies above all
    void OpenMenu(const std::string& name, bool animate = true, bool overrideCurrent = true);
    void OpenMenu(WindowRef menu, bool animate, bool overrideCurrent);

    /// Closing the current window brings back the one before.
    void CloseMenu(const std::string& name, bool animate = true);
    void CloseMenu(WindowRef menu, bool animate);

    /// From the current window to the one before. One that was only taken away comes back itself.
    void GoBack(bool animate = true);

    void SetCurrentMenu(WindowRef menu) { currentMenu = menu; }

    // Windows come and go.
    void RegisterElement(MenuWindowPMGUI& menu);
    void RemoveElement(MenuWindowPMGUI& menu);

private:
    MenuManagerPMGUI() = default;
};
