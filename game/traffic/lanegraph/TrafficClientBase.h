#pragma once

#include "engine/core/Component.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

/// The part of a traffic car that crossings read and write.
class TrafficClientBase : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficClientBase>& type);

    void OnCreate() override;

    /// Kept between the car's middle and what it stops for; also how far it looks ahead at least,
    /// m.
    float frontStopOffset = 7.0f;

    engine::Vector3 CarPosition;
    bool Braking = false; ///< it has to stop where its way ends for now

    /// The turn that it will make at the next crossing.
    Direction dir = Direction::Left;
    bool WaitingOnCrossroad = false; ///< it stands in a queue
    bool OnCrossroad = false;        ///< it may cross, or does so
};

} // namespace VorurazIvoz::Traffic_v2
