#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "sdk/core/SdkTypes.h"
#include "sdk/mediation/AdSequenceReader.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Transform;
template <class T>
class TypeBuilder;
} // namespace engine

class IBannerProvider;
class IProvider;
class PlatformPluginManager;
class PMProvidersManager;

/// What the core needs of the SDK's other folders. Each interface is implemented by one component,
/// which the core makes by its class name as it starts (`PlatformPluginManager::CreatePart`): it is
/// enough to write the class and to list it in sdk/RegisterTypes.cpp. Until there is one, the core
/// does without it.

// --- Mediation

/// Decides who shows the banner. Class `PMBannersMechanism`.
class IBannersMechanism
{
public:
    virtual ~IBannersMechanism() = default;
    virtual void Initialize(PlatformPluginManager& core) = 0;

    /// Takes the place of an earlier sequence of that variant.
    virtual void AddSequence(const std::string& variant, AdSequencePointer sequence) = 0;
    virtual void AdProvider(const std::string& tag, IBannerProvider& provider) = 0;

    /// The game wants a banner, until it hides it.
    virtual void ShowBannerWithVariant(const std::string& variant, BannerPosition position) = 0;
    virtual void HideBanner() = 0;

    /// Something else needs the screen for a while, and no longer does.
    virtual void HideBannerIfShowed() = 0;
    virtual void BannerCanBeShowed() = 0;

    virtual bool IsBannerShowed() const = 0;
    virtual AdEntry GetActualBanner() const = 0; ///< null before the first one
};

/// Decides who shows a rewarded video or an offer wall. Class `PMFreePointsEarning`.
class IFreePointsEarning
{
public:
    virtual ~IFreePointsEarning() = default;
    virtual void Initialize(PMProvidersManager& providers) = 0;

    /// Takes in all providers that run, and one that was started later.
    virtual void InitProviders() = 0;
    virtual void AddNewProvider(const std::string& tag, IProvider& provider) = 0;

    virtual void AddVideoAdsSequence(const std::string& variant, const std::string& sequence) = 0;
    virtual void AddOfferWallsSequence(const std::string& variant, const std::string& sequence) = 0;

    virtual bool IsAnyVideoAdAvailable(const std::string& variant, bool isVideoCaching) = 0;
    virtual void ShowVideoForCoin(const std::string& variant,
                                  const std::optional<std::string>& placement) = 0;
    virtual void ShowOfferWall(const std::string& variant) = 0;
    virtual void GetOfferWallPoints(const std::string& variant) = 0;

    virtual bool IsDisplayed() const = 0;       ///< a video or an offer wall is on the screen
    virtual AdEntry GetActualVideo() const = 0; ///< null without one

    engine::Event<const std::string& /*tag*/> VideoWillShowEvent;
    engine::Event<int /*points*/> VideoWatchedWithSuccessEvent;
    engine::Event<> VideoWatchingCaneceledEvent;
    engine::Event<> FailWhileWathchingVideoEvent;
    engine::Event<> FailWhileShowingOfferWallEvent;
    engine::Event<int /*points*/> EarnPointsByOfferWallEvent;
    engine::Event<int /*points*/, const std::string& /*tag*/> GetOfferWallPointsEvent;
    engine::Event<int /*points*/> GetAllOfferWallPointsEvent;
    engine::Event<> FailToGetOfferWallPointsEvent;
};

enum class PMAdType
{
    interstitial = 0,
    banner = 1,
    interactive_icon = 2,
    video = 3,
    moreGames = 4,
};

void Describe(engine::TypeBuilder<PMAdType>& type);

/// Counts and reports the adverts that players see. Class `PMAdTracker`.
class IAdTracker
{
public:
    using Text = const std::string&;

    virtual ~IAdTracker() = default;
    virtual void Initialize() = 0;

    /// @param promotedApp, creative of a cross-promotion; empty otherwise
    virtual void TrackRequest(Text provider, PMAdType, Text promotedApp, Text variant,
                              Text creative) = 0;
    virtual void TrackDisplay(Text provider, PMAdType, Text promotedApp, Text variant,
                              Text creative) = 0;
    virtual void TrackClick(Text provider, PMAdType, Text promotedApp, Text variant,
                            Text creative) = 0;
};

enum class PMActivityType
{
    init_provider = 0,
    show_interstitial = 1,
    show_banner = 2,
    show_video = 3,
    cache_interstitial = 4,
    cache_banner = 5,
    cache_video = 6,
};

void Describe(engine::TypeBuilder<PMActivityType>& type);

/// Knows what the SDK is doing right now, for those who test it. Class `PMActivityTracker`.
class IActivityTracker
{
public:
    virtual ~IActivityTracker() = default;
    virtual int StartTrackPluginActivityAndGetId(PMActivityType type, const std::string& tag) = 0;
    virtual void StopTrackPluginActivity(PMActivityType type, const std::string& tag) = 0;
    virtual void StopTrackPluginActivity(int activityId) = 0;

    /// The adverts of late, the latest one last; empty before the first.
    virtual std::vector<std::string> Last10AdsDisplayed() const = 0;
};

// --- Cross-promotion

/// Shows the publisher's other games. It starts with its provider.
class ICrossPromoMechanism
{
public:
    virtual ~ICrossPromoMechanism() = default;

    virtual bool IsAfterInitialization() const = 0;
    engine::Event<> CrossPromoAfterInitEvent;

    /// Parameters that take the place of the remote configuration's.
    engine::Event<const TextDictionary&> ConfigUpdateEvent;
    engine::Event<> InterstitialWillShowEvent;

    /// Loads the configuration from an address, which is kept; not from an empty one.
    virtual void RefreshConfig(const std::string& url) = 0;
    virtual engine::DateTime LastRefreshTime() const = 0;

    /// The first configuration has arrived.
    virtual void InitFirstAd(bool blockAllAds) = 0;

    virtual void ShowScreenAd(const std::string& location) = 0;
    virtual void HideScreenAd() = 0;
};

/// The provider "AA" for the cross-promotion's adverts, beside `IProvider`. It tracks its adverts
/// itself. Class `PMCrossPromoProvider`.
class ICrossPromoProvider
{
public:
    virtual ~ICrossPromoProvider() = default;

    /// In place of `IProvider::Initialize`; starts the mechanism if need be, and gives it.
    virtual ICrossPromoMechanism& InitializeOnStart(engine::Transform& parent) = 0;
};

/// Icons of other games in the game's own screens; places in pixels, times in s. Class
/// `PMInteractiveIconsManager`.
class IInteractiveIconsManager
{
public:
    virtual ~IInteractiveIconsManager() = default;
    virtual void Initialize() = 0;
    virtual void LoadRemoteIconsList(const std::string& url) = 0;

    /// Loads the list again and again; 0 for never.
    virtual void SetRefreshTime(float seconds) = 0;

    virtual void RegisterIconPlace(int x, int y, int iconSize) = 0;
    virtual void RegisterSceneInteractiveIcon(int iconId) = 0;
    virtual void UnregisterIconPlace(int x, int y, float timeToHide) = 0;
    virtual void UnregisterSceneInteractiveIcon(int iconId, float timeToHide) = 0;
    virtual void UnregisterAllIconPlaces(float timeToHide) = 0;
    virtual int GetAvailableIconsCount() = 0;

    engine::Event<int /*x*/, int /*y*/> InteractiveIconWasShownEvent;
    engine::Event<int /*x*/, int /*y*/> InteractiveIconWasHiddenEvent;
};

/// The more-games provider "MG", beside `IProvider`: knows how many games its screen would show.
class IMoreGamesProvider
{
public:
    virtual ~IMoreGamesProvider() = default;
    virtual int CountMoreGamesAppsToShow() = 0;
};

// --- Configuration and testing tools

/// Redeems the codes that players type in. Class `PMRewardForCode`.
class IRewardForCode
{
public:
    using Text = const std::string&;

    virtual ~IRewardForCode() = default;
    virtual void GetRewardForCode(Text userId) = 0; ///< asks the player for the code
    virtual void GetRewardForCode(Text userId, Text code) = 0;
    virtual void SetTextRewardForCode(Text title, Text message, Text titleError, Text messageError,
                                      Text okButton, Text cancelButton) = 0;

    engine::Event<const std::string& /*type*/, int /*count*/> GetRewardSuccessEvent;
    engine::Event<const std::string& /*failCode*/> FailToGetRewardEvent;
};

/// Measures frames per second. Class `FPSCounter`.
class IFrameRateCounter
{
public:
    virtual ~IFrameRateCounter() = default;
    virtual void Initialize() = 0;
    virtual float Fps() const = 0; ///< now
    virtual float AverageFPS() const = 0;
    virtual float MinFPS() const = 0;
};
