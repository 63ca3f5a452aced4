#include "sdk/config/RemoteConfig.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/CampaignChoice.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

void RemoteConfig::Describe(TypeBuilder<RemoteConfig>& type)
{
    type.Name("ZQSDK.Configs.RemoteConfig");
}

RemoteConfig& RemoteConfig::Instance()
{
    static RemoteConfig instance;
    return instance;
}

RemoteConfig::RemoteConfig()
{
    XmlLoader& loader = *XmlLoader::Instance();
    loader.XmlLoadEvent.Add(this, &RemoteConfig::ApplyNewConfig);
    loader.XmlLoadFailEvent.Add(this, &RemoteConfig::ConfigXmlReadFail);
    loader.XmlDownloadSuccessEvent.Add(this, &RemoteConfig::OnDownloadSuccess);
    loader.XmlDownloadFailEvent.Add(this, &RemoteConfig::OnDownloadFail);
}

void RemoteConfig::StartReading()
{
    lastConfigRefresh = DateTime::Now();
    readingXml = true;
}

void RemoteConfig::StartLoadingConfigXml()
{
    std::string url = Preferences().GetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST, xmlUrl);
    url = Preferences().GetText(PlayerPrefsKeys::PM_NEW_SINGLE_START_CNF_FOR_TEST, url);
    Preferences().Delete(PlayerPrefsKeys::PM_NEW_SINGLE_START_CNF_FOR_TEST);
    StartLoadingConfigXml(url);
}

void RemoteConfig::StartLoadingConfigXml(const std::string& configUrl)
{
    ZQLogger::Info(From(*this), "StartLoadingConfigXml at ", ToText(DateTime::Now()), ": ",
                   configUrl);
    StartReading();
    ForgetChain();
    xmlUrl = configUrl;
    chainUrls = {configUrl};
    XmlLoader::Instance()->LoadXml(configUrl);
}

bool RemoteConfig::CanRefreshConfig() const
{
    if (readingXml)
    {
        ZQLogger::Info(From(*this), "RefreshConfig not available at this moment, try later");
    }
    return !readingXml;
}

void RemoteConfig::ApplyNewConfig(const TextDictionary& config)
{
    ZQLogger::Info(From(*this), "ApplyNewConfig at ", ToText(DateTime::Now()));
    StartReading();
    isLoadingCampaign = false;
    xmlConfigs.push_back(config);

    StoreCrossPromoStart(config);
    if (TakeStoreVersion(config) && config.Contains("REVIEW_CAMPAIGN"))
    {
        LoadXmlWithName(*config.Find("REVIEW_CAMPAIGN"));
        return;
    }
    LookForCrossPromoConfig(config);
    BlockProviders(config);
    LoadNextCampaign(config);
    GotNewConfigEvent(config);
}

void RemoteConfig::StoreCrossPromoStart(const TextDictionary& config) const
{
    if (StringUtils::GetString(config, "PM_CP_START_ON") == "FALSE")
    {
        Preferences().SetText("PM_CP_START_ON", "FALSE");
    }
    if (const std::string* isVideo = config.Find("PM_CP_START_IS_VIDEO"))
    {
        Preferences().SetText("PM_CP_START_IS_VIDEO", *isVideo == "TRUE" ? "TRUE" : "FALSE");
    }
    if (const auto start = ParseInt(StringUtils::GetString(config, "PM_CP_AFTER_WHICH_START")))
    {
        Preferences().SetInt("PM_CP_AFTER_WHICH_START", *start);
    }
}

bool RemoteConfig::TakeStoreVersion(const TextDictionary& config)
{
    const std::string* text = config.Find("ACTUAL_VERSION_ON_APPSTORE");
    if (text == nullptr)
    {
        return false;
    }
    const std::optional<Version> version = text->empty() ? Version() : Version::Parse(*text);
    if (!version)
    {
        LogWarning("ACTUAL_VERSION_ON_APPSTORE is no version: " + *text);
        return false;
    }
    if (xmlConfigs.size() == 1)
    {
        ActualVersionOnAppstore = *version;
    }
    return *version < PlistLocalConfig::Instance().ActualAppVersion();
}

void RemoteConfig::LookForCrossPromoConfig(const TextDictionary& config)
{
    const std::string* address = config.Find("PM_CROSS_PROMO_CONFIG");
    if (address == nullptr || xmlConfigs.size() != 1)
    {
        return;
    }
    if (Preferences().Has("PM_CP_CONF") && Preferences().GetText("PM_CP_CONF") == *address)
    {
        TryShowFirstCPEvent();
    }
    else
    {
        NewCrossPromoConfigEvent(*address);
    }
}

void RemoteConfig::BlockProviders(const TextDictionary& config)
{
    const std::string key =
        "PM_BLOCK_AD_API_" + std::to_string(static_cast<int>(PMNativeUtils::GetOSVersion()));
    if (const std::string* tags = config.Find(key))
    {
        ZQLogger::Info(From(*this), "PM Block Ad: ", *tags);
        BlockProvidersEvent(Split(*tags, ";"));
    }
}

void RemoteConfig::LoadNextCampaign(const TextDictionary& config)
{
    const CampaignChoice choice = ChooseCampaign(config);
    if (!choice.name.empty())
    {
        LoadXmlWithName(choice.name);
    }
    else if (!choice.url.empty())
    {
        ZQLogger::Info("Load XML Campaign from url");
        LoadCampaign(choice.url);
    }
    else
    {
        AllConfigXmlsInterpretationEvent();
    }
}

void RemoteConfig::LoadXmlWithName(const std::string& xmlName)
{
    ZQLogger::Info(From(*this), "LoadXmlWithName: ", xmlName);
    const std::string folder = PluginManager::GetLocalParameter("ftp_url");
    const std::string url = (folder.empty() ? ParameterValues::FtpUrlDefault : folder) + xmlName;
    Preferences().SetText(PlayerPrefsKeys::PMLoadedCampaign, url);
    isLoadingCampaign = true;
    LoadCampaign(url);
}

void RemoteConfig::LoadCampaign(const std::string& url)
{
    if (std::ranges::find(chainUrls, url) != chainUrls.end())
    {
        LogWarning("The campaign " + url + " leads back to itself");
        AllConfigXmlsInterpretationEvent();
        return;
    }
    chainUrls.push_back(url);
    XmlLoader::Instance()->LoadXml(url);
}

void RemoteConfig::SetXmlWasRead()
{
    readingXml = false;
    xmlWasRead = true;
}

void RemoteConfig::LoadAllConfigsFromStack()
{
    for (auto config = xmlConfigs.rbegin(); config != xmlConfigs.rend(); ++config)
    {
        UpdateConfigWithDiff(*config);
    }
    ForgetChain();
}

void RemoteConfig::UpdateConfigWithDiff(const TextDictionary& diff)
{
    for (const auto& [key, value] : diff)
    {
        remoteParameters.Set(key, value);
    }
}

void RemoteConfig::ConfigXmlReadFail(const std::string& url)
{
    ZQLogger::Info(From(*this), "FAILED to load XML from server: ", url);
    if (isLoadingCampaign)
    {
        Preferences().Delete(PlayerPrefsKeys::PMLoadedCampaign);
    }
    ForgetChain();
    GoOnWithoutAnswer();
    RefreshConfigFailEvent();
}

void RemoteConfig::GoOnWithoutAnswer()
{
    if (!std::exchange(xmlWasRead, true))
    {
        InitDefaultXmlParams();
        Preferences().SetInt("HAVE_XML_FROM_SERVER", 0);
    }
}

void RemoteConfig::InitDefaultXmlParams()
{
    ZQLogger::Info(From(*this), "InitDefaultXmlParams");
    DelayBetweenAds = Preferences().GetFloat("delayBetweenAds", 5);
    DelayBeforeFirstAdInFirstSession =
        Preferences().GetFloat("delayBeforeFirstAdInFirstSession", 0);
    DelayBeforeFirstAd = Preferences().GetFloat("delayBeforeFirstAd", 0);
    NoAdsInFirstSession = Preferences().GetInt("noAdsInFirstSession", 0) == 1;
    UpdateString = Preferences().GetText("updateString", "Bug fix");
    InitDefaultXmlParamsEvent();
}

void RemoteConfig::ForgetChain()
{
    xmlConfigs.clear();
    chainUrls.clear();
    isLoadingCampaign = false;
}
