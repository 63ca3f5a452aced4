/*
 * Checks a counter that permits an action once in every so many occasions. The count is kept under
 * a preference name, so actions sharing a name share their count, and a test world must exist
 * first. The interval is passed in as a default next to a remote parameter's name.
 */
#include "game/online/IntervalAction.h"

#include "game/online/RemoteParamName.h"
#include "game/saving/PrefNamesInt.h"
#include "tests/support/LocalParameters.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

TEST(IntervalAction, HappensOnEveryNthOccasion)
{
    const TestWorld test;
    ProvideLocalParameters();
    const auto occasions = [](int interval, int count) {
        IntervalAction action(PrefNamesInt::CrashCountSinceAd,
                              RemoteParamName::CRASH_AD_POPUP_INTERVAL, interval);
        // All calls of this lambda use the same preference, so what the previous one left has to
        // be cleared.
        action.Reset();
        std::string happened;
        for (int occasion = 0; occasion < count; ++occasion)
        {
            happened += action.CanDoAction() ? 'x' : '.';
        }
        return happened;
    };
    EXPECT_EQ(occasions(1, 3), "xxx");
    EXPECT_EQ(occasions(3, 7), "..x..x.");
    // An interval of 0 turns the action off instead of allowing it each time.
    EXPECT_EQ(occasions(0, 3), "...");

    IntervalAction second(PrefNamesInt::StarCount, RemoteParamName::CRASH_AD_POPUP_INTERVAL, 2);
    EXPECT_FALSE(second.CanDoAction());
    EXPECT_TRUE(second.CanDoAction());
    // Taking one occasion back delays the next action: at an interval of 2 it now happens on the
    // third call.
    second.DecrementActionCount();
    EXPECT_FALSE(second.CanDoAction());
    EXPECT_FALSE(second.CanDoAction());
    EXPECT_TRUE(second.CanDoAction());
}
