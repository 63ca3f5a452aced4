/*
 * Passes load and show requests to the native WebTags object, logging them first, and opens a page
 * outside the game on old systems.
 */
#include "sdk/mediation/webtags/PMWKTagsBinding.h"

#include "device/WebTags.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"

using device::WebTags;

void PMWKTagsBinding::LoadTag(Text url, Text type)
{
    ZQLogger::Info("PMWKTagsBinding LoadInterstitial: ", url, " : ", type);
    WebTags::Current().Load(url, type);
}

void PMWKTagsBinding::ShowTag(Text type)
{
    ZQLogger::Info("PMWKTagsBinding ShowTag: ", type);
    WebTags::Current().Show(type);
}

void PMWKTagsBinding::LoadWebView(Text url)
{
    constexpr float firstWithWebView = 9;

    // Version 8 opens the address outside; from 9 on the call does nothing.
    if (PMNativeUtils::GetOSVersion() < firstWithWebView)
    {
        engine::World::Current().Outside().addresses->Open(url);
    }
}
