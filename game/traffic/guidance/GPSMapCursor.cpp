/*
 * Moves a mark over the full map by keys, stick and direction pad while it is selected, and hands
 * its place to the parent's GPSMapGetTarget when submitted. Selecting it puts it back to the
 * start, so a place from an earlier selection is not kept.
 */
#include "game/traffic/guidance/GPSMapCursor.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/RectTransform.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/guidance/GPSMapGetTarget.h"

#include <algorithm>

using engine::Input;
using engine::Key;
using engine::Vector2;

namespace
{

/// -1 to 1, for two keys, a stick and a direction pad.
float Along(Key lower, Key upper, float axes)
{
    // Both keys together cancel out. The clamp keeps a key and a stick from adding up: 1 and 0.5
    // still give 1.
    const float keys = (Input::IsHeld(upper) ? 1.0f : 0.0f) - (Input::IsHeld(lower) ? 1.0f : 0.0f);
    return std::clamp(keys + axes, -1.0f, 1.0f);
}

} // namespace

namespace VorurazIvoz::Traffic_v2
{

void GPSMapCursor::Describe(engine::TypeBuilder<GPSMapCursor>& type)
{
    type.Base<Selectable>()
        .Field("start", &GPSMapCursor::start)
        .Field("speed", &GPSMapCursor::speed);
}

void GPSMapCursor::OnSelect(const engine::CanvasEvent& event)
{
    Selectable::OnSelect(event);
    GetComponent<engine::RectTransform>()->position = start->position;
}

void GPSMapCursor::OnUpdateSelected(const engine::CanvasEvent& /*event*/)
{
    // The vertical part subtracts joystickAxis2, as that axis counts the other way round from
    // joystickAxis6.
    const Vector2 way{
        Along(Key::Left, Key::Right, Input::Axis("joystickAxis1") + Input::Axis("joystickAxis5")),
        Along(Key::Down, Key::Up, Input::Axis("joystickAxis6") - Input::Axis("joystickAxis2"))};
    const engine::Rect paper = Transform().Parent()->GetComponent<engine::RectTransform>()->Rect();
    Vector2& place = GetComponent<engine::RectTransform>()->position;
    // Unscaled time, because the level stands while the map is open.
    place = place + way * (speed * engine::Time::UnscaledDelta());
    constexpr float border = 100.0f; // the heading covers so much
    // On paper 1000 wide that begins at -500, x stays within -400 and 400. The paper must measure
    // at least 200 each way, or the lower bound would pass the upper one.
    place = {std::clamp(place.x, paper.x + border, paper.x + paper.width - border),
             std::clamp(place.y, paper.y + border, paper.y + paper.height - border)};
}

void GPSMapCursor::OnSubmit(const engine::CanvasEvent& /*event*/)
{
    Transform().Parent()->GetComponent<GPSMapGetTarget>()->Choose(
        GetComponent<engine::RectTransform>()->position);
}

} // namespace VorurazIvoz::Traffic_v2
