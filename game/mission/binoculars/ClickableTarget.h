#pragma once

#include "game/mission/finishes/GameFinishMonitor.h"

/// What the player looks for through binoculars. A tap on it ends the level.
class ClickableTarget final : public VorurazIvoz::Levels::GameFinishMonitor
{
public:
    static void Describe(engine::TypeBuilder<ClickableTarget>& type);

    void OnGotTapped() { gotTapped = true; }

    bool CanEndGame() override { return gotTapped; }

    /// Goes on to the next step, if the level has one.
    void EndGame() override;
    void ResetObjectState() override;

    void OnFirstFrame() override;

private:
    void BeginLooking();

    bool gotTapped = false;
};

/// Puts its object where the level's binoculars are.
class MoveToBinoculars final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MoveToBinoculars>&) {}

    void OnFirstFrame() override;
};
