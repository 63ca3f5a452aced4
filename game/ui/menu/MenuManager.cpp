#include "game/ui/menu/MenuManager.h"

#include "game/app/VantorSceneManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>

using engine::Ref;

namespace
{

void MoveToEnd(std::vector<Ref<MenuWindow>>& windows, const Ref<MenuWindow>& window)
{
    std::erase(windows, window);
    windows.push_back(window);
}

void Show(MenuWindow& window, bool animate)
{
    if (animate)
    {
        window.Open();
    }
    else
    {
        window.OpenImmediate();
    }
}

bool PausesTheGame(const MenuWindow& window)
{
    return window.Name() == "PauseMenu" || window.Name() == "Help";
}

} // namespace

MenuManager& MenuManager::Instance()
{
    static MenuManager instance;
    return instance;
}

MenuManager::MenuManager()
{
    VantorSceneManager::LoadSceneStarted.Add(this, &MenuManager::HandleLoadSceneStarted);
}

void MenuManager::HandleLoadSceneStarted(const std::string&)
{
    currentMenu = nullptr;
    menuCycle.clear();
    openPopups.clear();
}

Ref<MenuWindow> MenuManager::GetMenu(const std::string& name) const
{
    const auto found = menus.find(name);
    return found != menus.end() ? found->second : nullptr;
}

void MenuManager::OpenMenu(const std::string& name, bool animate)
{
    OpenMenu(GetMenu(name), animate);
}

void MenuManager::OpenMenu(Ref<MenuWindow> window, bool animate)
{
    if (window == nullptr || window->CurrentMenuState() == MenuWindow::MenuState::Open ||
        window->CurrentMenuState() == MenuWindow::MenuState::Opening)
    {
        return;
    }
    const MenuWindowType type = window->windowType;
    if (type == MenuWindowType::PopupWindow)
    {
        currentPopupMenu = window;
    }
    else if (type == MenuWindowType::NormalWindow)
    {
        DisableCurrent(animate);
        currentMenu = window;
    }
    Show(*window, animate);

    // Only now: whoever hears that the window opens finds those that were there before.
    if (type == MenuWindowType::PopupWindow)
    {
        MoveToEnd(openPopups, window);
    }
    else if (type == MenuWindowType::NormalWindow)
    {
        // Behind another one to which somebody has gone on already.
        std::erase(menuCycle, window);
        menuCycle.insert(std::find(menuCycle.begin(), menuCycle.end(), currentMenu), window);
    }
}

void MenuManager::CloseMenu(const std::string& name, bool animate)
{
    const Ref<MenuWindow> window = GetMenu(name);
    if (window == nullptr)
    {
        return;
    }
    if (window == currentMenu)
    {
        GoBack(animate);
    }
    else
    {
        CloseMenu(window, animate);
    }
}

void MenuManager::CloseMenu(Ref<MenuWindow> window, bool animate)
{
    if (window == nullptr)
    {
        return;
    }
    if (window->windowType == MenuWindowType::PopupWindow)
    {
        std::erase(openPopups, window);
        currentPopupMenu = openPopups.empty() ? nullptr : openPopups.back();
    }
    if (animate)
    {
        window->Close();
    }
    else
    {
        window->CloseImmediate();
    }
}

void MenuManager::GoBack(bool animate)
{
    if (menuCycle.size() < 2)
    {
        if (currentMenu != nullptr)
        {
            std::erase(menuCycle, currentMenu);
            CloseMenu(currentMenu, animate);
            currentMenu = nullptr;
        }
        return;
    }
    // Without a current window the last one has been taken away, but is still the place to leave.
    std::erase(menuCycle, currentMenu != nullptr ? currentMenu : menuCycle.back());
    const Ref<MenuWindow> previous = menuCycle.back();
    CloseMenu(currentMenu, animate);
    currentMenu = previous;
    Show(*previous, animate);
    ReverseAnimationEdge(previous->scenodeAnimation);
}

void MenuManager::DisableCurrent(bool animate)
{
    if (currentMenu != nullptr)
    {
        ReverseAnimationEdge(currentMenu->scenodeAnimation);
        CloseMenu(currentMenu, animate);
        currentMenu = nullptr;
    }
}

void MenuManager::CloseLastPopup()
{
    CloseMenu(currentPopupMenu);
}

void MenuManager::RegisterElement(MenuWindow& window)
{
    menus[window.Name()] = &window;
    if (window.isDefault)
    {
        OpenMenu(&window, false);
    }
    MenuRegistered(window);
}

void MenuManager::RemoveElement(MenuWindow& window)
{
    const Ref<MenuWindow> removed = &window;
    if (GetMenu(window.Name()) == removed)
    {
        menus.erase(window.Name());
    }
    std::erase(menuCycle, removed);
    std::erase(openPopups, removed);
}

void MenuManager::ReverseAnimationEdge(Ref<ScenodeAnimation> animation)
{
    if (animation == nullptr)
    {
        return;
    }
    AnimationData* move = animation->GetDataOfType(AnimationData::AnimationType::Move);
    if (move != nullptr && move->positionFromType == AnimationData::PositionType::ScreenEdgeOutside)
    {
        move->positionFromEdge = PlacementManager::GetOppositeEdge(move->positionFromEdge);
    }
}

bool MenuManager::IsAnimating() const
{
    return std::any_of(menus.begin(), menus.end(), [](const auto& entry) {
        const Ref<MenuWindow>& window = entry.second;
        return window != nullptr && window->IsAnimating() && window->isLockingMenu;
    });
}

void MenuManager::OnMenuOpen(MenuWindow& window)
{
    MenuOpen(window);
    if (PausesTheGame(window))
    {
        OnMenuOpenInvoke();
    }
}

void MenuManager::OnMenuClose(MenuWindow& window)
{
    MenuClose(window);
    if (PausesTheGame(window))
    {
        OnMenuCloseInvoke();
    }
}

void MenuManager::OnMenuOpened(MenuWindow& window)
{
    if (window.windowType == MenuWindowType::PopupWindow)
    {
        currentPopupMenu = &window;
    }
    MenuOpened(window);
}
