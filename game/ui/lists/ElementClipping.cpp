/*
 * Clips the flat renderers of its object and its children to a rectangle. Creation only leaves a
 * callback with the placement manager; once the camera is there, Init adds the clipping, takes its
 * size from the chosen source and hands over the renderers. They are collected once, so those
 * added afterwards are not clipped by it.
 */
#include "game/ui/lists/ElementClipping.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/SpriteClipping.h"
#include "game/ui/placement/PlacementManager.h"

void Describe(engine::TypeBuilder<ClippingArea>& type)
{
    type.Value("bounds", ClippingArea::bounds)
        .Value("collider", ClippingArea::collider)
        .Value("roundCollider", ClippingArea::roundCollider);
}

void ElementClipping::Describe(engine::TypeBuilder<ElementClipping>& type)
{
    type.Field("hideArea", &ElementClipping::hideArea)
        .Field("bounds", &ElementClipping::bounds)
        .Field("coll", &ElementClipping::coll)
        .Field("sphereColl", &ElementClipping::sphereColl);
}

void ElementClipping::OnCreate()
{
    PlacementManager::Instance().WhenCameraIsThere(this, &ElementClipping::Init);
}

void ElementClipping::Init()
{
    engine::SpriteClipping& clipping = Object().AddComponent<engine::SpriteClipping>();
    engine::Vector3 size = bounds.size;
    if (hideArea == ClippingArea::collider)
    {
        // A box must exist in the field or on the object, as it is used without a check.
        size = (coll != nullptr ? coll : GetComponent<engine::BoxCollider>())->Size();
    }
    else if (hideArea == ClippingArea::roundCollider)
    {
        // A missing sphere is not looked for on the object; the area is then 0 by 0.
        const float radius = sphereColl != nullptr ? sphereColl->Radius() : 0.0f;
        size = {radius, radius, 0.0f};
    }
    clipping.width = size.x;
    clipping.height = size.y;
    for (const auto& plane : GetComponentsInChildren<engine::FlatRenderer>(true))
    {
        clipping.AddPlane(*plane);
    }
}
