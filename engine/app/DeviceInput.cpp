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

/// Keys whose number differs from the system's.
std::optional<Key> FindKey(SDL_Keycode code)
{
    switch (code)
    {
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_LEFT:
        return Key::Left;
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
    if (code >= SDLK_F1 && code <= SDLK_F12)
    {
        return static_cast<Key>(static_cast<int>(Key::F1) + code - SDLK_F1);
    }
    constexpr SDL_Keycode lastCharacter = 127;
    return code > 0 && code <= lastCharacter ? std::optional(static_cast<Key>(code)) : std::nullopt;
}

int MouseButton(int systemButton)
{
    switch (systemButton)
    {
    case SDL_BUTTON_RIGHT:
        return 1;
    case SDL_BUTTON_MIDDLE:
        return 2;
    default:
        return systemButton == SDL_BUTTON_LEFT ? 0 : systemButton - 1;
    }
}

/// The system counts from the top, the screen from the bottom.
Vector2 FromTop(float x, float y)
{
    return {x, static_cast<float>(Screen::Height()) - y};
}

} // namespace

struct DeviceInput::Pad
{
    struct Closer
    {
        void operator()(SDL_Joystick* joystick) const { SDL_JoystickClose(joystick); }
    };

    std::unique_ptr<SDL_Joystick, Closer> joystick;
    SDL_JoystickID id = 0;
};

DeviceInput::DeviceInput()
{
    SDL_InitSubSystem(SDL_INIT_JOYSTICK);
}

DeviceInput::~DeviceInput() = default;

void DeviceInput::TakeKey(int code, bool isDown)
{
    if (const std::optional<Key> key = FindKey(code))
    {
        next.keys.push_back({*key, isDown});
    }
}

void DeviceInput::ListPads()
{
    next.padNames.clear();
    for (const Pad& pad : pads)
    {
        const char* name = SDL_JoystickName(pad.joystick.get());
        next.padNames.emplace_back(name != nullptr ? name : "Controller");
    }
}

void DeviceInput::Take(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (event.key.repeat == 0)
        {
            TakeKey(event.key.keysym.sym, event.type == SDL_KEYDOWN);
        }
        break;
    case SDL_TEXTINPUT:
        next.typedText += event.text.text;
        break;
    case SDL_MOUSEMOTION:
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
        next.touches.push_back({static_cast<int>(event.tfinger.fingerId),
                                FromTop(event.tfinger.x * width, event.tfinger.y * height), phase});
        break;
    }
    case SDL_JOYDEVICEADDED:
        if (SDL_Joystick* joystick = SDL_JoystickOpen(event.jdevice.which))
        {
            Pad& pad = pads.emplace_back();
            pad.joystick.reset(joystick);
            pad.id = SDL_JoystickInstanceID(joystick);
            ListPads();
        }
        break;
    case SDL_JOYDEVICEREMOVED:
        std::erase_if(pads, [&](const Pad& pad) { return pad.id == event.jdevice.which; });
        next.axes.clear();
        ListPads();
        break;
    case SDL_JOYAXISMOTION:
        // The pads share their axes, counted from 1.
        next.axes["joystickAxis" + std::to_string(event.jaxis.axis + 1)] =
            std::clamp(static_cast<float>(event.jaxis.value) / SDL_JOYSTICK_AXIS_MAX, -1.0f, 1.0f);
        break;
    case SDL_JOYBUTTONDOWN:
    case SDL_JOYBUTTONUP:
        if (PadButton(event.jbutton.button) <= Key::LastPadButton)
        {
            next.keys.push_back({PadButton(event.jbutton.button), event.type == SDL_JOYBUTTONDOWN});
        }
        break;
    default:
        break;
    }
}

InputReport DeviceInput::Read()
{
    InputReport report = next;
    next.touches.clear();
    next.keys.clear();
    next.mouseButtons.clear();
    next.typedText.clear();
    next.wheel = 0.0f;
    return report;
}

} // namespace engine
