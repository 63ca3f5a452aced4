#include "game/ui/touch/ExtendedObserverCollider.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/touch/ObserverTouch.h"

#include <algorithm>

void ExtendedObserverCollider::Describe(engine::TypeBuilder<ExtendedObserverCollider>& type)
{
    type.Base<ObserverCollider>()
        .Field("requirePreciseTap", &ExtendedObserverCollider::requirePreciseTap)
        .Field("movementDistanceClose", &ExtendedObserverCollider::movementDistanceClose);
}

bool ExtendedObserverCollider::IsGestureTap(const ObserverTouch& touch)
{
    if (!requirePreciseTap)
    {
        return true;
    }
    sqrDistance =
        std::max(sqrDistance, (touch.worldPosition - touch.startWorldPosition).SquaredLength());
    return sqrDistance < movementDistanceClose * movementDistanceClose;
}

void ExtendedObserverCollider::OnTouchDown(ObserverTouch& touch)
{
    sqrDistance = 0.0f;
    isMoving = false;
    TouchDown(touch);
}

void ExtendedObserverCollider::OnBeginMove(ObserverTouch& touch)
{
    if (!IsGestureTap(touch))
    {
        BeginMove(touch);
    }
}

void ExtendedObserverCollider::OnMoving(ObserverTouch& touch)
{
    if (!requirePreciseTap)
    {
        Moving(touch);
        return;
    }
    if (IsGestureTap(touch))
    {
        return;
    }
    if (isMoving)
    {
        Moving(touch);
        return;
    }
    isMoving = true;
    BeginMove(touch);
    TouchCancel(touch); // a button lets go
}

void ExtendedObserverCollider::OnEndMove(ObserverTouch& touch)
{
    if (!IsGestureTap(touch))
    {
        EndMove(touch);
    }
}

void ExtendedObserverCollider::OnTouchUp(ObserverTouch& touch)
{
    if (IsGestureTap(touch) || !isMoving)
    {
        TouchUp(touch);
    }
}
