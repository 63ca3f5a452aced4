/*
 * Passes the presses and releases that the base group works out to the listed touch surfaces, as
 * touches of their own.
 */
#include "game/ui/buttons/SeamlessButtonGroup.h"

#include "engine/core/TypeBuilder.h"

void SeamlessButtonGroup::Describe(engine::TypeBuilder<SeamlessButtonGroup>& type)
{
    type.Base<GUIMember>().Field("controlls", &SeamlessButtonGroup::controlls);
}

std::vector<engine::SceneObject*> SeamlessButtonGroup::ControlObjects() const
{
    // Keeps the order of controlls, because the base uses positions in this list as the index to
    // press or release.
    std::vector<engine::SceneObject*> objects;
    for (const engine::Ref<TouchSurface>& control : controlls)
    {
        objects.push_back(&control->Object());
    }
    return objects;
}

void SeamlessButtonGroup::PressControl(std::size_t index, ObserverTouch& touch)
{
    controlls[index]->HandleColliderTouchDown(touch);
}

void SeamlessButtonGroup::ReleaseControl(std::size_t index, ObserverTouch& touch)
{
    controlls[index]->HandleColliderTouchUp(touch);
}
