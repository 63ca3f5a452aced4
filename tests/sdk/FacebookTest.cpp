/*
 * Plays the game's side of the Facebook integration against a scripted network. Calls go in
 * through PluginManager or the provider, the test answers for the network with Tell, and the
 * resulting events land in the world's diary. The network keeps a second diary of what it was
 * asked to do, so a test can tell an action that failed early from one that opened a dialog. Both
 * diaries are emptied by reading them, which makes the order of the checks matter.
 */
#include "engine/core/Digest.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "sdk/mediation/facebook/FacebookProvider.h"
#include "tests/sdk/ConsentWorld.h"
#include "tests/sdk/MediationWorld.h"
#include "tests/support/ScriptedSocialNetwork.h"

#include <gtest/gtest.h>

namespace
{

constexpr const char* sent = R"({"request": "1"})";
// The share and invitation tests expect this reply to fail the action although the value is false,
// so the presence of the key is what counts.
constexpr const char* cancelled = R"({"cancelled": false})";

/// The SDK with a scripted social network, and a diary of what the game hears of it.
class FacebookWorld : public engine::Referable
{
public:
    explicit FacebookWorld(const std::string& localParameters = "") : sdk(localParameters)
    {
        using Self = FacebookWorld;
        // The network has to be in place before sdk.Start, which is why it is set here and not in
        // Start.
        device::SocialNetwork::SetCurrent(network);
        PluginManager::FacebookLoginCompletedWithResultEvent.Add(this, &Self::OnLogin);
        PluginManager::FacebookLoginFailEvent.Add(this, &Self::OnLoginFail);
        PluginManager::FacebookShareCompletedEvent.Add(this, &Self::OnShare);
        PluginManager::FacebookShareFailEvent.Add(this, &Self::OnShareFail);
        PluginManager::FacebookInviteCompletedEvent.Add(this, &Self::OnInvite);
        PluginManager::FacebookInviteFailEvent.Add(this, &Self::OnInviteFail);
        PluginManager::FacebookAppRequestCompletedEvent.Add(this, &Self::OnRequest);
        PluginManager::FacebookAppRequestFailEvent.Add(this, &Self::OnRequestFail);
    }

    void Start(const std::string& configuration = "")
    {
        sdk.Start(configuration);
        // Reading throws away what the network noted during the start, so that tests compare just
        // their own actions.
        network->Diary();
    }

    /// What the game hears once the network has answered.
    std::string After(const device::SocialNetwork::Reply& reply)
    {
        network->Tell(reply);
        return Heard();
    }
    std::string Heard()
    {
        // Events reach the game a little later than the reply, so time has to pass before the
        // diary is read.
        sdk.test.Step(2);
        return std::exchange(diary, {});
    }

    MediationWorld sdk;
    std::shared_ptr<ScriptedSocialNetwork> network = std::make_shared<ScriptedSocialNetwork>();

private:
    void OnLogin(const engine::Value&) { diary += "login "; }
    void OnLoginFail() { diary += "nologin "; }
    void OnShare() { diary += "share "; }
    void OnShareFail() { diary += "noshare "; }
    void OnInvite() { diary += "invite "; }
    void OnInviteFail() { diary += "noinvite "; }
    void OnRequest() { diary += "request "; }
    void OnRequestFail() { diary += "norequest "; }

    std::string diary;
};

} // namespace

// Data use starts out limited and follows the player's consent for analytics in both directions,
// while events are still sent.
TEST(Facebook, ConsentDecidesWhatItMayDoWithItsReports)
{
    FacebookWorld world;
    StartFrameworkWithConsent();
    // Starts the SDK directly, because world.Start would discard the network's first entry, which
    // is checked next.
    world.sdk.Start();
    EXPECT_TRUE(world.network->Diary().starts_with("start-app-1-limited "));
    SayConsent(Stavix::Privacy::ConsentType::Analytics, true);
    EXPECT_FALSE(world.network->isDataUseLimited);
    SayConsent(Stavix::Privacy::ConsentType::Analytics, false);
    EXPECT_TRUE(world.network->isDataUseLimited);
    PluginManager::LogEvent("level", {{"name", "5"}});
    FacebookProvider::LogCompletedTutorialEvent("t", true);
    // The text \"5\" stays quoted in the event's parameters, while the boolean true is sent as the
    // number 1.
    EXPECT_EQ(
        world.network->Diary(),
        R"(level{"name":"5"} fb_mobile_tutorial_completion{"fb_content_id":"t","fb_success":1} )");
}

TEST(Facebook, ALoginIsRememberedUntilThePlayerLeaves)
{
    FacebookWorld world;
    world.Start();
    PluginManager::FacebookLogin();
    // An absent reply counts as a failed login, and it also ends the action, so the next login may
    // open its own dialog.
    EXPECT_EQ(world.After(std::nullopt), "nologin ");
    PluginManager::FacebookLogin();
    // Set after the call: with the player already signed in, FacebookLogin would succeed without
    // asking the network.
    world.network->isLoggedIn = true;
    EXPECT_EQ(world.After("{}"), "login ");
    EXPECT_EQ(PluginManager::FacebookUserId(), "user-1");
    EXPECT_EQ(world.network->Diary(), "login login ");

    PluginManager::FacebookLogin();
    EXPECT_EQ(world.Heard(), "login ");
    EXPECT_EQ(world.network->Diary(), "") << "without a dialog";
    // Signing out forgets the player, so the next login has to open a dialog again.
    PluginManager::FacebookLogout();
    PluginManager::FacebookLogin();
    EXPECT_EQ(world.network->Diary(), "login ");
}

// Follows one share through its whole chain: wait for the network's start, sign the player in,
// then open the share dialog. The game hears nothing of the steps in between, just the final
// result.
TEST(Facebook, AShareStartsTheNetworkAndSignsThePlayerInFirst)
{
    FacebookWorld world;
    // Keeps the share waiting until FinishStart, so that a second action can be tried meanwhile.
    world.network->startsByItself = false;
    world.Start();
    PluginManager::FacebookShare("Title", "https://game.test", "", "Text");
    PluginManager::FacebookLogin();
    // The waiting share occupies the provider, so the login is refused at once and the network is
    // not asked.
    EXPECT_EQ(world.Heard(), "nologin ") << "one at a time";
    EXPECT_EQ(world.network->Diary(), "");
    world.network->FinishStart();
    // Gives the news of the start time to arrive; the login dialog opens as a result and is
    // answered below.
    world.Heard();
    world.network->isLoggedIn = true;
    // This reply ends the login, not the share, so the game hears nothing yet.
    EXPECT_EQ(world.After("{}"), "");
    EXPECT_EQ(world.network->Diary(), "login share ");
    EXPECT_EQ(world.network->post.userId, "user-1");
    EXPECT_EQ(world.After("{}"), "share ");

    // All that can go wrong ends the action too.
    for (const char* reply : {cancelled, "[1]", "{cut", R"({"error": 1})"})
    {
        PluginManager::FacebookShare("Title", "https://game.test", "", "Text");
        EXPECT_EQ(world.After(reply), "noshare ") << reply;
    }
    PluginManager::FacebookShare("Title", "no address", "", "Text");
    // An unusable address fails without a reply from the network, hence Heard instead of After.
    EXPECT_EQ(world.Heard(), "noshare ");

    // More rights than before, for a player who stays signed in.
    PluginManager::FacebookLogin({"friends"});
    // Asking for a further right does not take the short way of a signed-in player: the network is
    // asked, and its error fails the login.
    EXPECT_EQ(world.After(R"({"error": 1})"), "nologin ");
}

TEST(Facebook, AnActionOpensOneDialogWhileTheNewsOfTheStartIsOnItsWay)
{
    FacebookWorld world;
    world.network->startsByItself = false;
    world.Start();
    world.network->isLoggedIn = true;
    // The network is ready now, but the provider has not been told yet, because no time passes
    // before the share. If the share opened its dialog at once and again on the news, the diary
    // would read \"share share \".
    world.network->FinishStart();
    PluginManager::FacebookShare("Title", "https://game.test", "", "Text");
    world.Heard();
    EXPECT_EQ(world.network->Diary(), "share ");
}

// A network that cannot start must answer with a failure event; otherwise the game would wait for
// a result that never comes.
TEST(Facebook, WithoutANetworkEveryActionFails)
{
    FacebookWorld world;
    world.network->canStart = false;
    world.Start();
    PluginManager::FacebookLogin();
    EXPECT_EQ(world.Heard(), "nologin ");
    PluginManager::FacebookShare("Title", "https://game.test", "", "Text");
    EXPECT_EQ(world.Heard(), "noshare ");
}

TEST(Facebook, StaysOffWithoutAnApplicationId)
{
    FacebookWorld world;
    auto& provider = world.sdk.test.Add<FacebookProvider>();
    // The empty list carries no application identifier. The second provider is added just to lend
    // its transform as the parent.
    provider.Initialize(world.sdk.test.Add<FacebookProvider>().Transform(), {});
    provider.FacebookLogin();
    EXPECT_EQ(world.network->Diary(), "");
}

// A list of 120 friends is sent as 50, 50 and 20. A group goes out once the one before it was
// confirmed, and the game hears of success after the last.
TEST(Facebook, InvitationsGoOutInGroupsOfFifty)
{
    FacebookWorld world;
    world.Start();
    world.network->isLoggedIn = true;
    PluginManager::FacebookInvite(std::string(60, 't'), "Come to ", "https://game.test",
                                  std::vector<std::string>(120, "friend"));
    // The title of 60 letters is cut to 50, and the address is appended to the message.
    EXPECT_EQ(world.network->appeal.title.size(), 50u);
    EXPECT_EQ(world.network->appeal.message, "Come to https://game.test");
    EXPECT_EQ(world.After(sent), "");
    EXPECT_EQ(world.After(sent), "");
    EXPECT_EQ(world.After(sent), "invite ");
    EXPECT_EQ(world.network->Diary(), "send-50 send-50 send-20 ");

    PluginManager::FacebookInvite("Title", "Come", "", std::vector<std::string>(120, "friend"));
    EXPECT_EQ(world.After(sent), "");
    EXPECT_EQ(world.After(cancelled), "noinvite ");
    // Friends leave the list when their group is sent, not when it is confirmed: the cancelled
    // second group is gone too, so 120 - 50 - 50 = 20 remain.
    EXPECT_EQ(engine::Find<FacebookProvider>()->UsersToInvite().size(), 20u);
}

TEST(Facebook, RequestsGiveTheirAnswersToWhoeverAsked)
{
    FacebookWorld world;
    world.Start();
    world.network->isLoggedIn = true;
    std::string answers;
    // Writes the error followed by \"+\" for content or \"-\" for none, so a success reads \"+ \"
    // and an absent reply \"FB_RESULT_IS_EMPTY- \".
    const FacebookAnswer note = [&](const std::string& error, const engine::Value& content) {
        answers += error + (content.IsNull() ? "-" : "+") + " ";
    };
    PluginManager::FacebookAppRequest("Help", {}, "", "Title", {}, 0, note);
    EXPECT_EQ(world.After(sent), "request ");
    PluginManager::FacebookAppRequest("Help", {}, "", "Title", {}, 0, note);
    EXPECT_EQ(world.After(std::nullopt), "norequest ");
    EXPECT_EQ(std::exchange(answers, {}), "+ FB_RESULT_IS_EMPTY- ");
    // An exception from the game's callback must not keep the completion event from being raised.
    PluginManager::FacebookAppRequest(
        "Help", {}, "", "Title", {}, 0,
        [](const std::string&, const engine::Value&) { throw std::runtime_error("careless"); });
    EXPECT_EQ(world.After(sent), "request ") << "whatever the asker makes of the answer";

    // Drops the entries of the app requests, so that the graph requests are compared alone.
    world.network->Diary();
    PluginManager::FacebookGraphRequest("a", HTTPMethod::POST, {{"score", 5}}, note);
    PluginManager::FacebookGraphRequest("b", note);
    // Graph requests queue up: \"b\" is held until \"a\" has its answer. The number 5 travels as
    // form text.
    EXPECT_EQ(world.network->Diary(), "post-a ");
    EXPECT_EQ(world.network->form, (engine::HttpFields{{"score", "5"}}));
    world.After("{}");
    EXPECT_EQ(world.network->Diary(), "get-b ") << "after the first one's answer";
    world.After(R"({"error":1})");
    // A reply with an error is passed on whole as the error text, with null content.
    EXPECT_EQ(answers, R"(+ {"error":1}- )");
}

TEST(Facebook, TellsWhoThePlayerIs)
{
    struct Listener : engine::Referable
    {
        void OnName(const std::string& name) { heard += name + " "; }
        void OnInfo(const PMFacebookInfo& info) { heard += info.id + info.name + " "; }
        std::string heard;
    } listener;
    FacebookWorld world;
    PluginManager::FacebookUserNameDownloaded.Add(&listener, &Listener::OnName);
    PluginManager::FacebookLoginCompletedEvent.Add(&listener, &Listener::OnInfo);
    world.Start();
    world.network->isLoggedIn = true;
    PluginManager::GetFacebookUserName();
    // The failed query raises no event, so the listener's text begins with the second one.
    world.After(R"({"error":1})");
    PluginManager::GetFacebookUserName();
    world.After(R"({"name":"Ann"})");
    engine::Find<FacebookProvider>()->GetFBLoginInfo();
    world.After(R"({"name":"Ann","id":"7"})");
    EXPECT_EQ(listener.heard, "Ann 7Ann ");
}

// Sharing a texture takes two steps: the picture is uploaded to the configured server, and the
// address that comes back is used in the post.
TEST(Facebook, APictureIsUploadedWithASignatureBeforeItIsShared)
{
    constexpr const char* server = "https://pictures.test/screenshot/screenshot.php";
    FacebookWorld world("<key>PM_SHARE_IMG_URL</key><string>" + std::string(server) +
                        "</string><key>PM_SHARE_IMG_SALT</key><string>salt</string>");
    // The blank and the line break around the address must be gone by the time it reaches the
    // post.
    world.sdk.http->Answer(server, {.body = " https://pictures.test/1.jpg\n"});
    world.sdk.http->Answer(server, {.body = "NOPE"});
    world.Start();
    world.network->isLoggedIn = true;
    auto& provider = *engine::Find<FacebookProvider>();
    provider.FacebookShareWithTexture("Title", "https://game.test", engine::Texture(4, 4), "Text");
    world.Heard();
    const auto& parts = world.sdk.http->requests.back().parts;
    // Asserted before indexing. The list is a reference into the latest request, so it is read
    // before the second share uploads again.
    ASSERT_EQ(parts.size(), 3u);
    // The signature is the MD5 of the salt followed by the first part's content, in that order.
    EXPECT_EQ(parts[1].content, engine::Md5Hex("salt" + parts[0].content));
    EXPECT_EQ(world.network->post.picture, "https://pictures.test/1.jpg");
    EXPECT_EQ(world.After("{}"), "share ");

    provider.FacebookShareWithTexture("Title", "https://game.test", engine::Texture(4, 4), "Text");
    // \"NOPE\" is not an address, so the share fails after the upload, without any reply from the
    // social network.
    EXPECT_EQ(world.Heard(), "noshare ");
}

TEST(Facebook, PagesToLikeOpenInTheBrowser)
{
    FacebookWorld world("<key>PM_FB_SITE_zentiq</key><string>https://own.test</string>");
    world.Start("<PM_FB_LIKE_SAFARI>false</PM_FB_LIKE_SAFARI>");
    PluginManager::FacebookLike();
    PluginManager::FacebookLike("https://page.test");
    PluginManager::FacebookLike(PMFBSite::zentiq);
    const auto opener =
        std::static_pointer_cast<RecordingAddressOpener>(world.sdk.test.world.Outside().addresses);
    // Three calls but two addresses: the call without a page opens nothing here. The named site is
    // looked up in the local parameters, and \"?ref=0\" is added to both.
    EXPECT_EQ(opener->opened,
              (std::vector<std::string>{"https://page.test?ref=0", "https://own.test?ref=0"}));
}
