#pragma once

#include "engine/core/Component.h"
#include "game/economy/VideoAdRequest.h"

#include <string>

class Button;
class Label;
class MenuWindow;

/// Offers coins for a video, once in a while.
class DailyReward final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DailyReward>& type);

    /// Whether it is time for a gift. The first time is now.
    bool CheckTimePass();
    bool CheckTimeSaved() const;

    /// Whether the publisher gives any.
    bool CheckDailyRewardAvailable() const;

    void RewardAvailable();
    void ShowRewardWindow();
    void SetDailyReward();

    /// Has the phone tell the player about the next gift.
    void SetNotification();

    void OnWatchVideo(Button& button);
    void OnExitButton(Button& button);
    void OnBackButton(Button& button);

    void OnFirstFrame() override;

    engine::Ref<MenuWindow> dailyRewardWindow;
    engine::Ref<Label> visibleReward;
    std::string displayValue; ///< with "{0}" for the coins; empty: the number alone
    engine::Ref<engine::SceneObject> multiplerIcon; ///< shown when there is more than usual
    engine::Ref<Label> multiplerValue;
    std::string displayMultiplerValue;
    engine::Ref<Button> watchVideo;
    engine::Ref<Button> exitButton; ///< may be absent
    engine::Ref<Button> backButton; ///< offers the gift again on the way back; may be absent
    engine::Ref<MenuWindow> menu;   ///< without it nothing is offered unasked
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CURRENCY_REWARD;

private:
    void HandleMenuClose(MenuWindow& closing);
    void OfferOnce();
    engine::Routine AwaitVideo(); ///< the first one may take a while to load
    void HandleOutcome(VideoAdRequest::Outcome outcome);
    void StartDelay();
    void Refuse();
    void CloseWindow();

    int rewardValue = 0;
    bool isAwaitingAnswer = false;
    bool adAvailable = false; ///< there was a video, so that the offer was made
};
