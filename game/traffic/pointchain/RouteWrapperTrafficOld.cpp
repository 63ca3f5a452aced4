/*
 * Leads a car along a chain of points by walking backwards over trafficPointPrevious. The route is
 * just a current point and its group, set by InitRoute; GetNextPoint steps on, and GetCurrentPoint
 * turns wherever it stands into fresh lane-graph data, so callers hold no part of the chain
 * itself. The end of the road and retiring are passed on with the car's object, and the manager's
 * GroupTriggered event releases a car that waits for its group.
 */
#include "game/traffic/pointchain/RouteWrapperTrafficOld.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/pointchain/TrafficManager.h"

namespace VorurazIvoz::Traffic
{

void RouteWrapperTrafficOld::Describe(engine::TypeBuilder<RouteWrapperTrafficOld>& type)
{
    type.Base<RouteWrapperBase>();
}

void RouteWrapperTrafficOld::InitRoute(TrafficPoint& point, TrafficGroup& group)
{
    currentPoint = &point;
    currentGroup = &group;
}

void RouteWrapperTrafficOld::InitRoute(const Traffic_v2::TrafficPointData& pointData,
                                       const engine::Ref<Traffic_v2::TrafficLineGroup>& /*lane*/)
{
    // Resolves the two ids to live objects. If either is not found, the former route stays as it
    // was.
    const engine::Ref<TrafficGroup> group =
        TrafficManager::Instance()->FindGroup(pointData.groupId);
    const engine::Ref<TrafficPoint> point =
        group != nullptr ? group->FindPoint(pointData.pointId) : nullptr;
    if (point != nullptr)
    {
        InitRoute(*point, *group);
    }
}

RouteWrapperTrafficOld::Point RouteWrapperTrafficOld::GetCurrentPoint() const
{
    if (currentPoint == nullptr || currentGroup == nullptr)
    {
        return nullptr;
    }
    // Position and rotation are in world space, so the plain and the cached global fields get the
    // same values. Control points are filled in for curves alone.
    auto point = std::make_shared<Traffic_v2::TrafficPointData>();
    point->position = point->cachedGlobalPosition = currentPoint->Transform().Position();
    point->rotation = point->cachedGlobalRotation = currentPoint->Transform().EulerAngles();
    point->pointId = currentPoint->index;
    point->groupId = currentGroup->id;
    if (currentPoint->pathType == TrafficPoint::PathType::Curve)
    {
        point->transitionType = Traffic_v2::TransitionType::CurveBezier3;
        point->curvePoint1 = currentPoint->curveData.p1;
        point->curvePoint2 = currentPoint->curveData.p2;
    }
    return point;
}

bool RouteWrapperTrafficOld::HasNextPoint() const
{
    return currentPoint != nullptr && currentPoint->trafficPointPrevious != nullptr;
}

RouteWrapperTrafficOld::Point RouteWrapperTrafficOld::GetNextPoint()
{
    if (!HasNextPoint())
    {
        return nullptr;
    }
    // Steps first and converts then, so the result is the new current point. At the end of the
    // chain the caller gets null and the route stays on its last point.
    currentPoint = currentPoint->trafficPointPrevious;
    return GetCurrentPoint();
}

Traffic_v2::Direction RouteWrapperTrafficOld::GetCrossroadDirection(
    Traffic_v2::CrossroadSide /*nextSide*/) const
{
    return Traffic_v2::Direction::Straight;
}

void RouteWrapperTrafficOld::NoticeRoadEnd()
{
    // Needs a route, since listeners receive the current point by reference.
    onPathEnd(Object(), *currentPoint);
}

void RouteWrapperTrafficOld::Retire()
{
    TrafficManager::Instance()->Retire(Object());
}

void RouteWrapperTrafficOld::SetTriggeredStartEvent()
{
    engine::Event<int>& triggered = TrafficManager::Instance()->GroupTriggered;
    // Removing first keeps one subscription when this is called repeatedly; OnDisableVehicle takes
    // it away again.
    triggered.Remove(this, &RouteWrapperTrafficOld::OnGroupTriggered);
    triggered.Add(this, &RouteWrapperTrafficOld::OnGroupTriggered);
}

void RouteWrapperTrafficOld::OnDisableVehicle()
{
    TrafficManager::Instance()->GroupTriggered.Remove(this,
                                                      &RouteWrapperTrafficOld::OnGroupTriggered);
}

void RouteWrapperTrafficOld::OnGroupTriggered(int groupID)
{
    if (currentGroup != nullptr && groupID == currentGroup->id)
    {
        car->Triggered = true;
    }
}

} // namespace VorurazIvoz::Traffic
