/*
 * Turns clicks, drags, keys and pad moves into button presses and slider values. Both controls
 * report twice, first through an event for code and then through a call by name to an object in
 * the scene. The ways of moving a slider meet in SetValue, which limits the number, shows it and
 * tells of it if it changed.
 */
#include "engine/gui/CanvasControls.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasImage.h"
#include "engine/scene/SceneObject.h"

#include <cmath>

namespace engine
{

void SceneCall::Describe(TypeBuilder<SceneCall>& type)
{
    type.Field("receiver", &SceneCall::receiver).Field("method", &SceneCall::method);
}

void SceneCall::Run(const Value& argument) const
{
    if (receiver != nullptr && !method.empty())
    {
        receiver->SendMessage(method, argument);
    }
}

void CanvasButton::Describe(TypeBuilder<CanvasButton>& type)
{
    type.Base<Selectable>().Field("call", &CanvasButton::call);
}

void CanvasButton::OnSubmit(const CanvasEvent& /*event*/)
{
    Clicked();
    call.Run({});
}

void CanvasButton::OnPointerClick(const CanvasEvent& event)
{
    OnSubmit(event);
}

void Slider::Describe(TypeBuilder<Slider>& type)
{
    type.Base<Selectable>()
        .Field("minValue", &Slider::minValue)
        .Field("maxValue", &Slider::maxValue)
        .Field("isWhole", &Slider::isWhole)
        .Field("fill", &Slider::fill)
        .Field("handle", &Slider::handle)
        .Field("call", &Slider::call)
        .Field("value", &Slider::value);
}

// A value filled in as a plain field has not passed through SetValue, so the fill and handle must
// be set once here.
void Slider::OnCreate()
{
    Selectable::OnCreate();
    ShowValue();
}

void Slider::SetValue(float newValue)
{
    // std::clamp needs its bounds in order, so min and max let a slider run backwards, say from 10
    // to 0.
    const float allowed = std::clamp(isWhole ? std::round(newValue) : newValue,
                                     std::min(minValue, maxValue), std::max(minValue, maxValue));
    // An unchanged number ends here, so a listener that sets the same value again causes no
    // endless loop.
    if (allowed != value)
    {
        value = allowed;
        ShowValue();
        ValueChanged(value);
        call.Run(value);
    }
}

void Slider::ShowValue()
{
    const float share = InverseLerp(minValue, maxValue, value);
    if (fill != nullptr)
    {
        fill->SetFillAmount(share);
    }
    if (handle != nullptr)
    {
        // Only the anchors change; the handle moves when the canvas is next laid out.
        handle->anchorMin.x = share;
        handle->anchorMax.x = share;
    }
}

void Slider::Follow(const CanvasEvent& event)
{
    const Ref<RectTransform> rect = GetComponent<RectTransform>();
    Vector2 point;
    if (rect != nullptr && rect->ScreenPointToLocal(event.position, point))
    {
        const Rect area = rect->Rect();
        // With an area from -100 to 100, a point at 50 is a share of 0.75, which is 7.5 on a range
        // of 0 to 10.
        SetValue(Lerp(minValue, maxValue, InverseLerp(area.x, area.x + area.width, point.x)));
    }
}

void Slider::OnPointerDown(const CanvasEvent& event)
{
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::OnDrag(const CanvasEvent& event)
{
    Follow(event);
}

bool Slider::OnMove(const Vector2& direction)
{
    const float step = isWhole ? 1.0f : (maxValue - minValue) * 0.1f;
    SetValue(value + step * direction.x);
    // A sideways move counts as used even at the end of the range, so the selection stays here. Up
    // and down are left for finding a neighbour.
    return direction.x != 0.0f;
}

} // namespace engine
