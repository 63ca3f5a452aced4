/*
 * Works out the fill of a time bar that loses a third up to each threshold and the rest by the
 * best time. Restart makes the target time the one threshold; Watch moves starIndex past it when
 * it is reached, and Value picks its section of the bar by the same index.
 */
#include "game/hud/ProgressBar.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteAnimation.h"
#include "game/level/GameManager.h"
#include "game/level/LevelSettings.h"
#include "game/ui/tween/Animator.h"

using AnimationContainers::Animator;
using engine::Vector3;

void ProgressBar::Describe(engine::TypeBuilder<ProgressBar>& type)
{
    type.Base<TimeBar>().Field("stars", &ProgressBar::stars);
}

void ProgressBar::Restart(GameManager& level)
{
    if (level.CurrentLevelSettings() == nullptr)
    {
        return;
    }
    timeThresholds = {level.CurrentLevelSettings()->TargetTime};
    starIndex = 0;
    for (const engine::Ref<engine::SpriteAnimation>& star : stars)
    {
        star->SetFrame(0);
    }
}

float ProgressBar::Value(GameManager& level)
{
    constexpr float third = 0.333f;
    const float used = TimeUsed(level);
    const float begin = starIndex > 0 ? timeThresholds[starIndex - 1] : 0.0f;
    if (starIndex < timeThresholds.size())
    {
        const float end = timeThresholds[starIndex];
        const float left = 1.0f - static_cast<float>(starIndex + 1) * third;
        // With a target of 30 s and 15 s used: 0.667 + 0.333 * 0.5, about 0.83.
        return left + third * (end - used) / (end - begin);
    }
    const float length = level.BestTime() - begin;
    const float left = 1.0f - static_cast<float>(timeThresholds.size()) * third;
    // Zero when the best time isn't later than the last threshold, which would divide by nothing.
    return length > 0.0f ? left * (level.BestTime() - used) / length : 0.0f;
}

void ProgressBar::Watch(GameManager& level)
{
    if (starIndex < timeThresholds.size() && timeThresholds[starIndex] <= TimeUsed(level))
    {
        if (starIndex < stars.size())
        {
            StartRoutine(LoseStar(stars[starIndex]));
        }
        // Moves on even without a star for this threshold.
        ++starIndex;
    }
}

// Takes the star by value, so the routine keeps its own reference across the waits.
engine::Routine ProgressBar::LoseStar(engine::Ref<engine::SpriteAnimation> star)
{
    constexpr float swollen = 1.2f;
    constexpr float swellingTime = 0.25f; // s
    co_await Animator::ScaleToRealTime(&star->Transform(), Vector3::One() * swollen, swellingTime);
    star->Play();
    co_await Animator::ScaleToRealTime(&star->Transform(), Vector3::One(), swellingTime);
}
