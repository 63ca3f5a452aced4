#pragma once

#include "game/rewind/TrackedValuesRecorder.h"

namespace VorurazIvoz::Traffic_v2
{
class TrafficGroupTrigger;
}

namespace GameStateRecording
{

struct TrafficGroupTriggerState final : IObjectState
{
    ValueChangeTracker<bool> wasVisited;
};

/// The trigger releases its cars again when the player goes back before it.
class TrafficGroupTriggerStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<TrafficGroupTriggerStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return trafficGroupTriggerState; }

    void OnCreate() override;

private:
    TrafficGroupTriggerState trafficGroupTriggerState;
    engine::Ref<VorurazIvoz::Traffic_v2::TrafficGroupTrigger> trafficGroupTrigger;
};

} // namespace GameStateRecording
