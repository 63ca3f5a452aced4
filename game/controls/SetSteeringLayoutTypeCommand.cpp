/*
 * Ties a switch to one kind of controls: the first SteeringTypeSet gives its starting state,
 * SteeringTypeChanged keeps it in step, and turning it on hands typeValue to
 * SteeringButtonsControll.
 */
#include "game/controls/SetSteeringLayoutTypeCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/SteeringButtonsControll.h"

void SetSteeringLayoutTypeCommand::Describe(engine::TypeBuilder<SetSteeringLayoutTypeCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("typeValue", &SetSteeringLayoutTypeCommand::typeValue);
}

void SetSteeringLayoutTypeCommand::OnCreate()
{
    SetSteeringLayoutCommand::OnCreate();
    if (const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance())
    {
        steering->SteeringTypeSet.Add(this, &SetSteeringLayoutTypeCommand::HandleSteeringTypeSet);
    }
}

void SetSteeringLayoutTypeCommand::HandleSteeringTypeSet(int chosen)
{
    SteeringButtonsControll& steering = *SteeringButtonsControll::Instance();
    steering.SteeringTypeSet.Remove(this, &SetSteeringLayoutTypeCommand::HandleSteeringTypeSet);
    Begin(chosen == typeValue);
    // Added only after Begin, so Follow does not touch the switch before its starting state is
    // set.
    steering.SteeringTypeChanged.Add(this,
                                     &SetSteeringLayoutTypeCommand::HandleSteeringTypeChanged);
}

void SetSteeringLayoutTypeCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance();
    // Without the null check a press would fail in a scene that has no SteeringButtonsControll.
    if (state && steering != nullptr)
    {
        steering->SetSteeringType(typeValue);
    }
}
