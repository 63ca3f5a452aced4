/*
 * Creates controls that code sets: AddTo attaches one to an object, names it and makes it known to
 * PlayerInput.
 */
#include "game/boats/AnalogInputHelper.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/PlayerInput.h"

void AnalogInputHelper::Describe(engine::TypeBuilder<AnalogInputHelper>& type)
{
    type.Base<InputControll>();
}

engine::Ref<AnalogInputHelper> AnalogInputHelper::AddTo(engine::SceneObject& object,
                                                        std::string controlName)
{
    AnalogInputHelper& control = object.AddComponent<AnalogInputHelper>();
    // Named before it is registered, so that PlayerInput receives a control that already has its
    // name.
    control.name = std::move(controlName);
    PlayerInput::Instance().RegisterControll(control);
    return &control;
}
