/*
 * Declares what is kept of a traffic car for a rewind: its motion from moment to moment, and three
 * tracked values that change in steps. The recorder owns this state and hands it to its base class
 * through State, and to others read-only through ObjectState. The base works through the private
 * overrides, which translate between the records and the car.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "game/traffic/lanegraph/PopulationStateRecorder.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"

#include <array>
#include <memory>

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarVisualUpdate;
struct SpawnPoint;
struct TrafficRoute;

/// A traffic car at one moment.
struct NewTrafficCarStateRecord : IFrameRecord
{
    engine::Vector3 position;
    engine::Quaternion rotation;
    engine::Vector3 velocity;
    engine::Vector3 angularVelocity;
    // Local rotations, in the order of the car's wheelTransforms.
    std::array<engine::Quaternion, 4> wheels;
};

struct NewTrafficCarState final : PopulationState<NewTrafficCarStateRecord>
{
    /// How it gets on from the end of its route.
    struct Way
    {
        engine::Ref<TrafficLineGroup> group;
        int groupOnPath = 0;
        int nextCrossroadDirection = 0;
        engine::Ref<TrafficCrossing> crossing;
        std::shared_ptr<SpawnPoint> startPoint;
        std::shared_ptr<TrafficRoute> startRoute;

        // Equal only if all six fields are. The shared pointers compare by address, so a copy of a
        // spawn point with the same contents counts as a different one.
        bool operator==(const Way&) const = default;
    };

    ValueChangeTracker<TrafficCarStatus> status;
    // The vector is compared and copied by its pointers; the points themselves are shared with the
    // car.
    ValueChangeTracker<std::vector<std::shared_ptr<TrafficPointData>>> route;
    ValueChangeTracker<Way> way;
};

/// Makes a traffic car rewindable.
class NewTrafficCarStateRecorder final
    : public PopulationStateRecorder<NewTrafficCarStateRecord, TrafficCarBehaviour>
{
public:
    static void Describe(engine::TypeBuilder<NewTrafficCarStateRecorder>& type);

    const IObjectState& ObjectState() const override { return state; }

    void OnCreate() override;

private:
    NewTrafficCarState& State() override { return state; }
    void LeaveStreet() override;
    void SetPresent(bool isPresent) override;
    void SetRecordValue(float time, NewTrafficCarStateRecord& record) override;
    void SetObjectState(const NewTrafficCarStateRecord& record,
                        const NewTrafficCarStateRecord* recordNext,
                        float interpolationProgress) override;

    void SetStatus(const TrafficCarStatus& status);
    NewTrafficCarState::Way CurrentWay() const;
    void SetWay(const NewTrafficCarState::Way& way);

    NewTrafficCarState state;
    // Found in OnCreate; recording and replaying both need it.
    engine::Ref<TrafficCarVisualUpdate> wheels;
};

} // namespace VorurazIvoz::Traffic_v2
