/*
 * Switches between choosing reverse with the lever and having the vehicle choose it. Loaded input
 * settings decide first whether the switch is shown at all; after that SetValue stores the choice,
 * updates the levers on screen and puts lever and vehicle back into the starting gear.
 */
#include "game/controls/GearshiftButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/GearStick.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void GearshiftButtonCommand::Describe(engine::TypeBuilder<GearshiftButtonCommand>& type)
{
    type.Base<PrefSwitchButtonCommand>();
}

void GearshiftButtonCommand::OnCreate()
{
    PrefSwitchButtonCommand::OnCreate();
    PlayerInput::Instance().InputSettingsLoaded.Add(
        this, &GearshiftButtonCommand::HandleInputSettingsLoaded);
}

void GearshiftButtonCommand::HandleInputSettingsLoaded()
{
    // Vehicles with a lever give back the opposite of what they are asked for.
    hasLever = !PlayerInput::Instance().ManualReverse();
    Object().SetActive(hasLever);
}

void GearshiftButtonCommand::SetValue(bool state)
{
    PlayerInput& player = PlayerInput::Instance();
    const bool isManual = !player.ManualReverse();
    // Ends early if nothing would change. As the setting reads back inverted, asking for true
    // makes ManualReverse() false and isManual true, so a second true stops here.
    if (!hasLever || state == isManual)
    {
        return;
    }
    player.SetManualReverse(state);
    // Comes before the search for a lever, since it settles which levers are on show.
    if (const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance())
    {
        controls->ShowGearSticks();
    }
    const engine::Ref<GearStick> lever = engine::Find<GearStick>();
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    // A vehicle that can't drive at the moment keeps its gear.
    if (lever != nullptr && vehicle != nullptr && vehicle->CanDrive())
    {
        lever->Reset(); // it may have driven back without the lever
    }
}
