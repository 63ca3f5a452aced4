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

    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, -SDL_JOYSTICK_AXIS_MAX);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_START, 1);
    InputReport report = Ask(input);
    ASSERT_EQ(report.pads.size(), 1u);
    EXPECT_EQ(report.pads[0].leftStick.x, -1.0f);
    EXPECT_EQ(report.pads[0].directionPad.y, 1.0f);
    EXPECT_EQ(report.pads[0].buttons, std::set{10});
    ASSERT_EQ(report.keys.size(), 1u);
    EXPECT_EQ(report.keys[0].key, PadButton(10));
    EXPECT_TRUE(report.keys[0].isDown);

    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    report = Ask(input);
    EXPECT_TRUE(report.pads.empty());
    ASSERT_EQ(report.keys.size(), 1u) << "no button stays down for ever";
    EXPECT_FALSE(report.keys[0].isDown);
}
