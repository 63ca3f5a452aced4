/*
 * Connects a touchable collider's events to the virtual handlers, so a derived class reacts by
 * overriding them.
 */
#include "game/ui/touch/TouchSurface.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/touch/ObserverCollider.h"

void TouchSurface::Describe(engine::TypeBuilder<TouchSurface>& type)
{
    type.Field("observerCollider", &TouchSurface::observerCollider);
}

void TouchSurface::OnCreate()
{
    // Settled at creation, so that it is known when the first frame subscribes.
    if (observerCollider == nullptr)
    {
        observerCollider = GetComponentInChildren<ObserverCollider>();
    }
}

void TouchSurface::OnFirstFrame()
{
    // Without a collider the surface stays deaf to touches and no handler is connected.
    if (observerCollider == nullptr)
    {
        return;
    }
    observerCollider->TouchUp.Add(this, &TouchSurface::HandleColliderTouchUp);
    observerCollider->TouchDown.Add(this, &TouchSurface::HandleColliderTouchDown);
    observerCollider->TouchCancel.Add(this, &TouchSurface::HandleColliderTouchCancel);
    observerCollider->BeginMove.Add(this, &TouchSurface::HandleColliderBeginMove);
    observerCollider->Moving.Add(this, &TouchSurface::HandleColliderMoving);
    observerCollider->EndMove.Add(this, &TouchSurface::HandleColliderEndMove);
}
