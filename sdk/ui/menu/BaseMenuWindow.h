#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "sdk/ui/menu/MenuElement.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"

#include <cstdint>
#include <vector>

namespace engine
{
class BoxCollider;
}
class BasePlacementManager;

/// A window of the interface. While it is closed it waits outside of the screen.
class BaseMenuWindow : public MenuElement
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

    static void Describe(engine::TypeBuilder<BaseMenuWindow>& type);

    void Open() { Change(MenuState::Opening, true); }
    void Close() { Change(MenuState::Closing, true); }
    void OpenImmediate() { Change(MenuState::Opening, false); }
    void CloseImmediate() { Change(MenuState::Closing, false); }

    bool IsAnimationMovementDefined() const;
    bool IsAnimating() const { return isAnimating; }
    MenuState CurrentMenuState() const { return currentMenuState; }
    bool IsOpenOrOpening() const
    {
        return currentMenuState == MenuState::Open || currentMenuState == MenuState::Opening;
    }

    /// Another window makes room for this one: when both get there in the same frame, that one
    /// first.
    void LetArriveAfter(BaseMenuWindow& other) { replaced = &other; }

    engine::Event<> ChildrenAnimationsFinished;

    void OnLateFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

    WindowPlacementData defaultPlacementData;
    MenuAnimationMode animationMode = MenuAnimationMode::ChildrenSequential;
    bool isDefault = false;    ///< opens as soon as it is there
    bool isLockingMenu = true; ///< nothing can be touched while it is animated
    float guiZPosition = 0.0f;

protected:
    /// Measures the window and finds the elements inside. Needs the camera of the interface.
    void SetUp();

    void PlaceOnScreen();

    /// The screen has another size.
    void FitToScreen();

    /// Outside of the screen, where it waits.
    void PlaceClosed();
    void PlaceOffScreen();

private:
    enum class Part : unsigned char
    {
        None,
        Window,
        Children
    };

    virtual BasePlacementManager& Placement() const = 0;

    /// Tells everybody that the window has come to its present state.
    virtual void TellState() = 0;

    /// Keeps fingers off the interface, or lets them again.
    virtual void BlockTouches(bool block) = 0;

    void MatchCollider();
    bool CanAnimate() const;
    bool IsHidden() const;

    /// Goes to the state that is asked for, from whatever is under way.
    void Change(MenuState state, bool animate);
    void Finish();

    void Animate();
    void PlayWindow();
    void PlayChildren();

    /// Forwards while the window opens, backwards while it closes. False when the element is
    /// hidden: then it is in its place at once.
    bool Play(BaseScenodeAnimation& animation) const;

    /// Whether anything is still on its way.
    bool IsRunning();
    void StopAnimations();

    void SetLock(bool lock);

    /// Puts the window and what is inside where opening or closing would have brought them.
    void PlaceAtEnd();

    std::vector<engine::Ref<MenuElement>> childElements; ///< those that can be animated
    bool isAnimating = false;
    bool isWindowRunning = false;
    std::vector<engine::Ref<BaseScenodeAnimation>> runningChildren;
    Part nextPart = Part::None; ///< animated after what runs now
    bool isBlockingTouches = false;
    MenuState currentMenuState = MenuState::Closed;
    int changes = 0; ///< asked for so far
    engine::Ref<BaseMenuWindow> replaced;
    engine::Ref<engine::BoxCollider> boxCollider;
};
void Describe(engine::TypeBuilder<BaseMenuWindow::MenuAnimationMode>& type);
