/*
 * Turns SDL events and the state of game pads into input reports. Take is given the events one by
 * one and gathers keys, text, mouse and touches in the pending report; Read then polls the sticks,
 * triggers and held buttons of the open pads and hands the report out. Presses and releases thus
 * come from events, while the state of the pads is as of the moment of reading. Held keys are
 * remembered by their place on the keyboard, so that each release names the key that its press
 * did.
 */
#include "engine/app/DeviceInput.h"

#include "engine/render/Screen.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <optional>
#include <string>

namespace engine
{

namespace
{

/// Letters and digits mean the places where a US keyboard has them, whatever they write here. With
/// Control they mean what they write, where that is a Latin letter.
std::optional<Key> FindCharacterByPlace(const SDL_Keysym& pressed)
{
    const bool isShortcut = (pressed.mod & KMOD_CTRL) != 0;
    // SDL's keycodes for letters are their lower-case ASCII characters, so they convert directly,
    // as they do at the end of FindKey.
    if (isShortcut && pressed.sym >= SDLK_a && pressed.sym <= SDLK_z)
    {
        return static_cast<Key>(pressed.sym);
    }
    if (pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
    {
        return static_cast<Key>('a' + pressed.scancode - SDL_SCANCODE_A);
    }
    if (pressed.scancode >= SDL_SCANCODE_1 && pressed.scancode <= SDL_SCANCODE_0)
    {
        // The scancodes run from 1 to 9 and then 0. The key 1 gives (0 + 1) % 10 = 1, and the key
        // 0, nine places on, gives 10 % 10 = 0.
        return static_cast<Key>('0' + (pressed.scancode - SDL_SCANCODE_1 + 1) % 10);
    }
    return std::nullopt;
}

// Keys with a fixed meaning come first, then function keys, then letters and digits by place, and
// last whatever else has an ASCII code. Other keys give nothing.
std::optional<Key> FindKey(const SDL_Keysym& pressed)
{
    switch (pressed.sym)
    {
    case SDLK_UP:
    case SDLK_KP_8:
        return Key::Up;
    case SDLK_DOWN:
    case SDLK_KP_2:
        return Key::Down;
    case SDLK_RIGHT:
    case SDLK_KP_6:
        return Key::Right;
    case SDLK_LEFT:
    case SDLK_KP_4:
        return Key::Left;
    case SDLK_KP_ENTER:
        return Key::Return;
    case SDLK_RSHIFT:
        return Key::RightShift;
    case SDLK_LSHIFT:
        return Key::LeftShift;
    case SDLK_LCTRL:
        return Key::LeftControl;
    case SDLK_MENU:
    case SDLK_APPLICATION:
        return Key::Menu;
    case SDLK_AC_BACK:
        return Key::Escape;
    default:
        break;
    }
    if (pressed.sym >= SDLK_F1 && pressed.sym <= SDLK_F12)
    {
        // Both SDL and Key have to number these keys without gaps: F3 is two after F1.
        return static_cast<Key>(static_cast<int>(Key::F1) + pressed.sym - SDLK_F1);
    }
    if (const std::optional<Key> character = FindCharacterByPlace(pressed))
    {
        return character;
    }
    // The end of ASCII. SDL gives keys without a character codes far above it, so they drop out
    // here.
    constexpr SDL_Keycode lastCharacter = 127;
    return pressed.sym > 0 && pressed.sym <= lastCharacter
               ? std::optional(static_cast<Key>(pressed.sym))
               : std::nullopt;
}

// SDL counts left, middle, right as 1, 2, 3; here they are 0, 2, 1. The fourth button becomes 3.
int MouseButton(int systemButton)
{
    switch (systemButton)
    {
    case SDL_BUTTON_RIGHT:
        return 1;
    case SDL_BUTTON_MIDDLE:
        return 2;
    default:
        return systemButton - 1; // the left one, and any beyond these three
    }
}

/// The numbers of a pad's buttons, whatever its maker calls them.
constexpr std::pair<SDL_GameControllerButton, int> padButtons[] = {
    {SDL_CONTROLLER_BUTTON_A, 0},
    {SDL_CONTROLLER_BUTTON_B, 1},
    {SDL_CONTROLLER_BUTTON_X, 2},
    {SDL_CONTROLLER_BUTTON_Y, 3},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, 4},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, 5},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, 8},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, 9},
    {SDL_CONTROLLER_BUTTON_START, 10}};

/// The system counts from the top, the screen from the bottom.
Vector2 FromTop(float x, float y)
{
    // On a screen 720 high, 20 from the top becomes 700 from the bottom.
    return {x, static_cast<float>(Screen::Height()) - y};
}

} // namespace

// An open controller, closed when its Pad goes away. The id is SDL's instance id, which stays the
// same while the pad is connected.
struct DeviceInput::Pad
{
    struct Closer
    {
        void operator()(SDL_GameController* pad) const { SDL_GameControllerClose(pad); }
    };

    float Axis(SDL_GameControllerAxis axis) const
    {
        // SDL's axes run from -32768 to 32767, so the lowest value would come out slightly below
        // -1.
        return std::max(static_cast<float>(SDL_GameControllerGetAxis(handle.get(), axis)) /
                            SDL_JOYSTICK_AXIS_MAX,
                        -1.0f);
    }

    /// -1, 0 or 1, for two buttons that mean opposite things.
    float Between(SDL_GameControllerButton lower, SDL_GameControllerButton upper) const
    {
        // Both buttons together cancel out to 0.
        return static_cast<float>(SDL_GameControllerGetButton(handle.get(), upper) -
                                  SDL_GameControllerGetButton(handle.get(), lower));
    }

    std::unique_ptr<SDL_GameController, Closer> handle;
    SDL_JoystickID id = 0;
};

DeviceInput::DeviceInput()
{
    if (SDL_WasInit(SDL_INIT_VIDEO) == 0)
    {
        // Signals would wait as events, which nobody asks for without a window.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    // Starts SDL's events too, and with them its signal handlers, so the hint above has to be set
    // before.
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
}

// Defined here because Pad is complete only in this file, and destroying the pads needs that.
DeviceInput::~DeviceInput() = default;

// Reports a press once and remembers which key it was. If Control and a letter are pressed and
// Control is let go first, FindKey could name another letter by the time of the release; heldKeys
// still has the first one.
void DeviceInput::TakeKey(const SDL_Keysym& pressed, bool isDown)
{
    if (isDown)
    {
        // A keypad's digits are arrows, but for whoever writes a number with them.
        const bool isWriting = SDL_IsTextInputActive() != 0 && (pressed.mod & KMOD_NUM) != 0 &&
                               pressed.scancode >= SDL_SCANCODE_KP_1 &&
                               pressed.scancode <= SDL_SCANCODE_KP_0;
        const std::optional<Key> key = isWriting ? std::nullopt : FindKey(pressed);
        // A key already held is not reported again. One that means nothing, or writes a digit, is
        // not stored, so its release stays silent too.
        if (key && heldKeys.emplace(pressed.scancode, *key).second)
        {
            next.keys.push_back({*key, true});
        }
    }
    else if (const auto held = heldKeys.extract(pressed.scancode))
    {
        // It may mean another key by now.
        next.keys.push_back({held.mapped(), false});
    }
}

void DeviceInput::TakePadButton(int systemButton, bool isDown)
{
    // Buttons that are not in the table are dropped here; the direction pad is among them and is
    // read as an axis pair in ReadPads.
    for (const auto& [button, number] : padButtons)
    {
        if (button == systemButton)
        {
            next.keys.push_back({PadButton(number), isDown});
        }
    }
}

// SDL announces a new pad by its device index but a lost one by its instance id, so the id is
// stored here for RemovePad to find.
void DeviceInput::AddPad(int systemIndex)
{
    if (SDL_GameController* handle = SDL_GameControllerOpen(systemIndex))
    {
        Pad& pad = pads.emplace_back();
        pad.handle.reset(handle);
        pad.id = SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(handle));
        // SDL leaves sensors off until asked. On a pad without one this fails and changes nothing.
        SDL_GameControllerSetSensorEnabled(handle, SDL_SENSOR_ACCEL, SDL_TRUE);
    }
}

void DeviceInput::RemovePad(int systemId)
{
    const auto pad = std::find_if(pads.begin(), pads.end(),
                                  [&](const Pad& known) { return known.id == systemId; });
    if (pad == pads.end())
    {
        return;
    }
    // Nobody else will say that the buttons of a lost pad are up.
    for (const auto& [button, number] : padButtons)
    {
        if (SDL_GameControllerGetButton(pad->handle.get(), button) != 0)
        {
            next.keys.push_back({PadButton(number), false});
        }
    }
    // Closes the controller, so its buttons have to be read before this.
    pads.erase(pad);
}

void DeviceInput::ReadPads()
{
    next.pads.clear();
    // Back to the default first, so that the last value of a pad that has gone does not linger.
    next.acceleration = InputReport().acceleration;
    for (const Pad& pad : pads)
    {
        GamePad& report = next.pads.emplace_back();
        const char* const name = SDL_GameControllerName(pad.handle.get());
        report.id = pad.id;
        // SDL may have no name for a pad and returns null then.
        report.name = name != nullptr ? name : "Controller";
        // SDL's vertical axes grow downwards; the minus makes up positive.
        report.leftStick = {pad.Axis(SDL_CONTROLLER_AXIS_LEFTX),
                            -pad.Axis(SDL_CONTROLLER_AXIS_LEFTY)};
        report.rightStick = {pad.Axis(SDL_CONTROLLER_AXIS_RIGHTX),
                             -pad.Axis(SDL_CONTROLLER_AXIS_RIGHTY)};
        report.directionPad = {
            pad.Between(SDL_CONTROLLER_BUTTON_DPAD_LEFT, SDL_CONTROLLER_BUTTON_DPAD_RIGHT),
            pad.Between(SDL_CONTROLLER_BUTTON_DPAD_DOWN, SDL_CONTROLLER_BUTTON_DPAD_UP)};
        report.leftTrigger = pad.Axis(SDL_CONTROLLER_AXIS_TRIGGERLEFT);
        report.rightTrigger = pad.Axis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT);
        for (const auto& [button, number] : padButtons)
        {
            if (SDL_GameControllerGetButton(pad.handle.get(), button) != 0)
            {
                report.buttons.insert(number);
            }
        }

        // At rest a sensor feels the push from below, in m/s²; its z axis points to the player.
        std::array<float, 3> push = {};
        if (SDL_GameControllerGetSensorData(pad.handle.get(), SDL_SENSOR_ACCEL, push.data(), 3) ==
            0)
        {
            // Turns the push into the pull of gravity, in units of g: a pad lying flat feels about
            // (0, 9.8, 0) and reports about (0, -1, 0). With several such pads the last one
            // counts.
            next.acceleration = Vector3{-push[0], -push[1], push[2]} / SDL_STANDARD_GRAVITY;
        }
    }
}

// Adds one event to the pending report. Keys, buttons and touches are appended in the order they
// come, while of mouse positions only the latest stays.
void DeviceInput::Take(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        // Skips the presses that the system repeats while a key is held down.
        if (event.key.repeat == 0)
        {
            TakeKey(event.key.keysym, event.type == SDL_KEYDOWN);
        }
        break;
    case SDL_TEXTINPUT:
        next.typedText += event.text.text;
        break;
    case SDL_MOUSEMOTION:
        // SDL also makes mouse events out of touches. They are left out here and for the buttons,
        // since the finger events already report them.
        if (event.motion.which != SDL_TOUCH_MOUSEID)
        {
            next.mousePosition =
                FromTop(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
        }
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID)
        {
            next.mousePosition =
                FromTop(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
            next.mouseButtons.push_back(
                {MouseButton(event.button.button), event.type == SDL_MOUSEBUTTONDOWN});
        }
        break;
    case SDL_MOUSEWHEEL:
        // Adds up, as several turns of the wheel may come before the next Read.
        next.wheel += static_cast<float>(event.wheel.y);
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        const TouchPhase phase = event.type == SDL_FINGERDOWN     ? TouchPhase::Began
                                 : event.type == SDL_FINGERMOTION ? TouchPhase::Moved
                                                                  : TouchPhase::Ended;
        const auto width = static_cast<float>(Screen::Width());
        const auto height = static_cast<float>(Screen::Height());
        // SDL gives finger positions as shares from 0 to 1 of the window, hence the scaling to the
        // screen's size.
        next.touches.push_back({static_cast<int>(event.tfinger.fingerId),
                                FromTop(event.tfinger.x * width, event.tfinger.y * height), phase});
        break;
    }
    case SDL_CONTROLLERDEVICEADDED:
        AddPad(event.cdevice.which);
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        RemovePad(event.cdevice.which);
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        TakePadButton(event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
        break;
    default:
        break;
    }
}

void DeviceInput::SetWriting(bool isWriting)
{
    // Calls SDL only on a change, so this may be called every frame with the same value.
    if (isWriting != (SDL_IsTextInputActive() != 0))
    {
        isWriting ? SDL_StartTextInput() : SDL_StopTextInput();
    }
}

InputReport DeviceInput::Read()
{
    // Has to come before the report is handed out, as it fills in the pads and the acceleration.
    ReadPads();
    return next.Take();
}

} // namespace engine
