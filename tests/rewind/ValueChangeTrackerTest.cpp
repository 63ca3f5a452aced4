/*
 * Checks that a change holds from its own time until the next, that 0 is given before the first,
 * and that RemoveToTime drops later ones.
 */
#include "game/rewind/ValueChangeTracker.h"

#include <gtest/gtest.h>

TEST(ValueChangeTracker, KnowsTheValueAtAnyTimeAndForgetsTheFuture)
{
    ValueChangeTracker<int> gear;
    EXPECT_EQ(gear.GetValue(5.0f), 0) << "nothing is known yet";
    gear.AddChange(1.0f, 2);
    gear.AddChange(3.0f, 4);
    EXPECT_EQ(gear.GetValue(0.5f), 0);
    EXPECT_EQ(gear.GetValue(1.0f), 2);
    EXPECT_EQ(gear.GetValue(2.9f), 2);
    EXPECT_EQ(gear.GetValue(9.0f), 4);

    gear.RemoveToTime(2.0f);
    EXPECT_EQ(gear.GetValue(9.0f), 2);
}
