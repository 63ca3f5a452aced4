/*
 * Finds the switch and subscribes a virtual handler to it, so derived classes only override that.
 */
#include "game/ui/commands/SwitchButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/buttons/SwitchButton.h"

void SwitchButtonCommand::Describe(engine::TypeBuilder<SwitchButtonCommand>& type)
{
    type.Field("button", &SwitchButtonCommand::button);
}

void SwitchButtonCommand::OnCreate()
{
    if (button == nullptr)
    {
        button = GetComponentInChildren<SwitchButton>();
    }
    if (button != nullptr)
    {
        // Subscribed at creation, in time for the state the switch announces on its first frame.
        button->StateChange.Add(this, &SwitchButtonCommand::HandleButtonStateChange);
    }
}
