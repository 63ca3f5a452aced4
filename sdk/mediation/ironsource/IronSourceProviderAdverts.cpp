/*
 * Turns requests for interstitials, rewarded videos and a banner into calls on the mediation
 * client, and the client's reports back into events. OnReport hands each report to the handler of
 * its kind, where the flags set by the requests decide what it means: the end or failed show of an
 * interstitial or a video raises its event only while that advert still counts as shown.
 * Interstitials are loaded on request, then again after each closing or failed load. Videos are
 * only checked and shown here. The banner is created once and kept loaded while hidden.
 */
#include "engine/core/Log.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/mediation/ironsource/IronSourceProvider.h"

#include <cmath>

using namespace engine;
using device::AdvertMediator;

namespace
{

const std::string providerTag = "SS";

/// Adverts show without the player's consent too, but not without a word in the log.
void WarnWithoutConsent()
{
    if (!IsConsentGranted(Stavix::Privacy::ConsentType::AdvertisingIdentifier))
    {
        LogWarning("Advertising identifier consent not granted!");
    }
}

AdvertMediator& Client()
{
    return AdvertMediator::Current();
}

} // namespace

void IronSourceProvider::OnReport(Kind kind, Report report, Text detail)
{
    switch (kind)
    {
    case Kind::Interstitial:
        return OnInterstitial(report, detail);
    case Kind::Video:
        return OnVideo(report, detail);
    case Kind::Banner:
        return OnBanner(report);
    }
}

// --- Interstitials

bool IronSourceProvider::IsInterstitialCached()
{
    WarnWithoutConsent();
    return Client().IsReady(Kind::Interstitial);
}

void IronSourceProvider::CacheInterstitial(Text /*variant*/)
{
    WarnWithoutConsent();
    LoadInterstitial();
}

// Does nothing while a load is under way or an advert is in store. The flag stays set until
// OnInterstitial receives Loaded or LoadFailed, so requests made in between are dropped.
void IronSourceProvider::LoadInterstitial()
{
    if (!whileCachingInterstitial && !Client().IsReady(Kind::Interstitial))
    {
        whileCachingInterstitial = true;
        Client().Load(Kind::Interstitial);
    }
}

/// The adapter's own loads count as requests of no variant.
void IronSourceProvider::LoadInterstitialAgain()
{
    // The same test as in LoadInterstitial comes first here, so that a request is counted only
    // when a load follows it.
    if (!whileCachingInterstitial && !Client().IsReady(Kind::Interstitial))
    {
        Track(GetInterstitialRequestEvent, "GetInterstitialRequestEvent", providerTag, "");
        LoadInterstitial();
    }
}

bool IronSourceProvider::ShowAd(Text variant)
{
    return ShowInterstitial(true, "", variant);
}

bool IronSourceProvider::ShowAdWithLocation(Text location)
{
    // The location serves as the placement and as the variant of the request event. A capped
    // location is refused even with an advert in store.
    return ShowInterstitial(!Client().IsCapped(Kind::Interstitial, location), location, location);
}

bool IronSourceProvider::ShowInterstitial(bool isAllowed, Text placement, Text variant)
{
    WarnWithoutConsent();
    // An advert that still counts as shown answers for this call too: no second one is shown and
    // no load is started.
    if (isAdShow)
    {
        return true;
    }
    if (isAllowed && Client().IsReady(Kind::Interstitial))
    {
        // Set before the call to Show, so that a report arriving during it already finds the flag.
        isAdShow = true;
        Client().Show(Kind::Interstitial, placement);
        return true;
    }
    if (!whileCachingInterstitial)
    {
        Track(GetInterstitialRequestEvent, "GetInterstitialRequestEvent", providerTag, variant);
        LoadInterstitial();
    }
    return false;
}

void IronSourceProvider::OnInterstitial(Report report, Text detail)
{
    switch (report)
    {
    case Report::Loaded:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdReady");
        // Ends the row of failures, so that the next failed load starts again from the shortest
        // wait.
        retryInterstitialAttempt = 0;
        whileCachingInterstitial = false;
        Track(InterstitialCachedSuccessfulEvent, "OnInterstitialCachedSuccessfulEvent",
              providerTag);
        break;
    case Report::LoadFailed:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdLoadFailed :: ", detail);
        // Has to be cleared before the retry, since LoadInterstitialAgain does nothing while the
        // flag is set.
        whileCachingInterstitial = false;
        Track(InterstitialCachedFailEvent, "OnInterstitialCachedFailEvent", providerTag);
        ++retryInterstitialAttempt;
        // Each failure in a row makes the wait longer by the square root of two: about 1.4 s after
        // the first, 2 s after the second, 4 s after the fourth and 32 s after the tenth. Dividing
        // by 2.0 keeps the halves; whole numbers would give the second and third failure the same
        // wait.
        StartRoutine(WaitAndLoadInterstitial(std::pow(2, retryInterstitialAttempt / 2.0)));
        break;
    case Report::Opened:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdOpened");
        Track(InterstitialDisplayEvent, "OnInterstitialDisplayEvent", providerTag);
        break;
    case Report::Clicked:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdClicked");
        Track(InterstitialClickedEvent, "OnInterstitialClickedEvent", providerTag);
        break;
    case Report::ShowFailed:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdShowFailed :: ", detail);
        // ForgetAd clears this flag as well, so a forgotten advert fails without an event. The
        // flag is down before the event is raised, so a listener that calls ShowAd at once is not
        // told that an advert is still on show.
        if (std::exchange(isAdShow, false))
        {
            AdFailEvent();
        }
        break;
    case Report::Closed:
        ZQLogger::Info("IronSourceProvider :: OnInterstitialAdClosed");
        if (std::exchange(isAdShow, false))
        {
            EndOfAdEvent();
        }
        // Runs for a forgotten advert too. If a listener of EndOfAdEvent has already started a
        // load, the test inside turns this call into nothing.
        LoadInterstitialAgain();
        break;
    default:
        break;
    }
}

Routine IronSourceProvider::WaitAndLoadInterstitial(double seconds)
{
    co_await RealSeconds(seconds);
    // Somebody else may have started or finished a load during the wait, in which case nothing is
    // requested.
    LoadInterstitialAgain();
}

// --- Rewarded videos

bool IronSourceProvider::IsVideoAvailable()
{
    WarnWithoutConsent();
    const bool isAvailable = Client().IsReady(Kind::Video);
    ZQLogger::Info("IronSourceProvider :: IsVideoAvailable ", isAvailable);
    return isAvailable;
}

bool IronSourceProvider::IsVideoAvailable(Text placement)
{
    const bool isCapped = Client().IsCapped(Kind::Video, placement);
    ZQLogger::Info("IronSourceProvider :: IsVideoAvailable :: ", placement, " ", isCapped);
    return IsVideoAvailable() && !isCapped;
}

void IronSourceProvider::ShowVideoForCoin(Text variant)
{
    ShowVideo(IsVideoAvailable(), variant, "");
}

void IronSourceProvider::ShowVideoForCoin(Text variant, Text placement)
{
    ShowVideo(IsVideoAvailable(placement), variant, placement);
}

void IronSourceProvider::ShowVideo(bool isAvailable, Text variant, Text placement)
{
    ZQLogger::Info("IronSourceProvider :: ShowVideoForCoin",
                   placement.empty() ? "" : " :: ", placement);
    if (!isAvailable)
    {
        ZQLogger::Info("IronSourceProvider :: showRewardedVideo FAIL");
        // The method returns nothing, so the caller learns of the failure through this event.
        RaiseLater(FailWhileWathchingVideoEvent);
        return;
    }
    Track(GetVideoRequestEvent, "OnGetVideoRequestEvent", providerTag, variant);
    FalseBackFromBackgroundEvent();
    isVideoShown = true;
    // Without this, a reward left over from an earlier video would make an abandoned one count as
    // watched.
    wasRewarded = false;
    Client().Show(Kind::Video, placement);
    ZQLogger::Info("IronSourceProvider :: showRewardedVideo OK");
}

void IronSourceProvider::OnVideo(Report report, Text detail)
{
    switch (report)
    {
    case Report::Loaded:
        ZQLogger::Info("IronSourceProvider :: VideoAvailabilityChangedEvent :: ", true);
        Track(VideoCachedSuccessfulEvent, "OnVideoCachedSuccessfulEvent", providerTag);
        break;
    case Report::LoadFailed:
        ZQLogger::Info("IronSourceProvider :: VideoAvailabilityChangedEvent :: ", false);
        Track(VideoCachedFailEvent, "OnVideoCachedFailEvent", providerTag);
        break;
    case Report::Opened:
        ZQLogger::Info("IronSourceProvider :: RewardedVideoAdOpenedEvent");
        Track(VideoDisplayEvent, "OnVideoDisplayEvent", providerTag);
        break;
    case Report::Rewarded:
        ZQLogger::Info("IronSourceProvider :: RewardedVideoAdRewardedEvent :: ", detail);
        // Only noted here. DecideOnReward chooses the event once the video has closed.
        wasRewarded = true;
        break;
    case Report::ShowFailed:
        ZQLogger::Info("IronSourceProvider :: VideoFailEvent");
        // Whichever of ShowFailed and Closed comes first takes the flag, so one video cannot end
        // twice.
        if (std::exchange(isVideoShown, false))
        {
            RaiseLater(FailWhileWathchingVideoEvent);
        }
        break;
    case Report::Closed:
        ZQLogger::Info("IronSourceProvider :: RewardedVideoAdClosedEvent");
        if (std::exchange(isVideoShown, false))
        {
            StartRoutine(DecideOnReward());
        }
        break;
    default:
        break;
    }
}

/// The reward may be reported after the end.
Routine IronSourceProvider::DecideOnReward()
{
    constexpr int points = 1;

    // The flag is read after the wait and not before it: a video closed at 10.0 s and rewarded at
    // 10.4 s still succeeds, at about 11 s.
    co_await RealSeconds(1);
    if (wasRewarded)
    {
        VideoWatchedWithSuccessEvent(points);
    }
    else
    {
        VideoWatchingCaneceledEvent();
    }
}

// --- The banner

bool IronSourceProvider::ShowBanner(BannerPosition /*position*/)
{
    WarnWithoutConsent();
    if (isBannerCaching)
    {
        return false;
    }
    shouldHideBanner = false;
    // A banner that was hidden stays loaded, so it comes back without a new load. Otherwise it
    // becomes visible only with the Loaded report.
    if (isBannerCached)
    {
        isBannerVisible = true;
        Client().Show(Kind::Banner, "");
    }
    else
    {
        isBannerCaching = true;
        Client().CreateBanner({});
    }
    return true;
}

bool IronSourceProvider::HideBanner()
{
    if (isBannerCaching)
    {
        // There is nothing to hide yet, so the wish is kept until OnBanner receives Loaded. A
        // failed load drops it.
        shouldHideBanner = true;
    }
    else if (isBannerCached)
    {
        TakeBannerAway();
    }
    return true;
}

// Hides the banner without destroying it: isBannerCached stays true, which lets ShowBanner bring
// it back. The flag goes down first because ReportHiddenBanner reads it at the end of the frame.
void IronSourceProvider::TakeBannerAway()
{
    isBannerVisible = false;
    Client().HideBanner();
    StartRoutine(ReportHiddenBanner());
}

Routine IronSourceProvider::ReportHiddenBanner()
{
    co_await EndOfFrame();
    if (!isBannerVisible) // else somebody has asked for it again
    {
        ZQLogger::Info("IronSourceProvider OnBannerHide");
        BannerHideEvent();
    }
}

void IronSourceProvider::OnBanner(Report report)
{
    switch (report)
    {
    case Report::Loaded:
        isBannerCaching = false;
        isBannerCached = true;
        // A loaded banner counts as visible at first, even if it is to go. A kept wish to hide it
        // then takes the usual way, with its event.
        isBannerVisible = true;
        if (std::exchange(shouldHideBanner, false))
        {
            TakeBannerAway();
        }
        break;
    case Report::LoadFailed:
        // Everything goes back to the initial state, so that the next ShowBanner creates a new
        // banner.
        Client().DestroyBanner();
        isBannerCaching = false;
        isBannerCached = false;
        isBannerVisible = false;
        shouldHideBanner = false;
        BannerIsNotShownEvent();
        break;
    case Report::Clicked:
        ClickOnBannerEvent("IronSource");
        break;
    default:
        break;
    }
}
