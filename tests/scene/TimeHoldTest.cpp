/*
 * Checks how several holds on the game's time combine: the slowest wish sets the scale, and
 * letting go restores what the remaining holds ask for.
 */
#include "engine/scene/TimeHold.h"

#include "engine/core/Time.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

TEST(TimeHold, TimeGoesAsTheSlowestWantsItUntilNobodyHoldsIt)
{
    const TestWorld test;
    engine::TimeHold camera("action camera");
    engine::TimeHold menu("pause menu");
    camera.Slow(0.8f);
    {
        engine::TimeHold talk("talk");
        menu.Stop();
        talk.Stop();
        menu.Release();
        // Releasing twice must not take away the stop that talk still wants.
        menu.Release();
        EXPECT_EQ(engine::Time::Scale(), 0.0f) << "somebody still talks";
        EXPECT_EQ(engine::TimeHold::Holders(), "action camera, talk");
    }
    // Leaving the block destroyed talk, so its stop ended and 0.8 counts again.
    EXPECT_EQ(engine::Time::Scale(), 0.8f);
    EXPECT_FALSE(engine::TimeHold::IsStopped());

    menu.StopAndSilence();
    EXPECT_FALSE(menu.IsStoppedByOthers());
    EXPECT_TRUE(camera.IsStoppedByOthers());
    EXPECT_TRUE(engine::TimeHold::IsSilent());
    menu.Release();
    EXPECT_FALSE(engine::TimeHold::IsSilent());

    camera.Release();
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
}
