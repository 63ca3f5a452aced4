/*
 * Plays the part of the advert network by raising the plugin's events by hand, and checks what the
 * game makes of them: outcomes of videos, blocked touches, the end screen, promoted games and
 * icons. The fixture sets up video adverts for each of its tests and keeps the outcomes in the
 * order they come.
 */
#include "engine/scene/Preferences.h"
#include "game/economy/AdManager.h"
#include "game/economy/AdvertIconManager.h"
#include "game/economy/InstalledAppsBase.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using Outcome = VideoAdRequest::Outcome;

namespace
{

/// A game whose advert network does what the test says.
class Adverts : public testing::Test
{
protected:
    // Members are built before this body runs, so the scene already exists here.
    Adverts() { VideoAdRequest::InitVideoAds(); }

    void Watch(VideoAdRequest::VideoAdVariant variant = VideoAdRequest::VideoAdVariant::VIDEO)
    {
        VideoAdRequest::ShowVideoAdOnly(variant,
                                        [this](Outcome outcome) { outcomes.push_back(outcome); });
    }

    GameScene scene;
    std::vector<Outcome> outcomes;
};

} // namespace

TEST_F(Adverts, AVideoIsAnsweredOnceHoweverOftenTheNetworkReports)
{
    Watch();
    EXPECT_TRUE(DragObserver::BlockTouches());
    Watch(); // a second one is refused while the first runs
    // Of these three reports only the first counts; the others must add neither a second Completed
    // nor a Canceled.
    PluginManager::VideoWatchedWithSuccessEvent(1);
    PluginManager::VideoWatchedWithSuccessEvent(1);
    PluginManager::VideoWatchingCancelledEvent();
    EXPECT_EQ(outcomes, std::vector{Outcome::Completed});
    EXPECT_FALSE(DragObserver::BlockTouches());

    Watch();
    PluginManager::VideoWatchingCancelledEvent();
    EXPECT_EQ(outcomes.back(), Outcome::Canceled);
}

TEST_F(Adverts, TouchesComeBackWhenAllHaveGivenThemBack)
{
    PluginManager::EnableAllTouchesEvent(); // by a network that never took them
    // Touches are blocked by count: 1, 2, then 1, which still blocks, then 0. The surplus release
    // above must not take the count below zero, or the first of these releases would already free
    // the touches.
    PluginManager::DisableAllTouchesEvent();
    PluginManager::DisableAllTouchesEvent();
    PluginManager::EnableAllTouchesEvent();
    EXPECT_TRUE(DragObserver::BlockTouches());
    PluginManager::EnableAllTouchesEvent();
    EXPECT_FALSE(DragObserver::BlockTouches());
}

TEST_F(Adverts, TheEndScreenAlwaysHearsOfTheAdvertBeforeIt)
{
    struct Listener : engine::Referable
    {
        void Note() { ++failures; }
        int failures = 0;
    } listener;
    AdManager::FullscreenAdFailure.Add(&listener, &Listener::Note);
    AdManager::Init();
    // The two values lie on either side of the decision: with 150 the finished game brings no
    // advert, with 200 it does.
    engine::Preferences().SetInt("Finish_Success", 150);
    scene.Level().GameFinished();
    EXPECT_EQ(engine::Preferences().GetInt("AdWasShown"), 0) << "not every run brings one";

    engine::Preferences().SetInt("Finish_Success", 200);
    scene.Level().GameFinished();
    // The flag becomes 1 even though the advert fails, so it does not prove that one was seen.
    EXPECT_EQ(engine::Preferences().GetInt("AdWasShown"), 1);
    EXPECT_EQ(listener.failures, 1) << "there was none";
}

TEST_F(Adverts, OnlyGamesThatAreMissingArePromoted)
{
    InstalledAppsBase& apps = InstalledAppsBase::Instance();
    apps.InitIDList();
    const std::string first = InstalledAppsBase::idsToCheck[0];
    PluginManager::CheckAppsInstalledEvent({first});
    EXPECT_TRUE(apps.IsAppInstalled(first));
    // One game was reported as installed, so the list of the others is shorter by exactly one.
    EXPECT_EQ(apps.NotInstalledIDs().size(), InstalledAppsBase::idsToCheck.size() - 1);
    // Were this empty answer taken, the first game would count as not installed again.
    PluginManager::CheckAppsInstalledEvent({}); // the answer counts once
    EXPECT_TRUE(apps.IsAppInstalled(first));
}

TEST(AdvertIcons, AreGoneWhileAPopupCoversThem)
{
    InterfaceScene scene(R"({"name": "Levels", "components": [{"type": "MenuWindow"}]},
                            {"name": "Icon", "components": [{"type": "AdvertIconPlacement"}]})");
    const AdvertIconPlacement& icon = scene.Get<AdvertIconPlacement>("Icon");
    AdvertIconManager::Instance().InitIcons();
    // This popup opens before the menu has put the icons in place, and its end must still leave
    // them shown.
    PluginManager::RateThisAppWasOpenEvent();
    MenuManager::Instance().MenuOpened(scene.Get<MenuWindow>("Levels"));
    PluginManager::RateThisAppFailEvent(); // it was open before the places were
    EXPECT_TRUE(icon.isShown);

    // Now the icon is in place, so the popup hides it until success is reported.
    PluginManager::RateThisAppWasOpenEvent();
    EXPECT_FALSE(icon.isShown);
    PluginManager::RateThisAppSuccessEvent();
    EXPECT_TRUE(icon.isShown);
}
