/*
 * Passes the game's wishes for banners, screen adverts, videos and offer walls on to the parts
 * that carry them out. Each of these parts may be absent: most calls then do nothing, while a
 * video or an offer wall reports a failure so that the game is not left waiting. Videos and offer
 * walls first ask IsShowingAdsPossible; banners and screen adverts are handed on without that
 * question. Caching a video runs as a routine, one for each variant.
 */
#include "engine/core/Time.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"

#include <algorithm>

using namespace engine;

namespace
{

// Thanks to this the three getters do not return null, even before the manager exists, and a
// caller can ask for the name straight away, as BlockAllAds does.
AdEntry OrEmpty(AdEntry ad)
{
    return ad != nullptr ? ad : std::make_shared<Ad>("Empty");
}

} // namespace

AdEntry PlatformPluginManager::LastAd()
{
    return OrEmpty(instance != nullptr ? instance->lastAd : nullptr);
}

AdEntry PlatformPluginManager::LastBanner()
{
    return OrEmpty(instance != nullptr && instance->bannersMechanism != nullptr
                       ? instance->bannersMechanism->GetActualBanner()
                       : nullptr);
}

AdEntry PlatformPluginManager::LastVideo()
{
    return OrEmpty(instance != nullptr && instance->freePoints != nullptr
                       ? instance->freePoints->GetActualVideo()
                       : nullptr);
}

// --- Banners

void PlatformPluginManager::ShowBanner(BannerPosition position)
{
    ShowBannerWithVariant("DEFAULT", position);
}

void PlatformPluginManager::ShowBannerWithVariant(Text bannerVariant, BannerPosition position)
{
    WarnWithoutAdvertConsent();
    if (bannersMechanism != nullptr)
    {
        bannersMechanism->ShowBannerWithVariant(bannerVariant, position);
    }
}

void PlatformPluginManager::HideBanner()
{
    if (bannersMechanism != nullptr)
    {
        bannersMechanism->HideBanner();
    }
}

void PlatformPluginManager::HideBannerIfShowed()
{
    if (bannersMechanism != nullptr)
    {
        bannersMechanism->HideBannerIfShowed();
    }
}

void PlatformPluginManager::BannerCanBeShowed()
{
    if (bannersMechanism != nullptr)
    {
        bannersMechanism->BannerCanBeShowed();
    }
}

// --- The cross-promotion's advert on the screen

void PlatformPluginManager::ShowScreenAd()
{
    WarnWithoutAdvertConsent();
    if (crossPromo != nullptr)
    {
        AfterCrossPromoStart(&PlatformPluginManager::ShowDefaultScreenAd);
    }
}

void PlatformPluginManager::ShowDefaultScreenAd()
{
    // Runs through AfterCrossPromoStart, and relies on ShowScreenAd having tested the pointer.
    crossPromo->ShowScreenAd("DEFAULT");
}

void PlatformPluginManager::HideScreenAd()
{
    if (crossPromo != nullptr)
    {
        AfterCrossPromoStart(&PlatformPluginManager::HideDefaultScreenAd);
    }
}

void PlatformPluginManager::HideDefaultScreenAd()
{
    crossPromo->HideScreenAd();
}

// --- Rewarded videos and offer walls

void PlatformPluginManager::InitVideoProviders()
{
    if (freePoints != nullptr)
    {
        freePoints->InitProviders();
    }
}

bool PlatformPluginManager::IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching)
{
    // In review, videos count as unavailable unless the matrix enables them. TryCacheUntilSuccess
    // asks here too, so it keeps trying without reaching the networks while they are hidden.
    const bool isHidden = IsInReview() && !IsFunctionalityEnable(PMFunctionality::videos);
    return !isHidden && freePoints != nullptr &&
           freePoints->IsAnyVideoAdAvailable(variant, isVideoCaching);
}

void PlatformPluginManager::ShowVideoForCoin(Text variant, bool ignoreBlockAllAds,
                                             const std::optional<std::string>& placement)
{
    WarnWithoutAdvertConsent();
    if (freePoints == nullptr || !IsShowingAdsPossible({.functionality = PMFunctionality::videos,
                                                        .ignoreBlockAllAds = ignoreBlockAllAds}))
    {
        // The failure is reported at the end of the frame, so the caller has returned before it
        // hears of it. ShowOfferWall, in contrast, reports its failure within the call.
        StartRoutine(WaitForVideoFail());
        return;
    }
    HideBannerIfShowed();
    freePoints->ShowVideoForCoin(variant, placement);
}

Routine PlatformPluginManager::WaitForVideoFail()
{
    co_await EndOfFrame();
    OnFailWhileWathchingVideo();
}

void PlatformPluginManager::CacheVideo(Text variant)
{
    WarnWithoutAdvertConsent();
    // The reference points into the map, so the assignment below replaces the stored handle. A
    // second request for a variant ends the running loop and starts a new one, which tries at
    // once; other variants go on undisturbed.
    engine::RoutineHandle& trying = videoCaching[variant];
    StopRoutine(trying); // many who ask are served by one
    trying = StartRoutine(TryCacheUntilSuccess(variant));
}

Routine PlatformPluginManager::TryCacheUntilSuccess(std::string variant)
{
    constexpr float shortestDelay = 0.5f; // s; each try asks the networks

    // The question itself asks for caching through its second argument, and it comes before the
    // delay is looked at, so there is one try even with a delay of 0. A delay of 0.1 waits 0.5 s
    // between tries, one of 1.5 waits 1.5 s. The delay is read anew in each round, so a new config
    // reaches loops that are already running.
    while (!IsAnyVideoAdAvaileable(variant, true) && autoCacheDelay > 0)
    {
        co_await RealSeconds(std::max(autoCacheDelay, shortestDelay));
    }
}

void PlatformPluginManager::ShowOfferWall(Text variant)
{
    if (freePoints != nullptr &&
        IsShowingAdsPossible({.functionality = PMFunctionality::offer_walls}))
    {
        freePoints->ShowOfferWall(variant);
    }
    else
    {
        OnFailWhileShowingOfferWall();
    }
}

void PlatformPluginManager::GetOfferWallPoints(Text variant)
{
    if (freePoints != nullptr)
    {
        freePoints->GetOfferWallPoints(variant);
    }
}

// --- Blocking

void PlatformPluginManager::BlockAllAds()
{
    // The block is set first, so that no new advert passes the gate while the present one is being
    // taken down.
    blockAllAds = true;
    HideBannerIfShowed();
    if (!adShowed.IsBlocked())
    {
        return;
    }
    ZQLogger::Info("You still display ad ", LastAd()->Name(),
                   " if possible PluginManager will kill this");
    // Only an owner that supports killing has its advert closed; any other advert stays until it
    // ends by itself. The cast also yields null when nobody owns the screen.
    if (auto* provider = dynamic_cast<IKillShowedAd*>(screenOwner.Get()))
    {
        provider->KillShowedAd();
    }
}

void PlatformPluginManager::DisableTouchesforTesterGUI()
{
    // The exchange lets only a real change through, so repeated calls raise the event once.
    // EnableTouchesforTesterGUI works the same way, and does nothing unless the touches were taken
    // here before.
    if (instance != nullptr && !std::exchange(instance->areTouchesTaken, true))
    {
        instance->OnDisableAllTouches();
    }
}

void PlatformPluginManager::EnableTouchesforTesterGUI()
{
    if (instance != nullptr && std::exchange(instance->areTouchesTaken, false))
    {
        instance->OnEnableAllTouches();
    }
}
