/*
 * Pairs each recorder with a state made of value trackers and with a reference to the component it
 * follows. The recorders fill in OnCreate what TrackedValuesRecorder works with, and hand out
 * their state read-only through ObjectState.
 */
#pragma once

#include "game/rewind/TrackedValuesRecorder.h"

// Let points and pickups go back with the rewind. Each stands on the object of what it
// records.

namespace VorurazIvoz::Pickups
{
class Pickup;
}
namespace VorurazIvoz::Scoring
{
class ComfortPoints;
}
class PointsManager;

// The points of a drift together with whether one is running, so that a rewind into the middle of
// a drift restores both.
struct DriftState final : IObjectState
{
    ValueChangeTracker<int> totalPoints;
    ValueChangeTracker<int> currentPoints;
    ValueChangeTracker<int> currentPointsMultiplier;
    ValueChangeTracker<bool> drift;
};

class DriftStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<DriftStateRecorder>&) {}

    // Refers to the member itself, so the result is valid only as long as the recorder lives.
    const IObjectState& ObjectState() const override { return driftState; }

    void OnCreate() override;

private:
    DriftState driftState;
    engine::Ref<PointsManager> points;
};

// The granted flags go back together with the points; otherwise a bonus whose points were rewound
// could not be earned again.
struct ComfortState final : IObjectState
{
    ValueChangeTracker<float> currentPoints;
    ValueChangeTracker<float> nextBusStopTime;
    ValueChangeTracker<bool> seatbeltBonusGranted;
    ValueChangeTracker<bool> headLightsBonusGranted;
    ValueChangeTracker<bool> wipersBonusGranted;
    // Unlike the other values here, this one is not read from ComfortPoints but from the level's
    // current vehicle.
    ValueChangeTracker<bool> seatbelts; ///< of the vehicle
};

class ComfortStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<ComfortStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return comfortState; }

    // The only recorder here that adds a step of its own to the end of a rewind; the others use
    // the base's.
    void StopRewind(float time) override;
    void OnCreate() override;

private:
    ComfortState comfortState;
    engine::Ref<VorurazIvoz::Scoring::ComfortPoints> comfort;
};

/// Puts a pickup back that was taken after the moment shown.
class PickupStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<PickupStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return pickupState; }

    void OnCreate() override;

private:
    // Private, since outside code sees it only as an IObjectState.
    struct PickupState final : IObjectState
    {
        ValueChangeTracker<bool> isTaken;
    };

    PickupState pickupState;
    engine::Ref<VorurazIvoz::Pickups::Pickup> pickup;
};
