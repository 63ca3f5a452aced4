#pragma once

#include "sdk/ui/lists/BaseSlideList.h"

/// A list on the SDK's own screens: pages, or elements side by side.
class SlideListPMGUI final : public BaseSlideList
{
public:
    enum class SnapMode : std::int32_t
    {
        None = 0,        ///< elements and list stay where they are put
        CurrentPage = 1, ///< each element is a page
        ListBounds = 2   ///< elements stand side by side, and fill the window up to its edges
    };

    static void Describe(engine::TypeBuilder<SlideListPMGUI>& type);

    void AddElementRange(const std::vector<engine::Ref<ListElement>>& range) override;
    void AddElement(ListElement& element);

    /// Destroys the elements.
    void ClearList() override;

    using BaseSlideList::SetCurrentElement;
    void SetCurrentElement(int element) { SetCurrentElement(element, !blockMoving); }
    void SwitchToElementByOne(int direction);

    /// On the way to the first element.
    void ResetSliderPlacement();

    engine::Event<int> FocusChange; ///< the number of the element

    void OnFirstFrame() override;

    SnapMode snapMode = SnapMode::CurrentPage;
    bool blockMoving = false; ///< fingers don't move it, and it goes elsewhere at once

private:
    bool HasPages() const override { return snapMode == SnapMode::CurrentPage; }
    bool SnapsToPages() const override { return snapMode == SnapMode::CurrentPage; }
    bool HasEnds() const override { return snapMode != SnapMode::None; }
    engine::Bounds Window() const override;
    const BasePlacementManager& Placement() const override;
    void MakeTouchable(engine::SceneObject& object) const override;
    void OnFocusChange() override;
    void OnApproach(float distance) override;

    bool CanBeDragged() const override { return !blockMoving && BaseSlideList::CanBeDragged(); }
    float NextPosition(const ListElement& element) const override;
    void SetMovementBounds(float last) override;
};
void Describe(engine::TypeBuilder<SlideListPMGUI::SnapMode>& type);
