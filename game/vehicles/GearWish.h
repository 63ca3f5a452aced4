#pragma once

#include "game/controls/PlayerInput.h"

/// The gear that the player wants of a vehicle on wheels, by the buttons for gears. Its controller
/// asks for it until the vehicle has it, and then leaves the gears to an automatic gearbox.
class GearWish
{
public:
    bool canDrive = true; ///< false: the gearbox is put into neutral

    /// The gear that the player wants, or the marker below. The rewind sets it.
    int inputTargetGear = 0;

    /// Stands for "the gearbox chooses".
    static constexpr int targetAutomaticValue = 3;
    static constexpr int targetForwardValue = 2;
    static constexpr int targetReverseValue = 0;

protected:
    /// What to ask of the gearbox now.
    int TargetGear(int gear, bool changingGear, bool autoReverse)
    {
        if (inputTargetGear > targetForwardValue || autoReverse)
        {
            return gear;
        }
        if (gear >= targetForwardValue && inputTargetGear == targetForwardValue && !changingGear)
        {
            inputTargetGear = targetAutomaticValue; // it drives ahead: the gearbox takes over
            return gear;
        }
        return inputTargetGear;
    }

    void HandleAction(PlayerInput::InputActions action)
    {
        constexpr int neutral = 1;
        if (!canDrive)
        {
            inputTargetGear = neutral;
        }
        else if (action == PlayerInput::InputActions::GearUp)
        {
            inputTargetGear = targetForwardValue;
        }
        else if (action == PlayerInput::InputActions::GearDown)
        {
            inputTargetGear = targetReverseValue;
        }
    }
};
