#pragma once

#include "engine/core/Event.h"
#include "sdk/ui/menu/BaseMenuWindow.h"
#include "sdk/ui/placement/BasePlacementManager.h"
#include "sdk/ui/tween/BaseScenodeAnimation.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

/// Knows all windows by the names of their objects, and finds the way back from one to the one
/// before.
/// @tparam Window the windows that it knows
template <class Window>
class BaseMenuManager : public engine::Referable
{
public:
    using WindowRef = engine::Ref<Window>;

    /// From the current window to the one before.
    void GoBack(bool animate = true)
    {
        if (menuCycle.size() < 2)
        {
            if (currentMenu != nullptr)
            {
                std::erase(menuCycle, currentMenu);
                Hide(*currentMenu, animate);
                currentMenu = nullptr;
            }
            return;
        }
        // Without a current window the last one was taken away, but is still the place to leave.
        std::erase(menuCycle, currentMenu != nullptr ? currentMenu : menuCycle.back());
        const WindowRef previous = menuCycle.back();
        if (currentMenu != nullptr)
        {
            Hide(*currentMenu, animate);
            previous->LetArriveAfter(*currentMenu);
        }
        currentMenu = previous;
        Show(*previous, animate);
        ReverseAnimationEdge(previous->scenodeAnimation);
    }

    /// Takes the current window away, to which the player can come back.
    void DisableCurrent(bool animate = true)
    {
        if (currentMenu != nullptr)
        {
            ReverseAnimationEdge(currentMenu->scenodeAnimation);
            Hide(*currentMenu, animate);
            currentMenu = nullptr;
        }
    }

    /// Null when no window has the name.
    WindowRef GetMenu(const std::string& name) const
    {
        const auto found = menus.find(name);
        return found != menus.end() ? found->second : nullptr;
    }

    /// A window that came from one edge leaves by the one across, and comes back from there.
    static void ReverseAnimationEdge(engine::Ref<BaseScenodeAnimation> animation)
    {
        AnimationData* const move =
            animation != nullptr ? animation->GetDataOfType(AnimationData::AnimationType::Move)
                                 : nullptr;
        if (move != nullptr &&
            move->positionFromType == AnimationData::PositionType::ScreenEdgeOutside)
        {
            move->positionFromEdge = BasePlacementManager::GetOppositeEdge(move->positionFromEdge);
        }
    }

    int WindowsInCycle() const { return static_cast<int>(menuCycle.size()); }
    WindowRef CurrentMenu() const { return currentMenu; }

    /// Some window that locks touches is being animated.
    bool IsAnimating() const
    {
        return std::any_of(menus.begin(), menus.end(), [](const auto& entry) {
            const WindowRef& window = entry.second;
            return window != nullptr && window->IsAnimating() && window->isLockingMenu;
        });
    }

    engine::Event<Window&> MenuOpen;   ///< begins to open
    engine::Event<Window&> MenuOpened; ///< is open
    engine::Event<Window&> MenuClose;  ///< begins to close
    engine::Event<Window&> MenuClosed; ///< is closed

protected:
    static void Show(Window& window, bool animate)
    {
        animate ? window.Open() : window.OpenImmediate();
    }

    static void Hide(Window& window, bool animate)
    {
        animate ? window.Close() : window.CloseImmediate();
    }

    /// The way back leads over a window from now on.
    void AddToCycle(const WindowRef& window)
    {
        // Behind another one to which somebody has gone on already.
        std::erase(menuCycle, window);
        menuCycle.insert(std::find(menuCycle.begin(), menuCycle.end(), currentMenu), window);
    }

    /// A window that is destroyed is none to go back to.
    void Forget(Window& window)
    {
        const WindowRef removed = &window;
        if (GetMenu(window.Name()) == removed)
        {
            menus.erase(window.Name());
        }
        std::erase(menuCycle, removed);
    }

    std::map<std::string, WindowRef> menus;
    std::vector<WindowRef> menuCycle; ///< the current one last
    WindowRef currentMenu;
};
