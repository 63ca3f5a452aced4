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
/// asks `PluginManager::IsPluginManagerReady`.
class PluginEvents
{
public:
    // --- Start, background and touches
    static inline engine::Event<> PluginManagerIsReadyEvent; ///< once a run
    static inline engine::Event<> RefreshConfigSuccessEvent;
    static inline engine::Event<> RefreshConfigFailEvent;
    static inline engine::Event<> BackFromBackgroundEvent;
    static inline engine::Event<> PluginManagerMakePauseEvent; ///< the game shall pause itself
    static inline engine::Event<const std::string& /*item*/> StartWithShortcutItemEvent;
    static inline engine::Event<const std::string& /*url*/> OpenUrlEvent;
    static inline engine::Event<const std::vector<std::string>& /*appIds*/> CheckAppsInstalledEvent;
    static inline engine::Event<> DisableAllTouchesEvent; ///< the SDK needs the screen for itself
    static inline engine::Event<> EnableAllTouchesEvent;

    // --- Interstitials; each text is the tag of the provider that reports
    static inline engine::Event<> EndOfAdEvent;
    static inline engine::Event<> AdFailEvent;
    static inline engine::Event<> InterstitialWillShowEvent;
    static inline engine::Event<const std::string&> InterstitialRequestedEvent;
    static inline engine::Event<const std::string&> InterstitialAvailableEvent;
    static inline engine::Event<const std::string&> InterstitialDisplayedEvent;
    static inline engine::Event<const std::string&> InterstitialClickedEvent;

    // --- Rewarded videos, offer walls and codes
    static inline engine::Event<const std::string&> VideoWillShowEvent;
    static inline engine::Event<const std::string&> VideoRequestedEvent;
    static inline engine::Event<const std::string&> VideoAvailableEvent;
    static inline engine::Event<const std::string&> VideoDisplayedEvent;
    static inline engine::Event<const std::string&> VideoClickedEvent;
    static inline engine::Event<int /*points*/> VideoWatchedWithSuccessEvent;
    static inline engine::Event<> FailWhileWathchingVideoEvent;
    static inline engine::Event<> VideoWatchingCancelledEvent;
    static inline engine::Event<> FailWhileShowingOfferWallEvent;
    static inline engine::Event<int /*points*/> EarnPointsByOfferWallEvent;
    static inline engine::Event<int /*points*/, const std::string& /*tag*/> GetOfferWallPointsEvent;
    static inline engine::Event<int /*points*/> GetAllOfferWallPointsEvent;
    static inline engine::Event<> FailToGetOfferWallPointsEvent;
    static inline engine::Event<const std::string& /*type*/, int /*count*/> GetRewardSuccessEvent;
    static inline engine::Event<const std::string& /*failCode*/> FailToGetRewardEvent;

    // --- Game services: sign-in, ranks and cloud saves
    static inline engine::Event<> LoginInGCSuccessfullEvent;
    static inline engine::Event<> LoginInGCFailEvent;
    static inline engine::Event<> LoggedOutGC;
    static inline engine::Event<const std::string& /*publicKeyUrl*/,
                                const std::string& /*signature*/, const std::string& /*salt*/,
                                const std::string& /*timestamp*/, const std::string& /*error*/>
        GameCenterVerificationSignatureFetched;
    static inline engine::Event<const std::string& /*rank*/> GetWorldRankSucesfullEvent;
    static inline engine::Event<const std::string& /*rank*/, const std::string& /*leaderboard*/>
        GetWorldRankWithLeaderboardKeyEvent;
    static inline engine::Event<> GetWorldRankFailEvent;
    static inline engine::Event<const std::string& /*score*/> GetBestRankSuccessEvent;
    static inline engine::Event<const std::string& /*score*/, const std::string& /*leaderboard*/>
        GetBestRankWithLeaderboardEvent;
    static inline engine::Event<> GetBestRankFailEvent;
    static inline engine::Event<int /*listCount*/> CheckCloudSuccessEvent;
    static inline engine::Event<> CheckCloudFailEvent;
    static inline engine::Event<const engine::Bytes& /*data*/> LoadCloudSuccessEvent;
    static inline engine::Event<> LoadCloudFailEvent;
    static inline engine::Event<> SaveCloudSuccessEvent;
    static inline engine::Event<> SaveCloudFailEvent;
    static inline engine::Event<> DeleteCloudSuccessEvent;
    static inline engine::Event<> DeleteCloudFailEvent;
    static inline engine::Event<const std::string& /*fileName*/> SelectCloudSuccessEvent;
    static inline engine::Event<> SelectCloudFailEvent;

    // --- Store pages, dialogs and ratings
    static inline engine::Event<const std::string& /*appId*/> StoreIsOpenEvent;
    static inline engine::Event<> StoreFailToOpenEvent;
    static inline engine::Event<const std::string& /*appId*/> StoreWasClosedEvent;
    static inline engine::Event<const std::string& /*button*/> PopupButtonClickEvent;
    static inline engine::Event<> PopupCancelledEvent;
    static inline engine::Event<int /*button*/> NativePopupActionEvent;
    static inline engine::Event<const std::string&> PromptWithOneFieldFinishedEvent;
    static inline engine::Event<const std::string&, const std::string&>
        PromptWithTwoFieldFinishedEvent;
    static inline engine::Event<> PromptCancelledEvent;
    static inline engine::Event<> RateThisAppWasOpenEvent;
    static inline engine::Event<> RateThisAppSuccessEvent;
    static inline engine::Event<> RateThisAppFailEvent;

    // --- Facebook
    static inline engine::Event<> FacebookIsInitializedEvent;
    static inline engine::Event<const PMFacebookInfo&> FacebookLoginCompletedEvent;
    static inline engine::Event<const engine::Value&> FacebookLoginCompletedWithResultEvent;
    static inline engine::Event<> FacebookLoginFailEvent;
    static inline engine::Event<> FacebookLogoutEvent;
    static inline engine::Event<const std::string&> FacebookUserNameDownloaded;
    static inline engine::Event<> FacebookInviteCompletedEvent;
    static inline engine::Event<> FacebookInviteFailEvent;
    static inline engine::Event<> FacebookShareCompletedEvent;
    static inline engine::Event<> FacebookShareFailEvent;
    static inline engine::Event<> FacebookAppRequestCompletedEvent;
    static inline engine::Event<> FacebookAppRequestFailEvent;
    static inline engine::Event<const std::string& /*payload*/> FacebookDeepLinkingEvent;

    // --- Notifications, icons, thumbnails and recordings
    static inline engine::Event<const engine::Dictionary<std::string, engine::Value>&>
        LaunchAfterLocalNotificationEvent;
    static inline engine::Event<> LaunchAfterRemoteNotificationEvent;
    static inline engine::Event<const engine::Dictionary<engine::Value, engine::Value>&>
        LaunchAfterRemoteNotificationWithParamsEvent;
    static inline engine::Event<const std::string& /*json*/, const std::string& /*when*/>
        ReceivePushEvent;
    static inline engine::Event<const std::string& /*text*/, const std::string& /*additionalData*/,
                                const std::string& /*type*/>
        ReceivePushWithParamsEvent;
    static inline engine::Event<int /*x*/, int /*y*/> InteractiveIconWasShownEvent;
    static inline engine::Event<int /*x*/, int /*y*/> InteractiveIconWasHiddenEvent;
    static inline engine::Event<const std::string& /*filePath*/> ThumbnailReadyAtFilePathEvent;
    static inline engine::Event<> ThumbnailLoadErrorEvent;
    static inline engine::Event<const engine::Ref<engine::Texture>&> ThumbnailLoadSuccessEvent;
    static inline engine::Event<> StartRecordingVideoEvent;
    static inline engine::Event<> StopRecordingVideoEvent;
};
