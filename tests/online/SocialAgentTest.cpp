/*
 * Checks that following the page pays its reward once, and after a long enough stay. The reward is
 * set in the configuration before the services start, and the agent is initialised after them.
 */
#include "game/online/SocialAgent.h"

#include "game/RegisterTypes.h"
#include "game/economy/StoreManager.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using PluginAgents::SocialAgent;

TEST(SocialAgent, ThanksOnceThoseWhoStayOnThePage)
{
    RegisterGameTypes();
    SdkWorld sdk("<key>REWARD_TWITTER</key><integer>30</integer>");
    PluginManager::StartPluginManager();
    SocialAgent::Init();
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    const auto visitFor = [&](int seconds) {
        SocialAgent::FollowTwitter();
        // Opening the page sends the game to the background. The pause imitates that, and
        // advancing the clock decides how long the player stayed away.
        sdk.test.world.SetPaused(true);
        sdk.test.clock->Advance(seconds);
        sdk.test.world.SetPaused(false);
        sdk.test.Step();
    };
    // Four seconds are too short and pay nothing; six are enough for the 30. The third visit adds
    // nothing.
    visitFor(4);
    EXPECT_EQ(store.CurrencyCount(), 0);
    EXPECT_FALSE(SocialAgent::IsTwitterFollowed());

    visitFor(6);
    EXPECT_EQ(store.CurrencyCount(), 30);
    EXPECT_TRUE(SocialAgent::IsTwitterFollowed());
    visitFor(6);
    EXPECT_EQ(store.CurrencyCount(), 30);
}
