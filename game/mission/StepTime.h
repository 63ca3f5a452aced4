#pragma once

#include "game/level/LevelElement.h"

/// Gives a later step of a mission a time of its own: what the steps before have left or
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
    void HandleLevelLoaded();

    float share = 1.0f; ///< of the time limit, which counts from the mission's start
};
