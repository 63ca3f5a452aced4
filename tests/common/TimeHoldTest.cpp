/*
 * Lets several holders slow, stop and silence the game at once and checks that the slowest wish
 * wins until its holder releases it or is destroyed.
 */
#include "game/common/TimeHold.h"

#include "engine/core/Time.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

TEST(TimeHold, TimeGoesAsTheSlowestWantsItUntilNobodyHoldsIt)
{
    const TestWorld test;
    TimeHold camera("action camera");
    TimeHold menu("pause menu");
    camera.Slow(0.8f);
    {
        TimeHold talk("talk");
        menu.Stop();
        talk.Stop();
        menu.Release();
        // A second release changes nothing: it must not take away the stop that talk still holds.
        menu.Release();
        EXPECT_EQ(engine::Time::Scale(), 0.0f) << "somebody still talks";
        EXPECT_EQ(TimeHold::Holders(), "action camera, talk");
    }
    // The end of the block destroyed talk, which leaves the camera's 0.8.
    EXPECT_EQ(engine::Time::Scale(), 0.8f);
    EXPECT_FALSE(TimeHold::IsStopped());

    menu.StopAndSilence();
    EXPECT_FALSE(menu.IsStoppedByOthers());
    EXPECT_TRUE(camera.IsStoppedByOthers());
    EXPECT_TRUE(TimeHold::IsSilent());
    menu.Release();
    EXPECT_FALSE(TimeHold::IsSilent());

    camera.Release();
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
}
