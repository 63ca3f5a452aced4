#pragma once

#include "engine/core/Event.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficRoute.h"

namespace VorurazIvoz::Traffic_v2
{

/// Leads a car along the lanes: on its route, or wherever there are the fewest cars.
class RouteWrapperTraffic_v2 final : public RouteWrapperBase
{
public:
    static void Describe(engine::TypeBuilder<RouteWrapperTraffic_v2>&) {}

    /// Puts the car where a route begins.
    void InitRoute(std::shared_ptr<SpawnPoint> spawnPoint, std::shared_ptr<TrafficRoute> route);
    void InitRoute(const TrafficPointData& pointData,
                   const engine::Ref<TrafficLineGroup>& group) override;

    Point GetCurrentPoint() const override;
    Point GetNextPoint() override;
    bool HasNextPoint() const override;
    engine::Ref<TrafficLineGroup> GetCurrentGroup() const override { return currentGroup; }
    engine::Ref<TrafficLineGroup> GetNextGroup() const override;
    const std::vector<GroupConnection>& GetNextGroups() const override;
    bool HasNextGroup() const override;
    bool HasGreenLight() override;
    int GetNextCrossroadDirection(const std::vector<GroupConnection>& lanes) override;
    Direction GetCrossroadDirection(CrossroadSide nextSide) const override;
    std::optional<float> SpeedLimit(const TrafficPointData& from) const override;
    void NoticeRoadEnd() override;
    void Retire() override;
    void OnDisableVehicle() override;
    void SetTriggeredStartEvent() override;

    /// The car is on no lane any more.
    void LeaveGroup();

    /// The car stands at the end of its way.
    engine::Event<TrafficCarBehaviour&, std::shared_ptr<TrafficRoute>, std::shared_ptr<SpawnPoint>>
        onPathEnd;

    std::shared_ptr<TrafficRoute> StartingTrafficRoute; ///< null until the car is on the road
    std::shared_ptr<SpawnPoint> StartingSpawnPoint;

private:
    void OnGroupTriggered(int id);
    bool HasToStopAtSign();

    /// Whoever is forgotten on a crossing blocks it.
    void LeaveCrossing();

    /// Follows the chosen way to the next lane, and gives its first point.
    Point EnterNextGroup();

    engine::Ref<TrafficLineGroup> currentGroup;
    int currentPointID = 0;
};

} // namespace VorurazIvoz::Traffic_v2
