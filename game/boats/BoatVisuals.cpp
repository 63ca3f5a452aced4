/*
 * Turns the moving parts of a boat by the player's input and stops its spray during a rewind. At
 * creation the parts' resting rotations are stored and the recorder's state changes are subscribed
 * to. From then on each physics step reads one input per part, scales it by the part's largest
 * angle and eases the part towards the result, while the spray reacts to the recorder alone.
 */
#include "game/boats/BoatVisuals.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"
#include "game/rewind/GameStateRecorder.h"

using engine::Quaternion;
using engine::Vector3;

namespace
{

float Read(BoatVisuals::InputType type)
{
    const PlayerInput& input = PlayerInput::Instance();
    switch (type)
    {
    case BoatVisuals::InputType::Throttle:
        return input.Throttle();
    case BoatVisuals::InputType::Brake:
        return input.Brakes();
    case BoatVisuals::InputType::BrakeNThrottle:
        // The sum lets either pedal move the part the same way; with both pressed it may go beyond
        // what one alone gives.
        return input.Brakes() + input.Throttle();
    case BoatVisuals::InputType::Steer:
        return input.Steer();
    case BoatVisuals::InputType::AlwaysAnimate:
        return 1.0f;
    }
    // Reached by a value outside the enum, which leaves the part without input.
    return 0.0f;
}

Vector3 UnitAxis(BoatVisuals::Axis axis)
{
    switch (axis)
    {
    case BoatVisuals::Axis::X:
        return Vector3::Right();
    case BoatVisuals::Axis::Y:
        return Vector3::Up();
    case BoatVisuals::Axis::Z:
        return Vector3::Forward();
    }
    return Vector3::Right();
}

} // namespace

void Describe(engine::TypeBuilder<BoatVisuals::Axis>& type)
{
    type.Value("X", BoatVisuals::Axis::X)
        .Value("Y", BoatVisuals::Axis::Y)
        .Value("Z", BoatVisuals::Axis::Z);
}

void Describe(engine::TypeBuilder<BoatVisuals::InputType>& type)
{
    type.Value("Throttle", BoatVisuals::InputType::Throttle)
        .Value("Brake", BoatVisuals::InputType::Brake)
        .Value("BrakeNThrottle", BoatVisuals::InputType::BrakeNThrottle)
        .Value("Steer", BoatVisuals::InputType::Steer)
        .Value("AlwaysAnimate", BoatVisuals::InputType::AlwaysAnimate);
}

// The default rotation isn't among the fields, since OnCreate measures it on the part itself.
void BoatVisuals::Visual::Describe(engine::TypeBuilder<Visual>& type)
{
    type.Field("visualObject", &Visual::visualObject)
        .Field("axis", &Visual::axis)
        .Field("inputType", &Visual::inputType)
        .Field("rotationSpeed", &Visual::rotationSpeed)
        .Field("maxAngle", &Visual::maxAngle)
        .Field("isClampedToMaxRotation", &Visual::isClampedToMaxRotation)
        .Field("invert", &Visual::invert)
        .Field("useDefaultRotation", &Visual::useDefaultRotation);
}

void BoatVisuals::Describe(engine::TypeBuilder<BoatVisuals>& type)
{
    type.Field("boatVisuals", &BoatVisuals::boatVisuals)
        .Field("particles", &BoatVisuals::particles);
}

void BoatVisuals::OnCreate()
{
    for (Visual& visual : boatVisuals)
    {
        // Has to happen before the first physics step turns the part, or a pose in mid-movement
        // would become its rest.
        if (visual.useDefaultRotation)
        {
            visual.defaultRotation = visual.visualObject->LocalRotation();
        }
    }
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &BoatVisuals::HandleStateChanged);
    }
}

void BoatVisuals::OnPhysicsStep()
{
    for (const Visual& visual : boatVisuals)
    {
        // For a clamped part this is the angle to reach: half steering with a largest angle of 30
        // gives 15 degrees. For others it is how far ahead of the present rotation the target
        // lies, and so sets their speed.
        SetRotation(Read(visual.inputType) * visual.maxAngle, visual);
    }
}

void BoatVisuals::SetRotation(float angle, const Visual& visual)
{
    engine::Transform& part = *visual.visualObject;
    const float turn = visual.invert ? -angle : angle;
    const Quaternion current = part.LocalRotation();
    const Quaternion turned = Quaternion::AngleAxis(turn, UnitAxis(visual.axis));
    const Quaternion rest = visual.useDefaultRotation ? visual.defaultRotation : Quaternion();
    // About the part's own axis, however it stands.
    const Quaternion target =
        visual.isClampedToMaxRotation ? rest * turned : current * turned * rest;
    // Covers a share of the way in each step: with steps of 0.02 s and a speed of 5 it is a tenth.
    // A clamped part therefore slows down as it nears its angle, while the target of an unclamped
    // one moves on with it and keeps it turning.
    part.SetLocalRotation(
        engine::Lerp(current, target, engine::Time::StepLength() * visual.rotationSpeed));
}

void BoatVisuals::HandleStateChanged(RecorderState state)
{
    for (const engine::Ref<engine::ParticleSystem>& spray : particles)
    {
        if (spray == nullptr)
        {
            continue;
        }
        // Every state other than rewinding lets the spray play, so it comes back as soon as the
        // rewind ends.
        if (state == RecorderState::Rewinding)
        {
            spray->Stop();
        }
        else
        {
            spray->Play();
        }
    }
}
