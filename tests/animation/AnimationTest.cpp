/*
 * Plays small JSON clips on a crane with an arm and checks poses, events, fades and error
 * messages. The fixture builds the objects and the clips; a test then starts clips by name, steps
 * the world and reads the arm or its Lantern. A step without a given length lasts 0.02 seconds, so
 * 50 of them play a clip of one second.
 */
#include "engine/animation/Animation.h"

#include "engine/core/Colour.h"
#include "engine/core/TypeBuilder.h"
#include "tests/support/Clips.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class Lantern : public Component
{
public:
    void Ring(int count) { rings += count; }

    Colour colour;
    int rings = 0;

    static void Describe(TypeBuilder<Lantern>& type)
    {
        // Clips reach these by their names as text, in "Lantern.colour" and in the call to "Ring".
        type.Field("colour", &Lantern::colour).Method("Ring", &Lantern::Ring);
    }
};

/// A crane whose arm goes down and up.
class AnimationTest : public testing::Test
{
protected:
    AnimationTest()
    {
        // Before the clips are read: a track that names an unknown component type is an error.
        TypeRegistry::Instance().Add<Lantern>("Tests");
        animation.playOnCreate = false;
        // The path "." is the crane itself and "Arm" its child. In "swing" two keys at 0.5 make
        // "active" change at once.
        for (const auto& [name, json] : std::initializer_list<std::pair<const char*, const char*>>{
                 {"down", R"({"tracks": {"Arm": {"position": [[0, [0, 5, 0]], [1, [0, 0, 0]]]}}})"},
                 {"up", R"({"tracks": {"Arm": {"position": [[0, [0, 0, 0]], [1, [0, 5, 0]]]}}})"},
                 {"swing", R"({
                     "loop": true,
                     "tracks": {
                         ".": {"rotation": [[0, [0, 0, 0]], [1, [0, 360, 0]]]},
                         "Arm": {"active": [[0, true], [0.5, true], [0.5, false], [1, false]],
                                 "Lantern.colour": [[0, "#000000"], [1, "#ffffff"]]}
                     },
                     "events": [{"time": 0.5, "call": "Ring", "argument": 2}]})"}})
        {
            animation.AddClip(ProvideJson<AnimationClip>(name, json));
        }
    }

    float ArmHeight() const { return arm.Transform().LocalPosition().y; }

    // Members are made in this order, so the world comes first and the arm finds its parent. They
    // exist before the constructor's body runs.
    TestWorld test;
    Animation& animation = test.Add<Animation>("Crane");
    SceneObject& arm = SceneObject::Create("Arm", &animation.Transform());
    Lantern& lantern = arm.AddComponent<Lantern>();
};

} // namespace

TEST_F(AnimationTest, PlaysClipsByNameAndLeavesTheirLastPose)
{
    EXPECT_FALSE(animation.Play("sideways"));
    EXPECT_TRUE(animation.Play("down"));
    EXPECT_TRUE(animation.PlayQueued("up"));
    // Half a second, so the arm is halfway from 5 to 0.
    test.Step(25);
    EXPECT_NEAR(ArmHeight(), 2.5f, 0.01f);
    EXPECT_TRUE(animation.IsPlaying("down"));
    // 51 steps pass the end of the first clip at one second, and the queued one takes over.
    test.Step(26);
    EXPECT_TRUE(animation.IsPlaying("up")) << "queued behind it";
    test.Step(60);
    EXPECT_FALSE(animation.IsPlaying());
    EXPECT_NEAR(ArmHeight(), 5.0f, 1e-4f);
}

TEST_F(AnimationTest, CanBeRewoundWithinOneFrame)
{
    animation.Play("down");
    test.Step(30);
    animation.Stop();
    // Sample shows a pose without a step. After 0.6 seconds "down" had the arm at 2; back at its
    // beginning it gives 5. This is checked inside the loop because another clip may move the arm
    // afterwards.
    for (const Ref<ClipState>& state : animation.States())
    {
        animation.Play(state->Name());
        animation.Sample();
        animation.Stop(state->Name());
        animation.Sample();
        if (state->Name() == "down")
        {
            EXPECT_EQ(ArmHeight(), 5.0f);
        }
    }
    EXPECT_FALSE(animation.IsPlaying());
}

TEST_F(AnimationTest, MovesFieldsAndSwitchesAndCallsMethods)
{
    // Events are called on the object that has the Animation, not on the arm, so the crane needs a
    // Lantern of its own.
    animation.Object().AddComponent<Lantern>();
    animation.Play("swing");
    test.Step(20);
    // After 0.4 seconds: 0.4 * 360 = 144 degrees, and 0.4 of the way from black to white.
    EXPECT_NEAR(animation.Transform().LocalEulerAngles().y, 144.0f, 0.1f);
    EXPECT_NEAR(lantern.colour.g, 0.4f, 0.01f);
    EXPECT_TRUE(arm.IsActive());
    test.Step(20);
    EXPECT_FALSE(arm.IsActive());
    test.Step(100);
    // 140 steps are 2.8 seconds and pass 0.5, 1.5 and 2.5, with 2 rings each time.
    EXPECT_EQ(animation.GetComponent<Lantern>()->rings, 3 * 2) << "once in each round";
}

TEST_F(AnimationTest, CallsTheFirstMomentOfARoundOnceWhenAFrameEndsThere)
{
    animation.AddClip(ProvideJson<AnimationClip>("tick", R"({"loop": true, "length": 1,
        "events": [{"time": 0, "call": "Ring", "argument": 1}]})"));
    Lantern& bell = animation.Object().AddComponent<Lantern>();
    animation.Play("tick");
    // Frames end exactly on 1 and 2 seconds. Within 2.5 seconds the event is due at 0, 1 and 2,
    // and must be neither missed nor doubled there.
    test.Step(10, 0.25);
    EXPECT_EQ(bell.rings, 3);
}

TEST_F(AnimationTest, FadesFromOneClipToAnotherAtItsOwnSpeed)
{
    // At speed 0 both clips stand at their first pose, 5 and 0, so a change in height comes from
    // the fade alone.
    animation.State("down")->speed = 0.0f;
    animation.Play("down");
    animation.State("up")->speed = 0.0f;
    test.Step();
    EXPECT_EQ(ArmHeight(), 5.0f);
    animation.CrossFade("up", 0.2f);
    // 0.1 of 0.2 seconds: half of 5 and half of 0.
    test.Step(5);
    EXPECT_NEAR(ArmHeight(), 2.5f, 1e-3f);
    test.Step(6);
    EXPECT_NEAR(ArmHeight(), 0.0f, 1e-3f);
    EXPECT_FALSE(animation.IsPlaying("down"));
}

TEST(AnimationClip, SaysWhatIsWrongWithItsText)
{
    // A faulty text with a part of the message it must cause; the rest of the wording is free to
    // change.
    const std::pair<const char*, const char*> mistakes[] = {
        {R"({"tracks": {".": {"Moon.phase": [[0, 1]]}}})", "no component type \"Moon\""},
        {R"({"tracks": {".": {"size": [[0, 1]]}}})", "neither position"},
        {R"({"tracks": {".": {"position": []}}})", "at least one key"},
        {R"({"tracks": {".": {"position": [[0, 1]]}}})", "text:1:"},
        {R"({"events": [{"time": 1}]})", "call"},
    };
    for (const auto& [text, reason] : mistakes)
    {
        try
        {
            AnimationClip::Read(ParseJson(text));
            // Without this a text that is read without complaint would pass the test.
            ADD_FAILURE() << text;
        }
        catch (const JsonError& error)
        {
            EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
        }
    }
}
