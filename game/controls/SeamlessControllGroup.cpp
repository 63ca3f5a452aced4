#include "game/controls/SeamlessControllGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/Pedal.h"
#include "game/ui/placement/CorneredElement.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

void SeamlessControllGroup::Describe(engine::TypeBuilder<SeamlessControllGroup>& type)
{
    type.Base<GUIMember>().Field("controlls", &SeamlessControllGroup::controlls);
}

void SeamlessControllGroup::OnCreate()
{
    GUIMember::OnCreate();
    if (const engine::Ref<CorneredElement> corner = GetComponent<CorneredElement>())
    {
        corner->ElementPlaced.Add(this, &SeamlessControllGroup::Initialize);
    }
}

void SeamlessControllGroup::Initialize()
{
    buttonAreas.clear();
    for (const engine::Ref<Pedal>& pedal : controlls)
    {
        const engine::Ref<engine::BoxCollider> box = pedal->GetComponent<engine::BoxCollider>();
        const engine::Bounds bounds = box->Bounds();
        buttonAreas.push_back({bounds.Min().x, bounds.Min().y, bounds.size.x, bounds.size.y});
        box->SetEnabled(false);
    }
}

int SeamlessControllGroup::AreaAt(const ObserverTouch& touch) const
{
    const auto area =
        std::find_if(buttonAreas.begin(), buttonAreas.end(), [&](const engine::Rect& candidate) {
            return candidate.Contains(touch.worldPosition);
        });
    return area != buttonAreas.end() ? static_cast<int>(area - buttonAreas.begin()) : none;
}

void SeamlessControllGroup::Press(int index)
{
    currentIndex = index;
    if (index != none)
    {
        controlls[static_cast<std::size_t>(index)]->Press();
    }
}

void SeamlessControllGroup::ReleaseCurrent()
{
    if (currentIndex != none)
    {
        controlls[static_cast<std::size_t>(currentIndex)]->Release();
    }
}

void SeamlessControllGroup::HandleColliderTouchDown(ObserverTouch& touch)
{
    Press(AreaAt(touch));
}

void SeamlessControllGroup::HandleColliderMoving(ObserverTouch& touch)
{
    const int index = AreaAt(touch);
    if (index != currentIndex)
    {
        ReleaseCurrent();
        Press(index);
    }
}
