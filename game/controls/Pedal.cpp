/*
 * Turns touches into a pedal value of 0 or 1 and lets the picture follow more slowly. The touch
 * handlers set targetValue, OnFrame passes it on, and the height of the sprite eases towards what
 * Asked() reports.
 */
#include "game/controls/Pedal.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "game/ui/touch/ObserverCollider.h"

#include <cmath>

void Pedal::Describe(engine::TypeBuilder<Pedal>& type)
{
    type.Base<InputControll>()
        .Field("animationScale", &Pedal::animationScale)
        .Field("increaseSpeed", &Pedal::increaseSpeed);
}

void Pedal::OnCreate()
{
    InputControll::OnCreate();
    model = GetComponentInChildren<engine::Sprite>();
    ObserverCollider& touchable = *GetComponent<ObserverCollider>();
    touchable.TouchDown.Add(this, &Pedal::HandleTouchDown);
    // Each way a touch can end has to release, since targetValue otherwise stays at 1 and the
    // pedal stays down.
    touchable.TouchUp.Add(this, &Pedal::HandleRelease);
    touchable.EndMove.Add(this, &Pedal::HandleRelease);
    touchable.TouchCancel.Add(this, &Pedal::HandleRelease);
}

void Pedal::OnFirstFrame()
{
    startScale = model->Scale();
}

void Pedal::Press()
{
    targetValue = 1.0f;
}

void Pedal::Release()
{
    targetValue = 0.0f;
    // Counts at once instead of waiting for the next OnFrame.
    SetValue(0.0f);
}

void Pedal::OnFrame()
{
    SetValue(targetValue);
    constexpr float closeEnough = 0.02f;
    const float shown = Asked();
    if (std::abs(animationValue - shown) > closeEnough)
    {
        // With a speed of 2, a frame of 0.02 s covers 4% of the way that is left. Unscaled time
        // keeps the picture moving when game time is slowed.
        animationValue =
            engine::Lerp(animationValue, shown, engine::Time::UnscaledDelta() * increaseSpeed);
        const float height = engine::Lerp(1.0f, animationScale, animationValue);
        model->SetScale({startScale.x, startScale.y * height});
    }
}
