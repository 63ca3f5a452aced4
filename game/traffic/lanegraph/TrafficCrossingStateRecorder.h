#pragma once

#include "game/rewind/TrackedValuesRecorder.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"

namespace VorurazIvoz::Traffic_v2
{

/// Lets a crossing know again who waits there, and who crosses, at the moment that a rewind shows.
class TrafficCrossingStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<TrafficCrossingStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return state; }

    void OnCreate() override;

private:
    struct CrossingState final : IObjectState
    {
        ValueChangeTracker<TrafficCrossing::Sides> cars;
    };

    CrossingState state;
    engine::Ref<TrafficCrossing> crossing;
};

} // namespace VorurazIvoz::Traffic_v2
