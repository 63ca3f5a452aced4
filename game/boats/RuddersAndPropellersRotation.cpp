/*
 * Animates propellers and rudders from the player's input, frame by frame. Throttle and brakes
 * first change one signed speed, which then turns the propellers in that same frame, so a change
 * shows at once. The speed lasts from frame to frame, whereas the rudders' progress is read back
 * from their transforms. The rest angle taken on the first frame must be there before rudders are
 * turned.
 */
#include "game/boats/RuddersAndPropellersRotation.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"

namespace
{

constexpr float maxPropellerSpeed = 720.0f; // degrees per second
constexpr float minPropellerSpeed = 90.0f;

// Gives the axis as it points in the world now, so it has to be asked for again after the thing
// has turned. A minus axis makes the same angle turn the other way. The last return serves numbers
// outside the enumeration, which its integer type can hold.
engine::Vector3 WorldAxis(const engine::Transform& thing, RotationAxis axis)
{
    switch (axis)
    {
    case RotationAxis::X:
        return thing.Right();
    case RotationAxis::Y:
        return thing.Up();
    case RotationAxis::Z:
        return thing.Forward();
    case RotationAxis::minusX:
        return -thing.Right();
    case RotationAxis::minusY:
        return -thing.Up();
    case RotationAxis::minusZ:
        return -thing.Forward();
    }
    return thing.Up();
}

} // namespace

void Describe(engine::TypeBuilder<RotationAxis>& type)
{
    type.Value("X", RotationAxis::X)
        .Value("Y", RotationAxis::Y)
        .Value("Z", RotationAxis::Z)
        .Value("minusX", RotationAxis::minusX)
        .Value("minusY", RotationAxis::minusY)
        .Value("minusZ", RotationAxis::minusZ);
}

void RuddersAndPropellersRotation::Describe(engine::TypeBuilder<RuddersAndPropellersRotation>& type)
{
    type.Field("rudders", &RuddersAndPropellersRotation::rudders)
        .Field("maxRudderAngle", &RuddersAndPropellersRotation::maxRudderAngle)
        .Field("rudderRotationAngle", &RuddersAndPropellersRotation::rudderRotationAngle)
        .Field("ruddersRotationAxle", &RuddersAndPropellersRotation::ruddersRotationAxle)
        .Field("propellers", &RuddersAndPropellersRotation::propellers)
        .Field("propellersRotationAxle", &RuddersAndPropellersRotation::propellersRotationAxle)
        .Field("dx", &RuddersAndPropellersRotation::dx);
}

void RuddersAndPropellersRotation::OnFirstFrame()
{
    // The first rudder's rest angle stands for all of them, so the rudders should be at the same
    // local y angle at the start.
    if (!rudders.empty())
    {
        rudderStartYRotation = rudders.front()->LocalEulerAngles().y;
    }
}

void RuddersAndPropellersRotation::OnFrame()
{
    const PlayerInput& input = PlayerInput::Instance();
    SpeedUpPropellers(input.Throttle(), input.Brakes());
    TurnPropellers();
    TurnRudders(input.Steer());
}

// Below half the minimum speed a propeller counts as standing and jumps straight to 90 degrees per
// second in the wanted direction, so it is never driven at a crawl. Against a spin faster than the
// minimum the step is doubled. With a step of 15 and throttle, -100 becomes -70, -55, -40 and then
// 90. Throttle wins when both inputs are given.
void RuddersAndPropellersRotation::SpeedUpPropellers(float throttle, float brakes)
{
    constexpr float standing = minPropellerSpeed / 2.0f;
    const float step = dx * engine::Time::FramesAt60();
    float& speed = propellersRotationAngle;
    if (throttle > 0.0f)
    {
        if (speed >= -standing && speed < standing)
        {
            speed = minPropellerSpeed;
        }
        else
        {
            speed += speed < -minPropellerSpeed ? 2.0f * step : step;
        }
    }
    else if (brakes > 0.0f)
    {
        if (speed > -standing && speed <= standing)
        {
            speed = -minPropellerSpeed;
        }
        else
        {
            speed -= speed > minPropellerSpeed ? 2.0f * step : step;
        }
    }
    else
    {
        // Without input the propellers run down to exactly zero and don't swing past it.
        speed = engine::MoveTowards(speed, 0.0f, step);
    }
    speed = std::clamp(speed, -maxPropellerSpeed, maxPropellerSpeed);
}

void RuddersAndPropellersRotation::TurnPropellers()
{
    float angle = propellersRotationAngle * engine::Time::Delta();
    for (const engine::Ref<engine::Transform>& propeller : propellers)
    {
        propeller->RotateAround(propeller->Position(),
                                WorldAxis(*propeller, propellersRotationAxle), angle);
        // The sign flips after each propeller, so the order in the list decides which way each one
        // turns.
        angle = -angle;
    }
}

// Full steer of 1 asks for -45 degrees by default, and at 20 degrees per second a rudder needs
// 2.25 s to get there from rest.
void RuddersAndPropellersRotation::TurnRudders(float steer)
{
    const float target = -maxRudderAngle * steer;
    const float step = rudderRotationAngle * engine::Time::Delta();
    for (const engine::Ref<engine::Transform>& rudder : rudders)
    {
        // The signed difference copes with the wrap at 360: from a rest angle of 10 to 350 it is
        // -20, not 340.
        const float turned = engine::DeltaAngle(rudderStartYRotation, rudder->LocalEulerAngles().y);
        // RotateAround takes a change, not a final angle, hence the subtraction. It becomes zero
        // once the target is reached.
        const float angle = engine::MoveTowards(turned, target, step) - turned;
        rudder->RotateAround(rudder->Position(), WorldAxis(*rudder, ruddersRotationAxle), angle);
    }
}
