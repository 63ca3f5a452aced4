/*
 * Gives every event that the header declares its one definition, so that those who raise and those
 * who subscribe in different files meet at the same object. The types are taken from the header
 * with decltype, which means a changed argument list needs no edit here, but a new event needs a
 * line or the program will not link. Where this file sets events up at run time, they follow the
 * order of the lines; the order against statics of other files is not fixed, so a static object
 * elsewhere should not subscribe in its constructor.
 */
#include "sdk/core/PluginEvents.h"

// The header says what each one is. They stand here, and not as inline variables, because every
// file that includes the header would set all of them up again.
decltype(PluginEvents::PluginManagerIsReadyEvent) PluginEvents::PluginManagerIsReadyEvent;
decltype(PluginEvents::RefreshConfigSuccessEvent) PluginEvents::RefreshConfigSuccessEvent;
decltype(PluginEvents::RefreshConfigFailEvent) PluginEvents::RefreshConfigFailEvent;
// PluginCallbacks has no method that raises this one, nor PluginManagerIsReadyEvent; the others
// here have one.
decltype(PluginEvents::BackFromBackgroundEvent) PluginEvents::BackFromBackgroundEvent;
decltype(PluginEvents::PluginManagerMakePauseEvent) PluginEvents::PluginManagerMakePauseEvent;
decltype(PluginEvents::StartWithShortcutItemEvent) PluginEvents::StartWithShortcutItemEvent;
decltype(PluginEvents::OpenUrlEvent) PluginEvents::OpenUrlEvent;
decltype(PluginEvents::CheckAppsInstalledEvent) PluginEvents::CheckAppsInstalledEvent;
decltype(PluginEvents::DisableAllTouchesEvent) PluginEvents::DisableAllTouchesEvent;
decltype(PluginEvents::EnableAllTouchesEvent) PluginEvents::EnableAllTouchesEvent;
// This event and AdFailEvent carry no tag, so a handler cannot learn from them which provider's
// advert has ended or failed.
decltype(PluginEvents::EndOfAdEvent) PluginEvents::EndOfAdEvent;
decltype(PluginEvents::AdFailEvent) PluginEvents::AdFailEvent;
decltype(PluginEvents::InterstitialWillShowEvent) PluginEvents::InterstitialWillShowEvent;
decltype(PluginEvents::InterstitialRequestedEvent) PluginEvents::InterstitialRequestedEvent;
decltype(PluginEvents::InterstitialAvailableEvent) PluginEvents::InterstitialAvailableEvent;
decltype(PluginEvents::InterstitialDisplayedEvent) PluginEvents::InterstitialDisplayedEvent;
decltype(PluginEvents::InterstitialClickedEvent) PluginEvents::InterstitialClickedEvent;
// Carries a tag, whereas InterstitialWillShowEvent has no argument; one handler cannot serve both.
decltype(PluginEvents::VideoWillShowEvent) PluginEvents::VideoWillShowEvent;
decltype(PluginEvents::VideoRequestedEvent) PluginEvents::VideoRequestedEvent;
decltype(PluginEvents::VideoAvailableEvent) PluginEvents::VideoAvailableEvent;
decltype(PluginEvents::VideoDisplayedEvent) PluginEvents::VideoDisplayedEvent;
decltype(PluginEvents::VideoClickedEvent) PluginEvents::VideoClickedEvent;
// Of the three events that end a video, this is the only one with points. The other two have no
// arguments, so a handler must take the event itself as the answer that there is nothing to grant.
decltype(PluginEvents::VideoWatchedWithSuccessEvent) PluginEvents::VideoWatchedWithSuccessEvent;
decltype(PluginEvents::FailWhileWathchingVideoEvent) PluginEvents::FailWhileWathchingVideoEvent;
decltype(PluginEvents::VideoWatchingCancelledEvent) PluginEvents::VideoWatchingCancelledEvent;
decltype(PluginEvents::FailWhileShowingOfferWallEvent) PluginEvents::FailWhileShowingOfferWallEvent;
decltype(PluginEvents::EarnPointsByOfferWallEvent) PluginEvents::EarnPointsByOfferWallEvent;
// Points come first and the tag second, while GetRewardSuccessEvent has its text first and its
// number second.
decltype(PluginEvents::GetOfferWallPointsEvent) PluginEvents::GetOfferWallPointsEvent;
decltype(PluginEvents::GetAllOfferWallPointsEvent) PluginEvents::GetAllOfferWallPointsEvent;
decltype(PluginEvents::FailToGetOfferWallPointsEvent) PluginEvents::FailToGetOfferWallPointsEvent;
decltype(PluginEvents::GetRewardSuccessEvent) PluginEvents::GetRewardSuccessEvent;
decltype(PluginEvents::FailToGetRewardEvent) PluginEvents::FailToGetRewardEvent;
decltype(PluginEvents::LoginInGCSuccessfullEvent) PluginEvents::LoginInGCSuccessfullEvent;
decltype(PluginEvents::LoginInGCFailEvent) PluginEvents::LoginInGCFailEvent;
// Spelled without the ending "Event", as are GameCenterVerificationSignatureFetched and
// FacebookUserNameDownloaded. A search for that ending misses these three.
decltype(PluginEvents::LoggedOutGC) PluginEvents::LoggedOutGC;
// The order is key address, signature, salt, timestamp, error. They are all texts, so a handler
// with two of them swapped still compiles.
decltype(PluginEvents::GameCenterVerificationSignatureFetched)
    PluginEvents::GameCenterVerificationSignatureFetched;
decltype(PluginEvents::GetWorldRankSucesfullEvent) PluginEvents::GetWorldRankSucesfullEvent;
// Stands in for the event above when the rank comes with a leaderboard; a game that asks both ways
// has to subscribe to both.
decltype(PluginEvents::GetWorldRankWithLeaderboardKeyEvent)
    PluginEvents::GetWorldRankWithLeaderboardKeyEvent;
decltype(PluginEvents::GetWorldRankFailEvent) PluginEvents::GetWorldRankFailEvent;
decltype(PluginEvents::GetBestRankSuccessEvent) PluginEvents::GetBestRankSuccessEvent;
// The leaderboard is the second text here, after the score.
decltype(PluginEvents::GetBestRankWithLeaderboardEvent)
    PluginEvents::GetBestRankWithLeaderboardEvent;
decltype(PluginEvents::GetBestRankFailEvent) PluginEvents::GetBestRankFailEvent;
decltype(PluginEvents::CheckCloudSuccessEvent) PluginEvents::CheckCloudSuccessEvent;
decltype(PluginEvents::CheckCloudFailEvent) PluginEvents::CheckCloudFailEvent;
// Delivers the loaded bytes as a reference that is good for the length of the call.
decltype(PluginEvents::LoadCloudSuccessEvent) PluginEvents::LoadCloudSuccessEvent;
decltype(PluginEvents::LoadCloudFailEvent) PluginEvents::LoadCloudFailEvent;
decltype(PluginEvents::SaveCloudSuccessEvent) PluginEvents::SaveCloudSuccessEvent;
decltype(PluginEvents::SaveCloudFailEvent) PluginEvents::SaveCloudFailEvent;
decltype(PluginEvents::DeleteCloudSuccessEvent) PluginEvents::DeleteCloudSuccessEvent;
decltype(PluginEvents::DeleteCloudFailEvent) PluginEvents::DeleteCloudFailEvent;
decltype(PluginEvents::SelectCloudSuccessEvent) PluginEvents::SelectCloudSuccessEvent;
decltype(PluginEvents::SelectCloudFailEvent) PluginEvents::SelectCloudFailEvent;
decltype(PluginEvents::StoreIsOpenEvent) PluginEvents::StoreIsOpenEvent;
// Has no argument, although opening and closing pass the application's id. The id of a page that
// failed to open reaches only the log.
decltype(PluginEvents::StoreFailToOpenEvent) PluginEvents::StoreFailToOpenEvent;
decltype(PluginEvents::StoreWasClosedEvent) PluginEvents::StoreWasClosedEvent;
decltype(PluginEvents::PopupButtonClickEvent) PluginEvents::PopupButtonClickEvent;
decltype(PluginEvents::PopupCancelledEvent) PluginEvents::PopupCancelledEvent;
// Passes the button as a number, where PopupButtonClickEvent passes a text.
decltype(PluginEvents::NativePopupActionEvent) PluginEvents::NativePopupActionEvent;
decltype(PluginEvents::PromptWithOneFieldFinishedEvent)
    PluginEvents::PromptWithOneFieldFinishedEvent;
// A separate event and not an optional second text, so a prompt with two fields never reaches the
// handlers of the one above.
decltype(PluginEvents::PromptWithTwoFieldFinishedEvent)
    PluginEvents::PromptWithTwoFieldFinishedEvent;
decltype(PluginEvents::PromptCancelledEvent) PluginEvents::PromptCancelledEvent;
decltype(PluginEvents::RateThisAppWasOpenEvent) PluginEvents::RateThisAppWasOpenEvent;
decltype(PluginEvents::RateThisAppSuccessEvent) PluginEvents::RateThisAppSuccessEvent;
decltype(PluginEvents::RateThisAppFailEvent) PluginEvents::RateThisAppFailEvent;
decltype(PluginEvents::FacebookIsInitializedEvent) PluginEvents::FacebookIsInitializedEvent;
decltype(PluginEvents::FacebookLoginCompletedEvent) PluginEvents::FacebookLoginCompletedEvent;
// Passes the result as an untyped Value, where FacebookLoginCompletedEvent passes a
// PMFacebookInfo.
decltype(PluginEvents::FacebookLoginCompletedWithResultEvent)
    PluginEvents::FacebookLoginCompletedWithResultEvent;
decltype(PluginEvents::FacebookLoginFailEvent) PluginEvents::FacebookLoginFailEvent;
decltype(PluginEvents::FacebookLogoutEvent) PluginEvents::FacebookLogoutEvent;
decltype(PluginEvents::FacebookUserNameDownloaded) PluginEvents::FacebookUserNameDownloaded;
decltype(PluginEvents::FacebookInviteCompletedEvent) PluginEvents::FacebookInviteCompletedEvent;
decltype(PluginEvents::FacebookInviteFailEvent) PluginEvents::FacebookInviteFailEvent;
decltype(PluginEvents::FacebookShareCompletedEvent) PluginEvents::FacebookShareCompletedEvent;
decltype(PluginEvents::FacebookShareFailEvent) PluginEvents::FacebookShareFailEvent;
decltype(PluginEvents::FacebookAppRequestCompletedEvent)
    PluginEvents::FacebookAppRequestCompletedEvent;
decltype(PluginEvents::FacebookAppRequestFailEvent) PluginEvents::FacebookAppRequestFailEvent;
// The one event that is asked for handlers before it is raised. Subscribing therefore also decides
// where a payload goes: to the handler, or into the message that PluginManager keeps.
decltype(PluginEvents::FacebookDeepLinkingEvent) PluginEvents::FacebookDeepLinkingEvent;
decltype(PluginEvents::LaunchAfterLocalNotificationEvent)
    PluginEvents::LaunchAfterLocalNotificationEvent;
decltype(PluginEvents::LaunchAfterRemoteNotificationEvent)
    PluginEvents::LaunchAfterRemoteNotificationEvent;
// Raised by its own callback, independently of the event above without parameters, so a game that
// wants both cases subscribes to both.
decltype(PluginEvents::LaunchAfterRemoteNotificationWithParamsEvent)
    PluginEvents::LaunchAfterRemoteNotificationWithParamsEvent;
decltype(PluginEvents::ReceivePushEvent) PluginEvents::ReceivePushEvent;
// Raised before the notification is put into the queue; a handler should work with the texts it
// receives and not look for the entry there.
decltype(PluginEvents::ReceivePushWithParamsEvent) PluginEvents::ReceivePushWithParamsEvent;
decltype(PluginEvents::InteractiveIconWasShownEvent) PluginEvents::InteractiveIconWasShownEvent;
decltype(PluginEvents::InteractiveIconWasHiddenEvent) PluginEvents::InteractiveIconWasHiddenEvent;
decltype(PluginEvents::ThumbnailReadyAtFilePathEvent) PluginEvents::ThumbnailReadyAtFilePathEvent;
decltype(PluginEvents::ThumbnailLoadErrorEvent) PluginEvents::ThumbnailLoadErrorEvent;
// The header knows the texture by a forward declaration only, and that is enough to define the
// event here. The handler receives a reference to the Ref and copies the Ref if it wants to hold
// on to it.
decltype(PluginEvents::ThumbnailLoadSuccessEvent) PluginEvents::ThumbnailLoadSuccessEvent;
decltype(PluginEvents::StartRecordingVideoEvent) PluginEvents::StartRecordingVideoEvent;
decltype(PluginEvents::StopRecordingVideoEvent) PluginEvents::StopRecordingVideoEvent;
