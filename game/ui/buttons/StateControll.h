#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/ui/touch/TouchSurface.h"

#include <cstdint>

/// A control with numbered states: a slide along its axis, or a tap on one side of it, steps up or
/// down.
class StateControll : public TouchSurface
{
public:
    enum class Axis : std::int32_t
    {
        x = 0,
        y = 1,
        z = 2
    };

    static void Describe(engine::TypeBuilder<StateControll>& type);

    int State() const { return state; }
    int LastState() const { return lastState; }
    engine::Event<int, int> StateChange; ///< the new state, and the one before

    void IncreaseState();
    void DecreaseState();
    void ResetState();
    virtual void SetStateWithoutEvent(int newState);
    virtual void OnStateChange() { StateChange(state, lastState); }

    /// Steps as a touch that ends now asks for.
    void ChangeState(const ObserverTouch& touch);

    /// The control's middle on the screen, pixels.
    engine::Vector3 GetRelativePosition() const;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;

    void OnFirstFrame() override;

    int maxState = 1;
    int minState = 0;
    Axis axis = Axis::x;
    int defaultState = 0;
    bool allowRotateState = false;     ///< after the last state comes the first
    float minimumSlideDistance = 5.0f; ///< pixels; shorter is a tap

private:
    float Along(const engine::Vector3& vector) const;
    void StepTo(int newState);

    int state = 0;
    int lastState = 0;
    bool wasMoving = false;
    engine::Vector3 touchDownPosition;
};
void Describe(engine::TypeBuilder<StateControll::Axis>& type);
