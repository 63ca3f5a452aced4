/*
 * Signs SDK colliders on and off with the SDK's observer over their lifetime, and keeps a focus
 * flag in step with the focus events. Signing on happens once, at the first frame, so an observer
 * must exist by then for the collider to be listed.
 */
#include "sdk/ui/touch/ObserverColliderPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"

void ObserverColliderPMGUI::Describe(engine::TypeBuilder<ObserverColliderPMGUI>& type)
{
    // The base's Describe is not used here; its two switches are listed directly, and
    // `cancelOnExitCollider` goes by another name.
    type.Field("registerInAreaOnly", &ObserverColliderPMGUI::cancelOnExitCollider)
        .Field("isDraggable", &ObserverColliderPMGUI::isDraggable)
        .Field("isDragging", &ObserverColliderPMGUI::isDragging)
        .Field("isMultitouch", &ObserverColliderPMGUI::isMultitouch)
        .Field("colliderSize", &ObserverColliderPMGUI::colliderSize)
        .Field("colliderPos", &ObserverColliderPMGUI::colliderPos);
}

void ExtendedObserverColliderPMGUI::Describe(
    engine::TypeBuilder<ExtendedObserverColliderPMGUI>& type)
{
    type.Base<ObserverColliderPMGUI>()
        .Field("requirePreciseTap", &ExtendedObserverColliderPMGUI::requirePreciseTap)
        .Field("movementDistanceClose", &ExtendedObserverColliderPMGUI::movementDistanceClose);
}

void ObserverColliderPMGUI::OnFocusOn(ObserverTouch& touch)
{
    // Set before the event, so that listeners already see the new state.
    hasFocus = true;
    FocusOn(touch);
}

void ObserverColliderPMGUI::OnFocusOff(ObserverTouch& touch)
{
    hasFocus = false;
    FocusOff(touch);
}

void ObserverColliderPMGUI::OnFirstFrame()
{
    if (const engine::Ref<DragObserverPMGUI> touches = DragObserverPMGUI::Instance())
    {
        touches->AddClient(*this);
    }
}

void ObserverColliderPMGUI::OnDestroy()
{
    // The observer may be gone before its colliders. Removing one that was never added does
    // nothing.
    if (const engine::Ref<DragObserverPMGUI> touches = DragObserverPMGUI::Instance())
    {
        touches->RemoveClient(*this);
    }
}
