/*
 * Decides whether an advert or a banner may appear at this moment. IsShowingAdsPossible answers
 * for adverts, videos, offer walls and more games, IsShowingBannerPossible for banners; both rest
 * on the started state, the purchase block, the advert now on the screen and the age of the
 * session. The questions change nothing and can be asked at any time. The remaining methods set
 * what is asked about: the purchase block, the game state and the time of the last advert.
 */
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/net/Network.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"

using namespace engine;

namespace
{

constexpr const char* adsOffKey = "PM_BLOCK_ADS_AFTER_INAPP"; // 1 for good once the player has paid

/// Says why there is no advert.
template <class... Pieces>
bool Refuse(const Pieces&... reason)
{
    // The result is false in every case, so that a check can end in "return Refuse(...)" or
    // "condition || Refuse(...)".
    ZQLogger::Info(reason...);
    return false;
}

} // namespace

bool PlatformPluginManager::AreAdsOff()
{
    return Preferences().GetInt(adsOffKey) == 1;
}

void PlatformPluginManager::BlockAdsAfterBuyingInapp()
{
    Preferences().SetInt(adsOffKey, 1);
}

bool PlatformPluginManager::IsVideoDisplayed() const
{
    return freePoints != nullptr && freePoints->IsDisplayed();
}

bool PlatformPluginManager::IsShowingAdsPossible(const AdvertRequest& request) const
{
    const bool isVideo = request.functionality == PMFunctionality::videos;
    const bool isMoreGames = request.functionality == PMFunctionality::more_games;

    ZQLogger::Info("Actual Version=", PlistLocalConfig::Instance().ActualAppVersion(),
                   " actualVerionOnAppstore=", RemoteConfig::Instance().ActualVersionOnAppstore);
    if (IsVideoDisplayed())
    {
        return Refuse(
            "Now VIDEO AD or OFFER WALL is displayed must wait some time before this will hide");
    }
    // A purchase stops neither videos nor more games. Offer walls do count as adverts here and
    // stop.
    if (!isVideo && !isMoreGames && AreAdsOff())
    {
        return Refuse("IsShowingBannerPossible FALSE, block ads after inapp");
    }
    if (!World::Current().Outside().network->IsReachable())
    {
        return Refuse("There is no Internet");
    }
    if (!HasStarted())
    {
        return false;
    }
    // The functionality matrix matters here only while the version is in review. Afterwards an
    // entry set to FALSE does not stop an advert in this method, whereas banners obey the matrix
    // at all times.
    if (!isMoreGames && !request.alwaysShow && IsInReview() &&
        !IsFunctionalityEnable(request.functionality))
    {
        return Refuse("In this version we will not show any ads.");
    }
    if (adShowed.IsBlocked())
    {
        return Refuse("Now Ad is displayed must wait some time before ad will hide");
    }
    if (!isMoreGames && !request.ignoreBlockAllAds && blockAllAds)
    {
        return Refuse("Now all ads are blocked, we must wait for unlock of ads");
    }
    // Videos, more games and requests with alwaysShow skip the delays. Offer walls have to sit
    // them out, unless the request says alwaysShow.
    return isVideo || isMoreGames || request.alwaysShow || HaveDelaysPassed();
}

bool PlatformPluginManager::HasStarted() const
{
    if (!RemoteConfig::Instance().XmlWasRead())
    {
        return Refuse("XML was not read, wait for reading xml or error from server");
    }
    return isInitialized || Refuse("Plugin Manager is still not initialized, wiat some moment, "
                                   "initialization in progress.");
}

bool PlatformPluginManager::HaveDelaysPassed() const
{
    const RemoteConfig& config = RemoteConfig::Instance();
    const double pause = Time::Real() - lastTimeOfShowingAd;
    // With DelayBetweenAds at 30 and the last advert at 100 s, a request at 120 s is refused, as
    // only 20 s have passed; one at 130 s gets through.
    if (pause < config.DelayBetweenAds)
    {
        return Refuse("Last ads was displayed ", pause,
                      " time ago, and applicationmust wait more time before next Ad");
    }
    // This compares the clock itself, not the time played, so time spent in the background is not
    // taken off here.
    if (firstFirstLaunch && Time::Real() < config.DelayBeforeFirstAdInFirstSession)
    {
        return Refuse("On first session you must wait ", config.DelayBeforeFirstAdInFirstSession,
                      "before you can see ad");
    }
    if (config.NoAdsInFirstSession && firstSession)
    {
        return Refuse("On first session noads");
    }
    return IsSessionOldEnoughFor("ad");
}

bool PlatformPluginManager::IsSessionOldEnoughFor(const char* advert) const
{
    const float delay = RemoteConfig::Instance().DelayBeforeFirstAd;
    // The saved time from earlier stretches and the running stretch count together. With 20 s
    // saved and 15 s since the last start, 35 s have been played, which satisfies a delay of 30. A
    // delay of zero or less switches the rule off.
    const double played = sessionTime + (Time::Real() - sessionStartTime);
    return delay <= 0 || delay <= played ||
           Refuse("On first session noads and additionly you must wait ", delay,
                  "before you can see ", advert);
}

// Banners have rules of their own: the matrix must allow them, none may be showing already, and
// the first session can hold them back. The network and the pause between adverts are not
// considered.
bool PlatformPluginManager::IsShowingBannerPossible() const
{
    if (IsVideoDisplayed())
    {
        return Refuse(
            "Now VIDEO AD or OFFER WALL is displayed must wait some time before this will hide");
    }
    if (!IsFunctionalityEnable(PMFunctionality::banners))
    {
        return Refuse("IsShowingBannerPossible BANNERS ARE DISABLED");
    }
    if (AreAdsOff())
    {
        return Refuse("IsShowingBannerPossible FALSE, block ads after inapp");
    }
    if (bannersMechanism != nullptr && bannersMechanism->IsBannerShowed())
    {
        return Refuse("IsShowingAdsPossible FALSE, BANNERS Is SHOWED, you can's show banner again");
    }
    if (!HasStarted())
    {
        return false;
    }
    if (adShowed.IsBlocked())
    {
        return Refuse("Now Ad is displayed wait before showing banner");
    }
    if (blockAllAds)
    {
        return Refuse("Now all ads are blocked, we must wait before showing banner");
    }
    const bool isTooEarly = RemoteConfig::Instance().NoAdsInFirstSession && firstSession;
    return !isTooEarly && IsSessionOldEnoughFor("banner");
}

bool PlatformPluginManager::IsInReview() const
{
    // A version above the store's is taken to be one in review: 2.1 against 2.0 is in review, 2.0
    // against 2.0 is not. DoIHaveNewestVersion is true for equal versions too.
    return PlistLocalConfig::Instance().ActualAppVersion() >
           RemoteConfig::Instance().ActualVersionOnAppstore;
}

bool PlatformPluginManager::DoIHaveNewestVersion()
{
    return PlistLocalConfig::Instance().ActualAppVersion() >=
           RemoteConfig::Instance().ActualVersionOnAppstore;
}

bool PlatformPluginManager::IsFunctionalityEnable(PMFunctionality functionality) const
{
    return functionalityMatrix.at(static_cast<std::size_t>(functionality));
}

void PlatformPluginManager::SetGameState(PMGameState state)
{
    // With the parameter set, gameplay is recorded as the main menu, so IsBackgroundAdDue no
    // longer holds adverts back during a level. Nothing is cached on this path.
    if (state == PMGameState::gameplay &&
        PluginManager::GetRemoteParameter("PM_DISABLE_GAMEPLAY_STATE") == "TRUE")
    {
        gameState = PMGameState::main_menu;
        return;
    }
    // The exchange stores the new state before the comparison, so it is kept even when the method
    // returns here. Only a real change to a state other than gameplay goes on to caching;
    // repeating the same state does not load again.
    if (state == std::exchange(gameState, state) || state == PMGameState::gameplay)
    {
        return;
    }
    // Out of a level: there is time to load what may have to stand in for a failed advert.
    if (auto* crossPromotion = providers->Find<ICachedInterstitial>("AA"))
    {
        crossPromotion->CacheInterstitial("save");
        TrackForAWhile(PMActivityType::cache_interstitial, "AA");
    }
}

void PlatformPluginManager::ResetAdsDelay()
{
    // This lifts only the pause between adverts. The rules for the first session still hold.
    lastTimeOfShowingAd = longAgo;
}
