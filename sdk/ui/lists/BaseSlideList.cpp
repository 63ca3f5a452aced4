#include "sdk/ui/lists/BaseSlideList.h"

#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/BasePlacementManager.h"
#include "sdk/ui/touch/BaseObserverCollider.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <cmath>

using engine::Ref;
using engine::Vector2;
using engine::Vector3;

void BaseSlideList::Describe(engine::TypeBuilder<BaseSlideList>& type)
{
    type.Field("visibleArea", &BaseSlideList::visibleArea)
        .Field("matchColliderToVisibleArea", &BaseSlideList::matchColliderToVisibleArea)
        .Field("createBlockingColliders", &BaseSlideList::createBlockingColliders)
        .Field("alignment", &BaseSlideList::alignment)
        .Field("direction", &BaseSlideList::direction)
        .Field("elementMargin", &BaseSlideList::elementMargin)
        .Field("depthElementOffset", &BaseSlideList::depthElementOffset)
        .Field("slideSpeedBase", &BaseSlideList::slideSpeedBase)
        .Field("changeFingerVelocity", &BaseSlideList::changeFingerVelocity);
}

// --- Set-up

void BaseSlideList::OnCreate()
{
    MatchCollider();
    parent = &engine::SceneObject::Create("Parent", &Transform()).Transform();
}

void BaseSlideList::OnFirstFrame()
{
    MatchCollider(); // whoever has made the list may have set it up only now
    if (const Ref<BaseObserverCollider> touchable = GetComponent<BaseObserverCollider>())
    {
        SetColliderEvents(*touchable);
    }
}

void BaseSlideList::SetColliderEvents(BaseObserverCollider& touchable)
{
    RemoveColliderEvents(touchable); // it may have been in the list before
    touchable.cancelOnExitCollider = false;
    touchable.BeginMove.Add(this, &BaseSlideList::HandleObserverColliderBeginMove);
    touchable.Moving.Add(this, &BaseSlideList::HandleObserverColliderMoving);
    touchable.EndMove.Add(this, &BaseSlideList::HandleObserverColliderEndMove);
    touchable.TouchCancel.Add(this, &BaseSlideList::HandleObserverColliderTouchCancel);
}

void BaseSlideList::RemoveColliderEvents(BaseObserverCollider& touchable)
{
    touchable.BeginMove.Remove(this, &BaseSlideList::HandleObserverColliderBeginMove);
    touchable.Moving.Remove(this, &BaseSlideList::HandleObserverColliderMoving);
    touchable.EndMove.Remove(this, &BaseSlideList::HandleObserverColliderEndMove);
    touchable.TouchCancel.Remove(this, &BaseSlideList::HandleObserverColliderTouchCancel);
}

void BaseSlideList::SetUpelementsColliders(const ListElement& element)
{
    for (const Ref<BaseObserverCollider>& touchable :
         element.GetComponentsInChildren<BaseObserverCollider>())
    {
        SetColliderEvents(*touchable);
    }
}

void BaseSlideList::DisconnectElementsColliders(const ListElement& element)
{
    for (const Ref<BaseObserverCollider>& touchable :
         element.GetComponentsInChildren<BaseObserverCollider>())
    {
        RemoveColliderEvents(*touchable);
    }
}

// --- Elements

void BaseSlideList::Append(ListElement& element)
{
    element.slideList = this;
    element.Transform().SetParent(parent.Get());
    Vector3 position{0.0f, 0.0f, depthElementOffset};
    SetAlong(position, NextPosition(element));
    elements.emplace_back(&element);
    element.Transform().SetLocalPosition(position);
    OnElementPlaced(elements.size() - 1, position);
    SetMovementBounds(Along(position));
    element.Object().SetLayerWithChildren(Object().Layer());
    SetUpelementsColliders(element);
}

float BaseSlideList::NextPosition(const ListElement& element) const
{
    const auto side = static_cast<float>(IntDirection());
    if (HasPages())
    {
        return Along(visibleArea) * static_cast<float>(elements.size()) * side;
    }
    if (elements.empty())
    {
        return 0.0f;
    }
    const float sizes = Along(elements.back()->Size()) + Along(element.Size());
    return PositionOfLastElement() + (sizes / 2.0f + elementMargin) * side;
}

float BaseSlideList::PositionOfLastElement() const
{
    return Along(elements.back()->Transform().LocalPosition());
}

void BaseSlideList::ClearList()
{
    for (const Ref<ListElement>& element : elements)
    {
        if (element != nullptr)
        {
            DisconnectElementsColliders(*element);
        }
    }
    isMoving = false; // the finger may lie on an element, of which nobody hears any more
    SetAlong(currentPosition, 0.0f);
    SetAlong(desiredPosition, 0.0f);
    elements.clear();
    LayOut();
    ListCleared();
}

void BaseSlideList::SetMovementBounds(float last)
{
    if (SnapsToPages())
    {
        sliderPositionMin = IntDirection() < 0 ? 0.0f : -last;
        sliderPositionMax = IntDirection() < 0 ? -last : 0.0f;
        hasEnoughElementsForMovement = elements.size() > 1;
        return;
    }
    // The first and the last element reach the window's edges.
    const ListElement& firstElement = *elements.front();
    const ListElement& lastElement = *elements.back();
    const float half = Along(visibleArea) / 2.0f;
    const auto side = static_cast<float>(IntDirection());
    const float first = Along(firstElement.Size()) * side / 2.0f;
    const float lastSize = Along(lastElement.Size()) * side / 2.0f;
    sliderPositionMin = IntDirection() < 0 ? half + first : half - last - lastSize;
    sliderPositionMax = IntDirection() < 0 ? -last - half - lastSize : first - half;

    const float length = std::abs(Along(firstElement.Transform().LocalPosition()) -
                                  Along(lastElement.Transform().LocalPosition())) +
                         Along(firstElement.Size()) + Along(lastElement.Size());
    hasEnoughElementsForMovement = !HasPages() && length > Along(visibleArea);
}

float BaseSlideList::StartPosition() const
{
    return IntDirection() < 0 ? sliderPositionMin : sliderPositionMax;
}

// --- Dragging

void BaseSlideList::HandleObserverColliderBeginMove(ObserverTouch&)
{
    if (!CanBeDragged())
    {
        return;
    }
    previousRealTime = engine::Time::Real();
    fingerVelocity = 0.0f;
    isMoving = true;
    startingFocusedElement = CalculateCurrentElement();
    BeginMove();
}

void BaseSlideList::HandleObserverColliderMoving(ObserverTouch& touch)
{
    if (!isMoving || !CanBeDragged())
    {
        return;
    }
    const float way = Along(touch.deltaWorldPosition);
    SlideTo(Along(desiredPosition) + way);
    const double now = engine::Time::Real();
    const auto elapsed = static_cast<float>(now - previousRealTime);
    fingerVelocity = elapsed > 0.0f ? way / elapsed : 0.0f;
    previousRealTime = now;
}

void BaseSlideList::HandleObserverColliderEndMove(ObserverTouch&)
{
    if (!isMoving)
    {
        return;
    }
    SnapList();
    isMoving = false;
    isAutoAnimatingList = true;
}

void BaseSlideList::HandleObserverColliderTouchCancel(ObserverTouch& touch)
{
    // A button on the list also cancels when the finger goes on to drag.
    if (touch.currentState == FingerState::Canceled)
    {
        HandleObserverColliderEndMove(touch);
    }
}

void BaseSlideList::SnapList()
{
    if (SnapsToPages())
    {
        ClampPositionToPage();
    }
    else
    {
        ClampPositionToBounds();
    }
}

bool BaseSlideList::ClampPositionToBounds()
{
    const float along = Along(desiredPosition);
    if (!HasEnds() || (along >= sliderPositionMin && along <= sliderPositionMax))
    {
        return false;
    }
    if (sliderPositionMin > sliderPositionMax) // all elements fit into the window
    {
        SetAlong(desiredPosition, StartPosition());
        return true;
    }
    SetAlong(desiredPosition, along < sliderPositionMin ? sliderPositionMin : sliderPositionMax);
    return true;
}

float BaseSlideList::PositionOutOfBoundsDistance(const Vector3& position) const
{
    const float along = Along(position);
    return std::max({sliderPositionMin - along, along - sliderPositionMax, 0.0f});
}

void BaseSlideList::ClampPositionToPage()
{
    if (ClampPositionToBounds())
    {
        return;
    }
    int page = CalculateCurrentElement();
    if (std::abs(fingerVelocity) > changeFingerVelocity)
    {
        page = PageAfterFlick(fingerVelocity >= 0.0f ? 1 : -1);
    }
    SlideTo(CalculateDesiredPositionForElement(page));
    OnSnapped(page);
}

int BaseSlideList::PageAfterFlick(int way) const
{
    const int side = IntDirection() > 0 ? -1 : 1;
    const int last = static_cast<int>(elements.size()) - 1;
    return side * std::clamp(side * (startingFocusedElement + way), 0, last);
}

// --- Choosing

float BaseSlideList::CalculateDesiredPositionForElement(int index) const
{
    return Along(visibleArea) * static_cast<float>(index);
}

int BaseSlideList::CalculateCurrentElement() const
{
    return engine::RoundToInt(Along(desiredPosition) / Along(visibleArea));
}

void BaseSlideList::SetCurrentElement(int index, bool animate)
{
    if (elements.empty())
    {
        return;
    }
    const int element = std::clamp(index, 0, static_cast<int>(elements.size()) - 1);
    SlideTo(CalculateDesiredPositionForElement(-IntDirection() * element));
    isAutoAnimatingList = true;
    BeginMove();
    if (!animate)
    {
        SetAlong(currentPosition, Along(desiredPosition));
        LayOut();
        OnFocusChange();
    }
}

// --- Moving

void BaseSlideList::MoveList()
{
    Animate();
    LayOut();
}

void BaseSlideList::Animate()
{
    constexpr float restDistance = 0.05f;
    const float distance = std::abs(Along(currentPosition) - Along(desiredPosition));
    const double now = engine::Time::Real();
    const auto elapsed = static_cast<float>(now - std::exchange(realTime, now));
    isAnimating = distance > restDistance;
    if (isAnimating)
    {
        currentPosition = Lerp(currentPosition, desiredPosition, elapsed * slideSpeedBase);
    }
    else if (!isMoving)
    {
        currentPosition = desiredPosition;
    }
    if (!isMoving)
    {
        OnApproach(distance);
    }
}

void BaseSlideList::LayOut()
{
    if (parent->LocalPosition() != currentPosition)
    {
        parent->SetLocalPosition(currentPosition);
    }
}

// --- The window

Ref<engine::BoxCollider> BaseSlideList::BoxCol() const
{
    return GetComponent<engine::BoxCollider>();
}

void BaseSlideList::MatchCollider()
{
    const Ref<engine::BoxCollider> boxCollider = BoxCol();
    if (matchColliderToVisibleArea && boxCollider != nullptr)
    {
        boxCollider->SetSize({visibleArea.x, visibleArea.y, 0.0f});
    }
}

engine::Bounds BaseSlideList::Window() const
{
    return {BoxCol()->Centre(), BoxCol()->Size()};
}

void BaseSlideList::SetVisibleArea(const Vector2& area)
{
    if (area == visibleArea)
    {
        return;
    }
    const int focused = HasPages() ? CalculateCurrentElement() : 0;
    visibleArea = area;
    MatchCollider();
    if (HasPages() && !elements.empty())
    {
        PlacePages();
        SetAlong(desiredPosition, CalculateDesiredPositionForElement(focused));
        SetAlong(currentPosition, Along(desiredPosition));
        LayOut();
    }
    else if (!elements.empty())
    {
        SetMovementBounds(PositionOfLastElement());
        ClampPositionToBounds();
    }
    if (createBlockingColliders && blockingColliders.front() != nullptr)
    {
        PlaceBlockers();
    }
    ListVisibleAreaChanged(area);
}

void BaseSlideList::PlacePages()
{
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        engine::Transform& element = elements[index]->Transform();
        Vector3 position = element.LocalPosition();
        SetAlong(position, Along(visibleArea) * static_cast<float>(index) *
                               static_cast<float>(IntDirection()));
        element.SetLocalPosition(position);
        OnElementPlaced(index, position);
    }
    SetMovementBounds(Along(elements.back()->Transform().LocalPosition()));
}

void BaseSlideList::CreateBlockers()
{
    engine::SceneObject& blockers = engine::SceneObject::Create("CollisionBlockers", &Transform());
    int number = 1;
    for (Ref<engine::BoxCollider>& blocker : blockingColliders)
    {
        engine::SceneObject& object = engine::SceneObject::Create(
            "CollisionBlocker" + std::to_string(number), &blockers.Transform());
        object.SetLayer(Object().Layer());
        blocker = &object.AddComponent<engine::BoxCollider>();
        MakeTouchable(object);
        ++number;
    }
}

void BaseSlideList::PlaceBlockers()
{
    if (blockingColliders.front() == nullptr)
    {
        CreateBlockers();
    }
    const float screen = Along(Placement().ScreenWorldExtents());
    const Vector3 listScale = Transform().LocalScale();
    const auto unscaled = [&](const Vector3& value) {
        return Vector3{value.x / listScale.x, value.y / listScale.y, value.z};
    };
    const Vector3 size = unscaled(Window().size);
    const Vector3 centre = unscaled(Window().centre);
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
