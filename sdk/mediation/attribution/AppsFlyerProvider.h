#pragma once

#include "device/Attribution.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/core/providers/IProvider.h"

#include <optional>
#include <string>
#include <vector>

/// Reports to the attribution service what players do, for the whole SDK. What is reported before
/// it has started waits, unless it is counted here.
class AppsFlyerProvider final : public IProvider, public IConsent
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<AppsFlyerProvider>& type);

    /// @param ids the second one is the developer key
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    void SetConsent(bool hasConsent) override { consent = hasConsent; }
    void ChangeConsent(bool hasConsent) override;

    static bool IsInitialized() { return instance != nullptr; }

    // --- Events

    static void LogEvent(Text eventName, Text eventValue);
    static void LogEvent(Text eventName, const TextDictionary& eventParams);

    /// Only the first time on this device. False, and nothing is sent, at any other.
    static bool TryTrackEventOncePerUser(Text eventName, const TextDictionary& parameters = {});

    /// @param levelToTrack the levels that are also reported once per user
    static void TrackLevelReached(int level, const std::vector<int>& levelToTrack = {});
    static void TrackWatchedAds(PMAdType type);
    static void TrackFacebookAccountConnect();
    static void TrackJoinToClan(Text clanName);
    static void TrackTutorial(bool success, Text contentId);
    static void TrackRate();
    static void TrackShare();

    // --- What became of them

    static inline engine::Event<int /*level*/> LevelReachedEvent;        ///< for the first time
    static inline engine::Event<int /*count*/, PMAdType> AdsWachedEvent; ///< a round number of them
    static inline engine::Event<bool> FBAccountConnectedEvent;
    static inline engine::Event<> FBInviteCompleteEvent;
    static inline engine::Event<Text /*clanName*/> JoinToClanEvent;

    // --- Where the player comes from

    static inline engine::Event<Text /*status*/, Text /*mediaSource*/, Text /*campaign*/>
        ReceivedConversionDataEvent;

    static bool DidReciveConversionData() { return !recivedConversionData.empty(); }
    static std::string GetStatusInfoFromConversionData();
    static std::string GetMediaInfoFromConversionData();
    static std::string GetCampaignInfoFromConversionData();

    /// "NO DATA" as long as there is none.
    static std::string GetValueFromRecivedConversionData(Text key);

private:
    struct WaitingEvent
    {
        std::string name;
        TextDictionary parameters;
    };

    void ApplyConsent() const;
    void StartTrackLaunch();
    void SendAdditionalData();
    static void TrackReturnDay();
    void OnConversionData(Text conversionData);
    void OnFacebookInvite();

    static engine::Ref<AppsFlyerProvider> instance; ///< null until it has started
    static inline std::vector<WaitingEvent> waitingEvents;
    static inline std::string recivedConversionData; ///< JSON

    bool consent = false;
};
