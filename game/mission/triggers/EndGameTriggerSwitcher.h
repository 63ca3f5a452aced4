#pragma once

#include "game/level/NestedLevelElement.h"
#include "game/vehicles/VehicleSettingsData.h"

/// Lets an end area hold for one kind of vehicle only, or for all others: a car may leave where a
/// boat must stay, and the other way round.
class EndGameTriggerSwitcher final : public NestedLevelElement
{
public:
    static void Describe(engine::TypeBuilder<EndGameTriggerSwitcher>& type);

    void OnFirstFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleLevelLoaded();

    SteeringSetupName steeringToTrigger = SteeringSetupName::Car;
    bool switchTo = true;               ///< false: for every other kind
    float changeTriggerTimeTo = 0.5f;   ///< how long the end area waits, s
    bool isNotTriggerOnSandbox = false; ///< in free roam it is a wall
};
