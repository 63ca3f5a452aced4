/*
 * Keeps a row of dots and two page buttons in step with a slide list. The list drives it by
 * events: an added element makes a dot and lays out the row again, a change of focus lights the
 * dot of the same index, and clearing removes the dots. Taps go the other way, as requests to the
 * list. All this rests on dots and elements having the same order.
 */
#include "game/ui/lists/ElementIndicator.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/lists/SlideList.h"
#include "sdk/ui/lists/ListElement.h"

#include <algorithm>
#include <cmath>

namespace
{

void Show(const engine::Ref<Button>& button, bool isShown)
{
    // Buttons may be absent, and without a template the row holds null dots.
    if (button != nullptr)
    {
        button->Object().SetActive(isShown);
    }
}

void Switch(const engine::Ref<SwitchButton>& dot, bool on)
{
    if (dot != nullptr)
    {
        dot->defaultState = on; // a new dot takes it in its first frame
        // Raises no event, because the dot only follows what the list has reported.
        dot->SetStateWithoutEvent(on);
    }
}

} // namespace

void ElementIndicator::Describe(engine::TypeBuilder<ElementIndicator>& type)
{
    type.Field("slideList", &ElementIndicator::slideList)
        .Field("indicatorModel", &ElementIndicator::indicatorModel)
        .Field("buttonNext", &ElementIndicator::buttonNext)
        .Field("buttonPrevius", &ElementIndicator::buttonPrevius)
        .Field("separation", &ElementIndicator::separation)
        .Field("buttonsSeparation", &ElementIndicator::buttonsSeparation);
}

void ElementIndicator::OnCreate()
{
    // Elements added before this subscription get no dot.
    slideList->ElementAdded.Add(this, &ElementIndicator::HandleElementAdded);
    slideList->FocusChange.Add(this, &ElementIndicator::HandleFocusChange);
    slideList->ListCleared.Add(this, &ElementIndicator::HandleListCleared);
    if (buttonNext != nullptr)
    {
        buttonNext->ButtonUp.Add(this, &ElementIndicator::HandleNext);
    }
    if (buttonPrevius != nullptr)
    {
        buttonPrevius->ButtonUp.Add(this, &ElementIndicator::HandlePrevious);
    }
}

void ElementIndicator::HandleNext(Button&)
{
    slideList->SwitchToElementByOne(1);
}

void ElementIndicator::HandlePrevious(Button&)
{
    slideList->SwitchToElementByOne(-1);
}

void ElementIndicator::HandleElementAdded(ListElement&)
{
    CreateIndicator();
    // A single page needs neither dots nor buttons; the second one brings them up.
    SetIndicatorVisibility(indicators.size() > 1);
    // Without the absolute value, a negative index would turn into a huge unsigned one.
    const auto focus = static_cast<std::size_t>(std::abs(slideList->CalculateCurrentElement()));
    if (focus < slideList->Elements().size())
    {
        // Must follow the call that shows everything, since it hides the button at an end again:
        // with two pages and the first in focus, only the next button remains.
        HandleFocusChange(*slideList->Elements()[focus]);
    }
}

void ElementIndicator::CreateIndicator()
{
    engine::Ref<SwitchButton> dot;
    if (indicatorModel != nullptr)
    {
        engine::SceneObject& copy = engine::Instantiate(indicatorModel->Object(), &Transform());
        copy.SetLayerWithChildren(Object().Layer());
        copy.SetActive(true);
        dot = copy.GetComponent<SwitchButton>();
        dot->ButtonUp.Add(this, &ElementIndicator::HandleButtonPressed);
        // Read after the copy is active, as a hidden object has no size. The newest dot's width is
        // used for the whole row.
        indicatorSize = copy.GetComponent<engine::Collider>()->Bounds().size.x;
    }
    // A null dot is added too, so that the count and the indexes still match the elements.
    indicators.push_back(dot);
    PlaceIndicators();
}

void ElementIndicator::PlaceIndicators()
{
    if (indicatorModel == nullptr)
    {
        return;
    }
    const float step = indicatorSize + separation;
    // Half the row, counting one gap per dot. Three dots of 0.4 with gaps of 0.1 give a step of
    // 0.5 and an end of 0.75, so their centres lie at -0.55, -0.05 and 0.45.
    const float rowEnd = static_cast<float>(indicators.size()) / 2.0f * step;
    for (std::size_t index = 0; index < indicators.size(); ++index)
    {
        const float place = indicatorSize / 2.0f + static_cast<float>(index) * step - rowEnd;
        // Not checked for null: each dot in the row must have been made from a template.
        indicators[index]->Transform().SetLocalPosition({place, 0.0f, 0.0f});
    }
    if (buttonNext != nullptr)
    {
        PlaceButton(*buttonNext, 1.0f, rowEnd);
    }
    if (buttonPrevius != nullptr)
    {
        PlaceButton(*buttonPrevius, -1.0f, rowEnd);
    }
}

void ElementIndicator::PlaceButton(Button& button, float side, float rowEnd)
{
    // What is hidden has no size.
    const bool wasActive = button.Object().IsActive();
    button.Object().SetActive(true);
    const float half = VorurazIvoz::Util::CalculateObjectBounds(button.Object()).Extents().x;
    button.Object().SetActive(wasActive);
    // With a row end of 0.75, a half width of 0.3 and a separation of 1, the buttons sit at 2.05
    // and -2.05.
    button.Transform().SetLocalPosition({side * (rowEnd + half + buttonsSeparation), 0.0f, 0.0f});
}

void ElementIndicator::SetIndicatorVisibility(bool state)
{
    for (const engine::Ref<SwitchButton>& dot : indicators)
    {
        Show(dot, state);
    }
    Show(buttonNext, state);
    Show(buttonPrevius, state);
}

void ElementIndicator::HandleFocusChange(ListElement& element)
{
    const auto& elements = slideList->Elements();
    const auto focus =
        static_cast<std::size_t>(std::ranges::find(elements, &element) - elements.begin());
    // An element that is not in the list yields the list's size as its index, which is turned away
    // here as long as there are no more dots than elements. With Rotation, dots and buttons stay
    // as they are.
    if (slideList->movementBounds == SlideList::ElementMovementBounds::Rotation ||
        focus >= indicators.size())
    {
        return;
    }
    // Off before on, so that a dot focused twice in a row ends up lit.
    Switch(currentIndicator, false);
    currentIndicator = indicators[focus];
    Switch(currentIndicator, true);
    Show(buttonPrevius, focus > 0);
    // Of three pages, the last has index 2, and 3 is not below 3, so the next button hides.
    Show(buttonNext, focus + 1 < indicators.size());
}

void ElementIndicator::HandleButtonPressed(Button& dot)
{
    // The event brings only the button, so its address is sought in the row; the position found is
    // the page's index.
    const auto found = std::ranges::find_if(
        indicators, [&](const engine::Ref<SwitchButton>& other) { return other.Get() == &dot; });
    slideList->SetCurrentElement(static_cast<int>(found - indicators.begin()));
}

void ElementIndicator::HandleListCleared()
{
    for (const engine::Ref<SwitchButton>& dot : indicators)
    {
        if (dot != nullptr)
        {
            engine::Destroy(dot->Object());
        }
    }
    indicators.clear();
}
