/*
 * Lets keys and game pads work the window on top. Each frame reads the direction and the device in
 * use, looks for a window that is open and not blocked, moves the selection, handles presses and
 * finally places the frame. The selection and a held press last until the window changes or the
 * selected button goes; a block on touches cancels the press but keeps the selection. New
 * selections come from Buttons, which leaves out what CanBePressed refuses.
 */
#include "game/ui/navigation/MenuNavigation.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/navigation/ButtonHighlightController.h"
#include "game/ui/navigation/ControllerMenuSupportSettings.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

using engine::Input;
using engine::Key;
using engine::Ref;
using engine::Vector2;

namespace
{

constexpr Key padPress = engine::PadButton(0);

Ref<engine::Collider> ColliderOf(const Button& button)
{
    return button.observerCollider != nullptr
               ? button.observerCollider->GetComponent<engine::Collider>()
               : nullptr;
}

/// Some buttons go by letting no finger touch them.
bool IsThere(const Button& button)
{
    // Weaker than CanBePressed: a button that is merely covered or off the screen is still there,
    // so it stays selected.
    const Ref<engine::Collider> collider = ColliderOf(button);
    return button.IsActiveAndEnabled() && collider != nullptr && collider->Enabled();
}

engine::Bounds PlaceOf(const Button& button)
{
    // Without a collider the place is a mere point with no extents.
    const Ref<engine::Collider> collider = ColliderOf(button);
    return collider != nullptr ? collider->Bounds()
                               : engine::Bounds{button.Transform().Position(), {}};
}

bool IsInPlaceOf(const Button& button, const Button& other)
{
    // Tests the position of the other, not its size. With half extents of 2 by 1, an offset of
    // (1.5, 0.5) is inside and one of (2, 0) is not.
    const engine::Bounds place = PlaceOf(button);
    const engine::Vector3 offset = other.Transform().Position() - place.centre;
    return std::abs(offset.x) < place.Extents().x && std::abs(offset.y) < place.Extents().y;
}

/// Whether one stands beside the other, at least in part.
bool AreInARow(const engine::Bounds& one, const engine::Bounds& other)
{
    // Centres at heights 3 and 4 with half heights of 1 are in a row, since 1 < 2; boxes that only
    // touch are not.
    return std::abs(one.centre.y - other.centre.y) < one.Extents().y + other.Extents().y;
}

/// -1, 0 or 1, for two keys and an axis of a pad.
float Along(Key lower, Key upper, float axis)
{
    constexpr float farEnough = 0.5f;
    const bool isUpper = Input::IsHeld(upper) || axis > farEnough;
    const bool isLower = Input::IsHeld(lower) || axis < -farEnough;
    // Opposite directions held together cancel out to 0.
    return (isUpper ? 1.0f : 0.0f) - (isLower ? 1.0f : 0.0f);
}

/// The farther along an axis of two.
float Farther(float one, float other)
{
    // Keeps the sign: -0.8 and 0.3 give -0.8.
    return std::abs(one) > std::abs(other) ? one : other;
}

} // namespace

bool MenuNavigation::CanBePressed(const Button& button)
{
    if (!button.IsActiveAndEnabled() || button.observerCollider == nullptr)
    {
        return false;
    }
    // The observer must exist here. Within OnFrame, TopWindow has checked that before any button
    // is asked about.
    DragObserver& touches = *DragObserver::Instance();
    if (touches.IgnoresNewTouches())
    {
        return false;
    }
    // Only the centre counts: a button whose middle is covered or outside of the camera's picture
    // cannot be pressed, even if its edge is free.
    const engine::Vector3 place = touches.Cam->WorldToScreen(PlaceOf(button).centre);
    return touches.Cam->PixelRect().Contains({place.x, place.y}) &&
           touches.DefaultHitTest(place) == button.observerCollider;
}

void MenuNavigation::Describe(engine::TypeBuilder<MenuNavigation>& type)
{
    type.Field("frame", &MenuNavigation::frame);
}

void MenuNavigation::OnCreate()
{
    settings = ControllerMenuSupportSettings::Load();
}

Ref<MenuWindow> MenuNavigation::TopWindow()
{
    const Ref<MenuWindow> window = MenuManager::Instance().TopWindow();
    // A window that is still opening or already closing does not count, so the selection starts
    // afresh once it is open.
    const bool isReady = window != nullptr && !DragObserver::BlockTouches() &&
                         DragObserver::Instance() != nullptr &&
                         window->CurrentMenuState() == MenuWindow::MenuState::Open;
    return isReady ? window : nullptr;
}

Vector2 MenuNavigation::TakeDirection()
{
    const Vector2 direction{
        Along(Key::Left, Key::Right,
              Farther(Input::Axis("joystickAxis5"), Input::Axis("joystickAxis1"))),
        Along(Key::Down, Key::Up,
              Farther(Input::Axis("joystickAxis6"), -Input::Axis("joystickAxis2")))};
    // Remembers the raw direction, not the filtered one, or an arrow that is held would count
    // again every second frame.
    const Vector2 last = std::exchange(lastDirection, direction);
    // The axes are judged apart: when up joins a right that is already held, the result is (0, 1).
    // A direct turn from -1 to 1 counts at once.
    return {direction.x != last.x ? direction.x : 0.0f, direction.y != last.y ? direction.y : 0.0f};
}

bool MenuNavigation::IsPadInUse()
{
    const std::vector<engine::GamePad>& pads = Input::Pads();
    const bool isPadPressed =
        std::ranges::any_of(pads, [](const engine::GamePad& pad) { return !pad.buttons.empty(); });
    // A pressed pad wins over a touch in the same frame. With neither, the last answer stands.
    hasUsedFinger = !isPadPressed && (hasUsedFinger || !Input::Touches().empty());
    return !pads.empty() && !hasUsedFinger;
}

void MenuNavigation::OnFrame()
{
    // Read even when there is no window, so an arrow held while one opens is already used up and
    // does not move the selection there.
    const Vector2 way = TakeDirection();
    const bool isPadInUse = IsPadInUse();
    const Ref<MenuWindow> window = TopWindow();
    // Has to come before the comparison of windows: TopWindow is null during a block too, which
    // would look like a change of window and lose the selection.
    if (DragObserver::BlockTouches())
    {
        CancelPress(); // the player goes on from the same place
    }
    else if (window != lastWindow || (selected != nullptr && !IsThere(*selected)))
    {
        lastWindow = window;
        selected = nullptr;
        CancelPress();
    }
    if (window != nullptr)
    {
        if (way != Vector2())
        {
            // The first arrow only brings up the starting button; the next one moves on from it.
            selected = selected != nullptr ? NextButton(*window, way) : FirstButton(*window);
        }
        else if (selected == nullptr && isPadInUse)
        {
            // Stays null while the window has no button that can be pressed, and is then tried
            // again in the next frame.
            selected = FirstButton(*window);
        }
        HandlePresses(*window);
    }
    // During a block the selection is kept but its frame is hidden.
    PlaceFrame(window != nullptr ? selected : nullptr);
}

void MenuNavigation::CancelPress()
{
    // Emptied before the button is told, so a call that leads back here finds nothing held.
    if (const Ref<Button> held = std::exchange(pressed, nullptr))
    {
        held->AnimateCancel();
        held->OnButtonCancel();
    }
}

void MenuNavigation::HandlePresses(const MenuWindow& window)
{
    const engine::InputLayer& keys = window.Keys();
    if (keys.WasPressed(Key::Return) || keys.WasPressed(padPress))
    {
        // Without a selection the first button is pressed but not selected, so no frame appears.
        pressed = selected != nullptr ? selected : FirstButton(window);
        // Asked again because the selected button may have been covered or moved since it was
        // chosen.
        if (pressed != nullptr && CanBePressed(*pressed))
        {
            pressed->Press();
        }
        else
        {
            pressed = nullptr;
        }
    }
    // The release goes to the button that was pressed, even if the arrows have moved the selection
    // meanwhile. Standing after the press, it also catches a key that goes down and up within one
    // frame.
    if (pressed != nullptr && (keys.WasReleased(Key::Return) || keys.WasReleased(padPress)))
    {
        std::exchange(pressed, nullptr)->Release();
    }
}

std::vector<Ref<Button>> MenuNavigation::Buttons(const MenuWindow& window) const
{
    const MenuConfiguration* configuration =
        settings != nullptr ? settings->Find(window.Name()) : nullptr;
    std::vector<Ref<Button>> buttons = window.GetComponentsInChildren<Button>();
    std::erase_if(buttons, [&](const Ref<Button>& button) {
        const bool isIgnored =
            configuration != nullptr &&
            std::ranges::count(configuration->ignoredButtons, button->Name()) > 0;
        return isIgnored || !CanBePressed(*button);
    });
    return buttons;
}

Ref<Button> MenuNavigation::FirstButton(const MenuWindow& window) const
{
    const std::vector<Ref<Button>> buttons = Buttons(window);
    if (buttons.empty())
    {
        return nullptr;
    }
    const MenuConfiguration* configuration =
        settings != nullptr ? settings->Find(window.Name()) : nullptr;
    // Without a configuration this matches nothing in either search, and the last button is taken.
    const auto isDefault = [&](const Ref<Button>& button) {
        return configuration != nullptr && button->Name() == configuration->defaultButtonName;
    };
    auto first = std::ranges::find_if(buttons, isDefault);
    if (first == buttons.end())
    {
        // Something else may stand in its place, such as a lock or a price.
        const std::vector<Ref<Button>> all = window.GetComponentsInChildren<Button>(true);
        // The default button may be hidden or not pressable. A pressable button that has the
        // default's position within its own bounds then takes over.
        const auto hidden = std::ranges::find_if(all, isDefault);
        first = std::ranges::find_if(buttons, [&](const Ref<Button>& button) {
            return hidden != all.end() && IsInPlaceOf(*button, **hidden);
        });
    }
    // Elsewhere the last one closes the window, or goes on.
    return first != buttons.end() ? *first : buttons.back();
}

Ref<Button> MenuNavigation::NextButton(const MenuWindow& window, const Vector2& way) const
{
    // Needs a selection; OnFrame calls FirstButton instead when there is none.
    const engine::Bounds start = PlaceOf(*selected);
    Ref<Button> nearest = selected;
    std::pair shortest{true, std::numeric_limits<float>::max()};
    for (const Ref<Button>& button : Buttons(window))
    {
        const engine::Bounds place = PlaceOf(*button);
        const engine::Vector3 offset = place.centre - start.centre;
        // For a way of (1, 0), ahead is offset.x and aside is the size of offset.y. A way of (1,
        // 1) with an offset of (3, 1) gives 4 ahead and 2 aside.
        const float ahead = offset.x * way.x + offset.y * way.y;
        const float aside = std::abs(offset.x * way.y - offset.y * way.x);
        // To the side the row goes on, also where something above or below it is nearer.
        const bool leavesRow = way.x == 0.0f || !AreInARow(start, place);
        // The flag is compared before the length, and false comes first: going right, a button in
        // the same row 8 away beats one 3 away in another row. Going straight up or down the flag
        // is true for all, so length alone decides.
        const std::pair distance{leavesRow, std::hypot(ahead, aside)};
        // A wide cone: 2 ahead allows anything less than 8 aside. The least distance of 1 keeps
        // out buttons that are practically level with the start.
        const bool isInFront = ahead > 1.0f && ahead > aside / 4.0f;
        if (button != selected && isInFront && distance < shortest)
        {
            shortest = distance;
            nearest = button;
        }
    }
    // With nothing in that direction the selection stays where it is; it does not wrap round.
    return nearest;
}

void MenuNavigation::PlaceFrame(const Ref<Button>& button)
{
    // Told only on a change, and before the check for a frame, so listeners hear of it without one
    // too. Going straight from one button to another tells ButtonActivate again, with no
    // deactivation in between.
    if (std::exchange(framed, button) != button)
    {
        button != nullptr ? ControllerMenuSupportAgent::ButtonActivate()
                          : ControllerMenuSupportAgent::AllButtonsDeactivate();
    }
    if (frame == nullptr)
    {
        return;
    }
    // A button that is the window itself can be selected and pressed, but gets no frame round it.
    const bool isWholeWindow = button != nullptr && button->GetComponent<MenuWindow>() != nullptr;
    // Runs every frame, which keeps the frame gliding and lets it follow a button that moves.
    button != nullptr && !isWholeWindow ? frame->UpdateHighlight(PlaceOf(*button))
                                        : frame->DisableHighlight();
}
