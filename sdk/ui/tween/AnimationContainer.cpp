/*
 * Works out eased values between a start and an end and writes them to the local position, scale
 * or angles of a transform. MoveTo calls the Write of the derived class, which asks ValueAt for
 * the value at that time and sets it. The animations keep the start and the difference to the end,
 * which is the form that ValueAt and the Equations take. The clock matters only to Start, Reset
 * and MoveNext; MoveTo works with any time it is given.
 */
#include "sdk/ui/tween/AnimationContainer.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/tween/Equations.h"

using engine::Colour;
using engine::Ref;
using engine::Vector3;

void AnimationContainers::Describe(engine::TypeBuilder<TimeMode>& type)
{
    type.Value("RealTime", TimeMode::RealTime).Value("GameTime", TimeMode::GameTime);
}

double AnimationContainers::CurrentTime(TimeMode timeMode)
{
    // The two clocks do not share their readings, so after a change of timeMode a running
    // animation has to be started again before MoveNext.
    return timeMode == TimeMode::GameTime ? engine::Time::Now() : engine::Time::Real();
}

bool AnimationContainer::MoveTo(float elapsedTime)
{
    // Written whatever the time, so the call that returns false has still shown the end. With 2
    // seconds, 2.0 returns true, while 2.1 shows the end and returns false.
    Write(elapsedTime);
    return elapsedTime >= 0.0f && elapsedTime <= animationTime;
}

void AnimationContainer::Reset()
{
    Start();
    // Shows the start right away instead of at the next MoveNext.
    MoveTo(0.0f);
}

Vector3 AnimationContainer::ValueAt(float elapsedTime, const Vector3& from,
                                    const Vector3& change) const
{
    // Keeps the curve to times within the change and makes the end exact: from 10 with a change of
    // 5, any later time gives 15.
    if (elapsedTime > animationTime)
    {
        return from + change;
    }
    return elapsedTime < 0.0f
               ? from
               : Equations::ChangeVector(elapsedTime, from, change, animationTime, ease);
}

Colour AnimationContainer::ValueAt(float elapsedTime, const Colour& from,
                                   const Colour& change) const
{
    if (elapsedTime > animationTime)
    {
        return from + change;
    }
    return elapsedTime < 0.0f
               ? from
               : Equations::ChangeColor(elapsedTime, from, change, animationTime, ease);
}

namespace AnimationContainers
{

// Nothing is written on construction; the object stays as it is until the first MoveTo, MoveNext
// or Reset. The same goes for the two below.
MoveAnimation::MoveAnimation(Ref<engine::Transform> newTransform, const Vector3& newMoveFrom,
                             const Vector3& moveTo, float animationTime, Ease ease)
    : AnimationContainer(animationTime, ease),
      transform(newTransform),
      moveFrom(newMoveFrom),
      change(moveTo - newMoveFrom)
{
}

void MoveAnimation::Write(float elapsedTime)
{
    transform->SetLocalPosition(ValueAt(elapsedTime, moveFrom, change));
}

ScaleAnimation::ScaleAnimation(Ref<engine::Transform> newTransform, const Vector3& newScaleFrom,
                               const Vector3& scaleTo, float animationTime, Ease ease)
    : AnimationContainer(animationTime, ease),
      transform(newTransform),
      scaleFrom(newScaleFrom),
      change(scaleTo - newScaleFrom)
{
}

void ScaleAnimation::Write(float elapsedTime)
{
    // The start was fixed on construction, so a scale set by others in the meantime is overwritten
    // at the next step.
    transform->SetLocalScale(ValueAt(elapsedTime, scaleFrom, change));
}

RotationAnimation::RotationAnimation(Ref<engine::Transform> newTransform,
                                     const Vector3& newRotateFrom, const Vector3& rotateTo,
                                     float animationTime, Ease ease)
    : AnimationContainer(animationTime, ease),
      transform(newTransform),
      rotateFrom(newRotateFrom),
      change(rotateTo - newRotateFrom)
{
}

void RotationAnimation::Write(float elapsedTime)
{
    // The angles are not wrapped, so the way is taken as given: from 350 to 10 turns back by 340
    // degrees, from 350 to 370 turns on by 20.
    transform->SetLocalEulerAngles(ValueAt(elapsedTime, rotateFrom, change));
}

} // namespace AnimationContainers
