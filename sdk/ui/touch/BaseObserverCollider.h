#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

class ObserverTouch;

/// Makes the collider on its object touchable. One touch gives: down; begin of a move, moves and
/// their end when the finger moved; and last either up or cancel.
class BaseObserverCollider : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BaseObserverCollider>& type);

    engine::Event<ObserverTouch&> TouchUp;
    engine::Event<ObserverTouch&> TouchDown;
    engine::Event<ObserverTouch&> TouchCancel;
    engine::Event<ObserverTouch&> BeginMove;
    engine::Event<ObserverTouch&> Moving;
    engine::Event<ObserverTouch&> EndMove;

    virtual void OnBeginMove(ObserverTouch& touch) { BeginMove(touch); }
    virtual void OnMoving(ObserverTouch& touch) { Moving(touch); }
    virtual void OnEndMove(ObserverTouch& touch) { EndMove(touch); }
    virtual void OnTouchDown(ObserverTouch& touch) { TouchDown(touch); }
    virtual void OnTouchUp(ObserverTouch& touch) { TouchUp(touch); }
    virtual void OnTouchCancel(ObserverTouch& touch) { TouchCancel(touch); }

    /// Whether it can be touched now.
    bool HitTest() const { return IsActiveAndEnabled(); }

    bool cancelOnExitCollider = true; ///< a finger that leaves it lets go of it
    bool isMultitouch = false;        ///< takes several fingers
};
