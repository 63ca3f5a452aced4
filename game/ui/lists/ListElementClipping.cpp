/*
 * Clips the renderers of a slide list's elements to the list's window. Elements may arrive before
 * or after the camera is there, and only then does Init make the clipping. Until that moment their
 * renderers wait in planeBuffer, and a null clipping marks this phase; Init hands them over, and
 * later ones go straight in.
 */
#include "game/ui/lists/ListElementClipping.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/SpriteClipping.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/placement/PlacementManager.h"
#include "sdk/ui/lists/ListElement.h"

void Describe(engine::TypeBuilder<ListElementClipping::ClipArea>& type)
{
    type.Value("ListVisibleArea", ListElementClipping::ClipArea::ListVisibleArea)
        .Value("ListCollider", ListElementClipping::ClipArea::ListCollider);
}

void ListElementClipping::Describe(engine::TypeBuilder<ListElementClipping>& type)
{
    type.Field("list", &ListElementClipping::list)
        .Field("hideArea", &ListElementClipping::hideArea);
}

void ListElementClipping::OnCreate()
{
    if (list == nullptr)
    {
        list = GetComponent<SlideList>();
    }
    // Done here and not in Init, so that elements added during the wait for the camera are caught.
    list->ElementAdded.Add(this, &ListElementClipping::HandleElementAdded);
    PlacementManager::Instance().WhenCameraIsThere(this, &ListElementClipping::Init);
}

void ListElementClipping::Init()
{
    // Has to be set before the visible area is applied below, because that handler uses it
    // unchecked.
    clipping = &Object().AddComponent<engine::SpriteClipping>();
    if (hideArea == ClipArea::ListCollider)
    {
        // Read once; later changes to the box do not reach the clipping.
        const engine::Ref<engine::BoxCollider> box = list->GetComponent<engine::BoxCollider>();
        clipping->offset = {-box->Centre().x, box->Centre().y};
        clipping->width = box->Size().x;
        clipping->height = box->Size().y;
    }
    else
    {
        list->ListVisibleAreaChanged.Add(this, &ListElementClipping::HandleVisibleAreaChanged);
        // The event tells only of changes from now on, so the present area is applied by hand.
        HandleVisibleAreaChanged(list->VisibleArea());
    }
    for (const engine::Ref<engine::FlatRenderer>& plane : planeBuffer)
    {
        clipping->AddPlane(*plane);
    }
    planeBuffer.clear();
}

void ListElementClipping::HandleVisibleAreaChanged(const engine::Vector2& area)
{
    clipping->width = area.x;
    clipping->height = area.y;
}

void ListElementClipping::HandleElementAdded(ListElement& element)
{
    // Looks at the element as it is when added; renderers it gains later are not picked up.
    for (const auto& plane : element.GetComponentsInChildren<engine::FlatRenderer>(true))
    {
        if (clipping != nullptr)
        {
            clipping->AddPlane(*plane);
        }
        else
        {
            planeBuffer.push_back(plane);
        }
    }
}
