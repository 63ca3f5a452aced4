#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/app/StoringTessel.h"
#include "game/ui/lists/Alignment.h"

#include <array>
#include <cstdint>
#include <vector>

namespace engine
{
class BoxCollider;
}
class ListElement;
class ObserverCollider;
class ObserverTouch;

/// Where the next element stands: towards larger or smaller coordinates, from the left or the top.
enum class Direction : std::int32_t
{
    Decreasing = -1,
    Increasing = 1
};
void Describe(engine::TypeBuilder<Direction>& type);

/// A list that the player drags: a strip of pages, or a wheel without ends. It comes to rest on an
/// element. Positions are those within the list, in units of the interface; "along" means along x
/// or y, as the list is aligned. Runs on while the game is paused.
class SlideList final : public StoringTessel
{
public:
    enum class SlideMode : std::int32_t
    {
        Together = 0, ///< all elements move as one
        Wheel = 1     ///< what leaves at one end comes in again at the other
    };

    enum class SnapMode : std::int32_t
    {
        None = 0,
        CurrentPage = 1
    };

    enum class ElementMovementBounds : std::int32_t
    {
        ListBounds = 0, ///< each element is a page, and the list has ends
        Rotation = 1    ///< elements stand side by side; for wheels
    };

    static void Describe(engine::TypeBuilder<SlideList>& type);

    // --- Elements

    void AddElementRange(const std::vector<engine::Ref<ListElement>>& range);
    void AddElement(ListElement& element);
    void AddElementWithoutUpdating(ListElement& element);

    /// Forgets the elements; their objects stay.
    void ClearList();
    const std::vector<engine::Ref<ListElement>>& Elements() const { return elements; }

    // --- Choosing

    /// The number of the element in focus; below 0 where the list grows the other way.
    int CalculateCurrentElement() const;

    void SetCurrentElement(int index);
    void SetCurrentElement(int index, bool animate);
    void SetCurrentElement(const engine::Ref<ListElement>& element, bool animate);

    /// By the order in which the elements were added, which a wheel changes.
    void SetOriginalElemnet(int index, bool animate);
    void SwitchToElementByOne(int step);

    // --- State

    const engine::Vector2& VisibleArea() const { return visibleArea; }
    void SetVisibleArea(const engine::Vector2& area);
    const engine::Vector3& DesiredPosition() const { return desiredPosition; }
    void SetDesiredPosition(const engine::Vector3& position);
    bool IsDragging() const;
    bool IsAnimating() const { return isAnimating; }
    engine::Ref<engine::BoxCollider> BoxCol() const { return boxCollider; }

    /// Lets a collider drag the list, or no longer.
    void SetColliderEvents(ObserverCollider& touchable);
    void RemoveColliderEvents(ObserverCollider& touchable);
    void SetUpelementsColliders(const ListElement& element);
    void DisconnectElementsColliders(const ListElement& element);

    /// Moves on towards the desired position, as every frame does.
    void MoveList();

    engine::Event<> BeginMove;
    engine::Event<> EndDrag;
    engine::Event<> ListCreated;
    engine::Event<> ListCleared;
    engine::Event<ListElement&> FocusChange;
    engine::Event<ListElement&> ElementAdded;
    engine::Event<int> Snapped; ///< by the order in which the elements were added
    engine::Event<const engine::Vector2&> ListVisibleAreaChanged;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override { MoveList(); }
    void OnLateFrame() override;

    // --- Settings

    engine::Vector2 visibleArea{175.0f, 118.0f};
    bool matchColliderToVisibleArea = true;
    bool createBlockingColliders = true; ///< nothing beside the window can be touched
    float softBoundsLimit = 0.0f;        ///< how far one can drag beyond the ends, as a factor
    bool enableDrag = true;
    Alignment alignment = Alignment::Horizontal;
    Direction direction = Direction::Increasing;
    SlideMode slideMode = SlideMode::Together;
    SnapMode snapMode = SnapMode::CurrentPage;
    ElementMovementBounds movementBounds = ElementMovementBounds::ListBounds;
    float elementMargin = 1.0f;
    float depthElementOffset = -0.2f;
    float slideListYOffset = 0.0f;
    bool scale = false; ///< a wheel's elements shrink away from the middle
    bool manuallySetFirstElement = false;
    float slideSpeedBase = 12.0f;
    float changeFingerVelocity = 30.0f; ///< faster than this is a flick, units/s

private:
    struct ElementData
    {
        engine::Vector3 currentLocalPosition;
        engine::Vector2 initialSize;
        engine::Vector3 initialScale;
    };

    /// Where an element of a wheel is to be seen.
    struct WheelPlace
    {
        float position = 0.0f;
        bool isClearOfStart = false;
        bool isClearOfEnd = false;
    };

    float Along(const engine::Vector2& vector) const;
    float Along(const engine::Vector3& vector) const;
    void SetAlong(engine::Vector3& vector, float value) const;

    bool CanBeDragged() const;
    void HandleObserverColliderBeginMove(ObserverTouch& touch);
    void HandleObserverColliderMoving(ObserverTouch& touch);
    void HandleObserverColliderEndMove(ObserverTouch& touch);
    void HandleObserverColliderTouchCancel(ObserverTouch& touch);

    void SetMovementBounds(float last);
    void SetMovementBlock();
    void ResetSliderPlacement();
    void SlideTo(float along);
    void SnapList();
    bool ClampPositionToBounds();
    void ClampPositionToPage();
    float CalculateDesiredPositionForElement(int index) const;
    void OnFocusChange();
    void TellSnapped(int index);

    void Animate();
    void LayOut();
    void LayOutWheel();

    /// Places all elements in a window of twice that length. The result says how many more are
    /// hidden at the start than at the end.
    int PlaceWheelElements(float half);
    WheelPlace PlaceInWheel(std::size_t index, float half, const engine::Vector3& moved);

    /// Puts an element of the wheel from one end to the other.
    void CarryToEnd(float half);
    void CarryToStart(float half);

    /// Puts the first or last element next to its neighbour, out of sight.
    void ParkBeside(const ElementData& neighbour, std::size_t index, float half);

    void CreateBlockers();
    void PlaceBlockers();

    std::vector<engine::Ref<ListElement>> elements;
    std::vector<ElementData> elementData;
    std::vector<engine::Ref<ListElement>> startElements; ///< in the order of adding
    int intDirection = 1;
    engine::Ref<engine::Transform> parent; ///< carries the elements
    engine::Vector3 desiredPosition;
    engine::Vector3 currentPosition;
    engine::Vector3 lastPosition;
    float sliderPositionMin = 0.0f;
    float sliderPositionMax = 0.0f;
    bool hasEnoughElementsForMovement = true;

    bool isMoving = false;            ///< a finger drags
    bool isDragging = false;          ///< the end of the drag has not been told
    bool isAutoAnimatingList = false; ///< on its way to an element
    bool isAnimating = false;
    float fingerVelocity = 0.0f;
    float fingerDistance = 0.0f;
    int startingFocusedElement = 0;
    double previousRealTime = 0.0;
    double realTime = 0.0;
    engine::Ref<engine::BoxCollider> boxCollider;
    std::array<engine::Ref<engine::BoxCollider>, 2> blockingColliders;
};
void Describe(engine::TypeBuilder<SlideList::SlideMode>& type);
void Describe(engine::TypeBuilder<SlideList::SnapMode>& type);
void Describe(engine::TypeBuilder<SlideList::ElementMovementBounds>& type);
