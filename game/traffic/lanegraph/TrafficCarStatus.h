#pragma once

#include "engine/core/Vector.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <memory>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;

/// All that changes in steps while a traffic car is on the road. A rewind gives it back as a whole:
/// what a car has to remember from one frame to the next belongs here, unless it is measured anew.
/// Times are on the level's clock, s.
struct TrafficCarStatus
{
    bool operator==(const TrafficCarStatus&) const = default;

    bool TriggeredStart = false; ///< it waits for its route's trigger
    bool Triggered = false;
    bool Crashed = false;
    float lastCrashedTime = 0.0f;
    float lastHornTime = 0.0f;

    bool Braking = false;         ///< it has to stop where its way ends for now
    engine::Vector3 roadEndPos;   ///< which is here
    float timeToNoticeEnd = 1.0f; ///< until it tells that its way ends for good, s

    // At crossings, which read and write this.

    /// The turn that it will make at the next one.
    Direction dir = Direction::None;
    bool WaitingOnCrossroad = false;             ///< it stands in a queue
    bool OnCrossroad = false;                    ///< it may cross, or does so
    engine::Ref<TrafficCarBehaviour> WaitingFor; ///< who has priority over it

    /// Its choices of lanes since it is on the road, and how many of them are behind it. After a
    /// rewind it makes the same ones again.
    std::shared_ptr<std::vector<int>> decisionsOnCrossRoad;
    int LastDecisionIndex = 0;

    // The stop sign of its lane.
    bool CheckForSign = true; ///< not obeyed yet
    bool Sign = false;        ///< it is stopping there
    float SignTime = 0.0f;    ///< that it has stood there, s
};

} // namespace VorurazIvoz::Traffic_v2
