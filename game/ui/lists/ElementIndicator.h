#pragma once

#include "engine/core/Component.h"

#include <vector>

class Button;
class ListElement;
class SlideList;
class SwitchButton;

/// A row of dots, one for each page of a list, between two buttons that turn the pages. A tap on a
/// dot goes to its page.
class ElementIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ElementIndicator>& type);

    void CreateIndicator();
    void PlaceIndicators();
    void SetIndicatorVisibility(bool state);
    const std::vector<engine::Ref<SwitchButton>>& Indicators() const { return indicators; }

    void OnCreate() override;

    engine::Ref<SlideList> slideList;
    engine::Ref<SwitchButton> indicatorModel; ///< the template of a dot
    engine::Ref<Button> buttonNext;           ///< may be absent, like the other
    engine::Ref<Button> buttonPrevius;
    float separation = 0.1f;        ///< between two dots, units
    float buttonsSeparation = 1.0f; ///< between the row and a button, units

private:
    /// @param side 1 after the row, -1 before it
    void PlaceButton(Button& button, float side, float rowEnd);
    void HandleElementAdded(ListElement& element);
    void HandleFocusChange(ListElement& element);
    void HandleListCleared();
    void HandleNext(Button& button);
    void HandlePrevious(Button& button);
    void HandleButtonPressed(Button& dot);

    std::vector<engine::Ref<SwitchButton>> indicators;
    engine::Ref<SwitchButton> currentIndicator;
    float indicatorSize = 0.0f; ///< width of a dot
};
