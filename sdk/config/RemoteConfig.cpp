/*
 * Works through a chain of configurations, driven by the events of XmlLoader. Each loaded document
 * enters ApplyNewConfig, which stacks it, finds its successor with FindNext and lets LoadNext
 * request that, until AllConfigXmlsInterpretationEvent reports the end. Merging the stack and
 * leaving the reading state are separate calls, LoadAllConfigsFromStack and SetXmlWasRead.
 * GoOnWithoutAnswer follows the same links through kept copies, without the loader's events.
 */
#include "sdk/config/RemoteConfig.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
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
#include <ranges>

using namespace engine;

namespace
{

// Limits the addresses in LoadNext and the copies in UseKeptChain. There it is the only thing that
// stops copies which name each other in a circle.
constexpr std::size_t longestChain = 10; // configurations, the main one included

/// Of this application, as the configuration has it; none when it doesn't say.
std::optional<Version> StoreVersion(const TextDictionary& config)
{
    const std::string* text = config.Find("ACTUAL_VERSION_ON_APPSTORE");
    if (text == nullptr)
    {
        return std::nullopt;
    }
    // An entry that is present but empty yields a default Version, so it replaces the known
    // version in ApplyNewConfig, while a missing entry leaves that alone.
    return text->empty() ? Version() : Version::Parse(*text);
}

} // namespace

void RemoteConfig::Describe(TypeBuilder<RemoteConfig>& type)
{
    type.Name("ZQSDK.Configs.RemoteConfig");
}

RemoteConfig& RemoteConfig::Instance()
{
    return engine::OnePerWorld([] { return new RemoteConfig; });
}

RemoteConfig::RemoteConfig()
{
    XmlLoader& loader = *XmlLoader::Instance();
    // The two load events move the chain on; the two download events only set isConfigDownloaded.
    loader.XmlLoadEvent.Add(this, &RemoteConfig::ApplyNewConfig);
    loader.XmlLoadFailEvent.Add(this, &RemoteConfig::ConfigXmlReadFail);
    loader.XmlDownloadSuccessEvent.Add(this, &RemoteConfig::OnDownloadSuccess);
    loader.XmlDownloadFailEvent.Add(this, &RemoteConfig::OnDownloadFail);
}

// Runs for each configuration of a chain, so lastConfigRefresh tells when the latest step began,
// not when the chain did.
void RemoteConfig::StartReading()
{
    lastConfigRefresh = DateTime::Now();
    readingXml = true;
}

void RemoteConfig::StartLoadingConfigXml()
{
    // The single test address wins over the lasting one, and that over xmlUrl. The single one is
    // deleted before loading, but the overload stores it in xmlUrl, so it remains the fallback for
    // later calls in this run.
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
    // Has to come before chainUrls is filled, as it empties that list. An empty xmlConfigs is also
    // what lets ApplyNewConfig recognise the main configuration by a size of 1.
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
    // Reset before LoadNext may set it again for the next document; ConfigXmlReadFail relies on it
    // to tell whose loading failed.
    isLoadingCampaign = false;
    // Stacked before anything else, since the checks for the main configuration here and in
    // LookForCrossPromoConfig count this one.
    xmlConfigs.push_back(config);

    StoreCrossPromoStart(config);
    if (xmlConfigs.size() == 1)
    {
        ActualVersionOnAppstore = StoreVersion(config).value_or(ActualVersionOnAppstore);
    }
    const NextConfig next = FindNext(config);
    // For a review, the cross-promotion's address, the blocked providers and GotNewConfigEvent are
    // passed over. The configuration stays on the stack all the same and takes part in the merge.
    if (next.isForReview)
    {
        LoadNext(next);
        return;
    }
    LookForCrossPromoConfig(config);
    BlockProviders(config);
    // At the end of a chain this raises AllConfigXmlsInterpretationEvent, so its listeners run
    // before those of GotNewConfigEvent.
    LoadNext(next);
    GotNewConfigEvent(config);
}

// Writes to the preferences as each configuration arrives, so here a later one overwrites an
// earlier one, contrary to the merge. Missing entries, and numbers that can't be parsed, leave the
// stored values as they are.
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

void RemoteConfig::LookForCrossPromoConfig(const TextDictionary& config)
{
    const std::string* address = config.Find("PM_CROSS_PROMO_CONFIG");
    // Only the main configuration may name the cross-promotion's address; campaigns further down
    // the chain are ignored.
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
    // The cast keeps only a whole number: a system version that converts to 12 looks up
    // "PM_BLOCK_AD_API_12".
    const std::string key =
        "PM_BLOCK_AD_API_" + std::to_string(static_cast<int>(PMNativeUtils::GetOSVersion()));
    if (const std::string* tags = config.Find(key))
    {
        ZQLogger::Info(From(*this), "PM Block Ad: ", *tags);
        BlockProvidersEvent(Split(*tags, ";"));
    }
}

RemoteConfig::NextConfig RemoteConfig::FindNext(const TextDictionary& config)
{
    const std::string* review = config.Find("REVIEW_CAMPAIGN");
    const std::optional<Version> published = StoreVersion(config);
    // Needs a store version in this same configuration. With 1.2 in the store and 1.3 running,
    // REVIEW_CAMPAIGN replaces the choice of ChooseCampaign; with equal versions it is ignored.
    const bool isForReview = review != nullptr && published &&
                             *published < PlistLocalConfig::Instance().ActualAppVersion();
    const CampaignChoice choice =
        isForReview ? CampaignChoice{*review, {}} : ChooseCampaign(config);
    // Without a name, the choice's own address is used as it is; when that is empty too, the chain
    // ends here.
    if (choice.name.empty() && !isForReview)
    {
        return {.url = choice.url};
    }
    // The name is appended directly, so the folder's address has to bring its own closing slash.
    const std::string folder = PluginManager::GetLocalParameter("ftp_url");
    return {.url = (folder.empty() ? ParameterValues::FtpUrlDefault : folder) + choice.name,
            .isCampaign = true,
            .isForReview = isForReview};
}

void RemoteConfig::LoadNext(const NextConfig& next)
{
    if (next.url.empty())
    {
        AllConfigXmlsInterpretationEvent();
        return;
    }
    // A repeated address or an eleventh configuration ends the chain normally, so that those
    // gathered so far still count.
    if (std::ranges::find(chainUrls, next.url) != chainUrls.end() ||
        chainUrls.size() == longestChain)
    {
        LogWarning("The chain of campaigns does not end; " + next.url + " is left out");
        AllConfigXmlsInterpretationEvent();
        return;
    }
    ZQLogger::Info(From(*this), "Load XML Campaign from url: ", next.url);
    if (next.isCampaign)
    {
        // Stored before the outcome is known; ConfigXmlReadFail deletes it again if the campaign
        // can't be loaded.
        Preferences().SetText(PlayerPrefsKeys::PMLoadedCampaign, next.url);
        isLoadingCampaign = true;
    }
    chainUrls.push_back(next.url);
    XmlLoader::Instance()->LoadXml(next.url);
}

// Nothing else here clears readingXml, so CanRefreshConfig refuses until this is called, after a
// failure as well.
void RemoteConfig::SetXmlWasRead()
{
    readingXml = false;
    xmlWasRead = true;
}

// Empties the stack, so a second call merges nothing. It has to run before the next
// StartLoadingConfigXml, which drops an unmerged chain.
void RemoteConfig::LoadAllConfigsFromStack()
{
    Merge(xmlConfigs);
    ForgetChain();
}

void RemoteConfig::Merge(const std::vector<TextDictionary>& chain)
{
    // Backwards, so that the main configuration is written last: if it says 1 and its campaign 2
    // for the same key, 1 remains. Parameters that no configuration names keep their values.
    for (const TextDictionary& config : chain | std::views::reverse)
    {
        UpdateConfigWithDiff(config);
    }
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
    // Only after the check above, because this resets isLoadingCampaign. Configurations of the
    // chain that had already arrived are dropped with it.
    ForgetChain();
    // Defaults serve only until a first chain has ended or GoOnWithoutAnswer was called; after
    // that the present parameters stay.
    if (!xmlWasRead)
    {
        InitDefaultXmlParams();
    }
    RefreshConfigFailEvent();
}

bool RemoteConfig::GoOnWithoutAnswer()
{
    const bool hasCopies = UseKeptChain();
    if (!hasCopies)
    {
        InitDefaultXmlParams();
    }
    // readingXml is left alone, as a download may still be running and its answer is still
    // welcome.
    xmlWasRead = true;
    return hasCopies;
}

bool RemoteConfig::UseKeptChain()
{
    // Collected apart from xmlConfigs and chainUrls, which belong to a load that may be under way.
    std::vector<TextDictionary> kept;
    std::string url = xmlUrl;
    while (!url.empty() && kept.size() < longestChain)
    {
        const std::optional<TextDictionary> config = XmlLoader::ReadCopy(url);
        if (!config)
        {
            break; // what came before it is better than nothing
        }
        BlockProviders(*config);
        kept.push_back(*config);
        url = FindNext(*config).url;
    }
    Merge(kept);
    return !kept.empty();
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
    Preferences().SetInt("HAVE_XML_FROM_SERVER", 0);
    // Raised last, so that listeners find the fields already filled.
    InitDefaultXmlParamsEvent();
}

void RemoteConfig::ForgetChain()
{
    xmlConfigs.clear();
    chainUrls.clear();
    isLoadingCampaign = false;
}
