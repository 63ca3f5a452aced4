/*
 * Keeps the moments when vehicles came and went instead of frames, and works out from them what
 * the animator showed at a given time. AnimationStart and AnimationBack count colliders, and Tell
 * turns the first arrival and the last departure into an event and a trigger. In a rewind SetFrame
 * poses the animator by ClipAt. StopRewind then drops the events after the landing time and sets
 * the trigger that is still due.
 */
#include "game/rewind/AnimationStateRecorder.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"

#include <algorithm>
#include <cmath>

using VorurazIvoz::Gameplay::GameManager;

void AnimationStateRecorder::Describe(engine::TypeBuilder<AnimationStateRecorder>& type)
{
    type.Field("startState", &AnimationStateRecorder::startState)
        .Field("open", &AnimationStateRecorder::open)
        .Field("close", &AnimationStateRecorder::close)
        .Method("AnimationStart", &AnimationStateRecorder::AnimationStart)
        .Method("AnimationBack", &AnimationStateRecorder::AnimationBack);
}

void AnimationStateRecorder::InitObject(float bufferLengthSeconds)
{
    ObjectStateRecorder::InitObject(bufferLengthSeconds);
    craneAnim = GetComponent<engine::Animator>();
    const auto clips = craneAnim->controller->Clips();
    if (!clips.empty())
    {
        // The first clip's length serves for opening and closing alike.
        animLenght = clips.front()->Length();
    }
}

void AnimationStateRecorder::Tell(bool hasCome)
{
    // Who stands elsewhere after a rewind comes or leaves once more, which is nothing new.
    const auto& events = animationStart.list;
    const bool hadCome = !events.IsEmpty() && events.Latest().animStat;
    if (hasCome != hadCome)
    {
        const float now = GameManager::Instance()->ElapsedTime();
        animationStart.list.AddChange(now, {hasCome, now});
        craneAnim->SetTrigger(hasCome ? "OnEntry" : "OnExit");
    }
}

void AnimationStateRecorder::AnimationStart()
{
    // A vehicle with several colliders counts as one arrival: only the step from 0 to 1 is told.
    if (inZone == 0)
    {
        Tell(true);
    }
    ++inZone;
}

void AnimationStateRecorder::AnimationBack()
{
    // A departure at a count of 0 is told as well, and Tell ignores it if nothing had come. The
    // count itself never falls below 0.
    if (inZone <= 1)
    {
        Tell(false);
    }
    inZone = std::max(inZone - 1, 0);
}

AnimState AnimationStateRecorder::FirstOfChain(const AnimState& current) const
{
    AnimState first = current;
    while (first.time > 0.0f)
    {
        // The nearest float before the event's own time, so that the list gives the event before
        // it and not the same one again.
        const AnimState previous = animationStart.list.GetValue(std::nextafter(first.time, 0.0f));
        // With clips of 1 s and events at 10, 10.6 and 11.2 s, the gaps of 0.6 s lead from the
        // last back to the one at 10 s.
        if (first.time - previous.time > animLenght)
        {
            break; // it stood still in between
        }
        first = previous;
    }
    return first;
}

AnimState AnimationStateRecorder::ClipAt(float time) const
{
    const AnimState current = animationStart.list.GetValue(time);
    AnimState clip = FirstOfChain(current);

    // Each clip plays to its end before the next event is taken up.
    while (clip.time + animLenght < time && clip.time > 0.0f &&
           clip.time < current.time + animLenght &&
           !(clip.time >= current.time && clip.animStat == current.animStat))
    {
        // Came at 10 s, left at 10.4 s, clips of 1 s: at 11.5 s the opening from 10 s is over, so
        // closing has run since 11 s and is half done. The loop also ends once a clip goes the way
        // of the current event and began no earlier.
        clip = {!clip.animStat, clip.time + animLenght};
    }
    return clip;
}

void AnimationStateRecorder::SetFrame(float time)
{
    // Who came or went later has not done so yet.
    craneAnim->ResetTrigger("OnEntry");
    craneAnim->ResetTrigger("OnExit");

    const AnimState clip = ClipAt(time);
    if (clip.time == 0.0f)
    {
        // Time 0 means that nothing has come yet, so the closing clip is shown at its end.
        craneAnim->Play(close, 1.0f);
    }
    else if (clip.time <= time)
    {
        craneAnim->Play(clip.animStat ? open : close,
                        std::min((time - clip.time) / animLenght, 1.0f));
    }
    craneAnim->Advance(0.0f);
}

void AnimationStateRecorder::StopRewind(float time)
{
    // Tell compares with the latest event, so those after the landing time must go.
    animationStart.list.RemoveToTime(time);
    const bool hasCome = animationStart.list.GetValue(time).animStat;
    // In the example above, landing at 10.8 s finds it still opening although the vehicle has
    // left, so "OnExit" is set.
    if (ClipAt(time).animStat != hasCome)
    {
        craneAnim->SetTrigger(hasCome ? "OnEntry" : "OnExit"); // when that clip has ended
    }
}

void AnimationStateRecorder::Reset()
{
    if (craneAnim != nullptr)
    {
        craneAnim->Play(startState);
    }
    animationStart.list.RemoveToTime(0.0f);
    inZone = 0;
}
