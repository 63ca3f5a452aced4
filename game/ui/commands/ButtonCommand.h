#pragma once

#include "engine/core/Component.h"

class Button;

/// Base of what buttons do: derived classes say what happens on a press.
class ButtonCommand : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ButtonCommand>& type);

    /// The button was let go. Within the length of its press animation it acts once only.
    virtual void HandleButtonUp(Button& pressed);

    virtual void HandlePressed(Button& /*pressed*/) {}

    void OnCreate() override;

    /// Its object's own, or the first one below, unless it is set. Without one nothing happens.
    engine::Ref<Button> button;

private:
    double actionTime = 0.0; ///< of the last press that counted, on the wall clock
};
