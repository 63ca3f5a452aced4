#pragma once

#include "engine/core/Component.h"

class ObserverCollider;
class ObserverTouch;

/// Base of all that reacts to touches: derived classes override the ones they care about.
class TouchSurface : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TouchSurface>& type);

    virtual void HandleColliderTouchDown(ObserverTouch& /*touch*/) {}
    virtual void HandleColliderTouchUp(ObserverTouch& /*touch*/) {}
    virtual void HandleColliderBeginMove(ObserverTouch& /*touch*/) {}
    virtual void HandleColliderMoving(ObserverTouch& /*touch*/) {}
    virtual void HandleColliderEndMove(ObserverTouch& /*touch*/) {}
    virtual void HandleColliderTouchCancel(ObserverTouch& /*touch*/) {}

    void OnCreate() override;
    void OnFirstFrame() override;

    /// Its object's own, or the first one below, unless it is set.
    engine::Ref<ObserverCollider> observerCollider;
};
