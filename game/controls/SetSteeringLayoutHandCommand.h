/*
 * Declares the switch for one hand, with one handler for the stored hand and another for changes
 * after it.
 */
#pragma once

#include "game/controls/SetSteeringLayoutCommand.h"
#include "game/controls/SteeringOptionsManager.h"

/// Puts the driving controls on one side of the screen.
class SetSteeringLayoutHandCommand final : public SetSteeringLayoutCommand
{
public:
    static void Describe(engine::TypeBuilder<SetSteeringLayoutHandCommand>& type);

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;

private:
    void HandleSteeringHandSet(SteeringHand chosen);
    void HandleSteeringHandChanged(SteeringHand chosen) { Follow(chosen == handValue); }

    // The switch is on exactly when the chosen hand equals this value.
    SteeringHand handValue = SteeringHand::Right;
};
