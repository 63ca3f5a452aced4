#pragma once

#include "engine/core/Component.h"
#include "game/traffic/lanegraph/TrafficCarStatus.h"

namespace VorurazIvoz::Traffic_v2
{

/// The part of a traffic car that crossings read and write.
class TrafficClientBase : public engine::Component, public TrafficCarStatus
{
public:
    static void Describe(engine::TypeBuilder<TrafficClientBase>& type);

    void OnCreate() override;

    /// Kept between the car's middle and what it stops for; also how far it looks ahead at least,
    /// m.
    float frontStopOffset = 7.0f;

    engine::Vector3 CarPosition;

    TrafficCarStatus& Status() { return *this; }
};

} // namespace VorurazIvoz::Traffic_v2
