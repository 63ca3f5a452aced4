/*
 * Shifts the gear stick of the current steering layout to match a chosen gear, and does nothing
 * where there is no layout or no stick in it.
 */
#include "game/vehicles/GearHistory.h"

#include "engine/scene/SceneObject.h"
#include "game/controls/GearStick.h"
#include "game/controls/SteeringOptionsManager.h"

void GearHistory::MoveGearStick(int target, int forward, int reverse)
{
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    const engine::Ref<engine::SceneObject> layout =
        controls != nullptr ? controls->CurrentSteeringSetupObject() : nullptr;
    const engine::Ref<GearStick> stick =
        layout != nullptr ? layout->GetComponentInChildren<GearStick>() : nullptr;
    if (stick == nullptr)
    {
        return;
    }
    // The stick moves only into or out of reverse; a target that is neither of the two leaves it
    // alone.
    if (target == reverse && stick->State() != reverse)
    {
        stick->Shift(false);
    }
    else if (target == forward && stick->State() == reverse)
    {
        stick->Shift(true);
    }
}
