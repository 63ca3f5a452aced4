#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ConfigurableJoint.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A kinematic crate in the air, and a free one beside it.
class JointTest : public testing::Test
{
protected:
    JointTest() : hook(test.AddCrate({0, 10, 0}, "Hook")), load(test.AddCrate({2, 10, 0}, "Load"))
    {
        hook.SetKinematic(true);
    }

    PhysicsTestWorld test;
    Rigidbody& hook;
    Rigidbody& load;
};

} // namespace

TEST_F(JointTest, HoldsFastUntilItIsToldOtherwise)
{
    ConfigurableJoint& joint = load.Object().AddComponent<ConfigurableJoint>();
    test.Step(10);
    EXPECT_LT(load.Transform().Position().y, 9.9f) << "nothing to hold on to yet";

    load.Transform().SetPosition({2, 10, 0});
    load.SetVelocity({});
    joint.SetConnectedBody(&hook);
    test.Step(100);
    EXPECT_NEAR(load.Transform().Position().y, 10.0f, 0.02f);

    joint.SetConnectedAnchor({0, -3, 0});
    test.Step(100);
    EXPECT_NEAR(load.Transform().Position().x, 0.0f, 0.05f) << "pulled to the new place";
    EXPECT_NEAR(load.Transform().Position().y, 7.0f, 0.05f);

    joint.y = {.isFree = true, .spring = 20, .damper = 5};
    load.WakeUp();
    test.Step(400);
    EXPECT_NEAR(load.Transform().Position().y, 7.0f - 9.81f / 20, 0.1f) << "hangs on a spring";

    DestroyNow(hook.Object());
    test.Step(50);
    EXPECT_LT(load.Transform().Position().y, 4.0f);
}

TEST_F(JointTest, ALimbSwingsWithinItsLimits)
{
    CharacterJoint& joint = load.Object().AddComponent<CharacterJoint>();
    joint.SetAnchor({-2, 0, 0});
    joint.SetConnectedBody(&hook);
    joint.axis = Vector3::Right();
    joint.swingAxis = Vector3::Forward(); // the load falls about this one
    joint.swing1Limit.limit = 30;
    load.SetAngularDrag(2);
    test.Step(300);
    const Vector3 arm = load.Transform().Position() - hook.Transform().Position();
    EXPECT_NEAR(arm.Length(), 2.0f, 0.02f);
    EXPECT_NEAR(Angle(arm, Vector3::Right()), 30.0f, 1.0f);
}
