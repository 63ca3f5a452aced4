#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/DateTime.h"
#include "engine/core/Vector.h"
#include "sdk/config/device/PMDeviceType.h"
#include "sdk/core/SdkTypes.h"

#include <optional>
#include <vector>

namespace engine
{
class Texture;
}

/// What `PluginManager` asks of the SDK, operation by operation; there stands what each of them
/// does. The answers here are those of a device without any SDK or service: nothing happens,
/// nothing is there.
class IPlatformPluginManager
{
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;
    using Picture = engine::Ref<engine::Texture>;

    virtual ~IPlatformPluginManager() = default;

    // --- State, parameters and configuration
    virtual const std::vector<PMPush>* PMPushes() const { return nullptr; }
    virtual const TextDictionary* LocalParameters() const { return nullptr; }
    virtual const TextDictionary* GetRemoteParameters() const { return nullptr; }
    virtual bool IsPluginManagerReady() const { return false; }
    virtual bool IsFirstSession() const { return false; }
    virtual bool IsConfigDownloaded() const { return false; }
    virtual void RegisterPush() {}
    virtual void Initialize() {}
    virtual void IsInitialized() {}
    virtual void ChangeConsents() {}
    virtual void RefreshConfig() {}
    virtual void RefreshConfig(Text /*configUrl*/) {}
    virtual void RefreshConfig(const TextDictionary& /*config*/) {}
    virtual bool IsInReview() const { return false; }
    virtual bool DoIHaveNewestVersion() { return true; }
    virtual bool IsFunctionalityEnableInReview(PMFunctionality) { return false; }
    virtual bool IsFunctionalityEnable(PMFunctionality) const { return false; }
    virtual void SetInGameplay(bool /*inGameplay*/) {}
    virtual void SetGameState(PMGameState) {}
    virtual PMGameState GetGameState() const { return PMGameState::main_menu; }
    virtual void BlockBackFromBackground() {}

    // --- Interstitials, banners and more games
    virtual void ShowAdIfPossible() {}
    virtual void ShowAdWithVariant(Text /*adVariant*/, bool /*alwaysShow*/) {}
    virtual bool IsAdCached(Text /*adVariant*/) { return false; }
    virtual void CacheAdWithVariant(Text /*adVariant*/) {}
    virtual void ShowCachedAdWithVariant(Text /*adVariant*/) {}
    virtual bool IsAdVisible() { return false; }
    virtual void ShowBanner(BannerPosition) {}
    virtual void ShowBannerWithVariant(Text /*bannerVariant*/, BannerPosition) {}
    virtual void HideBanner() {}
    virtual void ShowScreenAd() {}
    virtual void HideScreenAd() {}
    virtual void BlockAllAds() {}
    virtual void UnlockAllAds() {}
    virtual void ResetAdsDelay() {}
    virtual void BlockAdsAfterBuyingInapp() {}
    virtual void ShowMoreGames() {}
    virtual int CountMoreGames() { return 0; }

    // --- Rewarded videos, offer walls and codes
    virtual bool IsAnyVideoAdAvaileable(Text /*variant*/, bool /*isVideoCaching*/) { return false; }
    virtual void ShowVideoForCoin(Text /*variant*/, bool /*ignoreBlockAllAds*/,
                                  const std::optional<std::string>& /*placement*/)
    {
    }
    virtual void CacheVideo(Text /*variant*/) {}
    virtual void ShowOfferWall(Text /*variant*/) {}
    virtual void GetOfferWallPoints(Text /*variant*/) {}
    virtual void GetRewardForCode(Text /*userId*/) {}
    virtual void GetRewardForCode(Text /*userId*/, Text /*code*/) {}
    virtual void SetTextRewardForCode(Text /*title*/, Text /*message*/, Text /*titleError*/,
                                      Text /*messageError*/, Text /*okButton*/,
                                      Text /*cancelButton*/)
    {
    }

    // --- Interactive icons; places in pixels, times in seconds
    virtual void RegisterInteractiveIconPlace(int /*x*/, int /*y*/, int /*iconSize*/) {}
    virtual void RegisterSceneInteractiveIcon(int /*iconId*/) {}
    virtual void UnregisterInteractiveIconPlace(int /*x*/, int /*y*/, float /*timeToHide*/) {}
    virtual void UnregisterSceneInteractiveIcon(int /*iconId*/, float /*timeToHide*/) {}
    virtual void UnregisterAllInteractiveIconPlaces(float /*timeToHide*/) {}
    virtual void UnregisterAllInteractiveIcons(float /*timeToHide*/) {}
    virtual int GetAvailableIconsCount() { return 0; }

    // --- Game services
    virtual void ShowLeaderboard(Text /*leaderboardId*/, LeaderboardTimeScope) {}
    virtual void ShowLeaderboards(LeaderboardTimeScope) {}
    virtual bool IsAchievementReached(Text /*achievementId*/) { return false; }
    virtual void ReportAchievement(Text /*achievementId*/, float /*percent*/) {}
    virtual void ReportAchievementStep(Text /*achievementId*/, int /*step*/) {}
    virtual void ResetAchievements() {}
    virtual void ShowAchievements() {}
    virtual void ReportScore(int /*score*/, Text /*leaderboardId*/) {}
    virtual void GetWorldRank(Text /*leaderboard*/) {}
    virtual void GetLeaderboardBestScore(Text /*leaderboardId*/, LeaderboardTimeScope) {}
    virtual std::string GetGameCenterPlayerName() { return {}; }
    virtual std::string GetGameCenterID() { return {}; }
    virtual void GameCenterLogIn() {}
    virtual void FetchGameCenterVerificationSignature() {}
    virtual void GameCenterLogOut() {}
    virtual bool GameCenterIsSignedIn() { return false; }
    virtual bool IsSocialGamingSignedIn() { return false; }
    virtual bool DisplayGameCenterIcon() { return true; }
    virtual void CheckCloudSaves() {}
    virtual void ShowSelectUI() {}
    virtual void SaveGame(Text /*fileName*/, const engine::Bytes& /*data*/) {}
    virtual void SaveGame(Text /*fileName*/, const engine::Bytes& /*data*/,
                          const engine::Bytes& /*picture*/)
    {
    }
    virtual void DeleteGame(Text /*fileName*/) {}
    virtual void LoadGameData(Text /*fileName*/) {}

    // --- Store pages, reviews, links and installed applications
    virtual void DisplayAppInStore(Text /*appId*/) {}
    virtual void DisplayAppInStore(Text /*appId*/, Text /*campaignId*/, Text /*affiliateId*/) {}
    virtual void DisplayAppInStore(Text /*appId*/, Text /*banner*/) {}
    virtual void DisplayAppReviewPage(Text /*appId*/) {}
    virtual void RequestReview() {}
    virtual bool CanShowRateThisApp() { return false; }
    virtual void ShowRateThisApp() {}
    virtual void OpenWebView(Text /*url*/) {}
    virtual void OpenSupport() {}
    virtual std::string GetAppLink() { return {}; }
    virtual void CheckThatAppsAreInstalled(Texts /*appIds*/) {}
    virtual bool AppIsInstalled(Text /*appId*/) { return false; }

    // --- Sharing, messages and the clipboard
    virtual void OpenSharePanel(Texts /*items*/) {}
    virtual void OpenSharePanel(Text /*message*/, Picture, Text /*mailTitle*/) {}
    virtual void OpenSharePanel(Texts /*items*/, Text /*mailTitle*/) {}
    virtual void OpenSharePanel(Texts /*items*/, Picture, Text /*mailTitle*/) {}
    virtual void OpenSharePanel(Texts /*items*/, engine::Vector2 /*position*/) {}
    virtual void OpenSharePanel(Texts /*items*/, Text /*mailTitle*/, engine::Vector2 /*position*/)
    {
    }
    virtual void OpenShareWithGif(Texts /*items*/, Text /*gifPath*/) {}
    virtual void OpenShareWithGif(Texts /*items*/, Text /*gifPath*/, engine::Vector2 /*position*/)
    {
    }
    virtual void ShowMailComposer(Text /*recipient*/, Text /*subject*/, Text /*message*/) {}
    virtual bool IsWhatsAppAvailable() { return false; }
    virtual void SendWhatsAppMessage(Text /*message*/) {}
    virtual void CopyToClipboard(Text /*text*/) {}
    virtual std::string PasteFromClipboard() { return {}; }

    // --- Facebook
    virtual void FacebookLogin() {}
    virtual void FacebookLogin(Texts /*permissions*/) {}
    virtual void FacebookLike() {}
    virtual void FacebookLike(Text /*pageUrl*/) {}
    virtual void FacebookLike(PMFBSite) {}
    virtual void FacebookInvite(Text /*subject*/, Text /*message*/, Text /*link*/) {}
    virtual void FacebookInvite(Text /*subject*/, Text /*message*/, Text /*link*/, Texts /*users*/)
    {
    }
    virtual void FacebookShare(Text /*subject*/, Text /*link*/, Text /*picture*/, Text /*message*/)
    {
    }
    virtual void FacebookShareWithTexture(Text /*subject*/, Text /*link*/, Picture,
                                          Text /*message*/)
    {
    }
    virtual void FacebookShareForMacOS(Text /*message*/, Text /*link*/) {}
    virtual void FacebookShareForMacOS(Text /*subject*/, Text /*link*/, Text /*picture*/,
                                       Text /*message*/, Text /*redirectLink*/)
    {
    }
    virtual void FacebookLogout() {}
    virtual void FacebookGraphRequest(Text /*path*/, HTTPMethod,
                                      const engine::Dictionary<std::string, engine::Value>&,
                                      const FacebookAnswer&)
    {
    }
    virtual void FacebookGraphRequest(Text /*path*/, HTTPMethod, const FacebookAnswer&) {}
    virtual void FacebookGraphRequest(Text /*path*/, const FacebookAnswer&) {}
    virtual void FacebookAppRequest(Text /*message*/, Texts /*to*/, Text /*data*/, Text /*title*/,
                                    Texts /*excludeIds*/, int /*maxRecipients*/,
                                    const FacebookAnswer&)
    {
    }
    virtual std::string FacebookUserId() { return {}; }
    virtual void GetFacebookUserName() {}
    virtual std::string FacebookAccessToken() { return {}; }
    virtual bool IsFacebookLoggedIn() { return false; }
    virtual bool IsFacebookInitialized() { return false; }

    // --- Analytics
    virtual void LogEvent(Text /*eventName*/, const TextDictionary& /*parameters*/) {}
    virtual void LogGAEvent(Texts /*parameters*/) {}
    virtual void LogGAEventWithValue(Texts /*parameters*/, float /*value*/) {}
    virtual void LogGAProgressionEvent(GAProgressionStatus, Text /*progression1*/,
                                       Text /*progression2*/, Text /*progression3*/, int /*score*/)
    {
    }
    virtual void LogGAProgressionEvent(GAProgressionStatus, Text /*progression1*/,
                                       Text /*progression2*/, Text /*progression3*/)
    {
    }
    virtual void LogGAResourcessEvent(GAResourceFlowType, Text /*currency*/, int /*amount*/,
                                      Text /*itemType*/, Text /*itemId*/)
    {
    }
    virtual void SetGADimension1(GADimensionDef1) {}
    virtual void SetGADimension2(GADimensionDef2) {}
    virtual void SetGADimension3(GADimensionDef3) {}
    virtual void LogFiksuEvent(Text /*eventName*/) {}
    virtual void SendView(Text /*appScreen*/) {}
    virtual void SendEvent(Text /*category*/, Text /*action*/, Text /*label*/) {}
    virtual void SendEvent(Text /*category*/, Text /*action*/, Text /*label*/,
                           std::int64_t /*value*/, Text /*key*/, Text /*keyValue*/)
    {
    }
    virtual void SendTiming(Text /*category*/, std::int64_t /*milliseconds*/) {}
    virtual void SetKey(Text /*key*/, Text /*value*/) {}
    virtual void EnableAdvertisingIdCollection() {}
    virtual void ClearKey(Text /*key*/) {}
    virtual void SetDryRun(bool /*mode*/) {}

    // --- Device
    virtual bool IsOpenGL2Enabled() { return false; }
    virtual PMDeviceType GetDeviceType() { return PMDeviceType::Unknown; }
    virtual std::string GetDeviceTypeString() { return {}; }
    virtual bool IsInTier(Text /*tier*/) { return false; }
    virtual std::string GetDeviceLocalization() { return {}; }
    virtual std::string GetDeviceLanguage() { return {}; }

    // --- Native dialogs
    virtual void ShowNativePopup(Text /*title*/, Text /*message*/, Texts /*buttons*/) {}
    virtual void ShowNativePrompt(Text /*title*/, Text /*message*/, Texts /*placeholders*/,
                                  Texts /*buttons*/)
    {
    }

    // --- Notifications
    virtual void ChangeNotificationText(Text /*text*/) {}
    virtual void SetPushNotificationAlert(bool /*enable*/) {}
    virtual void ScheduleNotificationForDailyBonus(Text /*message*/, engine::DateTime /*fireDate*/,
                                                   PMCalendarUnit /*repeatInterval*/)
    {
    }
    virtual void ScheduleGameNotification(Text /*message*/, engine::DateTime /*fireDate*/,
                                          const engine::Dictionary<std::string, engine::Value>&)
    {
    }
    virtual void ClearNotificationForDailyBonus() {}
    virtual void ClearGameNotifications() {}
    virtual void ClearReceivedLocalNotifications() {}
};
