#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"

#include <vector>

class Button;
class ButtonHighlightController;
class ControllerMenuSupportSettings;
class MenuWindow;

/// Tells when a player without a finger has reached a button, and when none is reached any more.
struct ControllerMenuSupportAgent
{
    static inline engine::Event<> ButtonActivate;
    static inline engine::Event<> AllButtonsDeactivate;
};

/// Works the windows with keys and game pads: the arrows go from button to button, Return or the
/// pad's first button presses. The frame that shows where the player is comes with the first arrow,
/// and for players with a game pad with the window.
class MenuNavigation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MenuNavigation>& type);

    /// Whether a finger could press the button now.
    static bool CanBePressed(const Button& button);

    /// Null until the frame has come to the present window.
    engine::Ref<Button> Selected() const { return selected; }

    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<ButtonHighlightController> frame; ///< may be absent

private:
    /// The window that lies on top; null while nothing can be pressed.
    static engine::Ref<MenuWindow> TopWindow();

    /// What the arrows ask for now: each axis is -1, 0 or 1, and counts once until it is let go.
    engine::Vector2 TakeDirection();

    /// Whether the player has a game pad, and has not used a finger since.
    bool IsPadInUse();

    /// The buttons of the window that a finger could press now.
    std::vector<engine::Ref<Button>> Buttons(const MenuWindow& window) const;

    /// Where the player begins.
    engine::Ref<Button> FirstButton(const MenuWindow& window) const;
    engine::Ref<Button> NextButton(const MenuWindow& window, const engine::Vector2& way) const;
    void HandlePresses(const MenuWindow& window);
    void PlaceFrame(const engine::Ref<Button>& button);
    void CancelPress();

    engine::Ref<ControllerMenuSupportSettings> settings;
    engine::Ref<MenuWindow> lastWindow;
    engine::Ref<Button> selected;
    engine::Ref<Button> framed;  ///< as told last
    engine::Ref<Button> pressed; ///< held down
    engine::Vector2 lastDirection;
    bool hasUsedFinger = false; ///< later than a pad
};
