/*
 * Drives four advert network adapters against a scripted network, with no real SDK behind them.
 * NetworkWorld registers that network under its name, sets consent and starts the adapter; After
 * then plays a report from the network, steps the world and returns what the adapter told the
 * mediation. The network keeps a diary of its own, of what the adapter asked for. Reading either
 * diary empties it, so an expectation covers only what happened since the last reading, and a bare
 * read throws entries away.
 */
#include "engine/render/Screen.h"
#include "sdk/mediation/networks/AndroidAdbuddizProvider.h"
#include "sdk/mediation/networks/AndroidLeadboltProvider.h"
#include "sdk/mediation/networks/AndroidMdotMProvider.h"
#include "sdk/mediation/networks/CrossPromotionProvider.h"
#include "tests/sdk/ConsentWorld.h"
#include "tests/sdk/ProviderDiary.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/ScriptedAdvertNetwork.h"

#include <gtest/gtest.h>

using device::AdvertKind;
using device::AdvertReport;
using device::BannerShape;

namespace
{

/// An adapter with a scripted network behind it.
template <class Provider>
class NetworkWorld
{
public:
    explicit NetworkWorld(const std::string& networkName)
        : provider(test.Add<Provider>()),
          diary(provider)
    {
        // The network and the consent have to be in place before Initialize: the Leadbolt adapter
        // hands the key and the consent over as it starts, and the first test reads them without a
        // step in between.
        device::AdvertNetwork::Add(networkName, network);
        provider.SetConsent(true);
        // The second provider only lends its transform as a parent and is never initialized
        // itself.
        provider.Initialize(test.Add<Provider>("Parent").Transform(), {"key"});
    }

    /// What the adapter reports when the network has told it something.
    std::string After(AdvertKind kind, AdvertReport report)
    {
        network->Tell(kind, report);
        // Entries left unread from earlier calls come back too, which is why some expectations
        // below begin with the request of a ShowAd made before.
        test.Step();
        return diary.Read();
    }

    SdkWorld sdk;
    // Members are built in the order they stand in, whatever the constructor's list says: the
    // provider is added through this reference and the diary listens to the provider, so neither
    // may move above what it uses.
    TestWorld& test = sdk.test;
    std::shared_ptr<ScriptedAdvertNetwork<>> network = std::make_shared<ScriptedAdvertNetwork<>>();
    Provider& provider;
    ProviderDiary diary;
};

} // namespace

TEST(Networks, KnowFromTheirStartWhetherAdvertisersMayKnowThePlayer)
{
    NetworkWorld<AndroidLeadboltProvider> world("Leadbolt");
    EXPECT_EQ(world.network->settings.key, "key");
    EXPECT_TRUE(world.network->settings.hasConsent);
    // The new consent reaches a network that has already started, with no second Initialize and no
    // step.
    world.provider.ChangeConsent(false);
    EXPECT_FALSE(world.network->settings.hasConsent);
}

TEST(Leadbolt, AnInterstitialLoadsBeforeItShowsAndEndsOnce)
{
    NetworkWorld<AndroidLeadboltProvider> world("Leadbolt");
    const auto inter = AdvertKind::Interstitial;
    EXPECT_EQ(world.After(inter, AdvertReport::Loaded), "") << "nobody has asked";
    // The Loaded report above did not count, so there is still nothing to show. Two calls lead to
    // one load and one request entry: the second finds the load under way.
    EXPECT_FALSE(world.provider.ShowAd("v"));
    EXPECT_FALSE(world.provider.ShowAd("v"));
    EXPECT_EQ(world.network->Diary(), "start load-inter ");
    EXPECT_EQ(world.diary.Read(), "request-LB-v ");

    EXPECT_EQ(world.After(inter, AdvertReport::LoadFailed), "uncached-LB ");
    // The failed load has cleared the way for a new one; its request entry turns up in the next
    // reading, ahead of the cached one.
    world.provider.CacheInterstitial("v");
    EXPECT_EQ(world.After(inter, AdvertReport::Loaded), "request-LB-v cached-LB ");
    EXPECT_TRUE(world.provider.ShowAd("v"));
    EXPECT_TRUE(world.provider.IsAdShowed());
    EXPECT_EQ(world.After(inter, AdvertReport::Opened), "away display-LB ");
    EXPECT_EQ(world.After(inter, AdvertReport::Closed), "end ");
    EXPECT_EQ(world.After(inter, AdvertReport::Closed), "") << "a network that repeats itself";
    EXPECT_FALSE(world.provider.IsAdShowed());
}

TEST(Leadbolt, AVideoEndsWithItsRewardOrWithItsFailure)
{
    // Each row holds the network's reports and all that the mediation may hear of them together.
    // In the first, Rewarded brings the reward and the Closed after it adds nothing; in the third,
    // Ended without a reward counts as a failure.
    const std::pair<std::vector<AdvertReport>, std::string> endings[] = {
        {{AdvertReport::Rewarded, AdvertReport::Closed}, "reward1 "},
        {{AdvertReport::Rewarded, AdvertReport::Rewarded}, "reward1 "},
        {{AdvertReport::Ended, AdvertReport::Closed}, "videofail "},
        {{AdvertReport::ShowFailed, AdvertReport::Closed}, "videofail "},
    };
    // One world serves all the rows, so each also shows that the ending before it left the adapter
    // ready for the next video.
    NetworkWorld<AndroidLeadboltProvider> world("Leadbolt");
    for (const auto& [reports, outcome] : endings)
    {
        world.provider.CacheVideo("v");
        // The reading inside After also drops the entries about caching, so that only the show is
        // left to compare.
        world.After(AdvertKind::Video, AdvertReport::Loaded);
        EXPECT_TRUE(world.provider.IsVideoAvailable());
        world.provider.ShowVideoForCoin("v");
        EXPECT_EQ(world.diary.Read(), "away ");
        std::string heard;
        for (const AdvertReport report : reports)
        {
            heard += world.After(AdvertKind::Video, report);
        }
        EXPECT_EQ(heard, outcome);
    }
    world.network->Diary();
    // The last video is used up and no other was cached. The failure waits for the next step, so a
    // caller is not called back while still inside its own call.
    world.provider.ShowVideoForCoin("v");
    EXPECT_EQ(world.diary.Read(), "") << "never inside the call";
    world.test.Step();
    EXPECT_EQ(world.diary.Read(), "videofail ");
    EXPECT_EQ(world.network->Diary(), "") << "there is none to show";
}

TEST(MdotM, AnInterstitialShowsOnceItHasLoaded)
{
    NetworkWorld<AndroidMdotMProvider> world("MdotM");
    const auto inter = AdvertKind::Interstitial;
    // Unlike Leadbolt, this adapter says yes before anything has loaded and owes an end to the
    // wait: the failed load therefore brings "fail" as well.
    EXPECT_TRUE(world.provider.ShowAd("v"));
    EXPECT_EQ(world.After(inter, AdvertReport::LoadFailed), "request-MM-v uncached-MdotM fail ");
    EXPECT_FALSE(world.provider.IsAdShowed());

    EXPECT_TRUE(world.provider.ShowAd("v"));
    EXPECT_EQ(world.After(inter, AdvertReport::Loaded), "request-MM-v cached-MdotM ");
    // One load for each of the two ShowAd calls, and a single show, made by the adapter itself
    // once Loaded came.
    EXPECT_EQ(world.network->Diary(), "start load-inter load-inter show-inter ");
    // No Opened report is told here; pausing the game is enough for "away".
    world.test.world.SetPaused(true);
    EXPECT_EQ(world.diary.Read(), "away ");

    world.provider.ShowAd("v");
    world.provider.ForgetAd();
    // Drops the load that ShowAd asked for, so that a show would be the only possible entry after
    // Loaded.
    world.network->Diary();
    world.After(inter, AdvertReport::Loaded);
    EXPECT_EQ(world.network->Diary(), "") << "nobody waits for it any more";
}

TEST(MdotM, ABannerSuitsTheScreenAndLeavesWhenItIsClicked)
{
    NetworkWorld<AndroidMdotMProvider> world("MdotM");
    engine::Screen::Report({2048, 1536, 60});
    EXPECT_TRUE(world.provider.ShowBanner(BannerPosition::up_center));
    EXPECT_EQ(world.network->banner.width, 728);
    EXPECT_EQ(world.network->banner.edge, BannerShape::Edge::Top);
    EXPECT_EQ(world.network->banner.side, BannerShape::Side::Centre);
    EXPECT_EQ(world.After(AdvertKind::Banner, AdvertReport::Clicked), "away click-MM hide ");
    // A second click is still counted, but the banner has gone already and "hide" is not repeated.
    EXPECT_EQ(world.After(AdvertKind::Banner, AdvertReport::Clicked), "away click-MM ");

    // The new screen is reported before the banner is asked for, as the size is taken from the
    // screen of that moment.
    engine::Screen::Report({1080, 1920, 60});
    world.provider.ShowBanner(BannerPosition::bottom_right);
    EXPECT_EQ(world.network->banner.height, 50);
    EXPECT_EQ(world.network->banner.edge, BannerShape::Edge::Bottom);
    EXPECT_EQ(world.network->banner.side, BannerShape::Side::Right);
    EXPECT_EQ(world.After(AdvertKind::Banner, AdvertReport::LoadFailed), "nobanner ");
    EXPECT_FALSE(world.provider.IsBannerShowed());
}

TEST(AdBuddiz, AnAdvertIsOverFiveSecondsAfterTheLastWasAskedFor)
{
    NetworkWorld<AndroidAdbuddizProvider> world("AdBuddiz");
    EXPECT_EQ(world.network->Diary(), "start load-inter ");
    EXPECT_FALSE(world.provider.ShowAd("v"));
    world.test.Step(3, 1);
    // Starts the five seconds again. After four more steps of a second, 7 have passed since ShowAd
    // but only 4 since this call, so the advert still counts as shown; two more make 6 and end it.
    EXPECT_TRUE(world.provider.ShowMoreGames("v"));
    world.test.Step(4, 1);
    EXPECT_EQ(world.diary.Read(), "");
    EXPECT_TRUE(world.provider.IsAdShowed());
    world.test.Step(2, 1);
    EXPECT_EQ(world.diary.Read(), "end ");
    EXPECT_FALSE(world.provider.IsAdShowed());
}

TEST(CrossPromotion, HasNothingToShow)
{
    NetworkWorld<CrossPromotionProvider> world("CrossPromotion");
    EXPECT_EQ(world.network->Diary(), "") << "it waits for the framework";
    StartFrameworkWithConsent();
    world.test.Step(3);
    EXPECT_EQ(world.network->Diary(), "start ");
    EXPECT_EQ(world.network->settings.refreshTime, 20);
    EXPECT_FALSE(world.provider.IsProviderEnable);
    EXPECT_FALSE(world.provider.ShowAd("v"));
    world.provider.ShowVideoForCoin("v");
    world.test.Step();
    EXPECT_EQ(world.diary.Read(), "videofail ");
    // Reports are passed on even though no advert was shown, where Leadbolt ignores a Closed that
    // ends nothing.
    EXPECT_EQ(world.After(AdvertKind::Interstitial, AdvertReport::Closed), "end ");
    EXPECT_EQ(world.After(AdvertKind::Video, AdvertReport::Opened), "display-CP ");
}
