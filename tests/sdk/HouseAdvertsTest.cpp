/*
 * Exercises the providers that need no advertising network: house adverts, link popups, more
 * games, sharing, web tags and the popup with an icon. Most tests build a HouseWorld, which starts
 * the SDK, adds one provider and records its events in a ProviderDiary. Java classes, web views,
 * HTTP answers and the browser are scripted or recorded, so a test can check what left the SDK as
 * well as what the provider reported.
 */
#include "device/Java.h"
#include "device/WebTags.h"
#include "engine/RegisterTypes.h"
#include "engine/files/Files.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"
#include "sdk/mediation/house/AndroidLinkPopupProvider.h"
#include "sdk/mediation/house/AndroidRerududozProvider.h"
#include "sdk/mediation/house/PellorAdsProvider.h"
#include "sdk/mediation/popup/EditorPopupWithIcon.h"
#include "sdk/mediation/sharing/AndroidSharingProvider.h"
#include "sdk/mediation/webtags/IOSPMWKTagsProvider.h"
#include "sdk/mediation/webtags/PMWKTagsBinding.h"
#include "tests/sdk/MediationWorld.h"
#include "tests/sdk/ProviderDiary.h"
#include "tests/support/BuiltContent.h"

#include <gtest/gtest.h>

namespace
{

/// The running SDK with one more provider.
template <class Provider>
class HouseWorld
{
public:
    explicit HouseWorld(const std::string& configuration = "", const std::string& parameters = "")
        : sdk(parameters),
          provider(Start(configuration)),
          diary(provider)
    {
        // Runs after the diary is attached, so events raised during initialization are recorded
        // too. The parent is a separate object that just lends its transform.
        provider.Initialize(sdk.test.Add<Provider>("Parent").Transform(), {"id-1"});
    }

    const std::vector<std::string>& Opened()
    {
        return std::static_pointer_cast<RecordingAddressOpener>(sdk.test.world.Outside().addresses)
            ->opened;
    }

    // The order of these members matters: the provider's initializer calls Start, which uses sdk,
    // and the diary needs the provider.
    MediationWorld sdk;
    Provider& provider;
    ProviderDiary diary;

private:
    Provider& Start(const std::string& configuration)
    {
        // The configuration must be loaded before the provider exists, as Initialize may read it.
        sdk.Start(configuration);
        return sdk.test.Add<Provider>();
    }
};

} // namespace

TEST(HouseAdverts, TakeEveryRequestAndBringTheirTemplate)
{
    MediationWorld sdk;
    engine::RegisterEngineTypes();
    // Has to come before the start, so that the provider can load its template, the one child
    // checked below, from the repository's content.
    engine::Resources::SetFolders({RepositoryFolder() + "/content"});
    sdk.Start();
    auto& provider = *engine::Find<PellorAdsProvider>();
    EXPECT_EQ(provider.Transform().ChildCount(), 1);
    ProviderDiary diary(provider);
    EXPECT_TRUE(provider.ShowAd("v"));
    EXPECT_TRUE(provider.ShowBanner(BannerPosition::up_left));
    EXPECT_TRUE(provider.HideBanner());
    EXPECT_EQ(diary.Read(), "hide ");
}

TEST(LinkPopup, OffersToOpenTheConfiguredLink)
{
    HouseWorld<AndroidLinkPopupProvider> world("<LINK_POPUP_TITLE>New</LINK_POPUP_TITLE>"
                                               "<LINK_POPUP_TEXT>Look</LINK_POPUP_TEXT>"
                                               "<LINK_POPUP_URL>https://new.test</LINK_POPUP_URL>");
    // Button clicks arrive through one event shared by all popups, so the provider must ignore
    // them while its own is not open.
    PluginManager::PopupButtonClickEvent("Get it now!");
    EXPECT_EQ(world.diary.Read(), "") << "a button of somebody else's popup";
    for (const char* button : {"Get it now!", "No, thanks", "" /* cancelled */})
    {
        EXPECT_TRUE(world.provider.ShowAd("v"));
        // A label that is not on this popup must not end the advert, even while it is open.
        PluginManager::PopupButtonClickEvent("Other");
        PluginManager::PopupButtonClickEvent(button);
        EXPECT_EQ(world.diary.Read(), "end ");
    }
    // Three adverts ended, but just the accepting button opened the link.
    EXPECT_EQ(world.Opened(), std::vector<std::string>{"https://new.test"});
}

TEST(LinkPopup, DoesNotShowWithoutItsTexts)
{
    HouseWorld<AndroidLinkPopupProvider> world("<LINK_POPUP_TITLE>New</LINK_POPUP_TITLE>"
                                               "<LINK_POPUP_TEXT>Look</LINK_POPUP_TEXT>");
    // Title and text are there but the address is missing, so the request is refused and another
    // provider can be tried.
    EXPECT_FALSE(world.provider.ShowAd("v"));
}

TEST(Rerududoz, MoreGamesOpenInTheBrowser)
{
    HouseWorld<AndroidRerududozProvider> world(
        "", "<key>PM_RERUDUDOZ_URL</key><string>https://more.test/</string>"
            "<key>app_name</key><string>My game</string>");
    EXPECT_TRUE(world.provider.ShowMoreGames("v"));
    // The address is made of the configured base, the provider's identifier and the game's name,
    // with its space encoded as %20.
    EXPECT_EQ(world.Opened(), std::vector<std::string>{"https://more.test/id-1?source=My%20game"});
    EXPECT_EQ(world.diary.Read(), "away ");
    world.sdk.test.Step(3, 0.1);
    // The end is not reported together with leaving the game but a little later, once time has
    // passed.
    EXPECT_EQ(world.diary.Read(), "end ");
}

TEST(Sharing, HandsOneTextToThePhonesPanelAndCountsItOnce)
{
    HouseWorld<AndroidSharingProvider> world;
    std::string extras;
    device::JavaClass("android.content.Intent").Answer("putExtra", [&](const auto& call) {
        extras += call.template Argument<std::string>(1) + "|";
        return engine::Value();
    });
    std::string picture;
    device::JavaClass("com.qorm.pellorandroidnative.Utils")
        .Answer("shareTextAndPicture", [&](const auto& call) {
            picture = call.template Argument<std::string>(3);
            return engine::Value();
        });
    // Drops what was reported during the start, so that the count below covers sharing alone.
    world.sdk.attribution->Diary();
    device::JavaClass("com.zentiq.MainActivity").Answer("startActivity", [](const auto&) {
        throw device::JavaError("no application takes it");
        // Not reached, but it gives the lambda the return type that an answer needs; with the
        // throw alone it would return void.
        return engine::Value();
    });
    world.provider.OpenSharePanel({"a", "b", "c"}, "Mail", {});
    // The pieces are joined into one text, \"abc\", and sent after the title. The exception from
    // startActivity does not get out of the provider.
    EXPECT_EQ(extras, "Mail|abc|");
    const auto texture =
        engine::Resources::Provide("picture", std::make_unique<engine::Texture>(2, 2));
    world.provider.OpenSharePanel("text", texture, "Mail");
    EXPECT_TRUE(picture.starts_with("iVBOR")) << "a PNG";
    EXPECT_EQ(world.diary.Read(), "away away ");
    const std::string reported = world.sdk.attribution->Diary();
    // Equal first and last positions mean that the event occurs at most once. Both would also be
    // equal if it were missing, which the next check rules out.
    EXPECT_EQ(reported.find("af_share"), reported.rfind("af_share"));
    EXPECT_NE(reported.find("af_share"), std::string::npos);
}

TEST(WebTags, APlayableAdvertIsOverOnceItHasShown)
{
    struct ScriptedWebTags : device::WebTags
    {
        void Load(const std::string& url, const std::string& type) override
        {
            diary += type + ":" + url + " ";
        }
        void Show(const std::string& type) override { diary += "show-" + type + " "; }
        std::string diary;
    };
    const auto view = std::make_shared<ScriptedWebTags>();
    // The view and the two playable adverts are set before the world is built, so they are there
    // when the provider is initialized.
    device::WebTags::SetCurrent(view);
    PMCrossPromoPlayableDataCollection::playableAds_inter->push_back({100, "https://play.test/1"});
    PMCrossPromoPlayableDataCollection::playableAds_video->push_back({100, "https://play.test/2"});
    HouseWorld<IOSPMWKTagsProvider> world;
    // Sends a message the way the native side does, addressed by object name, and steps once so
    // that it is delivered before the diary is read.
    const auto tell = [&](const char* method, const char* text) {
        device::SendJavaMessage("PMWKTagsManager", method, text);
        world.sdk.test.Step();
        return world.diary.Read();
    };

    world.provider.CacheInterstitial("v");
    world.provider.CacheVideo("v");
    EXPECT_TRUE(world.provider.ShowAd("v"));
    EXPECT_EQ(view->diary,
              "interstitial:https://play.test/1 video:https://play.test/2 show-interstitial ");
    // A loaded interstitial is not announced to the game's side, while a loaded video is.
    EXPECT_EQ(tell("TagLoadDidSucceed", "interstitial"), "");
    EXPECT_EQ(tell("TagLoadDidSucceed", "video"), "cached-MZ ");
    EXPECT_EQ(tell("LoadTagDidFail", "default_wk_video_tag"), "uncached-MZ ");
    // The failure named the default tag, not the playable advert loaded before, so a video can
    // still be shown.
    EXPECT_TRUE(world.provider.IsVideoAvailable());
    // There is no closing message for a playable advert: its display ends an interstitial and
    // earns the reward for a video.
    EXPECT_EQ(tell("TagDisplayDidSucceed", "interstitial"), "display-MZ end ");
    // A shown interstitial is used up and has to be loaded again.
    EXPECT_FALSE(world.provider.IsInterstitialCached());
    EXPECT_EQ(tell("TagDisplayDidSucceed", "video"), "display-MZ reward1 ");

    PMWKTagsBinding::LoadWebView("https://page.test");
    EXPECT_TRUE(world.Opened().empty()) << "this phone has a web view";
}

TEST(WebTags, PagesAreKeptInTheirFolderOnly)
{
    HouseWorld<IOSPMWKTagsProvider> world;
    world.sdk.http->Answer("https://play.test/tag", {.body = "page"});
    // The second name would climb out of the folder where the pages are kept, so its page must not
    // be written.
    for (const char* name : {"default_wk_inter_tag", "../outside"})
    {
        // The download is a routine that runs across frames, hence the steps after starting it.
        world.provider.StartRoutine(world.provider.GetNewTagFile("https://play.test/tag", name));
        world.sdk.test.Step(3);
    }
    EXPECT_EQ(IOSPMWKTagsProvider::GetTag("default_wk_inter_tag"), "page");
    EXPECT_EQ(IOSPMWKTagsProvider::GetTag("default_wk_video_tag"), "");
    EXPECT_FALSE(engine::FileExists(XmlLoader::GetXmlDirectoryPath() + "/../outside"));
}

TEST(PopupWithIcon, ShowsTheIconThatTheStoreKnows)
{
    struct Listener : engine::Referable
    {
        void Hear(const std::string& label) { heard += label; }
        std::string heard;
    } listener;
    MediationWorld sdk("<key>PM_APP_LOOKUP_URL</key><string>http://store.test</string>");
    engine::RegisterEngineTypes();
    // Uses the built content, which must be set before the popup is created and initialized.
    engine::Resources::SetFolders({BuiltContentFolder()});
    engine::Screen::Report({1000, 500, 60});
    auto& gui = sdk.test.world.AddSystem(std::make_unique<engine::GuiSystem>());
    // The store is asked by identifier. \"1\" gets an answer that names an icon, while \"2\" has
    // none prepared.
    const std::string lookup = "http://store.test/WebObjects/MZStoreServices.woa/wa/wsLookup?id=";
    sdk.http->Answer(lookup + "1", {.body = R"({"artworkUrl60":"https://icons.test/1.png"})"});
    const engine::Bytes png = engine::Texture(2, 2).ToPng();
    sdk.http->Answer("https://icons.test/1.png", {.body = std::string(png.begin(), png.end())});
    sdk.Start();

    EditorPopupWithIcon& popup = sdk.test.Add<EditorPopupWithIcon>();
    popup.ClickButtonEvent.Add(&listener, &Listener::Hear);
    popup.Initialize(sdk.test.Add<EditorPopupWithIcon>().Transform(), {"2", "1"});
    // Leaves time for the store lookups to finish before the first popup opens.
    sdk.test.Step(10);
    popup.ShowPopup("2", "New", "Look", {"Yes"});
    sdk.test.Step(3);
    EXPECT_NE(sdk.http->requests.back().url, "https://icons.test/1.png") << "it has no icon";
    popup.ShowPopup("1", "New", "Look", {"Yes", "No", "Later"});
    sdk.test.Step(3);
    // The picture is requested when its popup opens, which is why it becomes the latest request
    // just now.
    EXPECT_EQ(sdk.http->requests.back().url, "https://icons.test/1.png");

    const std::optional<engine::Rect> place = gui.FindControl("No");
    ASSERT_TRUE(place.has_value());
    EXPECT_NEAR(place->x, 433.3, 0.1);
    EXPECT_EQ(place->y, 250);
    // Controls are measured from the top of the screen and touches from the bottom, so the height
    // is turned over: for y = 250 the touch lies at 500 - 250 minus half the button's height.
    const engine::Vector2 centre{place->x + place->width / 2, 500 - place->y - place->height / 2};
    sdk.test.input->TouchDown(centre);
    // Press and release need separate frames for the control to see a click.
    sdk.test.Step();
    sdk.test.input->TouchUp(centre);
    sdk.test.Step(2);
    EXPECT_EQ(listener.heard, "No");
    // A click also closes the popup, so its buttons are gone.
    EXPECT_FALSE(gui.FindControl("No").has_value());
}
