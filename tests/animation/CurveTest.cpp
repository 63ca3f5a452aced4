/*
 * Checks curves and gradients between their keys, beyond them, and as read from JSON. Expected
 * values are worked out by hand from a few keys.
 */
#include "engine/animation/Curve.h"

#include "engine/animation/Gradient.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/ValueReader.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Curve, RunsSmoothlyThroughItsKeysWithoutPassingThem)
{
    const Curve hill{{0.0f, 0.0f}, {1.0f, 1.0f}, {3.0f, 0.0f}};
    EXPECT_EQ(hill.Evaluate(1.0f), 1.0f);
    for (float time = 0.0f; time <= 3.0f; time += 0.05f)
    {
        EXPECT_GE(hill.Evaluate(time), 0.0f) << time;
        EXPECT_LE(hill.Evaluate(time), 1.0f) << time;
    }
    EXPECT_GT(hill.Evaluate(0.95f), 0.98f) << "flat at the summit";

    // Two keys without slopes give a straight line: 2 + 8 / 4 = 4.
    const Curve line{{0.0f, 2.0f}, {4.0f, 10.0f}};
    EXPECT_FLOAT_EQ(line.Evaluate(1.0f), 4.0f);
    // The third number is the slope before a key, the fourth the slope after it. Flat at both
    // ends, the value is 3tt - 2ttt, so 0.1875 - 0.03125 at 0.25.
    const Curve eased{{0.0f, 0.0f, {}, 0.0f}, {1.0f, 1.0f, 0.0f}};
    EXPECT_FLOAT_EQ(eased.Evaluate(0.25f), 0.15625f);
    // Two keys at one time make a jump, and at that time the later one holds.
    const Curve step{{0.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, 5.0f}, {2.0f, 5.0f}};
    EXPECT_FLOAT_EQ(step.Evaluate(0.99f), 1.0f);
    EXPECT_FLOAT_EQ(step.Evaluate(1.0f), 5.0f);
}

TEST(Curve, GoesOnOutsideItsKeysAsItIsTold)
{
    EXPECT_EQ(Curve().Evaluate(3.0f), 0.0f);
    Curve curve{{1.0f, 10.0f}, {3.0f, 30.0f}};
    EXPECT_EQ(curve.Evaluate(0.0f), 10.0f);
    EXPECT_EQ(curve.Evaluate(9.0f), 30.0f);
    curve.SetAfter(CurveEnd::Repeat);
    // The keys span 2, so 4 wraps to 2. The last key itself does not wrap, or 3 would give 10.
    EXPECT_FLOAT_EQ(curve.Evaluate(4.0f), 20.0f);
    EXPECT_FLOAT_EQ(curve.Evaluate(3.0f), 30.0f);
    curve.SetBefore(CurveEnd::PingPong);
    // 0.5 before the first key is mirrored to 1.5.
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 15.0f);
}

TEST(Gradient, BlendsBetweenItsKeys)
{
    EXPECT_EQ(Gradient().Evaluate(0.5f), Colour::White());
    // Given out of order; the gradient must still run from white to clear.
    const Gradient gradient{{1.0f, Colour::Clear()}, {0.5f, Colour::White()}};
    EXPECT_EQ(gradient.Evaluate(0.0f), Colour::White());
    EXPECT_EQ(gradient.Evaluate(0.75f), (Colour{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(gradient.Evaluate(2.0f), Colour::Clear());
}

TEST(Curve, IsWrittenAsItsKeys)
{
    Curve curve;
    ValueReader().Read(ParseJson("[[0, 1], [2, 5, 0]]"), TypeOf<Curve>(), &curve);
    EXPECT_EQ(curve.Evaluate(2.0f), 5.0f);
    EXPECT_EQ(curve.Keys()[1].slopeBefore, 0.0f);
    ValueReader().Read(ParseJson(R"({"keys": [[0, 1], [2, 5]], "after": "Repeat"})"),
                       TypeOf<Curve>(), &curve);
    // 3 wraps to 1, halfway from 1 to 5. The flat slope read earlier must be gone.
    EXPECT_EQ(curve.Evaluate(3.0f), 3.0f);
    Gradient gradient;
    ValueReader().Read(ParseJson(R"([[0, "#ff0000"]])"), TypeOf<Gradient>(), &gradient);
    EXPECT_EQ(gradient.Evaluate(0.5f), (Colour{1, 0, 0, 1}));
}
