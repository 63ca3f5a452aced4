/*
 * Three components tell TrafficGPS where to lead: when the level has loaded, when the waypoints
 * are done, or whenever the mission's next goal changes. The first two react to events and hand
 * over their own position with a traffic point found for it. SetTargetToNextGoal looks every frame
 * instead, and compares what it finds with the goal it last passed on.
 */
#include "game/traffic/guidance/GuidanceTargets.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/NextGoal.h"
#include "game/mission/WaypointManager.h"
#include "game/rewind/GameStateRecorder.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void SetTargetOnVehicleLoaded::Describe(engine::TypeBuilder<SetTargetOnVehicleLoaded>&) {}

void SetTargetOnVehicleLoaded::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &SetTargetOnVehicleLoaded::HandleLevelLoaded);
    }
}

void SetTargetOnVehicleLoaded::HandleLevelLoaded()
{
    if (const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance())
    {
        const engine::Vector3 place = Transform().Position();
        guidance->SetTargetPoint(guidance->FindClosestTrafficPoints(place, false), place);
    }
}

void SetTargetOnWaypointsFinish::Describe(engine::TypeBuilder<SetTargetOnWaypointsFinish>&) {}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &SetTargetOnWaypointsFinish::HandleLevelLoaded);
    }
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->allWaypointsVisited.Add(this,
                                           &SetTargetOnWaypointsFinish::HandleWaypointsFinished);
    }
}

void SetTargetOnWaypointsFinish::HandleLevelLoaded()
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    // A point found earlier is kept. HandleWaypointsFinished does nothing unless this has found
    // one before.
    if (guidance != nullptr && targetTrafficPoint == nullptr)
    {
        targetTrafficPoint = guidance->FindClosestTrafficPoints(Transform().Position(), false);
    }
}

void SetTargetOnWaypointsFinish::HandleWaypointsFinished()
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance != nullptr && targetTrafficPoint != nullptr)
    {
        guidance->SetTargetPoint(targetTrafficPoint, Transform().Position());
    }
}

void SetTargetToNextGoal::Describe(engine::TypeBuilder<SetTargetToNextGoal>&) {}

void SetTargetToNextGoal::OnCreate()
{
    StartRoutine(FollowLevel());
}

// Looks again each frame until there is a GameManager, then subscribes once and ends.
engine::Routine SetTargetToNextGoal::FollowLevel()
{
    // Sceneries are loaded before the level's own scene.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &SetTargetToNextGoal::HandleVehicleLoaded);
}

void SetTargetToNextGoal::HandleVehicleLoaded()
{
    // Otherwise a new mission whose first goal lies within 15 m of the old one would be taken for
    // already known.
    goal.reset();
    if (!GameSettings::Instance().levelSettings.IsModeSandbox())
    {
        TrafficGPS::Instance()->SetTargetPoint(nullptr, {}); // of the mission before
    }
}

void SetTargetToNextGoal::OnFrame()
{
    const bool isGoingBack = GameStateRecorder::IsGoingBack();
    // True only in the frame in which a rewind ends: exchange returns the last frame's value and
    // stores this one's.
    const bool hasGoneBack = std::exchange(wasGoingBack, isGoingBack) && !isGoingBack;
    if (hasGoneBack || !TrafficGPS::Instance()->IsHelping())
    {
        // The mission's comes back when the player gives theirs up; and a rewind may have brought
        // back a place beside the street, to which no way led from where it was visited.
        goal.reset();
    }
    // While this holds, the mission neither replaces the target nor clears it.
    if (TrafficGPS::Instance()->IsTargetChosen())
    {
        return;
    }
    // The test of the state below relies on the order of the enum: Playing and all values lower
    // than it pass.
    const engine::Ref<GameManager> level = GameManager::Instance();
    // People may talk before the drive; the way is there already.
    const bool canDrive =
        level != nullptr && level->Vehicle() != nullptr &&
        level->GameState() <= Gameplay::GameState::Playing &&
        GameSettings::Instance().levelSettings.VehicleType() != VehicleType::Binoculars;
    const std::optional<engine::Vector3> next = canDrive ? NextGoal() : std::nullopt;
    constexpr float newGoal = 15.0f; // m; some move
    // Measured from the goal last passed on, not from frame to frame, so slow movement adds up: in
    // steps of 5 m, 15 m is still ignored and 20 m guides anew.
    if (next.has_value() && (!goal.has_value() || Distance(*goal, *next) > newGoal))
    {
        constexpr float besideStreet = 40.0f; // m
        goal = next;
        TrafficGPS::Instance()->GuideTo(*next, besideStreet);
    }
    else if (canDrive && goal.has_value() && !next.has_value())
    {
        // Reached only if one can drive and the mission has no goal left. Being without a vehicle
        // for a while therefore keeps the target.
        goal.reset();
        TrafficGPS::Instance()->SetTargetPoint(nullptr, {});
    }
}

} // namespace VorurazIvoz::Traffic_v2
