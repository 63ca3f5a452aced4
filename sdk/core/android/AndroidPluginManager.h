#pragma once

#include "sdk/core/PlatformPluginManager.h"

class IFacebookProvider;
class IGameAnalyticsProvider;
class IGameCenterProvider;
class ISharingProvider;

/// The SDK's core on a phone: loads the configuration that ships with the application, and reaches
/// the phone's own services through its Java side, all others through their providers. Without its
/// provider a service does nothing.
class AndroidPluginManager final : public PlatformPluginManager
{
public:
    static void Describe(engine::TypeBuilder<AndroidPluginManager>& type);

    void Initialize() override;
    void OnApplicationPause(bool isPaused) override;

    /// Something else takes the screen: the next return to the game is none from the background.
    void BlockBackFromBackground() override;

    // --- Game services (AndroidPluginManagerGames.cpp)

    /// Whether nothing covers the game.
    bool IsShowingLeaderboardPossible() const;

    void ShowLeaderboard(Text leaderboardId, LeaderboardTimeScope timeScope) override;
    void ShowLeaderboards(LeaderboardTimeScope timeScope) override;
    void ShowAchievements() override;
    bool IsAchievementReached(Text achievementId) override;
    void ReportAchievement(Text achievementId, float percent) override;
    void ReportAchievementStep(Text achievementId, int step) override;
    void ResetAchievements() override;
    void ReportScore(int score, Text leaderboardId) override;
    void GetWorldRank(Text leaderboard) override;
    void GetLeaderboardBestScore(Text leaderboardId, LeaderboardTimeScope timeScope) override;
    std::string GetGameCenterPlayerName() override;
    std::string GetGameCenterID() override;
    void GameCenterLogIn() override;
    void GameCenterLogOut() override;
    bool GameCenterIsSignedIn() override;
    bool IsSocialGamingSignedIn() override;
    void CheckCloudSaves() override;
    void ShowSelectUI() override;
    void SaveGame(Text fileName, const engine::Bytes& data) override;
    void SaveGame(Text fileName, const engine::Bytes& data, const engine::Bytes& picture) override;
    void DeleteGame(Text fileName) override;
    void LoadGameData(Text fileName) override;

    // --- Analytics, sharing and Facebook (AndroidPluginManagerSocial.cpp)

    void LogEvent(Text eventName, const TextDictionary& parameters) override;
    void LogGAEvent(Texts parameters) override;
    void LogGAEventWithValue(Texts parameters, float value) override;
    void LogGAProgressionEvent(GAProgressionStatus status, Text progression1, Text progression2,
                               Text progression3, int score) override;
    void LogGAProgressionEvent(GAProgressionStatus status, Text progression1, Text progression2,
                               Text progression3) override;
    void LogGAResourcessEvent(GAResourceFlowType flowType, Text currency, int amount, Text itemType,
                              Text itemId) override;
    void SetGADimension1(GADimensionDef1 value) override;
    void SetGADimension2(GADimensionDef2 value) override;
    void SetGADimension3(GADimensionDef3 value) override;

    using UnavailableServices::OpenSharePanel;
    void OpenSharePanel(Texts items) override { OpenSharePanel(items, "", {}); }
    void OpenSharePanel(Texts items, Text mailTitle) override
    {
        OpenSharePanel(items, mailTitle, {});
    }
    void OpenSharePanel(Texts items, engine::Vector2 position) override
    {
        OpenSharePanel(items, "", position);
    }
    void OpenSharePanel(Texts items, Text mailTitle, engine::Vector2 position) override;
    void OpenSharePanel(Text message, Picture picture, Text mailTitle) override;
    bool IsWhatsAppAvailable() override;
    void SendWhatsAppMessage(Text message) override;

    void FacebookLogin() override;
    void FacebookLogin(Texts permissions) override;
    void FacebookLogout() override;
    void FacebookInvite(Text subject, Text message, Text link) override;
    void FacebookInvite(Text subject, Text message, Text link, Texts users) override;
    void FacebookShare(Text subject, Text link, Text picture, Text message) override;
    void FacebookGraphRequest(Text path, HTTPMethod method,
                              const engine::Dictionary<std::string, engine::Value>& parameters,
                              const FacebookAnswer& answer) override;
    void FacebookGraphRequest(Text path, HTTPMethod method, const FacebookAnswer& answer) override;
    void FacebookGraphRequest(Text path, const FacebookAnswer& answer) override;
    void FacebookAppRequest(Text message, Texts to, Text data, Text title, Texts excludeIds,
                            int maxRecipients, const FacebookAnswer& answer) override;
    std::string FacebookUserId() override;
    void GetFacebookUserName() override;
    std::string FacebookAccessToken() override;
    bool IsFacebookLoggedIn() override;
    bool IsFacebookInitialized() override;

    /// The game was opened through a link.
    void AfterDeepLink(Text link) { OnOpenUrl(link); }

    // --- The store and other applications

    void DisplayAppInStore(Text appId) override;
    void DisplayAppInStore(Text appId, Text campaignId, Text affiliateId) override;
    void DisplayAppInStore(Text appId, Text banner) override;
    std::string GetAppLink() override;
    void OpenWebView(Text url) override;
    bool AppIsInstalled(Text appId) override;
    void CheckThatAppsAreInstalled(Texts appIds) override;

    // --- The device

    bool IsOpenGL2Enabled() override;
    PMDeviceType GetDeviceType() override;
    std::string GetDeviceTypeString() override;
    void SetPushNotificationAlert(bool /*enable*/) override {}

private:
    /// False, with errors in the log, when the application cannot run with what it finds.
    bool InitPlist();
    void OnXmlIsReady();
    void LogInToGameServices();
    engine::Routine SendInstalledApps(std::vector<std::string> appIds);

    // --- Providers (AndroidPluginManagerProviders.cpp)
    void InitUtilityProviders() override;
    void InitAdProviders() override;
    void ConnectFacebook(IFacebookProvider& provider);
    void ConnectGameCenter(IGameCenterProvider& provider);
    void AskForDeepLink();
    void FacebookDeepLinkCallback(Text url);

    engine::Ref<IProvider> TryShowAd(const AdEntry& ad) override;
    engine::Ref<IProvider> TryShowMoreGames(const AdEntry& ad) override;

    /// The entry itself or one of its alternatives, by chance.
    AdEntry CheckAlternativeAdVersion(const AdEntry& ad);

    /// Makes room for one of the games service's screens. Null when something covers the game.
    IGameCenterProvider* OpenGameCenter();

    /// The first provider that reports on how the game is played; null when none runs.
    IGameAnalyticsProvider* Analytics() const;

    engine::Ref<IFacebookProvider> facebook;
    engine::Ref<IGameCenterProvider> gameCenter;
    engine::Ref<ISharingProvider> sharing;

    /// Announced returns that are none from the background.
    PMSemafor backgroundPMSemafor;
    double lastAnnouncement = 0; ///< s since the start of the program
};
