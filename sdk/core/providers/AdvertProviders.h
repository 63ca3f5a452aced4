#pragma once

#include "engine/core/Event.h"
#include "sdk/core/SdkTypes.h"

#include <string>

/// What a provider of adverts can offer beside `IProvider`. A variant is the name of the sequence
/// through which it was asked, a location or placement that of a place for adverts. Events with a
/// text carry the provider's tag.

// --- Interstitials and more games

class IAdsProvider
{
public:
    virtual ~IAdsProvider() = default;

    /// True when the advert shows now. One of the events follows then, once, in a later moment.
    virtual bool ShowAd(const std::string& variant) = 0;
    virtual bool ShowMoreGames(const std::string& variant) = 0;
    virtual bool IsAdShowed() const = 0;

    /// The core no longer waits for one of the events: whatever was on the screen is over, and the
    /// game has its touches back.
    virtual void ForgetAd() {}

    engine::Event<> EndOfAdEvent;
    engine::Event<> AdFailEvent;
    engine::Event<> EndOfMoreGamesEvent;
};

class ILocationAdsProvider
{
public:
    virtual ~ILocationAdsProvider() = default;
    virtual bool ShowAdWithLocation(const std::string& location) = 0;
    virtual bool ShowMoreGamesWithLocation(const std::string& location) = 0;
};

/// Shows adverts in a share of all cases, 0 to 1, and something else in the others.
class IPercentageAds
{
public:
    virtual ~IPercentageAds() = default;
    virtual bool ShowPercentageBanner(float percentage, BannerPosition position) = 0;
    virtual bool ShowPercentageAd(float percentage) = 0;
    virtual bool ShowPercentageMoreGames(float percentage) = 0;
};

class ICachedInterstitial
{
public:
    virtual ~ICachedInterstitial() = default;
    virtual void CacheInterstitial(const std::string& variant) = 0;
    virtual bool IsInterstitialCached() = 0;
};

/// Can take an advert off the screen.
class IKillShowedAd
{
public:
    virtual ~IKillShowedAd() = default;
    virtual void KillShowedAd() = 0;
};

class IInterstitialTracking
{
public:
    virtual ~IInterstitialTracking() = default;

    engine::Event<const std::string& /*tag*/, const std::string& /*variant*/>
        GetInterstitialRequestEvent;
    engine::Event<const std::string&> InterstitialCachedSuccessfulEvent;
    engine::Event<const std::string&> InterstitialCachedFailEvent;
    engine::Event<const std::string&> InterstitialDisplayEvent;
    engine::Event<const std::string&> InterstitialClickedEvent;
};

// --- Banners

class IBannerProvider
{
public:
    virtual ~IBannerProvider() = default;

    /// True when the provider takes the request; it may still report later that nothing shows.
    virtual bool ShowBanner(BannerPosition position) = 0;
    virtual bool HideBanner() = 0;
    virtual bool IsBannerShowed() const = 0;

    engine::Event<const std::string&> ClickOnBannerEvent;
    engine::Event<> BannerHideEvent;       ///< it has left the screen, for whatever reason
    engine::Event<> BannerIsNotShownEvent; ///< it failed after the request was taken

    bool IsBannerEnable = true;
};

class ILocationBannersProvider
{
public:
    virtual ~ILocationBannersProvider() = default;
    virtual bool ShowBannerWithLocation(const std::string& location, BannerPosition position) = 0;
};

// --- Rewarded videos

/// When a provider knows whether it has a video.
enum class PMVideoAvailability
{
    instant = 0,
    after_cache = 1,
    impossible_to_verify = 2, ///< never
};

class IVideoAds
{
public:
    virtual ~IVideoAds() = default;

    virtual PMVideoAvailability Availability() const = 0;
    virtual bool IsVideoAvailable() = 0;
    virtual void CacheVideo(const std::string& variant) = 0;

    /// Exactly one of the events follows.
    virtual void ShowVideoForCoin(const std::string& variant) = 0;

    /// Nobody waits for one of them any more: as `IAdsProvider::ForgetAd`.
    virtual void ForgetVideo() {}

    engine::Event<int /*points*/> VideoWatchedWithSuccessEvent;
    engine::Event<> FailWhileWathchingVideoEvent;
    engine::Event<> VideoWatchingCaneceledEvent;

    bool IsVideoEnable = true;
};

/// Has videos by placement; their outcome comes through `IVideoAds`.
class IVideoLocation
{
public:
    virtual ~IVideoLocation() = default;
    virtual bool IsVideoAvailable(const std::string& placement) = 0;
    virtual void CacheVideo(const std::string& variant, const std::string& placement) = 0;
    virtual void ShowVideoForCoin(const std::string& variant, const std::string& placement) = 0;
};

class IManyPlacementsVideo
{
public:
    virtual ~IManyPlacementsVideo() = default;
    virtual bool AreAllPlacementCached() = 0;
};

class IVideoTracking
{
public:
    virtual ~IVideoTracking() = default;

    engine::Event<const std::string& /*tag*/, const std::string& /*variant*/> GetVideoRequestEvent;
    engine::Event<const std::string&> VideoCachedSuccessfulEvent;
    engine::Event<const std::string&> VideoCachedFailEvent;
    engine::Event<const std::string&> VideoDisplayEvent;
    engine::Event<const std::string&> VideoClickEvent;
};

// --- Offer walls

class IOfferWallProvider
{
public:
    virtual ~IOfferWallProvider() = default;

    virtual void ShowOfferWall() = 0;

    /// One answer follows each question: points, or the failure to get them.
    virtual void GetOfferWallPoints() = 0;

    engine::Event<> OfferwallDisplayEvent;
    engine::Event<> EndOfOfferWallEvent;
    engine::Event<> FailWhileOfferWallEvent;
    engine::Event<int /*points*/> EarnOfferWallRewardEvent;
    engine::Event<int /*points*/, const std::string& /*tag*/> GetOfferWallPointsEvent;
    engine::Event<> FailToGetOfferWallPointsEvent;
};
