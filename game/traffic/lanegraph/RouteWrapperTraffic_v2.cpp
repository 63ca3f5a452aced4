/*
 * Leads a car over lanes that are joined at crossings. Within a lane GetNextPoint just counts on;
 * at the last point HasGreenLight has a following lane chosen and asks the crossing, and
 * GetNextPoint then enters that lane. A lane's count of cars steers the choice of others, so each
 * CountIn needs its CountOut when the car leaves. Taking the car off the road gives back the
 * crossing, the lane and the subscription to the manager's event.
 */
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

namespace VorurazIvoz::Traffic_v2
{

void RouteWrapperTraffic_v2::InitRoute(std::shared_ptr<SpawnPoint> spawnPoint,
                                       std::shared_ptr<TrafficRoute> route)
{
    // It may come from the end of its last round.
    LeaveCrossing();
    StartingSpawnPoint = std::move(spawnPoint);
    StartingTrafficRoute = std::move(route);
    // The route needs at least one lane. The members are read from here on, since the parameters
    // have been moved from.
    const engine::Ref<TrafficLineGroup>& first = StartingTrafficRoute->groups.front();
    InitRoute(first->Point(StartingSpawnPoint->PointId), first);
}

void RouteWrapperTraffic_v2::InitRoute(const TrafficPointData& pointData,
                                       const engine::Ref<TrafficLineGroup>& group)
{
    // Counts the car out of its old lane first, or that lane would seem fuller than it is for
    // good.
    LeaveGroup();
    currentPointID = pointData.pointId;
    currentGroup = group != nullptr ? group
                                    : TrafficManager::Instance()->trafficGroups.at(
                                          static_cast<std::size_t>(pointData.groupId));
    currentGroup->CountIn();
}

RouteWrapperBase::Point RouteWrapperTraffic_v2::GetCurrentPoint() const
{
    return currentGroup != nullptr ? currentGroup->points[static_cast<std::size_t>(currentPointID)]
                                   : nullptr;
}

bool RouteWrapperTraffic_v2::HasNextPoint() const
{
    // On a lane of five points, index 3 has a next point and index 4 has none.
    return currentGroup != nullptr && currentPointID + 1 < currentGroup->PointCount();
}

const std::vector<GroupConnection>& RouteWrapperTraffic_v2::GetNextGroups() const
{
    return currentGroup != nullptr ? currentGroup->NextGroups() : RouteWrapperBase::GetNextGroups();
}

bool RouteWrapperTraffic_v2::HasNextGroup() const
{
    if (StartingTrafficRoute == nullptr)
    {
        engine::LogError("WTF _startingTrafficRoute is null", Name());
        return false;
    }
    // A predefined route ends with its list or before a disabled lane, even if the road itself
    // goes on. On the third of three lanes, currentGroupOnPath is 2, next is 3, and the answer is
    // no.
    if (StartingTrafficRoute->RouteType == RouteType::Predefined)
    {
        const auto next = static_cast<std::size_t>(currentGroupOnPath) + 1;
        const auto& lanes = StartingTrafficRoute->groups;
        if (next >= lanes.size() || lanes[next]->Disabled())
        {
            return false;
        }
    }
    return !GetNextGroups().empty();
}

engine::Ref<TrafficLineGroup> RouteWrapperTraffic_v2::GetNextGroup() const
{
    const std::vector<GroupConnection>& lanes = GetNextGroups();
    // For notChosen the cast gives a huge number, which is never used as an index because of the
    // checks below.
    const auto chosen = static_cast<std::size_t>(nextCrossroadDirection);
    return nextCrossroadDirection != notChosen && chosen < lanes.size() ? lanes[chosen].group
                                                                        : nullptr;
}

int RouteWrapperTraffic_v2::GetNextCrossroadDirection(const std::vector<GroupConnection>& lanes)
{
    // A predefined route looks for its next lane among those offered. If it is not there, the
    // earlier choice stays, which may be notChosen.
    if (StartingTrafficRoute->RouteType == RouteType::Predefined)
    {
        const auto& route = StartingTrafficRoute->groups;
        const auto next = static_cast<std::size_t>(currentGroupOnPath) + 1;
        const auto way = std::find_if(lanes.begin(), lanes.end(), [&](const GroupConnection& lane) {
            return next < route.size() && lane.group == route[next];
        });
        if (way != lanes.end())
        {
            nextCrossroadDirection = static_cast<int>(way - lanes.begin());
        }
        return nextCrossroadDirection;
    }

    // Elsewhere the emptiest lane wins: with 4, 2 and 7 cars it is index 1. Chance decides between
    // equals. Lanes with more than ten cars are never taken, so if all are that full, the choice
    // stays as it was.
    constexpr int mostCars = 10; // on a lane that may be chosen
    int fewestCars = mostCars;
    for (std::size_t index = 0; index < lanes.size(); ++index)
    {
        const int cars = lanes[index].group->ObjectsOnGroup();
        if (cars < fewestCars || (cars == fewestCars && TrafficUtils::Random().Int(0, 2) == 0))
        {
            fewestCars = cars;
            nextCrossroadDirection = static_cast<int>(index);
        }
    }
    return nextCrossroadDirection;
}

Direction RouteWrapperTraffic_v2::GetCrossroadDirection(CrossroadSide nextSide) const
{
    constexpr int sides = static_cast<int>(TrafficCrossing::sideCount);
    // Counts the sides from the incoming one to the next. With four sides, from 3 to 0 gives (0 -
    // 3 + 4) % 4 = 1, a right turn. Adding the number of sides keeps the remainder from being
    // negative.
    const int turn =
        (static_cast<int>(nextSide) - static_cast<int>(currentGroup->incomingSide) + sides) % sides;
    constexpr std::array<Direction, TrafficCrossing::sideCount> turns = {
        Direction::None, Direction::Right, Direction::Straight, Direction::Left};
    return turns[static_cast<std::size_t>(turn)];
}

std::optional<float> RouteWrapperTraffic_v2::SpeedLimit(const TrafficPointData& from) const
{
    const engine::Ref<Gameplay::GameManager> level = Gameplay::GameManager::Instance();
    if (level == nullptr)
    {
        return std::nullopt;
    }
    const auto& lanes = TrafficManager::Instance()->trafficGroups;
    // The limit is that of the lane the point belongs to, not of the current lane. The division
    // turns it into m/s: if unitToKm were 3.6, 50 would become about 13.9.
    return lanes.at(static_cast<std::size_t>(from.groupId))->maxAllowedSpeed / level->unitToKm;
}

bool RouteWrapperTraffic_v2::HasToStopAtSign()
{
    if (!currentGroup->stopSign)
    {
        return false;
    }
    // Entering a lane sets CheckForSign, and the first question at the sign uses it up and starts
    // the stop. Later questions get true until SignTime reaches signStopTime, so the car stops
    // once for each lane entered.
    if (car->CheckForSign)
    {
        car->Sign = true;
        car->CheckForSign = false;
        car->SignTime = 0.0f;
        return true;
    }
    return car->Sign && car->SignTime < TrafficCarBehaviour::signStopTime;
}

bool RouteWrapperTraffic_v2::HasGreenLight()
{
    // Keeps a choice already made, so that repeated questions while waiting do not change the way.
    if (nextCrossroadDirection == notChosen)
    {
        car->GetCrossRoadDirection(GetNextGroups());
    }
    // While the car stands at the sign it does not ask the crossing yet.
    if (HasToStopAtSign())
    {
        return false;
    }
    const engine::Ref<TrafficCrossing> crossing = currentGroup->crossing;
    if (crossing == nullptr)
    {
        return true;
    }
    // Only one crossing is remembered, so the earlier one must be let go before it is overwritten.
    if (lastCrossing != nullptr && lastCrossing != crossing)
    {
        lastCrossing->RemoveCarFromCrossRoad(*car);
    }
    // Remembered even if the answer is no, so that LeaveCrossing can also take a waiting car off
    // the list.
    lastCrossing = crossing;
    return crossing->IsCrossroadFree(*currentGroup, *car);
}

RouteWrapperBase::Point RouteWrapperTraffic_v2::GetNextPoint()
{
    if (HasNextPoint())
    {
        ++currentPointID;
        return GetCurrentPoint();
    }
    // Both checks are needed: a following lane may exist without one having been chosen.
    return HasNextGroup() && GetNextGroup() != nullptr ? EnterNextGroup() : nullptr;
}

RouteWrapperBase::Point RouteWrapperTraffic_v2::EnterNextGroup()
{
    // Position, crossing and connection belong to the lane being left, so they are taken before
    // currentGroup changes. The connection is copied for the same reason.
    const engine::Vector3 origin = currentGroup->Transform().Position();
    const engine::Ref<TrafficCrossing> crossing = currentGroup->crossing;
    const GroupConnection way = GetNextGroups()[static_cast<std::size_t>(nextCrossroadDirection)];

    currentGroup->CountOut();
    currentGroup = way.group;
    currentGroup->CountIn();
    currentPointID = 0;
    nextCrossroadDirection = notChosen;
    ++currentGroupOnPath;
    // Lets the sign at the end of the new lane stop the car again.
    car->CheckForSign = true;

    Point first = GetCurrentPoint();
    // Written to the lane's own point, which all cars on that lane share.
    first->crossing = crossing;
    first->newGroup = true;
    if (way.transitionType != TransitionType::Line)
    {
        // The curve belongs to this way alone; other cars reach the same point by others.
        first = std::make_shared<TrafficPointData>(*first);
        first->transitionType = TransitionType::CurveBezier2;
        // The curve point is relative to the lane just left: an origin of (10, 0, 5) and a curve
        // point of (2, 0, 3) give (12, 0, 8).
        first->curvePoint1 = origin + way.curvePoint;
    }
    return first;
}

void RouteWrapperTraffic_v2::NoticeRoadEnd()
{
    // Hands over the route and the spawn point along with the car, which are what InitRoute takes
    // for another round.
    onPathEnd(*car, StartingTrafficRoute, StartingSpawnPoint);
}

void RouteWrapperTraffic_v2::Retire()
{
    TrafficManager::Instance()->DisableVehicle(*car);
}

void RouteWrapperTraffic_v2::SetTriggeredStartEvent()
{
    engine::Event<int>& triggered = TrafficManager::Instance()->GroupTriggered;
    // Removing first keeps a repeated call from subscribing twice.
    triggered.Remove(this, &RouteWrapperTraffic_v2::OnGroupTriggered);
    triggered.Add(this, &RouteWrapperTraffic_v2::OnGroupTriggered);
}

void RouteWrapperTraffic_v2::OnGroupTriggered(int id)
{
    const auto& routes = TrafficManager::Instance()->trafficRoute->routes;
    // The id is an index into the manager's routes, and only a car on that very route starts. Ids
    // outside the list and cars without a lane are passed over.
    if (currentGroup != nullptr && id >= 0 && static_cast<std::size_t>(id) < routes.size() &&
        StartingTrafficRoute == routes[static_cast<std::size_t>(id)])
    {
        car->Triggered = true;
    }
}

void RouteWrapperTraffic_v2::OnDisableVehicle()
{
    nextCrossroadDirection = notChosen;
    // Without a manager there is no event to leave, but the crossing and the lane are still given
    // back.
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->GroupTriggered.Remove(this, &RouteWrapperTraffic_v2::OnGroupTriggered);
    }
    LeaveCrossing();
    LeaveGroup();
}

void RouteWrapperTraffic_v2::LeaveCrossing()
{
    // Unlike RemoveFromCrossroad, this does not ask whether the car is on the crossing, and it
    // clears the waiting list as well.
    if (lastCrossing != nullptr)
    {
        lastCrossing->RemoveCarFromCrossRoad(*car);
        lastCrossing->RemoveCarFromWaiting(*car);
        lastCrossing = nullptr;
    }
}

void RouteWrapperTraffic_v2::LeaveGroup()
{
    if (currentGroup != nullptr)
    {
        currentGroup->CountOut();
        // Forgetting the lane keeps a second call from counting the car out twice.
        currentGroup = nullptr;
    }
}

} // namespace VorurazIvoz::Traffic_v2
