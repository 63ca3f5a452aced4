/*
 * Tests when adverts may show, which network shows them and what the game hears of it. AdvertWorld
 * starts the SDK with scripted networks and a configuration; the tests then call PluginManager as
 * a game would and raise the networks' own events by hand. The world's diary holds what the game
 * was told, and the banners keep a diary of their own. Start() empties the world's diary, so each
 * comparison begins after the start. Time moves by steps or through a replaced clock.
 */
#include "engine/core/DateTime.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/PlatformPluginManager.h"
#include "tests/sdk/AdvertWorld.h"

#include <gtest/gtest.h>

namespace
{

std::string TwoRecords()
{
    return AdvertWorld::Network("A") + AdvertWorld::Network("B");
}

// The index follows the order of the records: with TwoRecords(), A is 0 and B is 1.
ScriptedNetworkProvider& Provider(std::size_t index)
{
    return *ScriptedNetworkProvider::All.at(index);
}

PlatformPluginManager& SdkCore()
{
    return *engine::Find<PlatformPluginManager>();
}

} // namespace

TEST(Interstitials, TheFirstNetworkWithAnAdvertShowsIt)
{
    AdvertWorld world(TwoRecords());
    // Just lays the configuration ready instead of calling Start(), so that the first request
    // comes before it is read.
    world.Answer(SdkWorld::configUrl, "<AD_SEQUENCE>A;B</AD_SEQUENCE>");
    PluginManager::ShowAdIfPossible();
    EXPECT_EQ(world.Diary(), "will fail ") << "nothing is configured yet";

    world.test.Step(10);
    world.Diary();
    // A stands first in the sequence but has nothing, so the request passes on to B without the
    // game hearing of a failure.
    Provider(0).hasAds = false;
    RecordingBanners::diary.clear();
    PluginManager::ShowAdIfPossible();
    EXPECT_EQ(world.Diary(), "will ");
    EXPECT_EQ(Provider(1).asked, 1);
    EXPECT_EQ(PlatformPluginManager::LastAd()->Name(), "B");
    EXPECT_TRUE(PluginManager::IsAdVisible());

    PluginManager::ShowAdIfPossible();
    EXPECT_EQ(world.Diary(), "will fail ") << "one at a time";
    RecordingBanners::diary.clear();
    // The network's own event ends the advert: the game is told, banners may come back and the
    // screen counts as free again.
    Provider(1).EndOfAdEvent();
    EXPECT_EQ(world.Diary(), "end ");
    EXPECT_EQ(RecordingBanners::diary, "back ");
    EXPECT_FALSE(PluginManager::IsAdVisible());
}

TEST(Interstitials, ASingleNetworkIsAskedThreeTimesBeforeItIsGivenUp)
{
    AdvertWorld world(AdvertWorld::Network("A"));
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE>");
    Provider(0).hasAds = false;
    PluginManager::ShowAdWithVariant("menu");
    // Three attempts at the network are still one request to the game, with one "will" and one
    // "fail".
    EXPECT_EQ(Provider(0).asked, 3);
    EXPECT_EQ(world.Diary(), "will fail ");
}

TEST(Interstitials, WhenOneFailsAnotherStandsInButNotWhileSomebodyPlays)
{
    AdvertWorld world(TwoRecords());
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE><SAVE_ADS_SEQUENCE>B</SAVE_ADS_SEQUENCE>"
                "<PM_SAVE_CP>false</PM_SAVE_CP>");
    PluginManager::ShowAdIfPossible();
    Provider(0).AdFailEvent();
    EXPECT_EQ(world.Diary(), "will ") << "the game needn't know";
    EXPECT_EQ(Provider(1).shownVariant, "save");
    Provider(1).AdFailEvent();
    EXPECT_EQ(world.Diary(), "fail ") << "once is enough";
    Provider(1).AdFailEvent();
    EXPECT_EQ(world.Diary(), "") << "no advert was on the screen";

    // During play a failure goes straight to the game: B keeps the one request it had from before.
    PluginManager::SetGameState(PMGameState::gameplay);
    PluginManager::ShowAdIfPossible();
    Provider(0).AdFailEvent();
    EXPECT_EQ(world.Diary(), "will fail ");
    EXPECT_EQ(Provider(1).asked, 1);
}

TEST(Interstitials, BlockingAdvertsClosesTheOneOnTheScreenWhoeverShowsIt)
{
    AdvertWorld world(TwoRecords());
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE><MORE_GAMES_SEQUENCE>B</MORE_GAMES_SEQUENCE>");
    PluginManager::ShowAdIfPossible();
    PluginManager::BlockAllAds();
    EXPECT_EQ(world.Diary(), "will end ");
    // Here B shows its advert by way of the other games' sequence, and blocking must find and
    // close that one as well.
    PluginManager::ShowMoreGames();
    EXPECT_TRUE(PluginManager::IsAdVisible());
    PluginManager::BlockAllAds();
    EXPECT_FALSE(PluginManager::IsAdVisible());
}

TEST(Interstitials, TwoNetworksAtATimeLoadTheirsAhead)
{
    AdvertWorld world(TwoRecords() + AdvertWorld::Network("C"));
    // The two lowest numbers go first, not the first two names: C#1 and B#2 are asked to load,
    // while A#3 is left waiting.
    world.Start("<AD_VARIANT_menu>A#3;B#2;C#1</AD_VARIANT_menu>");
    PluginManager::CacheAdWithVariant("menu");
    EXPECT_EQ(Provider(0).cacheRequests, 0);
    EXPECT_EQ(Provider(1).cacheRequests, 1);
    EXPECT_EQ(Provider(2).cacheRequests, 1);
    EXPECT_FALSE(PluginManager::IsAdCached("menu"));
    // Nothing has finished loading, so a request for a cached advert fails and does not wait.
    PluginManager::ShowCachedAdWithVariant("menu");
    EXPECT_EQ(world.Diary(), "will fail ");

    // B alone is ready, so it is shown although C has the lower number.
    Provider(1).isCached = true;
    EXPECT_TRUE(PluginManager::IsAdCached("menu"));
    PluginManager::ShowCachedAdWithVariant("menu");
    EXPECT_EQ(PlatformPluginManager::LastAd()->Name(), "B");
    EXPECT_EQ(Provider(1).shownVariant, "menu");

    PluginManager::BlockAdsAfterBuyingInapp();
    PluginManager::CacheAdWithVariant("menu");
    EXPECT_EQ(Provider(0).cacheRequests, 0) << "who has paid needs no adverts";
}

TEST(AdvertGate, OpensAndClosesWithTheReasonsForIt)
{
    AdvertWorld world(AdvertWorld::Network("A"));
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE><DELAY_BETWEEN_ADS>30</DELAY_BETWEEN_ADS>"
                "<ACTUAL_VERSION_ON_APPSTORE>1.2.0</ACTUAL_VERSION_ON_APPSTORE>");
    // Asks the gate directly, without showing anything, so the answers in between do not alter its
    // state.
    const auto isOpen = [](PMFunctionality functionality, bool alwaysShow = false,
                           bool ignoreBlock = false) {
        return SdkCore().IsShowingAdsPossible({functionality, alwaysShow, ignoreBlock});
    };
    using enum PMFunctionality;
    EXPECT_TRUE(isOpen(interestitials));

    PluginManager::ShowAdIfPossible();
    EXPECT_FALSE(isOpen(videos)) << "an advert is on the screen";
    Provider(0).EndOfAdEvent();
    // The 30 seconds between adverts hold back interstitials alone. alwaysShow lifts that delay,
    // and videos are not bound by it.
    EXPECT_FALSE(isOpen(interestitials)) << "too early after the last one";
    EXPECT_TRUE(isOpen(interestitials, true));
    EXPECT_TRUE(isOpen(videos));
    // One step of 30 seconds uses up the delay.
    world.test.Step(1, 30);
    EXPECT_TRUE(isOpen(interestitials));

    // A block is stronger than alwaysShow; it takes ignoreBlock to get a video past it.
    PluginManager::BlockAllAds();
    EXPECT_FALSE(isOpen(interestitials, true));
    EXPECT_FALSE(SdkCore().IsShowingBannerPossible());
    EXPECT_TRUE(isOpen(videos, false, true));
    PluginManager::UnlockAllAds();
    EXPECT_TRUE(SdkCore().IsShowingBannerPossible());

    const auto network =
        std::static_pointer_cast<ScriptedNetwork>(world.test.world.Outside().network);
    // Without a network videos are shut, but banners remain possible.
    network->isReachable = false;
    EXPECT_FALSE(isOpen(videos));
    EXPECT_TRUE(SdkCore().IsShowingBannerPossible());
    network->isReachable = true;

    // Written straight into the running configuration, which spares a second download. The drop
    // from 1.2.0 to 1.1 is the one change that shuts videos here.
    RemoteConfig::Instance().ActualVersionOnAppstore = *engine::Version::Parse("1.1");
    EXPECT_TRUE(isOpen(interestitials)) << "while being reviewed, only what is switched on";
    EXPECT_FALSE(isOpen(videos));
    EXPECT_TRUE(isOpen(more_games));

    // A purchase shuts interstitials and banners but leaves the other games open.
    PluginManager::BlockAdsAfterBuyingInapp();
    EXPECT_FALSE(isOpen(interestitials));
    EXPECT_FALSE(SdkCore().IsShowingBannerPossible());
    EXPECT_TRUE(isOpen(more_games));
}

TEST(AdvertGate, TheFirstSessionCanBeFreeOfAdverts)
{
    AdvertWorld world(AdvertWorld::Network("A"));
    world.Start(
        "<AD_SEQUENCE>A</AD_SEQUENCE><PM_NO_ADS_IN_FIRST_RUN>true</PM_NO_ADS_IN_FIRST_RUN>");
    PluginManager::ShowAdIfPossible();
    EXPECT_EQ(world.Diary(), "will fail ");
    // Each round plays ten seconds and then pauses. The session still counts as the first at the
    // start of the second round, and no longer after the second pause.
    for (int pause = 0; pause < 2; ++pause)
    {
        EXPECT_TRUE(PluginManager::IsFirstSession());
        world.test.Step(1, 10);
        world.test.world.SetPaused(true);
        world.test.world.SetPaused(false);
    }
    EXPECT_FALSE(PluginManager::IsFirstSession());
    // Each pause may add just the time since the last one: 10 + 10 = 20. Adding the whole time at
    // each pause would give 10 + 20 = 30.
    EXPECT_NEAR(world.Preferences().GetFloat("PM_SESSION_TIME"), 20, 1) << "each second once";
}

TEST(Videos, ARefusedOneFailsAtTheEndOfTheFrame)
{
    AdvertWorld world("");
    world.Start("");
    // There is no network, so the video is refused, yet the game hears of it during the next step
    // and not inside its own call.
    PluginManager::ShowVideoForCoin("default");
    EXPECT_EQ(world.Diary(), "");
    world.test.Step();
    EXPECT_EQ(world.Diary(), "videofail ");
}

TEST(Background, AReturnAfterAWhileLoadsTheConfigurationAgain)
{
    engine::DateTime now = engine::DateTime::Of(2026, 3, 1, 12);
    engine::DateTime::SetClock([&] { return now; });
    AdvertWorld world("");
    world.Start("");
    // Moves the clock, goes through a pause and a return, and counts the requests made in the
    // three steps after it.
    const auto downloadsAfter = [&](double minutes) {
        const std::size_t before = world.http->requests.size();
        now = now + engine::TimeSpan::FromSeconds(minutes * 60);
        world.test.world.SetPaused(true);
        world.test.world.SetPaused(false);
        world.test.Step(3);
        return world.http->requests.size() - before;
    };
    EXPECT_EQ(downloadsAfter(9), 0u);
    // Time counts from the last load, not from one absence: 9 minutes are too few, but 9 + 2 = 11
    // are enough.
    EXPECT_EQ(downloadsAfter(2), 1u);
    EXPECT_EQ(downloadsAfter(-600), 1u) << "somebody has set the clock back";
    // The load after the set-back clock starts the count anew, so nine minutes are too few again.
    EXPECT_EQ(downloadsAfter(9), 0u);
    // The clock's lambda refers to the local `now`, so it must be taken out before the test ends.
    engine::DateTime::SetClock({});
}

TEST(Background, AnAdvertShowsAfterALongAbsence)
{
    engine::DateTime now = engine::DateTime::Of(2026, 3, 1, 12);
    engine::DateTime::SetClock([&] { return now; });
    AdvertWorld world(AdvertWorld::Network("A"));
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE>");
    // The clock moves between pause and return, so the time counts as absence. Ten steps of 0.2
    // seconds then give an advert two seconds to appear.
    const auto leaveFor = [&](double seconds) {
        world.test.world.SetPaused(true);
        now = now + engine::TimeSpan::FromSeconds(seconds);
        world.test.world.SetPaused(false);
        world.test.Step(10, 0.2);
        return world.Diary();
    };
    EXPECT_EQ(leaveFor(29), "back ");
    // 29 seconds bring no advert and 31 do; the return itself is told both times.
    EXPECT_EQ(leaveFor(31), "back will ");
    // Closes the advert, so that what follows does not meet one still on the screen.
    Provider(0).EndOfAdEvent();
    world.Diary();

    Provider(0).FalseBackFromBackgroundEvent(); // its own screen takes the player away
    // The return the network has announced is passed over entirely: neither "back" nor an advert,
    // although 31 seconds would be enough.
    EXPECT_EQ(leaveFor(31), "");
    PluginManager::SetIsBackgroundAdActive(false);
    Provider(0).FalseBackFromBackgroundEvent(); // but it shows inside the game
    // Twenty seconds go by in the game without a return, and the announcement lapses. The next
    // real return is told again, without an advert because background adverts are now off.
    world.test.Step(100, 0.2);
    EXPECT_EQ(leaveFor(31), "back ");
    engine::DateTime::SetClock({});
}
