#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Version.h"
#include "sdk/core/SdkTypes.h"

#include <optional>
#include <string>
#include <vector>

/// The remote parameters, and how they come about.
///
/// The main configuration may name a further one, a campaign, chosen by the device, its country and
/// whether this version is being reviewed; that one may name the next. When the chain ends, all its
/// configurations are merged: what an earlier one says, counts.
class RemoteConfig final : public engine::Referable
{
public:
    static void Describe(engine::TypeBuilder<RemoteConfig>& type);

    /// Made at first use; the loader must exist by then.
    static RemoteConfig& Instance();

    /// Address of the main configuration.
    static const std::string& XmlUrl() { return xmlUrl; }
    static void SetXmlUrl(std::string url) { xmlUrl = std::move(url); }

    /// Loads the main configuration, or another in its place for the rest of the run.
    void StartLoadingConfigXml();
    void StartLoadingConfigXml(const std::string& configUrl);

    /// No, with a line in the log, while a configuration is being read.
    bool CanRefreshConfig() const;

    /// Takes a configuration as if it had been loaded, and goes on to the campaign that it names.
    void ApplyNewConfig(const TextDictionary& config);

    /// The chain has come to its end, with or without success.
    void SetXmlWasRead();

    /// Nobody waits for the first configuration any longer. Until it arrives after all, the copies
    /// of an earlier one count; false when there are none.
    bool GoOnWithoutAnswer();

    const TextDictionary& RemoteParameters() const { return remoteParameters; }
    void ClearRemoteParameters() { remoteParameters.Clear(); }

    /// Merges the configurations of the chain into the parameters.
    void LoadAllConfigsFromStack();

    /// Changes single parameters.
    void UpdateConfigWithDiff(const TextDictionary& diff);

    bool ReadingXml() const { return readingXml; }
    bool XmlWasRead() const { return xmlWasRead; }
    bool IsConfigDownloaded() const { return isConfigDownloaded; }
    engine::DateTime LastConfigRefresh() const { return lastConfigRefresh; }

    // --- What the main configuration says; times in s

    engine::Version ActualVersionOnAppstore; ///< of this application in its store
    float DelayBetweenAds = 0;
    float DelayBeforeFirstAd = 0; ///< of all sessions together
    float DelayBeforeFirstAdInFirstSession = 0;
    bool NoAdsInFirstSession = false;
    std::string UpdateString;

    // --- Events

    engine::Event<const TextDictionary&> GotNewConfigEvent;

    /// Tags of the providers that must not run on this version of the system.
    engine::Event<const std::vector<std::string>&> BlockProvidersEvent;

    /// The address of the cross-promotion's configuration is a new one, or the one known already.
    engine::Event<const std::string&> NewCrossPromoConfigEvent;
    engine::Event<> TryShowFirstCPEvent;

    engine::Event<> RefreshConfigFailEvent;
    engine::Event<> InitDefaultXmlParamsEvent;

    /// The chain is complete.
    engine::Event<> AllConfigXmlsInterpretationEvent;

private:
    RemoteConfig();

    void StartReading();
    void StoreCrossPromoStart(const TextDictionary& config) const;
    void LookForCrossPromoConfig(const TextDictionary& config);
    void BlockProviders(const TextDictionary& config);

    /// Where the chain goes on after a configuration.
    struct NextConfig
    {
        std::string url;          ///< empty at its end
        bool isCampaign = false;  ///< from the publisher's folder of campaigns
        bool isForReview = false; ///< in place of all else, as this version is being reviewed
    };
    static NextConfig FindNext(const TextDictionary& config);
    void LoadNext(const NextConfig& next);

    void OnDownloadSuccess() { isConfigDownloaded = true; }
    void OnDownloadFail() { isConfigDownloaded = false; }
    void ConfigXmlReadFail(const std::string& url);
    void InitDefaultXmlParams();
    bool UseKeptChain();
    void Merge(const std::vector<TextDictionary>& chain); ///< what an earlier one says, counts
    void ForgetChain();

    static inline std::string xmlUrl;

    TextDictionary remoteParameters;
    std::vector<TextDictionary> xmlConfigs; ///< of the present chain, the main one first
    std::vector<std::string> chainUrls;     ///< where they came from
    bool isLoadingCampaign = false;
    bool readingXml = false;
    bool xmlWasRead = false;         ///< at least one chain has come to its end
    bool isConfigDownloaded = false; ///< the last download succeeded
    engine::DateTime lastConfigRefresh = engine::DateTime::Now();
};
