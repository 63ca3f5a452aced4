/*
 * Registers a touchable thing with the current DragObserver on its first frame and again whenever
 * an instance is announced, and takes it out on destruction.
 */
#include "game/ui/touch/ObserverCollider.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/touch/DragObserver.h"

void ObserverCollider::Describe(engine::TypeBuilder<ObserverCollider>& type)
{
    type.Base<BaseObserverCollider>().Field("multiColliderTouch",
                                            &ObserverCollider::multiColliderTouch);
}

void ObserverCollider::OnFirstFrame()
{
    DragObserver::InstanceLoaded.Add(this, &ObserverCollider::HandleInstanceLoaded);
    // The instance may have been announced before this listened; while there is none, the call
    // does nothing.
    HandleInstanceLoaded();
}

void ObserverCollider::HandleInstanceLoaded()
{
    if (const engine::Ref<DragObserver> touches = DragObserver::Instance())
    {
        touches->AddClient(*this);
    }
}

void ObserverCollider::OnDestroy()
{
    if (const engine::Ref<DragObserver> touches = DragObserver::Instance())
    {
        touches->RemoveClient(*this);
    }
}
