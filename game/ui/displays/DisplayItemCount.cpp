/*
 * Shows a number that runs to its new value while the text grows or shrinks for a moment. SetCount
 * starts two routines side by side, Beat for the scale and CountTo for the digits, and both run on
 * real time. The target is stored in count at once, so Count() is ahead of what the label shows.
 * OnDisable uses it to finish an animation that hiding cuts short.
 */
#include "game/ui/displays/DisplayItemCount.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/displays/Label.h"

void DisplayItemCount::Describe(engine::TypeBuilder<DisplayItemCount>& type)
{
    type.Field("label", &DisplayItemCount::label)
        .Field("animate", &DisplayItemCount::animate)
        .Field("baseAnimationtime", &DisplayItemCount::baseAnimationtime)
        .Field("animationDelay", &DisplayItemCount::animationDelay)
        .Field("scaleFactor", &DisplayItemCount::scaleFactor)
        .Field("displayFormat", &DisplayItemCount::displayFormat);
}

void DisplayItemCount::OnCreate()
{
    if (label == nullptr)
    {
        label = GetComponent<::Label>();
    }
    // Taken once, before a beat has touched the scale; each beat aims from it and returns to it,
    // so beats do not add up.
    baseTextScale = label->Transform().LocalScale();
}

void DisplayItemCount::SetCount(int value)
{
    if (IsActiveAndEnabled() && animate)
    {
        isCounting = true;
        // A rise grows the text, by 1.25 as set by default, and a fall shrinks it by the inverse,
        // 0.8. An equal value counts as a fall.
        StartRoutine(Beat(value > count ? scaleFactor : 1.0f / scaleFactor));
        // Has to be started before count is overwritten below, as it needs the old value to count
        // from.
        StartRoutine(CountTo(count, value));
    }
    count = value;
}

void DisplayItemCount::OnDisable()
{
    // Its routines end with the object that is hidden: what it counts to has to be there already.
    if (std::exchange(isCounting, false) && label != nullptr)
    {
        StopAllRoutines();
        // A beat that was cut off would leave the text at its swollen or shrunken size.
        label->Transform().SetLocalScale(baseTextScale);
        Write(count);
    }
}

// Eases from the current scale towards the target for growTime, holds it, then returns to the base
// scale in one step. Only x and y are scaled; z stays as it was.
engine::Routine DisplayItemCount::Beat(float factor)
{
    constexpr float growTime = 0.15f; // s
    const engine::Vector3 target{baseTextScale.x * factor, baseTextScale.y * factor,
                                 baseTextScale.z};
    const double start = engine::Time::Real();
    float elapsed = 0.0f;
    while (elapsed < growTime)
    {
        engine::Transform& text = label->Transform();
        text.SetLocalScale(
            Lerp(text.LocalScale(), target, engine::Time::ShareAt60(elapsed / growTime)));
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    // The rest of the animation: 0.5 - 0.15 = 0.35 s by default, so the scale returns about when
    // the counting ends.
    co_await engine::RealSeconds(baseAnimationtime - growTime);
    label->Transform().SetLocalScale(baseTextScale);
}

// Each frame covers a share of what is left, and the share rises with the time elapsed, so the
// number closes in on the target.
engine::Routine DisplayItemCount::CountTo(int from, int to)
{
    const double start = engine::Time::Real();
    auto shown = static_cast<float>(from);
    float elapsed = 0.0f;
    while (elapsed < baseAnimationtime)
    {
        shown = engine::Lerp(shown, static_cast<float>(to),
                             engine::Time::ShareAt60(elapsed / baseAnimationtime));
        Write(engine::TruncateToInt(shown));
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    // Truncation can leave the display one short, 9.7 being shown as 9, and a float cannot hold
    // every large int; the exact target is therefore written last.
    Write(to);
}

void DisplayItemCount::Write(int value)
{
    label->SetText(displayFormat.empty() ? std::to_string(value)
                                         : engine::Format(displayFormat, value));
}
