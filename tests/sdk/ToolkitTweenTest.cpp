/*
 * Starts changes of place, size and camera, lets a number of steps pass and compares how far they
 * have come. One step is 0.02 s, so the step counts stand for exact shares of a change's time. How
 * a change ended is heard through AnimMaster's static events, which carry its id. The last test
 * does the same for an animation component with its own delay and way back.
 */
#include "engine/core/Time.h"
#include "sdk/ui/tween/AnimMaster.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"
#include "tests/sdk/ToolkitWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Writes down how changes end.
struct Ends : Referable
{
    Ends()
    {
        AnimMaster::stopAnimationEvent.Add(this, &Ends::HandleEnd);
        AnimMaster::interruptAnimationEvent.Add(this, &Ends::HandleInterruption);
        AnimMaster::animatedObjectIsNullEvent.Add(this, &Ends::HandleLoss);
    }

    void HandleEnd(int id) { text += "end" + std::to_string(id) + " "; }
    void HandleInterruption(int id) { text += "stop" + std::to_string(id) + " "; }
    void HandleLoss(int id) { text += "lost" + std::to_string(id) + " "; }

    std::string Take() { return std::exchange(text, {}); }

    std::string text;
};

} // namespace

TEST(AnimMaster, ChangesThingsOnTheWallClockAndTellsHowItEnded)
{
    TestWorld test;
    const Ends ends;
    SceneObject& icon = SceneObject::Create("Icon");
    SceneObject& other = SceneObject::Create("Other");
    Time::SetScale(0);

    // Ids count up from 1 in the order of the calls, and the texts and StopFibrel calls below rely
    // on these numbers.
    EXPECT_EQ(AnimMaster::ScaleTo(&icon, {3, 3, 3}, 0.2f), 1);
    EXPECT_EQ(AnimMaster::MoveFromTo(&other, {10, 0, 0}, {20, 0, 0}, 0.2f), 2);
    EXPECT_EQ(AnimMaster::MoveTo(&other, {0, 9, 0}, 9), 3);
    test.Step(6);
    // Six steps are 0.12 of 0.2 s, or 0.6 of the way from 1 to 3: 1 + 0.6 * 2 = 2.2. The time
    // scale of 0 doesn't hold it up.
    EXPECT_NEAR(icon.Transform().LocalScale().x, 2.2f, 0.01f);
    EXPECT_TRUE(AnimMaster::FibrelStillAlive(2));
    AnimMaster::StopFibrel(2);
    EXPECT_FALSE(AnimMaster::FibrelStillAlive(2));
    // A stopped change counts as dead at once, but its event comes with a later step.
    EXPECT_EQ(ends.text, "");
    Destroy(other);
    test.Step(6);
    EXPECT_EQ(ends.text, "stop2 lost3 end1 ");
    EXPECT_EQ(icon.Transform().LocalScale().x, 3);

    AnimMaster::ScaleTo(&icon, {9, 9, 9}, 1);
    test.Step(5);
    const float reached = icon.Transform().LocalScale().x;
    AnimMaster::StopFibrel(4);
    test.Step(5);
    EXPECT_EQ(icon.Transform().LocalScale().x, reached);
    EXPECT_EQ(ends.text, "stop2 lost3 end1 stop4 ");
}

TEST(AnimMaster, FollowsABowWaitsAndTurnsWhollyRound)
{
    TestWorld test;
    SceneObject& bow = SceneObject::Create("Bow");
    SceneObject& late = SceneObject::Create("Late");
    SceneObject& wheel = SceneObject::Create("Wheel");
    wheel.Transform().SetPosition({1, 0, 0});
    // Halfway, the bow stands 5 above the straight line: 5 is the height, and the vector of length
    // 7 gives just the direction.
    AnimMaster::CurveMove(&bow, {10, 0, 0}, 1, 5, {0, 7, 0});
    // Still at 0 after 0.48 s, yet there after 1.1 s: the wait is taken out of the one second, not
    // added to it.
    AnimMaster::MoveTo(&late, {10, 0, 0}, 1, 0.5f, true);
    AnimMaster::RotateTowardsToPoint(&wheel, {0, 0, 1}, {}, 90, 1);
    test.Step(24);
    EXPECT_EQ(late.Transform().Position().x, 0);
    test.Step(1);
    EXPECT_NEAR(bow.Transform().Position().x, 5, 0.01f);
    EXPECT_NEAR(bow.Transform().Position().y, 5, 0.01f);
    test.Step(30);
    EXPECT_NEAR(bow.Transform().Position().y, 0, 1e-5f);
    EXPECT_EQ(late.Transform().Position().x, 10);
    EXPECT_NEAR(wheel.Transform().Position().y, 1, 1e-4f);
}

TEST(AnimMaster, ChangesNoSizeOfACameraThatSeesInPerspective)
{
    TestWorld test;
    Camera& camera = test.Add<Camera>();
    EXPECT_EQ(AnimMaster::ChangeCameraOrtographicSize(&camera, 3, 1), -1);
    camera.isOrthographic = true;
    const Ends ends;
    // The refused call above used up no id, so this one gets 1. With no duration it ends inside
    // the call, before any step.
    EXPECT_EQ(AnimMaster::ChangeCameraOrtographicSize(&camera, 3, 0), 1) << "over at once";
    EXPECT_EQ(ends.text, "end1 ");
    EXPECT_EQ(camera.orthographicSize, 3);
}

TEST(ToolkitAnimation, WaitsInItsPlaceAndAlwaysRunsTheWholeWayBack)
{
    TestWorld test;
    ScenodeAnimationPMGUI& animation = test.Add<ScenodeAnimationPMGUI>();
    animation.animationData.resize(1);
    animation.animationData[0].isUsed = true;
    animation.animationData[0].ease = EasePMGUI::Linear;
    animation.animationData[0].positionFrom = {100, 0, 0};
    animation.animationData[0].positionTo = {200, 0, 0};
    animation.startDelay = 0.2f;
    const auto place = [&] { return animation.Transform().LocalPosition().x; };

    animation.Play();
    test.Step(5);
    EXPECT_EQ(place(), 0);
    // By now 0.3 s have passed, 0.2 of them waiting. The remaining 0.1 s is a fifth of the way
    // from 100 to 200, hence 120.
    test.Step(10);
    EXPECT_NEAR(place(), 120, 1);
    test.Step(40);
    EXPECT_EQ(place(), 200);

    animation.startDelay = 0;
    animation.PlayReverse(0.3f);
    EXPECT_EQ(place(), 200);
    test.Step(40);
    EXPECT_EQ(place(), 100);

    SceneObject& screen = SceneObject::Create("Screen");
    animation.Transform().SetParent(&screen.Transform());
    screen.SetActive(false);
    animation.Play();
    EXPECT_FALSE(animation.IsPlaying()) << "nobody sees it";
}
