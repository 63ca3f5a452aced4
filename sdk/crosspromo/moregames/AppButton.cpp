/*
 * Sends a tap on a promoted application to one of two places: one already on the device is opened
 * directly, the others go through the attribution reporter to their store page. The tap is logged
 * before that choice, so both outcomes are recorded.
 */
#include "sdk/crosspromo/moregames/AppButton.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/crosspromo/store/AppsFlyerReporter.h"

void AppButton::Describe(engine::TypeBuilder<AppButton>& type)
{
    type.Base<Selectable>();
}

bool AppButton::IsInstalled() const
{
    return PluginManager::AppIsInstalled(AppId());
}

void AppButton::OnSubmit(const engine::CanvasEvent&)
{
    PluginManager::LogEvent("MoreGames DisplayStore", {{"appId", AppId()}});
    if (IsInstalled())
    {
        AndroidUtilitiesManager::OpenApp(AppId());
    }
    else
    {
        AppsFlyerReporter::OpenStoreAndReport(AppId(), "af_cross_promotion", "more_games",
                                              "more_games");
    }
}
