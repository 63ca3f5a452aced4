#pragma once

#include "game/rewind/TrackedValuesRecorder.h"
#include "game/traffic/pointchain/TrafficLightCrossroad.h"

namespace VorurazIvoz::Traffic
{

/// Lets a crossroad, with lights or without, know again who is there at the moment that a rewind
/// shows, and who has green.
class TrafficCrossroadStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<TrafficCrossroadStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return state; }

    void OnCreate() override;

private:
    using Cars = std::vector<engine::Ref<TrafficCarBehaviour>>;
    using CarsAtLights = std::vector<TrafficLightCrossroad::TrafficLightCarInfo>;

    struct CrossroadState final : IObjectState
    {
        ValueChangeTracker<Cars> cars;
        ValueChangeTracker<CarsAtLights> carsAtLights;
        ValueChangeTracker<TrafficLightCrossroad::Phase> phase;
    };

    CrossroadState state;
};

} // namespace VorurazIvoz::Traffic
