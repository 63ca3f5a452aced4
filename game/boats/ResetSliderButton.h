/*
 * A button that holds a link to an analog bar controller and overrides the press alone.
 */
#pragma once

#include "game/ui/buttons/Button.h"

class AnalogBarController;

/// Lets a lever rest.
class ResetSliderButton final : public Button
{
public:
    static void Describe(engine::TypeBuilder<ResetSliderButton>& type);

    void OnButtonDown() override;

private:
    engine::Ref<AnalogBarController> analogBarController;
};
