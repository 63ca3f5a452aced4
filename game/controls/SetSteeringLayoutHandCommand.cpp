/*
 * Ties a switch to one hand: it waits for SteeringHandSet to begin, follows SteeringHandChanged
 * from then on, and passes handValue to SteeringButtonsControll when it is turned on.
 */
#include "game/controls/SetSteeringLayoutHandCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/SteeringButtonsControll.h"

void SetSteeringLayoutHandCommand::Describe(engine::TypeBuilder<SetSteeringLayoutHandCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("handValue", &SetSteeringLayoutHandCommand::handValue);
}

void SetSteeringLayoutHandCommand::OnCreate()
{
    SetSteeringLayoutCommand::OnCreate();
    if (const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance())
    {
        steering->SteeringHandSet.Add(this, &SetSteeringLayoutHandCommand::HandleSteeringHandSet);
    }
}

void SetSteeringLayoutHandCommand::HandleSteeringHandSet(SteeringHand chosen)
{
    SteeringButtonsControll& steering = *SteeringButtonsControll::Instance();
    // Leaves after the first call, so Begin runs once; later setups reach the switch through
    // SteeringHandChanged.
    steering.SteeringHandSet.Remove(this, &SetSteeringLayoutHandCommand::HandleSteeringHandSet);
    Begin(chosen == handValue);
    steering.SteeringHandChanged.Add(this,
                                     &SetSteeringLayoutHandCommand::HandleSteeringHandChanged);
}

void SetSteeringLayoutHandCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance();
    // A switch going off reports nothing, because handValue is then not what was chosen.
    if (state && steering != nullptr)
    {
        steering->SetSteeringHand(handValue);
    }
}
