/*
 * Works out where the player should head, as a world position or nothing. NextGoal tries its
 * sources in a fixed order and takes the first that yields something: the active waypoint, then a
 * remaining point of interest, then the finish while it is unvisited. No state is kept here; the
 * managers are asked anew at each call, so a caller shouldn't hold on to an old answer.
 */
#include "game/mission/NextGoal.h"

#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

std::optional<Vector3> NextWaypoint()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    return route != nullptr && !route->VisitedAll() && route->ActiveWaypoint() != nullptr
               ? std::optional(route->ActiveWaypoint()->Transform().Position())
               : std::nullopt;
}

std::optional<Vector3> LastWaypoint()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // The active index doubles as the number of waypoints already passed. With index 3, the last
    // one visited is element 2; 0 means that none has been visited. The upper bound below is
    // inclusive, as an index equal to Count() still has a valid element before it.
    const int visited = route != nullptr ? route->ActiveWaypointIndex() : 0;
    const engine::Ref<Waypoint> last =
        visited > 0 && visited <= route->Count()
            ? route->Waypoints()[static_cast<std::size_t>(visited) - 1]
            : nullptr; // also while another level is being loaded
    return last != nullptr ? std::optional(last->Transform().Position()) : std::nullopt;
}

std::optional<Vector3> NextGoal()
{
    if (GameSettings::Instance().levelSettings.IsModeSandbox())
    {
        return std::nullopt;
    }
    if (const auto waypoint = NextWaypoint())
    {
        return waypoint;
    }
    const GameManager& level = *GameManager::Instance();
    const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance();
    const engine::Ref<PointOfInterest> point =
        points != nullptr ? points->NextPoint(level.Vehicle()->Transform().Position()) : nullptr;
    if (point != nullptr)
    {
        return point->Transform().Position();
    }
    const auto finish = level.FinishMonitor();
    return finish != nullptr && !finish->WasVisited()
               ? std::optional(finish->Transform().Position())
               : std::nullopt;
}
