/*
 * Supplies what the routes of all traffic systems share: finding the car, an empty list of
 * following lanes, and letting go of a crossing.
 */
#include "game/traffic/lanegraph/RouteWrapperBase.h"

#include "engine/scene/SceneObject.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"

namespace VorurazIvoz::Traffic_v2
{

void RouteWrapperBase::OnCreate()
{
    car = GetComponent<TrafficCarBehaviour>();
}

const std::vector<GroupConnection>& RouteWrapperBase::GetNextGroups() const
{
    // Static, because the caller gets a reference that must outlive the call.
    static const std::vector<GroupConnection> none;
    return none;
}

void RouteWrapperBase::RemoveFromCrossroad(const engine::Ref<TrafficCrossing>& crossing)
{
    // Does nothing for a crossing other than the one asked last, or while the car is not on it.
    if (lastCrossing == nullptr || lastCrossing != crossing || !car->OnCrossroad)
    {
        return;
    }
    nextCrossroadDirection = notChosen;
    car->dir = Direction::None;
    lastCrossing->RemoveCarFromCrossRoad(*car);
    lastCrossing = nullptr;
}

} // namespace VorurazIvoz::Traffic_v2
