/*
 * Turns a finger's path over the group into presses and releases of single controls. Initialize
 * has to run first: it stores the rectangle of each control and disables its collider. The touch
 * handlers then look up the area under the finger and pass its index to the derived class, while
 * finger and currentIndex keep track of who holds what.
 */
#include "game/ui/buttons/SeamlessGroup.h"

#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/placement/CorneredElement.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

void SeamlessGroup::OnCreate()
{
    GUIMember::OnCreate();
    if (const engine::Ref<CorneredElement> corner = GetComponent<CorneredElement>())
    {
        corner->ElementPlaced.Add(this, &SeamlessGroup::Initialize);
    }
}

void SeamlessGroup::Initialize()
{
    buttonAreas.clear();
    const engine::Vector3 place = Transform().Position();
    for (const engine::SceneObject* control : ControlObjects())
    {
        engine::BoxCollider& box = *control->GetComponent<engine::BoxCollider>();
        const engine::Bounds bounds = box.Bounds();
        // A box from x 120 to 160 in a group at x 100 is stored as x 20, width 40.
        buttonAreas.push_back(
            {bounds.Min().x - place.x, bounds.Min().y - place.y, bounds.size.x, bounds.size.y});
        box.SetEnabled(false);
    }
}

int SeamlessGroup::AreaAt(const ObserverTouch& touch) const
{
    const engine::Vector3 place = Transform().Position(); // the group may be moved
    const engine::Vector2 point = touch.worldPosition - engine::Vector2{place.x, place.y};
    const auto area =
        std::find_if(buttonAreas.begin(), buttonAreas.end(),
                     [&](const engine::Rect& candidate) { return candidate.Contains(point); });
    return area != buttonAreas.end() ? static_cast<int>(area - buttonAreas.begin()) : none;
}

void SeamlessGroup::Press(int index, ObserverTouch& touch)
{
    currentIndex = index;
    if (index != none)
    {
        PressControl(static_cast<std::size_t>(index), touch);
    }
}

void SeamlessGroup::ReleaseCurrent(ObserverTouch& touch)
{
    if (currentIndex != none)
    {
        ReleaseControl(static_cast<std::size_t>(currentIndex), touch);
    }
}

void SeamlessGroup::HandleColliderTouchDown(ObserverTouch& touch)
{
    // A second finger takes over: the held control is released, and later moves or the lift of the
    // first finger no longer match.
    if (finger.has_value())
    {
        ReleaseCurrent(touch);
    }
    finger = touch.fingerId;
    Press(AreaAt(touch), touch);
}

void SeamlessGroup::HandleColliderTouchUp(ObserverTouch& touch)
{
    if (touch.fingerId == finger)
    {
        ReleaseCurrent(touch);
        // currentIndex may stay stale: without a finger no move matches, and the next touch down
        // overwrites it.
        finger.reset();
    }
}

void SeamlessGroup::HandleColliderMoving(ObserverTouch& touch)
{
    const int index = AreaAt(touch);
    // Over a gap the index is none, so the old control is released and nothing is pressed.
    if (touch.fingerId == finger && index != currentIndex)
    {
        ReleaseCurrent(touch);
        Press(index, touch);
    }
}
