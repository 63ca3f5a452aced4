#pragma once

#include "game/ui/menu/MenuWindow.h"
#include "sdk/ui/menu/BaseMenuManager.h"

/// Opens and closes the windows of the game: those that replace one another, and pop-ups above
/// them.
class MenuManager final : public BaseMenuManager<MenuWindow>
{
public:
    static MenuManager& Instance();

    /// A window that opens or is open already, or a name that none has, changes nothing.
    void OpenMenu(const std::string& name, bool animate = true);
    void OpenMenu(engine::Ref<MenuWindow> window, bool animate = true);

    /// Closing the current window by its name brings back the one before.
    void CloseMenu(const std::string& name, bool animate = true);
    void CloseMenu(engine::Ref<MenuWindow> window, bool animate = true);
    void CloseLastPopup();

    const std::map<std::string, engine::Ref<MenuWindow>>& MenuWindows() const { return menus; }
    const std::vector<engine::Ref<MenuWindow>>& WindowsCycle() const { return menuCycle; }
    int OpenPopups() const { return static_cast<int>(openPopups.size()); }
    engine::Ref<MenuWindow> CurrentPopupMenu() const { return currentPopupMenu; }

    /// The window that gets the keys; null while none does.
    engine::Ref<MenuWindow> TopWindow() const;

    // Windows come and go, and say what they do.
    void RegisterElement(MenuWindow& window);
    void RemoveElement(MenuWindow& window);
    void OnMenuOpen(MenuWindow& window);
    void OnMenuOpened(MenuWindow& window);
    void OnMenuClose(MenuWindow& window);
    void OnMenuClosed(MenuWindow& window) { MenuClosed(window); }
    void CallOnMenuOpenInvoke() { OnMenuOpenInvoke(); }
    void CallOnMenuCloseInvoke() { OnMenuCloseInvoke(); }

    engine::Event<> OnMenuOpenInvoke; ///< pause or help opens
    engine::Event<> OnMenuCloseInvoke;
    engine::Event<MenuWindow&> MenuRegistered;

private:
    MenuManager();

    void HandleLoadSceneStarted(const std::string& sceneName);
    void ForgetPopup(MenuWindow& window);

    /// Pop-ups that are as near to the player would show through each other.
    void PlaceBeforeEquals(MenuWindow& window) const;

    std::vector<engine::Ref<MenuWindow>> openPopups;
    engine::Ref<MenuWindow> currentPopupMenu;
};
