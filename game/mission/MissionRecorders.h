/*
 * Declares one recorder for each kind of mission element, together with the state that it fills. A
 * state holds nothing but trackers, while the present values stay in the element. OnCreate links
 * the two through the base's tracked values, and ObjectState hands the state out for reading as a
 * plain IObjectState.
 */
#pragma once

#include "game/rewind/TrackedValuesRecorder.h"

// Let the elements of a mission go back with the rewind. Each stands on the object of its element.

class EmergencyCheckpoint;
// Used here only inside engine::Ref, so these declarations do without the elements' headers.
class Flood;
namespace VorurazIvoz::Weather
{
class RainSystem;
}
class PointOfInterest;
class Waypoint;

// Holds a waypoint's single tracked value, whether it was visited.
struct WaypointState final : IObjectState
{
    ValueChangeTracker<bool> isVisited;
};

struct CheckpointState final : IObjectState
{
    ValueChangeTracker<bool> isVisited;
    // Follows the enabled switch of the waypoint component, not that of its object.
    ValueChangeTracker<bool> scriptEnabledChanges;
};

namespace GameStateRecording
{

class WaypointStateRecorder final : public TrackedValuesRecorder
{
public:
    // Empty, because there is nothing to set up: the waypoint is looked up in OnCreate.
    static void Describe(engine::TypeBuilder<WaypointStateRecorder>&) {}

    // Refers to a member, so the result is valid only as long as the recorder.
    const IObjectState& ObjectState() const override { return waypointState; }

    void OnCreate() override;

private:
    WaypointState waypointState;
    // Unset until OnCreate has run.
    engine::Ref<Waypoint> waypoint;
};

/// Also remembers whether the bay was watching the vehicle.
class CheckpointStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<CheckpointStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return checkpointState; }

    void OnCreate() override;

private:
    CheckpointState checkpointState;
    // Held as a plain Waypoint, as visits and the enabled switch are all that is needed.
    engine::Ref<Waypoint> checkpoint;
};

} // namespace GameStateRecording

// Needs four values, since progress at such a checkpoint builds up: a rewind into the middle has
// to restore the percentage along with the flags.
struct EmergencyCheckpointState final : IObjectState
{
    ValueChangeTracker<bool> IsVisited;
    ValueChangeTracker<bool> isVehicleInisde;
    ValueChangeTracker<bool> isFinished;
    ValueChangeTracker<float> percentFinished;
};

class EmergencyCheckpointStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<EmergencyCheckpointStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return state; }

    void OnCreate() override;

private:
    EmergencyCheckpointState state;
    // Held by its full type, because the recorder reaches fields that a plain Waypoint doesn't
    // offer.
    engine::Ref<EmergencyCheckpoint> emergencyCheckpoint;
};

struct PointOfInterestState final : IObjectState
{
    ValueChangeTracker<bool> wasPointVisited;
};

// Tracks a point's visit by itself, without the route that waypoints report to.
class PointOfInterestRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<PointOfInterestRecorder>&) {}

    const IObjectState& ObjectState() const override { return pointState; }

    void OnCreate() override;

private:
    PointOfInterestState pointState;
    engine::Ref<PointOfInterest> point;
};

/// The doors of the bus go back with the stop that they were opened at.
class BusStopStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<BusStopStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return stopState; }

    void OnCreate() override;

private:
    // Private, since others see it only as an IObjectState.
    struct BusStopState final : IObjectState
    {
        ValueChangeTracker<bool> isVisited;
        // Belongs to the door command, not to the stop, so no reference to its owner is kept here.
        ValueChangeTracker<bool> doorsOpened;
    };

    BusStopState stopState;
    engine::Ref<Waypoint> stop;
};

/// Remembers when each storm came. All else about the weather follows from the level's clock.
class RainStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<RainStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return rainState; }

    void OnCreate() override;

private:
    struct RainState final : IObjectState
    {
        // A single number is enough: putting it back moves the storm's start along with it.
        ValueChangeTracker<float> calmStart;
    };

    RainState rainState;
    engine::Ref<VorurazIvoz::Weather::RainSystem> rain;
};

/// The water goes back as well.
class FloodStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<FloodStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return floodState; }

    void OnCreate() override;

private:
    // The two values are tracked separately but written back to the same flood.
    struct FloodState final : IObjectState
    {
        ValueChangeTracker<float> reached;
        ValueChangeTracker<float> level;
    };

    FloodState floodState;
    engine::Ref<Flood> flood;
};

struct TriggerZoneFinishState final : IObjectState
{
    ValueChangeTracker<bool> wasVisited;
    // Follows the collider's switch, which is separate from the zone's own visited flag.
    ValueChangeTracker<bool> triggerEnabled;
};

// Keeps no reference to the zone or its collider; the functions added in OnCreate hold them.
class TriggerZoneFinishStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<TriggerZoneFinishStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return triggerState; }

    void OnCreate() override;

private:
    TriggerZoneFinishState triggerState;
};
