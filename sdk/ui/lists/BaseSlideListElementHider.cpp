/*
 * Moves list elements between a visible and an invisible layer. OnCreate finds the list,
 * subscribes to its BeginMove and turns both layer names into numbers, which the two handlers then
 * rely on. The start of a move shows every element again; HandleFocusChange, left for subclasses
 * to call, hides those out of focus or, with hideOutsideAreaOnly, those wholly outside the window.
 */
#include "sdk/ui/lists/BaseSlideListElementHider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/lists/BaseSlideList.h"
#include "sdk/ui/lists/ListElement.h"

#include <cmath>

void BaseSlideListElementHider::Describe(engine::TypeBuilder<BaseSlideListElementHider>& type)
{
    type.Field("guiLayerVisible", &BaseSlideListElementHider::guiLayerVisible)
        .Field("guiLayerInvisible", &BaseSlideListElementHider::guiLayerInvisible)
        .Field("list", &BaseSlideListElementHider::list)
        .Field("hideOutsideAreaOnly", &BaseSlideListElementHider::hideOutsideAreaOnly);
}

void BaseSlideListElementHider::OnCreate()
{
    if (list == nullptr)
    {
        list = GetComponent<BaseSlideList>();
    }
    list->BeginMove.Add(this, &BaseSlideListElementHider::HandleBeginMove);
    invisibleLayer = engine::Layers::Number(guiLayerInvisible);
    visibleLayer = engine::Layers::Number(guiLayerVisible);
}

engine::Vector2 BaseSlideListElementHider::HideAreaSize() const
{
    return list->VisibleArea();
}

void BaseSlideListElementHider::HandleBeginMove()
{
    for (const engine::Ref<ListElement>& element : list->Elements())
    {
        element->Object().SetLayerWithChildren(visibleLayer);
    }
}

void BaseSlideListElementHider::HandleFocusChange(ListElement& focused)
{
    const engine::Vector3 middle = list->Transform().Position();
    for (const engine::Ref<ListElement>& element : list->Elements())
    {
        if (hideOutsideAreaOnly)
        {
            const engine::Vector3 way = element->Transform().Position() - middle;
            // Two centred spans touch when their middles lie half the sum of their lengths apart:
            // a window of 175 and an element of 25 give 100, so an element 100 away stays visible
            // and one 101 away is hidden.
            const engine::Vector2 room = HideAreaSize() + element->Size();
            const bool isInside =
                std::abs(Along(way, list->alignment)) <= Along(room, list->alignment) / 2.0f;
            element->Object().SetLayerWithChildren(isInside ? visibleLayer : invisibleLayer);
        }
        else if (element != &focused)
        {
            // The focused element keeps the layer it has; in this mode only HandleBeginMove puts
            // elements on the visible one.
            element->Object().SetLayerWithChildren(invisibleLayer);
        }
    }
}
