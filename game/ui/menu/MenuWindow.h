#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/ui/menu/MenuElement.h"
#include "game/ui/placement/ScreenEdgePosition.h"

#include <cstdint>
#include <vector>

namespace engine
{
class BoxCollider;
}

enum class MenuWindowType : std::int32_t
{
    NormalWindow = 0,     ///< replaces the one before, to which the player can go back
    PopupWindow = 1,      ///< lies above what is shown
    IndependentWindow = 2 ///< comes and goes by itself
};
void Describe(engine::TypeBuilder<MenuWindowType>& type);

/// A window of the interface. While it is closed it waits outside of the screen.
class MenuWindow final : public MenuElement
{
public:
    enum class MenuState : std::int32_t
    {
        Closed = 0,
        Open = 1,
        Closing = 2,
        Opening = 3
    };

    /// When the elements inside are animated: after the window or with it, when it closes before
    /// it or with it. "OnlyEnable": not when it closes.
    enum class MenuAnimationMode : std::int32_t
    {
        ChildrenSequential = 0,
        ChildrenSimultaneous = 1,
        ChildrenSequentialOnlyEnable = 2,
        ChildrenSimultaneousOnlyEnable = 3
    };

    /// Where a window that does not move by its animation waits.
    struct WindowPlacementData
    {
        ScreenEdgePosition defaultOffscreenPosition = ScreenEdgePosition::Bottom;
        engine::Vector2 defaultOffscreenMargin;
        bool useLocalPosition = true;

        static void Describe(engine::TypeBuilder<WindowPlacementData>& type);
    };

    static void Describe(engine::TypeBuilder<MenuWindow>& type);

    void Open();
    void Close();
    void OpenImmediate();
    void CloseImmediate();

    bool IsAnimationMovementDefined() const;
    bool IsAnimating() const { return isAnimating; }
    MenuState CurrentMenuState() const { return currentMenuState; }

    engine::Event<> ChildrenAnimationsFinished;

    void OnFirstFrame() override;
    void OnDestroy() override;

    WindowPlacementData defaultPlacementData;
    MenuAnimationMode animationMode = MenuAnimationMode::ChildrenSequential;
    bool isDefault = false; ///< opens as soon as it is there
    MenuWindowType windowType = MenuWindowType::NormalWindow;
    bool isLockingMenu = true; ///< nothing can be touched while it is animated
    float guiZPosition = 0.0f;

private:
    enum class Part : unsigned char
    {
        None,
        Window,
        Children
    };

    void Init();
    void HandleSceneLoaded(const std::string& sceneName);
    bool CanAnimate() const;

    /// Tells everybody that the window opens or closes, and animates it.
    void Run(MenuState state);
    void PlayWindow();
    void PlayChildren();

    /// Forwards while the window opens, backwards while it closes.
    void Play(ScenodeAnimation& animation);
    void HandleAnimationFinished(ScenodeAnimation& animation);
    void HandleChildFinished(ScenodeAnimation& animation);

    /// When nothing runs any more: animates what comes next, or is done.
    void Continue();
    void StopCurrentAnimation();
    void StopMoving();

    void Begin(MenuState state);
    void Finish();
    void SetLock(bool lock);

    void PlaceOnScreen();
    void PlaceOffScreen();
    void PlaceClosed();

    std::vector<engine::Ref<MenuElement>> childElements; ///< those that can be animated
    bool isAnimating = false;
    bool isWindowRunning = false;
    int runningChildren = 0;
    Part nextPart = Part::None; ///< animated after what runs now
    bool isBlockingTouches = false;
    MenuState currentMenuState = MenuState::Closed;
    engine::Ref<engine::BoxCollider> boxCollider;
};
void Describe(engine::TypeBuilder<MenuWindow::MenuAnimationMode>& type);
