/*
 * Anchors, pivot and size become a place for the object and an actual size. Follow works from the
 * parent's rectangle and Put from a place chosen by a layout; both end in Place, which moves the
 * transform and hands the size to Resize. The size field is thus only an input, while Rect() tells
 * the last result. The y axis points up here, except in the place given to Put.
 */
#include "engine/gui/RectTransform.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/CanvasGraphic.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void RectTransform::Describe(TypeBuilder<RectTransform>& type)
{
    type.Field("anchorMin", &RectTransform::anchorMin)
        .Field("anchorMax", &RectTransform::anchorMax)
        .Field("pivot", &RectTransform::pivot)
        .Field("position", &RectTransform::position)
        .Field("size", &RectTransform::size);
}

// The pivot is the origin: 200 by 100 with pivot (0.5, 0) gives {-100, 0, 200, 100}.
Rect RectTransform::Rect() const
{
    return {-actualSize.x * pivot.x, -actualSize.y * pivot.y, actualSize.x, actualSize.y};
}

bool RectTransform::ScreenPointToLocal(const Vector2& screenPoint, Vector2& localPoint) const
{
    // Without a canvas above it, localPoint stays as it was. A canvas must have a Camera on its
    // own object.
    const Ref<Canvas> canvas = GetComponentInParent<Canvas>();
    if (canvas == nullptr)
    {
        return false;
    }
    const Vector3 world =
        canvas->GetComponent<Camera>()->ScreenToWorld({screenPoint.x, screenPoint.y, 0.0f});
    const Vector3 local = Transform().ToLocalPoint(world);
    localPoint = {local.x, local.y};
    return true;
}

void RectTransform::Follow(const engine::Rect& parent)
{
    const Vector2 from{parent.x + parent.width * anchorMin.x,
                       parent.y + parent.height * anchorMin.y};
    const Vector2 to{parent.x + parent.width * anchorMax.x, parent.y + parent.height * anchorMax.y};
    const Vector2 anchorPoint{from.x + (to.x - from.x) * pivot.x,
                              from.y + (to.y - from.y) * pivot.y};
    // Anchors 0 and 1 in a parent 400 wide with a size of -20 give a width of 380; if both anchors
    // are the same point, size is the whole width.
    Place(anchorPoint + position, to - from + size);
}

void RectTransform::Put(const engine::Rect& parent, const engine::Rect& place)
{
    const float left = parent.x + place.x;
    // Turns a distance from the top into a lower edge: in a parent from -50 to 50, a place at 10
    // with height 20 has its bottom at 20 and its top at 40.
    const float bottom = parent.y + parent.height - place.y - place.height;
    Place({left + place.width * pivot.x, bottom + place.height * pivot.y},
          {place.width, place.height});
}

void RectTransform::Place(const Vector2& pivotPoint, const Vector2& newSize)
{
    engine::Transform& transform = Transform();
    // The depth is kept, as a layout decides only x and y.
    const Vector3 place{pivotPoint.x, pivotPoint.y, transform.LocalPosition().z};
    if (!(transform.LocalPosition() == place))
    {
        transform.SetLocalPosition(place);
    }
    Resize(newSize);
}

void RectTransform::SetRoot(const Vector2& canvasSize)
{
    // Replaces whatever pivot the canvas had; its position is not touched.
    pivot = {0.5f, 0.5f};
    Resize(canvasSize);
}

void RectTransform::Resize(const Vector2& newSize)
{
    if (!(actualSize == newSize))
    {
        // Set before the graphics are told, so that they find the new rectangle when they ask for
        // it.
        actualSize = newSize;
        for (const Ref<CanvasGraphic>& graphic : GetComponents<CanvasGraphic>())
        {
            graphic->RectChanged();
        }
    }
}

} // namespace engine
