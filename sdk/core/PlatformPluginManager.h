#pragma once

#include "sdk/config/storage/PMSemafor.h"
#include "sdk/core/AdvertSequences.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/core/PluginCallbacks.h"
#include "sdk/core/UnavailableServices.h"
#include "sdk/core/providers/PMProvider.h"

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string_view>

class PMAdSemafor;
class PMProvidersManager;
class ProviderReports;

/// The core of the SDK, the same on all platforms: its state, its configuration, its providers, and
/// the rules for adverts. What it reports goes out through `PluginCallbacks`. Its mechanisms stand
/// in other folders and are reached through the interfaces of Mechanisms.h.
class PlatformPluginManager : public PluginCallbacks, public UnavailableServices
{
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    static void Describe(engine::TypeBuilder<PlatformPluginManager>& type);

    PlatformPluginManager();
    ~PlatformPluginManager() override;

    /// The local parameters of the running core; null without one.
    static const TextDictionary* GetLocalParameters();

    /// A configuration has been applied: whoever depends on parameters reads them again.
    static inline engine::Event<> ConfigurationWasChangedEvent;

    // --- State (PlatformPluginManager.cpp)

    void OnCreate() override;
    void Initialize() override;
    void IsInitialized() override;
    bool IsPluginManagerReady() const override;
    bool IsConfigDownloaded() const override;
    bool IsFirstSession() const override { return firstSession; }
    const std::vector<PMPush>* PMPushes() const override { return &pushesQueue; }
    const TextDictionary* LocalParameters() const override { return &localParameters; }
    const TextDictionary* GetRemoteParameters() const override;

    /// Makes a part of the SDK that another folder brings, on an object of its own below the core.
    /// Null as long as there is no such class.
    template <class Part>
    engine::Ref<Part> CreatePart(std::string objectName, std::string_view className)
    {
        return dynamic_cast<Part*>(CreateComponent(std::move(objectName), className));
    }

    // --- Configuration (PlatformPluginManagerConfig.cpp)

    void RefreshConfig() override;
    void RefreshConfig(Text configUrl) override;
    void RefreshConfig(const TextDictionary& config) override;

    // --- Providers (PlatformPluginManagerProviders.cpp)

    /// Makes the provider of a record and connects it. Null when it does not run: there is no such
    /// class, the configuration excludes it, or it only watches.
    engine::Ref<IProvider> InitProvider(const PMProvider& record);

    /// Starts a provider at once, if the player agrees to be known to advertisers.
    static void TryManualInitProvider(Text providerTag);

    // --- Whether adverts may show (PlatformPluginManagerGate.cpp)

    struct AdvertRequest
    {
        PMFunctionality functionality = PMFunctionality::interestitials;
        bool alwaysShow = false; ///< without regard to delays, or to whether this is being reviewed
        bool ignoreBlockAllAds = false;
    };
    bool IsShowingAdsPossible(const AdvertRequest& request) const;
    bool IsShowingBannerPossible() const;

    bool IsInReview() const override;
    bool DoIHaveNewestVersion() override;
    bool IsFunctionalityEnable(PMFunctionality functionality) const override;
    bool IsFunctionalityEnableInReview(PMFunctionality functionality) override
    {
        return IsFunctionalityEnable(functionality);
    }
    void SetGameState(PMGameState state) override;
    PMGameState GetGameState() const override { return gameState; }
    void ResetAdsDelay() override;
    void BlockAdsAfterBuyingInapp() override;

    // --- Interstitials and more games (PlatformPluginManagerAdverts.cpp)

    void ShowAdIfPossible() override;
    void ShowAdWithVariant(Text adVariant, bool alwaysShow) override;
    void CacheAdWithVariant(Text adVariant) override;
    bool IsAdCached(Text adVariant) override;
    void ShowCachedAdWithVariant(Text adVariant) override;
    bool IsAdVisible() override { return adShowed.IsBlocked(); }
    void ShowMoreGames() override;
    int CountMoreGames() override;

    /// What the provider reports that has the screen. `ProviderReports` keeps away all others.
    void EndOfAd();
    void AdFail();
    void EndOfMoreGames();
    const engine::Ref<IProvider>& ScreenOwner() const { return screenOwner; }

    // --- Banners, videos and blocking (PlatformPluginManagerMedia.cpp)

    void ShowBanner(BannerPosition position) override;
    void ShowBannerWithVariant(Text bannerVariant, BannerPosition position) override;
    void HideBanner() override;
    void HideBannerIfShowed();
    void ShowScreenAd() override;
    void HideScreenAd() override;
    bool IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching) override;
    void ShowVideoForCoin(Text variant, bool ignoreBlockAllAds,
                          const std::optional<std::string>& placement) override;
    void CacheVideo(Text variant) override;
    void ShowOfferWall(Text variant) override;
    void GetOfferWallPoints(Text variant) override;
    void BlockAllAds() override;
    void UnlockAllAds() override { blockAllAds = false; }

    /// The interstitial, banner and video of the moment; one named "Empty" without any.
    static AdEntry LastAd();
    static AdEntry LastBanner();
    static AdEntry LastVideo();

    /// Take the touches from the game while the SDK's own tools need them, and give them back.
    static void DisableTouchesforTesterGUI();
    static void EnableTouchesforTesterGUI();

    // --- Background (PlatformPluginManagerBackground.cpp)

    void OnApplicationPause(bool isPaused) override;

    // --- Services (PlatformPluginManagerServices.cpp)

    bool DisplayGameCenterIcon() override;
    bool IsInTier(Text tier) override;
    std::string GetDeviceLocalization() override { return androidLang; }
    std::string GetDeviceLanguage() override;
    using IPlatformPluginManager::DisplayAppInStore;
    void DisplayAppInStore(Text appId, Text banner) override;
    void DisplayAppReviewPage(Text appId) override;
    bool CanShowRateThisApp() override;
    void ShowRateThisApp() override;
    void OpenSupport() override;
    void OpenWebView(Text url) override;
    void ShowMailComposer(Text recipient, Text subject, Text message) override;
    void CopyToClipboard(Text text) override;

    /// Open a page of the publisher's. The remote configuration may name another.
    void FacebookLike() override;
    void FacebookLike(Text pageUrl) override;
    void FacebookLike(PMFBSite site) override;
    std::string PasteFromClipboard() override;

    void ShowNativePopup(Text title, Text message, Texts buttons) override;
    void ShowNativePrompt(Text title, Text message, Texts placeholders, Texts buttons) override;

    void RegisterInteractiveIconPlace(int x, int y, int iconSize) override;
    void RegisterSceneInteractiveIcon(int iconId) override;
    void UnregisterInteractiveIconPlace(int x, int y, float timeToHide) override;
    void UnregisterSceneInteractiveIcon(int iconId, float timeToHide) override;
    void UnregisterAllInteractiveIconPlaces(float timeToHide) override;
    void UnregisterAllInteractiveIcons(float timeToHide) override;
    int GetAvailableIconsCount() override;

    void GetRewardForCode(Text userId) override;
    void GetRewardForCode(Text userId, Text code) override;
    void SetTextRewardForCode(Text title, Text message, Text titleError, Text messageError,
                              Text okButton, Text cancelButton) override;

    /// Loads texts for notifications and keeps them in the preferences.
    engine::Routine DownloadQueotes(std::string path);

    // --- What each platform does its own way

    void ShowLeaderboard(Text leaderboardId, LeaderboardTimeScope timeScope) override = 0;
    void ShowLeaderboards(LeaderboardTimeScope timeScope) override = 0;
    bool IsAchievementReached(Text achievementId) override = 0;
    void ReportAchievement(Text achievementId, float percent) override = 0;
    void ResetAchievements() override = 0;
    void ShowAchievements() override = 0;
    void ReportScore(int score, Text leaderboardId) override = 0;
    void GetWorldRank(Text leaderboard) override = 0;
    std::string GetGameCenterPlayerName() override = 0;
    bool IsSocialGamingSignedIn() override = 0;
    void DisplayAppInStore(Text appId) override = 0;
    void DisplayAppInStore(Text appId, Text campaignId, Text affiliateId) override = 0;
    std::string GetAppLink() override = 0;
    void BlockBackFromBackground() override = 0;

protected:
    /// Asks the provider of an entry, or one that stands in for it, for its advert. Gives the one
    /// that shows it; null when none does.
    virtual engine::Ref<IProvider> TryShowAd(const AdEntry& ad) = 0;
    virtual engine::Ref<IProvider> TryShowMoreGames(const AdEntry& ad) = 0;

    /// The providers that have no record: those that the core starts with, and those that show
    /// adverts, once there is a configuration and again with each later one.
    virtual void InitUtilityProviders() = 0;
    virtual void InitAdProviders() = 0;

    /// Starts a provider without a record, on an object of that name; null when there is no such
    /// class.
    engine::Ref<IProvider> StartProvider(std::string objectName, std::string_view className,
                                         Texts tags, Texts ids = {});

    /// The player has come back from elsewhere.
    void OnBackFromBackground();

    void BannerCanBeShowed() override;

    bool IsVideoDisplayed() const; ///< or an offer wall

    TextDictionary localParameters;
    engine::Ref<PMProvidersManager> providers; ///< never null
    PMSemafor adShowed; ///< blocked while an interstitial or the more-games screen is shown
    bool blockAllAds = false;

private:
    using Step = void (PlatformPluginManager::*)();

    engine::Component* CreateComponent(std::string objectName, std::string_view className);

    // --- Start
    void CountStart();
    void CreateParts();
    void ConnectDialogs();
    void ConnectRewardForCode();
    void ConnectFreePoints();
    void ConnectInteractiveIcons();
    void InitCrossPromoMechanism();
    void CreateConsole();
    void PrepareTesterGUI();

    /// Reports that the SDK is ready as soon as nothing is missing for it any more.
    void BecomeReady();

    /// One that does not answer must not hold up the game.
    engine::Routine StopWaitingForServers();

    /// Does something now, or once the cross-promotion has started.
    void AfterCrossPromoStart(Step step);
    bool HasCrossPromoStarted() const;
    void OnCrossPromoStarted();

    // --- Configuration

    /// The end of a reading, with or without success.
    void SetXmlWasRead();
    void AllConfigXmlsInterpretation();
    void ConfigXmlReadFail();
    void UpdateConfiguration(const TextDictionary& changes);
    void SetConfiguration();
    void SetMainParameters();
    void SetCrossPromoParameters();
    void SetDelays();
    void SetAdvertDelays();
    void SetLogSettings();
    void SetFunctionality(PMFunctionality functionality, Text key);
    void SetStoreVersion();
    void TryShowFirstCrossPromo();
    void ShowFirstCrossPromo();
    void BlockProviders(Texts tags) { blockedProviders = tags; }

    // --- Providers

    /// Makes those that show adverts and leaves out what the configuration excludes.
    void PrepareProviders();
    engine::Ref<IProvider> MakeProvider(std::string objectName, std::string_view className);
    void ConnectProvider(IProvider& provider, Text tag);

    /// Does the first work of a new provider. False when it breaks; then the provider goes.
    bool TryStart(IProvider& provider, const std::function<void()>& work);
    void RegisterProvider(Text tag, IProvider& provider);
    std::vector<std::string> GetProviderIds(const PMProvider& record);
    void QuitAppWhenMissingPlistKey(Text missingKey);
    void QuitAfterPopup(Text button);
    void TrackForAWhile(PMActivityType type, Text tag);
    engine::Routine WaitBeforeActivityIsEnd(int activityId);

    // --- Adverts
    static bool AreAdsOff(); ///< for good, because the player has paid
    bool HaveDelaysPassed() const;
    bool HasStarted() const;
    bool IsSessionOldEnoughFor(const char* advert) const;
    bool MayShowInterstitial(bool alwaysShow);
    void ShowInterstitial(AdSequenceReader& sequence, Text variant);
    void NoteInterstitial(const AdEntry& shown, bool wasCached, Text variant);
    bool TryInvokeAd(const AdEntry& ad);
    bool TryInvokeCachedAd(const AdEntry& ad);
    void TakeScreen(const AdEntry& ad, const engine::Ref<IProvider>& owner);
    void LeaveScreen();
    engine::Routine WaitForForgottenEnd();
    void FailWithoutAdvert();
    bool CacheAd(const AdEntry& ad); ///< true when it is there or on its way
    void StopTrackingLastAd();
    bool TryShowSaveAd();
    bool TryShowCachedSaveAA();
    void ShowDefaultScreenAd();
    void HideDefaultScreenAd();
    void InitVideoProviders();
    engine::Routine WaitForVideoFail();
    engine::Routine TryCacheUntilSuccess(std::string variant);

    // --- Background and icons
    void RefreshCrossPromoAndIconsIfPossible();
    void LoadIcons();
    bool IsBackgroundAdDue() const;
    void HandleBackFromBackground();
    engine::Routine ShowBackgroundAd(std::string variant);
    bool CanRegisterIcons() const;

    static engine::Ref<PlatformPluginManager> instance;

    bool isInitialized = false;      ///< the facade has done its part
    bool isPMReady = false;          ///< reported, once a run
    bool isWaitingForServers = true; ///< no longer than a second
    bool firstFirstLaunch = false;
    bool firstSession = true; ///< of the installation
    std::string androidLang;  ///< the device's country, two capitals

    // --- Mechanisms; null where there is none
    engine::Ref<IBannersMechanism> bannersMechanism;
    engine::Ref<IFreePointsEarning> freePoints;
    engine::Ref<IInteractiveIconsManager> interactiveIcons;
    engine::Ref<IAdTracker> adTracker;
    engine::Ref<IActivityTracker> activityTracker;
    engine::Ref<ICrossPromoMechanism> crossPromo;
    engine::Ref<IRewardForCode> rewardForCode;
    std::vector<Step> stepsAfterCrossPromoStart;

    // --- Providers
    std::vector<std::string> blockedProviders; ///< tags that must not run on this system
    std::vector<std::unique_ptr<ProviderReports>> providerReports;

    // --- Adverts
    static constexpr double longAgo = -1000;

    std::array<bool, functionalityCount> functionalityMatrix{};
    PMGameState gameState = PMGameState::main_menu;
    AdvertSequences sequences;
    std::unique_ptr<PMAdSemafor> interstitialSemafor;
    engine::Ref<IProvider> screenOwner;   ///< shows an interstitial or its more-games screen
    engine::RoutineHandle endWatch;       ///< runs while somebody has the screen
    AdEntry lastAd;                       ///< the interstitial shown last; null before
    bool isCachedAd = false;              ///< it had been loaded ahead
    int failCounter = 0;                  ///< adverts that were tried in its place
    double lastTimeOfShowingAd = longAgo; ///< s since the start of the program
    float autoCacheDelay = 1.5f;          ///< s between attempts to load a video
    std::map<std::string, engine::RoutineHandle> videoCaching; ///< by variant
    bool areTouchesTaken = false;                              ///< by the SDK's own tools

    // --- Sessions and background
    float sessionTime = 0;       ///< s, of all sessions
    double sessionStartTime = 0; ///< when counting went on, s since the start of the program
    engine::DateTime backgroundBeginTime;
    float pmBackgroundDelayAd = 30; ///< s away until an advert shows on return
    float configRefreshDelay = 10;  ///< minutes until a return loads the configuration again
    float CPRefreshTime = 10;       ///< the same for cross-promotion and icons
    float timeOfLaunch = 30;        ///< s of the very first run without interactive icons

    static constexpr const char* iconsAddressKey = "INTERACTIVE_ICONS_URL";
    std::string iconsAddress; ///< where their list was loaded from
};
