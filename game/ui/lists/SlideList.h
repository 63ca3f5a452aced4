#pragma once

#include "sdk/ui/lists/BaseSlideList.h"

/// A list that the player drags: a strip of pages, or a wheel without ends. It comes to rest on an
/// element.
class SlideList final : public BaseSlideList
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

    SlideList() { slideSpeedBase = 12.0f; }

    // --- Elements

    void AddElementRange(const std::vector<engine::Ref<ListElement>>& range) override;
    void AddElement(ListElement& element);
    void AddElementWithoutUpdating(ListElement& element);

    /// Forgets the elements; their objects stay.
    void ClearList() override;

    // --- Choosing

    int CalculateCurrentElement() const override;

    using BaseSlideList::SetCurrentElement;
    void SetCurrentElement(int index);
    void SetCurrentElement(const engine::Ref<ListElement>& element, bool animate);

    /// By the order in which the elements were added, which a wheel changes.
    void SetOriginalElemnet(int index, bool animate);
    void SwitchToElementByOne(int step);

    // --- State

    void SetDesiredPosition(const engine::Vector3& position);
    bool IsDragging() const;

    engine::Event<> EndDrag;
    engine::Event<> ListCreated;
    engine::Event<ListElement&> FocusChange;
    engine::Event<int> Snapped; ///< by the order in which the elements were added

    void OnFirstFrame() override;
    void OnLateFrame() override;

    // --- Settings

    float softBoundsLimit = 0.0f; ///< how far one can drag beyond the ends, as a factor
    bool enableDrag = true;
    SlideMode slideMode = SlideMode::Together;
    SnapMode snapMode = SnapMode::CurrentPage;
    ElementMovementBounds movementBounds = ElementMovementBounds::ListBounds;
    float slideListYOffset = 0.0f;
    bool scale = false; ///< a wheel's elements shrink away from the middle
    bool manuallySetFirstElement = false;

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

    bool HasPages() const override { return movementBounds == ElementMovementBounds::ListBounds; }
    bool SnapsToPages() const override { return snapMode == SnapMode::CurrentPage; }
    bool HasEnds() const override { return movementBounds == ElementMovementBounds::ListBounds; }
    const BasePlacementManager& Placement() const override;
    void MakeTouchable(engine::SceneObject& object) const override;
    engine::Ref<ListElement> FocusedElement() const;
    void OnFocusChange() override;
    void OnApproach(float distance) override;
    void OnElementPlaced(std::size_t index, const engine::Vector3& position) override;
    float PositionOfLastElement() const override;
    int PageAfterFlick(int way) const override;
    void OnSnapped(int page) override;

    bool CanBeDragged() const override { return enableDrag && BaseSlideList::CanBeDragged(); }
    void HandleObserverColliderBeginMove(ObserverTouch& touch) override;
    void HandleObserverColliderMoving(ObserverTouch& touch) override;
    void SlideTo(float along) override;
    float CalculateDesiredPositionForElement(int index) const override;
    void LayOut() override;

    void ResetSliderPlacement();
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

    std::vector<ElementData> elementData;
    std::vector<engine::Ref<ListElement>> startElements; ///< in the order of adding
    engine::Vector3 lastPosition;
    bool isDragging = false;                 ///< the end of the drag has not been told
    engine::Ref<ListElement> focusedAtStart; ///< of the drag
    float fingerDistance = 0.0f;
};
void Describe(engine::TypeBuilder<SlideList::SlideMode>& type);
void Describe(engine::TypeBuilder<SlideList::SnapMode>& type);
void Describe(engine::TypeBuilder<SlideList::ElementMovementBounds>& type);
