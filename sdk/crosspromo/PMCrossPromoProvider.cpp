/*
 * Connects the cross promotion mechanism and the video player to the events that an advert
 * provider offers the game. InitializeOnStart has to come first, since loading and showing go
 * through crossPromoMechanism. Requests pass down to the mechanism, and its answers come back as
 * events that update the flags here and are passed on. The end or failure of an interstitial
 * starts loading the next one, while rewarded videos are loaded on request. Both kinds share one
 * touches lock.
 */
#include "sdk/crosspromo/PMCrossPromoProvider.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/store/AppsFlyerReporter.h"
#include "sdk/crosspromo/video/CrossPromoAdsManager.h"
#include "sdk/mediation/PMAdTracker.h"

using namespace engine;

namespace
{

constexpr const char* tag = "AA";
const std::string location = "DEFAULT";

} // namespace

void PMCrossPromoProvider::Describe(TypeBuilder<PMCrossPromoProvider>& type)
{
    type.Base<IProvider>();
}

ICrossPromoMechanism& PMCrossPromoProvider::InitializeOnStart(engine::Transform& parent)
{
    Transform().SetParent(&parent);
    crossPromoMechanism = &PMCrossPromoMechanism::StartCrossPromoMechanism(Transform());
    ConnectMechanism();
    ConnectPlayer();
    return *crossPromoMechanism;
}

void PMCrossPromoProvider::ConnectMechanism()
{
    using Self = PMCrossPromoProvider;
    PMCrossPromoMechanism& mechanism = *crossPromoMechanism;
    // Interstitials take the touches when the mechanism asks for it, not in ShowAd; EndLater gives
    // them back.
    mechanism.TouchesDisableEvent.Add(this, &Self::OnTouchesDisable);
    mechanism.InterstitialFailEvent.Add(this, &Self::OnInterstitialFail);
    mechanism.InterstitialFinnishedEvent.Add(this, &Self::OnInterstitialFinnished);
    mechanism.VideoCacheSucces.Add(this, &Self::OnVideoCacheSucces);
    mechanism.VideoCacheFailEvent.Add(this, &Self::OnVideoCacheFail);
    mechanism.BannerFailEvent.Add(this, &Self::OnBannerIsNotShown);
    mechanism.BannerClickedEvent.Add(this, &Self::OnClickBanner);
    mechanism.BannerHideEvent.Add(this, &Self::OnBannerHide);
    mechanism.CrossPromoInitSuccessEvent.Add(this, &Self::OnCrossPromoInitSuccess);
}

void PMCrossPromoProvider::ConnectPlayer()
{
    using Self = PMCrossPromoProvider;
    auto& player = SceneObject::Create("CrossPromoAdsManager", &Transform())
                       .AddComponent<CrossPromoAdsManager>();
    player.CrossPromoAdsManagerVideoClickEvent.Add(this, &Self::VideoClickHandler);
    player.CrossPromoAdsManagerVideoCanceledEvent.Add(this, &Self::StreamingCanceled);
    // Close and success share a handler. When the player reports both for one video, the second
    // finds isVideoOnScreen already false, so the reward is given once.
    player.CrossPromoAdsManagerVideoCloseEvent.Add(this, &Self::VideoWatchedSuccesHandler);
    player.CrossPromoAdsManagerVideoSuccessEvent.Add(this, &Self::VideoWatchedSuccesHandler);
    player.CrossPromoAdsManagerVideoFailEvent.Add(this, &Self::StreamingFailed);
}

// --- Interstitials

void PMCrossPromoProvider::OnCrossPromoInitSuccess()
{
    // The first load is started once only; from then on the end or failure of an interstitial
    // starts the next.
    crossPromoMechanism->CrossPromoInitSuccessEvent.Remove(
        this, &PMCrossPromoProvider::OnCrossPromoInitSuccess);
    CacheNext();
}

void PMCrossPromoProvider::CacheNext()
{
    CacheInterstitial("auto");
}

void PMCrossPromoProvider::CacheInterstitial(Text variant)
{
    if (!IsInterstitialCached())
    {
        crossPromoMechanism->CacheInterstitial(location, variant);
    }
}

bool PMCrossPromoProvider::IsInterstitialCached()
{
    return crossPromoMechanism->IsCachedInterstitial(location);
}

bool PMCrossPromoProvider::ShowAd(Text /*variant*/)
{
    // Set before the call: should the mechanism report a failure from inside it,
    // OnInterstitialFail clears the flag, and setting it afterwards would leave it true.
    isAdShow = true;
    crossPromoMechanism->ShowInterstitial(location);
    return true;
}

void PMCrossPromoProvider::KillShowedAd()
{
    crossPromoMechanism->CancelInterstitial();
}

void PMCrossPromoProvider::OnInterstitialFinnished(Text /*location*/)
{
    isAdShow = false;
    StartRoutine(EndLater(&EndOfAdEvent));
    CacheNext();
}

void PMCrossPromoProvider::OnInterstitialFail(Text /*location*/)
{
    isAdShow = false;
    StartRoutine(EndLater(&AdFailEvent));
    CacheNext();
}

// The outcome is a pointer because the routine goes on after the handler has returned, so the
// event must outlive the wait; both callers pass events of this provider. The touches are given
// back before the event is raised, so its listeners find the lock released.
Routine PMCrossPromoProvider::EndLater(const Event<>* outcome)
{
    co_await EndOfFrame();
    touches.GiveBack();
    (*outcome)();
}

// --- Banners

bool PMCrossPromoProvider::ShowBanner(BannerPosition /*position*/)
{
    isBannerShowed = true;
    crossPromoMechanism->ShowBanner(location);
    return true;
}

bool PMCrossPromoProvider::HideBanner()
{
    // The flag stays set here; OnBannerHide clears it when the mechanism reports that the banner
    // is gone.
    if (isBannerShowed)
    {
        crossPromoMechanism->HideBanner();
    }
    return true;
}

void PMCrossPromoProvider::OnClickBanner(Text /*location*/)
{
    ClickOnBannerEvent(tag);
}

void PMCrossPromoProvider::OnBannerHide(Text /*location*/)
{
    isBannerShowed = false;
    RaiseLater(BannerHideEvent);
}

void PMCrossPromoProvider::OnBannerIsNotShown(Text /*location*/)
{
    isBannerShowed = false;
    RaiseLater(BannerIsNotShownEvent);
}

// --- Rewarded videos

void PMCrossPromoProvider::CacheVideo(Text variant)
{
    // The comparison ignores case, so "False" turns videos off too, while other values leave them
    // on. Turned off, a request still gets its answer, as a failure.
    if (ToUpper(PluginManager::GetParameter("PM_CROSS_PROMO_VIDEOS")) == "FALSE")
    {
        VideoCachedFailHandler();
    }
    else
    {
        crossPromoMechanism->CacheVideo(location, variant);
    }
}

void PMCrossPromoProvider::OnVideoCacheSucces(Text appId)
{
    ZQLogger::Info("PM Cross Promo video load succes");
    videoAdAppId = appId;
    isVideoAvailable = true;
    VideoCachedSuccessfulEvent(tag);
}

void PMCrossPromoProvider::OnVideoCacheFail(Text /*variant*/)
{
    isVideoAvailable = false; // the one before has gone for it
    VideoCachedFailHandler();
}

void PMCrossPromoProvider::VideoCachedFailHandler()
{
    ZQLogger::Info("PM Cross Promo video load fail");
    VideoCachedFailEvent(tag);
}

void PMCrossPromoProvider::ShowVideoForCoin(Text variant)
{
    // A second request during a video is answered as a failed load and leaves the state of the
    // running one alone.
    if (isVideoOnScreen)
    {
        VideoCachedFailHandler();
        return;
    }
    // Showing uses the loaded video up: a further request fails until CacheVideo has succeeded
    // again.
    if (!std::exchange(isVideoAvailable, false))
    {
        RaiseLater(FailWhileWathchingVideoEvent);
        return;
    }
    FalseBackFromBackgroundEvent();
    lastVideoVariant = variant;
    // Set before the player starts, because LeaveVideo ignores reports of an end while this is
    // false.
    isVideoOnScreen = true;
    PMAdTracker::Instance().TrackDisplay(tag, PMAdType::video, videoAdAppId, variant, "");
    VideoDisplayEvent(tag);
    touches.Take();
    crossPromoMechanism->ShowVideoForCoin();
}

bool PMCrossPromoProvider::LeaveVideo()
{
    if (!std::exchange(isVideoOnScreen, false))
    {
        return false;
    }
    touches.GiveBack();
    return true;
}

// Drops the video without raising an outcome event; a report that the player sends afterwards is
// ignored, as LeaveVideo then returns false.
void PMCrossPromoProvider::ForgetVideo()
{
    LeaveVideo();
}

void PMCrossPromoProvider::VideoWatchedSuccesHandler()
{
    if (LeaveVideo())
    {
        VideoWatchedWithSuccessEvent(1);
    }
}

void PMCrossPromoProvider::VideoClickHandler()
{
    if (videoAdAppId.empty()) // the one of the start, which nobody has asked this provider for
    {
        videoAdAppId = crossPromoMechanism->FirstVideoAppId();
        lastVideoVariant = "START";
    }
    PMAdTracker::Instance().TrackClick(tag, PMAdType::video, videoAdAppId, lastVideoVariant, "");
    AppsFlyerReporter::OpenStoreAndReport(videoAdAppId, "af_cross_promotion", "video",
                                          "crosspromo_video");
    VideoClickEvent(tag);
    // A click counts as having watched the video, so it brings the reward and gives the touches
    // back. The video of the start never set isVideoOnScreen, so a click on that one alone brings
    // no reward.
    VideoWatchedSuccesHandler();
}

void PMCrossPromoProvider::StreamingCanceled()
{
    if (LeaveVideo())
    {
        VideoWatchingCaneceledEvent();
    }
}

void PMCrossPromoProvider::StreamingFailed()
{
    if (LeaveVideo())
    {
        FailWhileWathchingVideoEvent();
    }
}
