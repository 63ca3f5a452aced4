#pragma once

#include "engine/core/Event.h"
#include "game/level/LevelElement.h"

namespace VorurazIvoz::Levels
{

/// Base of what ends a level: asks every frame of play whether its condition holds, and ends the
/// level the first time.
class GameFinishMonitor : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<GameFinishMonitor>& type);

    /// Whether the condition holds now.
    virtual bool CanEndGame() = 0;
    virtual void EndGame();

    /// Whether the vehicle has been there, and may now be anywhere.
    virtual bool WasVisited() const { return false; }

    engine::Event<> FinishGame;

    void OnCreate() override;
    void OnFrame() override;

protected:
    /// Nothing ends before the route is driven.
    static bool AllWaypointsVisited();

private:
    void HandleLevelLoaded();

    bool finishTriggered = false; ///< has ended the level since that was loaded
};

} // namespace VorurazIvoz::Levels
