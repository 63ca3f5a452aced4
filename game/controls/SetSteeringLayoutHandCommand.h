#pragma once

#include "game/controls/SetSteeringLayoutCommand.h"
#include "game/controls/SteeringOptionsManager.h"

/// Puts the driving controls on one side of the screen.
class SetSteeringLayoutHandCommand final : public SetSteeringLayoutCommand
{
public:
    static void Describe(engine::TypeBuilder<SetSteeringLayoutHandCommand>& type);

    void OnCreate() override;

protected:
    void HandleButtonStateChange(bool state, SwitchButton& switchButton) override;

private:
    void HandleSteeringHandSet(SteeringHand chosen);
    void HandleSteeringHandChanged(SteeringHand chosen) { Follow(chosen == handValue); }

    SteeringHand handValue = SteeringHand::Right;
};
