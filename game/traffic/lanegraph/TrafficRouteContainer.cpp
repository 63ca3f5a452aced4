/*
 * Ties the routes, which name lanes by GUID and points by number, to the lanes of the scene.
 * CacheRoutes first finds the lanes of each route, then the points on the first of them, and last
 * sets every given lane on or off by `disabledGroups`. It can be called again after the routes or
 * the list have changed, since it replaces the earlier results.
 */
#include "game/traffic/lanegraph/TrafficRouteContainer.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficRouteContainer::Describe(engine::TypeBuilder<TrafficRouteContainer>& type)
{
    type.Field("routes", &TrafficRouteContainer::routes)
        .Field("disabledGroups", &TrafficRouteContainer::disabledGroups);
}

bool TrafficRouteContainer::IsDisabled(const TrafficLineGroup& lane) const
{
    return std::find(disabledGroups.begin(), disabledGroups.end(), lane.GUID) !=
           disabledGroups.end();
}

void TrafficRouteContainer::CacheRoutes(const std::vector<engine::Ref<TrafficLineGroup>>& lanes)
{
    for (std::size_t index = 0; index < routes.size(); ++index)
    {
        TrafficRoute& route = *routes[index];
        route.groups.clear();
        for (const std::string& guid : route.GroupsGUIDS)
        {
            const auto lane = std::find_if(lanes.begin(), lanes.end(), [&](const auto& candidate) {
                return candidate->GUID == guid;
            });
            // A lane that is not found leaves no gap: those after it move up, so `groups` can be
            // shorter than the list of GUIDs, and its first may not be the first one named.
            if (lane != lanes.end())
            {
                route.groups.push_back(*lane);
            }
            else
            {
                engine::LogWarning("Traffic group with GUID: " + guid + " not found!");
            }
        }
        for (const std::shared_ptr<SpawnPoint>& point : route.SpawnPoints)
        {
            point->RouteId = static_cast<int>(index);
            // Reset first, so that a point that cannot be found does not keep one from an earlier
            // call.
            point->data = nullptr;
            if (route.groups.empty())
            {
                continue;
            }
            const TrafficLineGroup& first = *route.groups.front();
            if (point->PointId >= 0 && point->PointId < first.PointCount())
            {
                point->data = first.points[static_cast<std::size_t>(point->PointId)];
            }
            else
            {
                engine::LogWarning("The traffic route " + engine::ToText(index) +
                                   " starts at a point that the lane \"" + first.Name() +
                                   "\" does not have: " + engine::ToText(point->PointId));
            }
        }
    }
    for (const engine::Ref<TrafficLineGroup>& lane : lanes)
    {
        // Set for every lane, so one that is no longer in the list is switched on again.
        lane->SetDisabled(IsDisabled(*lane));
    }
}

} // namespace VorurazIvoz::Traffic_v2
