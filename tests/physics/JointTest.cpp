/*
 * Checks that joints hold bodies as they are told to, and that figures made with them settle down.
 * The fixture offers two crates 2 m apart, one of them fixed in the air; its tests join the load
 * to that hook, step the world and measure where the load ends up. ThrowFigure uses the same
 * joints to build a figure of eleven boxes, which the last test throws in ten directions.
 */
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ConfigurableJoint.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

#include <algorithm>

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

    // Declared before the two references: members are initialised in this order, and both crates
    // are made by this world.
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

    // The load has fallen a little. It is put back and stopped before it is connected, as the
    // joint then holds it where it stands.
    load.Transform().SetPosition({2, 10, 0});
    load.SetVelocity({});
    joint.SetConnectedBody(&hook);
    test.Step(100);
    EXPECT_NEAR(load.Transform().Position().y, 10.0f, 0.02f);

    // Given in the space of the hook at (0, 10, 0), so the load is drawn to (0, 7, 0).
    joint.SetConnectedAnchor({0, -3, 0});
    test.Step(100);
    EXPECT_NEAR(load.Transform().Position().x, 0.0f, 0.05f) << "pulled to the new place";
    EXPECT_NEAR(load.Transform().Position().y, 7.0f, 0.05f);

    joint.y = {.isFree = true, .spring = 20, .damper = 5};
    // The load may have fallen asleep by now, and a sleeping body would not give way to the new
    // spring. It should sink by 9.81 / 20, about 0.49 m, to 6.51.
    load.WakeUp();
    test.Step(400);
    EXPECT_NEAR(load.Transform().Position().y, 7.0f - 9.81f / 20, 0.1f) << "hangs on a spring";

    // Without the hook the load falls freely: 50 steps are 1 s, or nearly 5 m.
    DestroyNow(hook.Object());
    test.Step(50);
    EXPECT_LT(load.Transform().Position().y, 4.0f);
}

TEST_F(JointTest, ALimbSwingsWithinItsLimits)
{
    CharacterJoint& joint = load.Object().AddComponent<CharacterJoint>();
    // The load stands at x = 2, so this anchor lies at the centre of the hook, and the arm between
    // them is 2 m long.
    joint.SetAnchor({-2, 0, 0});
    joint.SetConnectedBody(&hook);
    joint.axis = Vector3::Right();
    joint.swingAxis = Vector3::Forward(); // the load falls about this one
    joint.swing1Limit.limit = 30;
    // Takes the swing out of the load, so that it rests against its limit when it is measured.
    load.SetAngularDrag(2);
    test.Step(300);
    const Vector3 arm = load.Transform().Position() - hook.Transform().Position();
    EXPECT_NEAR(arm.Length(), 2.0f, 0.02f);
    EXPECT_NEAR(Angle(arm, Vector3::Right()), 30.0f, 1.0f);
}

namespace
{

/// A figure of boxes, held together at its joints and thrown over.
std::vector<Rigidbody*> ThrowFigure(PhysicsTestWorld& test, const Vector3& velocity)
{
    struct Limb
    {
        Vector3 place;
        Vector3 size;
        float mass;
        int holder;  ///< number of another limb; -1 for none
        float joint; ///< height, m
        float lowTwist;
        float highTwist;
        float swing;
    };
    // A holder must come before the limbs it holds, because its body is looked up while the list
    // is being worked through. The first box has no holder and is the root of the figure.
    std::vector<Limb> limbs = {{{0, 1, 0}, {0.3f, 0.25f, 0.2f}, 12, -1, 0, 0, 0, 0},
                               {{0, 1.35f, 0}, {0.3f, 0.4f, 0.2f}, 15, 0, 1.15f, -20, 20, 10},
                               {{0, 1.72f, 0}, {0.18f, 0.24f, 0.2f}, 5, 1, 1.58f, -40, 25, 25}};
    for (const float side : {-1.0f, 1.0f})
    {
        // Number of the upper leg about to be added, 3 and then 7. The lower leg hangs on it, and
        // the lower arm on first + 2, the upper arm.
        const int first = static_cast<int>(limbs.size());
        const float leg = side * 0.1f;
        const float arm = side * 0.25f;
        limbs.insert(limbs.end(),
                     {{{leg, 0.72f, 0}, {0.14f, 0.42f, 0.14f}, 7, 0, 0.92f, -20, 70, 30},
                      {{leg, 0.28f, 0}, {0.12f, 0.42f, 0.12f}, 4, first, 0.5f, -80, 0, 0},
                      {{arm, 1.38f, 0}, {0.1f, 0.3f, 0.1f}, 3, 1, 1.52f, -70, 10, 50},
                      {{arm, 1.06f, 0}, {0.09f, 0.3f, 0.09f}, 2, first + 2, 1.22f, -90, 0, 0}});
    }

    std::vector<Rigidbody*> bodies;
    for (const Limb& limb : limbs)
    {
        Rigidbody& body = test.AddCrate(limb.place, "Limb");
        body.GetComponent<BoxCollider>()->SetSize(limb.size);
        body.SetMass(limb.mass);
        if (limb.holder >= 0)
        {
            CharacterJoint& joint = body.Object().AddComponent<CharacterJoint>();
            // Turns the height of the joint into a place relative to the limb's centre: 1.15 -
            // 1.35 = -0.2 for the second box, which is its underside.
            joint.SetAnchor({0, limb.joint - limb.place.y, 0});
            joint.SetConnectedBody(bodies[static_cast<std::size_t>(limb.holder)]);
            joint.axis = Vector3::Right();
            joint.swingAxis = Vector3::Forward();
            joint.lowTwistLimit.limit = limb.lowTwist;
            joint.highTwistLimit.limit = limb.highTwist;
            joint.swing1Limit.limit = limb.swing;
            joint.swing2Limit.limit = 0;
        }
        bodies.push_back(&body);
    }
    // Just the root is pushed; the other limbs are dragged along by their joints, which makes the
    // figure tumble.
    bodies.front()->SetVelocity(velocity);
    return bodies;
}

} // namespace

TEST(CharacterJoint, FiguresThatHaveFallenComeToRest)
{
    int resting = 0;
    for (int direction = 0; direction < 10; ++direction)
    {
        PhysicsTestWorld test;
        test.AddGround();
        // 4 m/s forward and 1 m/s up, turned by another 36 degrees each time.
        const std::vector<Rigidbody*> figure =
            ThrowFigure(test, Quaternion::Euler({0, 36.0f * direction, 0}) * Vector3{0, 1, 4});
        test.Step(600);
        // A figure counts as 1 if all its limbs are asleep after 600 steps, and one of the ten may
        // still be moving.
        resting += std::all_of(figure.begin(), figure.end(),
                               [](const Rigidbody* limb) { return limb->IsSleeping(); });
    }
    EXPECT_GE(resting, 9) << "of 10";
}
