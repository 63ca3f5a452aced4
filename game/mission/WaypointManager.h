#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <array>
#include <vector>

class Waypoint;
class WaypointGroup;

/// Keeps the route of the level: which waypoint is next, and which were visited. Only the next one
/// can be visited.
class WaypointManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaypointManager>& type);

    /// Null when the scene has none.
    static engine::Ref<WaypointManager> Instance();

    void RegisterClient(Waypoint& waypoint);
    void RemoveClient(Waypoint& waypoint);

    /// The group says how strictly the route is followed.
    void RegisterGroup(WaypointGroup& newGroup);
    void RemoveGroup(WaypointGroup& oldGroup);
    engine::Ref<::WaypointGroup> Group() const { return group; }

    /// In the order of the route.
    const std::vector<engine::Ref<Waypoint>>& Waypoints() const { return waypoints; }
    int Count() const { return static_cast<int>(waypoints.size()); }

    /// The one to be visited next; after the last visit its number is Count, and it stays the last.
    int ActiveWaypointIndex() const { return activeWaypointIndex; }
    engine::Ref<Waypoint> ActiveWaypoint() const { return activeWaypoint; }

    /// Also for a level without waypoints.
    bool VisitedAll() const { return visitedAll; }

    /// Goes on to the next waypoint, unless another one was due. False: the player has missed it.
    void CountVisit(Waypoint& waypoint, bool result);

    /// A rewind has changed which waypoints were visited.
    void WaypointStateChanged();

    engine::Event<Waypoint&, bool> WaypointVisited; ///< false: the player drove past it
    engine::Event<> allWaypointsVisited;

    void OnFirstFrame() override;

private:
    /// A waypoint and the two after it; null where there is none.
    using WaypointSet = std::array<engine::Ref<Waypoint>, 3>;

    void HandleLevelLoaded();
    void HandleWaypointVisited(Waypoint& waypoint) { CountVisit(waypoint, true); }
    void Activate(int index);
    WaypointSet GetNextWaypointsSet(int startingIndex) const;
    void MarkActiveWaypoint();
    void InitVisitMode();
    engine::Routine AnimateWaypointVisibility(engine::Ref<Waypoint> waypoint,
                                              float targetVisibility, engine::Colour targetColor);
    engine::Routine CheckForSkipping();

    float waypointAppearanceTime = 0.5f; ///< s
    engine::Colour activeWaypointColor{0.0f, 1.0f, 0.0f, 1.0f};

    std::vector<engine::Ref<Waypoint>> waypoints;
    engine::Ref<::WaypointGroup> group;
    int activeWaypointIndex = 0;
    engine::Ref<Waypoint> activeWaypoint;
    bool visitedAll = true;
    engine::RoutineHandle skipCheck;
};
