#pragma once

#include "game/level/LevelElement.h"

/// Gives a step of a mission its share of the whole time: what the steps before have left or
/// used doesn't count, so that the clock presses in each.
class StepTime final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<StepTime>&) {}

    void OnCreate() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleVehicleLoaded();

    float share = 1.0f; ///< of the whole mission's time limit
};
