#include "engine/core/Text.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

bool PlatformPluginManager::IsInReview()
{
    return PlistLocalConfig::Instance().ActualAppVersion() >
           RemoteConfig::Instance().ActualVersionOnAppstore;
}

bool PlatformPluginManager::DoIHaveNewestVersion()
{
    return PlistLocalConfig::Instance().ActualAppVersion() >=
           RemoteConfig::Instance().ActualVersionOnAppstore;
}

bool PlatformPluginManager::IsFunctionalityEnable(PMFunctionality functionality)
{
    return functionalityMatrix.at(static_cast<std::size_t>(functionality));
}

bool PlatformPluginManager::IsFunctionalityEnableInReview(PMFunctionality functionality)
{
    return IsFunctionalityEnable(functionality);
}

bool PlatformPluginManager::IsInTier(Text tier)
{
    const std::vector<std::string> countries =
        Split(PluginManager::GetRemoteParameter("PM_COUNTRIES_TIER_" + tier), ";");
    return std::ranges::find(countries, GetDeviceLocalization()) != countries.end();
}

std::string PlatformPluginManager::GetDeviceLanguage()
{
    return PMNativeUtils::GetDeviceLang();
}

bool PlatformPluginManager::DisplayGameCenterIcon()
{
    return ToUpper(PluginManager::GetRemoteParameter("HIDE_GAMECENTER_ICON")) != "TRUE";
}

bool PlatformPluginManager::CanShowRateThisApp()
{
    return IsPluginManagerReady() &&
           PluginManager::GetRemoteParameter("PM_RATE_ME_DISABLE") != "TRUE" && !IsInReview();
}

void PlatformPluginManager::ShowRateThisApp()
{
    DisplayAppReviewPage(PluginManager::GetLocalParameter("appId"));
}

void PlatformPluginManager::OpenSupport()
{
    World::Current().Outside().addresses->Open(PluginManager::GetParameter("PM_SUPPORT_URL"));
}
