#pragma once

#include "engine/core/Component.h"
#include "game/economy/VideoAdRequest.h"

#include <string>

class Button;
class MenuWindow;
class RoundProgress;

/// Presses a button of an offer's window when the player takes too long. A video stops the time.
class MenuWindowTimer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MenuWindowTimer>& type);

    void PauseOnEvent();
    void UnPauseOnEvent();

    void OnCreate() override;
    void OnApplicationPause(bool isPaused) override;

    float defaultMenuTimeLimit = 5.0f; ///< s, unless the publisher says otherwise
    std::string remoteTimeLimitKey = "POPUP_TIME_LIMIT";
    std::string menuWindowName;
    engine::Ref<Button> menuTimeoutButton;
    engine::Ref<RoundProgress> roundProgress; ///< shows the time, and measures it

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleTimePassed();
    void HandleVideoStarted(VideoAdRequest::VideoAdVariant variant);

    bool pausedByEvent = false;
};
