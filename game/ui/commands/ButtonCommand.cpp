/*
 * Connects a button's release to HandlePressed and drops repeats that come too soon after a press
 * that counted.
 */
#include "game/ui/commands/ButtonCommand.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/tween/ScenodeAnimation.h"

void ButtonCommand::Describe(engine::TypeBuilder<ButtonCommand>& type)
{
    type.Field("button", &ButtonCommand::button);
}

void ButtonCommand::OnCreate()
{
    if (button == nullptr)
    {
        button = GetComponentInChildren<Button>();
    }
    if (button != nullptr)
    {
        button->ButtonUp.Add(this, &ButtonCommand::HandleButtonUp);
    }
}

void ButtonCommand::HandleButtonUp(Button& pressed)
{
    if (const auto animation = pressed.PressAnimation())
    {
        const double now = engine::Time::Real();
        // Dropped presses do not extend the wait: with 0.3 s, presses at 10.0 and 10.35 act, and
        // one at 10.2 does not. Without an animation each press acts.
        if (now - actionTime <= animation->animationTime)
        {
            return;
        }
        actionTime = now;
    }
    HandlePressed(pressed);
}
