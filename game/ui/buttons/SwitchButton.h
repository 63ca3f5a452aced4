#pragma once

#include "game/ui/buttons/Button.h"

/// A button that stays on or off, and looks pressed while it is on.
class SwitchButton : public Button
{
public:
    static void Describe(engine::TypeBuilder<SwitchButton>& type);

    bool State() const { return state; }
    void SetState(bool newState);
    void SetStateWithoutEvent(bool newState);

    engine::Event<SwitchButton&> Init; ///< it has told its first state
    engine::Event<bool, SwitchButton&> StateChange;
    engine::Event<SwitchButton&> StateTold; ///< all have heard of the change; it may be taken back

    virtual void SetButtonVisualState();
    virtual void OnInit() { Init(*this); }
    virtual void OnStateChange() { StateChange(state, *this); }

    void AnimateDown() override {}
    void AnimateUp() override {}
    void AnimateCancel() override {}
    void Release() override;

    void OnFirstFrame() override;
    void OnEnable() override;

    bool defaultState = false;

protected:
    void HandleAnimationFinished(ScenodeAnimation&) override {} // it stays pressed while it is on

private:
    bool state = false;
};
