/*
 * Stands between those who report and the game's subscribers: a report comes in as a method call
 * and leaves as an event in PluginEvents. Most methods are one-line forwards that neither check
 * nor change their arguments; those defined outside the class add steps around the event. The
 * class is abstract, since bringing the banner back is left to the derived class. Its one piece of
 * state is the queue of notifications that arrived with parameters.
 */
#pragma once

#include "engine/core/Component.h"
#include "sdk/core/PluginEvents.h"

/// The callbacks of the SDK's core. Whatever has something to report, a provider, a mechanism or
/// the phone, is bound to one of these or calls it; each raises the event of its name for the game,
/// after what must happen first. Nobody but the core raises `PluginEvents`.
class PluginCallbacks : public engine::Component
{
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    // --- Application

    void OnPluginManagerMakePause() { PluginEvents::PluginManagerMakePauseEvent(); }
    // Begins in lower case, unlike the other callbacks; whoever binds or calls it must spell it
    // so.
    void onStartWithShortcutItem(Text item) { PluginEvents::StartWithShortcutItemEvent(item); }
    void OnOpenUrl(Text url) { PluginEvents::OpenUrlEvent(url); }
    // The list is handed on by reference. A handler that needs it after the call must take a copy.
    void OnCheckAppsInstalled(Texts appIds) { PluginEvents::CheckAppsInstalledEvent(appIds); }
    // Calls are not counted: two of these followed by one OnEnableAllTouches reach the handlers as
    // just that, so nesting has to be dealt with elsewhere.
    void OnDisableAllTouches() { PluginEvents::DisableAllTouchesEvent(); }
    void OnEnableAllTouches() { PluginEvents::EnableAllTouchesEvent(); }
    void OnRefreshRemoteConfigSuccess() { PluginEvents::RefreshConfigSuccessEvent(); }
    void OnRefreshRemoteConfigFail() { PluginEvents::RefreshConfigFailEvent(); }

    // --- Interstitials; each text is the tag of the provider. Their end and their failure are more
    // than an event: `PlatformPluginManager::EndOfAd` and `AdFail`.

    void OnInterstitialWillShow() { PluginEvents::InterstitialWillShowEvent(); }
    void OnInterstitialRequested(Text tag) { PluginEvents::InterstitialRequestedEvent(tag); }
    void OnInterstitialAvailable(Text tag) { PluginEvents::InterstitialAvailableEvent(tag); }
    void OnInterstitialDisplayed(Text tag) { PluginEvents::InterstitialDisplayedEvent(tag); }
    void OnInterstitialClicked(Text tag) { PluginEvents::InterstitialClickedEvent(tag); }

    // --- Rewarded videos; once one is over, the banner comes back before the game hears of it

    void OnVideoWillShow(Text tag) { PluginEvents::VideoWillShowEvent(tag); }
    void OnVideoRequested(Text tag) { PluginEvents::VideoRequestedEvent(tag); }
    void OnVideoAvailable(Text tag) { PluginEvents::VideoAvailableEvent(tag); }
    void OnVideoDisplayed(Text tag) { PluginEvents::VideoDisplayedEvent(tag); }
    void OnVideoClicked(Text tag) { PluginEvents::VideoClickedEvent(tag); }
    // This and the next two are the ways a video can end. Each calls BannerCanBeShowed before its
    // event; a new ending has to do so too, or the banner stays away.
    void OnVideoWatchedSuccess(int points);
    void OnVideoWatchingCancelled();
    void OnFailWhileWathchingVideo();

    // --- Offer walls and codes

    void OnFailWhileShowingOfferWall() { PluginEvents::FailWhileShowingOfferWallEvent(); }
    void OnEarnPointsByOfferWall(int points) { PluginEvents::EarnPointsByOfferWallEvent(points); }
    // Reports points under one tag, while OnGetAllOfferWallPoints gives a number without a tag.
    // Neither raises the other's event.
    void OnGetOfferWallPoints(int points, Text tag)
    {
        PluginEvents::GetOfferWallPointsEvent(points, tag);
    }
    void OnGetAllOfferWallPoints(int points) { PluginEvents::GetAllOfferWallPointsEvent(points); }
    void OnFailToGetOfferWallPoints() { PluginEvents::FailToGetOfferWallPointsEvent(); }
    void OnGetRewardSuccess(Text type, int count)
    {
        PluginEvents::GetRewardSuccessEvent(type, count);
    }
    void OnFailToGetReward(Text failCode) { PluginEvents::FailToGetRewardEvent(failCode); }

    // --- Game services

    void OnLoginInGCSuccessfull();
    // Gives no reason; the event has no argument for one.
    void OnLoginInGCFail() { PluginEvents::LoginInGCFailEvent(); }
    void OnLoggedOutGC() { PluginEvents::LoggedOutGC(); }
    // Five texts of the same type, so the compiler does not notice two that are swapped. Their
    // order must match the event's. There is no separate callback for failure: the error travels
    // along with the rest.
    void OnFetchedItemsGC(Text publicKeyUrl, Text signature, Text salt, Text timestamp, Text error)
    {
        PluginEvents::GameCenterVerificationSignatureFetched(publicKeyUrl, signature, salt,
                                                             timestamp, error);
    }
    void OnGetWorldRankSucesfull(Text rank) { PluginEvents::GetWorldRankSucesfullEvent(rank); }
    // Raises a different event from the overload with one argument, and not both. A handler of
    // GetWorldRankSucesfullEvent hears nothing when a leaderboard is named. Binding either
    // overload by its address needs the signature spelled out, as the name alone is ambiguous.
    void OnGetWorldRankSucesfull(Text rank, Text leaderboard)
    {
        PluginEvents::GetWorldRankWithLeaderboardKeyEvent(rank, leaderboard);
    }
    // Serves both overloads above and cannot say which leaderboard failed.
    void OnGetWorldRankFail() { PluginEvents::GetWorldRankFailEvent(); }
    void OnGetBestRankSuccess(Text score) { PluginEvents::GetBestRankSuccessEvent(score); }
    // Split in the same way as the world rank: with a leaderboard, only
    // GetBestRankWithLeaderboardEvent is raised.
    void OnGetBestRankSuccess(Text score, Text leaderboard)
    {
        PluginEvents::GetBestRankWithLeaderboardEvent(score, leaderboard);
    }
    void OnGetBestRankFail() { PluginEvents::GetBestRankFailEvent(); }
    // The count is passed on as it is, so finding zero saves is still a success and not a failure.
    void OnCheckCloudSuccess(int listCount) { PluginEvents::CheckCloudSuccessEvent(listCount); }
    void OnCheckCloudFail() { PluginEvents::CheckCloudFailEvent(); }
    // The bytes are not copied here; they stay the caller's, and a handler that keeps them needs
    // its own copy.
    void OnLoadCloudSuccess(const engine::Bytes& data)
    {
        PluginEvents::LoadCloudSuccessEvent(data);
    }
    void OnLoadCloudFail() { PluginEvents::LoadCloudFailEvent(); }
    void OnSaveCloudSuccess() { PluginEvents::SaveCloudSuccessEvent(); }
    void OnSaveCloudFail() { PluginEvents::SaveCloudFailEvent(); }
    void OnDeleteCloudSuccess() { PluginEvents::DeleteCloudSuccessEvent(); }
    void OnDeleteCloudFail() { PluginEvents::DeleteCloudFailEvent(); }
    void OnSelectCloudSuccess(Text fileName) { PluginEvents::SelectCloudSuccessEvent(fileName); }
    void OnSelectCloudFail() { PluginEvents::SelectCloudFailEvent(); }

    // --- Store pages, dialogs and ratings

    void OnStoreIsOpen(Text appId);
    void OnStoreFailToOpen(Text appId);
    void OnStoreWasClosed(Text appId);
    // Names the button by its text, OnNativePopupAction by a number. They raise separate events,
    // and nothing here turns one form into the other.
    void OnPopupClick(Text button) { PluginEvents::PopupButtonClickEvent(button); }
    void OnPopupCancelled() { PluginEvents::PopupCancelledEvent(); }
    void OnNativePopupAction(int button) { PluginEvents::NativePopupActionEvent(button); }
    void OnPromptFinished(Text text) { PluginEvents::PromptWithOneFieldFinishedEvent(text); }
    // Chosen by the number of fields: one text raises the event for one field, two texts the event
    // for two, in the order given.
    void OnPromptFinished(Text text1, Text text2)
    {
        PluginEvents::PromptWithTwoFieldFinishedEvent(text1, text2);
    }
    void OnPromptCancelled() { PluginEvents::PromptCancelledEvent(); }
    void OnRTAWasOpen() { PluginEvents::RateThisAppWasOpenEvent(); }
    void OnRTASuccess() { PluginEvents::RateThisAppSuccessEvent(); }
    void OnRTAFail() { PluginEvents::RateThisAppFailEvent(); }

    // --- Facebook

    void OnFacebookIsInitialized() { PluginEvents::FacebookIsInitializedEvent(); }
    void OnFacebookLoginCompleted(const PMFacebookInfo& info)
    {
        PluginEvents::FacebookLoginCompletedEvent(info);
    }
    // Independent of OnFacebookLoginCompleted: each raises its own event, so a handler of one is
    // not told when only the other is called.
    void OnFacebookLoginCompletedWithResult(const engine::Value& result)
    {
        PluginEvents::FacebookLoginCompletedWithResultEvent(result);
    }
    void OnFacebookLoginFail() { PluginEvents::FacebookLoginFailEvent(); }
    void OnFacebookLogout() { PluginEvents::FacebookLogoutEvent(); }
    void OnFacebookUserNameDownloaded(Text name) { PluginEvents::FacebookUserNameDownloaded(name); }
    void OnFacebookInviteCompleted() { PluginEvents::FacebookInviteCompletedEvent(); }
    void OnFacebookInviteFail() { PluginEvents::FacebookInviteFailEvent(); }
    void OnFacebookShareCompleted() { PluginEvents::FacebookShareCompletedEvent(); }
    void OnFacebookShareFail() { PluginEvents::FacebookShareFailEvent(); }
    void OnFacebookAppRequestCompleted() { PluginEvents::FacebookAppRequestCompletedEvent(); }
    void OnFacebookAppRequestFail() { PluginEvents::FacebookAppRequestFailEvent(); }

    /// Kept for later when nobody listens.
    void OnFacebookDeepLinking(Text payload);

    // --- Notifications, icons, thumbnails and recordings

    void OnLaunchAfterLocalNotification(
        const engine::Dictionary<std::string, engine::Value>& userInfo)
    {
        PluginEvents::LaunchAfterLocalNotificationEvent(userInfo);
    }
    void OnLaunchAfterRemoteNotification() { PluginEvents::LaunchAfterRemoteNotificationEvent(); }
    // Here the keys are of type Value, whereas a local notification has text keys; a handler
    // written for one does not fit the other.
    void OnLaunchAfterRemoteNotificationWithParameters(
        const engine::Dictionary<engine::Value, engine::Value>& parameters)
    {
        PluginEvents::LaunchAfterRemoteNotificationWithParamsEvent(parameters);
    }
    // Raises the event and nothing else. Such a notification does not enter pushesQueue, unlike
    // one that comes through OnReceivePushWithParams.
    void OnReceivePush(Text json, Text when) { PluginEvents::ReceivePushEvent(json, when); }

    /// Also keeps the notification; its type may begin with "QLNZT_" and end in its kind.
    void OnReceivePushWithParams(Text text, Text additionalData, Text type);

    // The position is all that is reported, so a handler tells icons apart by x and y, here and
    // when one is hidden.
    void OnInteractiveIconWasShown(int x, int y)
    {
        PluginEvents::InteractiveIconWasShownEvent(x, y);
    }
    void OnInteractiveIconWasHidden(int x, int y)
    {
        PluginEvents::InteractiveIconWasHiddenEvent(x, y);
    }
    void OnThumbnailReadyAtFilePath(Text path)
    {
        PluginEvents::ThumbnailReadyAtFilePathEvent(path);
    }
    void OnThumbnailLoadError() { PluginEvents::ThumbnailLoadErrorEvent(); }
    // The texture is only declared in advance by the events' header; a handler that uses it must
    // include its definition.
    void OnThumbnailLoadSuccess(const engine::Ref<engine::Texture>& texture)
    {
        PluginEvents::ThumbnailLoadSuccessEvent(texture);
    }
    void OnStartRecordingVideo() { PluginEvents::StartRecordingVideoEvent(); }
    void OnStopRecordingVideo() { PluginEvents::StopRecordingVideoEvent(); }

protected:
    // Both are protected because they raise the event and log, no more. The derived class calls
    // them once its own work at the end of an advert is done.
    void OnEndOfAd();
    void OnAdFail();

    /// Nothing covers the game any more: a banner that is wanted shows again.
    virtual void BannerCanBeShowed() = 0;

    // Appended in order of arrival, the newest last. This class never removes an entry.
    std::vector<PMPush> pushesQueue; ///< all that have arrived
};
