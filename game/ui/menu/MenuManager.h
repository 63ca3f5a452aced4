#pragma once

#include "engine/core/Event.h"

#include <map>
#include <string>
#include <vector>

class MenuWindow;
class ScenodeAnimation;

/// Knows all windows by the names of their objects, opens and closes them, and finds the way back.
class MenuManager final : public engine::Referable
{
public:
    static MenuManager& Instance();

    /// A window that opens or is open already, or a name that none has, changes nothing.
    void OpenMenu(const std::string& name, bool animate = true);
    void OpenMenu(engine::Ref<MenuWindow> window, bool animate = true);

    /// Closing the current window by its name brings back the one before.
    void CloseMenu(const std::string& name, bool animate = true);
    void CloseMenu(engine::Ref<MenuWindow> window, bool animate = true);

    /// From the current window to the one before.
    void GoBack(bool animate = true);

    /// Takes the current window away, to which the player can come back.
    void DisableCurrent(bool animate = true);
    void CloseLastPopup();

    /// Null when no window has the name.
    engine::Ref<MenuWindow> GetMenu(const std::string& name) const;

    void RegisterElement(MenuWindow& window);
    void RemoveElement(MenuWindow& window);

    /// A window that came from one edge leaves by the one across, and comes back from there.
    void ReverseAnimationEdge(engine::Ref<ScenodeAnimation> animation);

    const std::map<std::string, engine::Ref<MenuWindow>>& MenuWindows() const { return menus; }
    const std::vector<engine::Ref<MenuWindow>>& WindowsCycle() const { return menuCycle; }
    int WindowsInCycle() const { return static_cast<int>(menuCycle.size()); }
    int OpenPopups() const { return static_cast<int>(openPopups.size()); }
    engine::Ref<MenuWindow> CurrentMenu() const { return currentMenu; }
    engine::Ref<MenuWindow> CurrentPopupMenu() const { return currentPopupMenu; }

    /// Some window that locks touches is being animated.
    bool IsAnimating() const;

    // Windows say what they do.
    void OnMenuOpen(MenuWindow& window);
    void OnMenuOpened(MenuWindow& window);
    void OnMenuClose(MenuWindow& window);
    void OnMenuClosed(MenuWindow& window) { MenuClosed(window); }
    void CallOnMenuOpenInvoke() { OnMenuOpenInvoke(); }
    void CallOnMenuCloseInvoke() { OnMenuCloseInvoke(); }

    engine::Event<> OnMenuOpenInvoke; ///< pause or help opens
    engine::Event<> OnMenuCloseInvoke;
    engine::Event<MenuWindow&> MenuOpen;   ///< begins to open
    engine::Event<MenuWindow&> MenuOpened; ///< is open
    engine::Event<MenuWindow&> MenuClose;  ///< begins to close
    engine::Event<MenuWindow&> MenuClosed; ///< is closed
    engine::Event<MenuWindow&> MenuRegistered;

private:
    MenuManager();

    void HandleLoadSceneStarted(const std::string& sceneName);

    std::map<std::string, engine::Ref<MenuWindow>> menus;
    std::vector<engine::Ref<MenuWindow>> menuCycle; ///< normal windows, the current one last
    std::vector<engine::Ref<MenuWindow>> openPopups;
    engine::Ref<MenuWindow> currentMenu;
    engine::Ref<MenuWindow> currentPopupMenu;
};
