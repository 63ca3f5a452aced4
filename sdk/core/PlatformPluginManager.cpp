#include "sdk/core/PlatformPluginManager.h"

#include "device/Phone.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "framework/core/Core.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginEvents.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"

using namespace engine;

namespace
{

/// Session time after which the first session counts as over, s.
constexpr float firstSessionLength = 15;

/// True the first time that anyone asks for this preference on this device.
bool IsFirstTime(const char* key)
{
    const bool isFirst = Preferences().GetInt(key) == 0;
    if (isFirst)
    {
        Preferences().SetInt(key, 1);
    }
    return isFirst;
}

/// Two letters for a country of three; "US" when it is unknown.
std::string ConvertISO3ToISO2(const std::string& iso3)
{
    const std::string iso2 = device::ToIso2Country(ToUpper(iso3));
    return iso2.empty() ? "US" : iso2;
}

} // namespace

Ref<PlatformPluginManager> PlatformPluginManager::instance;

void PlatformPluginManager::Describe(TypeBuilder<PlatformPluginManager>&) {}

const TextDictionary* PlatformPluginManager::GetLocalParameters()
{
    return instance != nullptr ? instance->LocalParameters() : nullptr;
}

const TextDictionary* PlatformPluginManager::GetRemoteParameters() const
{
    return &RemoteConfig::Instance().RemoteParameters();
}

bool PlatformPluginManager::IsConfigDownloaded() const
{
    return RemoteConfig::Instance().IsConfigDownloaded();
}

void PlatformPluginManager::Initialize()
{
    ZQLogger::Info("Start PPM init");
    instance = this;
    CountStart();
    androidLang = ConvertISO3ToISO2(AndroidUtilitiesManager::getISOCountry());
    for (const PMFunctionality functionality :
         {PMFunctionality::banners, PMFunctionality::interestitials, PMFunctionality::game_center,
          PMFunctionality::facebook})
    {
        functionalityMatrix[static_cast<int>(functionality)] = true;
    }

    Core::InitializationSucceeded.Add(this, &PlatformPluginManager::BecomeReady);
    Core::InitializationFailed.Add(this, &PlatformPluginManager::BecomeReady);

    RemoteConfig& remoteConfig = RemoteConfig::Instance();
    remoteConfig.AllConfigXmlsInterpretationEvent.Add(
        this, &PlatformPluginManager::AllConfigXmlsInterpretation);
    remoteConfig.RefreshConfigFailEvent.Add(this, &PlatformPluginManager::ConfigXmlReadFail);
    remoteConfig.StartLoadingConfigXml();
    ZQLogger::Info("End PPM init");
}

void PlatformPluginManager::CountStart()
{
    Preferences().SetInt("PM_NUMBER_OF_STARTS", Preferences().GetInt("PM_NUMBER_OF_STARTS") + 1);
    Preferences().SetText(PlayerPrefsKeys::PMLoadedCampaign, "");
    firstFirstLaunch = IsFirstTime("PM_FIRST_FIRST");
    firstSession = IsFirstTime("PM_FIRST_SESSION");
    if (IsFirstTime("PM_FirstStart"))
    {
        PMUtils::PlayerPrefsSetDate("PM_FirstStartDate", DateTime::Now());
        PMUtils::PlayerPrefsSetDate("PM_LastRTADate", DateTime::Now());
    }
    sessionTime = Preferences().GetFloat("PM_SESSION_TIME");
    sessionStartTime = Time::Real();
}

void PlatformPluginManager::IsInitialized()
{
    isInitialized = true;
    BecomeReady();
}

void PlatformPluginManager::SetXmlWasRead()
{
    RemoteConfig::Instance().SetXmlWasRead();
    BecomeReady();
}

void PlatformPluginManager::BecomeReady()
{
    const bool isMissingSomething =
        !isInitialized || !RemoteConfig::Instance().XmlWasRead() || Core::IsInitializing();
    if (isPMReady || isMissingSomething)
    {
        return;
    }
    isPMReady = true;
    ZQLogger::Info("OnPluginManagerIsReady : real TIME since startup = ", Time::Real());
    PluginEvents::PluginManagerIsReadyEvent();
}

void PlatformPluginManager::OnApplicationPause(bool isPaused)
{
    const RemoteConfig& config = RemoteConfig::Instance();
    const bool sessionsCount = config.NoAdsInFirstSession || config.DelayBeforeFirstAd > 0;
    const double now = Time::Real();
    if (isPaused && isPMReady && sessionsCount)
    {
        sessionTime += static_cast<float>(now - sessionStartTime);
        Preferences().SetFloat("PM_SESSION_TIME", sessionTime);
        firstSession = firstSession && sessionTime < firstSessionLength;
    }
    sessionStartTime = now;
}

void PlatformPluginManager::OnBackFromBackground()
{
    ZQLogger::Info("PPM OnBackFromBackground");
    const TimeSpan age = DateTime::Now() - RemoteConfig::Instance().LastConfigRefresh();
    if (age.TotalMinutes() > configRefreshDelay)
    {
        RefreshConfig();
    }
    PluginEvents::BackFromBackgroundEvent();
}

void PlatformPluginManager::OnReceivePushWithParams(Text text, Text additionalData, Text type)
{
    PluginEvents::ReceivePushWithParamsEvent(text, additionalData, type);
    const std::vector<std::string> parts = Split(type, "_");
    const bool namesKind = parts.size() == 2;
    pushesQueue.push_back(
        {text, additionalData, namesKind ? parts[1] : "NORMAL", namesKind && parts[0] == "QLNZT"});
}
