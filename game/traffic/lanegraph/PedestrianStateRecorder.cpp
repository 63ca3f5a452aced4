/*
 * Samples a pedestrian's movement for rewinds and puts it back. What flows, such as position and
 * rotation, goes into records that are blended; what jumps, such as the crash and the way, is
 * tracked as one value. When a moment is shown, the base class first restores presence, then the
 * way, and last calls SetObjectState, which counts on Crashed being right by then.
 */
#include "game/traffic/lanegraph/PedestrianStateRecorder.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"

namespace VorurazIvoz::Traffic_v2
{

void PedestrianStateRecorder::Describe(engine::TypeBuilder<PedestrianStateRecorder>& type)
{
    DescribeIntervals(type);
}

void PedestrianStateRecorder::OnCreate()
{
    // Added before the base's OnCreate, which registers the recorder. The member is still null
    // here, but the functions read it only when called. Group and points form one value, so a
    // rewind cannot mix an old point with a new group.
    doings.Add(
        state.way,
        [this] {
            return PedestrianState::Way{member->Crashed, member->NextGroup, member->CurrentGroup,
                                        member->CurrentPoint, member->NextPoint};
        },
        [this](const PedestrianState::Way& way) {
            member->Crashed = way.crashed;
            member->NextGroup = way.nextGroup;
            member->CurrentGroup = way.currentGroup;
            member->CurrentPoint = way.currentPoint;
            member->NextPoint = way.nextPoint;
        });
    PopulationStateRecorder::OnCreate();
}

void PedestrianStateRecorder::StartRewind(float time)
{
    PopulationStateRecorder::StartRewind(time);
    // The base has taken its last sample by now, so whatever the pedestrian changes here stays out
    // of it. The base's own null check does not end this method.
    if (member != nullptr)
    {
        member->OnStartTimeRewind();
    }
}

void PedestrianStateRecorder::LeaveStreet()
{
    // The way's setter gives the group back for a moment on the street.
    member->CurrentGroup = nullptr;
}

void PedestrianStateRecorder::SetPresent(bool isPresent)
{
    PedestrianManager::Instance()->UpdatePedestrianStatus(*member, isPresent);
}

void PedestrianStateRecorder::SetRecordValue(float time, PedestrianStateRecord& record)
{
    const engine::AnimatorStateInfo animation = member->Controller->CurrentState();
    record.FrameTime = time;
    record.position = member->PedestrianPosition;
    record.rotation = member->Transform().Rotation();
    record.velocity = member->Velocity;
    record.invisibleStartTime = member->InvisibleStartTime;
    record.animatorState = animation.pathHash;
    record.animationTime = animation.normalisedTime;
}

void PedestrianStateRecorder::SetObjectState(const PedestrianStateRecord& record,
                                             const PedestrianStateRecord* recordNext,
                                             float interpolationProgress)
{
    // After the last record there is nothing to blend towards, so it is blended with itself and
    // stays as it is.
    const PedestrianStateRecord& next = recordNext != nullptr ? *recordNext : record;
    member->Transform().SetPose(Lerp(record.position, next.position, interpolationProgress),
                                Lerp(record.rotation, next.rotation, interpolationProgress));
    member->Velocity = record.velocity;
    member->InvisibleStartTime = record.invisibleStartTime;
    // Shows the figure fallen or standing by the Crashed flag that the way has just restored.
    member->ShowRagdoll();

    // Times of two different states cannot be blended. Within one state, halfway from 1.2 to 1.4
    // gives 1.3; across a change the earlier record's time holds.
    const bool isSameState = record.animatorState == next.animatorState;
    engine::Animator& animator = *member->Controller;
    // A fallen figure is left to its ragdoll, and the animator must not pose it.
    if (animator.IsInitialised() && !member->Crashed)
    {
        animator.SetBool("Move", record.velocity > PedestrianBehaviour::walkingVelocity);
        animator.Play(record.animatorState,
                      isSameState ? engine::Lerp(record.animationTime, next.animationTime,
                                                 interpolationProgress)
                                  : record.animationTime);
        // A step of no length takes up the chosen state without moving its time on.
        animator.Advance(0.0f);
    }
}

} // namespace VorurazIvoz::Traffic_v2
