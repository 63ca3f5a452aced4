/*
 * Rolls lines of text upwards through a visible area and fades them at its edges, and builds the
 * blocks of title and names that such a roll can show. Credits collects the lines below its object
 * once, on the first frame, and from then on moves only their carrier, parent. While isPlaying is
 * set, each frame shifts the carrier and derives every line's opacity from its place in bounds.
 * Credit stacks copies of a template under its title, each placed by the measured height of its
 * text.
 */
#include "game/ui/displays/Credits.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>

using engine::SpriteFont;
using engine::Vector3;

namespace
{

// A line has a colour for its top and one for its bottom; both get the same alpha and keep their
// hue.
void SetOpacity(SpriteFont& line, float opacity)
{
    engine::Colour top = line.TopColour();
    engine::Colour bottom = line.BottomColour();
    top.a = opacity;
    bottom.a = opacity;
    line.SetTopColour(top);
    line.SetBottomColour(bottom);
}

} // namespace

void Credits::Describe(engine::TypeBuilder<Credits>& type)
{
    type.Field("parent", &Credits::parent)
        .Field("hidingDistance", &Credits::hidingDistance)
        .Field("visibleArea", &Credits::visibleArea)
        .Field("creditsSpeed", &Credits::creditsSpeed);
}

void Credits::OnFirstFrame()
{
    MenuManager::Instance().MenuOpened.Add(this, &Credits::HandleMenuOpened);
    MenuManager::Instance().MenuClosed.Add(this, &Credits::HandleMenuClosed);
    lines = GetComponentsInChildren<SpriteFont>();
    // Sorted by height so that lines.back() is the lowest line, the last to leave;
    // UpdateTransparency relies on this to end the roll. Lines of equal height keep the order in
    // which they were found.
    std::ranges::stable_sort(lines, std::ranges::greater(),
                             [](const auto& line) { return line->Transform().Position().y; });
    ResetPosition();
    UpdateTransparency();
}

void Credits::StartCredits()
{
    engine::LogInfo("STARTING CREDITS ROLL");
    ResetPosition();
    isPlaying = true;
}

void Credits::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == "Credits")
    {
        StartCredits();
    }
}

// The window is not looked at: whichever one closes, the roll stops and goes back to its start.
void Credits::HandleMenuClosed(MenuWindow&)
{
    isPlaying = false;
    ResetPosition();
    UpdateTransparency();
}

// Puts the carrier half the area's height below its own origin, at -5 for a height of 10, and
// keeps its depth.
void Credits::ResetPosition()
{
    if (parent != nullptr)
    {
        parent->SetLocalPosition({0.0f, -visibleArea.y / 2.0f, parent->LocalPosition().z});
    }
}

void Credits::OnFrame()
{
    // Taken anew in each frame, playing or not, so the area follows the object when it moves.
    bounds = {Transform().Position(), {visibleArea.x, visibleArea.y, 0.0f}};
    if (isPlaying)
    {
        parent->SetLocalPosition(parent->LocalPosition() +
                                 Vector3::Up() * (creditsSpeed * engine::Time::Delta()));
        UpdateTransparency();
    }
}

// The nearer edge within hidingDistance sets the opacity. With an area from -5 to 5 and a distance
// of 2, a line from 3 to 4 is 1 from the top and gets 0.5; one from -4.5 to -3.5 is 0.5 from the
// bottom and gets 0.25. A line that crosses an edge is hidden.
float Credits::OpacityOf(float lower, float upper) const
{
    const float fromTop = bounds.Max().y - upper;
    const float fromBottom = lower - bounds.Min().y;
    // These cases also keep a hidingDistance of 0 from dividing by zero: what passes them goes on
    // to full opacity.
    if (fromTop < 0.0f || fromBottom <= 0.0f)
    {
        return 0.0f;
    }
    if (fromTop < hidingDistance)
    {
        return fromTop / hidingDistance;
    }
    return fromBottom <= hidingDistance ? fromBottom / hidingDistance : 1.0f;
}

void Credits::UpdateTransparency()
{
    for (const engine::Ref<SpriteFont>& line : lines)
    {
        if (line == nullptr)
        {
            continue;
        }
        const float middle = line->Transform().Position().y;
        const float half = line->Bounds().Extents().y;
        SetOpacity(*line, OpacityOf(middle - half, middle + half));
        if (line == lines.back() && middle + half > bounds.Max().y)
        {
            isPlaying = false; // the last one has left
        }
    }
}

void CreditData::Describe(engine::TypeBuilder<CreditData>& type)
{
    type.Field("title", &CreditData::title).Field("people", &CreditData::people);
}

void Credit::Describe(engine::TypeBuilder<Credit>& type)
{
    type.Field("title", &Credit::title)
        .Field("person", &Credit::person)
        .Field("lineSpacing", &Credit::lineSpacing)
        .Field("data", &Credit::data);
}

void Credit::OnCreate()
{
    if (!data.title.empty())
    {
        SetData(data);
    }
}

// The data comes by value, so OnCreate can hand over the component's own data and have it moved
// back in.
void Credit::SetData(CreditData newData)
{
    data = std::move(newData);
    title->SetText(data.title);
    lines.assign(1, title);
    Vector3 place = title->Transform().Position();
    float above = title->Bounds().Extents().y;
    for (const std::string& name : data.people)
    {
        engine::SceneObject& copy = engine::Instantiate(person->Object(), &Transform());
        SpriteFont& line = *copy.GetComponent<SpriteFont>();
        // Switched on explicitly, so the template itself may stay hidden.
        copy.SetActive(true);
        line.SetText(name);
        // Measured after the text is set, because the height can depend on it.
        const float half = line.Bounds().Extents().y;
        // Goes from middle to middle: half the line above, the gap, half this line. With a title
        // half of 0.5, a gap of 0.2 and name halves of 0.3, the first name lies 1.0 below the
        // title and the next 0.8 below that.
        place.y -= above + lineSpacing + half;
        above = half;
        line.Transform().SetPosition(place);
        lines.emplace_back(&line);
    }
}

// Starts from the title, so it gives the title's bounds even before SetData has filled lines.
engine::Bounds Credit::Bounds() const
{
    engine::Bounds whole = title->Bounds();
    for (const engine::Ref<SpriteFont>& line : lines)
    {
        whole.Encapsulate(line->Bounds());
    }
    return whole;
}
