/*
 * Checks how times and numbers become text; hundredths are cut, not rounded, so 83.456 shows as
 * 1:23.45.
 */
#include "game/ui/TextUtils.h"

#include <gtest/gtest.h>

TEST(TextUtils, WritesTimesAndNumbers)
{
    EXPECT_EQ(TextUtils::TimeFormater(0.0f), "0:00.00");
    EXPECT_EQ(TextUtils::TimeFormater(0.004f), "0:00.00");
    EXPECT_EQ(TextUtils::TimeFormater(83.456f), "1:23.45");
    EXPECT_EQ(TextUtils::TimeFormater(3725.0f), "2:05.00") << "hours are left out";
    // Halves go to the even neighbour: 2.5 becomes 2, but 3.5 becomes 4.
    EXPECT_EQ(TextUtils::IntFormater(2.5f), "2");
    EXPECT_EQ(TextUtils::IntFormater(3.5f), "4");
    EXPECT_EQ(TextUtils::IntFormater(1234567.0f), "1,234,567");
    EXPECT_EQ(TextUtils::ApplyDisplayMode("Go", TextDisplayMode::Uppercase), "GO");
}
