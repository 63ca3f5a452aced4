#include "game/motorbike/AxisBikeController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "game/motorbike/BikeDrivetrain.h"

using engine::Input;

namespace
{

bool IsDown(std::string_view button)
{
    constexpr float halfway = 0.5f;
    return Input::Axis(button) > halfway;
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
    return {.throttle = Input::Axis(throttleAxis),
            .brake = Input::Axis(brakeAxis),
            .steer = Input::Axis(steerAxis),
            .handbrake = Input::Axis(handbrakeAxis),
            .clutch = Input::Axis(clutchAxis),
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
        return held != std::end(gate) ? static_cast<int>(held - std::begin(gate)) : neutral;
    }
    const bool up = IsDown(shiftUpButton);
    const bool down = IsDown(shiftDownButton);
    const int change = (up && !shiftedUp ? 1 : 0) - (down && !shiftedDown ? 1 : 0);
    shiftedUp = up;
    shiftedDown = down;
    return drivetrain->gear + change;
}
