#pragma once

#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

/// A touchable thing that tells a tap from a finger that moves on.
/// @tparam Collider the touchable thing
template <class Collider>
class PreciseTap : public Collider
{
public:
    /// Whether the finger has stayed close to where it came down.
    bool IsGestureTap(const ObserverTouch& touch)
    {
        MeasureDistance(touch);
        return !requirePreciseTap || sqrDistance < movementDistanceClose * movementDistanceClose;
    }

    /// Notes how far the finger has gone.
    void MeasureDistance(const ObserverTouch& touch)
    {
        sqrDistance =
            std::max(sqrDistance, (touch.worldPosition - touch.startWorldPosition).SquaredLength());
    }

    void OnTouchDown(ObserverTouch& touch) override
    {
        sqrDistance = 0.0f;
        isMoving = false;
        this->TouchDown(touch);
    }

    void OnBeginMove(ObserverTouch& touch) override
    {
        if (!IsGestureTap(touch))
        {
            this->BeginMove(touch);
        }
    }

    void OnMoving(ObserverTouch& touch) override
    {
        if (requirePreciseTap && IsGestureTap(touch))
        {
            return;
        }
        if (isMoving || !requirePreciseTap)
        {
            this->Moving(touch);
            return;
        }
        isMoving = true;
        this->BeginMove(touch);
        this->TouchCancel(touch); // a button lets go
    }

    void OnEndMove(ObserverTouch& touch) override
    {
        if (!IsGestureTap(touch))
        {
            this->EndMove(touch);
        }
    }

    void OnTouchUp(ObserverTouch& touch) override
    {
        if (IsGestureTap(touch))
        {
            this->TouchUp(touch);
        }
        else if (!isMoving)
        {
            this->TouchCancel(touch); // a flick so quick that it moved only once
        }
    }

    bool requirePreciseTap = true;
    float movementDistanceClose = 5.0f; ///< as far as a tap may stray, in the interface's world

private:
    bool isMoving = false;
    float sqrDistance = 0.0f; ///< the furthest that the finger has been, squared
};
