/*
 * Measures the box an object takes up in the world and widens it by margins. A measurement picks
 * its source by `boundsMode`, overwrites the cached `boundsCalculated`, then grows that cache in
 * place, so the margins must follow a fresh box. TransformOffsetLast reads the cache without
 * measuring and is as old as the last measurement. With BoundsObjects the work recurses into other
 * objects, whose own margins are then already in the total.
 */
#include "sdk/ui/placement/BoundsObject.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/UtilPMGUI.h"

using engine::Vector3;

void Margin::Describe(engine::TypeBuilder<Margin>& type)
{
    type.Field("marginTop", &Margin::marginTop)
        .Field("marginBottom", &Margin::marginBottom)
        .Field("marginLeft", &Margin::marginLeft)
        .Field("marginRight", &Margin::marginRight);
}

void Describe(engine::TypeBuilder<BoundsObject::BoundsCalculation>& type)
{
    using enum BoundsObject::BoundsCalculation;
    type.Value("AllRenderers", AllRenderers)
        .Value("MainRenderer", MainRenderer)
        .Value("SelectedRenderers", SelectedRenderers)
        .Value("MainCollider", MainCollider)
        .Value("BoundsObjects", BoundsObjects)
        .Value("BoundsRelative", BoundsRelative);
}

void BoundsObject::Describe(engine::TypeBuilder<BoundsObject>& type)
{
    type.FormerName("BoundsObjectPMGUI")
        .Field("boundsMode", &BoundsObject::boundsMode)
        .Field("renderers", &BoundsObject::renderers)
        .Field("boundsObjects", &BoundsObject::boundsObjects)
        .Field("bounds", &BoundsObject::bounds)
        .Field("margin", &BoundsObject::margin)
        .Field("iPhoneXMargin", &BoundsObject::iPhoneXMargin);
}

// The reference is to the cache, so a later measurement changes what the caller holds.
const engine::Bounds& BoundsObject::Bounds()
{
    CalculateBounds();
    return boundsCalculated;
}

Vector3 BoundsObject::TransformOffset()
{
    CalculateBounds();
    return TransformOffsetLast();
}

Vector3 BoundsObject::TransformOffsetLast() const
{
    // With the object at x = 5 and the box's centre at x = 4 the offset is 1. Depth is dropped, so
    // adding the result to a target leaves the target's z alone.
    const Vector3 offset = Transform().Position() - boundsCalculated.centre;
    return boundsCalculated.IsEmpty() ? Vector3() : Vector3{offset.x, offset.y, 0.0f};
}

void BoundsObject::CalculateBounds()
{
    switch (boundsMode)
    {
    case BoundsCalculation::AllRenderers:
        boundsCalculated = UtilPMGUI::CalculateObjectBounds(Object());
        break;
    case BoundsCalculation::MainRenderer: {
        const engine::Ref<engine::Renderer> renderer = GetComponent<engine::Renderer>();
        if (renderer == nullptr)
        {
            // Leaves before the margins: the old box already has them, and adding them again would
            // make it grow with every call.
            return;
        }
        boundsCalculated = renderer->Bounds();
        break;
    }
    case BoundsCalculation::SelectedRenderers:
        boundsCalculated = UtilPMGUI::CalculateObjectBounds(renderers);
        break;
    case BoundsCalculation::MainCollider: {
        const engine::Ref<engine::Collider> collider = GetComponent<engine::Collider>();
        if (collider == nullptr)
        {
            return;
        }
        boundsCalculated = collider->Bounds();
        break;
    }
    case BoundsCalculation::BoundsObjects:
        boundsCalculated = CalculateTotalBoundsObjects();
        break;
    case BoundsCalculation::BoundsRelative:
        // The scale applies to the size alone. A centre of x = 1 and a width of 2, on an object at
        // x = 10 with scale 3, give a centre of 11 and a width of 6.
        boundsCalculated = {bounds.centre + Transform().Position(),
                            bounds.size.Scaled(Transform().LossyScale())};
        break;
    }
    ModifyByMargin(margin);
    if (isOnIPhoneX)
    {
        ModifyByMargin(iPhoneXMargin);
    }
}

engine::Bounds BoundsObject::CalculateTotalBoundsObjects() const
{
    engine::Bounds total;
    for (std::size_t index = 0; index < boundsObjects.size(); ++index)
    {
        const engine::Bounds& part = boundsObjects[index]->Bounds();
        // The first part replaces the default box, which would otherwise be counted in the total.
        // An empty list returns that default box.
        if (index == 0)
        {
            total = part;
        }
        else
        {
            total.Encapsulate(part);
        }
    }
    return total;
}

void BoundsObject::ModifyByMargin(const Margin& room)
{
    // Half the difference moves the centre and the sum widens the box, so each side moves by its
    // own margin. Left 3 and right 1 shift the centre by +1 and add 4 to the width: the +x side
    // goes out by 3, the other by 1.
    boundsCalculated.centre += Vector3{(room.marginLeft - room.marginRight) / 2.0f,
                                       (room.marginTop - room.marginBottom) / 2.0f, 0.0f};
    boundsCalculated.size +=
        Vector3{room.marginLeft + room.marginRight, room.marginTop + room.marginBottom, 0.0f};
}
