/*
 * Builds routines that change a position, scale, rotation or colour over time. The methods differ
 * in where the start comes from, which clock runs and how the blend goes; they hand these as small
 * functions to Change, which does the work frame by frame. A start is either read from the object
 * once the routine runs or given by the caller. Writes go straight to the object, so two routines
 * on the same property overwrite each other. PingPongAnimation stands apart: it runs such routines
 * back and forth without end.
 */
#include "game/ui/tween/Animator.h"

#include "engine/core/Component.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/common/Util.h"
#include "sdk/ui/tween/AnimationContainer.h"
#include "sdk/ui/tween/Equations.h"

#include <functional>

namespace AnimationContainers
{

using engine::Colour;
using engine::Quaternion;
using engine::Routine;
using engine::Vector3;

namespace
{

/// The state between start and end after some of the duration.
template <class Value>
using Blend =
    std::function<Value(const Value& start, const Value& end, float elapsed, float duration)>;

/// Writes the state of every frame, and at last exactly the end.
template <class Value>
Routine Change(TimeMode clock, float duration, std::function<Value()> start, Value end,
               Blend<Value> blend, std::function<void(const Value&)> write)
{
    // The start is read once, when this body begins to run, and then stays fixed.
    const Value from = start();
    // Kept as a double, and only the difference becomes a float, so short steps are not rounded
    // away when the clock has run long.
    const double startTime = CurrentTime(clock);
    float elapsed = 0.0f;
    do
    {
        // The time is taken after the write and before the wait, so each write shows the time of
        // the frame before. On the game clock, with a duration of 0.25 and frames 0.1 apart, the
        // writes are for 0, 0, 0.1 and 0.2, and the fifth frame sets the end.
        write(blend(from, end, elapsed, duration));
        elapsed = static_cast<float>(CurrentTime(clock) - startTime);
        co_await engine::NextFrame();
    } while (elapsed < duration);
    // With a duration above zero the loop blends only for times short of it, so no blend there
    // arrives at the end. A routine that is stopped earlier leaves the last blend in place.
    write(end);
}

/// A start that is given, not found.
template <class Value>
std::function<Value()> From(Value value)
{
    // The lambda keeps a copy, as the routine may read it after the caller's argument is gone.
    return [value] { return value; };
}

// After 0.5 of 2 seconds this is a quarter of the way. Value picks the overload of Lerp.
template <class Value>
Value Evenly(const Value& start, const Value& end, float elapsed, float duration)
{
    return Lerp(start, end, elapsed / duration);
}

Blend<Vector3> Along(Ease ease)
{
    return [ease](const Vector3& start, const Vector3& end, float elapsed, float duration) {
        // ChangeVector takes the start and the change, not the end: from 2 to 5 it gets 2 and 3.
        return Equations::ChangeVector(elapsed, start, end - start, duration, ease);
    };
}

// Gives back a function rather than a position, so that the place is looked up when Change starts.
std::function<Vector3()> PositionOf(Animator::Transform transform)
{
    return [transform] { return transform->LocalPosition(); };
}

std::function<void(const Vector3&)> Move(Animator::Transform transform)
{
    return [transform](const Vector3& value) { transform->SetLocalPosition(value); };
}

std::function<Vector3()> ScaleOf(Animator::Transform transform)
{
    return [transform] { return transform->LocalScale(); };
}

std::function<void(const Vector3&)> Scale(Animator::Transform transform)
{
    return [transform](const Vector3& value) { transform->SetLocalScale(value); };
}

std::function<void(const Quaternion&)> Turn(Animator::Transform transform)
{
    return [transform](const Quaternion& value) { transform->SetLocalRotation(value); };
}

std::function<void(const Vector3&)> TurnToAngles(Animator::Transform transform)
{
    return [transform](const Vector3& value) { transform->SetLocalEulerAngles(value); };
}

std::function<void(const Colour&)> Paint(Animator::Sprite sprite)
{
    return [sprite](const Colour& value) { sprite->SetColour(value); };
}

} // namespace

Routine Animator::MoveTo(Transform transform, Vector3 position, float waitTime)
{
    return Change<Vector3>(TimeMode::GameTime, waitTime, PositionOf(transform), position,
                           &Evenly<Vector3>, Move(transform));
}

// The first write puts the object at startPosition, wherever it was before.
Routine Animator::MoveTo(Transform transform, Vector3 startPosition, Vector3 position,
                         float waitTime)
{
    return Change<Vector3>(TimeMode::GameTime, waitTime, From(startPosition), position,
                           &Evenly<Vector3>, Move(transform));
}

Routine Animator::MoveTo(Transform transform, Vector3 position, float waitTime, Ease ease)
{
    return Change<Vector3>(TimeMode::GameTime, waitTime, PositionOf(transform), position,
                           Along(ease), Move(transform));
}

Routine Animator::MoveTo(Transform transform, Vector3 startPosition, Vector3 position,
                         float waitTime, Ease ease)
{
    return Change<Vector3>(TimeMode::GameTime, waitTime, From(startPosition), position, Along(ease),
                           Move(transform));
}

Routine Animator::MoveToRealTime(Transform transform, Vector3 destinationPosition,
                                 float animationTime)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, PositionOf(transform),
                           destinationPosition, &Evenly<Vector3>, Move(transform));
}

Routine Animator::MoveToRealTime(Transform transform, Vector3 destinationPosition,
                                 float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, PositionOf(transform),
                           destinationPosition, Along(ease), Move(transform));
}

Routine Animator::MoveRealTime(Transform transform, Vector3 moveFrom, Vector3 moveTo,
                               float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, From(moveFrom), moveTo, Along(ease),
                           Move(transform));
}

Routine Animator::ScaleTo(Transform transform, Vector3 scale, float animationTime)
{
    return Change<Vector3>(TimeMode::GameTime, animationTime, ScaleOf(transform), scale,
                           &Evenly<Vector3>, Scale(transform));
}

Routine Animator::ScaleTo(Transform transform, Vector3 startScale, Vector3 scale,
                          float animationTime)
{
    return Change<Vector3>(TimeMode::GameTime, animationTime, From(startScale), scale,
                           &Evenly<Vector3>, Scale(transform));
}

Routine Animator::ScaleTo(Transform transform, Vector3 scale, float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::GameTime, animationTime, ScaleOf(transform), scale,
                           Along(ease), Scale(transform));
}

Routine Animator::ScaleToRealTime(Transform transform, Vector3 scale, float animationTime)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, ScaleOf(transform), scale,
                           &Evenly<Vector3>, Scale(transform));
}

Routine Animator::ScaleToRealTime(Transform transform, Vector3 scale, float animationTime,
                                  Ease ease)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, ScaleOf(transform), scale,
                           Along(ease), Scale(transform));
}

Routine Animator::ScaleRealTime(Transform transform, Vector3 scaleFrom, Vector3 scaleTo,
                                float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, From(scaleFrom), scaleTo, Along(ease),
                           Scale(transform));
}

Routine Animator::RotateTo(Transform transform, Vector3 rotation, float animationTime)
{
    // Blends orientations, so angles of 0 and 360 degrees are the same at both ends; the overloads
    // with an ease can make full turns.
    return Change<Quaternion>(
        TimeMode::GameTime, animationTime, [transform] { return transform->LocalRotation(); },
        Quaternion::Euler(rotation), &Evenly<Quaternion>, Turn(transform));
}

Routine Animator::RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation,
                           float animationTime)
{
    return Change<Quaternion>(TimeMode::GameTime, animationTime,
                              From(Quaternion::Euler(startRotation)), Quaternion::Euler(rotation),
                              &Evenly<Quaternion>, Turn(transform));
}

Routine Animator::RotateTo(Transform transform, Vector3 rotation, float animationTime, Ease ease)
{
    // Each angle runs as a plain number: 350 to 10 goes back by 340 degrees, and 0 to 360 is a
    // full turn.
    return Change<Vector3>(
        TimeMode::GameTime, animationTime, [transform] { return transform->LocalEulerAngles(); },
        rotation, Along(ease), TurnToAngles(transform));
}

Routine Animator::RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation,
                           float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::GameTime, animationTime, From(startRotation), rotation,
                           Along(ease), TurnToAngles(transform));
}

Routine Animator::RotateRealTime(Transform transform, Vector3 rotateFrom, Vector3 rotateTo,
                                 float animationTime, Ease ease)
{
    return Change<Vector3>(TimeMode::RealTime, animationTime, From(rotateFrom), rotateTo,
                           Along(ease), TurnToAngles(transform));
}

Routine Animator::LerpExSpriteToColor(Sprite sprite, Colour color, float animationTime)
{
    // Blends from the colour that the sprite has now, not from the first one, so each step covers
    // a share of what remains. From 0 to 1 in one second, steps at 0.25, 0.5 and 0.75 give 0.25,
    // 0.625 and 0.906, ahead of an even blend, and more frames bring it closer sooner.
    const auto approach = [sprite](const Colour&, const Colour& end, float elapsed,
                                   float duration) {
        return Lerp(sprite->Colour(), end, elapsed / duration);
    };
    // Change asks for a start, but approach ignores it. The clock is the real one, though the name
    // does not say so.
    return Change<Colour>(
        TimeMode::RealTime, animationTime, [sprite] { return sprite->Colour(); }, color, approach,
        Paint(sprite));
}

Routine Animator::LerpMeshColorRealTime(Sprite sprite, Colour color, float animationTime)
{
    // This overload paints a sprite, while the one further down writes to a mesh.
    return LerpExSpriteToColor(sprite, color, animationTime);
}

Routine Animator::LerpExSpriteColorRealTime(Sprite sprite, Colour colorFrom, Colour colorTo,
                                            float animationTime)
{
    // Here the start is fixed, so halfway through the time the colour is halfway, whatever the
    // frame rate.
    return Change<Colour>(TimeMode::RealTime, animationTime, From(colorFrom), colorTo,
                          &Evenly<Colour>, Paint(sprite));
}

Routine Animator::LerpExSpriteColorRealTime(Sprite sprite, Colour colorFrom, Colour colorTo,
                                            float animationTime, Ease ease)
{
    const auto along = [ease](const Colour& start, const Colour& end, float elapsed,
                              float duration) {
        // As with ChangeVector, the third argument is the change, not the end colour.
        return Equations::ChangeColor(elapsed, start, end - start, duration, ease);
    };
    return Change<Colour>(TimeMode::RealTime, animationTime, From(colorFrom), colorTo, along,
                          Paint(sprite));
}

Routine Animator::LerpMeshColorRealTime(engine::Ref<engine::Mesh> mesh, Colour colorFrom,
                                        Colour colorTo, float animationTime)
{
    return Change<Colour>(
        TimeMode::RealTime, animationTime, From(colorFrom), colorTo, &Evenly<Colour>,
        [mesh](const Colour& value) { VorurazIvoz::Util::SetMeshColors(*mesh, value); });
}

Routine Animator::PingPongAnimation(AnimationDelegate animation, Transform transform,
                                    Vector3 targetValue1, Vector3 targetValue2, float time,
                                    engine::Ref<engine::Component> caller)
{
    // The first leg runs from targetValue2 to targetValue1, the next one back.
    Vector3 from = targetValue2;
    Vector3 to = targetValue1;
    // Never finishes by itself, so whoever runs it has to stop it.
    while (true)
    {
        // The leg is started on caller and awaited, so one is over before the next begins. The
        // delegate gets both a start and an end, as the MoveTo overload with startPosition and no
        // ease takes them.
        co_await caller->StartRoutine(animation(transform, from, to, time));
        std::swap(from, to);
    }
}

} // namespace AnimationContainers
