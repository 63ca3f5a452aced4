#include "game/ui/lists/SlideListElementHider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/app/Util.h"
#include "game/ui/lists/ListElement.h"
#include "game/ui/lists/SlideList.h"

#include <cmath>

void Describe(engine::TypeBuilder<SlideListElementHider::HideArea>& type)
{
    type.Value("ListVisibleArea", SlideListElementHider::HideArea::ListVisibleArea)
        .Value("ListCollider", SlideListElementHider::HideArea::ListCollider);
}

void SlideListElementHider::Describe(engine::TypeBuilder<SlideListElementHider>& type)
{
    type.Field("guiLayerVisible", &SlideListElementHider::guiLayerVisible)
        .Field("guiLayerInvisible", &SlideListElementHider::guiLayerInvisible)
        .Field("hideArea", &SlideListElementHider::hideArea)
        .Field("list", &SlideListElementHider::list)
        .Field("hideOutsideAreaOnly", &SlideListElementHider::hideOutsideAreaOnly);
}

void SlideListElementHider::OnCreate()
{
    if (list == nullptr)
    {
        list = GetComponent<SlideList>();
    }
    list->BeginMove.Add(this, &SlideListElementHider::HandleBeginMove);
    list->FocusChange.Add(this, &SlideListElementHider::HandleFocusChange);
    invisibleLayer = engine::Layers::Number(guiLayerInvisible);
    visibleLayer = engine::Layers::Number(guiLayerVisible);
    hideAreaSize = list->VisibleArea();
    if (hideArea == HideArea::ListCollider)
    {
        const engine::Vector3 size = list->GetComponent<engine::BoxCollider>()->Size();
        hideAreaSize = {size.x, size.y};
    }
}

void SlideListElementHider::HandleBeginMove()
{
    for (const engine::Ref<ListElement>& element : list->Elements())
    {
        VorurazIvoz::Util::MoveToLayer(element->Transform(), visibleLayer);
    }
}

void SlideListElementHider::HandleFocusChange(ListElement& focused)
{
    const engine::Vector3 middle = list->Transform().Position();
    for (const engine::Ref<ListElement>& element : list->Elements())
    {
        if (hideOutsideAreaOnly)
        {
            const engine::Vector3 way = element->Transform().Position() - middle;
            const engine::Vector2 room = hideAreaSize + element->Size();
            const bool isInside =
                std::abs(Along(way, list->alignment)) <= Along(room, list->alignment) / 2.0f;
            VorurazIvoz::Util::MoveToLayer(element->Transform(),
                                           isInside ? visibleLayer : invisibleLayer);
        }
        else if (element != &focused)
        {
            VorurazIvoz::Util::MoveToLayer(element->Transform(), invisibleLayer);
        }
    }
}
