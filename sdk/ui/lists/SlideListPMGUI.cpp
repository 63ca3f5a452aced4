/*
 * Arranges elements as pages, side by side or not at all, as snapMode says, and reports the
 * focused element's number through FocusChange. Each added element is appended, then the list is
 * sent back towards its start, and only then does ElementAdded go out. The base class calls the
 * overrides here for places, bounds and focus.
 */
#include "sdk/ui/lists/SlideListPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/PlacementManagerPMGUI.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"

#include <cmath>

void Describe(engine::TypeBuilder<SlideListPMGUI::SnapMode>& type)
{
    type.Value("None", SlideListPMGUI::SnapMode::None)
        .Value("CurrentPage", SlideListPMGUI::SnapMode::CurrentPage)
        .Value("ListBounds", SlideListPMGUI::SnapMode::ListBounds);
}

void SlideListPMGUI::Describe(engine::TypeBuilder<SlideListPMGUI>& type)
{
    type.Base<BaseSlideList>().Field("snapMode", &SlideListPMGUI::snapMode);
}

void SlideListPMGUI::OnFirstFrame()
{
    BaseSlideList::OnFirstFrame();
    if (createBlockingColliders)
    {
        PlaceBlockers();
    }
    // Gives listeners a number before any move, so that a hider that subscribed in OnCreate can
    // already act on it.
    OnFocusChange();
}

engine::Bounds SlideListPMGUI::Window() const
{
    return {{}, {VisibleArea().x, VisibleArea().y, 0.0f}};
}

const BasePlacementManager& SlideListPMGUI::Placement() const
{
    return PlacementManagerPMGUI::Instance();
}

void SlideListPMGUI::MakeTouchable(engine::SceneObject& object) const
{
    object.AddComponent<ObserverColliderPMGUI>();
}

void SlideListPMGUI::AddElementRange(const std::vector<engine::Ref<ListElement>>& range)
{
    for (const engine::Ref<ListElement>& element : range)
    {
        AddElement(*element);
    }
}

void SlideListPMGUI::AddElement(ListElement& element)
{
    Append(element);
    ResetSliderPlacement();
    ElementAdded(element);
}

void SlideListPMGUI::ResetSliderPlacement()
{
    SetAlong(desiredPosition, StartPosition());
    MoveList();
}

float SlideListPMGUI::NextPosition(const ListElement& element) const
{
    return snapMode == SnapMode::None ? 0.0f : BaseSlideList::NextPosition(element);
}

void SlideListPMGUI::SetMovementBounds(float last)
{
    if (snapMode != SnapMode::None)
    {
        BaseSlideList::SetMovementBounds(last);
    }
}

void SlideListPMGUI::ClearList()
{
    for (const engine::Ref<ListElement>& element : elements)
    {
        if (element != nullptr)
        {
            engine::Destroy(element->Object());
        }
    }
    BaseSlideList::ClearList();
}

void SlideListPMGUI::SwitchToElementByOne(int direction)
{
    // The current number can be below 0, so the step is counted from its absolute value: from -2,
    // direction 1 leads to 3 and direction -1 to 1. A direction of 0 counts as forward.
    SetCurrentElement(std::abs(CalculateCurrentElement()) + (direction < 0 ? -1 : 1));
}

void SlideListPMGUI::OnFocusChange()
{
    FocusChange(std::abs(CalculateCurrentElement()));
}

void SlideListPMGUI::OnApproach(float distance)
{
    constexpr float focusDistance = 2.0f;
    // Reports the focus shortly before the list arrives, at less than 2 units. Nothing records
    // that it was reported, so each further call within that distance raises FocusChange again.
    if (IsAnimating() && distance < focusDistance)
    {
        OnFocusChange();
    }
}
