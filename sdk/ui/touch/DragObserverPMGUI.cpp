/*
 * Finds or makes the observer for the SDK's screens and narrows its search to the SDK's own
 * colliders. The instance found is remembered, and a new search is made when that reference is
 * null.
 */
#include "sdk/ui/touch/DragObserverPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"

void DragObserverPMGUI::Describe(engine::TypeBuilder<DragObserverPMGUI>& type)
{
    type.Base<BaseDragObserver>().Field("blockTouches", &DragObserverPMGUI::blockTouches);
}

engine::Ref<DragObserverPMGUI> DragObserverPMGUI::Instance()
{
    // The search needs a world; without one the result is null, so callers must test it.
    if (instance == nullptr && engine::World::Exists())
    {
        instance = engine::Find<DragObserverPMGUI>();
    }
    return instance;
}

DragObserverPMGUI& DragObserverPMGUI::Ensure(engine::Ref<engine::Transform> parent,
                                             engine::Camera& camera)
{
    if (const engine::Ref<DragObserverPMGUI> present = Instance())
    {
        // The present one keeps its own camera and layers; the arguments matter for a new one
        // alone.
        return *present;
    }
    engine::SceneObject& object = engine::SceneObject::Create("DragObserverPMGUI", parent.Get());
    DragObserverPMGUI& made = object.AddComponent<DragObserverPMGUI>();
    made.Cam = &camera;
    // The mask has one bit per layer: layer 5, for example, would give 32.
    made.LayerMask = {1u << PMCameraControler::overlayLayer};
    return made;
}

engine::Ref<BaseObserverCollider> DragObserverPMGUI::TouchableOn(
    const engine::Collider& collider) const
{
    // Colliders with another kind of touchable give null, and DefaultHitTest goes on to the next
    // hit.
    return collider.GetComponent<ObserverColliderPMGUI>();
}
