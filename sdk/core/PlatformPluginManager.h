#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "sdk/core/IPlatformPluginManager.h"

#include <array>

/// The core of the SDK, the same on all platforms: its state, its configuration, and what needs no
/// outside service. What it reports goes out through `PluginEvents`.
class PlatformPluginManager : public engine::Component, public IPlatformPluginManager
{
public:
    static void Describe(engine::TypeBuilder<PlatformPluginManager>& type);

    /// The local parameters of the running core; null without one.
    static const TextDictionary* GetLocalParameters();

    /// A configuration has been applied: whoever depends on parameters reads them again.
    static inline engine::Event<> ConfigurationWasChangedEvent;

    // --- State (PlatformPluginManager.cpp)
    void Initialize() override;
    void IsInitialized() override;
    bool IsPluginManagerReady() const override { return isPMReady; }
    bool IsConfigDownloaded() const override;
    bool IsFirstSession() const override { return firstSession; }
    const std::vector<PMPush>* PMPushes() const override { return &pushesQueue; }
    const TextDictionary* LocalParameters() const override { return &localParameters; }
    const TextDictionary* GetRemoteParameters() const override;

    // --- Configuration (PlatformPluginManagerConfig.cpp)
    void RefreshConfig() override;
    void RefreshConfig(Text configUrl) override;
    void RefreshConfig(const TextDictionary& config) override;

    // --- Adverts (PlatformPluginManagerAdverts.cpp)
    void ShowAdIfPossible() override;
    void ShowAdWithVariant(Text adVariant, bool alwaysShow) override;
    void ShowCachedAdWithVariant(Text adVariant) override;
    void ShowVideoForCoin(Text variant, bool ignoreBlockAllAds,
                          const std::optional<std::string>& placement) override;
    void ShowOfferWall(Text variant) override;
    void BlockAdsAfterBuyingInapp() override;
    void SetGameState(PMGameState state) override;
    PMGameState GetGameState() const override { return gameState; }

    // --- Services (PlatformPluginManagerServices.cpp)
    bool IsInReview() override;
    bool DoIHaveNewestVersion() override;
    bool IsFunctionalityEnable(PMFunctionality functionality) override;
    bool IsFunctionalityEnableInReview(PMFunctionality functionality) override;
    bool IsInTier(Text tier) override;
    std::string GetDeviceLocalization() override { return androidLang; }
    std::string GetDeviceLanguage() override;
    bool DisplayGameCenterIcon() override;
    bool CanShowRateThisApp() override;
    void ShowRateThisApp() override;
    void OpenSupport() override;

    /// Takes in a push notification; its type may begin with "QLNZT_" and end in its kind.
    void OnReceivePushWithParams(Text text, Text additionalData, Text type);

    void OnApplicationPause(bool isPaused) override;

protected:
    /// The player has come back from elsewhere.
    void OnBackFromBackground();

    TextDictionary localParameters;

private:
    void CountStart();

    /// Reports that the SDK is ready as soon as nothing is missing for it any more.
    void BecomeReady();

    /// The end of a reading, with or without success.
    void SetXmlWasRead();
    void AllConfigXmlsInterpretation();
    void ConfigXmlReadFail();
    void SetMainParameters();
    void SetAdvertDelays();
    void SetLogSettings();
    void SetFunctionality(PMFunctionality functionality, Text key);
    void SetStoreVersion();

    void AdFail();
    engine::Routine WaitForVideoFail();

    static engine::Ref<PlatformPluginManager> instance;

    bool isInitialized = false; ///< the facade has done its part
    bool isPMReady = false;     ///< reported, once a run
    bool firstFirstLaunch = false;
    bool firstSession = true; ///< of the installation
    std::string androidLang;  ///< the device's country, two capitals

    std::array<bool, functionalityCount> functionalityMatrix{};
    PMGameState gameState = PMGameState::main_menu;
    std::vector<PMPush> pushesQueue;

    float configRefreshDelay = 10; ///< minutes until a return to the game loads the configuration
    float sessionTime = 0;         ///< s, of all sessions
    double sessionStartTime = 0;   ///< when counting went on, s since the start of the program
};
