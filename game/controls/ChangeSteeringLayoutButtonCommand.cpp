/*
 * On a press, steps the referenced EnablingStateControll up or down by one call, depending on the
 * direction set for this button. Two buttons with opposite directions can thus page through the
 * same control.
 */
#include "game/controls/ChangeSteeringLayoutButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/buttons/EnablingStateControll.h"

void Describe(engine::TypeBuilder<ChangeSteeringLayoutButtonCommand::ChangeDirection>& type)
{
    using ChangeDirection = ChangeSteeringLayoutButtonCommand::ChangeDirection;
    type.Value("Increase", ChangeDirection::Increase).Value("Decrease", ChangeDirection::Decrease);
}

void ChangeSteeringLayoutButtonCommand::Describe(
    engine::TypeBuilder<ChangeSteeringLayoutButtonCommand>& type)
{
    type.Base<ButtonCommand>()
        .Field("steeringControll", &ChangeSteeringLayoutButtonCommand::steeringControll)
        .Field("direction", &ChangeSteeringLayoutButtonCommand::direction);
}

void ChangeSteeringLayoutButtonCommand::HandlePressed(Button&)
{
    // A value other than Increase steps down. The control must be set, as neither branch checks
    // it.
    if (direction == ChangeDirection::Increase)
    {
        steeringControll->IncreaseState();
    }
    else
    {
        steeringControll->DecreaseState();
    }
}
