/*
 * Turns a finger's place along one axis into a value from 0 to 1 and moves a handle and a bar to
 * match. Touches go through HandleSliderMove, which puts the handle under the finger at once and
 * sets desiredValue. Without lerpValue the value follows immediately; with it, OnFrame eases
 * sliderValue towards desiredValue and switches the component off on arrival. The handle is placed
 * within bounds, which TakeBounds must have read beforehand.
 */
#include "game/ui/displays/DragSlider.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

namespace
{

constexpr float lerpBuffer = 0.0005f; ///< close enough to stop easing

} // namespace

void DragSlider::Describe(engine::TypeBuilder<DragSlider>& type)
{
    type.Base<TouchSurface>()
        .Field("sliderHandle", &DragSlider::sliderHandle)
        .Field("currentValueBar", &DragSlider::currentValueBar)
        .Field("defaultValue", &DragSlider::defaultValue)
        .Field("slideBounds", &DragSlider::slideBounds)
        .Field("alignment", &DragSlider::alignment)
        .Field("lerpValue", &DragSlider::lerpValue)
        .Field("lerpSpeed", &DragSlider::lerpSpeed);
}

void DragSlider::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    SetValue(defaultValue);
    // Nothing is easing yet; a touch switches the component on when OnFrame has work to do.
    SetEnabled(false);
}

// Read again at each touch down and each value set from outside, as the area may have moved since.
void DragSlider::TakeBounds()
{
    if (slideBounds == nullptr)
    {
        slideBounds = GetComponent<BoundsObject>();
    }
    bounds = slideBounds->Bounds();
}

void DragSlider::SetValueWithoutEvent(float value)
{
    TakeBounds();
    sliderValue = engine::Clamp01(value);
    // Both values are set alike, so an easing under way does not pull the slider back to its old
    // target.
    desiredValue = sliderValue;
    DrawBar();
    Vector3 position = sliderHandle->Position();
    // With bounds from -2 to 2, a value of 0.75 puts the handle at -2 + 4 * 0.75 = 1.
    SetAlong(position, alignment,
             Along(bounds.Min(), alignment) + Along(bounds.size, alignment) * sliderValue);
    sliderHandle->SetPosition(position);
}

void DragSlider::SetValue(float value)
{
    SetValueWithoutEvent(value);
    Value(value);
}

void DragSlider::Value(float value)
{
    sliderValue = value;
    ValueChanged(value);
}

void DragSlider::HandleSliderMove(const engine::Vector2& touchPosition)
{
    const float min = Along(bounds.Min(), alignment);
    const float max = Along(bounds.Max(), alignment);
    // A finger beyond the ends holds the handle at the end. With bounds from -2 to 2, a touch at 5
    // counts as 2 and gives 1; a touch at -1 gives 0.25.
    const float place = std::clamp(Along(touchPosition, alignment), min, max);
    desiredValue = engine::InverseLerp(min, max, place);
    Vector3 position = sliderHandle->Position();
    SetAlong(position, alignment, place);
    sliderHandle->SetPosition(position);
    // When easing, OnFrame reports the value instead, step by step.
    if (!lerpValue)
    {
        Value(desiredValue);
    }
}

void DragSlider::HandleColliderTouchDown(ObserverTouch& touch)
{
    SetEnabled(lerpValue);
    // Restarts the clock; otherwise the first OnFrame would count the whole time since the last
    // easing and the value would leap.
    lastRealTime = engine::Time::Real();
    TakeBounds();
    HandleSliderMove(touch.worldPosition);
    if (!lerpValue)
    {
        DrawBar();
    }
}

void DragSlider::HandleColliderMoving(ObserverTouch& touch)
{
    HandleSliderMove(touch.worldPosition);
    if (!lerpValue)
    {
        DrawBar();
    }
    else if (!Enabled() && std::abs(sliderValue - desiredValue) > lerpBuffer)
    {
        lastRealTime = engine::Time::Real();
        SetEnabled(true);
    }
}

void DragSlider::HandleColliderTouchUp(ObserverTouch&)
{
    StopFollowing();
}

void DragSlider::HandleColliderEndMove(ObserverTouch&)
{
    StopFollowing();
}

void DragSlider::HandleColliderTouchCancel(ObserverTouch&)
{
    StopFollowing();
}

// An easing slider stays enabled after the finger has left, so that the value can still arrive;
// OnFrame then switches it off.
void DragSlider::StopFollowing()
{
    if (!lerpValue)
    {
        SetEnabled(false);
    }
}

void DragSlider::OnFrame()
{
    const double now = engine::Time::Real();
    const auto elapsed = static_cast<float>(now - std::exchange(lastRealTime, now));
    // Covers a share of the remaining distance: at a speed of 8 and a frame of 0.02 s that is
    // 0.16, so from 0 to 1 the value goes to 0.16, then to about 0.29. ValueChanged is raised at
    // each step.
    Value(engine::Lerp(sliderValue, desiredValue, elapsed * lerpSpeed));
    DrawBar();
    // The value is not snapped to its target, so it can come to rest up to lerpBuffer away from
    // it.
    if (std::abs(sliderValue - desiredValue) < lerpBuffer)
    {
        SetEnabled(false);
    }
}

void DragSlider::DrawBar()
{
    if (currentValueBar != nullptr)
    {
        Vector3 scale = currentValueBar->LocalScale();
        SetAlong(scale, alignment, sliderValue);
        currentValueBar->SetLocalScale(scale);
    }
}
