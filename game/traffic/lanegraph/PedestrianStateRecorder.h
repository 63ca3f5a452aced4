/*
 * Declares what a rewind remembers of a pedestrian and the recorder that keeps it. Records hold
 * values sampled over time, while Way holds those that change in steps and cannot be blended. The
 * recorder owns both in its state and fills in the steps that its base class leaves open.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PopulationStateRecorder.h"

namespace VorurazIvoz::Traffic_v2
{

/// A pedestrian at one moment.
struct PedestrianStateRecord : IFrameRecord
{
    engine::Vector3 position;
    engine::Quaternion rotation;
    // A part of the full speed from 0 to 1, not m/s.
    float velocity = 0.0f;
    float invisibleStartTime = 0.0f; ///< s
    int animatorState = 0;           ///< by its hash
    float animationTime = 0.0f;      ///< plays of its clip
};

struct PedestrianState final : PopulationState<PedestrianStateRecord>
{
    /// Where they are going.
    struct Way
    {
        bool crashed = false;
        int nextGroup = 0;
        engine::Ref<TrafficLineGroup> currentGroup;
        std::shared_ptr<TrafficPointData> currentPoint;
        // Null while waiting for green, so a rewind brings the waiting back too.
        std::shared_ptr<TrafficPointData> nextPoint;

        // The points are equal when they are the same object, not when their contents match.
        bool operator==(const Way&) const = default;
    };

    ValueChangeTracker<Way> way;
};

/// Makes a pedestrian rewindable.
class PedestrianStateRecorder final
    : public PopulationStateRecorder<PedestrianStateRecord, PedestrianBehaviour>
{
public:
    static void Describe(engine::TypeBuilder<PedestrianStateRecorder>& type);

    const IObjectState& ObjectState() const override { return state; }

    void StartRewind(float time) override;

    void OnCreate() override;

private:
    PedestrianState& State() override { return state; }
    void LeaveStreet() override;
    void SetPresent(bool isPresent) override;
    void SetRecordValue(float time, PedestrianStateRecord& record) override;
    void SetObjectState(const PedestrianStateRecord& record,
                        const PedestrianStateRecord* recordNext,
                        float interpolationProgress) override;

    // Lives in the recorder and not in the pedestrian, so the past remains while the pedestrian is
    // off the street.
    PedestrianState state;
};

} // namespace VorurazIvoz::Traffic_v2
