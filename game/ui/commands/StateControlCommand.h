#pragma once

#include "engine/core/Component.h"
#include "game/saving/PrefNamesInt.h"

class StateControll;

/// Base of what controls with several states do.
class StateControlCommand : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StateControlCommand>&) {}

    virtual void HandleControllStateChange(int /*state*/, int /*lastState*/) {}

    void OnCreate() override;

protected:
    engine::Ref<StateControll> controll; ///< on the same object
};

/// A setting with several states that is remembered. It is applied to each level anew.
class PrefStateControlCommand : public StateControlCommand
{
public:
    static void Describe(engine::TypeBuilder<PrefStateControlCommand>& type);

    virtual void SetValue(int /*state*/) {}

    void HandleControllStateChange(int state, int lastState) override;
    void OnCreate() override;

    PrefNamesInt pref = PrefNamesInt::Default;

private:
    void HandleLevelLoaded();
};
