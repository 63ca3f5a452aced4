/*
 * Fills a time bar from full to half by the target time and from half to empty by the best time,
 * and runs the star between the halves. Watch takes starState from Held to Warning and Lost, each
 * with its own routine for the highlight; Restart alone leads back to Held. Restart needs the
 * starAnimation and colours that OnFirstFrame sets up.
 */
#include "game/hud/ProgressBarSteady.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteAnimation.h"
#include "game/level/GameManager.h"
#include "game/level/LevelSettings.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/tween/Animator.h"
#include "game/ui/tween/ScenodeAnimation.h"

using AnimationContainers::Animator;

namespace
{

// Pictures of the star.
constexpr int lostFrame = 0;
constexpr int heldFrame = 1;

} // namespace

void ProgressBarSteady::Describe(engine::TypeBuilder<ProgressBarSteady>& type)
{
    type.Base<TimeBar>()
        .Field("star", &ProgressBarSteady::star)
        .Field("starHighlight", &ProgressBarSteady::starHighlight)
        .Field("starWarningTime", &ProgressBarSteady::starWarningTime);
}

engine::Ref<ProgressBarSteady> ProgressBarSteady::Instance()
{
    return SceneSingleton<ProgressBarSteady>::Find();
}

void ProgressBarSteady::OnFirstFrame()
{
    TimeBar::OnFirstFrame();
    // The two colours differ in alpha alone, so blinking fades the highlight without changing its
    // hue.
    transparent = opaque = starHighlight->Colour();
    transparent.a = 0.0f;
    opaque.a = 1.0f;
    starHighlight->SetColour(transparent);
    starAnimation = star->GetComponent<ScenodeAnimation>();
}

void ProgressBarSteady::Restart(GameManager& level)
{
    Object().SetActive(!level.IsInfiniteTime());
    if (level.CurrentLevelSettings() == nullptr)
    {
        return;
    }
    targetTime = level.CurrentLevelSettings()->TargetTime;
    starState = StarState::Held;
    // A Blink or LoseStar left from the last try would go on recolouring the highlight after the
    // reset.
    StopAllRoutines();
    RestStar();
    star->SetFrame(heldFrame);
    starHighlight->SetColour(transparent);
    PlaceStar();
}

void ProgressBarSteady::PlaceStar()
{
    // In the bar's middle, which its end reaches at the target time.
    const float halfWidth = bar->GetComponentInChildren<engine::Renderer>()->Bounds().size.x * 0.5f;
    engine::Vector3 place = star->Transform().Position();
    // The bar's position counts as its left end: at 2, with a width of 6, the star goes to 5.
    place.x = bar->Position().x + halfWidth;
    star->Transform().SetPosition(place);
}

void ProgressBarSteady::RestStar()
{
    starAnimation->Stop();
    starAnimation->SetAnimationTime(starAnimation->animationTime * 0.5f);
}

float ProgressBarSteady::Value(GameManager& level)
{
    const float used = TimeUsed(level);
    if (targetTime > used)
    {
        // With a target of 30 s, 15 s used give 0.75. Past it, with a best time of 90 s, 60 s used
        // give 0.25.
        return 0.5f + 0.5f * (targetTime - used) / targetTime;
    }
    const float length = level.BestTime() - targetTime;
    return length > 0.0f ? 0.5f * (level.BestTime() - used) / length : 0.0f;
}

void ProgressBarSteady::Watch(GameManager& level)
{
    const float used = level.BestTime() - level.TimeLeft();
    // Tested before the warning, so a long frame can go straight from Held to Lost. The state
    // check lets the star be lost once only.
    if (targetTime <= used && starState != StarState::Lost)
    {
        starState = StarState::Lost;
        // Ends Blink, which would fight LoseStar over the highlight's colour.
        StopAllRoutines();
        starAnimation->Stop();
        StartRoutine(LoseStar());
    }
    else if (targetTime - used < starWarningTime && starState == StarState::Held)
    {
        starState = StarState::Warning;
        starAnimation->Play(starAnimation->animationTime * 0.5f);
        StartRoutine(Blink());
    }
}

engine::Routine ProgressBarSteady::Blink()
{
    constexpr float blinkTime = 0.5f; // s, each way
    // The state is looked at once per full blink, 1 s; StopAllRoutines is what ends it in the
    // middle.
    while (starState == StarState::Warning)
    {
        co_await Animator::LerpExSpriteToColor(starHighlight, opaque, blinkTime);
        co_await Animator::LerpExSpriteToColor(starHighlight, transparent, blinkTime);
    }
}

engine::Routine ProgressBarSteady::LoseStar()
{
    constexpr float fadingTime = 0.25f; // s
    co_await Animator::LerpExSpriteToColor(starHighlight, transparent, fadingTime);
    star->SetFrame(lostFrame);
}
