/*
 * Exercises the services around the adverts: games service, mail, deep links, push notifications
 * and the dialogs drawn in the editor. Calls go in through the static PluginManager, and answers
 * come back through its static events, which ServiceReports writes into a diary. ScriptedGames
 * takes the place of the games provider and raises its own events inside the call, so those tests
 * need no frames in between. The type and the editor flag have to be set before the SDK starts.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Screen.h"
#include "sdk/core/PluginCallbacks.h"
#include "sdk/core/providers/ServiceProviders.h"
#include "tests/sdk/AdvertWorld.h"
#include "tests/support/BuiltContent.h"

#include <gtest/gtest.h>

namespace
{

/// A games service that notes what it is asked for.
class ScriptedGames final : public IProvider, public IGameCenterProvider
{
public:
    // Registers the class under the name AndroidGameCenterProvider, so that asking the registry
    // for that name leads to this class.
    static void Describe(engine::TypeBuilder<ScriptedGames>& type)
    {
        type.Base<IProvider>().Name("AndroidGameCenterProvider");
    }

    using Text = const std::string&;
    using Bytes = engine::Bytes;

    // Static, so a test can read it without holding the provider, which the SDK creates itself.
    // The text stays until somebody takes it out.
    static inline std::string diary;

    void LogIn() override { LoginInGCSuccessfullEvent(); }
    void LogOut() override { SignOutEvent(); }
    bool IsSignedIn() override { return true; }
    std::string GetGameCenterPlayerName() override { return "Ann"; }
    std::string GetGameCenterID() override { return "g42"; }
    void ShowLeaderboard(Text id, LeaderboardTimeScope) override { diary += "board " + id + " "; }
    void ShowLeaderboards(LeaderboardTimeScope) override { diary += "boards "; }
    void ReportScore(int score, Text id) override { diary += id + std::to_string(score) + " "; }
    void GetWorldRank(Text) override {}
    void GetLeaderboardBestScore(Text, LeaderboardTimeScope) override {}
    void ShowAchievements() override { diary += "achievements "; }
    bool IsAchievementReached(Text) override { return false; }
    // The two overloads differ only in the type of the number, so each writes its own word to show
    // which one a call has reached.
    void ReportAchievement(Text, float) override { diary += "percent "; }
    void ReportAchievement(Text, int) override { diary += "steps "; }
    void ResetAchievements() override {}
    void CheckCloudSaves() override {}
    void ShowSelectUI() override {}
    void SaveGame(Text, const Bytes&) override { SaveCloudSuccessEvent(); }
    void SaveGame(Text, const Bytes&, const Bytes&) override {}
    // Two bytes, so that the listener's "2 bytes" proves the data came through and not just the
    // event.
    void LoadGameData(Text) override { LoadCloudSuccessEvent({1, 2}); }
    void DeleteSaveGame(Text) override { DeleteCloudSuccessEvent(); }
};

// Collects the answers in the order they arrive. The events are static, so it has to exist before
// the call whose answer a test expects.
class ServiceReports final : public engine::Referable
{
public:
    ServiceReports()
    {
        PluginManager::SaveCloudSuccessEvent.Add(this, &ServiceReports::OnSave);
        PluginManager::DeleteCloudSuccessEvent.Add(this, &ServiceReports::OnDelete);
        PluginManager::LoadCloudSuccessEvent.Add(this, &ServiceReports::OnLoad);
        PluginManager::GetWorldRankSucesfullEvent.Add(this, &ServiceReports::OnRank);
        PluginManager::PopupButtonClickEvent.Add(this, &ServiceReports::OnButton);
        PluginManager::PromptWithTwoFieldFinishedEvent.Add(this, &ServiceReports::OnTexts);
    }

    std::string diary;

private:
    void OnSave() { diary += "saved "; }
    void OnDelete() { diary += "deleted "; }
    void OnLoad(const engine::Bytes& data) { diary += std::to_string(data.size()) + " bytes "; }
    void OnRank(const std::string& rank) { diary += "rank " + rank; }
    void OnButton(const std::string& label) { diary += label; }
    void OnTexts(const std::string& one, const std::string& two) { diary += one + "&" + two; }
};

} // namespace

TEST(GameServices, AreReachedThroughTheirProvider)
{
    // Must come before the start, because the provider is already in use while the SDK starts: the
    // player is signed in then.
    engine::TypeRegistry::Instance().Add<ScriptedGames>("Test");
    AdvertWorld world(AdvertWorld::Network("A"));
    ServiceReports reports;
    engine::LogCapture log;
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE>");
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "==== PM Game Center Player ID: g42"))
        << "players are signed in as the game starts";

    PluginManager::ReportScore(7, "best");
    // Both calls pass the same 50, but the first must end in the overload for a percentage and the
    // second in the one for steps.
    PluginManager::ReportAchievement("won", 50);
    PluginManager::ReportAchievementStep("won", 50);
    PluginManager::ShowLeaderboard("best");
    EXPECT_EQ(std::exchange(ScriptedGames::diary, {}), "best7 percent steps board best ");

    // With adverts blocked the achievements open. Once an advert is on the screen the second
    // request is dropped, so the word appears once.
    PluginManager::BlockAllAds();
    PluginManager::ShowAchievements();
    PluginManager::UnlockAllAds();
    PluginManager::ShowAdIfPossible();
    PluginManager::ShowAchievements();
    EXPECT_EQ(ScriptedGames::diary, "achievements ") << "not over an advert";

    PluginManager::SaveGame("slot", {});
    PluginManager::LoadGameData("slot");
    PluginManager::DeleteGame("slot");
    // Each answer travels from the provider's event to the event of PluginManager and then to the
    // diary, in the order of the three calls.
    EXPECT_EQ(reports.diary, "saved 2 bytes deleted ");
}

TEST(GameServices, DoNothingWithoutAProvider)
{
    SdkWorld sdk;
    EXPECT_FALSE(PluginManager::GameCenterIsSignedIn());
    EXPECT_EQ(PluginManager::GetGameCenterID(), "");
    // These calls have no result to compare. The test holds if they return quietly with no
    // provider behind them.
    PluginManager::ShowLeaderboards(LeaderboardTimeScope::all);
    PluginManager::SaveGame("slot", {});
    PluginManager::LogGAEvent({"a", "b"});
    PluginManager::FacebookLogin();
    PluginManager::OpenSharePanel({"a"});
}

TEST(Messages, AMailCarriesItsTextsInItsAddress)
{
    SdkWorld sdk;
    PluginManager::ShowMailComposer("a@b.test", "Hello you", "a+b");
    // The cast is unchecked and relies on the test world having a RecordingAddressOpener as its
    // opener of addresses.
    const auto opener =
        std::static_pointer_cast<RecordingAddressOpener>(sdk.test.world.Outside().addresses);
    ASSERT_EQ(opener->opened.size(), 1u);
    // The space becomes "%20" and the plus "%2B", since a bare plus may be read as a space. The
    // receiver's address stays as it is.
    EXPECT_EQ(opener->opened[0], "mailto:a@b.test?subject=Hello%20you&body=a%2Bb");
}

TEST(Messages, ADeepLinkWaitsUntilSomebodyAsks)
{
    SdkWorld sdk;
    // The callbacks object exists only after the start, and the result of Find is used without a
    // check.
    PluginManager::StartPluginManager();
    auto& callbacks = *engine::Find<PluginCallbacks>();
    callbacks.OnFacebookDeepLinking("first");
    callbacks.OnFacebookDeepLinking("second");
    // A later link replaces an earlier one, and reading it empties the store, so a link is acted
    // on once.
    EXPECT_EQ(PluginManager::FacebookDeepLinkingMessage(), "second");
    EXPECT_EQ(PluginManager::FacebookDeepLinkingMessage(), "");
}

TEST(Messages, PushNotificationsAreKeptWithTheirKind)
{
    SdkWorld sdk;
    PluginManager::StartPluginManager();
    std::string kinds;
    // With one underscore the part behind it is the kind. The flag is set for the prefix in
    // capitals but not for "qlnzt". Without an underscore, or with two of them, the kind falls
    // back to NORMAL.
    for (const char* type : {"QLNZT_BACKGROUND", "qlnzt_other", "plain", "a_b_c"})
    {
        engine::Find<PluginCallbacks>()->OnReceivePushWithParams("text", "data", type);
        const PMPush& push = PluginManager::PMPushes()->back();
        kinds += push.when + (push.isQLNZT ? "! " : " ");
    }
    EXPECT_EQ(kinds, "BACKGROUND! other NORMAL NORMAL ");
}

TEST(Editor, RunsTheSdkWithoutThePhone)
{
    SdkWorld sdk;
    // Has to be set before the start, which chooses between the manager for the editor and the one
    // for the phone.
    engine::Application::Current().isEditor = true;
    ServiceReports reports;
    engine::LogCapture log;
    PluginManager::StartPluginManager();
    EXPECT_NE(engine::FindObject("PluginManagerStuff/PluginManager/EditorPluginManager"), nullptr);
    EXPECT_TRUE(log.Has(
        engine::LogKind::Warning,
        "WARNING!!! editorConfig not found! Place it under: PluginManager/Editor/editorConfig"));
    // The editor answers at once with a fixed rank, so the report is there without a frame
    // passing.
    PluginManager::GetWorldRank("best");
    EXPECT_EQ(reports.diary, "rank 100");
    EXPECT_FALSE(PluginManager::CopyToClipboard("text"));
    sdk.test.Step(3);
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
}

TEST(Editor, DrawsTheDialogsOfThePhoneItself)
{
    SdkWorld sdk;
    // Types, content folder and screen size are in place before the GUI system is added, and the
    // size must match the 500 used in the press below.
    engine::RegisterEngineTypes();
    engine::Resources::SetFolders({BuiltContentFolder()});
    engine::Screen::Report({1000, 500, 60});
    auto& gui = sdk.test.world.AddSystem(std::make_unique<engine::GuiSystem>());
    engine::Application::Current().isEditor = true;
    ServiceReports reports;
    // Controls are measured from the top of the screen and touches from the bottom, so the height
    // is turned round: a control at y 100 with height 40 is touched at 500 - 100 - 20 = 380. The
    // assertion leaves only this lambda; the test fails but goes on.
    const auto press = [&](std::string_view label) {
        const std::optional<engine::Rect> place = gui.FindControl(label);
        ASSERT_TRUE(place.has_value()) << label;
        const engine::Vector2 centre{place->x + place->width / 2,
                                     500 - place->y - place->height / 2};
        sdk.test.input->TouchDown(centre);
        // Press and release need a frame each, or the GUI would not see the finger go down before
        // it comes up.
        sdk.test.Step();
        sdk.test.input->TouchUp(centre);
        sdk.test.Step();
    };

    PluginManager::ShowPrompt("Who?", "Your name", "Ann", "Smith");
    // Opened while the prompt is still waiting. The popup is answered first, and the prompt must
    // still be there afterwards.
    PluginManager::ShowPopup("Quit?", "Really?", {"Yes", "No", "Later"});
    sdk.test.Step();
    press("Later");
    EXPECT_EQ(std::exchange(reports.diary, {}), "Later");
    sdk.test.Step();
    press("OK");
    // Nothing was typed, so the prompt returns the two texts it was opened with.
    EXPECT_EQ(reports.diary, "Ann&Smith");
    sdk.test.Step();
    EXPECT_FALSE(gui.FindControl("OK").has_value());
}
