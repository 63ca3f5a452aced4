/*
 * Content is moved within a view by dragging, by gliding on afterwards and by the wheel, and is
 * clipped to the view. All three ways go through Move, which changes only the content's position
 * field; the object itself follows when its rectangle is next laid out. OnDrag leaves the speed
 * and a flag for OnLateFrame, which glides only in frames without a drag and then clears the flag.
 */
#include "engine/gui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasGraphic.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteClipping.h"

#include <cmath>

namespace engine
{

namespace
{

/// What is left of the speed after a second without a finger.
constexpr float glide = 0.05f;

constexpr float unitsPerNotch = 60.0f;

/// How far content may move from its place so that it still fills the view, along one axis.
/// @param start where its lower or left edge would lie without any movement
float Clamped(float position, float start, float length, float viewStart, float viewLength)
{
    // The two positions at which content and view meet at their starts and at their ends. Content
    // of length 300 in a view of 100, both starting at 0, gives 0 and -200, so longer content
    // stays between these.
    const float atStart = viewStart - start;
    const float atEnd = viewStart + viewLength - start - length;
    return length <= viewLength
               ? position
               : std::clamp(position, std::min(atStart, atEnd), std::max(atStart, atEnd));
}

} // namespace

void ScrollView::Describe(TypeBuilder<ScrollView>& type)
{
    type.Implements<PointerHandler>()
        .Field("content", &ScrollView::content)
        .Field("movesAcross", &ScrollView::movesAcross)
        .Field("movesUpAndDown", &ScrollView::movesUpAndDown)
        .Needs<RectTransform>();
}

void ScrollView::OnPointerDown(const CanvasEvent& /*event*/)
{
    // Putting the finger down stops content that is still gliding.
    speed = {};
}

void ScrollView::OnDrag(const CanvasEvent& event)
{
    RectTransform& own = *GetComponent<RectTransform>();
    Vector2 from;
    Vector2 to;
    // Both ends are converted before they are subtracted, so the content keeps up with the pointer
    // even if the view is scaled or turned.
    if (own.ScreenPointToLocal(event.position - event.way, from) &&
        own.ScreenPointToLocal(event.position, to))
    {
        Move(to - from);
        // The lower bound keeps a frame of no duration from dividing by zero.
        speed = (to - from) / std::max(Time::UnscaledDelta(), 0.001f);
        isDragged = true;
    }
}

void ScrollView::Move(const Vector2& way)
{
    if (content == nullptr)
    {
        return;
    }
    const Rect view = GetComponent<RectTransform>()->Rect();
    const Rect shown = content->Rect();
    const Vector3 place = content->Transform().LocalPosition();
    // The transform's place minus the position field is the anchor point; adding the rectangle's
    // corner, which is relative to the pivot, gives the edge without any movement.
    const Vector2 start{place.x - content->position.x + shown.x,
                        place.y - content->position.y + shown.y};
    if (movesAcross)
    {
        content->position.x =
            Clamped(content->position.x + way.x, start.x, shown.width, view.x, view.width);
    }
    if (movesUpAndDown)
    {
        content->position.y =
            Clamped(content->position.y + way.y, start.y, shown.height, view.y, view.height);
    }
}

void ScrollView::OnLateFrame()
{
    const float seconds = Time::UnscaledDelta();
    if (!isDragged && !(speed == Vector2()))
    {
        Move(speed * seconds);
        // The power makes the slowing independent of the frame rate: two steps of half a second
        // leave 0.05 of the speed, as one step of a second does. At 1 unit per second or less it
        // stops, as the power alone would never reach 0.
        speed = speed.SquaredLength() > 1.0f ? speed * std::pow(glide, seconds) : Vector2();
    }
    isDragged = false;

    RectTransform& own = *GetComponent<RectTransform>();
    Vector2 pointer;
    // The wheel counts only while the pointer is over this view.
    if (Input::MouseWheel() != 0.0f && own.ScreenPointToLocal(Input::MousePosition(), pointer) &&
        own.Rect().Contains(pointer))
    {
        // A positive wheel value moves the content down, which brings what lies above into view.
        Move({0.0f, -Input::MouseWheel() * unitsPerNotch});
    }
    // Repeated each frame, so changes of the view's size and parts newly added to the content are
    // taken in.
    ClipContent();
}

void ScrollView::ClipContent()
{
    if (clipping == nullptr)
    {
        // Made on first use and then kept.
        clipping = &Object().AddComponent<SpriteClipping>();
    }
    const Rect view = GetComponent<RectTransform>()->Rect();
    clipping->width = view.width;
    clipping->height = view.height;
    clipping->offset = {-(view.x + view.width * 0.5f), view.y + view.height * 0.5f};
    if (content != nullptr)
    {
        for (const Ref<FlatRenderer>& part : content->GetComponentsInChildren<FlatRenderer>(true))
        {
            clipping->AddPlane(*part);
        }
    }
}

} // namespace engine
