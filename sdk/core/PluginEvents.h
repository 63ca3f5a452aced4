#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/Event.h"
#include "sdk/core/SdkTypes.h"

#include <vector>

namespace engine
{
class Texture;
}

/// Everything that the SDK reports. The game subscribes through `PluginManager`, before or after
/// the SDK has started. Only the core raises, mostly through its `PluginCallbacks`, which know what
/// must happen first. An event remembers nothing: who comes late to `PluginManagerIsReadyEvent`
/// asks `PluginManager::IsPluginManagerReady`. All of it happens on the main thread: what a service
/// answers on another one waits for the next frame.
class PluginEvents
{
public:
    // --- Start, background and touches
    static engine::Event<> PluginManagerIsReadyEvent; ///< once a run

    /// Remote parameters have been applied. When their server is slow, the first ones come after
    /// "ready".
    static engine::Event<> RefreshConfigSuccessEvent;
    static engine::Event<> RefreshConfigFailEvent; ///< the parameters stay as they are
    static engine::Event<> BackFromBackgroundEvent;
    static engine::Event<> PluginManagerMakePauseEvent; ///< the game shall pause itself
    static engine::Event<const std::string& /*item*/> StartWithShortcutItemEvent;
    static engine::Event<const std::string& /*url*/> OpenUrlEvent;
    static engine::Event<const std::vector<std::string>& /*appIds*/> CheckAppsInstalledEvent;
    static engine::Event<> DisableAllTouchesEvent; ///< the SDK needs the screen for itself
    static engine::Event<> EnableAllTouchesEvent;

    // --- Interstitials; each text is the tag of the provider that reports
    static engine::Event<> EndOfAdEvent;
    static engine::Event<> AdFailEvent;
    static engine::Event<> InterstitialWillShowEvent;
    static engine::Event<const std::string&> InterstitialRequestedEvent;
    static engine::Event<const std::string&> InterstitialAvailableEvent;
    static engine::Event<const std::string&> InterstitialDisplayedEvent;
    static engine::Event<const std::string&> InterstitialClickedEvent;

    // --- Rewarded videos, offer walls and codes
    static engine::Event<const std::string&> VideoWillShowEvent;
    static engine::Event<const std::string&> VideoRequestedEvent;
    static engine::Event<const std::string&> VideoAvailableEvent;
    static engine::Event<const std::string&> VideoDisplayedEvent;
    static engine::Event<const std::string&> VideoClickedEvent;
    static engine::Event<int /*points*/> VideoWatchedWithSuccessEvent;
    static engine::Event<> FailWhileWathchingVideoEvent;
    static engine::Event<> VideoWatchingCancelledEvent;
    static engine::Event<> FailWhileShowingOfferWallEvent;
    static engine::Event<int /*points*/> EarnPointsByOfferWallEvent;
    static engine::Event<int /*points*/, const std::string& /*tag*/> GetOfferWallPointsEvent;
    static engine::Event<int /*points*/> GetAllOfferWallPointsEvent;
    static engine::Event<> FailToGetOfferWallPointsEvent;
    static engine::Event<const std::string& /*type*/, int /*count*/> GetRewardSuccessEvent;
    static engine::Event<const std::string& /*failCode*/> FailToGetRewardEvent;

    // --- Game services: sign-in, ranks and cloud saves
    static engine::Event<> LoginInGCSuccessfullEvent;
    static engine::Event<> LoginInGCFailEvent;
    static engine::Event<> LoggedOutGC;
    static engine::Event<const std::string& /*publicKeyUrl*/, const std::string& /*signature*/,
                         const std::string& /*salt*/, const std::string& /*timestamp*/,
                         const std::string& /*error*/>
        GameCenterVerificationSignatureFetched;
    static engine::Event<const std::string& /*rank*/> GetWorldRankSucesfullEvent;
    static engine::Event<const std::string& /*rank*/, const std::string& /*leaderboard*/>
        GetWorldRankWithLeaderboardKeyEvent;
    static engine::Event<> GetWorldRankFailEvent;
    static engine::Event<const std::string& /*score*/> GetBestRankSuccessEvent;
    static engine::Event<const std::string& /*score*/, const std::string& /*leaderboard*/>
        GetBestRankWithLeaderboardEvent;
    static engine::Event<> GetBestRankFailEvent;
    static engine::Event<int /*listCount*/> CheckCloudSuccessEvent;
    static engine::Event<> CheckCloudFailEvent;
    static engine::Event<const engine::Bytes& /*data*/> LoadCloudSuccessEvent;
    static engine::Event<> LoadCloudFailEvent;
    static engine::Event<> SaveCloudSuccessEvent;
    static engine::Event<> SaveCloudFailEvent;
    static engine::Event<> DeleteCloudSuccessEvent;
    static engine::Event<> DeleteCloudFailEvent;
    static engine::Event<const std::string& /*fileName*/> SelectCloudSuccessEvent;
    static engine::Event<> SelectCloudFailEvent;

    // --- Store pages, dialogs and ratings
    static engine::Event<const std::string& /*appId*/> StoreIsOpenEvent;
    static engine::Event<> StoreFailToOpenEvent;
    static engine::Event<const std::string& /*appId*/> StoreWasClosedEvent;
    static engine::Event<const std::string& /*button*/> PopupButtonClickEvent;
    static engine::Event<> PopupCancelledEvent;
    static engine::Event<int /*button*/> NativePopupActionEvent;
    static engine::Event<const std::string&> PromptWithOneFieldFinishedEvent;
    static engine::Event<const std::string&, const std::string&> PromptWithTwoFieldFinishedEvent;
    static engine::Event<> PromptCancelledEvent;
    static engine::Event<> RateThisAppWasOpenEvent;
    static engine::Event<> RateThisAppSuccessEvent;
    static engine::Event<> RateThisAppFailEvent;

    // --- Facebook
    static engine::Event<> FacebookIsInitializedEvent;
    static engine::Event<const PMFacebookInfo&> FacebookLoginCompletedEvent;
    static engine::Event<const engine::Value&> FacebookLoginCompletedWithResultEvent;
    static engine::Event<> FacebookLoginFailEvent;
    static engine::Event<> FacebookLogoutEvent;
    static engine::Event<const std::string&> FacebookUserNameDownloaded;
    static engine::Event<> FacebookInviteCompletedEvent;
    static engine::Event<> FacebookInviteFailEvent;
    static engine::Event<> FacebookShareCompletedEvent;
    static engine::Event<> FacebookShareFailEvent;
    static engine::Event<> FacebookAppRequestCompletedEvent;
    static engine::Event<> FacebookAppRequestFailEvent;
    static engine::Event<const std::string& /*payload*/> FacebookDeepLinkingEvent;

    // --- Notifications, icons, thumbnails and recordings
    static engine::Event<const engine::Dictionary<std::string, engine::Value>&>
        LaunchAfterLocalNotificationEvent;
    static engine::Event<> LaunchAfterRemoteNotificationEvent;
    static engine::Event<const engine::Dictionary<engine::Value, engine::Value>&>
        LaunchAfterRemoteNotificationWithParamsEvent;
    static engine::Event<const std::string& /*json*/, const std::string& /*when*/> ReceivePushEvent;
    static engine::Event<const std::string& /*text*/, const std::string& /*additionalData*/,
                         const std::string& /*type*/>
        ReceivePushWithParamsEvent;
    static engine::Event<int /*x*/, int /*y*/> InteractiveIconWasShownEvent;
    static engine::Event<int /*x*/, int /*y*/> InteractiveIconWasHiddenEvent;
    static engine::Event<const std::string& /*filePath*/> ThumbnailReadyAtFilePathEvent;
    static engine::Event<> ThumbnailLoadErrorEvent;
    static engine::Event<const engine::Ref<engine::Texture>&> ThumbnailLoadSuccessEvent;
    static engine::Event<> StartRecordingVideoEvent;
    static engine::Event<> StopRecordingVideoEvent;
};
