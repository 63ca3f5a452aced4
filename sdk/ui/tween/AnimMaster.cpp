/*
 * Changes properties of scene objects step by step, in routines that run on one shared component.
 * The public calls wrap reading and writing of a property into a Change and hand it to Run, which
 * gives it a number and starts Animate. Animate calls the Change with 0, then with the share of
 * time gone by after each frame, and last with 1. StopFibrel only notes a number in stopID;
 * HasEnded finds it after the next wait, frees the number and raises the event that fits.
 */
#include "sdk/ui/tween/AnimMaster.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <cmath>
#include <numbers>

using engine::Lerp;
using engine::Quaternion;
using engine::Ref;
using engine::Vector3;

namespace
{

/// From the value that is there in the beginning to the given one, and there exactly.
template <class Value, class Read, class Write>
auto ChangeTo(Value target, Read read, Write write)
{
    // The lambda keeps the start value itself, hence mutable, and reads it on the call with 0,
    // which writes nothing. From 0.2 to 1, a progress of 0.5 writes 0.6; a late frame with 1.2
    // writes the target and nothing beyond.
    return [=, start = Value()](float progress) mutable {
        if (progress == 0.0f)
        {
            start = read();
        }
        else
        {
            write(progress < 1.0f ? Lerp(start, target, progress) : target);
        }
    };
}

/// On a straight way, or on one that bows out towards a side.
template <class Read, class Write>
auto ChangePlace(Vector3 target, Vector3 bow, Read read, Write write)
{
    return [=, start = Vector3()](float progress) mutable {
        if (progress == 0.0f)
        {
            start = read();
        }
        else
        {
            // The sine is 0 at both ends and 1 in the middle, so the bow fades in and out. From
            // (0, 0, 0) to (10, 0, 0) with a bow of (0, 2, 0), the middle lies at (5, 2, 0).
            write(Lerp(start, target, progress) +
                  bow * std::sin(progress * std::numbers::pi_v<float>));
        }
    };
}

auto MoveInWorld(const Ref<engine::SceneObject>& go, Vector3 target, Vector3 bow)
{
    // The object is not checked in these lambdas: Animate asks HasEnded after each wait, before it
    // calls them again.
    return ChangePlace(
        target, bow, [=] { return go->Transform().Position(); },
        [=](const Vector3& place) { go->Transform().SetPosition(place); });
}

auto MoveInParent(const Ref<engine::SceneObject>& go, Vector3 target, Vector3 bow)
{
    return ChangePlace(
        target, bow, [=] { return go->Transform().LocalPosition(); },
        [=](const Vector3& place) { go->Transform().SetLocalPosition(place); });
}

engine::Material& MaterialOf(const Ref<engine::SceneObject>& go)
{
    return go->GetComponent<engine::Renderer>()->OwnMaterial();
}

void SetAlpha(const Ref<engine::SceneObject>& go, float alpha)
{
    // The colour is read and written back as a whole, so that red, green and blue stay as they
    // are.
    engine::Colour colour = MaterialOf(go).Colour();
    colour.a = alpha;
    MaterialOf(go).SetColour(colour);
}

} // namespace

AnimMaster& AnimMaster::Instance()
{
    // Made at the first call, and anew whenever the reference is null. A new master has empty sets
    // and counts from 0 again.
    if (instance == nullptr)
    {
        instance = &engine::SceneObject::Create("animMaster").AddComponent<AnimMaster>();
    }
    return *instance;
}

int AnimMaster::Run(Object object, float time, Change change, Waits waits)
{
    AnimMaster& master = Instance();
    do
    {
        // Counts up before use, so the first number is 1, and passes over those still running: at
        // 4, with 5 and 6 in use, the next is 7.
        ++master.newIDCounter;
    } while (master.usedID.contains(master.newIDCounter));
    const int id = master.newIDCounter;
    // Entered before the routine starts, so that the number can be stopped or asked for from the
    // beginning.
    master.usedID.insert(id);
    master.StartRoutine(master.Animate(id, object, time, std::move(change), waits));
    return id;
}

engine::Routine AnimMaster::Animate(int id, Object object, float time, Change change, Waits waits)
{
    if (waits.before > 0.0f)
    {
        co_await engine::Seconds(waits.before);
        if (HasEnded(id, object))
        {
            co_return;
        }
    }
    // Taken after the first wait, so that the wait does not use up any of the time for the change
    // itself.
    const double start = engine::Time::Real();
    const auto elapsed = [start] { return static_cast<float>(engine::Time::Real() - start); };
    change(0.0f);
    // With a time of 0 or less the loop is skipped, which also avoids the division by it, and the
    // change goes straight to its end. With 2 seconds, 0.5 elapsed gives a progress of 0.25.
    while (elapsed() < time)
    {
        co_await engine::EndOfFrame();
        if (HasEnded(id, object))
        {
            co_return;
        }
        change(elapsed() / time);
    }
    // In this wait the object stands where the last step left it; the closing call with 1 and the
    // event come only afterwards.
    if (waits.after > 0.0f)
    {
        co_await engine::Seconds(waits.after);
        if (HasEnded(id, object))
        {
            co_return;
        }
    }
    change(1.0f);
    // Freed before the event, so that a listener who asks FibrelStillAlive gets false.
    usedID.erase(id);
    stopAnimationEvent(id);
}

// More than a question: when it returns true, the number is already freed and the event raised, so
// the routine has to leave at once. If the object is gone and the change was stopped as well, the
// lost object is what gets reported.
bool AnimMaster::HasEnded(int id, const Object& object)
{
    const bool isStopped = stopID.contains(id);
    if (object != nullptr && !isStopped)
    {
        return false;
    }
    usedID.erase(id);
    stopID.erase(id);
    object == nullptr ? animatedObjectIsNullEvent(id) : interruptAnimationEvent(id);
    return true;
}

void AnimMaster::StopFibrel(int ID)
{
    AnimMaster& master = Instance();
    // A number that is not running is ignored. Left in stopID, it would end a later change that
    // was given the same number.
    if (master.usedID.contains(ID))
    {
        master.stopID.insert(ID);
    }
}

bool AnimMaster::FibrelStillAlive(int ID)
{
    const AnimMaster& master = Instance();
    // A stopped change counts as dead at once, although its routine lives on until its next step.
    return master.usedID.contains(ID) && !master.stopID.contains(ID);
}

int AnimMaster::ChangeAlphaTo(Object go, float fromAlpha, float toAlpha, float time)
{
    // The start state is shown at once, and the form without a start value then finds it and
    // begins there. The other calls with a start value work the same way.
    SetAlpha(go, fromAlpha);
    return ChangeAlphaTo(go, toAlpha, time);
}

int AnimMaster::ChangeAlphaTo(Object go, float toAlpha, float time)
{
    return Run(go, time,
               ChangeTo(
                   toAlpha, [=] { return MaterialOf(go).Colour().a; },
                   [=](float alpha) { SetAlpha(go, alpha); }));
}

int AnimMaster::ChangeCameraOrtographicSize(Ref<engine::Camera> cam, float fromSize, float toSize,
                                            float time)
{
    if (cam->isOrthographic)
    {
        cam->orthographicSize = fromSize;
    }
    return ChangeCameraOrtographicSize(cam, toSize, time);
}

int AnimMaster::ChangeCameraOrtographicSize(Ref<engine::Camera> cam, float toSize, float time)
{
    if (!cam->isOrthographic)
    {
        // Cannot be mistaken for a running change, as Run counts upwards from 1.
        return -1;
    }
    // Tied to the camera's object, so the change ends when that is lost.
    return Run(&cam->Object(), time,
               ChangeTo(
                   toSize, [=] { return cam->orthographicSize; },
                   [=](float size) { cam->orthographicSize = size; }));
}

int AnimMaster::ScaleFromTo(Object go, Vector3 fromScale, Vector3 toScale, float time)
{
    go->Transform().SetLocalScale(fromScale);
    return ScaleTo(go, toScale, time);
}

int AnimMaster::ScaleTo(Object go, Vector3 toScale, float time)
{
    return Run(go, time,
               ChangeTo(
                   toScale, [=] { return go->Transform().LocalScale(); },
                   [=](const Vector3& scale) { go->Transform().SetLocalScale(scale); }));
}

int AnimMaster::MoveFromTo(Object go, Vector3 fromPosition, Vector3 toPosition, float time)
{
    go->Transform().SetPosition(fromPosition);
    return MoveTo(go, toPosition, time);
}

int AnimMaster::MoveTo(Object go, Vector3 toPosition, float time)
{
    return Run(go, time, MoveInWorld(go, toPosition, {}));
}

int AnimMaster::MoveTo(Object go, Vector3 toPosition, float time, float wait, bool waitOnStart)
{
    // The wait is part of the time: 3 seconds with a wait of 1 leave 2 for the way. If the wait
    // takes up all of the time, the object jumps to its target when the wait is over.
    return Run(go, time - wait, MoveInWorld(go, toPosition, {}),
               {waitOnStart ? wait : 0.0f, waitOnStart ? 0.0f : wait});
}

int AnimMaster::CurveMove(Object go, Vector3 toPosition, float time, float deviation,
                          Vector3 direction)
{
    // Only the side counts in the direction, not its length: (0, 4, 0) with a deviation of 2 gives
    // a bow of (0, 2, 0).
    return Run(go, time, MoveInWorld(go, toPosition, direction.Normalised() * deviation));
}

int AnimMaster::CurveMove(Object go, Vector3 fromPosition, Vector3 toPosition, float time,
                          float deviation, Vector3 direction)
{
    go->Transform().SetPosition(fromPosition);
    return CurveMove(go, toPosition, time, deviation, direction);
}

int AnimMaster::MoveLocalFromTo(Object go, Vector3 fromPosition, Vector3 toPosition, float time)
{
    go->Transform().SetLocalPosition(fromPosition);
    return MoveLocalTo(go, toPosition, time);
}

int AnimMaster::MoveLocalTo(Object go, Vector3 toPosition, float time)
{
    return Run(go, time, MoveInParent(go, toPosition, {}));
}

int AnimMaster::CurveLocalMove(Object go, Vector3 toPosition, float time, float deviation,
                               Vector3 direction)
{
    // The bow is measured in the parent's space here, so it turns and scales along with the
    // parent.
    return Run(go, time, MoveInParent(go, toPosition, direction.Normalised() * deviation));
}

int AnimMaster::CurveLocalMove(Object go, Vector3 fromPosition, Vector3 toPosition, float time,
                               float deviation, Vector3 direction)
{
    go->Transform().SetLocalPosition(fromPosition);
    return CurveLocalMove(go, toPosition, time, deviation, direction);
}

int AnimMaster::Rotate(Object go, Quaternion fromRotation, Quaternion toRotation, float time)
{
    go->Transform().SetLocalRotation(fromRotation);
    return Rotate(go, toRotation, time);
}

int AnimMaster::Rotate(Object go, Quaternion toRotation, float time)
{
    return Run(
        go, time,
        ChangeTo(
            toRotation, [=] { return go->Transform().LocalRotation(); },
            [=](const Quaternion& rotation) { go->Transform().SetLocalRotation(rotation); }));
}

int AnimMaster::RotateTowardsToPoint(Object go, Vector3 axis, Vector3 relativePoint, float angle,
                                     float time)
{
    // Progress only marks the first and the last call here; the steps between follow the game's
    // frame time. For 90 degrees in 2 seconds, a frame of 0.02 turns by 0.9. The last call turns
    // by what is left, so if 87 are done it adds 3, and if the steps went too far it turns back.
    return Run(go, time, [=, done = 0.0f](float progress) mutable {
        if (progress == 0.0f)
        {
            return;
        }
        const float step = progress == 1.0f
                               ? angle - done
                               : angle * static_cast<float>(engine::Time::Delta()) / time;
        go->Transform().RotateAround(relativePoint, axis, step);
        done += step;
    });
}
