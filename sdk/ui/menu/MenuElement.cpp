/*
 * Gives a part of a window its animation and its bounds, taken from its own object when none were
 * set beforehand.
 */
#include "sdk/ui/menu/MenuElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/tween/BaseScenodeAnimation.h"

void MenuElement::Describe(engine::TypeBuilder<MenuElement>& type)
{
    type.FormerName("MenuElementPMGUI")
        .Field("scenodeAnimation", &MenuElement::scenodeAnimation)
        .Field("boundsObject", &MenuElement::boundsObject);
}

void MenuElement::OnCreate()
{
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<BaseScenodeAnimation>();
    }
    if (boundsObject == nullptr)
    {
        boundsObject = GetComponent<BoundsObject>();
    }
}

bool MenuElement::IsAnimationPlayable() const
{
    // An animation that is present but not defined counts as none, so windows leave such an
    // element out when they animate.
    return scenodeAnimation != nullptr && scenodeAnimation->IsDefined();
}
