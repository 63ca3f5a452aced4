#include "game/controls/GearshiftButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/PlayerInput.h"

void GearshiftButtonCommand::Describe(engine::TypeBuilder<GearshiftButtonCommand>& type)
{
    type.Base<PrefSwitchButtonCommand>();
}

void GearshiftButtonCommand::SetValue(bool state)
{
    PlayerInput::Instance().SetManualReverse(state);
}
