/*
 * Puts one creative at a time on a quad in front of a camera and turns touches and the back key
 * into events. The public show functions go through Show, which refuses the creative or takes it
 * over, lays it out and enables the camera; Remove undoes this and then raises the event it was
 * given. They share creative, location and isDisplayed, from which IsShown tells what is on the
 * screen. Initialize has to run before anything is shown, because it finds the camera whose view
 * the layout measures.
 */
#include "sdk/crosspromo/display/PMCrossPromoObject.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/display/PictureQuad.h"
#include "sdk/crosspromo/store/AppsFlyerReporter.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/PMAdTracker.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr const char* providerTag = "AA";

// The piece must carry a PictureQuad, as the result is used without a test.
PictureQuad& QuadOf(const Ref<ObserverColliderPMGUI>& piece)
{
    return *piece->GetComponent<PictureQuad>();
}

/// Keeps the piece's depth.
void Place(const Ref<ObserverColliderPMGUI>& piece, const Vector2& middle, const Vector2& size)
{
    engine::Transform& transform = piece->Transform();
    transform.SetLocalPosition({middle.x, middle.y, transform.LocalPosition().z});
    transform.SetLocalScale({size.x, size.y, 1});
}

} // namespace

void PMCrossPromoObject::Describe(TypeBuilder<PMCrossPromoObject>& type)
{
    type.Field("getItCollider", &PMCrossPromoObject::getItCollider)
        .Field("closeCollider", &PMCrossPromoObject::closeCollider)
        .Field("dimnessCollider", &PMCrossPromoObject::dimnessCollider);
}

void PMCrossPromoObject::OnCreate()
{
    using Self = PMCrossPromoObject;
    // The three references must be filled before this runs.
    getItCollider->TouchUp.Add(this, &Self::HandleTouchUpInterestital);
    closeCollider->TouchUp.Add(this, &Self::HandleTouchUpRedCross);
    dimnessCollider->TouchUp.Add(this, &Self::HandleTouchUpDimness);
}

void PMCrossPromoObject::Initialize()
{
    constexpr float distance = 5;
    pmCamera = PMCameraControler::FindPellorCamera();
    Transform().SetParent(&pmCamera->Transform(), false);
    // The pieces keep their own depths relative to this point, because Place changes only x and y.
    Transform().SetLocalPosition({0, 0, distance});
    // If the manager is not ready yet, the configuration is applied when the change event comes.
    if (PluginManager::IsPluginManagerReady())
    {
        SetConfiguration();
    }
    PlatformPluginManager::ConfigurationWasChangedEvent.Add(this,
                                                            &PMCrossPromoObject::SetConfiguration);
    StartRoutine(WarmUp());
}

// Shrinks the three pieces to a hundredth of a unit, lends the cross's picture to the main quad so
// that it has something to draw, and keeps the camera on until the end of one frame.
Routine PMCrossPromoObject::WarmUp()
{
    constexpr Vector2 tooSmallToSee{0.01f, 0.01f};
    for (const auto& piece : {getItCollider, closeCollider, dimnessCollider})
    {
        Place(piece, {}, tooSmallToSee);
    }
    QuadOf(getItCollider).SetPicture(QuadOf(closeCollider).Picture());
    PMCameraControler::EnablePellorCamera();
    co_await EndOfFrame();
    PMCameraControler::DisablePellorCamera();
    // An advert may have been shown while this waited. Its picture must then stay and the object
    // remain active.
    if (!isDisplayed)
    {
        QuadOf(getItCollider).SetPicture(Picture());
        Object().SetActive(false);
    }
}

void PMCrossPromoObject::SetConfiguration()
{
    // Only the exact text FALSE takes the handler off, after which a touch on the darkness no
    // longer closes the advert.
    if (PluginManager::GetRemoteParameter("PM_DIMNESS_IS_COLLIDER") == "FALSE")
    {
        dimnessCollider->TouchUp.Remove(this, &PMCrossPromoObject::HandleTouchUpDimness);
    }
}

void PMCrossPromoObject::SetClosePicture(Picture texture)
{
    QuadOf(closeCollider).SetPicture(std::move(texture));
}

// --- Showing and hiding

bool PMCrossPromoObject::IsShown(PMCrossPromoCreativeType type) const
{
    // The order matters: creative is null before the first Show, and after Remove it still holds
    // the last one.
    return isDisplayed && creative->type == type;
}

bool PMCrossPromoObject::ShowInterstitial(Creative newCreative, Text newLocation, Picture texture)
{
    if (!Show(std::move(newCreative), newLocation, std::move(texture), InterstitialFailEvent))
    {
        return false;
    }
    // newCreative has been moved away by now, so the member that Show has set is read. A refused
    // creative never gets here and is neither tracked nor marked as displayed.
    PMActivityTracker::Instance().TrackAppImpression(creative->app->appId,
                                                     PMImpressionType::cross_promo_interstitial);
    creative->app->WasDisplayed();
    return true;
}

bool PMCrossPromoObject::ShowScreenAd(Creative newCreative, Text newLocation, Picture texture)
{
    if (!Show(std::move(newCreative), newLocation, std::move(texture), ScreenAdFailEvent))
    {
        return false;
    }
    PMActivityTracker::Instance().TrackAppImpression(creative->app->appId,
                                                     PMImpressionType::screen_ad);
    return true;
}

bool PMCrossPromoObject::ShowBanner(Creative newCreative, Text newLocation, Picture texture,
                                    bool isReload)
{
    if (!Show(std::move(newCreative), newLocation, std::move(texture), BannerFailEvent, isReload))
    {
        return false;
    }
    PMActivityTracker::Instance().TrackAppImpression(creative->app->appId,
                                                     PMImpressionType::cross_promo_banner);
    creative->app->WasDisplayed();
    return true;
}

bool PMCrossPromoObject::Show(Creative newCreative, Text newLocation, Picture texture,
                              const Outcome& failEvent, bool isReload)
{
    // A reload gets past a displayed banner but not past an interstitial or screen ad. With
    // nothing on the screen it is shown like any other creative.
    const bool replacesBanner = isReload && IsShown(PMCrossPromoCreativeType::banner);
    if (texture == nullptr || (isDisplayed && !replacesBanner))
    {
        ZQLogger::Info("ATTENTION can't display ", newCreative->type, ", reason: ",
                       texture == nullptr ? "it has no picture"
                                          : "still displaying other creative");
        // What is on the screen stays untouched; the event carries the creative that was refused.
        failEvent(newLocation, *newCreative->app);
        return false;
    }
    // A reloaded banner finds the camera enabled already. Remove disables it once, so the two
    // calls stay in pairs.
    if (!isDisplayed)
    {
        PMCameraControler::EnablePellorCamera();
    }
    // These members and the quad's picture must be set before LayOut, which reads the kind, the
    // screen ad's values and the picture's size from them.
    isDisplayed = true;
    location = newLocation;
    creative = std::move(newCreative);
    QuadOf(getItCollider).SetPicture(std::move(texture));
    LayOut();
    Object().SetActive(true);
    // A banner leaves the keys to the game, so the back key does not close it.
    if (creative->type != PMCrossPromoCreativeType::banner)
    {
        keys.Open();
    }
    return true;
}

void PMCrossPromoObject::Remove(const Outcome& outcome)
{
    // This must be false before the event is raised, or a listener that shows the next creative
    // would be refused.
    isDisplayed = false;
    keys.Close();
    PMCameraControler::DisablePellorCamera();
    QuadOf(getItCollider).SetPicture(Picture());
    Object().SetActive(false);

    // Whoever hears of it may show the next one at once.
    const Creative shown = creative;
    // The copies keep the application and the location valid for later listeners even if an
    // earlier one replaces both members through Show.
    const std::string itsLocation = location;
    outcome(itsLocation, *shown->app);
}

void PMCrossPromoObject::HideBanner()
{
    if (IsShown(PMCrossPromoCreativeType::banner))
    {
        Remove(BannerHideEvent);
    }
}

void PMCrossPromoObject::HideScreenAd()
{
    if (IsShown(PMCrossPromoCreativeType::screen_ad))
    {
        Remove(ScreenAdHideEvent);
    }
}

// --- Size and place

Vector2 PMCrossPromoObject::ViewSize() const
{
    // orthographicSize is half the height of the view: 5 with an aspect of 0.6 gives a view 6 wide
    // and 10 high.
    const float height = 2 * pmCamera->orthographicSize;
    return {height * pmCamera->Aspect(), height};
}

void PMCrossPromoObject::LayOut()
{
    const Vector2 view = ViewSize();
    // OnFrame compares the view with this size to see whether a new layout is due.
    laidOutFor = view;
    // Show has refused a missing picture, so there is one here. The ratio is height by width, as
    // in the size functions below.
    const Ref<Texture> picture = QuadOf(getItCollider).Picture();
    const float ratio =
        static_cast<float>(picture->Height()) / static_cast<float>(picture->Width());

    // Any kind that is neither banner nor screen ad counts as an interstitial, and only then are
    // the cross and the darkness active.
    const bool isInterstitial =
        !IsShown(PMCrossPromoCreativeType::banner) && !IsShown(PMCrossPromoCreativeType::screen_ad);
    closeCollider->Object().SetActive(isInterstitial);
    dimnessCollider->Object().SetActive(isInterstitial);
    if (isInterstitial)
    {
        LayOutInterstitial(InterstitialSize(ratio));
    }
    else if (IsShown(PMCrossPromoCreativeType::banner))
    {
        const Vector2 size = BannerSize(ratio);
        // Positions count from the middle of the view. In a view 10 high, a strip 1 high has its
        // middle at -4.5 and so covers -5 to -4.
        Place(getItCollider, {0, (size.y - view.y) / 2}, size); // at the lower edge
    }
    else
    {
        const float height = creative->screenAd.screenAdHeight * view.y;
        const Vector2 size{height / ratio, height};
        float x = 0;
        // Left and right are counted from the middle of the view, not from its edges: a picture 4
        // wide covers -4 to 0 on the left and 0 to 4 on the right.
        if (creative->screenAd.aligment == PMCrossPromoCreativeAligment::left)
        {
            x = -size.x / 2;
        }
        else if (creative->screenAd.aligment == PMCrossPromoCreativeAligment::right)
        {
            x = size.x / 2;
        }
        Place(getItCollider, {x, 0}, size);
    }
}

Vector2 PMCrossPromoObject::BannerSize(float ratio) const
{
    constexpr float largestHeight = 0.1f; // of the screen's
    const Vector2 view = ViewSize();
    // Takes the full width unless that makes the strip too high. In a view 6 by 10, a ratio of 0.2
    // would give a height of 1.2, so it is cut to 1 and the width becomes 5.
    const float height = std::min(view.x * ratio, view.y * largestHeight);
    return {height / ratio, height};
}

Vector2 PMCrossPromoObject::InterstitialSize(float ratio) const
{
    constexpr float partOfView = 0.75f;
    const Vector2 view = ViewSize();
    // Kinds other than rect are stretched over the whole view, whatever their ratio.
    if (creative->type != PMCrossPromoCreativeType::rect)
    {
        return view;
    }
    // The largest size that fits the view, reduced to three quarters. For a view 6 by 10 and a
    // ratio of 1.5 the height is 0.75 * 9 = 6.75 and the width 4.5.
    const float height = partOfView * std::min(view.y, view.x * ratio);
    return {height / ratio, height};
}

void PMCrossPromoObject::LayOutInterstitial(const Vector2& size)
{
    constexpr float crossSize = 0.1f; // of the screen's width
    constexpr float margin = 0.05f;   // from the corner to the cross's middle, of the longer side
    const Vector2 view = ViewSize();
    const float toEdge = margin * std::max(view.x, view.y);
    // On a rect the cross sits with its middle on the picture's upper right corner. Otherwise it
    // is moved in from the view's corner: in a view 6 by 10, toEdge is 0.5 and the middle lies at
    // (2.5, 4.5).
    const Vector2 corner = creative->type == PMCrossPromoCreativeType::rect
                               ? Vector2{size.x / 2, size.y / 2}
                               : Vector2{view.x / 2 - toEdge, view.y / 2 - toEdge};
    Place(getItCollider, {}, size);
    Place(closeCollider, corner, {crossSize * view.x, crossSize * view.x});
    Place(dimnessCollider, {}, view);
    ApplyDimness();
}

void PMCrossPromoObject::ApplyDimness()
{
    constexpr const char* key = "PM_CP_DIMNESS";
    // A remote value that can be read is stored and wins; otherwise the one stored last is used.
    // With neither, the material keeps its alpha.
    std::optional<float> dimness = ParseFloat(PluginManager::GetRemoteParameter(key));
    if (dimness)
    {
        Preferences().SetText(key, ToText(*dimness));
    }
    else
    {
        dimness = ParseFloat(Preferences().GetText(key));
    }
    if (dimness)
    {
        Material& material = QuadOf(dimnessCollider).Material();
        Colour colour = material.Colour();
        // The limit applies only here: a remote 2 is stored as 2 but drawn as 1.
        colour.a = std::clamp(*dimness, 0.0f, 1.0f);
        material.SetColour(colour);
    }
}

void PMCrossPromoObject::OnFrame()
{
    if (isDisplayed && !(ViewSize() == laidOutFor))
    {
        LayOut(); // the screen has turned
    }
    // The layer is opened only for kinds other than a banner, and Remove closes it.
    if (keys.WasReleased(Key::Escape))
    {
        StartRoutine(BackFromCrossPromo());
    }
}

// --- Touches

void PMCrossPromoObject::HandleTouchUpInterestital(ObserverTouch&)
{
    // The piece is also active during WarmUp, when creative may still be null.
    if (isDisplayed)
    {
        RegisterCrossPromoClick();
    }
}

void PMCrossPromoObject::HandleTouchUpRedCross(ObserverTouch&)
{
    Close();
}

void PMCrossPromoObject::HandleTouchUpDimness(ObserverTouch&)
{
    Close();
}

Routine PMCrossPromoObject::BackFromCrossPromo()
{
    // Remove closes the layer of keys, so waiting keeps it open, in front of the game's windows,
    // for the rest of the frame in which the key was released.
    co_await EndOfFrame();
    Close();
}

void PMCrossPromoObject::Close()
{
    // Tested again because a touch may have closed the advert while BackFromCrossPromo waited. A
    // second call then does nothing, and no second event is raised.
    if (isDisplayed && creative->type != PMCrossPromoCreativeType::banner)
    {
        Remove(InterstitialCloseEvent);
    }
}

void PMCrossPromoObject::RegisterCrossPromoClick()
{
    const bool isBanner = creative->type == PMCrossPromoCreativeType::banner;
    const bool isScreenAd = creative->type == PMCrossPromoCreativeType::screen_ad;
    // The last banner or advert must exist by the time of a click, since it is used without a
    // test.
    const std::string variant = isBanner ? PlatformPluginManager::LastBanner()->Variant()
                                         : PlatformPluginManager::LastAd()->Variant();
    // The variant is added only for banners and interstitials: variant "b" gives "banner_b" or
    // "inter_b", while a screen ad is plain "screen_ad".
    const std::string campaignId =
        isScreenAd ? "screen_ad" : (isBanner ? "banner_" : "inter_") + variant;

    const Creative clicked = creative; // listeners may show another one
    const std::string itsLocation = location;
    // The reference stays valid to the end because clicked shares ownership of the creative.
    const PMCrossPromoApplication& app = *clicked->app;
    PMAdTracker::Instance().TrackClick(providerTag,
                                       isBanner ? PMAdType::banner : PMAdType::interstitial,
                                       app.appId, variant, clicked->id);
    const std::string source = "af_cross_promotion";
    // A screen ad is reported as an interstitial, here and to the tracker above; its campaignId
    // tells it apart.
    const std::string advert = isBanner ? "banner" : "interstitial";
    // Only an interstitial follows its own link. Banners and screen ads go to the store even when
    // the application has one.
    if (isBanner || isScreenAd || app.link.empty())
    {
        AppsFlyerReporter::OpenStoreAndReport(app.appId, source, advert, campaignId);
    }
    else
    {
        AppsFlyerReporter::Report(app.appId, source, advert);
        World::Current().Outside().addresses->Open(app.link);
    }
    if (isBanner)
    {
        BannerClickEvent(itsLocation, app);
    }
    else if (isScreenAd)
    {
        ScreenAdClickEvent(itsLocation, app);
    }
    else
    {
        // Only an interstitial goes away with the click, and Remove raises the event after it is
        // gone.
        Remove(InterstitialClickEvent);
    }
}
