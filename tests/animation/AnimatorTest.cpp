/*
 * Runs a small controller with the states Idle, Go and Jump and checks how parameters, triggers,
 * time and direct calls move it between them. The clips hold fixed heights, so the height of the
 * figure shows which clips are at work and how strongly. A Counter on Go records when the state is
 * entered, updated and left. The last test adds bones and lets a Driver place them on top of the
 * animation. A step lasts 0.02 seconds unless told otherwise.
 */
#include "engine/animation/Animator.h"

#include "engine/core/TypeBuilder.h"
#include "tests/support/Clips.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Counts in a parameter, and writes down what it is told.
class Counter : public StateBehaviour
{
public:
    void OnEnter(Animator&, const AnimatorStateInfo&) override { diary += "enter "; }
    void OnUpdate(Animator& animator, const AnimatorStateInfo&) override
    {
        animator.SetInt(parameter, animator.GetInt(parameter) + 1);
    }
    void OnExit(Animator&, const AnimatorStateInfo& state) override
    {
        // The cast cuts off the unfinished play, so 0.5 is written as 0.
        diary += "exit after " + std::to_string(static_cast<int>(state.normalisedTime)) + " plays ";
    }

    std::string parameter;
    // Static, so that a test can read it without getting hold of the Counter that the controller
    // made.
    static inline std::string diary;

    static void Describe(TypeBuilder<Counter>& type)
    {
        type.Base<StateBehaviour>().Field("parameter", &Counter::parameter);
    }
};

class AnimatorTest : public testing::Test
{
protected:
    AnimatorTest()
    {
        // The diary outlives a test, so what the last one wrote has to go.
        Counter::diary.clear();
        // The controller's text names Counter, so the type must be known before it is read.
        TypeRegistry::Instance().Add<Counter>("Tests");
        // One key holds the figure still at the given height, while the length of 0.5 seconds
        // still sets how long a play lasts.
        const auto clip = [](const char* path, const char* height) {
            ProvideJson<AnimationClip>(path, std::string(R"({"loop": true, "length": 0.5, "tracks":
                {".": {"position": [[0, [0, )") + height +
                                                 ", 0]]]}}}");
        };
        clip("still", "0");
        clip("walk", "1");
        clip("run", "3");
        // A parameter's first value also shows its kind. All conditions in one "when" must hold
        // together, and "any" leads to Jump from whatever state is current. Go mixes by Speed: at
        // 2, halfway between 0 and 4, walk and run give a height of 2.
        animator.SetController(ProvideJson<AnimatorController>("person", R"({
            "parameters": {"Speed": 0.0, "Move": false, "Jump": "trigger", "Frames": 0},
            "states": {
                "Idle": {"clip": "still", "next": [{"to": "Go", "when": ["Move"], "fade": 0.2}]},
                "Go": {
                    "blend": {"by": "Speed", "clips": [[0, "walk"], [4, "run"]]},
                    "behaviours": [{"type": "Counter", "parameter": "Frames"}],
                    "next": [{"to": "Idle", "when": ["!Move", "Speed < 0.5"]}]
                },
                "Jump": {"clip": "run", "speed": 2, "next": [{"to": "Idle", "after": 2}]}
            },
            "any": [{"to": "Jump", "when": ["Jump"]}]
        })"));
    }

    float Height() const { return animator.Transform().LocalPosition().y; }

    TestWorld test;
    Animator& animator = test.Add<Animator>("Person");
};

} // namespace

TEST_F(AnimatorTest, ChangesStatesByItsParameters)
{
    test.Step(50);
    // The hash is that of the full path with "Base." in front, while Is takes the bare name.
    EXPECT_EQ(animator.CurrentState().pathHash, Animator::Hash("Base.Idle"));
    EXPECT_NEAR(animator.CurrentState().normalisedTime, 2.0f, 1e-3f) << "counts whole plays";

    animator.SetFloat("Speed", 2.0f);
    animator.SetBool(Animator::Hash("Move"), true);
    // The first step begins the fade and the other five make 0.1 of its 0.2 seconds, so the height
    // is halfway from 0 to 2.
    test.Step(6);
    EXPECT_TRUE(animator.CurrentState().Is("Go"));
    EXPECT_NEAR(Height(), 1.0f, 0.01f) << "half of the way to the mixture of walk and run";
    test.Step(6);
    EXPECT_NEAR(Height(), 2.0f, 1e-3f);
    // Twelve steps but eleven counts: the step that enters the state does not update it.
    EXPECT_EQ(animator.GetInt("Frames"), 11);

    animator.SetBool("Move", false);
    test.Step();
    EXPECT_TRUE(animator.CurrentState().Is("Go")) << "still too fast";
    animator.SetFloat("Speed", 0.0f);
    test.Step();
    EXPECT_TRUE(animator.CurrentState().Is("Idle"));
    EXPECT_EQ(Counter::diary, "enter exit after 0 plays ");
}

TEST_F(AnimatorTest, UsesUpATriggerAndGoesBackAfterTheClip)
{
    animator.SetTrigger("Jump");
    test.Step();
    EXPECT_TRUE(animator.CurrentState().Is("Jump"));
    // Taking the change uses the trigger up; left set, it would lead to Jump again.
    EXPECT_FALSE(animator.GetBool("Jump"));
    // At speed 2 a play lasts 0.25 seconds, so two take 25 steps after the one that enters. 24 of
    // them stop just short.
    test.Step(24);
    EXPECT_TRUE(animator.CurrentState().Is("Jump"));
    test.Step(2);
    EXPECT_TRUE(animator.CurrentState().Is("Idle"));
}

TEST_F(AnimatorTest, StandsStillWithTheTimeButShowsWhatItIsPutInto)
{
    animator.SetBool("Move", true);
    // Without time no condition is acted on, although Move is set.
    test.Step(3, 0.0);
    EXPECT_TRUE(animator.CurrentState().Is("Idle"));
    animator.Play("Go");
    // A step of no length still shows the pose of a state entered by Play, but does not update its
    // behaviours.
    test.Step(1, 0.0);
    EXPECT_EQ(Height(), 1.0f);
    EXPECT_EQ(animator.GetInt("Frames"), 0);
}

TEST_F(AnimatorTest, StartsAWalkWhereItIsTold)
{
    animator.SetController(ProvideJson<AnimatorController>("offset", R"({
        "parameters": {"Start": 0.5, "Move": false},
        "states": {"Idle": {"clip": "still", "next": [{"to": "Go", "when": ["Move"]}]},
                   "Go": {"clip": "walk", "startBy": "Start"}}})"));
    animator.SetBool("Move", true);
    test.Step();
    // Exactly the start value, because the step that enters a state does not move it on.
    EXPECT_EQ(animator.CurrentState().normalisedTime, 0.5f);
    animator.Play("Idle");
    // A start given in the call wins over "startBy", and can be read without a step.
    animator.Play("Go", 0.7f);
    EXPECT_EQ(animator.CurrentState().normalisedTime, 0.7f) << "a recorded moment has it already";
}

TEST_F(AnimatorTest, CanBePutIntoARecordedMoment)
{
    // Keeps Go from leading back to Idle, which it would do at Speed 0 without Move.
    animator.SetBool("Move", true);
    // From here steps leave the time alone and Advance moves it: 0.05 / 0.5 = 0.1 of a play.
    animator.StopPlayback();
    animator.Play(Animator::Hash("Base.Go"), 3.25f);
    test.Step(5);
    EXPECT_EQ(animator.CurrentState().normalisedTime, 3.25f);
    animator.Advance(0.05f);
    EXPECT_NEAR(animator.CurrentState().normalisedTime, 3.35f, 1e-4f);
    EXPECT_EQ(Height(), 1.0f);
    animator.SetEnabled(false);
    // Switching it off and on ends that, and five steps add 0.1 / 0.5 = 0.2.
    animator.SetEnabled(true);
    test.Step(5);
    EXPECT_NEAR(animator.CurrentState().normalisedTime, 3.55f, 1e-4f) << "runs by itself again";
}

namespace
{

class Driver : public Component
{
public:
    // The wishes are given anew each time; once the Driver is off, the arm falls back.
    void OnPlaceLimbs() override
    {
        const Ref<Animator> animator = GetComponent<Animator>();
        animator->SetLimbPosition(Limb::LeftHand, grip, 1.0f);
        animator->SetLimbRotation(Limb::LeftHand, Quaternion::Euler(0, 90, 0), 1.0f);
        animator->SetLookAt({5, 2, 0}, 1.0f);
        animator->SetBoneRotation(Bone::LeftUpperLeg, Quaternion::Euler(20, 0, 0));
    }

    Vector3 grip;
};

// The name matters: nothing else here tells the Animator which bone an object is.
Transform& AddBone(Transform& parent, const char* name, const Vector3& position)
{
    Transform& bone = SceneObject::Create(name, &parent).Transform();
    bone.SetLocalPosition(position);
    return bone;
}

} // namespace

TEST_F(AnimatorTest, PlacesLimbsAndHead)
{
    Transform& figure = test.Add<Driver>("Rider").Transform();
    Transform& head = AddBone(figure, "Head", {0, 2, 0});
    Transform& upperArm = AddBone(figure, "LeftUpperArm", {-0.2f, 1.5f, 0});
    Transform& lowerArm = AddBone(upperArm, "LeftLowerArm", {0, -0.3f, 0});
    Transform& hand = AddBone(lowerArm, "LeftHand", {0, -0.3f, 0});
    Transform& leg = AddBone(figure, "LeftUpperLeg", {-0.1f, 1, 0});
    Animator& rider = figure.Object().AddComponent<Animator>();
    // Its Idle clip keeps the figure at height 0, so the positions below are the bones' offsets
    // added up.
    rider.SetController(animator.controller);

    Driver& driver = *figure.GetComponent<Driver>();
    // About 0.41 from the shoulder, within the arm's reach of 0.3 + 0.3.
    driver.grip = {-0.2f, 1.4f, 0.4f};
    test.Step(3);
    EXPECT_LT(Distance(hand.Position(), driver.grip), 1e-3f);
    // The bones turn and must not stretch.
    EXPECT_NEAR(Distance(upperArm.Position(), lowerArm.Position()), 0.3f, 1e-4f);
    EXPECT_LT(lowerArm.Position().y, 1.5f) << "the elbow hangs";
    EXPECT_NEAR(hand.EulerAngles().y, 90.0f, 0.1f);
    // The target is straight to the right, at 90 degrees, but the head stops at 80.
    EXPECT_NEAR(head.EulerAngles().y, 80.0f, 0.1f) << "as far as a neck turns";
    EXPECT_NEAR(leg.LocalEulerAngles().x, 20.0f, 0.1f);

    // Far out of reach, so the arm points straight at it and ends 0.6 from the shoulder.
    driver.grip = {-0.2f, 1.5f, 9.0f};
    test.Step();
    EXPECT_LT(Distance(hand.Position(), {-0.2f, 1.5f, 0.6f}), 0.01f) << "stretches towards it";
    driver.SetEnabled(false);
    test.Step();
    EXPECT_LT(Distance(hand.Position(), {-0.2f, 0.9f, 0}), 1e-3f) << "hangs down again";
}
