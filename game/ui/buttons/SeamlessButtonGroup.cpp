#include "game/ui/buttons/SeamlessButtonGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "sdk/ui/touch/ObserverTouch.h"

void SeamlessButtonGroup::Describe(engine::TypeBuilder<SeamlessButtonGroup>& type)
{
    type.Base<GUIMember>().Field("controlls", &SeamlessButtonGroup::controlls);
}

void SeamlessButtonGroup::Initialize()
{
    buttonAreas.clear();
    for (const engine::Ref<TouchSurface>& control : controlls)
    {
        const engine::Ref<engine::BoxCollider> box = control->GetComponent<engine::BoxCollider>();
        const engine::Bounds bounds = box->Bounds();
        buttonAreas.push_back({bounds.Min().x, bounds.Min().y, bounds.size.x, bounds.size.y});
        box->SetEnabled(false);
    }
}

int SeamlessButtonGroup::AreaAt(const ObserverTouch& touch) const
{
    for (std::size_t index = 0; index < buttonAreas.size(); ++index)
    {
        if (buttonAreas[index].Contains(touch.worldPosition))
        {
            return static_cast<int>(index);
        }
    }
    return -1;
}

void SeamlessButtonGroup::Press(int index, ObserverTouch& touch)
{
    currentIndex = index;
    if (index >= 0)
    {
        controlls[static_cast<std::size_t>(index)]->HandleColliderTouchDown(touch);
    }
}

void SeamlessButtonGroup::ReleaseCurrent(ObserverTouch& touch)
{
    if (currentIndex >= 0)
    {
        controlls[static_cast<std::size_t>(currentIndex)]->HandleColliderTouchUp(touch);
    }
}

void SeamlessButtonGroup::HandleColliderTouchDown(ObserverTouch& touch)
{
    Press(AreaAt(touch), touch);
}

void SeamlessButtonGroup::HandleColliderMoving(ObserverTouch& touch)
{
    const int index = AreaAt(touch);
    if (index != currentIndex)
    {
        ReleaseCurrent(touch);
        Press(index, touch);
    }
}
