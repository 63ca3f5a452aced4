#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Something that must hold before the button on its object does anything.
class ButtonCondition : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ButtonCondition>& type);

    virtual bool IsFullfiled() = 0;

    int conditionPriority = 0; ///< lower ones are asked first
};

/// A condition that can do something to become true, and reports what came of it.
class ButtonConditionAsync : public ButtonCondition
{
public:
    static void Describe(engine::TypeBuilder<ButtonConditionAsync>& type);

    virtual void TryFulfilling() = 0;

    engine::Event<ButtonConditionAsync&> ConditionFullfilledEvent;
    engine::Event<ButtonConditionAsync&> ConditionFailedEvent;

protected:
    void OnConditionFullfilled() { ConditionFullfilledEvent(*this); }
    void OnConditionFailedEvent() { ConditionFailedEvent(*this); }
};
