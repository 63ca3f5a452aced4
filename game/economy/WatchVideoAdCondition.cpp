/*
 * Holds a button's action back until a video ad has been watched. An attempt subscribes to the
 * three outcomes of the ad cycle and starts the ad, and the first outcome to arrive ends the
 * waiting. Completion spends a credit and fulfils the condition, while the other two close the
 * offer and open a popup. What follows once that popup closes depends on wasCanceled.
 */
#include "game/economy/WatchVideoAdCondition.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

void WatchVideoAdCondition::Describe(engine::TypeBuilder<WatchVideoAdCondition>& type)
{
    type.Base<ButtonConditionAsync>()
        .Field("videosMenuName", &WatchVideoAdCondition::videosMenuName)
        .Field("popupCanceledName", &WatchVideoAdCondition::popupCanceledName)
        .Field("popupFailedName", &WatchVideoAdCondition::popupFailedName)
        .Field("closeMenuWhenFinished", &WatchVideoAdCondition::closeMenuWhenFinished)
        .Field("videoAdVariant", &WatchVideoAdCondition::videoAdVariant);
}

void WatchVideoAdCondition::OnCreate()
{
    VideoAdRequest::RegisterVideoAdMenu(videosMenuName, videoAdVariant);
}

void WatchVideoAdCondition::OnDestroy()
{
    // Removal goes by name, so videosMenuName has to be the same here as it was in OnCreate.
    VideoAdRequest::RemoveVideoAdMenu(videosMenuName);
}

bool WatchVideoAdCondition::IsFullfiled()
{
    return VideoAdRequest::VideoAdCredit() > 0;
}

void WatchVideoAdCondition::TryFulfilling()
{
    StopWaiting(); // a second tap while the first is being answered
    // The handlers are added before the ad is requested, so an outcome raised during that call is
    // heard as well.
    VideoAdRequest::VideoAdCycleCompleted.Add(this, &WatchVideoAdCondition::HandleCompleted);
    VideoAdRequest::VideoAdCycleCanceled.Add(this, &WatchVideoAdCondition::HandleCanceled);
    VideoAdRequest::VideoAdCycleFailed.Add(this, &WatchVideoAdCondition::HandleFailed);
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant);
}

void WatchVideoAdCondition::StopWaiting()
{
    VideoAdRequest::VideoAdCycleCompleted.Remove(this, &WatchVideoAdCondition::HandleCompleted);
    VideoAdRequest::VideoAdCycleCanceled.Remove(this, &WatchVideoAdCondition::HandleCanceled);
    VideoAdRequest::VideoAdCycleFailed.Remove(this, &WatchVideoAdCondition::HandleFailed);
    MenuManager::Instance().MenuClose.Remove(this, &WatchVideoAdCondition::HandleMenuClose);
}

void WatchVideoAdCondition::HandleCompleted(VideoAdRequest::VideoAdVariant)
{
    StopWaiting();
    if (closeMenuWhenFinished)
    {
        MenuManager::Instance().CloseMenu(videosMenuName);
    }
    // The credit is spent before the condition is reported, so whatever runs then no longer finds
    // this one.
    VideoAdRequest::UseVideoAdCredit();
    OnConditionFullfilled();
}

void WatchVideoAdCondition::HandleCanceled(VideoAdRequest::VideoAdVariant)
{
    // Raises neither condition event: once the popup closes, the offer opens again.
    wasCanceled = true;
    ShowPopup(popupCanceledName);
}

void WatchVideoAdCondition::HandleFailed(VideoAdRequest::VideoAdVariant)
{
    wasCanceled = false;
    ShowPopup(popupFailedName);
}

void WatchVideoAdCondition::ShowPopup(const std::string& name)
{
    StopWaiting();
    shownPopup = name;
    MenuManager& menus = MenuManager::Instance();
    menus.CloseMenu(videosMenuName);
    // Added after the offer was closed, so that closing does not reach HandleMenuClose.
    menus.MenuClose.Add(this, &WatchVideoAdCondition::HandleMenuClose);
    menus.OpenMenu(name);
}

void WatchVideoAdCondition::HandleMenuClose(MenuWindow& menu)
{
    // Other windows may close in the meantime; the subscription stays until the one with the
    // stored name does.
    if (menu.Name() != shownPopup)
    {
        return;
    }
    MenuManager::Instance().MenuClose.Remove(this, &WatchVideoAdCondition::HandleMenuClose);
    if (wasCanceled)
    {
        MenuManager::Instance().OpenMenu(videosMenuName);
    }
    else
    {
        OnConditionFailedEvent();
    }
}
