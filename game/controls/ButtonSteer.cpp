/*
 * Turns presses of two on-screen buttons into a steering number. The event handlers only store a
 * target; OnFrame hands it to the base control and then draws both buttons from the number that
 * PlayerInput reports, so the picture follows the vehicle's input and not the finger.
 */
#include "game/controls/ButtonSteer.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/buttons/Button.h"

void ButtonSteer::Buttons::Describe(engine::TypeBuilder<Buttons>& type)
{
    type.Field("buttonLeft", &Buttons::buttonLeft).Field("buttonRight", &Buttons::buttonRight);
}

void ButtonSteer::Describe(engine::TypeBuilder<ButtonSteer>& type)
{
    type.Base<InputControll>().Field("buttons", &ButtonSteer::buttons);
}

void ButtonSteer::OnCreate()
{
    InputControll::OnCreate();
    buttons.buttonLeft->ButtonDown.Add(this, &ButtonSteer::HandleLeftDown);
    buttons.buttonRight->ButtonDown.Add(this, &ButtonSteer::HandleRightDown);
    for (const engine::Ref<Button>& button : {buttons.buttonLeft, buttons.buttonRight})
    {
        button->ButtonUp.Add(this, &ButtonSteer::HandleRelease);
        button->ButtonCancel.Add(this, &ButtonSteer::HandleRelease);
    }
}

void ButtonSteer::OnFrame()
{
    // The base's name is needed: SetValue of this class hides it and would only write targetValue
    // onto itself.
    InputControll::SetValue(targetValue);
    const float asked = Asked();
    // At exactly 0 both buttons are drawn up.
    asked < 0.0f ? buttons.buttonLeft->AnimateDown() : buttons.buttonLeft->AnimateUp();
    asked > 0.0f ? buttons.buttonRight->AnimateDown() : buttons.buttonRight->AnimateUp();
}
