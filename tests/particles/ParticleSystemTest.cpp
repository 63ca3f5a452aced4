/*
 * Checks emission, stopping and movement of particle systems by stepping frames and counting what
 * is alive. The fixture sets up one plain smoke system whose numbers make the counts predictable;
 * tests change its fields while it runs or hang a second system below it.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/core/TypeBuilder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class ParticleSystemTest : public testing::Test
{
protected:
    ParticleSystemTest()
    {
        // At 100 particles a second living half a second each, the count levels off near 50. Zero
        // radius and angle make them all start at one point in one direction.
        smoke.rate = 100.0f;
        smoke.lifetime = 0.5f;
        smoke.startSpeed = 4.0f;
        smoke.radius = 0.0f;
        smoke.angle = 0.0f;
    }

    TestWorld test;
    ParticleSystem& smoke = test.Add<ParticleSystem>("Smoke");
};

} // namespace

TEST_F(ParticleSystemTest, EmitsAtItsRateUpToItsLimit)
{
    // A frame lasts 0.02 seconds, so 20 frames give 0.4 seconds and about 40 particles.
    test.Step(20);
    EXPECT_NEAR(smoke.Count(), 40, 1);
    test.Step(50);
    EXPECT_NEAR(smoke.Count(), 50, 2) << "as many die as come";
    smoke.maxCount = 20;
    test.Step(50);
    EXPECT_EQ(smoke.Count(), 20);

    smoke.isEmitting = false;
    // These 0.6 seconds outlast the lifetime of 0.5, so the last particle is gone, though the
    // system itself still plays.
    test.Step(30);
    EXPECT_EQ(smoke.Count(), 0);
    EXPECT_TRUE(smoke.IsPlaying());
}

TEST_F(ParticleSystemTest, StopsAndClearsWithAllBelowIt)
{
    ParticleSystem& sparks =
        SceneObject::Create("Sparks", &smoke.Transform()).AddComponent<ParticleSystem>();
    sparks.rate = 0.0f;
    // With a rate of zero the bursts are the sole source: 7 at once and 5 more after 0.1 seconds,
    // 12 together.
    sparks.bursts = {{0.0f, 7}, {0.1f, 5}};
    sparks.isLooping = false;
    sparks.duration = 0.2f;
    test.Step();
    EXPECT_EQ(sparks.Count(), 7);
    test.Step(10);
    EXPECT_EQ(sparks.Count(), 12);

    smoke.Clear();
    EXPECT_EQ(smoke.Count() + sparks.Count(), 0);
    EXPECT_TRUE(smoke.IsPlaying());
    EXPECT_FALSE(sparks.IsPlaying()) << "its one round is over";
    smoke.Stop(false);
    EXPECT_FALSE(smoke.IsPlaying());
    // Playing the parent starts the finished child again from time zero, so its first burst of 7
    // comes once more.
    smoke.Play();
    test.Step();
    EXPECT_EQ(sparks.Count(), 7);
}

TEST_F(ParticleSystemTest, ParticlesStayBehindAMovingObjectUnlessTheyFollowIt)
{
    smoke.gravity = 10.0f;
    // In half a second the oldest particles fly 4 * 0.5 = 2 forward and fall about 10 * 0.25 / 2 =
    // 1.25, which the bounds below must show.
    test.Step(25);
    smoke.isEmitting = false;
    const Bounds before = smoke.Bounds();
    EXPECT_NEAR(before.Max().z, 2.0f, 0.4f) << "flies forward";
    EXPECT_LT(before.Min().y, -1.0f) << "and falls";

    smoke.Transform().SetPosition({100, 0, 0});
    // Particles already emitted stay where they are in the world. Once followsObject is set, the
    // same particles count as placed relative to the object and move with it.
    EXPECT_EQ(smoke.Bounds(), before);
    smoke.followsObject = true;
    EXPECT_NEAR(smoke.Bounds().centre.x, 100.0f, 1e-3f);
}
