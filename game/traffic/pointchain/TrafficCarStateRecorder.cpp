/*
 * Stores the pose, controls and wheels of a traffic car at intervals and its status by changes,
 * and puts both back during a rewind. The base class handles the intervals and calls
 * SetRecordValue and SetObjectState, while doings handles the status. Recording and playback both
 * pass through IsOnRoad first. OnEnable starts a new history, except while ShowWreck brings the
 * car back.
 */
#include "game/traffic/pointchain/TrafficCarStateRecorder.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace VorurazIvoz::Traffic
{

void TrafficCarStateRecorder::Describe(engine::TypeBuilder<TrafficCarStateRecorder>& type)
{
    DescribeIntervals(type);
}

void TrafficCarStateRecorder::OnCreate()
{
    // Fetched before the base class starts, because CanRecord depends on it.
    car = GetComponent<TrafficCarBehaviour>();
    doings.Add(
        state.status, [this]() -> const TrafficCarStatus& { return car->Status(); },
        [this](const TrafficCarStatus& status) { car->Status() = status; });
    IntervalFrameRecorder::OnCreate();
}

bool TrafficCarStateRecorder::IsOnRoad() const
{
    // A wreck that was taken away is inactive but must stay in the recording, or a rewind could
    // not bring it back.
    return car != nullptr && (Object().IsActive() || car->isGone);
}

void TrafficCarStateRecorder::OnEnable()
{
    // Set only while ShowWreck revives the car; clearing now would wipe the history being shown.
    if (isComingBack)
    {
        return;
    }
    Reset();
    std::fill(state.records.begin(), state.records.end(), TrafficCarStateRecord());
    doings.Clear();
    if (car != nullptr)
    {
        // Gives the emptied history a first status at time 0.
        doings.Record(0.0f);
    }
}

void TrafficCarStateRecorder::RecordFrame(float time)
{
    if (IsOnRoad())
    {
        IntervalFrameRecorder::RecordFrame(time);
        doings.Record(time);
    }
}

void TrafficCarStateRecorder::StartRewind(float time)
{
    if (IsOnRoad())
    {
        IntervalFrameRecorder::StartRewind(time);
        doings.Record(time);
    }
}

void TrafficCarStateRecorder::SetFrame(float time)
{
    if (IsOnRoad())
    {
        IntervalFrameRecorder::SetFrame(time);
        doings.Show(time);
        // Comes last, so that isGone is judged after the status of this moment has been shown.
        ShowWreck();
    }
}

void TrafficCarStateRecorder::ShowWreck()
{
    if (car->isGone)
    {
        Object().SetActive(false);
    }
    else if (!Object().IsActive())
    {
        isComingBack = true;
        car->ComeBack();
        isComingBack = false;
    }
}

void TrafficCarStateRecorder::StopRewind(float time)
{
    if (!IsOnRoad())
    {
        return;
    }
    doings.Cut(time);
    // The records hold no waypoints, so they are worked out again from where the rewind left the
    // car.
    car->CalculateWaypointsAfterRecording();
}

void TrafficCarStateRecorder::SetRecordValue(float time, TrafficCarStateRecord& record)
{
    record.FrameTime = time;
    record.position = Transform().Position();
    record.rotation = Transform().Rotation();
    record.throttle = car->throttle;
    record.steering = car->steering;
    // Wheel 0 stands for the front pair and wheel 2 for the rest, so at least three wheels are
    // needed.
    if (car->allWheelsTransform.size() > 2)
    {
        record.frontWheels = car->allWheelsTransform[0]->LocalRotation();
        record.rearWheels = car->allWheelsTransform[2]->LocalRotation();
    }
}

void TrafficCarStateRecorder::SetObjectState(const TrafficCarStateRecord& record,
                                             const TrafficCarStateRecord* next, float progress)
{
    // Without a next record the pose stays at this one. Otherwise it is blended: a quarter of the
    // way from z = 10 to z = 14 gives 11. Throttle, steering and wheels are not blended but jump
    // from record to record.
    const TrafficCarStateRecord& then = next != nullptr ? *next : record;
    Transform().SetPose(Lerp(record.position, then.position, progress),
                        Lerp(record.rotation, then.rotation, progress));
    car->throttle = record.throttle;
    car->steering = record.steering;
    for (std::size_t index = 0; index < car->allWheelsTransform.size(); ++index)
    {
        car->allWheelsTransform[index]->SetLocalRotation(index < 2 ? record.frontWheels
                                                                   : record.rearWheels);
    }
}

} // namespace VorurazIvoz::Traffic
