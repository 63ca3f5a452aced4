/*
 * Holds the callbacks that do more than raise their event: they log, bring the banner back, keep a
 * deep link or queue a notification.
 */
#include "sdk/core/PluginCallbacks.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

void PluginCallbacks::OnEndOfAd()
{
    ZQLogger::Info("PM OnEndOfAd");
    PluginEvents::EndOfAdEvent();
}

void PluginCallbacks::OnAdFail()
{
    ZQLogger::Info("PM OnAdFail");
    PluginEvents::AdFailEvent();
}

void PluginCallbacks::OnVideoWatchedSuccess(int points)
{
    BannerCanBeShowed();
    PluginEvents::VideoWatchedWithSuccessEvent(points);
}

void PluginCallbacks::OnVideoWatchingCancelled()
{
    BannerCanBeShowed();
    PluginEvents::VideoWatchingCancelledEvent();
}

void PluginCallbacks::OnFailWhileWathchingVideo()
{
    BannerCanBeShowed();
    PluginEvents::FailWhileWathchingVideoEvent();
}

void PluginCallbacks::OnLoginInGCSuccessfull()
{
    PluginEvents::LoginInGCSuccessfullEvent();
    // The event carries no player ID; a handler gets it from the same call as this line.
    LogInfo("==== PM Game Center Player ID: " + PluginManager::GetGameCenterID());
}

void PluginCallbacks::OnStoreIsOpen(Text appId)
{
    ZQLogger::Info("OnStoreIsOpen ", appId);
    PluginEvents::StoreIsOpenEvent(appId);
}

void PluginCallbacks::OnStoreFailToOpen(Text appId)
{
    ZQLogger::Info("OnStoreFailToOpen ", appId);
    PluginEvents::StoreFailToOpenEvent();
}

void PluginCallbacks::OnStoreWasClosed(Text appId)
{
    ZQLogger::Info("OnStoreWasClosed ", appId);
    PluginEvents::StoreWasClosedEvent(appId);
}

void PluginCallbacks::OnFacebookDeepLinking(Text payload)
{
    // The payload goes one way or the other, never both: once a handler is subscribed, the stored
    // message is no longer updated.
    if (PluginEvents::FacebookDeepLinkingEvent.HasHandlers())
    {
        PluginEvents::FacebookDeepLinkingEvent(payload);
    }
    else
    {
        PluginManager::SetFacebookDeepLinkingMessage(payload);
    }
}

void PluginCallbacks::OnReceivePushWithParams(Text text, Text additionalData, Text type)
{
    PluginEvents::ReceivePushWithParamsEvent(text, additionalData, type);
    // "QLNZT_SALE" gives the kind "SALE" and true, "ABC_SALE" gives "SALE" and false. "SALE" or
    // "A_B_C" do not split into two parts and give "NORMAL" and false. Handlers have already run
    // by now, so they do not find this notification in the queue yet.
    const std::vector<std::string> parts = Split(type, "_");
    const bool namesKind = parts.size() == 2;
    pushesQueue.push_back(
        {text, additionalData, namesKind ? parts[1] : "NORMAL", namesKind && parts[0] == "QLNZT"});
}
