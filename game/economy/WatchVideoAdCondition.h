#pragma once

#include "game/economy/VideoAdRequest.h"
#include "game/ui/buttons/ButtonCondition.h"

class MenuWindow;

/// The player watches a video first.
class WatchVideoAdCondition final : public ButtonConditionAsync
{
public:
    static void Describe(engine::TypeBuilder<WatchVideoAdCondition>& type);

    bool IsFullfiled() override;
    void TryFulfilling() override;

    void OnCreate() override;
    void OnDestroy() override;

    std::string videosMenuName = "CrashVideoAdMenu"; ///< where the video is offered
    std::string popupCanceledName = "VideoAdCanceledMenu";
    std::string popupFailedName = "VideoAdNotAvailableMenu";
    bool closeMenuWhenFinished = true;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CRASH;

private:
    void StopWaiting();
    void HandleCompleted(VideoAdRequest::VideoAdVariant variant);
    void HandleCanceled(VideoAdRequest::VideoAdVariant variant);
    void HandleFailed(VideoAdRequest::VideoAdVariant variant);

    /// Instead of the offer; once it closes, what it was about goes on.
    void ShowPopup(const std::string& name);
    void HandleMenuClose(MenuWindow& menu);

    std::string shownPopup;
    bool wasCanceled = false; ///< both may have the same window
};
