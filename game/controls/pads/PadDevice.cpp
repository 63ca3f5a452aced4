/*
 * Translates the engine's raw pad state into the readings of IInputDevice. Nothing is cached: each
 * reading finds the pad anew by its id, and Driving puts a resting pad in its place unless the
 * profile is Gameplay. IsInUse goes past that and looks at the raw state, so a pad can become the
 * active one from a menu too.
 */
#include "game/controls/pads/PadDevice.h"

#include "engine/input/Input.h"
#include "engine/input/InputLayer.h"

#include <algorithm>

using engine::GamePad;
using engine::Vector2;
using InputManagement::ProfileState;

namespace
{

/// Sticks never rest exactly in their middle.
Vector2 WithoutNoise(const Vector2& stick)
{
    constexpr float noise = 0.15f;
    const float length = stick.Length();
    // The rest of the way is stretched to start from 0 at the edge of the noise, without a jump. A
    // length of 0.575 becomes (0.575 - 0.15) / 0.85 = 0.5, in the same direction.
    return length > noise ? stick * ((length - noise) / (1.0f - noise) / length) : Vector2();
}

} // namespace

PadDevice::PadDevice(const GamePad& pad, ProfileState state)
    : id(pad.id),
      name(pad.name),
      profile(state)
{
}

GamePad PadDevice::Now() const
{
    const std::vector<GamePad>& pads = engine::Input::Pads();
    const auto pad = std::ranges::find(pads, id, &GamePad::id);
    // A pad that is gone reads as an empty one.
    return pad != pads.end() ? *pad : GamePad();
}

GamePad PadDevice::Driving() const
{
    return profile == ProfileState::Gameplay ? Now() : GamePad();
}

bool PadDevice::IsInUse() const
{
    constexpr float farEnough = 0.5f;
    const GamePad pad = Now();
    return !pad.buttons.empty() || pad.leftStick.Length() > farEnough ||
           pad.rightStick.Length() > farEnough || pad.directionPad.Length() > farEnough ||
           pad.leftTrigger > farEnough || pad.rightTrigger > farEnough;
}

void PadDevice::SetProfileState(ProfileState state)
{
    profile = state;
}

float PadDevice::Button(int number) const
{
    const bool isHeld = Driving().buttons.contains(number) &&
                        engine::InputLayer::Ground().Owns(engine::PadButton(number));
    return isHeld ? 1.0f : 0.0f;
}

bool PadDevice::WasPressed(int number) const
{
    // The engine is asked by button number alone; Button makes sure that it is this pad which
    // holds it.
    return Button(number) > 0.0f && engine::Input::WasPressed(engine::PadButton(number));
}

float PadDevice::LeftStickX() const
{
    return WithoutNoise(Driving().leftStick).x;
}

float PadDevice::LeftStickY() const
{
    // The engine's stick counts up, IInputDevice down.
    return -WithoutNoise(Driving().leftStick).y;
}

float PadDevice::RightStickX() const
{
    return WithoutNoise(Driving().rightStick).x;
}

float PadDevice::RightStickY() const
{
    return -WithoutNoise(Driving().rightStick).y;
}

float PadDevice::DPadX() const
{
    return Driving().directionPad.x;
}

float PadDevice::LeftTrigger() const
{
    return Driving().leftTrigger;
}

float PadDevice::RightTrigger() const
{
    return Driving().rightTrigger;
}
