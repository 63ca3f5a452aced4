#include "game/ui/lists/SlideList.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/app/Util.h"
#include "game/ui/lists/ListElement.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <cmath>

using engine::Ref;
using engine::Vector2;
using engine::Vector3;

void Describe(engine::TypeBuilder<Direction>& type)
{
    type.Value("Decreasing", Direction::Decreasing).Value("Increasing", Direction::Increasing);
}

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
    type.Field("visibleArea", &SlideList::visibleArea)
        .Field("matchColliderToVisibleArea", &SlideList::matchColliderToVisibleArea)
        .Field("createBlockingColliders", &SlideList::createBlockingColliders)
        .Field("softBoundsLimit", &SlideList::softBoundsLimit)
        .Field("enableDrag", &SlideList::enableDrag)
        .Field("alignment", &SlideList::alignment)
        .Field("direction", &SlideList::direction)
        .Field("slideMode", &SlideList::slideMode)
        .Field("snapMode", &SlideList::snapMode)
        .Field("movementBounds", &SlideList::movementBounds)
        .Field("elementMargin", &SlideList::elementMargin)
        .Field("depthElementOffset", &SlideList::depthElementOffset)
        .Field("slideListYOffset", &SlideList::slideListYOffset)
        .Field("scale", &SlideList::scale)
        .Field("manuallySetFirstElement", &SlideList::manuallySetFirstElement)
        .Field("slideSpeedBase", &SlideList::slideSpeedBase)
        .Field("changeFingerVelocity", &SlideList::changeFingerVelocity);
}

float SlideList::Along(const Vector2& vector) const
{
    return ::Along(vector, alignment);
}

float SlideList::Along(const Vector3& vector) const
{
    return ::Along(vector, alignment);
}

void SlideList::SetAlong(Vector3& vector, float value) const
{
    ::SetAlong(vector, alignment, value);
}

// --- Set-up

void SlideList::OnCreate()
{
    StoringTessel::OnCreate();
    boxCollider = GetComponent<engine::BoxCollider>();
    if (matchColliderToVisibleArea && boxCollider != nullptr)
    {
        boxCollider->SetSize({visibleArea.x, visibleArea.y, 0.0f});
    }
    parent = &engine::SceneObject::Create("Parent", &Transform()).Transform();
    intDirection = static_cast<int>(direction) * (alignment == Alignment::Horizontal ? 1 : -1);
}

void SlideList::OnFirstFrame()
{
    if (const Ref<ObserverCollider> touchable = GetComponent<ObserverCollider>())
    {
        SetColliderEvents(*touchable);
    }
    if (createBlockingColliders)
    {
        PlacementManager::Instance().WhenCameraIsThere(this, &SlideList::CreateBlockers);
    }
    if (!manuallySetFirstElement)
    {
        OnFocusChange();
    }
}

void SlideList::SetColliderEvents(ObserverCollider& touchable)
{
    RemoveColliderEvents(touchable); // it may have been in the list before
    touchable.cancelOnExitCollider = false;
    touchable.BeginMove.Add(this, &SlideList::HandleObserverColliderBeginMove);
    touchable.Moving.Add(this, &SlideList::HandleObserverColliderMoving);
    touchable.EndMove.Add(this, &SlideList::HandleObserverColliderEndMove);
    touchable.TouchCancel.Add(this, &SlideList::HandleObserverColliderTouchCancel);
}

void SlideList::RemoveColliderEvents(ObserverCollider& touchable)
{
    touchable.BeginMove.Remove(this, &SlideList::HandleObserverColliderBeginMove);
    touchable.Moving.Remove(this, &SlideList::HandleObserverColliderMoving);
    touchable.EndMove.Remove(this, &SlideList::HandleObserverColliderEndMove);
    touchable.TouchCancel.Remove(this, &SlideList::HandleObserverColliderTouchCancel);
}

void SlideList::SetUpelementsColliders(const ListElement& element)
{
    for (const Ref<ObserverCollider>& touchable :
         element.GetComponentsInChildren<ObserverCollider>())
    {
        SetColliderEvents(*touchable);
    }
}

void SlideList::DisconnectElementsColliders(const ListElement& element)
{
    for (const Ref<ObserverCollider>& touchable :
         element.GetComponentsInChildren<ObserverCollider>())
    {
        RemoveColliderEvents(*touchable);
    }
}

// --- Elements

void SlideList::AddElementWithoutUpdating(ListElement& element)
{
    element.slideList = this;
    element.Transform().SetParent(parent.Get());

    const Vector2 size = element.Size();
    Vector3 position{0.0f, 0.0f, depthElementOffset};
    if (movementBounds == ElementMovementBounds::ListBounds)
    {
        SetAlong(position, Along(visibleArea) * static_cast<float>(elements.size()) *
                               static_cast<float>(intDirection));
    }
    else if (!elements.empty())
    {
        const ElementData& previous = elementData.back();
        SetAlong(position,
                 Along(previous.currentLocalPosition) +
                     (Along(previous.initialSize) / 2.0f + elementMargin + Along(size) / 2.0f) *
                         static_cast<float>(intDirection));
    }
    elementData.push_back({position, size, element.Transform().LocalScale()});
    elements.emplace_back(&element);
    element.Transform().SetLocalPosition(position);
    SetMovementBounds(Along(position));
    SetMovementBlock();
    VorurazIvoz::Util::MoveToLayer(element.Transform(), Object().Layer());
    SetUpelementsColliders(element);
    ElementAdded(element);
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
    Vector3 position = Transform().LocalPosition();
    position.y = slideListYOffset;
    Transform().SetLocalPosition(position);
}

void SlideList::ClearList()
{
    for (const Ref<ListElement>& element : elements)
    {
        if (element != nullptr)
        {
            DisconnectElementsColliders(*element);
        }
    }
    SetAlong(currentPosition, 0.0f);
    SetAlong(desiredPosition, 0.0f);
    elements.clear();
    elementData.clear();
    LayOut();
    ListCleared();
}

void SlideList::SetMovementBounds(float last)
{
    if (snapMode == SnapMode::CurrentPage)
    {
        sliderPositionMin = intDirection < 0 ? 0.0f : -last;
        sliderPositionMax = intDirection < 0 ? -last : 0.0f;
        return;
    }
    // The first and the last element reach the window's edges.
    const float half = Along(visibleArea) / 2.0f;
    const auto side = static_cast<float>(intDirection);
    const float first = Along(elements.front()->Size()) * side / 2.0f;
    const float lastSize = Along(elements.back()->Size()) * side / 2.0f;
    sliderPositionMin = intDirection < 0 ? half + first : half - last - lastSize;
    sliderPositionMax = intDirection < 0 ? -last - half - lastSize : first - half;
}

void SlideList::SetMovementBlock()
{
    if (snapMode == SnapMode::CurrentPage)
    {
        hasEnoughElementsForMovement = elements.size() > 1;
        return;
    }
    const ListElement& first = *elements.front();
    const ListElement& last = *elements.back();
    const float length = std::abs(Along(first.Transform().LocalPosition()) -
                                  Along(last.Transform().LocalPosition())) +
                         Along(first.Size()) + Along(last.Size());
    hasEnoughElementsForMovement =
        movementBounds == ElementMovementBounds::Rotation && length > Along(visibleArea);
}

void SlideList::ResetSliderPlacement()
{
    const float start = intDirection < 0 ? sliderPositionMin : sliderPositionMax;
    SetAlong(currentPosition, start);
    SetAlong(desiredPosition, start);
    MoveList();
}

// --- Dragging

bool SlideList::IsDragging() const
{
    constexpr float leastDistance = 2.0f;
    return isDragging && std::abs(fingerDistance) > leastDistance;
}

void SlideList::SetDesiredPosition(const Vector3& position)
{
    desiredPosition = position;
    const float along = Along(position);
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
    if (softBoundsLimit > 0.0f)
    {
        SetDesiredPosition(position);
    }
    else
    {
        desiredPosition = position;
    }
}

bool SlideList::CanBeDragged() const
{
    return enableDrag && hasEnoughElementsForMovement && !elements.empty();
}

void SlideList::HandleObserverColliderBeginMove(ObserverTouch&)
{
    if (!CanBeDragged())
    {
        return;
    }
    previousRealTime = engine::Time::Real();
    fingerVelocity = 0.0f;
    isMoving = true;
    isDragging = true;
    startingFocusedElement = CalculateCurrentElement();
    BeginMove();
}

void SlideList::HandleObserverColliderMoving(ObserverTouch& touch)
{
    if (!CanBeDragged())
    {
        return;
    }
    const float way = Along(touch.deltaWorldPosition);
    SlideTo(Along(desiredPosition) + way);
    const double now = engine::Time::Real();
    const auto elapsed = static_cast<float>(now - previousRealTime);
    fingerVelocity = elapsed > 0.0f ? way / elapsed : 0.0f;
    fingerDistance += way;
    previousRealTime = now;
}

void SlideList::HandleObserverColliderEndMove(ObserverTouch&)
{
    if (!isMoving)
    {
        return;
    }
    if (!elements.empty()) // nobody has cleared the list under the finger
    {
        SnapList();
    }
    isMoving = false;
    isAutoAnimatingList = true;
}

void SlideList::HandleObserverColliderTouchCancel(ObserverTouch& touch)
{
    // A button on the list also cancels when the finger goes on to drag.
    if (touch.currentState == FingerState::Canceled)
    {
        HandleObserverColliderEndMove(touch);
    }
}

void SlideList::OnLateFrame()
{
    if (isDragging && !isMoving)
    {
        isDragging = false;
        fingerDistance = 0.0f;
        EndDrag();
    }
}

void SlideList::SnapList()
{
    if (snapMode == SnapMode::CurrentPage)
    {
        ClampPositionToPage();
    }
    else
    {
        ClampPositionToBounds();
    }
}

bool SlideList::ClampPositionToBounds()
{
    const float along = Along(desiredPosition);
    if (movementBounds != ElementMovementBounds::ListBounds ||
        (along >= sliderPositionMin && along <= sliderPositionMax))
    {
        return false;
    }
    SetAlong(desiredPosition, along < sliderPositionMin ? sliderPositionMin : sliderPositionMax);
    return true;
}

void SlideList::ClampPositionToPage()
{
    if (ClampPositionToBounds())
    {
        return;
    }
    int page = CalculateCurrentElement();
    if (std::abs(fingerVelocity) > changeFingerVelocity)
    {
        // A flick goes exactly one page on from where the drag began.
        const int way = fingerVelocity >= 0.0f ? 1 : -1;
        if (movementBounds == ElementMovementBounds::Rotation)
        {
            page = startingFocusedElement - intDirection * way;
        }
        else
        {
            const int side = intDirection > 0 ? -1 : 1;
            const int last = static_cast<int>(elements.size()) - 1;
            page = side * std::clamp(side * (startingFocusedElement + way), 0, last);
        }
    }
    SlideTo(CalculateDesiredPositionForElement(page));
    TellSnapped(page);
}

void SlideList::TellSnapped(int index)
{
    if (index < 0 || index >= static_cast<int>(elements.size()) || !Snapped.HasHandlers())
    {
        return;
    }
    const auto found = std::find(startElements.begin(), startElements.end(),
                                 elements[static_cast<std::size_t>(index)]);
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
    if (movementBounds == ElementMovementBounds::ListBounds)
    {
        return Along(visibleArea) * static_cast<float>(index);
    }
    const auto place = std::min(static_cast<std::size_t>(std::abs(index)), elementData.size() - 1);
    return Along(currentPosition) - Along(elementData[place].currentLocalPosition);
}

int SlideList::CalculateCurrentElement() const
{
    if (movementBounds == ElementMovementBounds::ListBounds)
    {
        return engine::RoundToInt(Along(desiredPosition) / Along(visibleArea));
    }
    const auto nearest =
        std::min_element(elementData.begin(), elementData.end(),
                         [this](const ElementData& left, const ElementData& right) {
                             return std::abs(Along(left.currentLocalPosition)) <
                                    std::abs(Along(right.currentLocalPosition));
                         });
    return static_cast<int>(nearest - elementData.begin());
}

void SlideList::OnFocusChange()
{
    const auto index = static_cast<std::size_t>(std::abs(CalculateCurrentElement()));
    if (index < elements.size() && elements[index] != nullptr)
    {
        FocusChange(*elements[index]);
    }
}

void SlideList::SetCurrentElement(int index, bool animate)
{
    if (elements.empty())
    {
        return;
    }
    const int element = std::clamp(index, 0, static_cast<int>(elements.size()) - 1);
    SlideTo(CalculateDesiredPositionForElement(-intDirection * element));
    isAutoAnimatingList = true;
    BeginMove();
    if (!animate)
    {
        SetAlong(currentPosition, Along(desiredPosition));
        LayOut();
        OnFocusChange();
    }
}

void SlideList::SetCurrentElement(int index)
{
    TellSnapped(index);
    SetCurrentElement(index, true);
}

void SlideList::SetCurrentElement(const Ref<ListElement>& element, bool animate)
{
    const auto found = std::find(elements.begin(), elements.end(), element);
    const auto index = static_cast<int>(found - elements.begin());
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
    SetCurrentElement(startElements[static_cast<std::size_t>(index)], animate);
}

void SlideList::SwitchToElementByOne(int step)
{
    SetCurrentElement(std::abs(CalculateCurrentElement()) + (step < 0 ? -1 : 1));
}

// --- Moving

void SlideList::MoveList()
{
    Animate();
    LayOut();
}

void SlideList::Animate()
{
    constexpr float restDistance = 0.05f;
    constexpr float focusDistance = 2.0f;
    const float distance = std::abs(Along(currentPosition) - Along(desiredPosition));
    const double now = engine::Time::Real();
    const auto elapsed = static_cast<float>(now - std::exchange(realTime, now));
    isAnimating = distance > restDistance;
    if (isAnimating)
    {
        currentPosition = Lerp(currentPosition, desiredPosition, elapsed * slideSpeedBase);
    }
    if (isMoving)
    {
        return;
    }
    if (!isAnimating)
    {
        currentPosition = desiredPosition;
    }
    if (distance < focusDistance && std::exchange(isAutoAnimatingList, false))
    {
        OnFocusChange();
    }
}

void SlideList::LayOut()
{
    if (slideMode == SlideMode::Wheel)
    {
        LayOutWheel();
    }
    else if (parent->LocalPosition() != currentPosition)
    {
        parent->SetLocalPosition(currentPosition);
    }
}

SlideList::WheelPlace SlideList::PlaceInWheel(std::size_t index, float half, const Vector3& moved)
{
    ElementData& data = elementData[index];
    const float size = Along(data.initialSize);
    float factor = 1.0f;
    float pull = 0.0f;
    if (scale)
    {
        constexpr float leastFactor = 0.3f;
        const float fromMiddle = Along(data.currentLocalPosition) + Along(parent->LocalPosition());
        factor = std::clamp(1.0f - std::abs(fromMiddle) / (2.0f * half), leastFactor, 1.0f);
        pull =
            (fromMiddle >= 0.0f ? -1.0f : 1.0f) * (1.0f - factor) * (1.0f - factor) * 2.0f * size;
        elements[index]->Transform().SetLocalScale(
            {factor * data.initialScale.x, factor * data.initialScale.y, data.initialScale.z});
    }
    data.currentLocalPosition += moved;

    constexpr float tolerance = 0.1f;
    const float position = Along(data.currentLocalPosition) + pull;
    return {position, factor * size / 2.0f + position + tolerance >= -half,
            position - size / 2.0f - tolerance <= half};
}

void SlideList::LayOutWheel()
{
    if (boxCollider == nullptr)
    {
        return;
    }
    const float half = Along(boxCollider->Size()) / 2.0f;
    for (std::size_t round = 0; round <= elements.size(); ++round)
    {
        // What hides at one end is shared out evenly between both.
        constexpr int tolerated = 2;
        const int surplus = PlaceWheelElements(half);
        if (std::abs(surplus) <= tolerated)
        {
            return;
        }
        for (int carried = std::abs(surplus) / 2 + 1; carried > 0; --carried)
        {
            surplus > 0 ? CarryToEnd(half) : CarryToStart(half);
        }
    }
}

int SlideList::PlaceWheelElements(float half)
{
    const Vector3 moved = currentPosition - lastPosition;
    lastPosition = currentPosition;
    int first = -1; // of those in the window
    int last = -1;
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        const WheelPlace place = PlaceInWheel(index, half, moved);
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
    return first + last - static_cast<int>(elements.size()) + 1;
}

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
    SetAlong(moved.currentLocalPosition,
             Along(neighbour.currentLocalPosition) +
                 side * (Along(neighbour.initialSize) / 2.0f + Along(moved.initialSize) / 2.0f +
                         elementMargin));
    engine::Transform& element = elements[index]->Transform();
    Vector3 parked = element.LocalPosition();
    SetAlong(parked, side * (half + Along(moved.initialSize) / 2.0f));
    element.SetLocalPosition(parked);
}

// --- The window

void SlideList::SetVisibleArea(const Vector2& area)
{
    if (area == visibleArea)
    {
        return;
    }
    visibleArea = area;
    if (matchColliderToVisibleArea && boxCollider != nullptr)
    {
        boxCollider->SetSize({area.x, area.y, 0.0f});
    }
    if (createBlockingColliders && blockingColliders.front() != nullptr)
    {
        PlaceBlockers();
    }
    ListVisibleAreaChanged(area);
}

void SlideList::CreateBlockers()
{
    engine::SceneObject& blockers = engine::SceneObject::Create("CollisionBlockers", &Transform());
    int number = 1;
    for (Ref<engine::BoxCollider>& blocker : blockingColliders)
    {
        engine::SceneObject& object = engine::SceneObject::Create(
            "CollisionBlocker" + std::to_string(number), &blockers.Transform());
        object.SetLayer(Object().Layer());
        blocker = &object.AddComponent<engine::BoxCollider>();
        object.AddComponent<ObserverCollider>();
        ++number;
    }
    PlaceBlockers();
}

void SlideList::PlaceBlockers()
{
    const float screen = Along(PlacementManager::Instance().ScreenWorldExtents());
    const Vector3 listScale = Transform().LocalScale();
    const auto unscaled = [&](const Vector3& value) {
        return Vector3{value.x / listScale.x, value.y / listScale.y, value.z};
    };
    const Vector3 size = unscaled(boxCollider->Size());
    const Vector3 centre = unscaled(boxCollider->Centre());
    const float middle = Along(Transform().LocalPosition()) + Along(centre);
    for (std::size_t index = 0; index < blockingColliders.size(); ++index)
    {
        const float side = index == 0 ? 1.0f : -1.0f;
        const float length = std::max(screen - side * middle - Along(size) / 2.0f, 0.0f);
        Vector3 blockerSize = size;
        SetAlong(blockerSize, length);
        blockerSize.z = 0.0f;
        Vector3 position = centre;
        SetAlong(position, Along(centre) + side * (Along(size) / 2.0f + length / 2.0f));
        position.z = -0.9f;
        blockingColliders[index]->SetSize(blockerSize);
        blockingColliders[index]->Transform().SetLocalPosition(position);
    }
}
