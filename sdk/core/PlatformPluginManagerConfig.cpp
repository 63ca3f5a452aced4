#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

void PlatformPluginManager::RefreshConfig()
{
    if (!RemoteConfig::Instance().ReadingXml())
    {
        RemoteConfig::Instance().StartLoadingConfigXml();
    }
}

void PlatformPluginManager::RefreshConfig(Text configUrl)
{
    if (!RemoteConfig::Instance().ReadingXml())
    {
        RemoteConfig::Instance().StartLoadingConfigXml(configUrl);
    }
}

void PlatformPluginManager::RefreshConfig(const TextDictionary& config)
{
    if (RemoteConfig::Instance().CanRefreshConfig())
    {
        RemoteConfig::Instance().ApplyNewConfig(config);
    }
}

void PlatformPluginManager::AllConfigXmlsInterpretation()
{
    ZQLogger::Info("AllConfigXmlsInterpretation");
    RemoteConfig::Instance().ClearRemoteParameters();
    RemoteConfig::Instance().LoadAllConfigsFromStack();
    Preferences().SetInt("HAVE_XML_FROM_SERVER", 1);
    SetMainParameters();
    SetXmlWasRead();
    PluginEvents::RefreshConfigSuccessEvent();
    ConfigurationWasChangedEvent();
}

void PlatformPluginManager::ConfigXmlReadFail()
{
    SetXmlWasRead();
    PluginEvents::RefreshConfigFailEvent();
}

void PlatformPluginManager::SetMainParameters()
{
    if (const std::string appId = PluginManager::GetRemoteParameter("PM_APP_appId"); !appId.empty())
    {
        PlistLocalConfig::Instance().SetAppID(appId);
    }
    if (const std::string delay = PluginManager::GetRemoteParameter("PM_CONFIG_REFRESH_DELAY");
        !delay.empty())
    {
        configRefreshDelay = ParseFloat(delay).value_or(10.0f);
    }
    SetAdvertDelays();
    SetLogSettings();
    SetStoreVersion();

    SetFunctionality(PMFunctionality::interactive_icons, "ENABLE_ICONS");
    SetFunctionality(PMFunctionality::interactive_icons, "ENABLE_INTERACTIVE_ICONS");
    SetFunctionality(PMFunctionality::videos, "ENABLE_VIDEO");
    SetFunctionality(PMFunctionality::offer_walls, "ENABLE_OFFER_WALLS");
    SetFunctionality(PMFunctionality::interestitials, "ENABLE_INTERESTITIALS");
    SetFunctionality(PMFunctionality::more_games, "ENABLE_MORE_GAMES");
    SetFunctionality(PMFunctionality::banners, "ENABLE_BANNERS");
    SetFunctionality(PMFunctionality::game_center, "ENABLE_GAME_CENTER");
}

void PlatformPluginManager::SetAdvertDelays()
{
    RemoteConfig& config = RemoteConfig::Instance();
    const TextDictionary& parameters = config.RemoteParameters();
    const auto set = [&](float& delay, const char* key) {
        delay = StringUtils::TryParseFloat(parameters, key).value_or(delay);
    };
    set(config.DelayBetweenAds, "DELAY_BETWEEN_ADS");
    set(config.DelayBeforeFirstAdInFirstSession, "DELAY_BEFORE_FIRST_AD_IN_FIRST_SESSION");
    set(config.DelayBeforeFirstAd, "PM_DELAY_BEFORE_FIRST_AD");
    config.NoAdsInFirstSession = StringUtils::TryParseBool(parameters, "PM_NO_ADS_IN_FIRST_RUN")
                                     .value_or(config.NoAdsInFirstSession);
    if (const std::string* description = parameters.Find("UPDATE_DESCRIPTION"))
    {
        config.UpdateString = *description;
    }
}

void PlatformPluginManager::SetLogSettings()
{
    const std::string isDebug = ToUpper(PluginManager::GetRemoteParameter("PM_DEBUG_ON"));
    if (isDebug == "TRUE")
    {
        ZQLogger::EnableDebug();
        ZQLogger::Info("Config enabling DEBUG log, remote parameter is TRUE");
    }
    else if (isDebug == "FALSE")
    {
        ZQLogger::Warning("Config disabling DEBUG log");
        ZQLogger::DisableDebug();
    }

    std::string showLogs = PluginManager::GetRemoteParameter("ZQSDK_SHOW_LOGS");
    std::string logLevel = PluginManager::GetRemoteParameter("PM_LOG_LEVEL");
    if (showLogs.empty() && logLevel.empty())
    {
        showLogs = PluginManager::GetLocalParameter("ZQSDK_SHOW_LOGS");
        logLevel = PluginManager::GetLocalParameter("PM_LOG_LEVEL");
    }
    if (!showLogs.empty())
    {
        ZQLogger::SetLogsToShow(
            StringUtils::TryGetEnum<ShowLogs>(showLogs).value_or(ZQLogger::LogsToShow()));
    }
    else if (!logLevel.empty())
    {
        ZQLogger::SetLogsToShow(PMLogLevelToShowLogs(logLevel));
    }
}

void PlatformPluginManager::SetStoreVersion()
{
    const std::string text = PluginManager::GetRemoteParameter("ACTUAL_VERSION_ON_APPSTORE");
    const std::optional<Version> version = Version::Parse(text);
    if (!version)
    {
        return;
    }
    const std::string ownVersion = ToText(PlistLocalConfig::Instance().ActualAppVersion());
    if (text != Preferences().GetText("actualVersionOnAppstore", ownVersion))
    {
        Preferences().SetInt("updatePopupCounter", 0);
    }
    RemoteConfig::Instance().ActualVersionOnAppstore = *version;
}

void PlatformPluginManager::SetFunctionality(PMFunctionality functionality, Text key)
{
    const std::string word = ToUpper(PluginManager::GetRemoteParameter(key));
    if (word == "TRUE" || word == "FALSE")
    {
        functionalityMatrix[static_cast<int>(functionality)] = word == "TRUE";
    }
}
