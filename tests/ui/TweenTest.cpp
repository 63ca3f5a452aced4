/*
 * Checks movement over time, from the bare easing curves to the animations that use them.
 * Equations::ChangeFloat gives a value for a moment, ScenodeAnimation moves an object by such
 * curves, and Animator supplies routines that a GUIMember runs. A step of the scene lasts 0.02 s,
 * so the tests count steps to know how far a movement must have come. The time scale is shared, so
 * a test that changes it has to put it back.
 */
#include "engine/core/Time.h"
#include "game/ui/touch/GUIMember.h"
#include "game/ui/tween/Animator.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/tween/Equations.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// An object that moves by 100 within a second, evenly.
std::string Mover(const std::string& fields = {})
{
    // The text of fields adds to the animation itself, behind its animationData, and must be empty
    // or begin with a comma.
    return R"({"name": "Box", "components": [{"type": "ScenodeAnimation", "animationTime": 1,
        "animationData": [{"isUsed": true, "ease": "Linear", "positionTo": [100, 0, 0]}])" +
           fields + "}]}";
}

struct Ends : Referable
{
    explicit Ends(ScenodeAnimation& animation)
    {
        animation.AnimationFinished.Add(this, &Ends::HandleFinished);
    }

    void HandleFinished(ScenodeAnimation&) { ++count; }

    int count = 0;
};

} // namespace

TEST(Easing, EveryCurveLeadsFromTheStartToTheEnd)
{
    for (int ease = 0; ease <= static_cast<int>(Ease::EaseOutInBounce); ++ease)
    {
        const auto at = [ease](float time) {
            // The third argument is the change and not the end value: from 10 by 100 within 2
            // seconds leads to 110.
            return Equations::ChangeFloat(time, 10, 100, 2, static_cast<Ease>(ease));
        };
        // The halves of the exponential curves meet with a small step.
        EXPECT_NEAR(at(0), 10, 0.11f) << ease;
        EXPECT_NEAR(at(2), 110, 0.11f) << ease;
    }
    // A number without a curve gives plain 0, not the start value 10.
    EXPECT_EQ(Equations::ChangeFloat(1, 10, 100, 2, static_cast<Ease>(41)), 0);
}

TEST(Easing, TheFamiliesHaveTheirOwnShapes)
{
    struct Point
    {
        Ease ease;
        float time;
        float value;
    };
    // From 0 by 100 within 1 second, the values read as percent. EaseInOutCubic at 0.25 is half
    // way through its first half: 50 * 0.5^3 = 6.25. Elastic and back curves leave the range, as
    // -1.56 and 108.77 show, so results must not be clamped.
    const Point points[] = {
        {Ease::Linear, 0.25f, 25},
        {Ease::EaseInQuad, 0.5f, 25},
        {Ease::EaseOutQuad, 0.5f, 75},
        {Ease::EaseInOutCubic, 0.25f, 6.25f},
        {Ease::EaseOutInQuad, 0.5f, 50},
        {Ease::EaseInQuart, 0.5f, 6.25f},
        {Ease::EaseOutQuint, 0.5f, 96.875f},
        {Ease::EaseInOutSine, 0.5f, 50},
        {Ease::EaseOutExpo, 0.99f, 99.995f},
        {Ease::EaseInExpo, 0.001f, -0.0017f},
        {Ease::EaseInCirc, 0.6f, 20},
        {Ease::EaseInElastic, 0.5f, -1.5625f},
        {Ease::EaseOutBack, 0.5f, 108.76975f},
        {Ease::EaseOutBounce, 0.5f, 76.5625f},
    };
    for (const Point& point : points)
    {
        EXPECT_NEAR(Equations::ChangeFloat(point.time, 0, 100, 1, point.ease), point.value, 2e-3f)
            << static_cast<int>(point.ease);
    }
}

TEST(Tweens, MoveOnWhileTheGameIsPaused)
{
    InterfaceScene scene(Mover());
    ScenodeAnimation& tween = scene.Get<ScenodeAnimation>("Box");
    const Ends ends(tween);
    const auto place = [&] { return tween.Transform().LocalPosition().x; };

    Time::SetScale(0);
    tween.Play();
    // 25 steps are 0.5 s, half of the way, although the time scale is 0.
    scene.Step(25);
    EXPECT_NEAR(place(), 50, 0.1f);
    tween.Pause();
    scene.Step(10);
    EXPECT_NEAR(place(), 50, 0.1f);
    tween.UnPause();
    // 0.6 s is more than the 0.5 s left, so the movement must stop exactly at 100 and report its
    // end once.
    scene.Step(30);
    EXPECT_EQ(place(), 100);
    EXPECT_EQ(ends.count, 1);
    EXPECT_FALSE(tween.IsPlaying());

    tween.PlayReverse();
    scene.Step(10);
    EXPECT_NEAR(place(), 80, 0.1f);
    // Stopping leaves the object where it is and does not count as finishing.
    tween.Stop();
    scene.Step(10);
    EXPECT_NEAR(place(), 80, 0.1f);
    EXPECT_EQ(ends.count, 1);
    // The checks above are EXPECTs, which go on after a failure, so this line is reached even
    // then.
    Time::SetScale(1);
}

TEST(Tweens, WaitHurryAndRepeat)
{
    InterfaceScene scene(Mover(R"(, "startDelay": 0.3)"));
    ScenodeAnimation& tween = scene.Get<ScenodeAnimation>("Box");
    const Ends ends(tween);
    const auto place = [&] { return tween.Transform().LocalPosition().x; };

    tween.Play(0.2f);
    // 14 steps are 0.28 s, just short of the delay of 0.3 s, so the object still stands at 20,
    // where Play(0.2) puts it.
    scene.Step(14);
    EXPECT_NEAR(place(), 20, 0.1f) << "it waits where it starts";
    scene.Step(11);
    // After 0.5 s, 0.2 s of movement have added 20. The tolerance leaves room for one step, which
    // is 2 units.
    EXPECT_NEAR(place(), 40, 2.1f);
    tween.Stop();

    tween.startDelay = 0;
    tween.SetSpeed(2);
    tween.Play();
    // 0.2 s at double speed cover 40, counted from the start again and not from where Stop left
    // it.
    scene.Step(10);
    EXPECT_NEAR(place(), 40, 0.1f);
    tween.Stop();

    tween.SetSpeed(1);
    tween.wrapMode = ScenodeAnimation::AnimationWrapMode::PingPong;
    tween.Play();
    // 1.52 s are one way there and 0.52 s back, so about 48. Going to and fro never counts as
    // finished.
    scene.Step(76);
    EXPECT_NEAR(place(), 50, 5) << "on its way back";
    scene.Step(200);
    EXPECT_EQ(ends.count, 0);
}

TEST(Animators, EndExactlyWhereTheyShould)
{
    using AnimationContainers::Animator;
    InterfaceScene scene(R"({"name": "Box", "components": [{"type": "GUIMember"}]})");
    GUIMember& box = scene.Get<GUIMember>("Box");
    Transform& transform = box.Transform();

    box.StartRoutine(Animator::MoveTo(&transform, {10, 0, 0}, 0.2f));
    box.StartRoutine(Animator::ScaleRealTime(&transform, {2, 2, 2}, {4, 4, 4}, 0.2f, Ease::Linear));
    // The start scale is set as the routine starts, before the scene has made a step.
    EXPECT_EQ(transform.LocalScale().x, 2);
    scene.Step(6);
    EXPECT_NEAR(transform.LocalPosition().x, 5, 0.6f);
    EXPECT_NEAR(transform.LocalScale().x, 3, 0.2f);
    // 13 steps in all are 0.26 s, past the 0.2 s both routines take. The exact comparison demands
    // that they land on the target and neither stop short nor overshoot.
    scene.Step(7);
    EXPECT_EQ(transform.LocalPosition(), Vector3(10, 0, 0));
    EXPECT_EQ(transform.LocalScale(), Vector3(4, 4, 4));
}
