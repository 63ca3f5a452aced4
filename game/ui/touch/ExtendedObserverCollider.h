#pragma once

#include "game/ui/touch/ObserverCollider.h"

/// A touchable thing that tells a tap from a finger that moves on.
class ExtendedObserverCollider final : public ObserverCollider
{
public:
    static void Describe(engine::TypeBuilder<ExtendedObserverCollider>& type);

    /// Whether the finger has stayed close to where it came down.
    bool IsGestureTap(const ObserverTouch& touch);

    void OnBeginMove(ObserverTouch& touch) override;
    void OnMoving(ObserverTouch& touch) override;
    void OnEndMove(ObserverTouch& touch) override;
    void OnTouchDown(ObserverTouch& touch) override;
    void OnTouchUp(ObserverTouch& touch) override;

    bool requirePreciseTap = true;
    float movementDistanceClose = 5.0f; ///< as far as a tap may stray, in the interface's world

private:
    bool isMoving = false;
    float sqrDistance = 0.0f; ///< the furthest that the finger has been, squared
};
