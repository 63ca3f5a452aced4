/*
 * Runs a countdown for the window named menuWindowName and releases menuTimeoutButton when the
 * time is up. The events of MenuManager drive it: MenuOpen resets the progress, MenuOpened starts
 * it and MenuClose stops it, while other windows are ignored. roundProgress measures the time and
 * reports its end through TimePassed. pausedByEvent marks a pause made by PauseOnEvent, to keep it
 * apart from one made by the application.
 */
#include "game/economy/MenuWindowTimer.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/online/PluginManagerUtil.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/RoundProgress.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

void MenuWindowTimer::Describe(engine::TypeBuilder<MenuWindowTimer>& type)
{
    type.Field("defaultMenuTimeLimit", &MenuWindowTimer::defaultMenuTimeLimit)
        .Field("remoteTimeLimitKey", &MenuWindowTimer::remoteTimeLimitKey)
        .Field("menuWindowName", &MenuWindowTimer::menuWindowName)
        .Field("menuTimeoutButton", &MenuWindowTimer::menuTimeoutButton)
        .Field("roundProgress", &MenuWindowTimer::roundProgress);
}

void MenuWindowTimer::OnCreate()
{
    MenuManager& menus = MenuManager::Instance();
    menus.MenuOpen.Add(this, &MenuWindowTimer::HandleMenuOpen);
    menus.MenuOpened.Add(this, &MenuWindowTimer::HandleMenuOpened);
    menus.MenuClose.Add(this, &MenuWindowTimer::HandleMenuClose);
    if (roundProgress != nullptr)
    {
        roundProgress->TimePassed.Add(this, &MenuWindowTimer::HandleTimePassed);
    }
    VideoAdRequest::VideoAdCycleStarted.Add(this, &MenuWindowTimer::HandleVideoStarted);
}

void MenuWindowTimer::HandleMenuOpen(MenuWindow& menu)
{
    if (menu.Name() == menuWindowName)
    {
        roundProgress->ResetProgress();
    }
}

void MenuWindowTimer::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == menuWindowName)
    {
        // A mark left from the last showing would make PauseOnEvent and OnApplicationPause do
        // nothing this time.
        pausedByEvent = false;
        // The limit is looked up at each opening, so a changed remote value counts from the next
        // one.
        roundProgress->PlayProgress(
            PluginManagerUtil::GetRemoteParameterFloat(remoteTimeLimitKey, defaultMenuTimeLimit));
    }
}

void MenuWindowTimer::HandleMenuClose(MenuWindow& menu)
{
    if (menu.Name() == menuWindowName)
    {
        roundProgress->StopProgress();
    }
}

void MenuWindowTimer::HandleTimePassed()
{
    menuTimeoutButton->Release();
}

void MenuWindowTimer::HandleVideoStarted(VideoAdRequest::VideoAdVariant)
{
    PauseOnEvent();
}

void MenuWindowTimer::PauseOnEvent()
{
    // The mark is set only when this call really pauses, so UnPauseOnEvent finds nothing to resume
    // if no time was running.
    if (!pausedByEvent && roundProgress->IsRunning())
    {
        engine::LogInfo("PAUSE ON EVENT");
        roundProgress->PauseProgress();
        pausedByEvent = true;
    }
}

void MenuWindowTimer::UnPauseOnEvent()
{
    if (pausedByEvent && roundProgress->IsRunning())
    {
        engine::LogInfo("UN PAUSE ON EVENT");
        roundProgress->UnPauseProgress();
        pausedByEvent = false;
    }
}

void MenuWindowTimer::OnApplicationPause(bool isPaused)
{
    const engine::Ref<MenuWindow> menu = MenuManager::Instance().GetMenu(menuWindowName);
    // Time halted by PauseOnEvent must stay halted when the application comes back, so such a
    // pause is left alone here. A window that is not in its Open state is ignored as well.
    if (pausedByEvent || !roundProgress->IsRunning() || menu == nullptr ||
        menu->CurrentMenuState() != MenuWindow::MenuState::Open)
    {
        return;
    }
    if (isPaused)
    {
        roundProgress->PauseProgress();
    }
    else
    {
        roundProgress->UnPauseProgress();
    }
}
