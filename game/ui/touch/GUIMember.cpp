/*
 * Reports its object's state in the scene, not its own, whenever the component is enabled or
 * disabled.
 */
#include "game/ui/touch/GUIMember.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void GUIMember::Describe(engine::TypeBuilder<GUIMember>& type)
{
    type.Base<TouchSurface>();
}

void GUIMember::OnEnable()
{
    ActiveStateChanged(*this, Object().IsActiveInHierarchy());
}

void GUIMember::OnDisable()
{
    ActiveStateChanged(*this, Object().IsActiveInHierarchy());
}
