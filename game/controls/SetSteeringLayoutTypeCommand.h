/*
 * Declares the switch for one kind of controls, which compares each announced type with its own.
 */
#pragma once

#include "game/controls/SetSteeringLayoutCommand.h"
#include "game/controls/SteeringOptionsManager.h"

/// Chooses a kind of driving controls.
class SetSteeringLayoutTypeCommand final : public SetSteeringLayoutCommand
{
public:
    static void Describe(engine::TypeBuilder<SetSteeringLayoutTypeCommand>& type);

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;

private:
    void HandleSteeringTypeSet(int chosen);
    void HandleSteeringTypeChanged(int chosen) { Follow(chosen == typeValue); }

    // Passed on as an index into the steeringTypes of the vehicle's setup.
    int typeValue = 0; ///< 0 buttons, 1 tilt
};
