#pragma once

#include "engine/core/Component.h"
#include "game/economy/VideoAdRequest.h"
#include "game/level/GameMode.h"
#include "game/level/WindowHold.h"

#include <string>
#include <vector>

class Label;

/// Shows a video now and then while the player drives freely, after a short countdown.
class AutoAdvertMenu final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AutoAdvertMenu>& type);

    void OnFirstFrame() override;

    int defaultIntervalSeconds = 300; ///< of play, unless the publisher says otherwise
    std::string autoAdvertPopupName = "AutoAdPopup";
    engine::Ref<Label> timeUntilAdLabel; ///< may be absent
    int autoAdvertPopupDelay = 5;        ///< s
    std::string delayCountdownFormat = "{0}...";
    VideoAdRequest::VideoAdVariant videoAdVariant =
        VideoAdRequest::VideoAdVariant::FREE_ROAM_AUTO_AD;
    std::vector<GameMode> enabledGameModes;

private:
    float Interval() const;
    void HandleGameStarted();
    engine::Routine WaitForAdvert();
    engine::Routine CountDown();
    void ShowAdvert();
    void HandleCompleted(VideoAdRequest::VideoAdVariant variant);
    void HandleNotShown(VideoAdRequest::VideoAdVariant variant);
    void EndAdvert();

    WindowHold popup{"video break"};
    bool adInProgress = false; ///< stays so after a video that was not watched
};
