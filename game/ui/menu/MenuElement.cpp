/*
 * Fills in a part's animation and bounds from its own object where none were set, and tells
 * whether there is an animation to play.
 */
#include "game/ui/menu/MenuElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/placement/BoundsObject.h"
#include "game/ui/tween/ScenodeAnimation.h"

void MenuElement::Describe(engine::TypeBuilder<MenuElement>& type)
{
    type.Field("scenodeAnimation", &MenuElement::scenodeAnimation)
        .Field("boundsObject", &MenuElement::boundsObject);
}

void MenuElement::OnCreate()
{
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    if (boundsObject == nullptr)
    {
        boundsObject = GetComponent<BoundsObject>();
    }
}

bool MenuElement::IsAnimationPlayable() const
{
    // The null test must come first; a part without an animation simply gives false.
    return scenodeAnimation != nullptr && scenodeAnimation->IsDefined();
}
