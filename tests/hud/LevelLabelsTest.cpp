/*
 * Checks that level names are shortened to their number, without leading zeros or a letter behind
 * it, and otherwise shown whole.
 */
#include "game/hud/LevelLabels.h"

#include <gtest/gtest.h>

TEST(LevelName, IsANumberWhereItCanBe)
{
    // The first entry is spelled out as a pair because the bare braces after it give the list no
    // element type.
    for (const auto& [name, shown] : {std::pair("level05", "5"),
                                      {"level12b", "12"},
                                      {"level", "level"},
                                      {"FreeRoam_Water", "FreeRoam_Water"}})
    {
        EXPECT_EQ(SetLevelName::DisplayName(name), shown);
    }
}
