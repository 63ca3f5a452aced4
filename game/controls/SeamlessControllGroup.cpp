/*
 * Presents a set of pedals to SeamlessGroup by position: ControlObjects lists their scene objects
 * in the order of controlls, and pressing and releasing index that same vector, so a change to the
 * order of one must be made in both.
 */
#include "game/controls/SeamlessControllGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/Pedal.h"

void SeamlessControllGroup::Describe(engine::TypeBuilder<SeamlessControllGroup>& type)
{
    type.Base<GUIMember>().Field("controlls", &SeamlessControllGroup::controlls);
}

std::vector<engine::SceneObject*> SeamlessControllGroup::ControlObjects() const
{
    std::vector<engine::SceneObject*> objects;
    for (const engine::Ref<Pedal>& pedal : controlls)
    {
        objects.push_back(&pedal->Object());
    }
    return objects;
}

void SeamlessControllGroup::PressControl(std::size_t index, ObserverTouch&)
{
    controlls[index]->Press();
}

void SeamlessControllGroup::ReleaseControl(std::size_t index, ObserverTouch&)
{
    controlls[index]->Release();
}
