/*
 * Lets a list follow the finger and come to rest, as a strip laid out by BaseSlideList or as a
 * wheel laid out here. The vectors elements and elementData share their indexes, so whatever
 * reorders one must reorder the other, as the wheel does when it carries elements from end to end.
 * An index therefore tells only where an element stands at present, while startElements keeps the
 * order for Snapped and SetOriginalElemnet. For a wheel, elementData holds the true positions, and
 * what the Transforms get is worked out from them at each placement.
 */
#include "game/ui/lists/SlideList.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <cmath>

using engine::Ref;
using engine::Vector3;

void Describe(engine::TypeBuilder<SlideList::SlideMode>& type)
{
    type.Value("Together", SlideList::SlideMode::Together)
        .Value("Wheel", SlideList::SlideMode::Wheel);
}

void Describe(engine::TypeBuilder<SlideList::SnapMode>& type)
{
    type.Value("None", SlideList::SnapMode::None)
        .Value("CurrentPage", SlideList::SnapMode::CurrentPage);
}

void Describe(engine::TypeBuilder<SlideList::ElementMovementBounds>& type)
{
    type.Value("ListBounds", SlideList::ElementMovementBounds::ListBounds)
        .Value("Rotation", SlideList::ElementMovementBounds::Rotation);
}

void SlideList::Describe(engine::TypeBuilder<SlideList>& type)
{
    type.Base<BaseSlideList>()
        .Field("softBoundsLimit", &SlideList::softBoundsLimit)
        .Field("enableDrag", &SlideList::enableDrag)
        .Field("slideMode", &SlideList::slideMode)
        .Field("snapMode", &SlideList::snapMode)
        .Field("movementBounds", &SlideList::movementBounds)
        .Field("slideListYOffset", &SlideList::slideListYOffset)
        .Field("scale", &SlideList::scale)
        .Field("manuallySetFirstElement", &SlideList::manuallySetFirstElement);
}

void SlideList::OnFirstFrame()
{
    BaseSlideList::OnFirstFrame();
    if (createBlockingColliders)
    {
        PlacementManager::Instance().KeepPlaced(this, &SlideList::PlaceBlockers);
    }
    if (!manuallySetFirstElement)
    {
        OnFocusChange();
    }
}

const BasePlacementManager& SlideList::Placement() const
{
    return PlacementManager::Instance();
}

void SlideList::MakeTouchable(engine::SceneObject& object) const
{
    object.AddComponent<ObserverCollider>();
}

// --- Elements

void SlideList::AddElementWithoutUpdating(ListElement& element)
{
    Append(element);
    ElementAdded(element);
}

// Size and scale are measured once, when an index is placed for the first time; later calls change
// only the position. With 3 entries, index 3 adds a fourth and index 1 just moves. New indexes
// must come in order, since one beyond the size would reach outside the vector.
void SlideList::OnElementPlaced(std::size_t index, const Vector3& position)
{
    if (index == elementData.size())
    {
        const ListElement& element = *elements[index];
        elementData.push_back({position, element.Size(), element.Transform().LocalScale()});
    }
    elementData[index].currentLocalPosition = position;
}

float SlideList::PositionOfLastElement() const
{
    // Needs at least one placed element, as back() of an empty vector is undefined.
    return Along(elementData.back().currentLocalPosition);
}

void SlideList::AddElement(ListElement& element)
{
    AddElementWithoutUpdating(element);
    ResetSliderPlacement();
}

void SlideList::AddElementRange(const std::vector<Ref<ListElement>>& range)
{
    for (const Ref<ListElement>& element : range)
    {
        AddElementWithoutUpdating(*element);
    }
    // Copied before the list is laid out, because a wheel may reorder elements as soon as it is
    // placed.
    startElements = elements;
    if (!manuallySetFirstElement)
    {
        ResetSliderPlacement();
    }
    ListCreated(); // now somebody may choose another page
    if (!manuallySetFirstElement)
    {
        OnFocusChange();
    }
    // Read only after the handlers have run, so that x and z stay as they left them.
    Vector3 position = Transform().LocalPosition();
    position.y = slideListYOffset;
    Transform().SetLocalPosition(position);
}

void SlideList::ClearList()
{
    // Emptied along with the elements, so that the next one placed at index 0 is measured afresh.
    elementData.clear();
    BaseSlideList::ClearList();
}

void SlideList::ResetSliderPlacement()
{
    // Both positions get the same value, which leaves no distance to slide.
    SetAlong(currentPosition, StartPosition());
    SetAlong(desiredPosition, StartPosition());
    MoveList();
}

// --- Dragging

bool SlideList::IsDragging() const
{
    // The distance is a signed sum, so moving back and forth cancels out: 3 one way and 2 back
    // give 1, which is not yet a drag.
    constexpr float leastDistance = 2.0f;
    return isDragging && std::abs(fingerDistance) > leastDistance;
}

void SlideList::SetDesiredPosition(const Vector3& position)
{
    desiredPosition = position;
    const float along = Along(position);
    // Only a list with ends is held back. With sliderPositionMin at -20 and a factor of 1.1, a
    // request for -30 ends at -22. An end at 0 stays at 0 whatever the factor.
    if (movementBounds == ElementMovementBounds::ListBounds)
    {
        if (along < sliderPositionMin)
        {
            SetAlong(desiredPosition, sliderPositionMin * softBoundsLimit);
        }
        else if (along > sliderPositionMax)
        {
            SetAlong(desiredPosition, sliderPositionMax * softBoundsLimit);
        }
    }
}

void SlideList::SlideTo(float along)
{
    Vector3 position = desiredPosition;
    SetAlong(position, along);
    // A factor of 0 would send each position beyond an end to 0, so without a soft limit the
    // position is taken as it is.
    if (softBoundsLimit > 0.0f)
    {
        SetDesiredPosition(position);
    }
    else
    {
        desiredPosition = position;
    }
}

void SlideList::HandleObserverColliderBeginMove(ObserverTouch& touch)
{
    isDragging = isDragging || CanBeDragged();
    BaseSlideList::HandleObserverColliderBeginMove(touch);
    // Kept as a reference and not as an index, since the wheel may reorder its elements during the
    // drag.
    focusedAtStart = FocusedElement();
}

void SlideList::HandleObserverColliderMoving(ObserverTouch& touch)
{
    if (CanBeDragged())
    {
        fingerDistance += Along(touch.deltaWorldPosition);
    }
    BaseSlideList::HandleObserverColliderMoving(touch);
}

void SlideList::OnLateFrame()
{
    // The drag lasts until isMoving is false. Both fields are reset before EndDrag, so its
    // handlers already find IsDragging() false.
    if (isDragging && !isMoving)
    {
        isDragging = false;
        fingerDistance = 0.0f;
        EndDrag();
    }
}

int SlideList::PageAfterFlick(int way) const
{
    if (HasPages())
    {
        return BaseSlideList::PageAfterFlick(way);
    }
    // A wheel carries elements from one end to the other while it turns.
    const auto start = std::find(elements.begin(), elements.end(), focusedAtStart);
    // Counts from where the element focused at the start of the drag stands now. With 5 elements,
    // that one at index 2, IntDirection() 1 and way -1, the result is 3. The clamp stops at the
    // first and last index and needs at least one element.
    const int next = static_cast<int>(start - elements.begin()) - IntDirection() * way;
    return std::clamp(next, 0, static_cast<int>(elements.size()) - 1);
}

void SlideList::OnSnapped(int index)
{
    if (index < 0 || index >= static_cast<int>(elements.size()) || !Snapped.HasHandlers())
    {
        return;
    }
    // Translates the present index into the order of adding. If A B C D has turned to C D A B,
    // index 1 is D and the handlers get 3.
    const auto found = std::find(startElements.begin(), startElements.end(),
                                 elements[static_cast<std::size_t>(index)]);
    // An element added singly since the last AddElementRange has no place in that order, so it is
    // logged and not announced.
    if (found == startElements.end())
    {
        engine::LogError("Collection was modified event won't be triggered");
        return;
    }
    const auto place = static_cast<int>(found - startElements.begin());
    engine::LogInfo("snapped to: " + std::to_string(place));
    Snapped(place);
}

// --- Choosing

float SlideList::CalculateDesiredPositionForElement(int index) const
{
    if (HasPages())
    {
        return BaseSlideList::CalculateDesiredPositionForElement(index);
    }
    // The sign of the index is dropped and too large a one means the last element: of 5, index 7
    // gives 4. At least one must have been placed.
    const auto place = std::min(static_cast<std::size_t>(std::abs(index)), elementData.size() - 1);
    // The position of the list at which this element comes to 0. With the list at 10 and the
    // element at 4 it is 6, as moving the list by -4 moves the element by -4 too.
    return Along(currentPosition) - Along(elementData[place].currentLocalPosition);
}

int SlideList::CalculateCurrentElement() const
{
    if (HasPages())
    {
        return BaseSlideList::CalculateCurrentElement();
    }
    // The element nearest to 0 is the current one; of two equally near, the first wins. An empty
    // list gives 0, which FocusedElement turns into null.
    const auto nearest =
        std::min_element(elementData.begin(), elementData.end(),
                         [this](const ElementData& left, const ElementData& right) {
                             return std::abs(Along(left.currentLocalPosition)) <
                                    std::abs(Along(right.currentLocalPosition));
                         });
    return static_cast<int>(nearest - elementData.begin());
}

Ref<ListElement> SlideList::FocusedElement() const
{
    const auto index = static_cast<std::size_t>(std::abs(CalculateCurrentElement()));
    return index < elements.size() ? elements[index] : nullptr;
}

void SlideList::OnFocusChange()
{
    if (const Ref<ListElement> focused = FocusedElement())
    {
        FocusChange(*focused);
    }
}

void SlideList::OnApproach(float distance)
{
    constexpr float focusDistance = 2.0f;
    // The flag is cleared only within the focus distance, so one automatic slide reports its focus
    // once, shortly before it arrives.
    if (distance < focusDistance && std::exchange(isAutoAnimatingList, false))
    {
        OnFocusChange();
    }
}

void SlideList::SetCurrentElement(int index)
{
    // Announced before the slide begins, while the index still fits the order the caller chose
    // from.
    OnSnapped(index);
    SetCurrentElement(index, true);
}

void SlideList::SetCurrentElement(const Ref<ListElement>& element, bool animate)
{
    const auto found = std::find(elements.begin(), elements.end(), element);
    const auto index = static_cast<int>(found - elements.begin());
    // An element that is not in the list, or is the current one already, starts no slide.
    if (found != elements.end() && index != CalculateCurrentElement())
    {
        SetCurrentElement(index, animate);
    }
}

void SlideList::SetOriginalElemnet(int index, bool animate)
{
    if (startElements.empty())
    {
        return;
    }
    if (index < 0 || index >= static_cast<int>(startElements.size()))
    {
        engine::LogInfo("index is: " + std::to_string(index) + " setting to: 0");
        index = 0;
    }
    // Passed on as an element, whose present index is then looked up. In a wheel turned to C D A
    // B, original index 1 is B and stands at 3.
    SetCurrentElement(startElements[static_cast<std::size_t>(index)], animate);
}

void SlideList::SwitchToElementByOne(int step)
{
    // Only the sign of the step counts: 3 and 0 both go one forward, -3 one back.
    SetCurrentElement(std::abs(CalculateCurrentElement()) + (step < 0 ? -1 : 1));
}

// --- The wheel

void SlideList::LayOut()
{
    if (slideMode == SlideMode::Wheel)
    {
        LayOutWheel();
    }
    else
    {
        BaseSlideList::LayOut();
    }
}

// Moves the stored position by what the list has moved and returns where the element is to be
// shown. The pull goes only into the result; stored, it would add up from one placement to the
// next.
SlideList::WheelPlace SlideList::PlaceInWheel(std::size_t index, float half, const Vector3& moved)
{
    ElementData& data = elementData[index];
    const float size = Along(data.initialSize);
    float factor = 1.0f;
    float pull = 0.0f;
    if (scale)
    {
        constexpr float leastFactor = 0.3f;
        // With half 10 and an element 5 from the middle, the factor is 1 - 5 / 20 = 0.75. For a
        // size of 4 the pull is 0.25 * 0.25 * 2 * 4 = 0.5 towards the middle, which closes up the
        // gaps that shrinking leaves.
        const float fromMiddle = Along(data.currentLocalPosition) + Along(parent->LocalPosition());
        factor = std::clamp(1.0f - std::abs(fromMiddle) / (2.0f * half), leastFactor, 1.0f);
        pull =
            (fromMiddle >= 0.0f ? -1.0f : 1.0f) * (1.0f - factor) * (1.0f - factor) * 2.0f * size;
        elements[index]->Transform().SetLocalScale(
            {factor * data.initialScale.x, factor * data.initialScale.y, data.initialScale.z});
    }
    data.currentLocalPosition += moved;

    // Elements that just touch an edge count as seen. With half 10, size 4 and no scaling, that
    // means positions from -12.1 to 12.1.
    constexpr float tolerance = 0.1f;
    const float position = Along(data.currentLocalPosition) + pull;
    return {position, factor * size / 2.0f + position + tolerance >= -half,
            position - size / 2.0f - tolerance <= half};
}

void SlideList::LayOutWheel()
{
    if (BoxCol() == nullptr)
    {
        return;
    }
    const float half = Along(BoxCol()->Size()) / 2.0f;
    // The number of rounds is limited, so a wheel whose surplus never settles cannot hang the
    // frame.
    for (std::size_t round = 0; round <= elements.size(); ++round)
    {
        // What hides at one end is shared out evenly between both.
        constexpr int tolerated = 2;
        const int surplus = PlaceWheelElements(half);
        if (std::abs(surplus) <= tolerated)
        {
            return;
        }
        // Each element carried changes the surplus by 2, so half of it is enough. A surplus of 5
        // carries 3 and leaves about -1, within what is tolerated.
        for (int carried = std::abs(surplus) / 2 + 1; carried > 0; --carried)
        {
            surplus > 0 ? CarryToEnd(half) : CarryToStart(half);
        }
    }
}

int SlideList::PlaceWheelElements(float half)
{
    // Only the movement since the last call counts, so further rounds of LayOutWheel in the same
    // frame move nothing twice.
    const Vector3 moved = currentPosition - lastPosition;
    lastPosition = currentPosition;
    int first = -1; // of those in the window
    int last = -1;
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        const WheelPlace place = PlaceInWheel(index, half, moved);
        // Hidden elements wait just beyond the edge: half 10 and size 4 give 12. Only their
        // Transforms go there; elementData keeps the true place.
        const float outside = half + Along(elementData[index].initialSize) / 2.0f;
        float position = place.position;
        if (first < 0 && !place.isClearOfStart)
        {
            position = -outside;
        }
        else if (!place.isClearOfEnd)
        {
            position = outside;
        }
        else if (first >= 0)
        {
            last = static_cast<int>(index);
        }
        if (first < 0 && place.isClearOfStart)
        {
            first = static_cast<int>(index);
        }
        Vector3 local = elementData[index].currentLocalPosition;
        SetAlong(local, position);
        elements[index]->Transform().SetLocalPosition(local);
    }
    // Hidden at the start are first, at the end size - 1 - last. With 7 elements, first 4 and last
    // 5, that is 4 less 1, so 3.
    return first + last - static_cast<int>(elements.size()) + 1;
}

// Needs two elements or more. LayOutWheel sees to it, as an empty list gives a surplus of -1 and a
// single element -1 or -2, all tolerated.
void SlideList::CarryToEnd(float half)
{
    std::rotate(elements.begin(), elements.begin() + 1, elements.end());
    std::rotate(elementData.begin(), elementData.begin() + 1, elementData.end());
    ParkBeside(elementData[elementData.size() - 2], elementData.size() - 1, half);
}

void SlideList::CarryToStart(float half)
{
    std::rotate(elements.begin(), elements.end() - 1, elements.end());
    std::rotate(elementData.begin(), elementData.end() - 1, elementData.end());
    ParkBeside(elementData[1], 0, half);
}

void SlideList::ParkBeside(const ElementData& neighbour, std::size_t index, float half)
{
    const float side = index == 0 ? -1.0f : 1.0f;
    ElementData& moved = elementData[index];
    // Uses the sizes before scaling, so the spacing does not depend on where the elements are.
    // Beside a neighbour at 20 of size 4, an element of size 6 with a margin of 1 goes to 20 + 2 +
    // 3 + 1 = 26.
    SetAlong(moved.currentLocalPosition,
             Along(neighbour.currentLocalPosition) +
                 side * (Along(neighbour.initialSize) / 2.0f + Along(moved.initialSize) / 2.0f +
                         elementMargin));
    engine::Transform& element = elements[index]->Transform();
    Vector3 parked = element.LocalPosition();
    SetAlong(parked, side * (half + Along(moved.initialSize) / 2.0f));
    element.SetLocalPosition(parked);
}
