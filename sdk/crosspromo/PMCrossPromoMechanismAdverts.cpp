/*
 * Chooses, loads and shows interstitials, banners and screen ads. A request takes the next
 * application from the location's campaign, DownloadCreative loads its picture, and the creative's
 * type leads to TakeInterstitial, TakeBanner or TakeScreenAd, which keep the picture or hand it to
 * the display object. That object's events come back through handlers that drop a used picture
 * from its cache and tell the outside. Interstitials to be shown share one deadline; banners share
 * showingBanner and hideBanner, so that at most one banner meant for the screen is on its way.
 */
#include "engine/core/Time.h"
#include "engine/render/Texture.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PictureDownload.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/PMAdTracker.h"

using namespace engine;

namespace
{

constexpr const char* providerTag = "AA";
constexpr double interstitialPatience = 8; ///< s, for its picture to arrive

// Types without a case of their own, rect among them, count as interstitials; the switch at the
// end of DownloadCreative has to divide them the same way.
PMImpressionType ImpressionTypeOf(PMCrossPromoCreativeType type)
{
    switch (type)
    {
    case PMCrossPromoCreativeType::banner:
        return PMImpressionType::cross_promo_banner;
    case PMCrossPromoCreativeType::screen_ad:
        return PMImpressionType::screen_ad;
    default:
        return PMImpressionType::cross_promo_interstitial;
    }
}

bool IsInterstitial(PMCrossPromoCreativeType type)
{
    return ImpressionTypeOf(type) == PMImpressionType::cross_promo_interstitial;
}

/// Whose advert comes next; null without a campaign, or when it has none of that type.
PMCrossPromoApplicationPointer NextApp(PMCrossPromoCampaign* campaign,
                                       PMCrossPromoCreativeType type)
{
    return campaign != nullptr ? campaign->GetNextCrossPromo(type) : nullptr;
}

std::string LastAdVariant()
{
    return PlatformPluginManager::LastAd()->Variant();
}

std::string LastBannerVariant()
{
    return PlatformPluginManager::LastBanner()->Variant();
}

} // namespace

// A kept picture is checked against the present campaigns each time, since a new document may have
// changed them. An entry that fails the check stays in the cache until it is replaced or erased.
// The pointer leads into the map and ends with its entry.
const PMCrossPromoMechanism::CachedCreative* PMCrossPromoMechanism::FindValid(const Cache& cache,
                                                                              Text location) const
{
    const auto cached = cache.find(location);
    const PMCrossPromoCampaign* campaign = FindCampaign(location);
    const bool isValid = cached != cache.end() && campaign != nullptr &&
                         campaign->CanShowApp(*cached->second.creative->app);
    return isValid ? &cached->second : nullptr;
}

// --- Interstitials

void PMCrossPromoMechanism::CacheInterstitial(Text location, Text variant)
{
    if (IsCachedInterstitial(location))
    {
        // Told before this call returns, without a new request, so a listener has to be subscribed
        // beforehand.
        InterstitialCacheFinnishedEvent(location);
        return;
    }
    const App app = NextApp(FindCampaign(location), PMCrossPromoCreativeType::rect);
    if (app == nullptr)
    {
        InterstitialCacheFailEvent(location);
        return;
    }
    RequestInterstitial(app, location, variant, Purpose::Cache);
}

void PMCrossPromoMechanism::ShowInterstitial(Text location)
{
    ZQLogger::Info("PMCrossPromoMechanism :: ShowInterstitial");
    if (const CachedCreative* cached = FindValid(cachedInterstitials, location))
    {
        const CachedCreative shown = *cached; // it may leave the cache while it is being shown
        Display(shown.creative, location, shown.texture);
        return;
    }
    const App app = NextApp(FindCampaign(location), PMCrossPromoCreativeType::rect);
    if (app == nullptr)
    {
        FailInterstitial(location);
        return;
    }
    // The variant comes from the last ad here, whereas CacheInterstitial gets it from its caller.
    // A picture loaded this way is shown directly and does not enter the cache.
    RequestInterstitial(app, location, LastAdVariant(), Purpose::Show);
}

void PMCrossPromoMechanism::RequestInterstitial(const App& app, Text location, Text variant,
                                                Purpose purpose)
{
    const Creative creative = app->GetCreative();
    PMAdTracker::Instance().TrackRequest(providerTag, PMAdType::interstitial, app->appId, variant,
                                         creative->id);
    StartRoutine(DownloadCreative({creative, location, purpose}));
}

void PMCrossPromoMechanism::TakeInterstitial(const Request& request, Picture texture)
{
    if (request.purpose == Purpose::Show)
    {
        if (texture != nullptr)
        {
            Display(request.creative, request.location, std::move(texture));
        }
        else
        {
            FailInterstitial(request.location);
        }
    }
    else if (texture != nullptr)
    {
        // Stored before the event, so a listener that shows the interstitial at once finds it.
        cachedInterstitials[request.location] = {request.creative, std::move(texture)};
        InterstitialCacheFinnishedEvent(request.location);
    }
    else
    {
        InterstitialCacheFailEvent(request.location);
    }
}

void PMCrossPromoMechanism::Display(const Creative& creative, Text location, Picture texture)
{
    if (crossPromoObj == nullptr)
    {
        FailInterstitial(location);
        return;
    }
    // Comes after the check above, because FailInterstitial raises this event itself and it would
    // otherwise be raised twice.
    TouchesDisableEvent();
    if (crossPromoObj->ShowInterstitial(creative, location, std::move(texture)))
    {
        PMAdTracker::Instance().TrackDisplay(providerTag, PMAdType::interstitial,
                                             creative->app->appId, LastAdVariant(), creative->id);
    }
}

void PMCrossPromoMechanism::FailInterstitial(Text location)
{
    TouchesDisableEvent(); // each end of an interstitial gives them back
    InterstitialFailEvent(location);
}

// --- Banners

void PMCrossPromoMechanism::CacheBanner(Text location)
{
    if (IsCachedBanner(location))
    {
        BannerCacheFinnishedEvent(location);
        return;
    }
    const App app = NextApp(FindCampaign(location), PMCrossPromoCreativeType::banner);
    if (app == nullptr)
    {
        BannerCacheFailEvent(location);
        return;
    }
    RequestBanner(app, location, Purpose::Cache);
}

void PMCrossPromoMechanism::ShowBanner(Text location)
{
    ZQLogger::Info("PMCrossPromoMechanism :: Banner");
    const bool isOnScreen =
        crossPromoObj != nullptr && crossPromoObj->IsShown(PMCrossPromoCreativeType::banner);
    // One banner serves repeated calls. Show, hide and show again while the picture loads makes a
    // single request: the last call takes back the wish to hide, and the banner appears at the
    // location of the first.
    if (showingBanner || isOnScreen)
    {
        hideBanner = false; // the one that is there, or on its way, will do
        return;
    }
    if (const CachedCreative* cached = FindValid(cachedBanners, location))
    {
        const CachedCreative shown = *cached;
        DisplayBanner(shown.creative, location, shown.texture, false);
        return;
    }
    const App app = NextApp(FindCampaign(location), PMCrossPromoCreativeType::banner);
    if (app == nullptr)
    {
        BannerFailEvent(location);
        return;
    }
    RequestBanner(app, location, Purpose::Show);
}

void PMCrossPromoMechanism::ReloadBanner(Text location, const PMCrossPromoApplication& lastApp)
{
    ZQLogger::Info("PMCrossPromoMechanism :: ReloadBanner");
    PMCrossPromoCampaign* campaign = FindCampaign(location);
    if (campaign == nullptr)
    {
        BannerFailEvent(location);
        return;
    }
    // Nothing is started while another banner is on its way, and no event is raised then or when
    // the campaign has no successor for lastApp.
    const App app = showingBanner ? nullptr : campaign->GetNextCrossPromoWithBanner(&lastApp);
    if (app != nullptr)
    {
        RequestBanner(app, location, Purpose::Replace);
    }
}

void PMCrossPromoMechanism::RequestBanner(const App& app, Text location, Purpose purpose)
{
    // A request for the cache must not clear the flag of a banner that is already on its way to
    // the screen: true stays true, and false becomes true for Show and Replace.
    showingBanner = showingBanner || purpose != Purpose::Cache;
    const Creative creative = app->GetBanner();
    PMAdTracker::Instance().TrackRequest(providerTag, PMAdType::banner, app->appId,
                                         LastBannerVariant(), creative->id);
    StartRoutine(DownloadCreative({creative, location, purpose}));
}

void PMCrossPromoMechanism::TakeBanner(const Request& request, Picture texture)
{
    // Has to come before the flags below: a picture for the cache may arrive while another banner
    // is being loaded for the screen, and must not end its wait or use up the wish to hide.
    if (request.purpose == Purpose::Cache)
    {
        if (texture == nullptr)
        {
            BannerCacheFailEvent(request.location);
            return;
        }
        cachedBanners[request.location] = {request.creative, std::move(texture)};
        BannerCacheFinnishedEvent(request.location);
        return;
    }
    showingBanner = false;
    const bool isReload = request.purpose == Purpose::Replace;
    // Reads the wish and clears it in one step, so it holds for this banner alone. It is asked
    // before the texture, so a banner nobody wants counts as hidden even if its picture failed to
    // load.
    if (std::exchange(hideBanner, false))
    {
        if (!isReload) // else the one that it was to replace has told already
        {
            BannerHideEvent(request.location);
        }
    }
    else if (texture != nullptr)
    {
        DisplayBanner(request.creative, request.location, std::move(texture), isReload);
    }
    else if (!isReload || !crossPromoObj->IsDisplayed())
    {
        // A replacement that fails is reported only when nothing is displayed; otherwise the
        // display goes on as it is. The test can rely on the display object, as a replacement
        // starts from that object's click event.
        BannerFailEvent(request.location);
    }
}

void PMCrossPromoMechanism::DisplayBanner(const Creative& creative, Text location, Picture texture,
                                          bool isReload)
{
    if (crossPromoObj == nullptr)
    {
        BannerFailEvent(location);
        return;
    }
    if (crossPromoObj->ShowBanner(creative, location, std::move(texture), isReload))
    {
        PMAdTracker::Instance().TrackDisplay(providerTag, PMAdType::banner, creative->app->appId,
                                             LastBannerVariant(), creative->id);
    }
}

void PMCrossPromoMechanism::HideBanner()
{
    // Remembered only while a banner is on its way. Set without one, the wish would wait for the
    // next banner and swallow it as soon as its picture arrived.
    hideBanner = showingBanner;
    if (crossPromoObj != nullptr)
    {
        crossPromoObj->HideBanner();
    }
}

// --- Screen ads

void PMCrossPromoMechanism::ShowScreenAd(Text location)
{
    ZQLogger::Info("PMCrossPromoMechanism :: ShowScreenAd :: ", location);
    PMCrossPromoCampaign* campaign = FindCampaign(location);
    // No campaign at the location means silence, while a campaign without a screen ad raises
    // ScreenAdFailEvent.
    if (campaign == nullptr)
    {
        return;
    }
    if (const App app = campaign->GetNextCrossPromo(PMCrossPromoCreativeType::screen_ad))
    {
        StartRoutine(DownloadCreative({app->GetScreenAd(), location, Purpose::Show}));
    }
    else
    {
        ScreenAdFailEvent(location);
    }
}

void PMCrossPromoMechanism::TakeScreenAd(const Request& request, Picture texture)
{
    if (texture == nullptr || crossPromoObj == nullptr)
    {
        ScreenAdFailEvent(request.location);
        return;
    }
    crossPromoObj->ShowScreenAd(request.creative, request.location, std::move(texture));
}

void PMCrossPromoMechanism::HideScreenAd()
{
    if (crossPromoObj != nullptr)
    {
        crossPromoObj->HideScreenAd();
    }
}

// --- Loading

Routine PMCrossPromoMechanism::DownloadCreative(Request request)
{
    const PMCrossPromoCreative& creative = *request.creative;
    PMActivityTracker::Instance().TrackAppRequest(creative.app->appId,
                                                  ImpressionTypeOf(creative.type));
    const auto download = PictureDownload::Start(creative.link, {.mayBeFile = isDocumentLocal});
    ZQLogger::Info("PMCrossPromoMechanism START DOWNLOAD interstitial for ", creative.app->appId,
                   " and URL=", download->Url(), " type?=", creative.type);
    if (request.purpose == Purpose::Show && IsInterstitial(creative.type))
    {
        // The player has gone on by then: an advert that late would only disturb.
        interstitialDeadline = Time::Real() + interstitialPatience;
        // Asked for at 100 s, the deadline is 108: a picture that arrives at 103 goes on, one
        // still missing at 108 fails. CancelInterstitial sets the deadline to 0, which ends the
        // wait at the next check.
        co_await Until([&] { return download->IsDone() || Time::Real() >= interstitialDeadline; });
        // The time is tested rather than the download, so a cancelled request fails even if its
        // picture has just arrived.
        if (Time::Real() >= interstitialDeadline)
        {
            FailInterstitial(request.location);
            co_return;
        }
    }
    // Pictures for the cache, banners and screen ads do their whole waiting here, without the
    // deadline.
    co_await download;

    Picture texture = download->Take();
    switch (creative.type)
    {
    case PMCrossPromoCreativeType::banner:
        TakeBanner(request, std::move(texture));
        break;
    case PMCrossPromoCreativeType::screen_ad:
        TakeScreenAd(request, std::move(texture));
        break;
    default:
        TakeInterstitial(request, std::move(texture));
        break;
    }
}

// --- What the display object tells

void PMCrossPromoMechanism::ConnectDisplayObject()
{
    using Self = PMCrossPromoMechanism;
    // Click and close end an interstitial alike, so both go to one handler. The display object
    // must exist, and this runs once for it, since a second call would subscribe the handlers
    // again.
    crossPromoObj->InterstitialClickEvent.Add(this, &Self::OnInterstitialEnd);
    crossPromoObj->InterstitialCloseEvent.Add(this, &Self::OnInterstitialEnd);
    crossPromoObj->InterstitialFailEvent.Add(this, &Self::OnInterstitialFail);
    crossPromoObj->BannerClickEvent.Add(this, &Self::OnBannerClicked);
    crossPromoObj->BannerFailEvent.Add(this, &Self::OnBannerFail);
    crossPromoObj->BannerHideEvent.Add(this, &Self::OnBannerHide);
    crossPromoObj->ScreenAdFailEvent.Add(this, &Self::OnScreenAdFail);
    crossPromoObj->ScreenAdHideEvent.Add(this, &Self::OnScreenAdHide);
}

void PMCrossPromoMechanism::OnInterstitialEnd(Text location, const PMCrossPromoApplication&)
{
    // Erased before the event, so a listener that calls CacheInterstitial at once gets a new
    // picture instead of the one just used. Without an entry, as after a direct show, this does
    // nothing.
    cachedInterstitials.erase(location);
    InterstitialFinnishedEvent(location);
}

void PMCrossPromoMechanism::OnInterstitialFail(Text location, const PMCrossPromoApplication&)
{
    cachedInterstitials.erase(location);
    InterstitialFailEvent(location);
}

void PMCrossPromoMechanism::OnBannerClicked(Text location, const PMCrossPromoApplication& app)
{
    cachedBanners.erase(location);
    BannerClickedEvent(location);
    ReloadBanner(location, app);
}

void PMCrossPromoMechanism::OnBannerFail(Text location, const PMCrossPromoApplication&)
{
    // Dropped before the event here too, so a listener that asks for the banner again starts a new
    // choice.
    cachedBanners.erase(location);
    BannerFailEvent(location);
}

void PMCrossPromoMechanism::OnBannerHide(Text location, const PMCrossPromoApplication&)
{
    cachedBanners.erase(location);
    BannerHideEvent(location);
}

void PMCrossPromoMechanism::OnScreenAdFail(Text location, const PMCrossPromoApplication&)
{
    // Screen ads are not cached, so there is no entry to drop.
    ScreenAdFailEvent(location);
}

void PMCrossPromoMechanism::OnScreenAdHide(Text location, const PMCrossPromoApplication&)
{
    ScreenAdHideEvent(location);
}
