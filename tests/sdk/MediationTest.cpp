/*
 * Plays advert sessions from both ends: PluginManager is asked for banners, interstitials and
 * videos, the scripted client of "SS" reports what became of them, and the world's diary shows
 * what the game was told. "B" steps in when "SS" fails or has nothing to show. Reports are raised
 * by hand, so the order of the Tell calls is the scenario. After lets time pass and then empties
 * the game's diary, while the client's diary is read without stepping a frame.
 */
#include "sdk/mediation/PMAdTracker.h"
#include "tests/sdk/MediationWorld.h"

#include <gtest/gtest.h>

namespace
{

using Kind = device::AdvertKind;
using Report = device::AdvertReport;

} // namespace

TEST(Mediation, GoesTheWholeWayFromTheBannerToTheReward)
{
    MediationWorld world;
    world.Start();
    ScriptedMediator& client = *world.mediator;
    // Throws away what start-up wrote in both diaries, so that the checks begin with the first
    // banner.
    client.Diary();
    world.attribution->Diary();

    // The menu wants a banner; the first network fails to load one, the second takes over.
    PluginManager::ShowBanner();
    EXPECT_EQ(client.Diary(), "banner ");
    client.Tell(Kind::Banner, Report::LoadFailed);
    world.After(1);
    EXPECT_EQ(world.other->bannersAsked, 1);

    // An interstitial: the first network has none yet and loads it, the second one shows.
    PluginManager::ShowAdIfPossible();
    // The banner is taken down before the interstitial, and "SS" is told to load one for the next
    // time while "B" is asked within the same call.
    EXPECT_EQ(client.Diary(), "destroy load-inter ");
    EXPECT_EQ(world.other->asked, 1);
    world.other->EndOfAdEvent();
    EXPECT_EQ(world.After(0), "end ");
    EXPECT_EQ(client.Diary(), "banner ") << "it is back, from the next one";

    // The next time it is there.
    client.ready = {Kind::Interstitial, Kind::Video};
    client.Tell(Kind::Interstitial, Report::Loaded);
    PluginManager::ShowAdIfPossible();
    EXPECT_EQ(client.Diary(), "show-inter ");
    client.Tell(Kind::Interstitial, Report::Opened);
    client.Tell(Kind::Interstitial, Report::Clicked);
    client.Tell(Kind::Interstitial, Report::Closed);
    client.Tell(Kind::Interstitial, Report::Closed);
    EXPECT_EQ(world.After(0), "end ") << "however often it is reported";

    // A video, whose reward arrives after its end and on another thread.
    PluginManager::ShowVideoForCoin("any");
    EXPECT_EQ(client.Diary(), "show-video ");
    client.Tell(Kind::Video, Report::Opened);
    client.Tell(Kind::Video, Report::Closed);
    // The end is reported before the reward, so it must not be taken for a cancelled video at
    // once. Two rewards and two ends come in, and the game hears one reward and no cancel.
    client.TellFromThread(Kind::Video, Report::Rewarded);
    client.Tell(Kind::Video, Report::Rewarded);
    client.Tell(Kind::Video, Report::Closed);
    EXPECT_EQ(world.After(3), "reward1 ");

    const std::string reported = world.attribution->Diary();
    // Some fragments stop at the opening bracket, which leaves the value of the parameter open.
    for (const char* event :
         {"af_banner_B_view(default)", "af_interstitial_SS_view(", "af_interstitial_SSclick(",
          "af_number_of_interstitials(1)", "af_video_SS_view(", "af_number_of_video(1)"})
    {
        EXPECT_NE(reported.find(event), std::string::npos) << event << " in " << reported;
    }
    EXPECT_EQ(PMAdTracker::Instance().DisplaysOf("SS"), 4)
        << "two banners, an interstitial, a video";
}

TEST(Mediation, TheGameGoesOnWhenAClientNeverAnswers)
{
    MediationWorld world;
    // This variant names "SS" alone, so "B" can't step in when the client stays silent.
    world.Start("<AD_VARIANT_ONLY>SS</AD_VARIANT_ONLY>");
    ScriptedMediator& client = *world.mediator;
    client.ready = {Kind::Interstitial, Kind::Video};

    PluginManager::ShowAdWithVariant("only");
    // 101 frames of 0.1 seconds pass without a word, and the next 51 bring the end: the wait is
    // given up between roughly 10 and 15 seconds.
    EXPECT_EQ(world.After(10), "");
    EXPECT_TRUE(PluginManager::IsAdVisible());
    EXPECT_EQ(world.After(5), "end ");
    EXPECT_FALSE(PluginManager::IsAdVisible());
    client.Tell(Kind::Interstitial, Report::Closed);
    EXPECT_EQ(world.After(1), "") << "too late";

    client.Diary();
    PluginManager::ShowAdWithVariant("only");
    EXPECT_EQ(client.Diary(), "show-inter ") << "it gets another chance";
    client.Tell(Kind::Interstitial, Report::Closed);
    EXPECT_EQ(world.After(1), "end ");

    PluginManager::ShowVideoForCoin("any");
    EXPECT_EQ(world.After(25), "videofail ");
    // The game has already been told of the failure, so a late reward must not reach it.
    client.Tell(Kind::Video, Report::Rewarded);
    client.Tell(Kind::Video, Report::Closed);
    EXPECT_EQ(world.After(3), "");
}

TEST(Mediation, AVideoThatFailsIsReplacedOnce)
{
    MediationWorld world;
    world.Start();
    world.mediator->ready = {Kind::Video};
    const auto fail = [&] { world.mediator->Tell(Kind::Video, Report::ShowFailed); };

    PluginManager::ShowVideoForCoin("any");
    fail();
    EXPECT_EQ(world.After(0), "");
    EXPECT_EQ(world.other->videosShown, 1);
    world.mediator->Tell(Kind::Video, Report::Closed);
    // "B" is showing its video by now, so further reports from "SS" must neither end it nor start
    // another.
    fail();
    EXPECT_EQ(world.After(2), "") << "another one has the screen";
    world.other->VideoWatchedWithSuccessEvent(3);
    world.other->VideoWatchedWithSuccessEvent(3);
    EXPECT_EQ(world.After(0), "reward3 ");

    PluginManager::ShowVideoForCoin("any");
    fail();
    world.After(0);
    // "B" is already the replacement, so its failure ends the attempt.
    world.other->FailWhileWathchingVideoEvent();
    EXPECT_EQ(world.After(0), "videofail ");

    world.mediator->ready = {};
    world.other->hasVideos = false;
    PluginManager::ShowVideoForCoin("any");
    EXPECT_EQ(world.After(0), "videofail ") << "nobody has one";
}
