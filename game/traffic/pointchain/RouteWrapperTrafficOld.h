/*
 * Adapts a chain of points to the route interface that lane-graph cars ask for their way. Both
 * forms of InitRoute end in the same pair of references, from which the queries build their
 * answers.
 */
#pragma once

#include "engine/core/Event.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/pointchain/TrafficGroup.h"

namespace VorurazIvoz::Traffic
{

/// Leads a car of the lane graph along a chain of points, from each point to the one before it.
class RouteWrapperTrafficOld final : public Traffic_v2::RouteWrapperBase
{
public:
    static void Describe(engine::TypeBuilder<RouteWrapperTrafficOld>& type);

    // Takes the chain's own objects; the override below looks them up by id and then calls this
    // one.
    void InitRoute(TrafficPoint& point, TrafficGroup& group);
    void InitRoute(const Traffic_v2::TrafficPointData& pointData,
                   const engine::Ref<Traffic_v2::TrafficLineGroup>& lane) override;

    Point GetCurrentPoint() const override;
    Point GetNextPoint() override;
    bool HasNextPoint() const override;
    Traffic_v2::Direction GetCrossroadDirection(Traffic_v2::CrossroadSide nextSide) const override;
    void NoticeRoadEnd() override;
    void Retire() override;
    void OnDisableVehicle() override;
    void SetTriggeredStartEvent() override;

    engine::Event<engine::SceneObject&, TrafficPoint&> onPathEnd;

private:
    void OnGroupTriggered(int groupID);

    // Both are null until a route is set, and HasNextPoint is false until then.
    engine::Ref<TrafficGroup> currentGroup;
    engine::Ref<TrafficPoint> currentPoint;
};

} // namespace VorurazIvoz::Traffic
