/*
 * Interrupts play at intervals with a popup that counts down to a video. Once the game has started
 * in an enabled mode, WaitForAdvert runs each frame and, when the interval is over, opens the
 * popup and starts CountDown. That leads to ShowAdvert, whose outcome comes back through the
 * shared video events and ends in EndAdvert. The two routines work together through adInProgress,
 * which holds the interval timer back while it is set.
 */
#include "game/economy/AutoAdvertMenu.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/AdManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>
#include <cmath>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void AutoAdvertMenu::Describe(engine::TypeBuilder<AutoAdvertMenu>& type)
{
    type.Field("defaultIntervalSeconds", &AutoAdvertMenu::defaultIntervalSeconds)
        .Field("autoAdvertPopupName", &AutoAdvertMenu::autoAdvertPopupName)
        .Field("timeUntilAdLabel", &AutoAdvertMenu::timeUntilAdLabel)
        .Field("autoAdvertPopupDelay", &AutoAdvertMenu::autoAdvertPopupDelay)
        .Field("delayCountdownFormat", &AutoAdvertMenu::delayCountdownFormat)
        .Field("videoAdVariant", &AutoAdvertMenu::videoAdVariant)
        .Field("enabledGameModes", &AutoAdvertMenu::enabledGameModes);
}

void AutoAdvertMenu::OnFirstFrame()
{
    // Checked once, here: with ads off, no level or a mode that isn't listed, the component stays
    // idle. An empty enabledGameModes therefore disables it.
    const engine::Ref<GameManager> level = GameManager::Instance();
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    if (AdManager::ShowAdsCheck() && level != nullptr &&
        std::find(enabledGameModes.begin(), enabledGameModes.end(), mode) != enabledGameModes.end())
    {
        level->GameStarted.Add(this, &AutoAdvertMenu::HandleGameStarted);
    }
}

void AutoAdvertMenu::HandleGameStarted()
{
    // Removed at once, so that a repeated GameStarted can't start a second waiting loop.
    GameManager::Instance()->GameStarted.Remove(this, &AutoAdvertMenu::HandleGameStarted);
    StartRoutine(WaitForAdvert());
}

float AutoAdvertMenu::Interval() const
{
    return static_cast<float>(PluginManagerUtil::GetRemoteParameterInt(
        RemoteParamName::FREE_DRIVE_AUTO_ADVERT_INTERVAL, defaultIntervalSeconds));
}

engine::Routine AutoAdvertMenu::WaitForAdvert()
{
    double last = engine::Time::Now();
    float interval = Interval();
    while (true)
    {
        const double now = engine::Time::Now();
        if (adInProgress)
        {
            // Moves the start along with the clock, so the next interval counts from the end of
            // the break.
            last = now;
        }
        else if (now - last >= interval)
        {
            if (VideoAdRequest::IsVideoAdAvailable(videoAdVariant) &&
                GameManager::Instance()->GameState() == GameState::Playing)
            {
                interval = Interval();
                last = now;
                adInProgress = true;
                popup.Open(autoAdvertPopupName);
                StartRoutine(CountDown());
            }
            else
            {
                // Puts the start half an interval ahead, so the next attempt comes one and a half
                // intervals from now: with 300 s, after 450 s.
                last = now + interval * 0.5;
            }
        }
        co_await engine::NextFrame();
    }
}

engine::Routine AutoAdvertMenu::CountDown()
{
    double left = autoAdvertPopupDelay;
    double last = engine::Time::Real();
    while (left > 0.0)
    {
        if (timeUntilAdLabel != nullptr)
        {
            // Rounded up, so 4.2 s left reads as 5 and 0.3 s as 1; zero is never shown.
            timeUntilAdLabel->SetText(
                engine::Format(delayCountdownFormat, static_cast<int>(std::ceil(left))));
        }
        co_await engine::NextFrame();
        // The reading is renewed even while others stop the popup, so that time isn't deducted
        // afterwards in one piece.
        const double passed = engine::Time::Real() - std::exchange(last, engine::Time::Real());
        left -= popup.IsStoppedByOthers() ? 0.0 : passed;
        if (!popup.IsOpen()) // the level has been left
        {
            adInProgress = false;
            co_return;
        }
    }
    ShowAdvert();
}

void AutoAdvertMenu::ShowAdvert()
{
    // Added before the request, so an outcome reported during the call is not missed.
    VideoAdRequest::VideoAdCycleCompleted.Add(this, &AutoAdvertMenu::HandleCompleted);
    VideoAdRequest::VideoAdCycleCanceled.Add(this, &AutoAdvertMenu::HandleNotShown);
    VideoAdRequest::VideoAdCycleFailed.Add(this, &AutoAdvertMenu::HandleNotShown);
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant);
}

void AutoAdvertMenu::HandleCompleted(VideoAdRequest::VideoAdVariant variant)
{
    if (variant == videoAdVariant)
    {
        adInProgress = false;
        EndAdvert();
    }
}

void AutoAdvertMenu::HandleNotShown(VideoAdRequest::VideoAdVariant variant)
{
    if (variant == videoAdVariant)
    {
        // adInProgress stays set, so WaitForAdvert keeps moving its start and opens no further
        // popup.
        EndAdvert();
    }
}

void AutoAdvertMenu::EndAdvert()
{
    VideoAdRequest::VideoAdCycleCompleted.Remove(this, &AutoAdvertMenu::HandleCompleted);
    VideoAdRequest::VideoAdCycleCanceled.Remove(this, &AutoAdvertMenu::HandleNotShown);
    VideoAdRequest::VideoAdCycleFailed.Remove(this, &AutoAdvertMenu::HandleNotShown);
    MenuManager::Instance().CloseMenu(autoAdvertPopupName);
}
