/*
 * Turns the device's sideways acceleration into a steering value from -1 to 1 on each frame,
 * scaled by the player's sensitivity.
 */
#include "game/controls/SteeringAccelerometer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "game/controls/PlayerInput.h"

#include <algorithm>
#include <cmath>

namespace
{

/// Around 1, by where the player's sensitivity lies in the vehicle's range.
float SensitivityFactor()
{
    const float chosen = PlayerInput::Instance().SteeringSensitivity();
    const float range = PlayerInput::maxSteerSensitivity - PlayerInput::minSteerSensitivity;
    if (chosen == 0.0f || range == 0.0f)
    {
        return 1.075f;
    }
    // A sensitivity of half the range gives 1.0, one equal to the range 1.075.
    return (chosen / range - 0.5f) * 0.15f + 1.0f;
}

} // namespace

void SteeringAccelerometer::Describe(engine::TypeBuilder<SteeringAccelerometer>& type)
{
    type.Base<InputControll>();
}

void SteeringAccelerometer::OnFrame()
{
    SetValue(SteeringFor(engine::Input::Acceleration().x));
}

float SteeringAccelerometer::SteeringFor(float tilt)
{
    constexpr float strength = 36.0f;
    // A fourth power that keeps the sign: -0.3 gives -0.0081, so about -0.29 after strength.
    const float gentle = tilt * tilt * tilt * std::abs(tilt);
    return std::clamp(SensitivityFactor() * strength * gentle, -1.0f, 1.0f);
}
