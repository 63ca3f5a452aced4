#pragma once

#include "engine/core/Component.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <memory>
#include <optional>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;

/// Leads a traffic car: knows its way through one of the traffic systems, point by point, and asks
/// there whether it may drive on. Sits on the car's own object.
class RouteWrapperBase : public engine::Component
{
public:
    using Point = std::shared_ptr<TrafficPointData>;

    void OnCreate() override;

    /// Puts the car on a point. Without a lane it is the point's own.
    virtual void InitRoute(const TrafficPointData& pointData,
                           const engine::Ref<TrafficLineGroup>& currentGroup) = 0;

    /// Null before the first InitRoute.
    virtual Point GetCurrentPoint() const = 0;

    /// Goes on to the next point, perhaps on the lane that was chosen, and gives it; null at the
    /// end of the way.
    virtual Point GetNextPoint() = 0;
    virtual bool HasNextPoint() const = 0; ///< on this lane

    /// The lane that the car is on, and the one that it will follow. Null where there are no lanes,
    /// or while that is not chosen.
    virtual engine::Ref<TrafficLineGroup> GetCurrentGroup() const { return nullptr; }
    virtual engine::Ref<TrafficLineGroup> GetNextGroup() const { return nullptr; }

    /// The lanes that follow this one, and whether the car goes on to any.
    virtual const std::vector<GroupConnection>& GetNextGroups() const;
    virtual bool HasNextGroup() const { return false; }

    /// Whether the car may leave its lane now. Asked at the lane's last point.
    virtual bool HasGreenLight() { return false; }

    /// Chooses the lane to follow.
    virtual int GetNextCrossroadDirection(const std::vector<GroupConnection>& /*lanes*/)
    {
        return 0;
    }

    /// The turn to a lane that leaves the crossing by this side.
    virtual Direction GetCrossroadDirection(CrossroadSide nextSide) const = 0;

    /// In m/s, for a car that comes from a point; none where there is no limit.
    virtual std::optional<float> SpeedLimit(const TrafficPointData& /*from*/) const { return {}; }

    /// The car stands at the end of its way, unseen.
    virtual void NoticeRoadEnd() = 0;

    /// Gives the car back to who put it on the road.
    virtual void Retire() = 0;

    /// The car is taken off the road.
    virtual void OnDisableVehicle() = 0;

    /// Starts the car when its route is triggered.
    virtual void SetTriggeredStartEvent() = 0;

    /// The car has left a crossing.
    void RemoveFromCrossroad(const engine::Ref<TrafficCrossing>& crossing);

    static constexpr int notChosen = -1;

    engine::Ref<TrafficCrossing> lastCrossing; ///< that the car asked last
    int nextCrossroadDirection =
        notChosen;              ///< the lane to follow, of those that GetNextGroups gives
    int currentGroupOnPath = 0; ///< lanes entered since the start

protected:
    engine::Ref<TrafficCarBehaviour> car;
};

} // namespace VorurazIvoz::Traffic_v2
