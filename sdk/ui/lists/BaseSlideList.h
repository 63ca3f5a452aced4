#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "engine/core/Vector.h"
#include "sdk/ui/lists/Alignment.h"

#include <array>
#include <vector>

namespace engine
{
class BoxCollider;
}
class BaseObserverCollider;
class BasePlacementManager;
class ListElement;
class ObserverTouch;

/// A list that a finger drags. It comes to rest on a page, or between its ends. Positions are those
/// within the list, in units of the interface; "along" means along x or y, as the list is aligned.
/// Runs on while the game is paused.
class BaseSlideList : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BaseSlideList>& type);

    // --- Elements

    virtual void AddElementRange(const std::vector<engine::Ref<ListElement>>& range) = 0;
    virtual void ClearList();
    const std::vector<engine::Ref<ListElement>>& Elements() const { return elements; }

    // --- Choosing

    /// The number of the element in focus; below 0 where the list grows the other way.
    virtual int CalculateCurrentElement() const;

    void SetCurrentElement(int index, bool animate);

    // --- State

    const engine::Vector2& VisibleArea() const { return visibleArea; }

    /// The elements find their places in it; the one in focus stays there.
    void SetVisibleArea(const engine::Vector2& area);
    const engine::Vector3& DesiredPosition() const { return desiredPosition; }
    bool IsAnimating() const { return isAnimating; }
    engine::Ref<engine::BoxCollider> BoxCol() const; ///< null without one

    /// Lets a collider drag the list, or no longer.
    void SetColliderEvents(BaseObserverCollider& touchable);
    void RemoveColliderEvents(BaseObserverCollider& touchable);
    void SetUpelementsColliders(const ListElement& element);
    void DisconnectElementsColliders(const ListElement& element);

    /// Moves on towards the desired position, as every frame does.
    void MoveList();

    /// Brings the desired position to where the list may come to rest: to a page, or between its
    /// ends, which tells whether it lay beyond them.
    void SnapList();
    void ClampPositionToPage();
    bool ClampPositionToBounds();

    /// How far a position lies beyond the ends; 0 between them.
    float PositionOutOfBoundsDistance(const engine::Vector3& position) const;

    engine::Event<> BeginMove;
    engine::Event<> ListCleared;
    engine::Event<ListElement&> ElementAdded;
    engine::Event<const engine::Vector2&> ListVisibleAreaChanged;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override { MoveList(); }

    // --- Settings

    engine::Vector2 visibleArea{175.0f, 118.0f};
    bool matchColliderToVisibleArea = true;
    bool createBlockingColliders = true; ///< nothing beside the window can be touched
    Alignment alignment = Alignment::Horizontal;
    Direction direction = Direction::Increasing;
    float elementMargin = 1.0f;
    float depthElementOffset = -0.2f;
    float slideSpeedBase = 10.0f;
    float changeFingerVelocity = 30.0f; ///< faster than this is a flick, units/s

protected:
    float Along(const engine::Vector2& vector) const { return ::Along(vector, alignment); }
    float Along(const engine::Vector3& vector) const { return ::Along(vector, alignment); }
    void SetAlong(engine::Vector3& vector, float value) const
    {
        ::SetAlong(vector, alignment, value);
    }

    /// 1 where the list grows along its axis, -1 where it grows against it.
    int IntDirection() const
    {
        return static_cast<int>(direction) * (alignment == Alignment::Horizontal ? 1 : -1);
    }

    /// Takes an element in behind the others.
    void Append(ListElement& element);

    /// Where the list stands when its first element is in view.
    float StartPosition() const;

    virtual bool CanBeDragged() const { return hasEnoughElementsForMovement && !elements.empty(); }
    virtual void HandleObserverColliderBeginMove(ObserverTouch& touch);
    virtual void HandleObserverColliderMoving(ObserverTouch& touch);
    void HandleObserverColliderEndMove(ObserverTouch& touch);

    /// Where an element is put behind the others, along.
    virtual float NextPosition(const ListElement& element) const;

    /// How far the list can move, now that the last element stands there.
    virtual void SetMovementBounds(float last);

    /// Brings the desired position there.
    virtual void SlideTo(float along) { SetAlong(desiredPosition, along); }

    /// The desired position that brings an element into focus.
    virtual float CalculateDesiredPositionForElement(int index) const;

    /// The page next to the one where a flick began.
    virtual int PageAfterFlick(int way) const;

    /// Brings the elements to the current position.
    virtual void LayOut();

    /// Keeps fingers off what lies beside the window.
    void PlaceBlockers();

    std::vector<engine::Ref<ListElement>> elements;
    engine::Ref<engine::Transform> parent; ///< carries the elements
    engine::Vector3 desiredPosition;
    engine::Vector3 currentPosition;
    float sliderPositionMin = 0.0f;
    float sliderPositionMax = 0.0f;
    bool hasEnoughElementsForMovement = true;
    bool isMoving = false;            ///< a finger drags
    bool isAutoAnimatingList = false; ///< on its way to an element
    int startingFocusedElement = 0;

private:
    /// Each element is a page as large as the window; else they stand side by side.
    virtual bool HasPages() const = 0;

    /// Whether it comes to rest on a page.
    virtual bool SnapsToPages() const = 0;

    /// Whether it comes to rest between its ends.
    virtual bool HasEnds() const = 0;

    virtual const BasePlacementManager& Placement() const = 0;

    /// Lets an object take touches.
    virtual void MakeTouchable(engine::SceneObject& object) const = 0;

    /// Tells which element is in focus.
    virtual void OnFocusChange() = 0;

    /// No finger drags, and the list is so far from where it wants to be.
    virtual void OnApproach(float distance) = 0;

    /// An element has its place, or another one, and nobody knows yet.
    virtual void OnElementPlaced(std::size_t /*index*/, const engine::Vector3& /*position*/) {}

    /// Where the last element stands, along.
    virtual float PositionOfLastElement() const;

    /// It will come to rest on a page.
    virtual void OnSnapped(int /*page*/) {}

    /// Where elements can be seen and touched, from the list's own position.
    virtual engine::Bounds Window() const;

    void HandleObserverColliderTouchCancel(ObserverTouch& touch);
    void Animate();
    void MatchCollider();
    void PlacePages();
    void CreateBlockers();

    bool isAnimating = false;
    float fingerVelocity = 0.0f;
    double previousRealTime = 0.0;
    double realTime = 0.0;
    std::array<engine::Ref<engine::BoxCollider>, 2> blockingColliders;
};
