/*
 * Reads up to four game pads once a frame and answers questions about their buttons and sticks.
 * OnFrame moves the current packets to mPadDataOld and fills mPadData anew through ReadPad. isDown
 * and getAnalog look at the new packets, while isPressed compares the two sets. OnGui writes the
 * readings on the screen, with a note for pads whose names KnownPad does not find.
 */
#include "sdk/ui/PadController.h"

#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

namespace
{

using enum ControllerButtons;
using enum ControllerAnalogs;

// KnownPad searches for these inside a pad's name, so a longer name that contains one matches too.
constexpr std::array knownPads{"NVIDIA Corporation NVIDIA Controller v01",
                               "Controller (Wireless Gamepad F710)", "XBOX 360 For Windows",
                               "Afterglow Gamepad for Xbox 360", "Broadcom Bluetooth HID"};

/// The engine gives every pad the same buttons and axes, whoever made it.
ControllerPacket ReadPad(const engine::GamePad& pad)
{
    ControllerPacket packet;
    const auto set = [&](ControllerButtons button, bool isDown) {
        packet.buttons[static_cast<std::size_t>(button)] = isDown;
    };
    // Pairs our button with the engine's number for it. Engine button 0 is BUTA, which lands at
    // index 4 of the packet.
    constexpr std::pair<ControllerButtons, int> buttons[] = {
        {BUTA, 0},     {BUTB, 1},       {BUTX, 2},       {BUTY, 3},  {LEFTTOP, 4},
        {RIGHTTOP, 5}, {LAS_BUTTON, 8}, {RAS_BUTTON, 9}, {PAUSE, 10}};
    for (const auto& [button, number] : buttons)
    {
        set(button, pad.buttons.contains(number));
    }
    set(LEFT, pad.directionPad.x < 0.0f);
    set(RIGHT, pad.directionPad.x > 0.0f);
    set(DOWN, pad.directionPad.y < 0.0f);
    set(UP, pad.directionPad.y > 0.0f);

    // Hides the small drift of a released stick: 0.19 becomes 0, while 0.2 passes unchanged and is
    // not rescaled.
    const auto unlessAtRest = [](float value) {
        constexpr float deadZone = 0.2f;
        return std::abs(value) < deadZone ? 0.0f : value;
    };
    // The order must follow ControllerAnalogs, whose numbers Analog uses as indices. The vertical
    // axes change sign, so 0.5 is stored as -0.5, and the triggers have no dead zone.
    packet.analogs = {unlessAtRest(pad.leftStick.x),
                      unlessAtRest(-pad.leftStick.y),
                      unlessAtRest(pad.rightStick.x),
                      unlessAtRest(-pad.rightStick.y),
                      pad.leftTrigger,
                      pad.rightTrigger};
    return packet;
}

} // namespace

bool ControllerPacket::IsDown(ControllerButtons button) const
{
    const auto index = static_cast<std::size_t>(button);
    // A number outside the enumeration reads as not down; a negative one becomes a huge index in
    // the cast and fails the same test.
    return index < buttons.size() && buttons[index];
}

float ControllerPacket::Analog(ControllerAnalogs analog) const
{
    const auto index = static_cast<std::size_t>(analog);
    return index < analogs.size() ? analogs[index] : 0.0f;
}

void PadController::OnFrame()
{
    // Has to come before the clearing, as isPressed needs the state of the last frame. The
    // clearing makes a pad that was unplugged read as released.
    mPadDataOld = mPadData;
    mPadData = {};
    const std::vector<engine::GamePad>& pads = engine::Input::Pads();
    // Pads past the fourth are left out, which keeps the transform inside mPadData.
    mActivePadCount = std::min(static_cast<int>(pads.size()), mMAXCONTROLLERS);
    std::transform(pads.begin(), pads.begin() + mActivePadCount, mPadData.begin(), ReadPad);
}

bool PadController::isDown(int id, ControllerButtons button) const
{
    // An id outside 0 to 3 throws std::out_of_range; one within it but without a pad reads as not
    // down.
    return mPadData.at(static_cast<std::size_t>(id)).IsDown(button);
}

bool PadController::isDown(ControllerButtons button) const
{
    return std::ranges::any_of(mPadData,
                               [&](const ControllerPacket& pad) { return pad.IsDown(button); });
}

bool PadController::isPressed(int id, ControllerButtons button) const
{
    return isDown(id, button) && !mPadDataOld.at(static_cast<std::size_t>(id)).IsDown(button);
}

bool PadController::isPressed(ControllerButtons button) const
{
    // Judged pad by pad, so a button held on one pad does not hide a new press of it on another.
    for (int id = 0; id < mMAXCONTROLLERS; ++id)
    {
        if (isPressed(id, button))
        {
            return true;
        }
    }
    return false;
}

float PadController::getAnalog(int id, ControllerAnalogs analog) const
{
    return mPadData.at(static_cast<std::size_t>(id)).Analog(analog);
}

float PadController::getAnalog(ControllerAnalogs analog) const
{
    float sum = 0.0f;
    for (const ControllerPacket& pad : mPadData)
    {
        sum += pad.Analog(analog);
    }
    // The pads add up: 0.7 and 0.6 make 1.3, which is returned as 1, and opposite pushes cancel
    // out.
    return std::clamp(sum, -1.0f, 1.0f);
}

bool PadController::KnownPad(int id) const
{
    const std::vector<engine::GamePad>& pads = engine::Input::Pads();
    const auto index = static_cast<std::size_t>(id);
    // Checked against the engine's present list, so an id without a pad gives false instead of
    // throwing.
    return index < pads.size() &&
           std::any_of(knownPads.begin(), knownPads.end(), [&](const char* known) {
               return pads[index].name.find(known) != std::string::npos;
           });
}

void PadController::OnGui()
{
    std::string text = std::string("PadController Version:") + mVersion +
                       "    Controllers Attached :" + std::to_string(mActivePadCount) + "\n";
    for (int pad = 0; pad < mActivePadCount; ++pad)
    {
        if (!KnownPad(pad))
        {
            text += "+++DONT HAVE A HANDLER FOR THIS GAMEPAD+++\n";
        }
        for (const float value : mPadData[static_cast<std::size_t>(pad)].analogs)
        {
            text += engine::ToText(value) + " ";
        }
        text += "\n============================================\n";
    }
    engine::Gui::Label({10.0f, 10.0f, static_cast<float>(engine::Screen::Width()),
                        static_cast<float>(engine::Screen::Height())},
                       text);
}
