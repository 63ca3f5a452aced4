/*
 * Checks how remote parameters, which arrive as text, are read as numbers, booleans and lists. The
 * values are placed in the SDK world before the plugin manager starts, and then read by name with
 * a default for missing or unfitting ones.
 */
#include "engine/core/TypeBuilder.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

TEST(PluginManagerUtil, ReadsTextsAsValuesOrGivesTheDefault)
{
    const SdkWorld sdk(Parameter("SEVEN", " 7 ") + Parameter("HALF", "0.5") +
                       Parameter("YES", "TRUE") + Parameter("ONE", "1") +
                       Parameter("LIST", "1; ;2;x;;3") + Parameter("NO_LIST", ";") +
                       Parameter("MENU_VIDEO_DELAY", "9"));
    PluginManager::StartPluginManager();
    using Util = PluginManagerUtil;

    // Blanks around a number do not matter.
    EXPECT_EQ(Util::GetRemoteParameterInt("SEVEN", 1), 7);
    EXPECT_EQ(Util::GetRemoteParameterInt("HALF", 1), 1) << "no whole number";
    EXPECT_EQ(Util::GetRemoteParameterInt(RemoteParamName::MENU_VIDEO_DELAY, 3), 9);
    EXPECT_EQ(Util::GetRemoteParameterFloat("HALF", 1.0f), 0.5f);
    EXPECT_EQ(Util::GetRemoteParameterFloat("MISSING", 1.0f), 1.0f);
    EXPECT_TRUE(Util::GetRemoteParamBool("YES", false));
    // A value that is present but not "true" in some spelling reads as false; the default of true
    // applies to missing parameters.
    EXPECT_FALSE(Util::GetRemoteParamBool("ONE", true));
    EXPECT_TRUE(Util::GetRemoteParamBool("MISSING", true));
    // Empty, blank and non-numeric items are skipped, so six items leave three numbers. A list
    // without any number is empty, while a missing one is nullopt.
    EXPECT_EQ(Util::GetRemoteParamIntArray("LIST"), (std::vector<int>{1, 2, 3}));
    EXPECT_EQ(Util::GetRemoteParamIntArray("NO_LIST"), std::vector<int>());
    EXPECT_EQ(Util::GetRemoteParamIntArray("MISSING"), std::nullopt);
}
