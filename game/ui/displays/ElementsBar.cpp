/*
 * Shows a value from 0 to 1 as a row of sprites, lighting as many as the value covers, and lets
 * two buttons step it. ElementsBar keeps the value as a fraction in val; the count of lights is
 * derived from it and the size of elements. ElementsBarSlider reads that count, adds a step and
 * writes it back through SetValueInt, which clamps it and raises ValueChange. Holding a button
 * repeats the step at shrinking intervals, on real time.
 */
#include "game/ui/displays/ElementsBar.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/ui/buttons/Button.h"

#include <algorithm>
#include <cmath>

void Describe(engine::TypeBuilder<ElementsBar::BarOrientation>& type)
{
    type.Value("LeftToRight", ElementsBar::BarOrientation::LeftToRight)
        .Value("RightToLeft", ElementsBar::BarOrientation::RightToLeft);
}

void ElementsBar::Describe(engine::TypeBuilder<ElementsBar>& type)
{
    type.Field("orientation", &ElementsBar::orientation)
        .Field("elementCount", &ElementsBar::elementCount)
        .Field("bounds", &ElementsBar::bounds)
        .Field("elements", &ElementsBar::elements);
}

void ElementsBar::OnFirstFrame()
{
    // The elements have to exist first, because ShowValue works out the lit count from their
    // number.
    CreateElements();
    ShowValue();
}

void ElementsBar::SetValue(float value)
{
    val = engine::Clamp01(value);
    ShowValue();
    ValueChange(val);
}

int ElementsBar::ValueInt() const
{
    // Halves go to the even neighbour.
    return static_cast<int>(std::nearbyint(val * static_cast<float>(elements.size())));
}

// Stores the count as a fraction that ValueInt rounds back: 3 of 5 becomes 0.6 and reads as 3
// again. With no elements the value becomes 0, which avoids a division by zero.
void ElementsBar::SetValueInt(int count)
{
    const auto all = static_cast<int>(elements.size());
    SetValue(all > 0 ? static_cast<float>(std::clamp(count, 0, all)) / static_cast<float>(all)
                     : 0.0f);
}

void ElementsBar::ShowValue()
{
    const int lit = ValueInt();
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        elements[index]->SetEnabled(static_cast<int>(index) < lit);
    }
}

// Fills the row only if no elements were given; given ones keep their places. The picture found is
// itself the first element, so an elementCount of 5 makes four copies, and a count of 0 still
// leaves one light.
void ElementsBar::CreateElements()
{
    const engine::Ref<engine::Sprite> picture = GetComponentInChildren<engine::Sprite>();
    if (!elements.empty() || picture == nullptr)
    {
        return;
    }
    elements = {picture};
    while (static_cast<int>(elements.size()) < elementCount)
    {
        engine::SceneObject& copy = engine::Instantiate(picture->Object(), &Transform());
        elements.push_back(copy.GetComponent<engine::Sprite>());
    }
    PlaceElements();
}

// Centres each element in a cell of equal width. For a width of 10 and five elements the cell is 2
// and the places are -4, -2, 0, 2 and 4 from the centre; RightToLeft flips the sign, so the first
// lies at 4. There must be at least one element.
void ElementsBar::PlaceElements()
{
    const float cell = bounds.size.x / static_cast<float>(elements.size());
    const auto way = static_cast<float>(GetDirection());
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        const float along = (static_cast<float>(index) + 0.5f) * cell - bounds.size.x / 2.0f;
        const engine::Vector3 place = bounds.centre + engine::Vector3{way * along, 0.0f, 0.0f};
        elements[index]->Transform().SetPosition(Transform().ToWorldPoint(place));
    }
}

void ElementsBarSlider::Describe(engine::TypeBuilder<ElementsBarSlider>& type)
{
    type.Field("debug", &ElementsBarSlider::debug)
        .Field("buttons", &ElementsBarSlider::buttons)
        .Field("valueChangeIntervalMax", &ElementsBarSlider::valueChangeIntervalMax)
        .Field("valueChangeIntervalMin", &ElementsBarSlider::valueChangeIntervalMin);
}

void ElementsBarSlider::OnFirstFrame()
{
    // Fetched before the early return, since OnFrame can use the bar for its log even without
    // buttons.
    bar = GetComponent<ElementsBar>();
    if (buttons.size() < 2)
    {
        return;
    }
    buttons[0]->ButtonDown.Add(this, &ElementsBarSlider::HandleUp);
    buttons[1]->ButtonDown.Add(this, &ElementsBarSlider::HandleDown);
    // The release of either button ends the stepping, whichever one began it. Buttons after the
    // second only release.
    for (const engine::Ref<Button>& button : buttons)
    {
        button->ButtonUp.Add(this, &ElementsBarSlider::HandleReleased);
        button->ButtonCancel.Add(this, &ElementsBarSlider::HandleReleased);
    }
}

void ElementsBarSlider::ResetValueChangeInterval()
{
    valueChangeIntervalCurrent = valueChangeIntervalMax;
    // Dates the last step back by a full interval, so the first step is due as soon as the clock
    // moves on rather than after the longest wait.
    startTime = engine::Time::Real() - valueChangeIntervalCurrent;
}

void ElementsBarSlider::Press(int step)
{
    ResetValueChangeInterval();
    valueChange = step;
    isPressed = true;
}

void ElementsBarSlider::OnFrame()
{
    if (debug)
    {
        engine::LogInfo(std::to_string(bar->ValueInt()));
    }
    const double now = engine::Time::Real();
    if (isPressed && now - startTime > valueChangeIntervalCurrent)
    {
        // The sum may be -1 or one past the last light; SetValueInt clamps it.
        bar->SetValueInt(bar->ValueInt() + valueChange);
        // Each step halves the wait down to the minimum: from 0.9 s the waits after the steps are
        // 0.45, 0.225, 0.1125 and then 0.1 s. The minimum must not exceed the maximum, as
        // std::clamp requires.
        valueChangeIntervalCurrent = std::clamp(valueChangeIntervalCurrent * 0.5f,
                                                valueChangeIntervalMin, valueChangeIntervalMax);
        startTime = now;
    }
}
