/*
 * Plays a game that uses sign-in, leaderboards, achievements and saved games on a scripted games
 * service. The test sets the status the service will answer with, calls PluginManager, and reads
 * one diary that joins the game's events with the requests the service received. Answers arrive
 * over several steps, so requests made in a row overlap until the diary is read.
 */
#include "sdk/RegisterTypes.h"
#include "sdk/mediation/games/AndroidGameCenterProvider.h"
#include "tests/sdk/MediationWorld.h"
#include "tests/support/ScriptedGameServices.h"

#include <gtest/gtest.h>

namespace
{

using Status = device::GameServices::Status;

/// The SDK with a scripted games service, and a diary of what the game hears of it.
class GamesWorld : public engine::Referable
{
public:
    // The parameters map the game's names to the service's own: \"best\" is board-7 and \"won\" is
    // feat-3.
    GamesWorld()
        : sdk("<key>best</key><string>board-7</string><key>won</key><string>feat-3</string>"
              "<key>GPGS_OAUTH_ENABLE</key><string>true</string>")
    {
        using Self = GamesWorld;
        device::GameServices::SetCurrent(games);
        sdk.Preferences().SetInt("GPGS_ENABLED", 0); // players sign in when the test says so
        PluginManager::LoginInGCSuccessfullEvent.Add(this, &Self::OnLogIn);
        PluginManager::LoginInGCFailEvent.Add(this, &Self::OnLogInFail);
        PluginManager::LoggedOutGC.Add(this, &Self::OnLogOut);
        PluginManager::CheckCloudSuccessEvent.Add(this, &Self::OnCount);
        PluginManager::SaveCloudSuccessEvent.Add(this, &Self::OnSave);
        PluginManager::SaveCloudFailEvent.Add(this, &Self::OnSaveFail);
        PluginManager::LoadCloudSuccessEvent.Add(this, &Self::OnLoad);
        PluginManager::LoadCloudFailEvent.Add(this, &Self::OnLoadFail);
        PluginManager::SelectCloudFailEvent.Add(this, &Self::OnSelectFail);
        // Comes last, so that the service, the preference and the listeners are in place for
        // whatever the start does.
        sdk.Start();
    }

    /// What the game has heard, and what the service was asked for, since the last call.
    std::string Diary()
    {
        sdk.test.Step(5);
        // The game's events come first and the service's requests after them, so the text does not
        // show the order between the two groups.
        return std::exchange(diary, {}) + std::exchange(games->diary, {});
    }

    MediationWorld sdk;
    std::shared_ptr<ScriptedGameServices> games = std::make_shared<ScriptedGameServices>();

private:
    void OnLogIn() { diary += "in "; }
    void OnLogInFail() { diary += "noin "; }
    void OnLogOut() { diary += "out "; }
    void OnCount(int count) { diary += std::to_string(count) + "saves "; }
    void OnSave() { diary += "saved "; }
    void OnSaveFail() { diary += "notsaved "; }
    // Notes the first byte as a mark of which save was loaded; empty data would throw here.
    void OnLoad(const engine::Bytes& data) { diary += std::to_string(data.at(0)) + " "; }
    void OnLoadFail() { diary += "notloaded "; }
    void OnSelectFail() { diary += "notselected "; }

    std::string diary;
};

} // namespace

TEST(GameCenter, ScreensWaitForAPlayerWhoSignsIn)
{
    GamesWorld world;
    // Asking for the profile goes with GPGS_OAUTH_ENABLE in the world's parameters.
    EXPECT_TRUE(world.games->settings.asksForProfile);
    EXPECT_FALSE(world.games->settings.hasSavedGames);

    world.games->status = Status::InternalError;
    PluginManager::ShowLeaderboards(LeaderboardTimeScope::all);
    PluginManager::ShowLeaderboard("best");
    EXPECT_EQ(world.Diary(), "noin ") << "one sign-in for both";

    world.games->status = Status::Success;
    world.games->answersFromThread = true;
    // The service answers twice and from another thread; the game must still hear of one sign-in.
    world.games->answersPerRequest = 2;
    PluginManager::GameCenterLogIn();
    // The screens asked for before the failed attempt were kept, and open now that a sign-in
    // succeeds.
    EXPECT_EQ(world.Diary(), "in boards board:board-7 ");
    // A successful sign-in is remembered; the world had set this to 0.
    EXPECT_EQ(world.sdk.Preferences().GetInt("GPGS_ENABLED"), 1);
    // A name without a configured board opens nothing, even for a signed-in player.
    PluginManager::ShowLeaderboard("unknown");
    EXPECT_EQ(world.Diary(), "");
}

TEST(GameCenter, NoticesThatThePlayerHasSignedOutInsideAScreen)
{
    GamesWorld world;
    world.games->isSignedIn = true;
    PluginManager::ShowAchievements();
    engine::World& running = world.sdk.test.world;
    for (int times = 0; times < 2; ++times)
    {
        // Pausing stands for the player being away in the service's screen, where the sign-out
        // happens.
        running.SetPaused(true);
        world.games->isSignedIn = false;
        running.SetPaused(false);
        EXPECT_EQ(world.Diary(), times == 0 ? "achievements " : "") << "the service needs a moment";
        // The sign-out is noticed after more time has passed. The second round finds it already
        // reported and stays silent.
        world.sdk.test.Step(2, 1);
        EXPECT_EQ(world.Diary(), times == 0 ? "out " : "");
    }
    PluginManager::GameCenterLogOut();
    EXPECT_EQ(world.Diary(), "") << "nobody to sign out";
}

// At 100 percent an achievement is unlocked outright; below that, the percentage becomes whole
// steps with the fraction cut off, so 99.5 gives 99 and 0.5 gives 0. The unknown name leaves no
// entry.
TEST(GameCenter, AnAchievementIsUnlockedOrGoesUpByWholeSteps)
{
    GamesWorld world;
    for (const float percent : {100.0f, 99.5f, 0.5f})
    {
        PluginManager::ReportAchievement("won", percent);
    }
    PluginManager::ReportAchievementStep("won", 3);
    PluginManager::ReportAchievement("unknown", 100);
    PluginManager::ReportScore(12, "best");
    EXPECT_EQ(world.Diary(), "feat-3 feat-3+99 feat-3+0 feat-3+3 board-7=12 ");
}

// The requests overlap on purpose: if they shared one place for pending data, the second save
// could overwrite the first one's content or picture.
TEST(GameCenter, EachSavedGameGetsItsOwnContent)
{
    GamesWorld world;
    PluginManager::SaveGame("one", {1}, {9});
    PluginManager::SaveGame("two", {2});
    PluginManager::CheckCloudSaves();
    // The count was asked for last but is answered before either save is done, hence 0.
    EXPECT_EQ(world.Diary(), "0saves saved saved ");
    EXPECT_EQ((*world.games->cloud)["one"].content.picture, engine::Bytes{9});
    EXPECT_TRUE((*world.games->cloud)["two"].content.picture.empty());
    PluginManager::LoadGameData("one");
    PluginManager::LoadGameData("two");
    EXPECT_EQ(world.Diary(), "1 2 ");
    PluginManager::DeleteGame("one");
    PluginManager::CheckCloudSaves();
    // Lets the deletion finish before the cloud is inspected.
    world.Diary();
    EXPECT_FALSE(world.games->cloud->contains("one"));

    world.games->status = Status::TimeoutError;
    PluginManager::SaveGame("one", {1});
    PluginManager::LoadGameData("one");
    PluginManager::ShowSelectUI();
    // Each kind of request reports a timeout through its own event.
    EXPECT_EQ(world.Diary(), "notsaved notloaded notselected ");
}
