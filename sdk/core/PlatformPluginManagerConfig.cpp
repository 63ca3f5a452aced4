/*
 * Loads the remote config and spreads its values over the manager, the preferences, the log and
 * the providers. Once the configs are there, AllConfigXmlsInterpretation rebuilds the parameters,
 * deals with the providers, applies the settings and only then marks the config as read and tells
 * the listeners. UpdateConfiguration takes a shorter way: it merges a difference, applies the
 * settings again and raises the change event. For most settings a missing key leaves the present
 * value alone, so a sparse config changes only what it names.
 */
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/ProviderExclusions.h"

using namespace engine;

void PlatformPluginManager::RefreshConfig()
{
    // A request made while a config is being read is dropped, not queued.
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
    // The old parameters go first, so that a key which is gone from the configs does not linger.
    RemoteConfig::Instance().ClearRemoteParameters();
    RemoteConfig::Instance().LoadAllConfigsFromStack();
    Preferences().SetInt("HAVE_XML_FROM_SERVER", 1);
    if (isPMReady)
    {
        PrepareProviders();
    }
    else
    {
        ExcludePlugins(*providers); // before any of them starts
    }
    SetConfiguration();
    SetXmlWasRead();
    // Icons are loaded again only for a new address. LoadIcons remembers the address even if it is
    // empty, so the same config does not lead here twice.
    if (PluginManager::GetRemoteParameter(iconsAddressKey) != iconsAddress)
    {
        LoadIcons();
    }
    OnRefreshRemoteConfigSuccess();
    ConfigurationWasChangedEvent();
}

void PlatformPluginManager::ConfigXmlReadFail()
{
    // A failure counts as read as well. Adverts wait in HasStarted for the config or for an error,
    // and would otherwise wait on without a server.
    SetXmlWasRead();
    OnRefreshRemoteConfigFail();
}

void PlatformPluginManager::UpdateConfiguration(const TextDictionary& changes)
{
    ZQLogger::Info("UpdateConfiguration");
    RemoteConfig::Instance().UpdateConfigWithDiff(changes);
    SetConfiguration();
    ConfigurationWasChangedEvent();
}

void PlatformPluginManager::SetConfiguration()
{
    // The sequences are loaded after the main parameters, and the providers are told last, when
    // both are in place.
    SetMainParameters();
    sequences.Load(RemoteConfig::Instance().RemoteParameters(), GetDeviceLocalization(),
                   bannersMechanism.Get(), freePoints.Get());
    providers->PluginManagerIsStarted();
}

void PlatformPluginManager::SetMainParameters()
{
    if (const std::string appId = PluginManager::GetRemoteParameter("PM_APP_appId"); !appId.empty())
    {
        PlistLocalConfig::Instance().SetAppID(appId);
    }
    SetCrossPromoParameters();
    SetDelays();
    SetFunctionality(PMFunctionality::interactive_icons, "ENABLE_ICONS");
    SetLogSettings();
    SetAdvertDelays();
    SetStoreVersion();

    SetFunctionality(PMFunctionality::videos, "ENABLE_VIDEO");
    // This key governs the same entry as ENABLE_ICONS above and is read later, so it wins when
    // both are given: ENABLE_ICONS=TRUE with ENABLE_INTERACTIVE_ICONS=FALSE leaves the icons off.
    SetFunctionality(PMFunctionality::interactive_icons, "ENABLE_INTERACTIVE_ICONS");
    SetFunctionality(PMFunctionality::offer_walls, "ENABLE_OFFER_WALLS");
    SetFunctionality(PMFunctionality::interestitials, "ENABLE_INTERESTITIALS");
    SetFunctionality(PMFunctionality::more_games, "ENABLE_MORE_GAMES");
    SetFunctionality(PMFunctionality::banners, "ENABLE_BANNERS");
    SetFunctionality(PMFunctionality::game_center, "ENABLE_GAME_CENTER");
}

void PlatformPluginManager::SetCrossPromoParameters()
{
    // The two defaults differ: the start advert is on unless the parameter is exactly FALSE, and
    // is a video only if the parameter is exactly TRUE. Both go into the preferences, where
    // ShowFirstCrossPromo looks up the video setting.
    const bool isOn = PluginManager::GetParameter("PM_CP_START_ON") != "FALSE";
    const bool isVideo = PluginManager::GetRemoteParameter("PM_CP_START_IS_VIDEO") == "TRUE";
    Preferences().SetText("PM_CP_START_ON", isOn ? "TRUE" : "FALSE");
    Preferences().SetText("PM_CP_START_IS_VIDEO", isVideo ? "TRUE" : "FALSE");

    const std::string address = PluginManager::GetRemoteParameter("PM_CROSS_PROMO_CONFIG");
    if (address.empty() || crossPromo == nullptr)
    {
        return;
    }
    // An address that matches the stored one needs no download, so the first advert can be tried
    // at once. A new address is fetched first.
    const bool isKnown =
        Preferences().Has("PM_CP_CONF") && Preferences().GetText("PM_CP_CONF") == address;
    if (isKnown)
    {
        TryShowFirstCrossPromo();
    }
    else
    {
        crossPromo->RefreshConfig(address);
    }
}

void PlatformPluginManager::SetDelays()
{
    // What is no number gives the default that stands beside its key.
    const auto set = [](float& delay, const char* key, float otherwise) {
        // A missing key keeps the present delay, even one set by an earlier config; the default is
        // for unreadable text only. With PM_BACKGROUND_AD_DELAY=abc the delay becomes 30, without
        // the key it stays. The launch delay hands in its own value as the default, so unreadable
        // text leaves it unchanged.
        if (const std::string text = PluginManager::GetRemoteParameter(key); !text.empty())
        {
            delay = ParseFloat(text).value_or(otherwise);
        }
    };
    set(timeOfLaunch, "PM_II_LAUNCH_DELAY", timeOfLaunch);
    set(pmBackgroundDelayAd, "PM_BACKGROUND_AD_DELAY", 30);
    set(CPRefreshTime, "PM_CP_REFRESH_DELAY", 60);
    set(autoCacheDelay, "PM_VIDEO_DELAY", 1.5f);
    set(configRefreshDelay, "PM_CONFIG_REFRESH_DELAY", 10);

    const std::optional<float> iconsTime =
        ParseFloat(PluginManager::GetRemoteParameter("PM_REFRESH_ICONS_TIME"));
    if (iconsTime && interactiveIcons != nullptr)
    {
        interactiveIcons->SetRefreshTime(*iconsTime);
    }
}

void PlatformPluginManager::SetAdvertDelays()
{
    RemoteConfig& config = RemoteConfig::Instance();
    const TextDictionary& parameters = config.RemoteParameters();
    const auto set = [&](float& delay, const char* key) {
        // Unlike in SetDelays, there is no default here: whatever yields no number keeps the old
        // value.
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
    // Other words, or none, leave the debug log as it is. The messages are written while debug is
    // on: after enabling it, but before disabling it.
    if (isDebug == "TRUE")
    {
        ZQLogger::EnableDebug();
        CreateConsole();
        ZQLogger::Info("Config enabling DEBUG log, remote parameter is TRUE");
    }
    else if (isDebug == "FALSE")
    {
        ZQLogger::Warning("Config disabling DEBUG log");
        ZQLogger::DisableDebug();
    }

    ZQLogger::Info(LogPriority::High, "Setting ZQLogger.LogsToShow from remote config.");
    std::string showLogs = PluginManager::GetRemoteParameter("ZQSDK_SHOW_LOGS");
    std::string logLevel = PluginManager::GetRemoteParameter("PM_LOG_LEVEL");
    // The local values count only if both remote ones are empty. A remote PM_LOG_LEVEL alone is
    // therefore enough to shut out a local ZQSDK_SHOW_LOGS.
    if (showLogs.empty() && logLevel.empty())
    {
        showLogs = PluginManager::GetLocalParameter("ZQSDK_SHOW_LOGS");
        logLevel = PluginManager::GetLocalParameter("PM_LOG_LEVEL");
    }
    // ZQSDK_SHOW_LOGS goes before PM_LOG_LEVEL. If it names no known value, the present setting
    // stays and the level is not consulted.
    if (!showLogs.empty())
    {
        ZQLogger::SetLogsToShow(
            StringUtils::TryGetEnum<ShowLogs>(showLogs).value_or(ZQLogger::LogsToShow()));
    }
    else if (!logLevel.empty())
    {
        ZQLogger::SetLogsToShow(PMLogLevelToShowLogs(logLevel));
    }
    ZQLogger::Info(LogPriority::High, "ZQLogger is enabled. LogsToShow [ZQSDK_SHOW_LOGS]: ",
                   NameOf(ZQLogger::LogsToShow()));
}

void PlatformPluginManager::SetStoreVersion()
{
    const std::string text = PluginManager::GetRemoteParameter("ACTUAL_VERSION_ON_APPSTORE");
    ZQLogger::Info("ACTUAL_VERSION_ON_APPSTORE with tempString=", text);
    const std::optional<Version> version = Version::Parse(text);
    if (!version)
    {
        if (!text.empty())
        {
            LogWarning("ACTUAL_VERSION_ON_APPSTORE is no version: " + text);
        }
        return;
    }
    const std::string ownVersion = ToText(PlistLocalConfig::Instance().ActualAppVersion());
    // Another store version than the remembered one starts the count of update popups afresh. With
    // none remembered, the application's own version stands in, so a player who is up to date
    // causes no reset. The versions are compared as text.
    if (text != Preferences().GetText("actualVersionOnAppstore", ownVersion))
    {
        Preferences().SetInt("updatePopupCounter", 0);
    }
    RemoteConfig::Instance().ActualVersionOnAppstore = *version;
}

void PlatformPluginManager::SetFunctionality(PMFunctionality functionality, Text key)
{
    // Upper and lower case are alike here. Any word but TRUE and FALSE leaves the entry untouched,
    // so the value in the matrix before the config arrives is the default.
    const std::string word = ToUpper(PluginManager::GetRemoteParameter(key));
    if (word == "TRUE" || word == "FALSE")
    {
        functionalityMatrix[static_cast<int>(functionality)] = word == "TRUE";
    }
}

void PlatformPluginManager::TryShowFirstCrossPromo()
{
    if (crossPromo != nullptr)
    {
        AfterCrossPromoStart(&PlatformPluginManager::ShowFirstCrossPromo);
    }
}

void PlatformPluginManager::ShowFirstCrossPromo()
{
    // Only a first advert that is no video clears the banner away. The pointer needs no test in
    // this method because TryShowFirstCrossPromo has made it before handing the method on.
    if (Preferences().GetText("PM_CP_START_IS_VIDEO", "FALSE") != "TRUE")
    {
        HideBannerIfShowed();
    }
    crossPromo->InitFirstAd(blockAllAds);
}
