#pragma once

#include "engine/core/Component.h"
#include "engine/scene/TimeHold.h"
#include "game/economy/VideoAdRequest.h"

#include <string>
#include <vector>

/// Answers the keys for "back" and "menu": each leads one step on from the present screen, and at
/// last out of the game.
class BackButtonHandler final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BackButtonHandler>& type);

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

    std::string closeGamePopupTitle = "Exit Game";
    std::string closeGamePopupText = "Do you want to exit the game?";
    std::vector<std::string> closeGamePopupButtons{"YES", "NO"};
    std::string pauseMenuName = "PauseMenu";
    std::string loadinMenuName = "Loading";
    std::string settingsMenuName = "Settings";
    std::vector<std::string> ignoredPopups{"DrivePopup", "UnlockPopup", "BackgroundMenu"};

private:
    void HandleBackKey();
    void HandleMenuKey();

    /// A crash that is being decided counts as the end of the level. True when there was one.
    bool EndCrashedLevel();
    bool CloseTopPopup();
    void HandleBackInLevel();
    void LeaveForMenu();
    void AskToQuit();
    void HandlePopupButton(const std::string& button);
    void HandleVideoStarted(VideoAdRequest::VideoAdVariant variant);
    void HandleVideoEnded(VideoAdRequest::VideoAdVariant variant);

    engine::TimeHold quitQuestion{"quit question"};
    bool closeGamePopupOpened = false;
    bool videoAdsIsRuning = false;
};
