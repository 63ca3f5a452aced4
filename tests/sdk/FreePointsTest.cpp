/*
 * Checks how rewards from several providers are combined and which provider gets its turn. The
 * offer wall test puts two scripted walls into the running mechanism, raises their events by hand
 * and reads what the game hears from a diary. The video tests use the providers of MediationWorld
 * instead and watch when videos are loaded and who shows them.
 */
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/mediation/PMFreePointsEarning.h"
#include "tests/sdk/MediationWorld.h"

#include <gtest/gtest.h>

namespace
{

class ScriptedOfferWall final : public IProvider, public IOfferWallProvider
{
public:
    static void Describe(engine::TypeBuilder<ScriptedOfferWall>& type) { type.Base<IProvider>(); }

    void ShowOfferWall() override { ++shown; }
    void GetOfferWallPoints() override { ++asked; }

    int shown = 0;
    int asked = 0;
};

struct Earnings : engine::Referable
{
    Earnings()
    {
        PluginManager::GetOfferWallPointsEvent.Add(this, &Earnings::OnPoints);
        PluginManager::GetAllOfferWallPointsEvent.Add(this, &Earnings::OnAllPoints);
        PluginManager::FailToGetOfferWallPointsEvent.Add(this, &Earnings::OnNoPoints);
        PluginManager::EarnPointsByOfferWallEvent.Add(this, &Earnings::OnEarned);
        PluginManager::FailWhileShowingOfferWallEvent.Add(this, &Earnings::OnFail);
    }
    void OnPoints(int points, const std::string& tag)
    {
        diary += tag + std::to_string(points) + " ";
    }
    void OnAllPoints(int points) { diary += "all" + std::to_string(points) + " "; }
    void OnNoPoints() { diary += "none "; }
    void OnEarned(int points) { diary += "earned" + std::to_string(points) + " "; }
    void OnFail() { diary += "fail "; }

    // Empties the diary, so each check covers the events since the one before.
    std::string Diary() { return std::exchange(diary, {}); }

    std::string diary;
};

} // namespace

TEST(OfferWalls, AddUpWhatAllOfThemKnow)
{
    MediationWorld world;
    world.Start("<ENABLE_OFFER_WALLS>TRUE</ENABLE_OFFER_WALLS>"
                "<OFFER_WALL_VARIANT_shop>W1;W2</OFFER_WALL_VARIANT_shop>");
    Earnings earnings;
    auto& first = world.test.Add<ScriptedOfferWall>();
    auto& second = world.test.Add<ScriptedOfferWall>();
    PMFreePointsEarning& mechanism = *engine::Find<PMFreePointsEarning>();
    // The names must match those in the shop variant, since the mechanism picks its walls by them.
    mechanism.AddNewProvider("W1", first);
    mechanism.AddNewProvider("W2", second);

    PluginManager::GetOfferWallPoints("shop");
    first.GetOfferWallPointsEvent(5, "W1");
    // A wall's own points are passed on at once, but the total waits until both walls have
    // answered: 5 + 7 = 12.
    EXPECT_EQ(earnings.Diary(), "W15 ");
    second.GetOfferWallPointsEvent(7, "W2");
    EXPECT_EQ(earnings.Diary(), "W27 all12 ");
    second.GetOfferWallPointsEvent(7, "W2");
    EXPECT_EQ(earnings.Diary(), "W27 ") << "nobody has asked again";

    PluginManager::GetOfferWallPoints("shop");
    // With no wall able to answer, the game hears one failure, not one for each wall.
    first.FailToGetOfferWallPointsEvent();
    second.FailToGetOfferWallPointsEvent();
    EXPECT_EQ(earnings.Diary(), "none ");
    // No variant is configured for this place, so the failure comes without any wall raising an
    // event.
    PluginManager::GetOfferWallPoints("other");
    EXPECT_EQ(earnings.Diary(), "none ");

    // A disabled wall is passed over, which leaves the second to be shown although the first
    // stands ahead of it in the variant.
    first.IsProviderEnable = false;
    PluginManager::ShowOfferWall("shop");
    EXPECT_EQ(second.shown, 1);
    second.OfferwallDisplayEvent();
    // The display and end events drive this state; ShowOfferWall alone is not what is checked
    // here.
    EXPECT_TRUE(mechanism.IsDisplayed());
    second.EarnOfferWallRewardEvent(4);
    second.EndOfOfferWallEvent();
    EXPECT_FALSE(mechanism.IsDisplayed());
    PluginManager::ShowOfferWall("other");
    EXPECT_EQ(earnings.Diary(), "earned4 fail ");
}

// Asking whether a video is available also starts loading one, but not during gameplay. The count
// goes from 0 to 1 in the store and stays there once a video is ready.
TEST(Videos, AreLoadedAheadButNotWhileSomebodyPlays)
{
    MediationWorld world;
    world.Start();
    world.other->hasVideos = false;
    PluginManager::SetGameState(PMGameState::gameplay);
    EXPECT_FALSE(PluginManager::IsAnyVideoAdAvaileable("any", true));
    EXPECT_EQ(world.other->videosCached, 0);
    PluginManager::SetGameState(PMGameState::store);
    EXPECT_FALSE(PluginManager::IsAnyVideoAdAvaileable("any", true));
    EXPECT_EQ(world.other->videosCached, 1);
    world.other->hasVideos = true;
    EXPECT_TRUE(PluginManager::IsAnyVideoAdAvaileable("any", true));
    EXPECT_EQ(world.other->videosCached, 1);
}

TEST(Videos, AnEntryForeverStaysFirstWhileItHasOne)
{
    MediationWorld world;
    // The star keeps B in first place after it has been shown, so SS gets its turn when B has
    // nothing.
    world.Start("<VIDEO_VARIANT_B_FIRST>B*;SS</VIDEO_VARIANT_B_FIRST>");
    world.mediator->ready = {device::AdvertKind::Video};
    // Shows one video, notes who showed it and then ends it. Both possible sources are told that
    // it is over, so the same steps work whichever one was chosen.
    const auto watch = [&] {
        PluginManager::ShowVideoForCoin("B_FIRST");
        const std::string tag = PlatformPluginManager::LastVideo()->Name();
        world.other->VideoWatchingCaneceledEvent();
        world.mediator->Tell(device::AdvertKind::Video, device::AdvertReport::Closed);
        // The end needs time to be handled before the next video can be asked for.
        world.After(2);
        return tag;
    };
    EXPECT_EQ(watch(), "B");
    EXPECT_EQ(watch(), "B");
    world.other->hasVideos = false;
    EXPECT_EQ(watch(), "SS");
}
