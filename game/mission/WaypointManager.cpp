/*
 * Runs the route of a level: it keeps the waypoints sorted by index, steps an active index along
 * them and fades their visuals to match. Loading the level resets the route. After that a visit
 * comes either from a waypoint's own event or from the routine that watches for skipping, and both
 * end in CountVisit, which moves on, recolours and then tells the listeners. A waypoint's Index is
 * compared with the active index, which also serves as a position in the list, so the indices have
 * to run from 0 without gaps.
 */
#include "game/mission/WaypointManager.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointGroup.h"
#include "game/mission/WaypointVisual.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using engine::Colour;
using VorurazIvoz::Gameplay::GameManager;

void WaypointManager::Describe(engine::TypeBuilder<WaypointManager>& type)
{
    type.Field("waypointAppearanceTime", &WaypointManager::waypointAppearanceTime)
        .Field("activeWaypointColor", &WaypointManager::activeWaypointColor);
}

engine::Ref<WaypointManager> WaypointManager::Instance()
{
    return SceneSingleton<WaypointManager>::Find();
}

void WaypointManager::OnFirstFrame()
{
    // Without a game manager nothing is subscribed, so the route is not reset on loading.
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &WaypointManager::HandleLevelLoaded);
    }
}

void WaypointManager::RegisterClient(Waypoint& waypoint)
{
    waypoints.emplace_back(&waypoint);
    // Sorting on each registration makes the order in which waypoints register irrelevant; two
    // with the same index keep the order they came in.
    std::stable_sort(waypoints.begin(), waypoints.end(),
                     [](const auto& a, const auto& b) { return a->Index() < b->Index(); });
    waypoint.SetVisited(false);
    visitedAll = false;
    waypoint.WaypointVisited.Add(this, &WaypointManager::HandleWaypointVisited);
}

void WaypointManager::RemoveClient(Waypoint& waypoint)
{
    // Entries that have become null are swept out along with the waypoint.
    std::erase_if(waypoints, [&](const engine::Ref<Waypoint>& other) {
        return other == nullptr || other == &waypoint;
    });
    waypoint.WaypointVisited.Remove(this, &WaypointManager::HandleWaypointVisited);
}

void WaypointManager::RegisterGroup(WaypointGroup& newGroup)
{
    group = &newGroup;
}

void WaypointManager::RemoveGroup(WaypointGroup& oldGroup)
{
    // A group that leaves after another has taken its place must not clear the newer one.
    if (group == &oldGroup)
    {
        group = nullptr;
    }
}

void WaypointManager::HandleLevelLoaded()
{
    // MarkActiveWaypoint shows nothing without a group, so a route that has none gets one here,
    // named after the group of its first waypoint.
    if (!waypoints.empty() && group == nullptr)
    {
        WaypointGroup& created =
            engine::SceneObject::Create("WaypointGroup").AddComponent<WaypointGroup>();
        created.SetID(waypoints.front()->Group());
        created.elementPath = "Waypoint/WaypointGroup";
        group = &created;
    }
    for (const engine::Ref<Waypoint>& waypoint : waypoints)
    {
        waypoint->SetVisited(false);
    }
    // An empty route counts as finished at once.
    visitedAll = waypoints.empty();
    // The order matters: marking and the skip check both read the active index, and the skip check
    // also needs the group from above.
    Activate(0);
    MarkActiveWaypoint();
    InitVisitMode();
}

void WaypointManager::Activate(int index)
{
    // The index is stored even when it is past the end. With three waypoints, Activate(3) leaves
    // the index at 3 and activeWaypoint on the one at position 2.
    activeWaypointIndex = index;
    if (index < Count())
    {
        activeWaypoint = waypoints[static_cast<std::size_t>(index)];
        activeWaypoint->OnBecameActive();
    }
}

void WaypointManager::CountVisit(Waypoint& waypoint, bool result)
{
    // Drops visits out of turn as well as repeated ones: a waypoint just counted has an index one
    // below the active one.
    if (visitedAll || waypoint.Index() != activeWaypointIndex)
    {
        return;
    }
    Activate(activeWaypointIndex + 1);
    waypoint.SetVisited(true);
    // Must follow SetVisited, or the waypoint being counted would itself still appear unvisited.
    visitedAll = std::all_of(waypoints.begin(), waypoints.end(),
                             [](const auto& other) { return other->IsVisited(); });
    if (waypoint.Visual() != nullptr)
    {
        constexpr Colour visitedColor{1.0f, 1.0f, 0.0f, 0.5f};
        StartRoutine(AnimateWaypointVisibility(&waypoint, 0.0f, visitedColor));
    }
    MarkActiveWaypoint();
    // Raised only when index, flags and visitedAll are up to date, so listeners read the new
    // state. For the last waypoint this event comes before allWaypointsVisited.
    WaypointVisited(waypoint, result);
    if (visitedAll)
    {
        allWaypointsVisited();
    }
}

WaypointManager::WaypointSet WaypointManager::GetNextWaypointsSet(int startingIndex) const
{
    WaypointSet set;
    for (const engine::Ref<Waypoint>& waypoint : waypoints)
    {
        // The slot is the distance from the starting index. Starting at 4, waypoints 4, 5 and 6
        // fill slots 0, 1 and 2, while 3 gives -1 and 7 gives 3, and both are left out.
        const int slot = waypoint->Index() - startingIndex;
        if (slot >= 0 && slot < static_cast<int>(set.size()))
        {
            set[static_cast<std::size_t>(slot)] = waypoint;
        }
    }
    return set;
}

void WaypointManager::MarkActiveWaypoint()
{
    if (group == nullptr)
    {
        engine::LogInfo("Visual is empty");
        return;
    }
    // One value for each slot of WaypointSet; a larger set needs more entries here, as the slot is
    // used as the index.
    constexpr std::array visibilities{1.0f, 0.25f, 0.1f};
    const WaypointSet set = GetNextWaypointsSet(activeWaypointIndex);
    for (std::size_t slot = 0; slot < set.size(); ++slot)
    {
        if (set[slot] != nullptr && set[slot]->Visual() != nullptr)
        {
            const Colour color =
                slot == 0 ? activeWaypointColor : set[slot]->Visual()->DefaultColor();
            StartRoutine(AnimateWaypointVisibility(set[slot], visibilities[slot], color));
        }
    }
}

// Takes its arguments by value because it goes on running over later frames, after the caller has
// returned.
engine::Routine WaypointManager::AnimateWaypointVisibility(engine::Ref<Waypoint> waypoint,
                                                           float targetVisibility,
                                                           Colour targetColor)
{
    const double start = engine::Time::Real();
    float share = 0.0f;
    // The waypoint or its visual may vanish between two frames, so both are tested again before
    // each step. The step on which share reaches 1 is still carried out.
    while (share < 1.0f && waypoint != nullptr && waypoint->Visual() != nullptr)
    {
        // With an appearance time of 0.5 s, share is 0.5 after 0.25 s and stays at 1 from 0.5 s
        // on.
        share = engine::Clamp01(static_cast<float>(engine::Time::Real() - start) /
                                waypointAppearanceTime);
        const float step = engine::Time::ShareAt60(share);
        WaypointVisual& visual = *waypoint->Visual();
        // Blends from the present value rather than from the one at the start, so a fade can take
        // over wherever the visual happens to be.
        waypoint->SetActive(engine::Lerp(visual.Visibility(), targetVisibility, step));
        visual.SetColor(Lerp(visual.Color(), targetColor, step));
        co_await engine::NextFrame();
    }
}

void WaypointManager::InitVisitMode()
{
    // Ends the watcher of an earlier load, so that two never count visits side by side.
    StopRoutine(skipCheck);
    if (group != nullptr && group->visitMode == WaypointGroup::VisitMode::OrderedAllowSkipping)
    {
        skipCheck = StartRoutine(CheckForSkipping());
    }
}

// Counts a waypoint as missed when the vehicle moves away from it and has come nearer to the one
// after it.
engine::Routine WaypointManager::CheckForSkipping()
{
    constexpr float noticeable = 0.01f; // m in 1/60 s
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    const auto distanceTo = [this, vehicle](int index) {
        return Distance(vehicle->Transform().Position(),
                        waypoints[static_cast<std::size_t>(index)]->Transform().Position());
    };

    // Matches no index, so the first pass takes the starting distances.
    int current = -1;
    float lastDistance = 0.0f;
    float lastNextDistance = 0.0f;
    // The last waypoint has to be entered.
    while (vehicle != nullptr && activeWaypointIndex + 1 < Count())
    {
        // Distances to different waypoints must not be compared, so both are measured afresh
        // whenever the active one changes. On that pass the change is zero and nothing can be
        // skipped.
        if (current != activeWaypointIndex)
        {
            current = activeWaypointIndex;
            lastDistance = distanceTo(current);
            lastNextDistance = distanceTo(current + 1);
        }
        const float distance = distanceTo(current);
        // Scaled by the length of the frame: at 30 frames per second the least change is 0.02 m
        // rather than 0.01 m.
        const float leastChange = noticeable * engine::Time::FramesAt60();
        if (distance - lastDistance > leastChange)
        {
            const float nextDistance = distanceTo(current + 1);
            // The earlier value dates from the last fresh start or the last pass on which the
            // vehicle was moving away, which may be several frames back.
            if (nextDistance - lastNextDistance < -leastChange)
            {
                CountVisit(*activeWaypoint, false);
                // CountVisit has moved the index on, so the loop tests at once whether there is
                // still a waypoint after the new one.
                continue;
            }
            lastNextDistance = nextDistance;
        }
        lastDistance = distance;
        co_await engine::NextFrame();
    }
}

// Rebuilds the position on the route from the visited flags alone, and raises neither of the two
// events itself.
void WaypointManager::WaypointStateChanged()
{
    const auto firstLeft =
        std::find_if(waypoints.begin(), waypoints.end(),
                     [](const auto& waypoint) { return !waypoint->IsVisited(); });
    visitedAll = firstLeft == waypoints.end();
    // With the first two of four waypoints visited the index becomes 2; with all visited the
    // search ends at the end of the list, which gives Count.
    Activate(static_cast<int>(firstLeft - waypoints.begin()));

    StopAllRoutines();
    const WaypointSet set = GetNextWaypointsSet(activeWaypointIndex);
    for (const engine::Ref<Waypoint>& waypoint : waypoints)
    {
        const engine::Ref<WaypointVisual> visual = waypoint->Visual();
        const bool isAhead = std::find(set.begin(), set.end(), waypoint) != set.end();
        // Only visuals still showing outside the next three have to be faded out;
        // MarkActiveWaypoint takes care of those three.
        if (visual != nullptr && visual->Visibility() > 0.0f && !isAhead)
        {
            StartRoutine(AnimateWaypointVisibility(waypoint, 0.0f, visual->DefaultColor()));
        }
    }
    MarkActiveWaypoint();
}
