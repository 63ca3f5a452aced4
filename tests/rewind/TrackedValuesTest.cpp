/*
 * Records a flag and a text through getters and setters, and checks what Show writes back into
 * them at various times. Cut and Clear then take away the later changes or all of them, after
 * which recording starts again from the values as they stand.
 */
#include "game/rewind/TrackedValues.h"

#include <gtest/gtest.h>

#include <string>

TEST(TrackedValues, GoBackToWhatAnObjectWasAndForgetTheAbandonedFuture)
{
    bool isOpen = true;
    std::string colour = "red";
    ValueChangeTracker<bool> openChanges;
    ValueChangeTracker<std::string> colourChanges;
    TrackedValues values;
    values.Add(
        openChanges, [&] { return isOpen; }, [&](bool open) { isOpen = open; });
    // An empty colour yields no value at all, so the record at 4 s leaves red as the last one
    // known.
    values.Add(
        colourChanges, [&] { return colour.empty() ? std::nullopt : std::optional(colour); },
        [&](const std::string& past) { colour = past; });

    values.Show(1.0f);
    EXPECT_TRUE(isOpen) << "nothing was recorded, nothing changes";

    values.Record(2.0f);
    isOpen = false;
    colour = "";
    values.Record(4.0f);
    colour = "blue";
    values.Record(6.0f);

    values.Show(1.0f);
    EXPECT_TRUE(isOpen) << "what was recorded first holds from the level's start";
    values.Show(5.0f);
    EXPECT_FALSE(isOpen);
    EXPECT_EQ(colour, "red") << "a moment without a value keeps the last one";

    values.Cut(5.0f);
    // Show has put red back, so that is what gets recorded here; blue, from 6 s, is gone.
    values.Record(7.0f);
    values.Show(7.0f);
    EXPECT_EQ(colour, "red") << "blue was never reached on this way";

    values.Clear();
    colour = "green";
    values.Record(1.0f);
    values.Show(0.0f);
    EXPECT_EQ(colour, "green") << "a new level begins with other values";
}
