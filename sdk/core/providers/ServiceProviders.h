#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "sdk/core/SdkTypes.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Texture;
}

/// What a provider can offer beside `IProvider` that has nothing to do with adverts. Operations
/// return at once; what becomes of them arrives with the events.

/// The games service that the player signs in to: boards, achievements and saved games. Boards and
/// achievements go by the game's own names, which the local parameters translate.
class IGameCenterProvider
{
public:
    virtual ~IGameCenterProvider() = default;

    virtual void LogIn() = 0;
    virtual void LogOut() = 0;
    virtual bool IsSignedIn() = 0;
    virtual std::string GetGameCenterPlayerName() = 0;
    virtual std::string GetGameCenterID() = 0; ///< of the player, the same on all devices

    virtual void ShowLeaderboard(const std::string& leaderboardId, LeaderboardTimeScope) = 0;
    virtual void ShowLeaderboards(LeaderboardTimeScope) = 0;
    virtual void ReportScore(int score, const std::string& leaderboardId) = 0;
    virtual void GetWorldRank(const std::string& leaderboard) = 0;
    virtual void GetLeaderboardBestScore(const std::string& leaderboardId,
                                         LeaderboardTimeScope) = 0;

    virtual void ShowAchievements() = 0;
    virtual bool IsAchievementReached(const std::string& achievementId) = 0;
    virtual void ReportAchievement(const std::string& achievementId, float percent) = 0;
    virtual void ReportAchievement(const std::string& achievementId, int step) = 0;
    virtual void ResetAchievements() = 0;

    virtual void CheckCloudSaves() = 0;
    virtual void ShowSelectUI() = 0;
    virtual void SaveGame(const std::string& fileName, const engine::Bytes& data) = 0;
    virtual void SaveGame(const std::string& fileName, const engine::Bytes& data,
                          const engine::Bytes& picture) = 0;
    virtual void LoadGameData(const std::string& fileName) = 0;
    virtual void DeleteSaveGame(const std::string& fileName) = 0;

    engine::Event<> LoginInGCSuccessfullEvent;
    engine::Event<> LoginInGCFailEvent;
    engine::Event<> SignOutEvent;
    engine::Event<const std::string& /*rank*/> GetWorldRankSucesfullEvent;
    engine::Event<const std::string& /*rank*/, const std::string& /*leaderboard*/>
        GetWorldRankWithLeaderboardKeyEvent;
    engine::Event<> GetWorldRankFailEvent;
    engine::Event<const std::string& /*score*/> GetBestRankSuccessEvent;
    engine::Event<const std::string& /*score*/, const std::string& /*leaderboard*/>
        GetBestRankWithLeaderboardEvent;
    engine::Event<> GetBestRankFailEvent;
    engine::Event<int /*count*/> CheckCloudSuccessEvent;
    engine::Event<> CheckCloudFailEvent;
    engine::Event<const engine::Bytes&> LoadCloudSuccessEvent;
    engine::Event<> LoadCloudFailEvent;
    engine::Event<> SaveCloudSuccessEvent;
    engine::Event<> SaveCloudFailEvent;
    engine::Event<> DeleteCloudSuccessEvent;
    engine::Event<> DeleteCloudFailEvent;
    engine::Event<const std::string& /*fileName*/> SelectCloudSuccessEvent;
    engine::Event<> SelectCloudFailEvent;
};

/// The social network.
class IFacebookProvider
{
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    virtual ~IFacebookProvider() = default;

    virtual bool IsFacebookInitialized() = 0;
    virtual bool IsFacebookLoggedIn() = 0;
    virtual std::string FacebookUserId() = 0;
    virtual std::string FacebookAccessToken() = 0;
    virtual void FacebookLogin() = 0;
    virtual void FacebookLogin(Texts permissions) = 0;
    virtual void FacebookLogout() = 0;
    virtual void GetFBUserName() = 0;

    virtual void FacebookLogEvent(Text eventName, const TextDictionary& parameters) = 0;
    virtual void FacebookInvite(Text subject, Text message, Text link, Texts users) = 0;
    virtual void FacebookShare(Text subject, Text link, Text picture, Text message) = 0;
    virtual void FacebookAppRequest(Text message, Texts to, Text data, Text title, Texts excludeIds,
                                    int maxRecipients, const FacebookAnswer& answer) = 0;
    virtual void FacebookGraphRequest(
        Text path, HTTPMethod method, const FacebookAnswer& answer,
        const engine::Dictionary<std::string, engine::Value>& parameters) = 0;

    /// Reports money that the player has brought.
    virtual void FacebookLogValue(double /*value*/, Text /*currency*/) {}

    /// Whether the network may know the player across applications.
    virtual void SetAdvertiserTracking(bool /*isOn*/) {}

    /// Asks for the link through which the game was opened; empty when it was none.
    virtual void GetAppLink(std::function<void(const std::string& url)> answer) = 0;

    engine::Event<> FacebookIsInitializedEvent;
    engine::Event<const PMFacebookInfo&> FacebookLoginCompletedEvent;
    engine::Event<const engine::Value&> FacebookLoginCompletedWithResultEvent;
    engine::Event<> FacebookLoginFailEvent;
    engine::Event<> FacebookLogoutEvent;
    engine::Event<const std::string&> FacebookUserNameDownloadedEvent;
    engine::Event<> FacebookInviteCompletedEvent;
    engine::Event<> FacebookInviteFailEvent;
    engine::Event<> FacebookShareCompletedEvent;
    engine::Event<> FacebookShareFailEvent;
    engine::Event<> FacebookAppRequestCompletedEvent;
    engine::Event<> FacebookAppRequestFailEvent;
};

/// The phone's share panel. Positions are those of the panel on the screen.
class ISharingProvider
{
public:
    virtual ~ISharingProvider() = default;
    virtual void OpenSharePanel(const std::vector<std::string>& items, const std::string& mailTitle,
                                engine::Vector2 position) = 0;
    virtual void OpenSharePanel(const std::string& message, engine::Ref<engine::Texture> picture,
                                const std::string& mailTitle) = 0;
};

/// Reports on how the game is played.
class IGameAnalyticsProvider
{
public:
    virtual ~IGameAnalyticsProvider() = default;

    /// An event named by its parts, with a value if there is one.
    virtual void LogEvent(const std::vector<std::string>& parts) = 0;
    virtual void LogEventWithValue(const std::vector<std::string>& parts, float value) = 0;

    virtual void LogProgressionEvent(GAProgressionStatus status, const std::string& progression1,
                                     const std::string& progression2,
                                     const std::string& progression3, std::optional<int> score) = 0;
    virtual void LogResourcessEvent(GAResourceFlowType flowType, const std::string& currency,
                                    float amount, const std::string& itemType,
                                    const std::string& itemId) = 0;

    /// Puts the player into a group. @param dimension 1 to 3
    virtual void SetDimension(int dimension, const std::string& value) = 0;
};
