/*
 * Plays the SDK's own adverts from a scripted server and checks what the player sees and what the
 * mediation hears. Promotion starts the SDK, finds the provider and the display object, and writes
 * the provider's events into a diary that empties when read. Tests show an advert, step the world
 * and tap pieces at places worked out from their transforms. Later ones serve broken pictures and
 * documents, where every advert asked for must still end and the touches be given back.
 */
#include "device/Java.h"
#include "device/Phone.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/crosspromo/PMCrossPromoIVProvider.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/PMCrossPromoProvider.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"
#include "sdk/crosspromo/display/PictureQuad.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"
#include "tests/sdk/PromotionWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The provider of the SDK's own adverts, and a diary of what it tells the mediation.
class Promotion : public PromotionWorld
{
public:
    void Start()
    {
        // Comes first, because the provider and the display can be found only once the SDK has
        // started. The listeners are added after it, so nothing from the start gets into the
        // diary.
        PromotionWorld::Start();
        provider = Find<PMCrossPromoProvider>();
        display = engine::FindAll<PMCrossPromoObject>(true).front();
        provider->EndOfAdEvent.Add(this, &Promotion::OnEnd);
        provider->AdFailEvent.Add(this, &Promotion::OnFail);
        provider->TouchesDisableEvent.Add(this, &Promotion::OnTake);
        provider->TouchesEnableEvent.Add(this, &Promotion::OnGive);
        provider->BannerHideEvent.Add(this, &Promotion::OnHide);
        provider->BannerIsNotShownEvent.Add(this, &Promotion::OnNoBanner);
        provider->VideoWatchedWithSuccessEvent.Add(this, &Promotion::OnWatched);
        provider->FailWhileWathchingVideoEvent.Add(this, &Promotion::OnNoVideo);
    }

    // Hands out the entries and leaves an empty diary, so the next reading holds only what is new.
    std::string Diary() { return std::exchange(diary, {}); }

    /// Where a piece of the advert lies on the screen, pixels from the bottom left.
    Rect OnScreen(const Ref<ObserverColliderPMGUI>& piece) const
    {
        // The scale is taken as a size in pixels, which holds while one unit of the overlay covers
        // one pixel and no parent scales the piece. A piece of 200 by 100 with its middle at 640,
        // 360 gives 540, 310, 200, 100.
        const Vector3 size = piece->Transform().LocalScale();
        const Vector3 middle = camera->WorldToScreen(piece->Transform().Position());
        return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    }

    Vector2 MiddleOf(const Ref<ObserverColliderPMGUI>& piece) const
    {
        const Rect rect = OnScreen(piece);
        return {rect.x + rect.width / 2, rect.y + rect.height / 2};
    }

    const std::vector<std::string>& OpenedPages() const
    {
        // The cast is unchecked: the world must have been built with the recording opener.
        return std::static_pointer_cast<RecordingAddressOpener>(test.world.Outside().addresses)
            ->opened;
    }

    Ref<PMCrossPromoProvider> provider;
    Ref<PMCrossPromoObject> display;

private:
    void OnEnd() { diary += "end "; }
    void OnFail() { diary += "fail "; }
    void OnTake() { diary += "take "; }
    void OnGive() { diary += "give "; }
    void OnHide() { diary += "hide "; }
    void OnNoBanner() { diary += "nobanner "; }
    void OnNoVideo() { diary += "novideo "; }
    void OnWatched(int) { diary += "watched "; }

    std::string diary;
};

} // namespace

TEST(Promotion, ShowsAnInterstitialUntilItIsClosedOrTapped)
{
    Promotion promotion;
    promotion.Start();
    EXPECT_TRUE(promotion.provider->IsInterstitialCached()) << "loaded ahead";
    EXPECT_FALSE(promotion.camera->Enabled());

    promotion.provider->ShowAd("menu");
    EXPECT_TRUE(promotion.display->IsDisplayed());
    EXPECT_TRUE(promotion.camera->Enabled());
    // Touches are taken inside ShowAd itself, before any step.
    EXPECT_EQ(promotion.Diary(), "take ");
    promotion.test.Step(2);
    promotion.Tap(promotion.MiddleOf(promotion.display->closeCollider));
    EXPECT_EQ(promotion.Diary(), "give end ");
    EXPECT_FALSE(promotion.camera->Enabled());
    EXPECT_TRUE(promotion.OpenedPages().empty());

    // Leaves time for the next advert to load, as the last one was used up.
    promotion.test.Step(5);
    promotion.provider->ShowAd("menu");
    promotion.test.Step(2);
    // The middle of a 1280 by 720 screen, on the picture and away from the close button. A tap
    // there opens the store and ends the advert as well.
    promotion.Tap({640, 360});
    EXPECT_EQ(promotion.Diary(), "take give end ");
    ASSERT_EQ(promotion.OpenedPages().size(), 1u);
    EXPECT_TRUE(promotion.OpenedPages()[0].starts_with("market://details?id=com.drive."));

    promotion.test.Step(5);
    promotion.provider->ShowAd("menu");
    promotion.test.Step(2);
    promotion.test.input->Hold(Key::Escape);
    promotion.test.Step();
    promotion.test.input->Release(Key::Escape);
    promotion.test.Step(2);
    EXPECT_EQ(promotion.Diary(), "take give end ");
    EXPECT_FALSE(promotion.camera->Enabled()) << "the back key gives it back, too";
}

TEST(Promotion, FitsEveryScreenAndFollowsIt)
{
    // Allows one pixel on each side for rounding.
    const auto isInside = [](const Rect& inner) {
        return inner.x >= -1 && inner.y >= -1 &&
               inner.x + inner.width <= static_cast<float>(Screen::Width()) + 1 &&
               inner.y + inner.height <= static_cast<float>(Screen::Height()) + 1;
    };
    Promotion promotion;
    promotion.Start();
    promotion.provider->ShowAd("menu");
    for (const Resolution& screen :
         {Resolution{1024, 768}, {2520, 1080}, {768, 1024}, {1080, 2520}})
    {
        // The advert is already on display when the screen changes, so it has to lay itself out
        // again without being shown anew.
        Screen::Report(screen);
        promotion.test.Step(2);
        const Rect picture = promotion.OnScreen(promotion.display->getItCollider);
        EXPECT_TRUE(isInside(picture)) << screen.width;
        // 720 / 1280: the landscape picture keeps its shape on upright screens as well, where a
        // width of 768 allows a height of 432.
        EXPECT_NEAR(picture.height / picture.width, 0.5625f, 0.01f);
        EXPECT_TRUE(isInside(promotion.OnScreen(promotion.display->closeCollider))) << screen.width;
        // The dimmed background spans the whole width, however small the picture is.
        EXPECT_NEAR(promotion.OnScreen(promotion.display->dimnessCollider).width, screen.width, 1);
    }
}

TEST(Promotion, ShowsABannerAtTheLowerEdgeAndChangesItAfterATap)
{
    Promotion promotion;
    promotion.Start();
    promotion.provider->ShowBanner(BannerPosition::up_left);
    promotion.test.Step(4);
    const Rect banner = promotion.OnScreen(promotion.display->getItCollider);
    // 720 / 10 = 72, and the width is three times that. The banner lies at y = 0 although up_left
    // was asked for.
    EXPECT_NEAR(banner.height, 72, 0.1f) << "a tenth of the screen";
    EXPECT_NEAR(banner.width, 216, 0.5f);
    EXPECT_NEAR(banner.y, 0, 0.1f);

    // A height of 30 is inside the banner, which reaches from 0 to 72.
    promotion.Tap({640, 30});
    promotion.test.Step(4);
    EXPECT_EQ(promotion.OpenedPages().size(), 1u);
    EXPECT_TRUE(promotion.display->IsDisplayed());
    // Asking again while a banner stands adds nothing to the diary, and one HideBanner is enough
    // to remove it.
    promotion.provider->ShowBanner(BannerPosition::up_left); // again
    promotion.test.Step(4);
    promotion.provider->HideBanner();
    promotion.test.Step(2);
    EXPECT_EQ(promotion.Diary(), "hide ");
    EXPECT_FALSE(promotion.camera->Enabled());

    promotion.provider->ShowBanner(BannerPosition::up_left);
    // No step has passed since ShowBanner. The hide is still reported, and the banner must not
    // turn up in the steps that follow.
    promotion.provider->HideBanner(); // while it is on its way
    promotion.test.Step(5);
    EXPECT_EQ(promotion.Diary(), "hide ");
    EXPECT_FALSE(promotion.display->IsDisplayed());
}

TEST(Promotion, ASilentServerKeepsNeitherTheTouchesNorABanner)
{
    Promotion promotion;
    promotion.Start();
    promotion.provider->ShowBanner(BannerPosition::up_left);
    promotion.test.Step(4);
    // From here on requests get no answer, so the tapped banner has no successor.
    promotion.http->isSilent = true;
    promotion.Tap({640, 30});
    EXPECT_TRUE(promotion.display->IsDisplayed()) << "until the next one comes";
    promotion.provider->HideBanner();
    promotion.test.Step();
    EXPECT_EQ(promotion.Diary(), "hide ");
    EXPECT_FALSE(promotion.display->IsDisplayed());

    // Needs no server, since its picture came during the start; the one after it does.
    promotion.provider->ShowAd("menu"); // it was loaded ahead
    promotion.test.Step(2);
    promotion.Tap(promotion.MiddleOf(promotion.display->closeCollider));
    EXPECT_EQ(promotion.Diary(), "take give end ");
    promotion.provider->ShowAd("menu");
    // 100 steps of 0.1 make ten seconds, within which the provider gives up waiting and hands the
    // touches back.
    promotion.test.Step(100, 0.1);
    EXPECT_EQ(promotion.Diary(), "take give fail ");
}

TEST(Promotion, AnInterstitialOnItsWayDoesNotComeOnceAdvertsAreBlocked)
{
    Promotion promotion;
    promotion.Start();
    promotion.provider->ShowAd("menu"); // it was loaded ahead
    promotion.test.Step(2);
    // Silenced while the first advert is still on display, so that none can be loaded ahead when
    // it closes.
    promotion.http->isSilent = true;
    promotion.Tap(promotion.MiddleOf(promotion.display->closeCollider));
    promotion.Diary();

    TextDictionary change;
    change.Set("AD_SEQUENCE", "AA");
    PMCrossPromoMechanism::Instance()->ConfigUpdateEvent(change);
    // Goes through the mediation and not straight to the provider, because blocking is the
    // mediation's affair.
    PluginManager::ShowAdWithVariant("menu");
    promotion.test.Step(5);
    PluginManager::BlockAllAds();
    promotion.test.Step(3);
    // The blocked advert ends as a failure, so the touches taken for it do not stay taken.
    EXPECT_EQ(promotion.Diary(), "take give fail ");
    EXPECT_FALSE(promotion.display->IsDisplayed());
}

namespace
{

// One app with a video of each kind. The addresses differ in their last letter, by which a later
// test tells which one the player was given.
constexpr const char* videoCampaign =
    R"({"campaigns": [{"name": "DEFAULT", "applications": [
        ["com.a", [], 0, 0, "", 1, "", "", "", {
            "videoAds": {"list": [{"chance": 100, "videoURL": "https://v.test/a"}]},
            "interstitialVideoAds": {"list": [{"chance": 100, "videoURL": "https://v.test/b"}]}}]
        ]}]})";

} // namespace

TEST(Promotion, AVideoThatEndsTooLateOrTwiceChangesNothing)
{
    Promotion promotion;
    // Has to come before Start, which hands the files to the server.
    promotion.Serve("campaign.json", videoCampaign);
    promotion.Start();
    PMCrossPromoProvider& provider = *promotion.provider;
    // The second round shows that the late end of the first video is not taken for the end of the
    // next.
    for (int video = 0; video < 2; ++video)
    {
        provider.CacheVideo("coins");
        provider.ShowVideoForCoin("coins");
        provider.ForgetVideo(); // nobody waits any longer
        EXPECT_EQ(promotion.Diary(), "take give ");
        promotion.test.Step(2);
        EXPECT_EQ(promotion.Diary(), "") << "its end comes now";
    }
    provider.CacheVideo("coins");
    // The only advertised app is now installed. Caching again drops the video that was already
    // loaded, and no other is left to take its place.
    device::Phone::Current().installedApps = {"com.a"};
    provider.CacheVideo("coins");
    EXPECT_FALSE(provider.IsVideoAvailable()) << "there is none any more";
    provider.ShowVideoForCoin("coins");
    // The failure arrives a step after the call, not inside it.
    promotion.test.Step();
    EXPECT_EQ(promotion.Diary(), "novideo ");
}

TEST(Promotion, PlaysVideosOfBothKinds)
{
    Promotion promotion;
    promotion.Serve("campaign.json", videoCampaign);
    promotion.Start();
    promotion.provider->CacheVideo("coins");
    ASSERT_TRUE(promotion.provider->IsVideoAvailable());
    promotion.provider->ShowVideoForCoin("coins");
    EXPECT_EQ(promotion.Diary(), "take ");
    promotion.test.Step(2);
    EXPECT_EQ(promotion.Diary(), "give watched ") << "the player closes it at once";
    // A video is used up by being watched and has to be cached again.
    EXPECT_FALSE(promotion.provider->IsVideoAvailable());

    auto& interstitials = promotion.test.Add<PMCrossPromoIVProvider>();
    interstitials.Initialize(promotion.provider->Transform(), {});
    EXPECT_FALSE(interstitials.ShowAd("menu")) << "nothing is loaded";
    interstitials.CacheInterstitial("menu");
    EXPECT_TRUE(interstitials.IsInterstitialCached());
    EXPECT_TRUE(interstitials.ShowAd("menu"));
    EXPECT_TRUE(interstitials.IsAdShowed());
    promotion.test.Step(2);
    EXPECT_FALSE(interstitials.IsAdShowed());

    // The phone's player holds one at a time, of either kind.
    std::string loaded;
    // Replaces the player's answer to note the last letter of each address. The lambda holds a
    // reference to the text above, which must outlive the calls.
    device::JavaClass("com.pellor.cpads.CPVideoPlayerPlugin")
        .Answer("LoadStream", [&](const device::JavaCall& call) {
            loaded += call.Argument<std::string>(0).back();
            return engine::Value();
        });
    promotion.provider->CacheVideo("coins");
    interstitials.CacheInterstitial("menu");
    promotion.provider->ShowVideoForCoin("coins");
    // The video is loaded, the interstitial pushes it out, and showing the video has to load it
    // once more: a, b, a.
    EXPECT_EQ(loaded, "aba");
}

class BadPicture : public testing::TestWithParam<const char*>
{
protected:
    // Two kinds are names: "cut" gives the first half of a good file and "huge" a picture 5000
    // pixels wide. Anything else is served as it stands.
    static std::string Content(const std::string& kind)
    {
        const std::string good = ReadTextFile(PromotionFolder() + "/tram-landscape.png");
        const Bytes huge = Texture(5000, 1).ToPng();
        return kind == "cut"    ? good.substr(0, good.size() / 2)
               : kind == "huge" ? std::string(AsText(huge))
                                : kind;
    }
};

TEST_P(BadPicture, IsNamedOnceAndFailsTheAdvert)
{
    Promotion promotion;
    // Spoils the picture of all three games, so it does not matter which one is chosen.
    for (const char* game : {"harbour", "tram", "garage"})
    {
        promotion.Serve(std::string(game) + "-landscape.png", Content(GetParam()));
    }
    promotion.Start();
    EXPECT_FALSE(promotion.provider->IsInterstitialCached());
    // Drops the warnings of the start, where loading ahead has failed already.
    promotion.log.Clear();
    promotion.provider->ShowAd("menu");
    promotion.test.Step(5);
    EXPECT_EQ(promotion.Diary(), "take give fail ");
    EXPECT_FALSE(promotion.display->IsDisplayed());
    // The one that was to be shown, and the one that was to be loaded ahead after it.
    EXPECT_EQ(promotion.log.Texts(LogKind::Warning).size(), 2u);
}
INSTANTIATE_TEST_SUITE_P(Promotion, BadPicture, testing::Values("huge", "cut", "<html>", ""));

// Holds nothing itself; it gives the documents a suite of their own, apart from the pictures.
class BadDocument : public testing::TestWithParam<const char*>
{
};

TEST_P(BadDocument, HoldsUpNeitherTheSdkNorItsRequests)
{
    Promotion promotion;
    promotion.Serve("campaign.json", GetParam());
    promotion.Start();
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
    EXPECT_TRUE(PMCrossPromoMechanism::Instance()->IsAfterInitialization());
    promotion.provider->ShowAd("menu");
    promotion.provider->ShowVideoForCoin("coins");
    promotion.provider->ShowBanner(BannerPosition::up_left);
    promotion.test.Step(2);
    // Each request gets its own refusal, in the order of the calls. Only the interstitial took the
    // touches, so only it gives them back.
    EXPECT_EQ(promotion.Diary(), "take give fail novideo nobanner ");
}
// The documents range from wrong types at several depths to a campaign without applications and
// bytes that are not valid UTF-8.
INSTANTIATE_TEST_SUITE_P(Promotion, BadDocument,
                         testing::Values("", "[]", R"({"domain": null})", R"({"campaigns": 5})",
                                         R"({"campaigns": [{"name": "DEFAULT"}]})", "\xFF\xFE"));

TEST(Promotion, GoesOnWhenANetworkSendsSomethingElseInPlaceOfTheCampaigns)
{
    Promotion promotion;
    promotion.Start();
    for (const char* answer : {"<html>", "[]", R"({"error": "log in"})"})
    {
        // The last answer is sound JSON without campaigns. In all three cases the campaign of the
        // start, and the advert loaded from it, must stay.
        PMCrossPromoMechanism::Instance()->ParseCrossPromoConfig(answer, false);
        EXPECT_TRUE(promotion.provider->IsInterstitialCached()) << answer;
    }
}

TEST(Promotion, TakesTheParametersThatAreTextsWhenOthersAreNot)
{
    Promotion promotion;
    promotion.Start();
    // The null comes first, so a reader that stopped at it would miss the rest. The number 12 is
    // kept as the text "12".
    PMCrossPromoMechanism::Instance()->ParseCrossPromoConfig(
        R"({"configOverride": {"first": null, "pause": 12, "list": [1], "name": "harbour"}})",
        false);
    EXPECT_EQ(PluginManager::GetParameter("pause"), "12");
    EXPECT_EQ(PluginManager::GetParameter("name"), "harbour");
    // The document names no campaigns, and that must not discard the ones already there.
    EXPECT_TRUE(promotion.provider->IsInterstitialCached());
}
