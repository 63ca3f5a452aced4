/*
 * Ties the state of mission elements to the trackers of a rewind. Each OnCreate finds the element
 * on its own object, adds a way to read and a way to write back for each tracked value, and
 * registers once all of them are added. Waypoints of several kinds share TrackVisit, which also
 * tells the route.
 */
#include "game/mission/MissionRecorders.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/VehicleCommands.h"
#include "game/mission/EmergencyCheckpoint.h"
#include "game/mission/Flood.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/finishes/TriggerZoneFinish.h"
#include "game/mission/weather/RainSystem.h"

using VorurazIvoz::Levels::TriggerZoneFinish;
using VorurazIvoz::Weather::RainSystem;

namespace
{

/// Follows whether a waypoint was visited; the route hears of what a rewind changes.
void TrackVisit(TrackedValues& values, ValueChangeTracker<bool>& visits,
                const engine::Ref<Waypoint>& waypoint)
{
    // The lambdas hold their own reference to the waypoint, so they don't depend on this
    // function's arguments.
    values.Add(
        visits, [waypoint] { return waypoint->IsVisited(); },
        [waypoint](bool isVisited) {
            const engine::Ref<WaypointManager> route = WaypointManager::Instance();
            // Writing back the same value must not disturb the route, so it hears only of real
            // changes.
            if (isVisited != waypoint->IsVisited())
            {
                // Set before the route is told, so that the route sees the new state when it
                // looks.
                waypoint->SetVisited(isVisited);
                if (route != nullptr)
                {
                    route->WaypointStateChanged();
                }
            }
        });
}

} // namespace

namespace GameStateRecording
{

void WaypointStateRecorder::OnCreate()
{
    waypoint = GetComponent<Waypoint>();
    TrackVisit(values, waypointState.isVisited, waypoint);
    RegisterIfAllowed();
}

void CheckpointStateRecorder::OnCreate()
{
    checkpoint = GetComponent<Waypoint>();
    TrackVisit(values, checkpointState.isVisited, checkpoint);
    // Tracks the component's own switch apart from the visit, as either can change without the
    // other.
    values.Add(
        checkpointState.scriptEnabledChanges, [this] { return checkpoint->Enabled(); },
        [this](bool isEnabled) { checkpoint->SetEnabled(isEnabled); });
    RegisterAlways();
}

} // namespace GameStateRecording

void EmergencyCheckpointStateRecorder::OnCreate()
{
    emergencyCheckpoint = GetComponent<EmergencyCheckpoint>();
    // These two are read and written as plain fields, while the percentage goes through its getter
    // and setter.
    values.AddField(state.isVehicleInisde, emergencyCheckpoint,
                    &EmergencyCheckpoint::isVehicleInside);
    values.AddField(state.isFinished, emergencyCheckpoint, &EmergencyCheckpoint::isFinished);
    values.Add(
        state.percentFinished, [this] { return emergencyCheckpoint->PercentFinished(); },
        [this](float percent) { emergencyCheckpoint->SetPercentFinished(percent); });
    // An emergency checkpoint passes as a waypoint here, so its visits reach the route as well.
    TrackVisit(values, state.IsVisited, emergencyCheckpoint);
    RegisterAlways();
}

void PointOfInterestRecorder::OnCreate()
{
    point = GetComponent<PointOfInterest>();
    // Unlike TrackVisit, this writes the value back without comparing and tells no route.
    values.Add(
        pointState.wasPointVisited, [this] { return point->IsVisited(); },
        [this](bool isVisited) { point->SetIsVisited(isVisited); });
    RegisterAlways();
}

void BusStopStateRecorder::OnCreate()
{
    stop = GetComponent<Waypoint>();
    TrackVisit(values, stopState.isVisited, stop);
    values.Add(
        stopState.doorsOpened,
        [] {
            const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
            // No door command counts as closed doors.
            return doors != nullptr && doors->DoorsOpened;
        },
        [](bool areOpen) {
            // Looked up on each call instead of being kept, so the command may come or go during
            // the level.
            const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
            if (doors != nullptr && doors->DoorsOpened != areOpen)
            {
                doors->DoorsOpened = areOpen;
                // The command's object is active exactly when the doors are restored as open, so
                // flag and object change together.
                doors->Object().SetActive(areOpen);
            }
        });
    RegisterIfAllowed();
}

void RainStateRecorder::OnCreate()
{
    rain = GetComponent<RainSystem>();
    values.AddField(rainState.calmStart, rain, &RainSystem::calmStart);
    RegisterAlways();
}

void FloodStateRecorder::OnCreate()
{
    flood = GetComponent<Flood>();
    // Both numbers are put back, as either one alone would leave the flood in a state that it
    // never had.
    values.Add(
        floodState.reached, [this] { return flood->reached; },
        [this](float reached) { flood->reached = reached; });
    values.Add(
        floodState.level, [this] { return flood->level; },
        [this](float level) { flood->level = level; });
    RegisterIfAllowed();
}

void TriggerZoneFinishStateRecorder::OnCreate()
{
    // Kept alive by the lambdas that copy these references, so the class needs no fields for them.
    const engine::Ref<TriggerZoneFinish> zone = GetComponent<TriggerZoneFinish>();
    const engine::Ref<engine::Collider> trigger = GetComponent<engine::Collider>();
    values.Add(
        triggerState.wasVisited, [zone] { return zone->WasVisited(); },
        [zone](bool wasVisited) {
            // The setter is called only when the value differs, so a rewind within the same state
            // leaves the zone alone.
            if (wasVisited != zone->WasVisited())
            {
                zone->SetWasVisited(wasVisited);
            }
        });
    // The collider's switch goes back too, apart from the visit.
    values.Add(
        triggerState.triggerEnabled, [trigger] { return trigger->Enabled(); },
        [trigger](bool isEnabled) { trigger->SetEnabled(isEnabled); });
    RegisterAlways();
}
