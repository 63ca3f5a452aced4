/*
 * Keeps the game's windows by name and decides which are open. Normal windows replace one another
 * through currentMenu and the cycle, while pop-ups pile up in openPopups, the newest last. Windows
 * register here and report their opening and closing, which is passed on as events.
 */
#include "game/ui/menu/MenuManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/scene/Transform.h"
#include "game/scenes/VantorSceneManager.h"

using engine::Ref;

namespace
{

// Goes by name, so a window renamed no longer raises the two pause events.
bool PausesTheGame(const MenuWindow& window)
{
    return window.Name() == "PauseMenu" || window.Name() == "Help";
}

} // namespace

MenuManager& MenuManager::Instance()
{
    return engine::OnePerWorld([] { return new MenuManager; });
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

void MenuManager::OpenMenu(const std::string& name, bool animate)
{
    OpenMenu(GetMenu(name), animate);
}

void MenuManager::OpenMenu(Ref<MenuWindow> window, bool animate)
{
    if (window == nullptr || window->IsOpenOrOpening())
    {
        return;
    }
    const MenuWindowType type = window->windowType;
    if (type == MenuWindowType::PopupWindow)
    {
        currentPopupMenu = window;
        PlaceBeforeEquals(*window);
    }
    else if (type == MenuWindowType::NormalWindow)
    {
        if (currentMenu != nullptr)
        {
            // Must come before DisableCurrent, while currentMenu is still the window being left.
            window->LetArriveAfter(*currentMenu);
        }
        DisableCurrent(animate);
        currentMenu = window;
    }
    Show(*window, animate);

    // Only now: whoever hears that the window opens finds those that were there before.
    if (type == MenuWindowType::PopupWindow)
    {
        // Taken out first, so that a window opened again stands in the list once, as the newest.
        std::erase(openPopups, window);
        if (window->IsOpenOrOpening()) // nobody who heard of it has closed it
        {
            openPopups.push_back(window);
        }
    }
    else if (type == MenuWindowType::NormalWindow)
    {
        AddToCycle(window);
    }
}

void MenuManager::PlaceBeforeEquals(MenuWindow& window) const
{
    constexpr float thickness = 5.0f; // of a pop-up with all that is in it
    engine::Vector3 place = window.Transform().Position();
    place.z = window.guiZPosition;
    for (const Ref<MenuWindow>& other : openPopups)
    {
        if (other != nullptr && other->guiZPosition == window.guiZPosition)
        {
            // A smaller z is nearer to the player. With guiZPosition 10 and equals at 10 and 5,
            // the window goes to 5 - 5 = 0.
            place.z = std::min(place.z, other->Transform().Position().z - thickness);
        }
    }
    window.Transform().SetPosition(place);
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

// The reference is taken by value because CloseLastPopup passes currentPopupMenu, which
// ForgetPopup overwrites before the window is hidden. Unlike closing by name, this does not go
// back to an earlier window.
void MenuManager::CloseMenu(Ref<MenuWindow> window, bool animate)
{
    if (window == nullptr)
    {
        return;
    }
    ForgetPopup(*window);
    Hide(*window, animate);
}

void MenuManager::ForgetPopup(MenuWindow& window)
{
    if (window.windowType == MenuWindowType::PopupWindow)
    {
        std::erase(openPopups, &window);
        // The newest pop-up still open takes over, or none.
        currentPopupMenu = openPopups.empty() ? nullptr : openPopups.back();
    }
}

Ref<MenuWindow> MenuManager::TopWindow() const
{
    // The map is sorted by name, so if several were on top the first name would win.
    const auto top = std::ranges::find_if(menus, [](const auto& entry) {
        return entry.second != nullptr && entry.second->Keys().IsOnTop();
    });
    return top != menus.end() ? top->second : nullptr;
}

void MenuManager::CloseLastPopup()
{
    CloseMenu(currentPopupMenu);
}

void MenuManager::RegisterElement(MenuWindow& window)
{
    // A second window of the same name takes the place of the first.
    menus[window.Name()] = &window;
    if (window.isDefault)
    {
        // The default window is opened before MenuRegistered is raised, so its handlers find it
        // already asked to open.
        OpenMenu(&window, false);
    }
    MenuRegistered(window);
}

void MenuManager::RemoveElement(MenuWindow& window)
{
    Forget(window);
    ForgetPopup(window);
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
    // One that is closed before it was open is no longer among them.
    if (window.windowType == MenuWindowType::PopupWindow &&
        std::ranges::count(openPopups, &window) > 0)
    {
        currentPopupMenu = &window;
    }
    MenuOpened(window);
}
