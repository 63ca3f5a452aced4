#include "game/mission/MissionRecorders.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/VehicleCommands.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/level/PointsManager.h"
#include "game/level/TriggerZoneFinish.h"
#include "game/level/pickups/Pickup.h"
#include "game/mission/EmergencyCheckpoint.h"
#include "game/mission/Flood.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/weather/RainSystem.h"
#include "game/vehicles/RoadVehicle.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Levels::TriggerZoneFinish;
using VorurazIvoz::Pickups::Pickup;
using VorurazIvoz::Scoring::ComfortPoints;
using VorurazIvoz::Weather::RainSystem;

namespace
{

/// Follows whether a waypoint was visited; the route hears of what a rewind changes.
void TrackVisit(TrackedValues& values, ValueChangeTracker<bool>& visits,
                const engine::Ref<Waypoint>& waypoint)
{
    values.Add(
        visits, [waypoint] { return waypoint->IsVisited(); },
        [waypoint](bool isVisited) {
            const engine::Ref<WaypointManager> route = WaypointManager::Instance();
            if (isVisited != waypoint->IsVisited())
            {
                waypoint->SetVisited(isVisited);
                if (route != nullptr)
                {
                    route->WaypointStateChanged();
                }
            }
        });
}

/// Follows a value that is a public field of its object.
template <class Owner, class T>
void TrackField(TrackedValues& values, ValueChangeTracker<T>& changes,
                const engine::Ref<Owner>& object, T Owner::*field)
{
    values.Add(
        changes, [object, field] { return (*object).*field; },
        [object, field](const T& value) { (*object).*field = value; });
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
    values.Add(
        checkpointState.scriptEnabledChanges, [this] { return checkpoint->Enabled(); },
        [this](bool isEnabled) { checkpoint->SetEnabled(isEnabled); });
    RegisterAlways();
}

} // namespace GameStateRecording

void EmergencyCheckpointStateRecorder::OnCreate()
{
    emergencyCheckpoint = GetComponent<EmergencyCheckpoint>();
    TrackField(values, state.isVehicleInisde, emergencyCheckpoint,
               &EmergencyCheckpoint::isVehicleInside);
    TrackField(values, state.isFinished, emergencyCheckpoint, &EmergencyCheckpoint::isFinished);
    values.Add(
        state.percentFinished, [this] { return emergencyCheckpoint->PercentFinished(); },
        [this](float percent) { emergencyCheckpoint->SetPercentFinished(percent); });
    TrackVisit(values, state.IsVisited, emergencyCheckpoint);
    RegisterAlways();
}

void PointOfInterestRecorder::OnCreate()
{
    point = GetComponent<PointOfInterest>();
    values.Add(
        pointState.wasPointVisited, [this] { return point->IsVisited(); },
        [this](bool isVisited) { point->SetIsVisited(isVisited); });
    RegisterAlways();
}

void TriggerZoneFinishStateRecorder::OnCreate()
{
    const engine::Ref<TriggerZoneFinish> zone = GetComponent<TriggerZoneFinish>();
    const engine::Ref<engine::Collider> trigger = GetComponent<engine::Collider>();
    values.Add(
        triggerState.wasVisited, [zone] { return zone->WasVisited(); },
        [zone](bool wasVisited) {
            if (wasVisited != zone->WasVisited())
            {
                zone->SetWasVisited(wasVisited);
            }
        });
    values.Add(
        triggerState.triggerEnabled, [trigger] { return trigger->Enabled(); },
        [trigger](bool isEnabled) { trigger->SetEnabled(isEnabled); });
    RegisterAlways();
}

void DriftStateRecorder::OnCreate()
{
    points = GetComponent<PointsManager>();
    TrackField(values, driftState.totalPoints, points, &PointsManager::totalPoints);
    TrackField(values, driftState.currentPoints, points, &PointsManager::currentPoints);
    TrackField(values, driftState.currentPointsMultiplier, points,
               &PointsManager::currentPointsMultiplier);
    values.Add(
        driftState.drift, [this] { return points->IsDrifting(); },
        [this](bool isRunning) { points->SetDrift(isRunning); });
    RegisterIfAllowed();
}

void BusStopStateRecorder::OnCreate()
{
    stop = GetComponent<Waypoint>();
    TrackVisit(values, stopState.isVisited, stop);
    values.Add(
        stopState.doorsOpened,
        [] {
            const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
            return doors != nullptr && doors->DoorsOpened;
        },
        [](bool areOpen) {
            const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
            if (doors != nullptr && doors->DoorsOpened != areOpen)
            {
                doors->DoorsOpened = areOpen;
                doors->Object().SetActive(areOpen);
            }
        });
    RegisterIfAllowed();
}

void ComfortStateRecorder::OnCreate()
{
    comfort = GetComponent<ComfortPoints>();
    TrackField(values, comfortState.currentPoints, comfort, &ComfortPoints::currentPoints);
    TrackField(values, comfortState.nextBusStopTime, comfort, &ComfortPoints::NextBusStopTime);
    TrackField(values, comfortState.seatbeltBonusGranted, comfort,
               &ComfortPoints::SeatbeltBonusGranted);
    TrackField(values, comfortState.headLightsBonusGranted, comfort,
               &ComfortPoints::HeadLightsBonusGranted);
    TrackField(values, comfortState.wipersBonusGranted, comfort,
               &ComfortPoints::WipersBonusGranted);

    // Who has not fastened the belt yet can earn its bonus again.
    const auto vehicle = [] {
        return dynamic_cast<RoadVehicle*>(GameManager::Instance()->Vehicle().Get());
    };
    values.Add(
        comfortState.seatbelts, [vehicle] { return vehicle() != nullptr && vehicle()->Seatbelts; },
        [vehicle](bool areFastened) {
            if (vehicle() != nullptr)
            {
                vehicle()->Seatbelts = areFastened;
            }
        });
    RegisterIfAllowed();
}

void ComfortStateRecorder::StopRewind(float time)
{
    // A bus stop that is the next one again has given itself its full time.
    values.Show(time);
    TrackedValuesRecorder::StopRewind(time);
}

void PickupStateRecorder::OnCreate()
{
    pickup = GetComponent<Pickup>();
    values.Add(
        pickupState.isTaken, [this] { return pickup->IsTaken(); },
        [this](bool isTaken) { pickup->SetTaken(isTaken); });
    RegisterIfAllowed();
}

void RainStateRecorder::OnCreate()
{
    rain = GetComponent<RainSystem>();
    TrackField(values, rainState.calmStart, rain, &RainSystem::calmStart);
    RegisterAlways();
}

void FloodStateRecorder::OnCreate()
{
    flood = GetComponent<Flood>();
    values.Add(
        floodState.reached, [this] { return flood->reached; },
        [this](float reached) { flood->reached = reached; });
    values.Add(
        floodState.level, [this] { return flood->level; },
        [this](float level) { flood->level = level; });
    RegisterIfAllowed();
}
