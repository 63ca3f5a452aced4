#pragma once

#include "engine/core/Component.h"
#include "game/level/RepeatedWarning.h"

class Airplane;
class FlightManager;
class Waypoint;
class WaypointManager;

/// Tells the pilot what has to be done now, on the way through the rings and down to the runway.
/// Whoever misses a ring flies on, with some seconds less; whoever misses the runway begins once
/// more at the last ring.
class Copilot final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Copilot>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void WatchRing(WaypointManager& route);
    bool IsPast(const Waypoint& next, const WaypointManager& route) const;
    void HelpToTakeOff();
    void HelpToLand(const WaypointManager& route);
    bool IsLost() const;

    float penalty = 5.0f;     ///< for each ring that is missed, s
    float farthest = 3000.0f; ///< from the next ring, m

    engine::Ref<FlightManager> flight;
    float timeOverRunway = 0.0f; ///< s, slow enough to land
    RepeatedWarning takeOff;
    RepeatedWarning speed;
    RepeatedWarning nose;
    RepeatedWarning brake;
};
