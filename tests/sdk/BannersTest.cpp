/*
 * Drives the choice of banners between a mediated network, named "SS", and a second one, "B",
 * which counts how often it is asked. Tests send reports and events as the networks would, let
 * time pass with After, and read from the mediator's diary what the SDK asked of it. Reading the
 * diary empties it, so each check covers just what happened since the last reading. The remaining
 * tests cover a row of icons in the banner's place and the tracker of activities.
 */
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/empty/InteractiveIconsProvider.h"
#include "tests/sdk/MediationWorld.h"

#include <gtest/gtest.h>

namespace
{

using Kind = device::AdvertKind;
using Report = device::AdvertReport;

// LastBanner() is dereferenced, so a banner must have been shown before. The name is still there
// after the banner has been hidden.
std::string Banner()
{
    return PlatformPluginManager::LastBanner()->Name();
}

} // namespace

TEST(Banners, AreTriedAgainOutsideTheGameAndANetworkThatFailsTwiceRests)
{
    MediationWorld world;
    world.Start();
    // With no banners from the second network, each new try has to go to the mediator, where it
    // can be counted.
    world.other->hasBanners = false;
    const auto fail = [&] { world.mediator->Tell(Kind::Banner, Report::LoadFailed); };
    // Counts whole words, so "show-banner" is not taken for a try, and empties the diary for the
    // next count.
    const auto tries = [&] {
        const std::string diary = world.mediator->Diary();
        return std::ranges::count(engine::Split(diary, " "), "banner");
    };
    // Throws away what the start has written, so that the first count begins with ShowBanner.
    world.mediator->Diary();

    PluginManager::ShowBanner();
    EXPECT_EQ(tries(), 1);
    PluginManager::SetGameState(PMGameState::gameplay);
    fail();
    world.After(5);
    EXPECT_EQ(tries(), 0) << "somebody plays";
    // The try held back during play is made in the next frame, with no further wait.
    PluginManager::SetGameState(PMGameState::main_menu);
    world.After(0);
    EXPECT_EQ(tries(), 1);
    // After the second failure in a row the network is left alone for more than 10 and at most 20
    // seconds.
    fail();
    world.After(10);
    EXPECT_EQ(tries(), 0) << "it rests";
    world.After(10);
    EXPECT_EQ(tries(), 1);

    PluginManager::HideBanner();
    fail();
    // Thirty seconds is longer than the rest tested above, so a try that was still planned would
    // show up.
    world.After(30);
    EXPECT_EQ(tries(), 0) << "nobody wants one any more";
}

TEST(Banners, ComeBackAfterAnAdvertEvenWhenTheOldOneIsSlowToGo)
{
    MediationWorld world;
    world.Start("<BANNER_VARIANT_ONLY>SS</BANNER_VARIANT_ONLY>");
    PluginManager::ShowBannerWithVariant("ONLY");
    world.mediator->Tell(Kind::Banner, Report::Loaded);
    world.After(0);
    world.mediator->Diary();

    world.other->hasAds = false;
    PluginManager::ShowAdIfPossible(); // makes room, but nobody has one
    EXPECT_EQ(world.After(0), "fail ");
    // The banner made room before the ad was asked for, and came back once no network had an ad.
    EXPECT_EQ(world.mediator->Diary(), "hide load-inter show-banner ");

    PluginManager::HideBanner();
    PluginManager::ShowBannerWithVariant("ONLY"); // changes its mind within the frame
    world.After(0);
    EXPECT_EQ(world.mediator->Diary(), "hide show-banner ");
}

TEST(Banners, AreFollowedByTheNextWhenTheyLeaveByThemselves)
{
    MediationWorld world;
    world.Start("<BANNER_VARIANT_ONLY>B</BANNER_VARIANT_ONLY>");
    PluginManager::ShowBannerWithVariant("ONLY");
    EXPECT_EQ(world.other->bannersAsked, 1);
    // The network takes its banner away itself. As the variant lists nobody else, the same network
    // is asked again within two seconds; after HideBanner it is not.
    world.other->BannerHideEvent();
    world.After(2);
    EXPECT_EQ(world.other->bannersAsked, 2);
    PluginManager::HideBanner();
    world.After(2);
    EXPECT_EQ(world.other->bannersAsked, 2);
}

TEST(Banners, NeverComeFromANetworkThatWasExcludedWhileItRan)
{
    MediationWorld world;
    world.Start("<BANNER_VARIANT_ONLY>B</BANNER_VARIANT_ONLY>");
    // The variant still lists the network, so it is the exclusion alone that keeps it from being
    // asked.
    PluginManager::RefreshConfig({{"PM_EXCLUDE_PROVIDERS", "B"}, {"BANNER_VARIANT_ONLY", "B"}});
    PluginManager::ShowBannerWithVariant("ONLY");
    world.After(2);
    EXPECT_EQ(world.other->bannersAsked, 0);
}

TEST(Banners, AreLeftToOthersByANetworkThatNeverAnswers)
{
    MediationWorld world;
    world.Start();
    PluginManager::ShowBanner();
    // The ad comes while the mediator still owes an answer for its banner. When the ad ends, the
    // turn passes to "B".
    PluginManager::ShowAdIfPossible();
    world.other->EndOfAdEvent();
    world.After(0);
    EXPECT_EQ(Banner(), "B");
    world.mediator->Tell(Kind::Banner, Report::Loaded);
    world.mediator->Diary();
    world.After(0);
    // A banner that loads after its turn is hidden at once, and the one from "B" stays the last
    // banner.
    EXPECT_EQ(world.mediator->Diary(), "hide ") << "it comes too late";
    EXPECT_EQ(Banner(), "B");
}

TEST(Banners, CanBeHiddenAlsoWhenTheyCameLateAndWereWantedAgainAtOnce)
{
    MediationWorld world;
    world.Start("<BANNER_VARIANT_ONLY>SS</BANNER_VARIANT_ONLY>");
    PluginManager::ShowBannerWithVariant("ONLY");
    PluginManager::ShowAdIfPossible(); // while the banner loads
    world.other->EndOfAdEvent();
    // Stops just short of the next try, so that the late answer and that try fall into the same
    // frame.
    world.After(0.65);
    world.mediator->Diary();

    world.mediator->Tell(Kind::Banner, Report::Loaded); // in the frame of the next try
    world.After(0);
    // The late banner is hidden first and then shown as the newly wanted one. If the two were
    // mixed up, the HideBanner below would not reach the mediator.
    EXPECT_EQ(world.mediator->Diary(), "hide show-banner ");
    PluginManager::HideBanner();
    EXPECT_EQ(world.mediator->Diary(), "hide ");
}

TEST(Banners, TakeTurnsAfterAWhile)
{
    MediationWorld world;
    world.Start("<PM_BANNER_SEQUENCE_DELAY>30</PM_BANNER_SEQUENCE_DELAY>");
    PluginManager::ShowBanner();
    world.mediator->Tell(Kind::Banner, Report::Loaded);
    // With a delay of 30 the first network keeps its place at 29 seconds and gives it up at 30;
    // after 30 more it has its turn again.
    world.After(29);
    EXPECT_EQ(Banner(), "SS");
    world.After(1);
    EXPECT_EQ(Banner(), "B");
    world.After(30);
    EXPECT_EQ(Banner(), "SS");
    world.mediator->Diary();
    PluginManager::HideBanner();
    EXPECT_EQ(world.mediator->Diary(), "hide ");
    world.After(60);
    EXPECT_EQ(Banner(), "SS");
}

TEST(Banners, CanBeARowOfIcons)
{
    // Stands in for the icons manager and writes down each place as "x,y,size " and each place
    // given back as "- ".
    struct Icons final : engine::Component, IInteractiveIconsManager
    {
        static void Describe(engine::TypeBuilder<Icons>& type)
        {
            type.Name("PMInteractiveIconsManager");
        }
        void Initialize() override {}
        void LoadRemoteIconsList(const std::string&) override {}
        void SetRefreshTime(float) override {}
        void RegisterIconPlace(int x, int y, int size) override
        {
            diary += engine::Format("{0},{1},{2} ", x, y, size);
        }
        void RegisterSceneInteractiveIcon(int) override {}
        void UnregisterIconPlace(int, int, float) override { diary += "- "; }
        void UnregisterSceneInteractiveIcon(int, float) override {}
        void UnregisterAllIconPlaces(float) override {}
        int GetAvailableIconsCount() override { return 0; }

        std::string diary;
    };
    // The test never creates the manager itself. The type must be registered before the world
    // starts with icons enabled, and Find then takes the object that was made.
    engine::TypeRegistry::Instance().Add<Icons>("Test");
    MediationWorld world;
    world.Start("<ENABLE_INTERACTIVE_ICONS>TRUE</ENABLE_INTERACTIVE_ICONS>");
    world.test.Step(1, 1000);
    Icons& icons = *engine::Find<Icons>();
    auto& provider = world.test.Add<InteractiveIconsProvider>();

    engine::Screen::SetResolution(1080, 1920, false);
    provider.ShowBanner(BannerPosition::bottom_center);
    // Five icons of 180 stand 188 apart, a row of 4 * 188 + 180 = 932. Centred on 1080 it begins
    // at 74, so the first middle is 74 + 90 = 164.
    EXPECT_EQ(std::exchange(icons.diary, {}),
              "164,94,180 352,94,180 540,94,180 728,94,180 916,94,180 ");
    provider.HideBanner();
    EXPECT_EQ(std::exchange(icons.diary, {}), "- - - - - ");

    engine::Screen::SetResolution(480, 800, false);
    provider.ShowBanner(BannerPosition::up_left);
    // Here the icons measure 90 and stand 94 apart, so a row of five is 466 wide and its first
    // middle is 7 + 45 = 52. Heights count from the bottom, which puts the top row at 753 of 800.
    EXPECT_TRUE(icons.diary.starts_with("52,753,90 146,")) << icons.diary;
}

TEST(Activities, TheLastTenAreRemembered)
{
    TestWorld test;
    PMActivityTracker& tracker = test.Add<PMActivityTracker>();
    const int first = tracker.StartTrackPluginActivityAndGetId(PMActivityType::show_banner, "A");
    for (int count = 0; count < 10; ++count)
    {
        tracker.StartTrackPluginActivityAndGetId(PMActivityType::cache_video, "B");
    }
    EXPECT_EQ(tracker.Last10AdsDisplayed().size(), 10u);
    // Eleven were started, so the one for "A" has dropped out of the list.
    EXPECT_EQ(tracker.Last10AdsDisplayed().front(), "cache_video B");
    tracker.StopTrackPluginActivity(first);
    tracker.StopTrackPluginActivity(PMActivityType::cache_video, "B");
    tracker.StopTrackPluginActivity(PMActivityType::cache_video, "other");
    // Stopping by type and name ends one of the equal entries, not all of them, and a name that
    // was never started ends none. That leaves nine.
    EXPECT_EQ(tracker.Activities().size(), 9u);

    tracker.TrackAppImpression("game", PMImpressionType::all);
    tracker.TrackAppImpression("game", PMImpressionType::screen_ad);
    // An impression of a screen ad counts towards all as well, which makes 1 + 1 = 2. Requests are
    // counted apart from impressions.
    EXPECT_EQ(tracker.CheckImpressionCount("game", PMImpressionType::all), 2);
    EXPECT_EQ(tracker.CheckImpressionCount("game", PMImpressionType::screen_ad), 1);
    EXPECT_EQ(tracker.CheckRequestCount("game", PMImpressionType::all), 0);
}
