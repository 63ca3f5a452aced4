/*
 * Plays the game through scripted input and checks what a watched or abandoned video advert
 * brings: coins, unlocked missions, new tries after a time out, or a break in free roam.
 * VideoRewards installs the adverts before a Launch exists, and its Watch plays the person in
 * front of a running video. Two fixtures build on it: GiftInTheMenu starts with the daily reward
 * open, EndOfTheFirstLevel brings a level to a chosen result. The tests tap objects by their path,
 * step frames, and read the outcome from singletons such as the store.
 */
#include "engine/core/DateTime.h"
#include "game/campaign/MissionDriver.h"
#include "game/economy/AutoAdvertMenu.h"
#include "game/economy/DailyReward.h"
#include "game/economy/ShowInMode.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoUnlockMenus.h"
#include "game/economy/WatchVideoAdCondition.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/UnlockLevelBlocker.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelPrefsManager.h"
#include "game/online/ConnectionManager.h"
#include "game/ui/adverts/AdvertWindow.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/Label.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/core/PluginManager.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The game with the adverts that it ships with, from the SDK to the screen.
class VideoRewards : public testing::Test
{
protected:
    // A base class is constructed before the members of a derived one, so the Launch of both
    // derived fixtures already finds GameAdverts as the current mediator.
    VideoRewards()
    {
        device::AdvertMediator::SetCurrent(std::make_shared<GameAdverts>());
        // Before the SDK has loaded the parameter by which later missions do without internet.
        VorurazIvoz::ConnectionManager::Instance();
    }

    /// Sees a video to its end, or closes it at once.
    static void Watch(Launch& game, bool toTheEnd = true)
    {
        game.Step(50);
        EXPECT_TRUE(DragObserver::BlockTouches()) << "nothing else can be touched meanwhile";
        if (toTheEnd)
        {
            game.Step(450);
        }
        // Escape ends the video in both cases, after 500 frames when it was watched and after 50
        // when it is left. Only the time before the key differs. The 150 frames afterwards let the
        // reward and the menus follow.
        game.input->Hold(Key::Escape);
        game.Step(2);
        game.input->Release(Key::Escape);
        game.Step(150);
    }

    // Static, so that a lambda without captures can read the balance too.
    static IAP::StoreManager& Store() { return IAP::StoreManager::Instance(); }

    // Belongs to the base, so it is destroyed after the Launch of a derived fixture, which is
    // built from it.
    TemporaryFolder folder;
};

// Begins each test in the menu with the daily reward open; tests that go on by tapping elsewhere
// refuse it first.
class GiftInTheMenu : public VideoRewards
{
protected:
    // A fatal failure in SetUp keeps the test body from running, so the bodies can take the open
    // window for granted.
    void SetUp() override
    {
        ASSERT_TRUE(game.PlayUntilOpen("DailyReward")) << "the first one comes at once";
        game.Step(50);
    }
    Launch game{FolderOfAPlayer(folder)};
};

} // namespace

// The gift pays 200 coins and closes its window. Replacing the clock checks the wait from both
// sides: CheckTimePass refuses right after the payment and agrees 121 minutes later. A clock that
// stands before the last payment counts as passed too, or a player whose clock once ran ahead
// would wait for days.
TEST_F(GiftInTheMenu, IsPaidOnceForAVideoThatWasWatched)
{
    game.Tap("DailyReward/Panel/Watch");
    Watch(game);
    EXPECT_EQ(Store().CurrencyCount(), 200);
    EXPECT_FALSE(IsWindowOpen("DailyReward"));
    EXPECT_FALSE(DragObserver::BlockTouches());

    DailyReward& gift = *Find<DailyReward>();
    EXPECT_FALSE(gift.CheckTimePass());
    // Computed before the clock is replaced and captured by value: a lambda calling UtcNow itself
    // would ask the very clock that it provides.
    const DateTime later = DateTime::UtcNow() + TimeSpan::FromMinutes(121);
    DateTime::SetClock([later] { return later; });
    EXPECT_TRUE(gift.CheckTimePass());

    // Two days less 121 minutes lies about 46 hours before the gift was taken.
    const DateTime corrected = later - TimeSpan::FromDays(2);
    DateTime::SetClock([corrected] { return corrected; });
    EXPECT_TRUE(gift.CheckTimePass()) << "the clock was wrong when the last one was taken";
}

// Leaving the video pays nothing but still uses up the gift: CheckTimePass is false afterwards,
// just as after a payment.
TEST_F(GiftInTheMenu, BringsNothingWhenTheVideoIsLeft)
{
    game.Tap("DailyReward/Panel/Watch");
    Watch(game, false);
    EXPECT_EQ(Store().CurrencyCount(), 0);
    EXPECT_TRUE(IsWindowOpen("VideoAdCanceledMenu")) << "which says why";
    EXPECT_FALSE(Find<DailyReward>()->CheckTimePass());
}

TEST_F(VideoRewards, GiftsComeToSlowComputersToo)
{
    Launch game{FolderOfAPlayer(folder)};
    constexpr double slowFrame = 0.1; // s
    // 400 frames of 0.1 s give the gift at most 40 seconds of game time to appear; the loop ends
    // early once it is open.
    for (int frame = 0; frame < 400 && !IsWindowOpen("DailyReward"); ++frame)
    {
        game.Step(1, slowFrame);
    }
    EXPECT_TRUE(IsWindowOpen("DailyReward"));
}

// With a WatchVideoAdCondition on the button's object, OnWatchVideo pays the 200 coins within the
// call. No Watch stands in between, so a second video would show up here as a missing payment.
TEST_F(GiftInTheMenu, IsPaidAtOnceWhereTheButtonHasShownTheVideo)
{
    DailyReward& gift = *Find<DailyReward>();
    gift.watchVideo->Object().AddComponent<WatchVideoAdCondition>();
    gift.OnWatchVideo(*gift.watchVideo);
    EXPECT_EQ(Store().CurrencyCount(), 200);
}

namespace
{

// Launches from the bare temporary folder, not from FolderOfAPlayer as the menu tests do; End then
// reaches a waiting level without a tap.
class EndOfTheFirstLevel : public VideoRewards
{
protected:
    // Takes a level from its waiting state to the end screen. Where a level has begun by itself,
    // call DriveToTheEnd instead, as this would wait for a state that has passed. A failed ASSERT
    // leaves only this function, and the test goes on.
    void End(GameResult result)
    {
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        GameManager::Instance()->StartGame();
        DriveToTheEnd(result);
    }

    // Needs a level that is already playing. The result is dictated through PlayEndGameAnimation,
    // not earned by driving, and the last 300 frames give the end screen time before its buttons
    // are tapped.
    void DriveToTheEnd(GameResult result)
    {
        game.Step(50);
        GameManager::Instance()->PlayEndGameAnimation(result);
        ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
        game.Step(300);
    }

    Launch game{folder.Path()};
};

} // namespace

// The 240 unclaimed coins become 480 with the video, and level02 follows without a tap. The
// balance is compared again there, because going on must not pay the normal claim on top.
TEST_F(EndOfTheFirstLevel, PaysTwiceForAVideoAndGoesOn)
{
    End(GameResult::Failed); // networks start as soon as nobody drives
    game.Tap("EndGameMenu/Panel/Failure/Retry");
    End(GameResult::Finished);
    EXPECT_EQ(Store().UnclaimedReward(), 240);
    game.Tap("EndGameMenu/Panel/Success/Double");
    Watch(game);
    EXPECT_EQ(Store().CurrencyCount(), 480);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level02");
    EXPECT_EQ(Store().CurrencyCount(), 480) << "the normal claim has nothing left to give";
}

// Here the mission is really driven: MissionDriver acts through the game's input, and each poll of
// PlayUntil calls Play once before it looks at the result. Three stars leave 240 coins unclaimed,
// as much as a dictated Finished in the first level.
TEST_F(VideoRewards, AMissionOfSeveralStepsPays)
{
    Launch game{FolderOfAPlayer(folder)};
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level02"));
    driver.Begin();
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            driver.Play();
            return driver.Result().isOver;
        },
        120));
    EXPECT_EQ(driver.Result().stars, 3);
    EXPECT_EQ(Store().UnclaimedReward(), 240);
}

// A second InitInApps moves the 240 unclaimed coins into the balance. The end screen is still
// open, and its Claim must then add nothing, or the same reward would be paid twice.
TEST_F(EndOfTheFirstLevel, KeepsTheCoinsOfAPlayerWhoseGameWasKilledBeforeTheClaim)
{
    End(GameResult::Finished);
    Store().InitInApps(); // the next start
    EXPECT_EQ(Store().CurrencyCount(), 240);
    game.Tap("EndGameMenu/Panel/Success/Claim");
    EXPECT_EQ(Store().CurrencyCount(), 240);
}

// The claim pays although the internet window holds the next mission back. Once that window is
// closed, the end menu must be there again without Loading, and Double must be gone.
TEST_F(EndOfTheFirstLevel, PaysOnceWhenThereIsNoWayOnWithoutInternet)
{
    End(GameResult::Failed); // networks start as soon as nobody drives
    // Selecting level02 directly saves finishing the first level. It begins by itself, which is
    // why DriveToTheEnd follows and not End.
    GameSettings::Instance().levelSettings.SetLevelName("level02");
    GameManager::Instance()->LoadLevel(false);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
    DriveToTheEnd(GameResult::Finished);
    // A cast to a reference throws std::bad_cast if the world has another network, so no null
    // check is needed.
    auto& network = dynamic_cast<ScriptedNetwork&>(*game.world.Outside().network);
    network.isReachable = false;
    // Read before the claim turns it into balance, and required to be above zero, since a reward
    // of 0 would make the later comparison pass without any payment.
    const int reward = Store().UnclaimedReward();
    ASSERT_GT(reward, 0);
    PluginManager::RefreshConfig({{"CHECK_ONLINE_CONNECTION", "true"}});
    game.Tap("EndGameMenu/Panel/Success/Claim");
    ASSERT_TRUE(game.PlayUntilOpen("NoInternetConnection"));
    game.Step(50);
    EXPECT_EQ(Store().CurrencyCount(), reward);

    game.Tap("NoInternetConnection/Panel/Close");
    game.Step(100);
    EXPECT_TRUE(IsWindowOpen("EndGameMenu")) << "the player can choose something else";
    EXPECT_FALSE(IsWindowOpen("Loading"));
    // Restored before the last check, so that the absent button cannot be put down to the absent
    // network.
    network.isReachable = true;
    EXPECT_EQ(FindObject("EndGameMenu/Panel/Success/Double"), nullptr)
        << "the coins were claimed: no video for nothing";
}

// Does without Watch, whose 150 frames after Escape would let the game move on. Polling the
// balance stops once the coins arrive; SkipLevel is opened there, and 300 frames later the end
// screen and that menu must both still be present.
TEST_F(EndOfTheFirstLevel, LeavesAloneWhoReadsSomethingAfterADoubledReward)
{
    End(GameResult::Failed);
    game.Tap("EndGameMenu/Panel/Failure/Retry");
    End(GameResult::Finished);
    game.Tap("EndGameMenu/Panel/Success/Double");
    game.Step(500);
    game.input->Hold(Key::Escape);
    game.Step(2);
    game.input->Release(Key::Escape);
    ASSERT_TRUE(game.PlayUntil([] { return Store().CurrencyCount() > 0; }));
    EXPECT_NE(FindObject("EndGameMenu/Panel/Success/Double/Paid"), nullptr);
    MenuManager::Instance().OpenMenu("SkipLevel");
    game.Step(300);
    EXPECT_TRUE(game.IsAt(GameState::EndGameScreen));
    EXPECT_TRUE(IsWindowOpen("SkipLevel"));
}

// Fails four times in a row: no banner may show after runs 1 to 3, one must after run 4, and none
// once the level waits for its player again.
TEST_F(EndOfTheFirstLevel, PromotesAnotherGameNowAndThen)
{
    // One active banner is enough. The instance is looked up at each call, so the lambda keeps no
    // pointer across the retries.
    const auto isPromoted = [] {
        const std::vector<ModeObject>& banners = ShowInMode::Instance()->objects;
        return std::ranges::any_of(
            banners, [](const ModeObject& banner) { return banner.collider->Object().IsActive(); });
    };
    for (int run = 1; run <= 4; ++run)
    {
        End(GameResult::Failed);
        EXPECT_EQ(isPromoted(), run == 4) << run;
        game.Tap("EndGameMenu/Panel/Failure/Retry");
    }
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(isPromoted());
}

// Skip on the failure panel leads to the offer for mission 2. The video unlocks level02 at Normal
// and also starts it, with no further tap.
TEST_F(EndOfTheFirstLevel, OpensTheNextMissionForAVideoToWhoeverIsStuck)
{
    End(GameResult::Failed);
    game.Tap("EndGameMenu/Panel/Failure/Skip");
    ASSERT_TRUE(game.PlayUntilOpen("UnlockLevel"));
    EXPECT_EQ(UnlockLevel::Instance()->missionName->Text(), "UNLOCK MISSION 2 FOR");
    game.Step(30);
    game.Tap("UnlockLevel/Panel/Watch");
    Watch(game);
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
    ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level02");
}

// The mission is unlocked before the level ends, so the failure panel appears with nothing left to
// sell. Retry is checked as well, because without that panel a missing Skip would prove nothing.
TEST_F(EndOfTheFirstLevel, SellsNobodyAMissionThatIsOpen)
{
    LevelPrefsManager::UnlockLevel("level02");
    End(GameResult::Failed);
    EXPECT_NE(FindObject("EndGameMenu/Panel/Failure/Retry"), nullptr);
    EXPECT_EQ(FindObject("EndGameMenu/Panel/Failure/Skip"), nullptr);
}

TEST_F(GiftInTheMenu, AMissionOfTheFirstChapterOpensOnTheMapForAVideo)
{
    game.Tap("DailyReward/Panel/Refuse");
    game.Step(50);
    game.Tap("Play/PlayButton");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    const MapButton& mission = *MapManager::Instance()->GetMapLevel("level02")->MapButton;
    game.Tap(mission.Transform()); // it is locked, and so is the button that plays it
    // The tap before this one selects the mission; this one hits the lock on its button and starts
    // the video.
    game.Tap(mission.GetComponentInChildren<UnlockLevelBlocker>()->Transform());
    Watch(game);
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
    EXPECT_EQ(mission.GetComponentInChildren<UnlockLevelBlocker>(), nullptr) << "it shows no lock";

    game.Tap("LevelsWithoutGrid/Mission/Start");
    ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level02");
}

// The lock of these five levels leads to CommonCurrencyNotEnoughMenu instead of a video. Release
// is called directly, as the map is not open on the screen. Each round closes the menu again, or
// the next level would find it open and pass untested.
TEST_F(GiftInTheMenu, MissionsOfAChapterWithoutItsVehicleOfferThat)
{
    for (const std::string level : {"level06", "level07", "level08", "level09", "level10"})
    {
        const MapButton& mission = *MapManager::Instance()->GetMapLevel(level)->MapButton;
        mission.GetComponentInChildren<UnlockLevelBlocker>(true)->watchVideo->Release();
        EXPECT_TRUE(game.PlayUntilOpen("CommonCurrencyNotEnoughMenu")) << level;
        MenuManager::Instance().CloseMenu("CommonCurrencyNotEnoughMenu");
        game.Step(50);
    }
}

// One visit to the shop, two videos: the first pays 40 coins, the second one try, stored as the
// item continue_level. The second tap relies on the shop still being open after the first video.
TEST_F(GiftInTheMenu, TheShopGivesCoinsAndNewTries)
{
    game.Tap("DailyReward/Panel/Refuse");
    game.Step(50);
    game.Tap("Play/Coins/More");
    ASSERT_TRUE(game.PlayUntilOpen("Shop"));
    game.Step(50);
    game.Tap("Shop/Panel/Coins/Watch");
    Watch(game);
    EXPECT_EQ(Store().CurrencyCount(), 40);
    game.Tap("Shop/Panel/Tries/Watch");
    Watch(game);
    EXPECT_EQ(Store().GetGameItemCount(IAP::GameItemID::continue_level), 1);
}

// Runs out of time three times in one level and leaves each time by another way: a video, a stored
// try, a refusal. The stored tries decide the menu: with one it is ContinueCurrencyMenu, with none
// ContinueVideoAdMenu.
TEST_F(EndOfTheFirstLevel, LetsPlayersGoOnAfterATimeOut)
{
    End(GameResult::Failed);
    game.Tap("EndGameMenu/Panel/Failure/Retry");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    GameManager& level = *GameManager::Instance();
    level.StartGame();
    // Adds exactly the time left to the time elapsed: 20 s elapsed with 40 s left become 60 s and
    // none left. The result of PlayUntil is dropped, since the menu asserted after each call shows
    // whether it worked.
    const auto runOut = [&] {
        level.SetElapsedTime(level.ElapsedTime() + level.TimeLeft());
        game.PlayUntil(GameState::CheckingContinue);
    };
    runOut();
    ASSERT_TRUE(game.PlayUntilOpen("ContinueVideoAdMenu"));
    game.Step(50);
    game.Tap("ContinueVideoAdMenu/Panel/Watch");
    Watch(game);
    EXPECT_TRUE(game.IsAt(GameState::Playing));
    EXPECT_GT(level.TimeLeft(), 0.0f);

    // Added only after the first continue, so that just the second time out meets a player with a
    // try in store.
    Store().AddGameItems(IAP::GameItemID::continue_level, 1);
    game.Step(350); // of protection
    runOut();
    ASSERT_TRUE(game.PlayUntilOpen("ContinueCurrencyMenu"));
    game.Step(50);
    // No video follows this button, whatever its name: it spends the stored try, so the count
    // falls from 1 to 0 and 50 frames are enough.
    game.Tap("ContinueCurrencyMenu/Panel/Watch");
    game.Step(50);
    EXPECT_TRUE(game.IsAt(GameState::Playing));
    EXPECT_EQ(Store().GetGameItemCount(IAP::GameItemID::continue_level), 0);

    runOut();
    ASSERT_TRUE(game.PlayUntilOpen("ContinueVideoAdMenu"));
    game.Step(50);
    game.Tap("ContinueVideoAdMenu/Panel/Refuse");
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameScreen));
}

TEST_F(GiftInTheMenu, FreeRoamPausesForAVideoNowAndThen)
{
    game.Tap("DailyReward/Panel/Refuse");
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetGameMode(GameMode::Sandbox);
    selection.SetLevelName("FreeRoam");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // The component is found in the loaded level, so this has to come after loading, and before
    // StartGame so that the first break already uses the ten seconds.
    Find<AutoAdvertMenu>()->defaultIntervalSeconds = 10;
    GameManager::Instance()->StartGame();
    const auto isBreak = [] { return IsWindowOpen("AutoAdPopup"); };
    ASSERT_TRUE(game.PlayUntil(isBreak));
    EXPECT_TRUE(GameManager::Instance()->IsPaused());
    // Nobody taps the popup: the video must come by itself within these frames, and Watch confirms
    // it by the blocked touches.
    game.Step(250);
    Watch(game);
    EXPECT_FALSE(isBreak());
    EXPECT_FALSE(GameManager::Instance()->IsPaused());
    EXPECT_TRUE(game.PlayUntil(isBreak)) << "and again";
}
