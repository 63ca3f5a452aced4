/*
 * Switches between two scene objects by the lever's state, on each StateChange and again whenever
 * the indicator is enabled.
 */
#include "game/controls/GearIndicator.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/GearStick.h"

void GearIndicator::Describe(engine::TypeBuilder<GearIndicator>& type)
{
    type.Field("gearStick", &GearIndicator::gearStick).Field("states", &GearIndicator::states);
}

void GearIndicator::OnCreate()
{
    gearStick->StateChange.Add(this, &GearIndicator::HandleStateChange);
}

void GearIndicator::OnEnable()
{
    // Brings the picture up to date at once, without waiting for the next shift.
    HandleStateChange(gearStick->State(), gearStick->LastState());
}

void GearIndicator::HandleStateChange(int state, int)
{
    // With fewer than two objects nothing is switched; further ones are left alone.
    if (states.size() >= 2)
    {
        states[0]->SetActive(state == 0);
        states[1]->SetActive(state != 0);
    }
}
