/*
 * Offers coins for a video once the stored delay has run out. Until a video has been found,
 * OfferOnce is tried at the start, each second while the menu is open and after each closed
 * window; the back button is a second way in. Both go through RewardAvailable to the window. The
 * answer is a video's outcome, the exit button or the window being closed, and all but a failed
 * video restart the delay and schedule the notification. isAwaitingAnswer keeps a closing that
 * follows an answer from counting as a refusal.
 */
#include "game/economy/DailyReward.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/economy/WatchVideoAdCondition.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

namespace
{

/// When the last gift was taken or refused, in local time.
constexpr const char* lastTimeKey = "LastTimePlayed";

constexpr int usualReward = 400; ///< coins

/// Never, where a text is no time, or more than a day ahead: the clock has been put right since.
std::optional<engine::DateTime> LastTime()
{
    const std::optional<engine::DateTime> stored =
        engine::ParseDate(RemotePrefsAgent::GetString(lastTimeKey));
    const engine::DateTime latest = engine::DateTime::Now() + engine::TimeSpan::FromDays(1);
    // An empty optional compares as less than any time, so unreadable text passes the test and
    // comes back empty as it is.
    return stored <= latest ? stored : std::nullopt;
}

int DelayMinutes()
{
    return PluginManagerUtil::GetRemoteParameterInt(RemoteParamName::DAILY_REWARD_DELAY, 120);
}

std::string Show(int value, const std::string& pattern)
{
    return pattern.empty() ? std::to_string(value) : engine::Format(pattern, value);
}

} // namespace

void DailyReward::Describe(engine::TypeBuilder<DailyReward>& type)
{
    type.Field("dailyRewardWindow", &DailyReward::dailyRewardWindow)
        .Field("visibleReward", &DailyReward::visibleReward)
        .Field("displayValue", &DailyReward::displayValue)
        .Field("multiplerIcon", &DailyReward::multiplerIcon)
        .Field("multiplerValue", &DailyReward::multiplerValue)
        .Field("displayMultiplerValue", &DailyReward::displayMultiplerValue)
        .Field("watchVideo", &DailyReward::watchVideo)
        .Field("exitButton", &DailyReward::exitButton)
        .Field("backButton", &DailyReward::backButton)
        .Field("menu", &DailyReward::menu)
        .Field("videoAdVariant", &DailyReward::videoAdVariant)
        .Method("RewardAvailable", &DailyReward::RewardAvailable);
}

void DailyReward::OnFirstFrame()
{
    dailyRewardWindow->CloseImmediate();
    if (exitButton != nullptr)
    {
        exitButton->ButtonDown.Add(this, &DailyReward::OnExitButton);
    }
    if (watchVideo != nullptr)
    {
        watchVideo->ButtonUp.Add(this, &DailyReward::OnWatchVideo);
    }
    if (backButton != nullptr)
    {
        backButton->ButtonDown.Add(this, &DailyReward::OnBackButton);
    }
    if (menu != nullptr)
    {
        // The first try comes at once. The routine is started only in here because it reads menu
        // without a check.
        OfferOnce();
        MenuManager::Instance().MenuClose.Add(this, &DailyReward::HandleMenuClose);
        StartRoutine(AwaitVideo());
    }
}

engine::Routine DailyReward::AwaitVideo()
{
    while (!adAvailable)
    {
        co_await engine::RealSeconds(1.0);
        if (menu->CurrentMenuState() == MenuWindow::MenuState::Open)
        {
            OfferOnce();
        }
    }
}

void DailyReward::OfferOnce()
{
    if (adAvailable || !VideoAdRequest::IsVideoAdAvailable(videoAdVariant))
    {
        return;
    }
    // Set before the offer and kept even when the delay has not run out: from now on the routine
    // ends and closing windows offers nothing more.
    adAvailable = true;
    RewardAvailable();
}

bool DailyReward::CheckTimeSaved() const
{
    return LastTime().has_value();
}

bool DailyReward::CheckTimePass()
{
    if (const std::optional<engine::DateTime> last = LastTime())
    {
        // Strictly more, so with 120 minutes a gift taken at 10:00 is due just after 12:00. A
        // stored time one hour ahead gives -60 and has to wait 180 minutes.
        return (engine::DateTime::Now() - *last).TotalMinutes() > DelayMinutes();
    }
    // With no usable time the delay starts here, so this answers true once and then false until
    // the delay has run.
    StartDelay();
    return true;
}

void DailyReward::StartDelay()
{
    RemotePrefsAgent::SetString(lastTimeKey,
                                engine::ToText(engine::DateTime::Now(), engine::storedDate));
    RemotePrefsAgent::Save();
}

bool DailyReward::CheckDailyRewardAvailable() const
{
    // Unset means none here, while SetDailyReward falls back to 400 coins. Of the ways to the
    // window, only the back button asks this.
    return PluginManagerUtil::GetRemoteParameterInt(RemoteParamName::DAILY_LOGIN_REWARD, 0) != 0;
}

void DailyReward::RewardAvailable()
{
    if (CheckTimePass())
    {
        ShowRewardWindow();
    }
}

void DailyReward::ShowRewardWindow()
{
    MenuManager::Instance().OpenMenu(dailyRewardWindow);
    isAwaitingAnswer = true;
    SetDailyReward();
}

void DailyReward::SetDailyReward()
{
    const int multiplier =
        PluginManagerUtil::GetRemoteParameterInt(RemoteParamName::DAILY_REWARD_MULTIPLIER, 1);
    // Kept for HandleOutcome, so the coins paid are the ones shown: a multiplier of 2 on 400 gives
    // 800.
    rewardValue = multiplier * PluginManagerUtil::GetRemoteParameterInt(
                                   RemoteParamName::DAILY_LOGIN_REWARD, usualReward);
    visibleReward->SetText(Show(rewardValue, displayValue));
    if (multiplerIcon != nullptr)
    {
        multiplerIcon->SetActive(multiplier != 1);
    }
    if (multiplerValue != nullptr)
    {
        multiplerValue->SetText(Show(multiplier, displayMultiplerValue));
    }
}

void DailyReward::SetNotification()
{
    // Counts from the stored time, so StartDelay has to come first; with no usable time nothing is
    // scheduled.
    if (const std::optional<engine::DateTime> last = LastTime())
    {
        PluginManager::ScheduleGameNotification(
            PluginManagerUtil::GetRemoteParameter(RemoteParamName::GIFT_NOTIFICATION_TXT),
            *last + engine::TimeSpan::FromMinutes(DelayMinutes()));
    }
}

void DailyReward::OnWatchVideo(Button& button)
{
    if (button.GetComponent<WatchVideoAdCondition>() != nullptr) // it has shown one
    {
        return HandleOutcome(VideoAdRequest::Outcome::Completed);
    }
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant, this, &DailyReward::HandleOutcome);
}

void DailyReward::HandleOutcome(VideoAdRequest::Outcome outcome)
{
    if (outcome != VideoAdRequest::Outcome::Failed) // then the gift stays due
    {
        // Lives to the end of this block, so it spans the new time, the coins and the
        // notification.
        const RemotePrefsAgent::OneWrite together;
        StartDelay();
        // An outcome that is neither failed nor completed restarts the delay without paying.
        if (outcome == VideoAdRequest::Outcome::Completed)
        {
            IAP::StoreManager& store = IAP::StoreManager::Instance();
            store.SetCurrencyCount(store.CurrencyCount() + rewardValue);
        }
        SetNotification();
    }
    CloseWindow();
    VideoAdRequest::ExplainOutcome(outcome);
}

void DailyReward::CloseWindow()
{
    // Cleared before closing, or HandleMenuClose would take the closing for a refusal and start
    // the delay even after a failed video.
    isAwaitingAnswer = false;
    MenuManager::Instance().CloseMenu(dailyRewardWindow);
}

void DailyReward::HandleMenuClose(MenuWindow& closing)
{
    if (dailyRewardWindow == &closing && isAwaitingAnswer) // by the back key
    {
        Refuse();
    }
    OfferOnce();
}

void DailyReward::Refuse()
{
    StartDelay();
    SetNotification();
    isAwaitingAnswer = false;
}

void DailyReward::OnExitButton(Button&)
{
    Refuse();
    CloseWindow();
}

void DailyReward::OnBackButton(Button&)
{
    constexpr bool isVideoCaching = true;
    // Goes past OfferOnce, so the gift can be offered more than once, though RewardAvailable still
    // holds to the delay.
    if (CheckDailyRewardAvailable() &&
        PluginManager::IsAnyVideoAdAvaileable(engine::NameOf(videoAdVariant), isVideoCaching))
    {
        RewardAvailable();
    }
}
