#pragma once

#include "engine/carphysics/CarController.h"
#include "game/controls/PlayerInput.h"

/// Drives the player's car by what the player asks for.
class TouchScreenCarController final : public carphysics::CarController
{
public:
    static void Describe(engine::TypeBuilder<TouchScreenCarController>& type);

    void OnFirstFrame() override;

    bool canDrive = true; ///< false: the hand brake is on, and the gearbox in neutral

    /// The gear that the player wants, or the marker below. The rewind sets it.
    int inputTargetGear = 0;

    /// Stands for "the gearbox chooses".
    static constexpr int targetAutomaticValue = 3;
    static constexpr int targetForwardValue = 2;
    static constexpr int targetReverseValue = 0;

protected:
    carphysics::CarInput GetInput() override;

private:
    int TargetGear();
    void HandleAction(PlayerInput::InputActions action);
};
