/*
 * Ties the base class to a SlideList: the list's FocusChange leads to HandleFocusChange, and
 * hideArea decides whether the base class or the list's collider gives the size of the area.
 */
#include "game/ui/lists/SlideListElementHider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/lists/SlideList.h"

void Describe(engine::TypeBuilder<SlideListElementHider::HideArea>& type)
{
    type.Value("ListVisibleArea", SlideListElementHider::HideArea::ListVisibleArea)
        .Value("ListCollider", SlideListElementHider::HideArea::ListCollider);
}

void SlideListElementHider::Describe(engine::TypeBuilder<SlideListElementHider>& type)
{
    type.Base<BaseSlideListElementHider>().Field("hideArea", &SlideListElementHider::hideArea);
}

void SlideListElementHider::OnCreate()
{
    BaseSlideListElementHider::OnCreate();
    // The list must be set by now, and its object must have a SlideList.
    list->GetComponent<SlideList>()->FocusChange.Add(this,
                                                     &SlideListElementHider::HandleFocusChange);
}

engine::Vector2 SlideListElementHider::HideAreaSize() const
{
    if (hideArea == HideArea::ListVisibleArea)
    {
        return BaseSlideListElementHider::HideAreaSize();
    }
    // This choice needs a BoxCollider on the list's object; its depth is left out.
    const engine::Vector3 size = list->GetComponent<engine::BoxCollider>()->Size();
    return {size.x, size.y};
}
