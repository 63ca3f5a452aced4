/*
 * Turns named axes into the BikeInput that BikeController asks for once a frame. Each name is read
 * from the input system first, and the table of places gives a pad axis and a key to fall back on.
 * Buttons go through the same reading and are then compared with a halfway mark. The target gear
 * comes either from a gate of held positions or from single steps up and down, which need the
 * button states of the call before.
 */
#include "game/motorbike/AxisBikeController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "game/motorbike/BikeDrivetrain.h"

using engine::Input;

namespace
{

/// Where an axis is on a pad and on the keyboard.
struct Place
{
    std::string_view name;
    std::string_view padAxis;
    engine::Key key;
};
constexpr Place places[] = {
    {"Throttle", "joystickAxis12", engine::Key::Up},
    {"Brake", "joystickAxis13", engine::Key::Down},
    {"Handbrake", "", engine::Key::Space},
    {"Clutch", "", engine::KeyOf('c')},
    {"ShiftUp", "", engine::KeyOf('e')},
    {"ShiftDown", "", engine::KeyOf('q')},
    {"StartEngine", "", engine::Key::Return},
};

float ReadAxis(std::string_view name)
{
    const float value = Input::Axis(name);
    const auto* const place =
        std::find_if(std::begin(places), std::end(places),
                     [name](const Place& known) { return known.name == name; });
    // A name outside the table, such as "Horizontal", has no fallback, so its value is returned
    // even when it is 0.
    if (value != 0.0f || place == std::end(places))
    {
        return value;
    }
    // The stronger of the two wins, and the result is never below 0; a held key counts as a full
    // 1.
    return std::max(Input::Axis(place->padAxis), Input::IsHeld(place->key) ? 1.0f : 0.0f);
}

bool IsDown(std::string_view button)
{
    constexpr float halfway = 0.5f;
    return ReadAxis(button) > halfway;
}

} // namespace

void AxisBikeController::Describe(engine::TypeBuilder<AxisBikeController>& type)
{
    type.Base<BikeController>()
        .Field("throttleAxis", &AxisBikeController::throttleAxis)
        .Field("brakeAxis", &AxisBikeController::brakeAxis)
        .Field("steerAxis", &AxisBikeController::steerAxis)
        .Field("handbrakeAxis", &AxisBikeController::handbrakeAxis)
        .Field("clutchAxis", &AxisBikeController::clutchAxis)
        .Field("shiftUpButton", &AxisBikeController::shiftUpButton)
        .Field("shiftDownButton", &AxisBikeController::shiftDownButton)
        .Field("startEngineButton", &AxisBikeController::startEngineButton);
}

BikeInput AxisBikeController::GetInput()
{
    return {.throttle = ReadAxis(throttleAxis),
            .brake = ReadAxis(brakeAxis),
            .steer = ReadAxis(steerAxis),
            .handbrake = ReadAxis(handbrakeAxis),
            .clutch = ReadAxis(clutchAxis),
            .startEngine = IsDown(startEngineButton),
            .targetGear = TargetGear()};
}

int AxisBikeController::TargetGear()
{
    if (drivetrain->shifter)
    {
        // A gate: each gear has its place.
        constexpr int neutral = 1;
        constexpr const char* gate[] = {"reverse", "neutral", "first", "second",
                                        "third",   "fourth",  "fifth", "sixth"};
        const auto held = std::find_if(std::begin(gate), std::end(gate), IsDown);
        // The index in the gate is the gear: "second" held gives 3. If several are held the first
        // in the list wins, and with none held the bike goes to neutral.
        return held != std::end(gate) ? static_cast<int>(held - std::begin(gate)) : neutral;
    }
    const bool up = IsDown(shiftUpButton);
    const bool down = IsDown(shiftDownButton);
    // Only a fresh press counts, so holding a button shifts once. Both pressed in the same frame
    // cancel out.
    const int change = (up && !shiftedUp ? 1 : 0) - (down && !shiftedDown ? 1 : 0);
    // Stored on each call, so a second call in the same frame would miss the press.
    shiftedUp = up;
    shiftedDown = down;
    return drivetrain->gear + change;
}
