/*
 * Records a traffic car for the rewind and puts it back as it was. What changes in steps (status,
 * route and the way on from its end) is registered in OnCreate as pairs of a reader and a writer.
 * Pose, speeds and wheel rotations are taken by time in SetRecordValue and blended in
 * SetObjectState. Both kinds act on the car in member, and SetWay also restarts its RouteWrapper
 * from the end of the route.
 */
#include "game/traffic/lanegraph/NewTrafficCarStateRecorder.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"
#include "game/traffic/lanegraph/TrafficCarVisualUpdate.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"

namespace VorurazIvoz::Traffic_v2
{

using Way = NewTrafficCarState::Way;

void NewTrafficCarStateRecorder::Describe(engine::TypeBuilder<NewTrafficCarStateRecorder>& type)
{
    DescribeIntervals(type);
}

void NewTrafficCarStateRecorder::OnCreate()
{
    wheels = GetComponentInChildren<TrafficCarVisualUpdate>(true);
    doings.Add(
        state.status, [this]() -> const TrafficCarStatus& { return member->Status(); },
        [this](const TrafficCarStatus& status) { SetStatus(status); });
    using Route = std::vector<std::shared_ptr<TrafficPointData>>;
    // SetWay starts from the last point of member->Route, so the route has to be back in place
    // before the way is.
    doings.Add(
        state.route, [this]() -> const Route& { return member->Route; },
        [this](const Route& route) { member->Route = route; });
    doings.Add(
        state.way, [this] { return CurrentWay(); }, [this](const Way& way) { SetWay(way); });
    PopulationStateRecorder::OnCreate();
}

void NewTrafficCarStateRecorder::LeaveStreet()
{
    if (const auto lanes = member->GetComponent<RouteWrapperTraffic_v2>())
    {
        lanes->LeaveGroup();
    }
    member->Status() = {}; // a trigger that it had met may still be ahead
}

void NewTrafficCarStateRecorder::SetPresent(bool isPresent)
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->UpdateVehicleStatus(*member, isPresent);
    }
}

// --- What changes in steps

void NewTrafficCarStateRecorder::SetStatus(const TrafficCarStatus& status)
{
    member->Status() = status;
    // The start trigger is also told to the route wrapper, which copying the status alone would
    // not do.
    if (status.TriggeredStart)
    {
        member->RouteWrapper->SetTriggeredStartEvent();
    }
}

Way NewTrafficCarStateRecorder::CurrentWay() const
{
    const RouteWrapperBase& wrapper = *member->RouteWrapper;
    Way way{wrapper.GetCurrentGroup(), wrapper.currentGroupOnPath, wrapper.nextCrossroadDirection,
            wrapper.lastCrossing};
    // Start point and start route exist only on a RouteWrapperTraffic_v2; with another wrapper
    // they stay null.
    if (const auto lanes = member->GetComponent<RouteWrapperTraffic_v2>())
    {
        way.startPoint = lanes->StartingSpawnPoint;
        way.startRoute = lanes->StartingTrafficRoute;
    }
    return way;
}

void NewTrafficCarStateRecorder::SetWay(const Way& way)
{
    // Without a route there is no last point to start the wrapper from, and back() on an empty
    // vector is undefined.
    if (member->Route.empty())
    {
        return;
    }
    RouteWrapperBase& wrapper = *member->RouteWrapper;
    // InitRoute comes first and the recorded values after it, so that they stand whatever it sets
    // up.
    wrapper.InitRoute(*member->Route.back(), way.group);
    wrapper.currentGroupOnPath = way.groupOnPath;
    wrapper.nextCrossroadDirection = way.nextCrossroadDirection;
    wrapper.lastCrossing = way.crossing;
    if (const auto lanes = member->GetComponent<RouteWrapperTraffic_v2>())
    {
        lanes->StartingSpawnPoint = way.startPoint;
        lanes->StartingTrafficRoute = way.startRoute;
    }
}

// --- Where the car was

void NewTrafficCarStateRecorder::SetRecordValue(float time, NewTrafficCarStateRecord& record)
{
    record.FrameTime = time;
    record.position = member->Transform().Position();
    record.rotation = member->Transform().Rotation();
    record.velocity = member->CarRigidbody->Velocity();
    record.angularVelocity = member->CarRigidbody->AngularVelocity();
    // The record holds four wheels, so wheelTransforms needs at least four entries.
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        record.wheels[index] = wheels->wheelTransforms[index]->LocalRotation();
    }
}

void NewTrafficCarStateRecorder::SetObjectState(const NewTrafficCarStateRecord& record,
                                                const NewTrafficCarStateRecord* recordNext,
                                                float interpolationProgress)
{
    // At the newest record there is no next one; blending it with itself keeps the car at that
    // pose. Otherwise, with x at 10 and 14 and a progress of 0.25, the car is put at 11.
    const NewTrafficCarStateRecord& next = recordNext != nullptr ? *recordNext : record;
    member->Transform().SetPose(Lerp(record.position, next.position, interpolationProgress),
                                Lerp(record.rotation, next.rotation, interpolationProgress));
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        wheels->wheelTransforms[index]->SetLocalRotation(
            Slerp(record.wheels[index], next.wheels[index], interpolationProgress));
    }
    // The speeds are taken from the earlier record unblended, so that the body has a matching
    // motion to go on with from this pose.
    member->CarRigidbody->SetVelocity(record.velocity);
    member->CarRigidbody->SetAngularVelocity(record.angularVelocity);
}

} // namespace VorurazIvoz::Traffic_v2
