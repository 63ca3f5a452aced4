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

constexpr std::array knownPads{"NVIDIA Corporation NVIDIA Controller v01",
                               "Controller (Wireless Gamepad F710)", "XBOX 360 For Windows",
                               "Afterglow Gamepad for Xbox 360", "Broadcom Bluetooth HID"};

/// The engine gives every pad the same buttons and axes, whoever made it.
ControllerPacket ReadPad()
{
    ControllerPacket pad;
    const auto read = [&](ControllerButtons button, int number) {
        pad.buttons[static_cast<std::size_t>(button)] =
            engine::Input::IsHeld(engine::PadButton(number));
    };
    read(BUTA, 0);
    read(BUTB, 1);
    read(BUTX, 2);
    read(BUTY, 3);
    read(LEFTTOP, 4);
    read(RIGHTTOP, 5);
    read(LAS_BUTTON, 8);
    read(RAS_BUTTON, 9);
    read(PAUSE, 10);

    const auto axis = [](int number) {
        constexpr float deadZone = 0.2f;
        const float value = engine::Input::Axis("joystickAxis" + std::to_string(number));
        return std::abs(value) < deadZone ? 0.0f : value;
    };
    pad.analogs = {axis(1), axis(2), axis(3), axis(4), axis(13), axis(12)};
    const auto set = [&](ControllerButtons button, bool isDown) {
        pad.buttons[static_cast<std::size_t>(button)] = isDown;
    };
    set(LEFT, axis(5) < 0.0f);
    set(RIGHT, axis(5) > 0.0f);
    set(DOWN, axis(6) < 0.0f);
    set(UP, axis(6) > 0.0f);
    return pad;
}

} // namespace

bool ControllerPacket::IsDown(ControllerButtons button) const
{
    const auto index = static_cast<std::size_t>(button);
    return index < buttons.size() && buttons[index];
}

float ControllerPacket::Analog(ControllerAnalogs analog) const
{
    const auto index = static_cast<std::size_t>(analog);
    return index < analogs.size() ? analogs[index] : 0.0f;
}

void PadController::OnFrame()
{
    mPadDataOld = mPadData;
    const auto attached = static_cast<int>(engine::Input::PadNames().size());
    mActivePadCount = std::min(attached, mMAXCONTROLLERS);
    mPadData.front() = mActivePadCount > 0 ? ReadPad() : ControllerPacket();
}

bool PadController::isDown(int id, ControllerButtons button) const
{
    return mPadData.at(static_cast<std::size_t>(id)).IsDown(button);
}

bool PadController::isDown(ControllerButtons button) const
{
    return isDown(0, button);
}

bool PadController::isPressed(int id, ControllerButtons button) const
{
    return isDown(id, button) && !mPadDataOld.at(static_cast<std::size_t>(id)).IsDown(button);
}

bool PadController::isPressed(ControllerButtons button) const
{
    return isPressed(0, button);
}

float PadController::getAnalog(int id, ControllerAnalogs analog) const
{
    return mPadData.at(static_cast<std::size_t>(id)).Analog(analog);
}

float PadController::getAnalog(ControllerAnalogs analog) const
{
    return getAnalog(0, analog);
}

bool PadController::KnownPad(int id) const
{
    const std::vector<std::string>& names = engine::Input::PadNames();
    const auto index = static_cast<std::size_t>(id);
    return index < names.size() &&
           std::any_of(knownPads.begin(), knownPads.end(), [&](const char* known) {
               return names[index].find(known) != std::string::npos;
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
