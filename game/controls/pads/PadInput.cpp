/*
 * Polls one named pad by its axes and keys and leaves the result in the static padInputData.
 * CheckConnection looks for the pad at intervals and raises the events; a newly found pad first
 * gets its mapping, and Read fills in the data from the following frame on. The mapping decides
 * which axis or key stands for what, so Read itself is the same for all pads. Since the data is
 * static, it outlives the component and is reset at the start.
 */
#include "game/controls/pads/PadInput.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <cmath>

using engine::Input;

namespace
{

// Ties a key of the mapping to the two flags it feeds. Pointers to members let one loop in Read
// serve all buttons.
struct MappedButton
{
    engine::Key PadInputMapping::*key;
    bool PadInputData::*held;
    bool PadInputData::*press;
};

// A button without a row here is never read, and its flags stay false.
constexpr std::array buttons{
    MappedButton{&PadInputMapping::leftStickButton, &PadInputData::leftStickButton,
                 &PadInputData::leftStickButtonPress},
    MappedButton{&PadInputMapping::rightStickButton, &PadInputData::rightStickButton,
                 &PadInputData::rightStickButtonPress},
    MappedButton{&PadInputMapping::dPadLeft, &PadInputData::dPadLeft, &PadInputData::dPadLeftPress},
    MappedButton{&PadInputMapping::dPadRight, &PadInputData::dPadRight,
                 &PadInputData::dPadRightPress},
    MappedButton{&PadInputMapping::dPadUp, &PadInputData::dPadUp, &PadInputData::dPadUpPress},
    MappedButton{&PadInputMapping::dPadDown, &PadInputData::dPadDown, &PadInputData::dPadDownPress},
    MappedButton{&PadInputMapping::pause, &PadInputData::pause, &PadInputData::pausePress},
    MappedButton{&PadInputMapping::buttonA, &PadInputData::buttonA, &PadInputData::buttonAPress},
    MappedButton{&PadInputMapping::buttonB, &PadInputData::buttonB, &PadInputData::buttonBPress},
    MappedButton{&PadInputMapping::buttonX, &PadInputData::buttonX, &PadInputData::buttonXPress},
    MappedButton{&PadInputMapping::buttonY, &PadInputData::buttonY, &PadInputData::buttonYPress},
    MappedButton{&PadInputMapping::L1, &PadInputData::L1, &PadInputData::L1Press},
    MappedButton{&PadInputMapping::L2, &PadInputData::L2, &PadInputData::L2Press},
    MappedButton{&PadInputMapping::R1, &PadInputData::R1, &PadInputData::R1Press},
    MappedButton{&PadInputMapping::R2, &PadInputData::R2, &PadInputData::R2Press}};

engine::Vector2 ReadStick(const std::string& horizontal, bool flipHorizontal,
                          const std::string& vertical, bool flipVertical, float deadZone)
{
    const auto read = [=](const std::string& axis, bool flip) {
        const float value = Input::Axis(axis) * (flip ? -1.0f : 1.0f);
        return std::abs(value) < deadZone ? 0.0f : value;
    };
    return {read(horizontal, flipHorizontal), read(vertical, flipVertical)};
}

/// The direction pad is an axis on some pads, and keys on others.
bool IsPushed(engine::Key PadInputMapping::*key, const PadInputMapping& mapping)
{
    // The key is compared by which member it is, not by its value, so a mapping may change the key
    // and the axis still counts. Other buttons match none of the four cases and give false. A
    // vertical axis at -0.3 counts as dPadDown.
    const float right = Input::Axis(mapping.dPadHorizontal);
    const float up = Input::Axis(mapping.dPadVertical);
    return (key == &PadInputMapping::dPadLeft && right < -mapping.dPadDeadZone) ||
           (key == &PadInputMapping::dPadRight && right > mapping.dPadDeadZone) ||
           (key == &PadInputMapping::dPadUp && up > mapping.dPadDeadZone) ||
           (key == &PadInputMapping::dPadDown && up < -mapping.dPadDeadZone);
}

} // namespace

const PadInputMapping& PadInputMapping::Of(const std::string& pad)
{
    // Both tables are static because padInputData keeps a pointer to the mapping that is returned.
    static const PadInputMapping usual;
    // An entry names only what differs from the usual mapping; the other members keep their
    // defaults.
    static const std::array<PadInputMapping, 4> padMappings{
        {{.padName = "MOGA"},
         {.padName = "Amazon Fire Game Controller",
          .L2 = engine::PadButton(8),
          .R2 = engine::PadButton(9)},
         {.padName = "NVIDIA Corporation NVIDIA Controller"},
         {.padName = "ASUS Gamepad", .pause = engine::Key::Escape}}};
    // The mapping's name may stand anywhere in the pad's name, and upper and lower case are alike.
    // The first match wins, so a more specific name has to come before a shorter one that it
    // contains.
    const auto known = std::ranges::find_if(padMappings, [&](const PadInputMapping& mapping) {
        return engine::ToLower(pad).find(engine::ToLower(mapping.padName)) != std::string::npos;
    });
    return known != padMappings.end() ? *known : usual;
}

void PadInput::Describe(engine::TypeBuilder<PadInput>& type)
{
    type.Field("padConnectionCheckInterval", &PadInput::padConnectionCheckInterval);
}

void PadInput::OnFirstFrame()
{
    // Forgets what an earlier scene left, so a pad that is still connected raises PadConnected
    // again for this one.
    padInputData = {};
    lastCheck = engine::Time::Real();
    CheckConnection();
}

void PadInput::OnFrame()
{
    // Real time, so the interval doesn't depend on the game's clock.
    const double now = engine::Time::Real();
    if (now - lastCheck > padConnectionCheckInterval)
    {
        lastCheck = now;
        CheckConnection();
    }
    if (!padInputData.padConnected)
    {
        return;
    }
    if (padInputData.mapping == nullptr)
    {
        // Takes up this frame; reading begins with the next one.
        padInputData.mapping = &PadInputMapping::Of(padInputData.padName);
    }
    else
    {
        Read();
    }
}

void PadInput::CheckConnection()
{
    const auto& pads = Input::Pads();
    // Only the first pad with a name is watched, and it is recognised by that name alone.
    const auto pad =
        std::ranges::find_if(pads, [](const auto& known) { return !known.name.empty(); });
    const std::string name = pad != pads.end() ? pad->name : "";
    if (!padInputData.padConnected && !name.empty())
    {
        // The whole data is replaced before the event, so handlers see the new pad with no buttons
        // held and no mapping yet.
        padInputData = {.padConnected = true, .padName = name, .deviceID = 1};
        PadConnected();
    }
    else if (padInputData.padConnected && name != padInputData.padName)
    {
        padInputData = {}; // another pad counts from the next look on
        PadDisconnected();
    }
}

void PadInput::Read()
{
    PadInputData& data = padInputData;
    const PadInputMapping& mapping = *data.mapping;
    data.leftStick =
        ReadStick(mapping.leftStickHorizontal, mapping.flipHorizontalLeftStick,
                  mapping.leftStickVertical, mapping.flipVerticalLeftStick, mapping.stickDeadZone);
    data.rightStick = ReadStick(mapping.rightStickHorizontal, mapping.flipHorizontalRightStick,
                                mapping.rightStickVertical, mapping.flipVerticalRightStick,
                                mapping.stickDeadZone);
    // The analog values are passed on as they come, without a dead zone.
    data.L2Analog = Input::Axis(mapping.L2Analog);
    data.R2Analog = Input::Axis(mapping.R2Analog);
    for (const MappedButton& button : buttons)
    {
        const bool isHeld = Input::IsHeld(mapping.*button.key) || IsPushed(button.key, mapping);
        // Has to come before the line below, as held still tells of the frame before. For a button
        // that is up, down, down, up, press is false, true, false, false.
        data.*button.press = isHeld && !(data.*button.held);
        data.*button.held = isHeld;
    }
    const auto number = [](bool isHeld) { return isHeld ? 1.0f : 0.0f; };
    // Worked out after the loop, so it covers pads with direction keys and those with axes. Left
    // and right together give 0.
    data.dPadAxis = {number(data.dPadRight) - number(data.dPadLeft),
                     number(data.dPadUp) - number(data.dPadDown)};
}
