/*
 * Declares a steering control whose button handlers and SetValue write the same targetValue, which
 * OnFrame passes on.
 */
#pragma once

#include "game/controls/InputControll.h"

class Button;

/// Steers with two buttons.
class ButtonSteer final : public InputControll
{
public:
    struct Buttons
    {
        engine::Ref<Button> buttonLeft;
        engine::Ref<Button> buttonRight;

        static void Describe(engine::TypeBuilder<Buttons>& type);
    };

    static void Describe(engine::TypeBuilder<ButtonSteer>& type);

    /// Steers as a held button would: -1, 0 or 1.
    void SetValue(float value) { targetValue = value; }

    void OnCreate() override;
    void OnFrame() override;

private:
    // The latest event decides: pressing right while left is held changes -1 to 1.
    void HandleLeftDown(Button&) { targetValue = -1.0f; }
    void HandleRightDown(Button&) { targetValue = 1.0f; }
    void HandleRelease(Button&) { targetValue = 0.0f; }

    // Both must be set, as they are used without a check.
    Buttons buttons;
    float targetValue = 0.0f;
};
