/*
 * Passes a button press on to the linked AnalogBarController, after the base class has handled the
 * press itself.
 */
#include "game/boats/ResetSliderButton.h"

#include "engine/core/TypeBuilder.h"
#include "game/boats/AnalogBarController.h"

void ResetSliderButton::Describe(engine::TypeBuilder<ResetSliderButton>& type)
{
    type.Base<Button>().Field("analogBarController", &ResetSliderButton::analogBarController);
}

void ResetSliderButton::OnButtonDown()
{
    Button::OnButtonDown();
    analogBarController->ResetSliderButton();
}
