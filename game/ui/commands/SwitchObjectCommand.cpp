/*
 * Shows one of two objects according to the state the switch announces, its first state included.
 */
#include "game/ui/commands/SwitchObjectCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void SwitchObjectCommand::Describe(engine::TypeBuilder<SwitchObjectCommand>& type)
{
    type.Base<SwitchButtonCommand>()
        .Field("stateOn", &SwitchObjectCommand::stateOn)
        .Field("stateOff", &SwitchObjectCommand::stateOff);
}

void SwitchObjectCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    // Both references have to be set, for each change touches both.
    stateOn->SetActive(state);
    stateOff->SetActive(!state);
}
