/*
 * Registers a control with PlayerInput under its name and reads back the number asked for under
 * that name.
 */
#include "game/controls/InputControll.h"

#include "engine/core/TypeBuilder.h"
#include "game/controls/PlayerInput.h"

void InputControll::Describe(engine::TypeBuilder<InputControll>& type)
{
    type.Field("name", &InputControll::name);
}

void InputControll::OnCreate()
{
    // The name must be settled before registering, which goes by it.
    if (name.empty())
    {
        name = Name();
    }
    PlayerInput::Instance().RegisterControll(*this);
}

float InputControll::Asked() const
{
    return PlayerInput::Instance().Asked(name);
}

void InputControll::OnEnable()
{
    // Claims the name again, in case another control took it while this one was disabled.
    PlayerInput::Instance().RegisterControll(*this);
}
