/*
 * Measures a list element through its BoundsObject: OnCreate looks for one on the same object
 * unless it is already set, and Size asks it anew on each call.
 */
#include "sdk/ui/lists/ListElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/ui/placement/BoundsObject.h"

void ListElement::Describe(engine::TypeBuilder<ListElement>& type)
{
    type.Field("boundsObject", &ListElement::boundsObject);
}

void ListElement::OnCreate()
{
    if (boundsObject == nullptr)
    {
        boundsObject = GetComponent<BoundsObject>();
    }
}

engine::Vector2 ListElement::Size() const
{
    if (boundsObject == nullptr)
    {
        return {};
    }
    const engine::Vector3 size = boundsObject->Bounds().size;
    return {size.x, size.y};
}
