#pragma once

#include "game/level/GameState.h"
#include "game/mission/finishes/GameFinishMonitor.h"

#include <string>

class Waypoint;

namespace VorurazIvoz::Levels
{

/// An emergency: after all waypoints the vehicle has to come to rest in a round zone.
class TriggerZoneFinish final : public GameFinishMonitor
{
public:
    static void Describe(engine::TypeBuilder<TriggerZoneFinish>& type);

    bool WasVisited() const override { return wasVisited; }

    /// Tells the player to stop, or no longer.
    void SetWasVisited(bool visited);

    bool CanEndGame() override;

    /// Goes on to the next step, if the level has one.
    void EndGame() override;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void HandleLevelLoaded();
    void HandleWaypointVisited(Waypoint& waypoint, bool result);
    void HandleGameRestart();
    void HandleGameFinished();
    void HandleGameStateChanged(Gameplay::GameState) { ShowMessageWhilePlayed(); }

    /// Tells the player to stop, but not beside what is said about a crash.
    void ShowMessageWhilePlayed();
    void StopMessage();

    static constexpr int noMessage = -1;

    std::string message = "STOP!\nEMERGENCY ALERT!"; ///< until the vehicle stands
    bool wasVisited = false;
    int vehicleLayer = -1;
    int warrningMessageID = noMessage;
};

} // namespace VorurazIvoz::Levels
