#pragma once

#include "engine/core/Component.h"
#include "engine/core/OnePerWorld.h"
#include "engine/render/Screen.h"
#include "sdk/config/device/DeviceInfo.h"
#include "sdk/config/device/Vibration.h"
#include "sdk/core/IPlatformPluginManager.h"
#include "sdk/core/PluginEvents.h"

#include <concepts>
#include <string>
#include <vector>

/// One text, where a list of texts could stand as well: {"Yes", "No"} is always a list.
template <class T>
concept TextLike = std::convertible_to<const T&, std::string_view>;

/// The SDK as the game sees it: static operations, and the events of `PluginEvents`.
///
/// The first call starts the SDK. All calls are safe at any time; results that take time arrive as
/// events. Once the facade's object is destroyed, at the end of the application, nothing starts the
/// SDK again and every operation answers as if there were none.
class PluginManager final : public engine::Component, public PluginEvents
{
public:
    using Text = IPlatformPluginManager::Text;
    using Texts = IPlatformPluginManager::Texts;
    using Picture = IPlatformPluginManager::Picture;

    static void Describe(engine::TypeBuilder<PluginManager>& type);

    static constexpr const char* version = "2.133.4"; ///< of the SDK itself

    /// The facade's component; null outside a running game and after the end.
    static engine::Ref<PluginManager> Instance();

    /// Tells the game that it is back from the background, and nobody else.
    static void TriggerBackFromBackground();

    /// Builds the SDK's objects and starts it, once a run. `PluginManagerIsReadyEvent` follows in a
    /// later frame.
    static void StartPluginManager();

    // --- State

    /// Whether the SDK has a configuration, or has given up getting one, and can be used.
    static bool IsPluginManagerReady() { return Platform().IsPluginManagerReady(); }
    static bool IsConfigDownloaded() { return Platform().IsConfigDownloaded(); }

    /// Whether the first session after the installation still runs.
    static bool IsFirstSession() { return Platform().IsFirstSession(); }

    /// Whether the store has no newer version of this application.
    static bool DoIHaveNewestVersion() { return Platform().DoIHaveNewestVersion(); }

    /// Whether this version is newer than the one in the store, as it is while being reviewed.
    static bool IsInReview() { return Platform().IsInReview(); }

    static void ChangeConsents() { Platform().ChangeConsents(); }

    /// Whether this is a build for another store.
    static bool isAmazonBuild() { return false; }

    static bool IsFunctionalityEnable(PMFunctionality functionality)
    {
        return Platform().IsFunctionalityEnable(functionality);
    }
    static bool IsFunctionalityEnableInReview(PMFunctionality functionality)
    {
        return Platform().IsFunctionalityEnableInReview(functionality);
    }

    // --- Parameters; empty when there is no such key

    /// From the remote configuration, or else from the local one.
    static std::string GetParameter(Text key);
    static std::string GetRemoteParameter(Text key);
    static std::string GetLocalParameter(Text key);

    /// The first local key that has this value.
    static std::string GetLocalParameterKey(Text value);

    /// Loads the remote configuration again, from another address, or takes this one.
    static void RefreshConfig() { Platform().RefreshConfig(); }
    static void RefreshConfig(Text configUrl) { Platform().RefreshConfig(configUrl); }
    static void RefreshConfig(const TextDictionary& config) { Platform().RefreshConfig(config); }

    // --- Interstitials, by the name of their sequence. Each wish to show one ends with
    // `EndOfAdEvent` or `AdFailEvent`; when none can show now, the latter comes inside the call.

    static void ShowAdIfPossible() { Platform().ShowAdIfPossible(); }
    static void ShowAdWithVariant(Text adVariant, bool alwaysShow = false);
    static void ShowAdWithVariant(AdVariant adVariant);
    static bool IsAdCached(Text adVariant) { return Platform().IsAdCached(adVariant); }
    static void CacheAdWithVariant(Text adVariant) { Platform().CacheAdWithVariant(adVariant); }
    static void ShowCachedAdWithVariant(Text adVariant)
    {
        Platform().ShowCachedAdWithVariant(adVariant);
    }
    static bool IsAdVisible() { return Platform().IsAdVisible(); }

    // --- Banners, the screen advert and more games

    static void ShowBanner(BannerPosition position = BannerPosition::bottom_center)
    {
        Platform().ShowBanner(position);
    }
    static void ShowBannerWithVariant(Text bannerVariant,
                                      BannerPosition position = BannerPosition::bottom_center)
    {
        Platform().ShowBannerWithVariant(bannerVariant, position);
    }
    static void HideBanner() { Platform().HideBanner(); }
    static void ShowScreenAd() { Platform().ShowScreenAd(); }
    static void HideScreenAd() { Platform().HideScreenAd(); }
    static void ShowMoreGames() { Platform().ShowMoreGames(); }
    static int CountMoreGames() { return Platform().CountMoreGames(); }

    // --- Rewarded videos and offer walls, by the name of their sequence

    /// Whether a video can show now. Some networks load theirs by themselves. Others, such as the
    /// cross-promotion, have none before they are told to load: by `CacheVideo`, or by asking with
    /// `isVideoCaching`. Neither does so while the game's state is `gameplay`.
    static bool IsAnyVideoAdAvaileable(Text variant, bool isVideoCaching)
    {
        return Platform().IsAnyVideoAdAvaileable(variant, isVideoCaching);
    }

    /// Exactly one event follows, never during the call: watched, cancelled or failed.
    static void ShowVideoForCoin(Text variant)
    {
        Platform().ShowVideoForCoin(variant, false, std::nullopt);
    }
    static void ShowVideoForCoin(Text variant, Text placement)
    {
        Platform().ShowVideoForCoin(variant, false, placement);
    }
    static void ShowVideoForCoin(Text variant, std::same_as<bool> auto ignoreBlockAllAds)
    {
        Platform().ShowVideoForCoin(variant, ignoreBlockAllAds, std::nullopt);
    }

    /// Has the networks load videos until one is there.
    static void CacheVideo(Text variant) { Platform().CacheVideo(variant); }
    static void ShowOfferWall(Text variant) { Platform().ShowOfferWall(variant); }
    static void GetOfferWallPoints(Text variant) { Platform().GetOfferWallPoints(variant); }

    // --- When adverts may show

    static void BlockAllAds() { Platform().BlockAllAds(); }
    static void UnlockAllAds() { Platform().UnlockAllAds(); }
    static void ResetAdsDelay() { Platform().ResetAdsDelay(); }

    /// Switches interstitials and banners off for good.
    static void BlockAdsAfterBuyingInapp() { Platform().BlockAdsAfterBuyingInapp(); }

    static void SetInGameplay(bool inGameplay) { Platform().SetInGameplay(inGameplay); }
    static void SetGameState(PMGameState state) { Platform().SetGameState(state); }
    static PMGameState GetGameState() { return Platform().GetGameState(); }

    /// Whether an advert may show when the player comes back from the background; kept for good.
    static bool IsBackgroundAdActive();
    static void SetIsBackgroundAdActive(bool active);

    // --- Interactive icons; places in pixels, times in seconds

    static void RegisterInteractiveIconPlace(int x, int y, int iconSize = -1)
    {
        Platform().RegisterInteractiveIconPlace(x, y, iconSize);
    }
    static void RegisterSceneInteractiveIcon(int iconId)
    {
        Platform().RegisterSceneInteractiveIcon(iconId);
    }
    static void UnregisterInteractiveIconPlace(int x, int y, float timeToHide)
    {
        Platform().UnregisterInteractiveIconPlace(x, y, timeToHide);
    }
    static void UnregisterSceneInteractiveIcon(int iconId, float timeToHide)
    {
        Platform().UnregisterSceneInteractiveIcon(iconId, timeToHide);
    }
    static void UnregisterAllInteractiveIconPlaces(float timeToHide)
    {
        Platform().UnregisterAllInteractiveIconPlaces(timeToHide);
    }
    static void UnregisterAllInteractiveIcons(float timeToHide)
    {
        Platform().UnregisterAllInteractiveIcons(timeToHide);
    }
    static int GetAvailableIconsCount() { return Platform().GetAvailableIconsCount(); }

    // --- Leaderboards, achievements and sign-in; ranks and scores arrive as events

    static void ShowLeaderboard(Text leaderboardId,
                                LeaderboardTimeScope timeScope = LeaderboardTimeScope::all)
    {
        Platform().ShowLeaderboard(leaderboardId, timeScope);
    }
    static void ShowLeaderboards(LeaderboardTimeScope timeScope)
    {
        Platform().ShowLeaderboards(timeScope);
    }
    static void ReportScore(int score, Text leaderboardId)
    {
        Platform().ReportScore(score, leaderboardId);
    }
    static void GetWorldRank(Text leaderboard) { Platform().GetWorldRank(leaderboard); }
    static void GetLeaderboardBestScore(Text leaderboardId,
                                        LeaderboardTimeScope timeScope = LeaderboardTimeScope::all)
    {
        Platform().GetLeaderboardBestScore(leaderboardId, timeScope);
    }
    static bool IsAchievementReached(Text achievementId)
    {
        return Platform().IsAchievementReached(achievementId);
    }
    static void ReportAchievement(Text achievementId, float percent)
    {
        Platform().ReportAchievement(achievementId, percent);
    }
    static void ReportAchievementStep(Text achievementId, int step)
    {
        Platform().ReportAchievementStep(achievementId, step);
    }
    static void ResetAchievements() { Platform().ResetAchievements(); }
    static void ShowAchievements() { Platform().ShowAchievements(); }
    static bool DisplayGameCenterIcon() { return Platform().DisplayGameCenterIcon(); }
    static std::string GetGameCenterPlayerName() { return Platform().GetGameCenterPlayerName(); }

    /// Identifies the player to the games service; empty without a sign-in.
    static std::string GetGameCenterID() { return Platform().GetGameCenterID(); }
    static void GameCenterLogIn() { Platform().GameCenterLogIn(); }
    static void GameCenterLogOut() { Platform().GameCenterLogOut(); }
    static bool GameCenterIsSignedIn() { return Platform().GameCenterIsSignedIn(); }
    static void FetchGameCenterVerificationSignature()
    {
        Platform().FetchGameCenterVerificationSignature();
    }

    // --- Cloud saves; results arrive as events

    static void CheckCloudSaves() { Platform().CheckCloudSaves(); }
    static void ShowSelectUI() { Platform().ShowSelectUI(); }
    static void SaveGame(Text fileName, const engine::Bytes& data)
    {
        Platform().SaveGame(fileName, data);
    }
    static void SaveGame(Text fileName, const engine::Bytes& data, const engine::Bytes& picture)
    {
        Platform().SaveGame(fileName, data, picture);
    }
    static void DeleteGame(Text fileName) { Platform().DeleteGame(fileName); }
    static void LoadGameData(Text fileName) { Platform().LoadGameData(fileName); }

    // --- Store pages, reviews, links and installed applications

    static void DisplayAppInStore(Text appId) { Platform().DisplayAppInStore(appId); }
    static void DisplayAppInStore(Text appId, Text campaignId, Text affiliateId)
    {
        Platform().DisplayAppInStore(appId, campaignId, affiliateId);
    }
    static void DisplayAppInStore(Text appId, Text banner)
    {
        Platform().DisplayAppInStore(appId, banner);
    }
    static void DisplayAppReviewPage(Text appId) { Platform().DisplayAppReviewPage(appId); }
    static void RequestReview() { Platform().RequestReview(); }
    static bool CanShowRateThisApp() { return Platform().CanShowRateThisApp(); }
    static void ShowRateThisApp() { Platform().ShowRateThisApp(); }
    static void OpenWebView(Text url) { Platform().OpenWebView(url); }
    static void OpenSupport() { Platform().OpenSupport(); }
    static std::string GetAppLink() { return Platform().GetAppLink(); }

    /// The installed ones arrive with `CheckAppsInstalledEvent`.
    static void CheckThatAppsAreInstalled(Texts appIds)
    {
        Platform().CheckThatAppsAreInstalled(appIds);
    }
    static bool AppIsInstalled(Text appId) { return Platform().AppIsInstalled(appId); }

    // --- Sharing, messages and the clipboard; positions are those of the panel on the screen

    static void OpenSharePanel(Texts items) { Platform().OpenSharePanel(items); }
    static void OpenSharePanel(Texts items, Text mailTitle)
    {
        Platform().OpenSharePanel(items, mailTitle);
    }
    static void OpenSharePanel(Texts items, engine::Vector2 position)
    {
        Platform().OpenSharePanel(items, position);
    }
    static void OpenSharePanel(Texts items, Text mailTitle, engine::Vector2 position)
    {
        Platform().OpenSharePanel(items, mailTitle, position);
    }
    static void OpenSharePanel(Texts items, Picture picture, Text mailTitle)
    {
        Platform().OpenSharePanel(items, picture, mailTitle);
    }
    static void OpenSharePanel(const TextLike auto& message, Picture picture, Text mailTitle)
    {
        Platform().OpenSharePanel(std::string(message), picture, mailTitle);
    }
    static void OpenShareWithGif(Texts items, Text gifPath)
    {
        Platform().OpenShareWithGif(items, gifPath);
    }
    static void OpenShareWithGif(Texts items, Text gifPath, engine::Vector2 position)
    {
        Platform().OpenShareWithGif(items, gifPath, position);
    }
    static void ShowMailComposer(Text recipient, Text subject, Text message)
    {
        Platform().ShowMailComposer(recipient, subject, message);
    }
    static bool IsWhatsAppAvailable() { return Platform().IsWhatsAppAvailable(); }
    static void SendWhatsAppMessage(Text message) { Platform().SendWhatsAppMessage(message); }

    /// Whether the text was handed on; not inside an authoring tool.
    static bool CopyToClipboard(Text text);
    static std::string PasteFromClipboard();

    // --- Facebook; results arrive as events

    static void FacebookLogin() { Platform().FacebookLogin(); }
    static void FacebookLogin(Texts permissions) { Platform().FacebookLogin(permissions); }
    static void FacebookLogout() { Platform().FacebookLogout(); }
    static bool IsFacebookLoggedIn() { return Platform().IsFacebookLoggedIn(); }
    static bool IsFacebookInitialized() { return Platform().IsFacebookInitialized(); }
    static std::string FacebookUserId() { return Platform().FacebookUserId(); }
    static std::string FacebookAccessToken() { return Platform().FacebookAccessToken(); }
    static void GetFacebookUserName() { Platform().GetFacebookUserName(); }
    static void FacebookLike() { Platform().FacebookLike(); }
    static void FacebookLike(Text pageUrl) { Platform().FacebookLike(pageUrl); }
    static void FacebookLike(PMFBSite site) { Platform().FacebookLike(site); }
    static void FacebookInvite(Text subject, Text message, Text link)
    {
        Platform().FacebookInvite(subject, message, link);
    }
    static void FacebookInvite(Text subject, Text message, Text link, Texts users)
    {
        Platform().FacebookInvite(subject, message, link, users);
    }
    static void FacebookShare(Text subject, Text link, Text picture, Text message)
    {
        Platform().FacebookShare(subject, link, picture, message);
    }
    static void FacebookShareWithTexture(Text subject, Text link, Picture picture, Text message)
    {
        Platform().FacebookShareWithTexture(subject, link, picture, message);
    }
    static void FacebookShareForMacOS(Text message, Text link)
    {
        Platform().FacebookShareForMacOS(message, link);
    }
    static void FacebookShareForMacOS(Text subject, Text link, Text picture, Text message,
                                      Text redirectLink)
    {
        Platform().FacebookShareForMacOS(subject, link, picture, message, redirectLink);
    }
    static void FacebookGraphRequest(
        Text path, HTTPMethod method,
        const engine::Dictionary<std::string, engine::Value>& parameters,
        const FacebookAnswer& answer)
    {
        Platform().FacebookGraphRequest(path, method, parameters, answer);
    }
    static void FacebookGraphRequest(Text path, HTTPMethod method, const FacebookAnswer& answer)
    {
        Platform().FacebookGraphRequest(path, method, answer);
    }
    static void FacebookGraphRequest(Text path, const FacebookAnswer& answer)
    {
        Platform().FacebookGraphRequest(path, answer);
    }
    static void FacebookAppRequest(Text message, Texts to, Text data, Text title, Texts excludeIds,
                                   int maxRecipients, const FacebookAnswer& answer)
    {
        Platform().FacebookAppRequest(message, to, data, title, excludeIds, maxRecipients, answer);
    }

    /// The last deep link that nobody was there to hear of; reading takes it away.
    static std::string FacebookDeepLinkingMessage();
    static void SetFacebookDeepLinkingMessage(std::string message);

    // --- Analytics. What goes to game analytics (GA) is lost until its provider runs: some frames
    // after the SDK is ready, and once the player agrees to analytics.

    static void LogEvent(Text eventName, const TextDictionary& parameters = {})
    {
        Platform().LogEvent(eventName, parameters);
    }
    static void LogGAEvent(Texts parameters) { Platform().LogGAEvent(parameters); }
    static void LogGAEvent(Texts parameters, float value)
    {
        Platform().LogGAEventWithValue(parameters, value);
    }
    static void LogGAProgressionEvent(GAProgressionStatus status, Text progression1,
                                      Text progression2, Text progression3, int score)
    {
        Platform().LogGAProgressionEvent(status, progression1, progression2, progression3, score);
    }
    static void LogGAProgressionEvent(GAProgressionStatus status, Text progression1,
                                      Text progression2, Text progression3)
    {
        Platform().LogGAProgressionEvent(status, progression1, progression2, progression3);
    }
    static void LogGAResourcessEvent(GAResourceFlowType flowType, Text currency, int amount,
                                     Text itemType, Text itemId)
    {
        Platform().LogGAResourcessEvent(flowType, currency, amount, itemType, itemId);
    }
    static void SetGADimension1(GADimensionDef1 value) { Platform().SetGADimension1(value); }
    static void SetGADimension2(GADimensionDef2 value) { Platform().SetGADimension2(value); }
    static void SetGADimension3(GADimensionDef3 value) { Platform().SetGADimension3(value); }
    static void LogFiksuEvent(Text eventName) { Platform().LogFiksuEvent(eventName); }
    static void SendView(Text appScreen) { Platform().SendView(appScreen); }
    static void SendEvent(Text category, Text action, Text label)
    {
        Platform().SendEvent(category, action, label);
    }
    static void SendEvent(Text category, Text action, Text label, std::int64_t value, Text key,
                          Text keyValue)
    {
        Platform().SendEvent(category, action, label, value, key, keyValue);
    }
    static void SendTiming(Text category, std::int64_t milliseconds)
    {
        Platform().SendTiming(category, milliseconds);
    }
    static void SetKey(Text key, Text value) { Platform().SetKey(key, value); }
    static void ClearKey(Text key) { Platform().ClearKey(key); }
    static void EnableAdvertisingIdCollection() { Platform().EnableAdvertisingIdCollection(); }
    static void SetDryRun(bool mode) { Platform().SetDryRun(mode); }

    /// Accepted and not used by any service.
    static void SetUserId(Text /*userId*/) {}

    // --- Device

    static bool IsOpenGL2Enabled() { return Platform().IsOpenGL2Enabled(); }
    static PMDeviceType GetDeviceType() { return Platform().GetDeviceType(); }
    static std::string GetDeviceTypeString() { return Platform().GetDeviceTypeString(); }
    static bool IsInTier(Text tier) { return Platform().IsInTier(tier); }

    /// The country, as two capitals.
    static std::string GetDeviceLocalization() { return Platform().GetDeviceLocalization(); }
    static std::string GetDeviceLanguage() { return Platform().GetDeviceLanguage(); }

    /// What the device is made of, and whether that is enough for what costs much.
    static const DeviceInfoData& GetDeviceInfo() { return DeviceInfo::GetDeviceInfoData(); }
    static bool IsGoodDevice(bool showDescription)
    {
        return DeviceInfo::IsGoodDevice(showDescription);
    }
    static void ShowDeviceInfo() { DeviceInfo::ShowDeviceInfo(false); }
    static void ShowDeviceFullInfo() { DeviceInfo::ShowDeviceFullInfo(); }

    static void Vibrate(VibrationLevel level) { Vibration::Vibrate(level); }
    static void EnableOnDemandVibration() { Vibration::EnableVibration(); }
    static void DisableOnDemandVibration() { Vibration::DisableVibration(); }
    static bool IsOnDemandVibrationEnabled() { return Vibration::VibrationEnabled(); }

    static void SetResolution(int width, int height, bool fullScreen, int preferredRefreshRate)
    {
        engine::Screen::SetResolution(width, height, fullScreen, preferredRefreshRate);
    }

    // --- Notifications

    static void RegisterPush() { Platform().RegisterPush(); }

    /// All that have arrived; null without the SDK.
    static const std::vector<PMPush>* PMPushes() { return Platform().PMPushes(); }
    static void SetPushNotificationAlert(bool enable)
    {
        Platform().SetPushNotificationAlert(enable);
    }
    static void ChangeNotificationText(Text text) { Platform().ChangeNotificationText(text); }
    static void ScheduleNotificationForDailyBonus(Text message, engine::DateTime fireDate,
                                                  PMCalendarUnit repeatInterval)
    {
        Platform().ScheduleNotificationForDailyBonus(message, fireDate, repeatInterval);
    }
    static void ScheduleGameNotification(
        Text message, engine::DateTime fireDate,
        const engine::Dictionary<std::string, engine::Value>& parameters = {})
    {
        Platform().ScheduleGameNotification(message, fireDate, parameters);
    }
    static void ClearNotificationForDailyBonus() { Platform().ClearNotificationForDailyBonus(); }
    static void ClearGameNotifications() { Platform().ClearGameNotifications(); }
    static void ClearReceivedLocalNotifications() { Platform().ClearReceivedLocalNotifications(); }

    // --- Codes that players redeem. Each reward arrives as an event, and so does a failure; a code
    // that grants nothing brings none, nor does a player who cancels.

    static void GetRewardForCode(Text userId) { Platform().GetRewardForCode(userId); }
    static void GetRewardForCode(Text userId, Text code)
    {
        Platform().GetRewardForCode(userId, code);
    }
    static void SetTextRewardForCode(Text title, Text message, Text titleError, Text messageError,
                                     Text okButton, Text cancelButton)
    {
        Platform().SetTextRewardForCode(title, message, titleError, messageError, okButton,
                                        cancelButton);
    }

    // --- Native dialogs; the label of the pressed button arrives with `PopupButtonClickEvent`

    static void ShowPopup(Text title, Text message, Texts buttons)
    {
        Platform().ShowNativePopup(title, message, buttons);
    }
    static void ShowPopup(Text title, Text message, const TextLike auto& button)
    {
        ShowPopup(title, message, std::vector{std::string(button)});
    }

    /// Asks for a text, which arrives with `PromptWithOneFieldFinishedEvent`, unless the player
    /// refuses: `PromptCancelledEvent`.
    static void ShowPrompt(Text title, Text message, Text placeHolder, Texts buttons = {})
    {
        Platform().ShowNativePrompt(title, message, {placeHolder}, buttons);
    }

    /// With two fields, where the phone shows two.
    static void ShowPrompt(Text title, Text message, Text placeHolder1,
                           const TextLike auto& placeHolder2)
    {
        Platform().ShowNativePrompt(title, message, {placeHolder1, std::string(placeHolder2)}, {});
    }

    void OnDestroy() override;

private:
    /// The running SDK, started if need be, or one that answers as if there were none.
    static IPlatformPluginManager& Platform();

    static engine::Ref<PluginManager> instance;
    static inline engine::PerWorld<bool> wasDestroyed = false;

    engine::Ref<IPlatformPluginManager> platformPluginManager;
};
