/*
 * Feeds SDL events to DeviceInput and checks the pads and keys it reports. One test drives a
 * virtual game controller through SDL's own event queue; the other builds key events by hand and
 * passes them straight to Take. Take collects and Read hands over what has come in since the last
 * Read, and the tests rely on that when they compare the number of key events.
 */
#include "engine/app/DeviceInput.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// What the game is told after the system has had its say.
InputReport Ask(DeviceInput& input)
{
    SDL_Event event;
    // Polling also makes SDL update its joysticks, and only then do values set on a virtual pad
    // turn into events.
    while (SDL_PollEvent(&event) != 0)
    {
        input.Take(event);
    }
    return input.Read();
}

} // namespace

TEST(DeviceInput, PadsOfAllMakersReportAlike)
{
    DeviceInput input;
    const int index = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0);
    EXPECT_EQ(Ask(input).pads.size(), 1u);
    SDL_Joystick* const pad = SDL_JoystickOpen(index);

    // The axis maximum is 32767, so full left has to come out as exactly -1. A division by 32768
    // would give -0.99997 and fail the exact comparison below.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, -SDL_JOYSTICK_AXIS_MAX);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_START, 1);
    InputReport report = Ask(input);
    ASSERT_EQ(report.pads.size(), 1u);
    EXPECT_EQ(report.pads[0].leftStick.x, -1.0f);
    EXPECT_EQ(report.pads[0].directionPad.y, 1.0f);
    // SDL itself numbers Start 6, while the report calls it 10. The direction pad is held too but
    // must not appear among the buttons.
    EXPECT_EQ(report.pads[0].buttons, std::set{10});
    ASSERT_EQ(report.keys.size(), 1u);
    EXPECT_EQ(report.keys[0].key, PadButton(10));
    EXPECT_TRUE(report.keys[0].isDown);

    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    // Start is still held when the pad goes away, so its release has to be reported although
    // nobody let go of it.
    report = Ask(input);
    EXPECT_TRUE(report.pads.empty());
    ASSERT_EQ(report.keys.size(), 1u) << "no button stays down for ever";
    EXPECT_FALSE(report.keys[0].isDown);
}

TEST(DeviceInput, KeysMeanTheirPlaceWhateverTheyWrite)
{
    struct Press
    {
        const char* what;
        SDL_Scancode place;
        SDL_Keycode writes;
        Uint16 with;
        Key expected;
    };
    constexpr SDL_Keycode cyrillicTse = 0x446;
    // Without Ctrl the place decides: the key at W's place is W even if it writes z. With Ctrl the
    // written letter decides, so the same key is Z, unless the letter is not a Latin one; then the
    // place counts again. The keypad's 8 is an arrow even with Num Lock on, as long as nobody is
    // writing.
    const Press presses[] = {
        {"W on a Russian keyboard", SDL_SCANCODE_W, cyrillicTse, 0, KeyOf('w')},
        {"W's place on a French one", SDL_SCANCODE_W, SDLK_z, 0, KeyOf('w')},
        {"its digits", SDL_SCANCODE_1, SDLK_AMPERSAND, 0, KeyOf('1')},
        {"Ctrl+Z there", SDL_SCANCODE_W, SDLK_z, KMOD_LCTRL, KeyOf('z')},
        {"Ctrl+C on a Russian one", SDL_SCANCODE_C, cyrillicTse, KMOD_LCTRL, KeyOf('c')},
        {"the keypad's 8", SDL_SCANCODE_KP_8, SDLK_KP_8, KMOD_NUM, Key::Up},
        {"its Enter", SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER, 0, Key::Return},
        {"an Escape in another place", SDL_SCANCODE_CAPSLOCK, SDLK_ESCAPE, 0, Key::Escape}};

    DeviceInput input;
    input.SetWriting(false);
    for (const Press& press : presses)
    {
        SDL_Event event = {};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {press.place, press.writes, press.with, 0};
        input.Take(event);
        // The layout changes while the key is down.
        event.type = SDL_KEYUP;
        // The release now claims to write a plus, yet it must name the same key as the press, or
        // that key would stay down for the game.
        event.key.keysym = {press.place, SDLK_PLUS, 0, 0};
        input.Take(event);

        const std::vector<KeyEvent> keys = input.Read().keys;
        ASSERT_EQ(keys.size(), 2u) << press.what;
        EXPECT_EQ(keys[0].key, press.expected) << press.what;
        EXPECT_TRUE(keys[0].isDown);
        EXPECT_EQ(keys[1].key, press.expected) << press.what;
        EXPECT_FALSE(keys[1].isDown);
    }

    SDL_Event digit = {};
    digit.type = SDL_KEYDOWN;
    digit.key.keysym = {SDL_SCANCODE_KP_8, SDLK_KP_8, KMOD_NUM, 0};
    input.SetWriting(true);
    input.Take(digit);
    EXPECT_TRUE(input.Read().keys.empty()) << "it writes an 8";
}
