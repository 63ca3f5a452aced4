/*
 * Checks that a tween reaches its target in time, begins anew afterwards, and is not doubled by a
 * second start.
 */
#include "engine/tween/MoveTween.h"

#include "engine/core/TypeBuilder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(MoveTween, SlidesToItsTargetAndStartsAgain)
{
    TestWorld test;
    SceneObject& pointer = SceneObject::Create("Pointer");
    pointer.Transform().SetPosition({0, 0, 1});
    MoveTween::Start(pointer, {0, 0, 5}, 2.0f);
    // Ten steps are 0.2 of the 2 seconds, so the tween starts fast and slows down.
    test.Step(10);
    EXPECT_NEAR(pointer.Transform().Position().z, 3.0f, 1e-3f) << "half of the way in a tenth";
    test.Step(89);
    EXPECT_NEAR(pointer.Transform().Position().z, 5.0f, 0.01f);
    test.Step(2);
    EXPECT_LT(pointer.Transform().Position().z, 1.3f);

    MoveTween::Start(pointer, {0, 0, 9}, 2.0f);
    EXPECT_EQ(pointer.GetComponents<MoveTween>().size(), 1u);
}
