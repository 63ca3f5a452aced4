#pragma once

#include "sdk/core/Mechanisms.h"
#include "tests/sdk/ScriptedNetworkProvider.h"
#include "tests/sdk/SdkWorld.h"

#include <string>

/// Counts as many frames as the test says.
class ScriptedFrameRate final : public engine::Component, public IFrameRateCounter
{
public:
    static void Describe(engine::TypeBuilder<ScriptedFrameRate>& type) { type.Name("FPSCounter"); }

    static inline float fps = 60;

    void Initialize() override {}
    float Fps() const override { return fps; }
    float AverageFPS() const override { return 60; }
    float MinFPS() const override { return 20; }
};

/// Writes down whether a banner could show.
class RecordingBanners final : public engine::Component, public IBannersMechanism
{
public:
    static void Describe(engine::TypeBuilder<RecordingBanners>& type)
    {
        type.Name("PMBannersMechanism");
    }

    static inline std::string diary;

    void Initialize(PlatformPluginManager&) override {}
    void AddSequence(const std::string&, AdSequencePointer) override {}
    void AdProvider(const std::string& tag, IBannerProvider&) override { diary += "new " + tag; }
    void ShowBannerWithVariant(const std::string&, BannerPosition) override { diary += "show "; }
    void HideBanner() override { diary += "hide "; }
    void HideBannerIfShowed() override { diary += "away "; }
    void BannerCanBeShowed() override { diary += "back "; }
    bool IsBannerShowed() const override { return false; }
    AdEntry GetActualBanner() const override { return nullptr; }
};

/// The SDK with advert networks that a test scripts, and a diary of what it reports.
class AdvertWorld : public SdkWorld, public engine::Referable
{
public:
    /// @param records the networks' records, a line each: see `Network`
    explicit AdvertWorld(const std::string& records, const std::string& localParameters = "")
        : SdkWorld(localParameters)
    {
        ScriptedFrameRate::fps = 60;
        RecordingBanners::diary.clear();
        engine::TypeRegistry& registry = engine::TypeRegistry::Instance();
        registry.Add<ScriptedNetworkProvider>("Test");
        registry.Add<ScriptedFrameRate>("Test");
        registry.Add<RecordingBanners>("Test");
        engine::Resources::Provide(
            "PluginManager/common/pm_android_providers_data",
            std::make_unique<engine::TextAsset>("PMProviderList\n" + records));
        PluginManager::InterstitialWillShowEvent.Add(this, &AdvertWorld::OnWillShow);
        PluginManager::EndOfAdEvent.Add(this, &AdvertWorld::OnEnd);
        PluginManager::AdFailEvent.Add(this, &AdvertWorld::OnFail);
        PluginManager::FailWhileWathchingVideoEvent.Add(this, &AdvertWorld::OnVideoFail);
        PluginManager::BackFromBackgroundEvent.Add(this, &AdvertWorld::OnBack);
        PluginManager::PluginManagerIsReadyEvent.Add(this, &AdvertWorld::OnReady);
    }

    /// A record that starts with the configuration and asks for no consent.
    static std::string Network(const std::string& tag, const std::string& keys = "0,0")
    {
        return tag + "," + tag + ",ScriptedNetworkProvider,on_start,ad," + keys + ",0,0,0,0,0,0\n";
    }

    /// Starts the SDK with a configuration and lets all networks start.
    void Start(const std::string& configuration)
    {
        Answer(configUrl, configuration);
        PluginManager::StartPluginManager();
        test.Step(10);
        Diary();
    }

    /// What was reported since the last call.
    std::string Diary() { return std::exchange(diary, {}); }

private:
    void OnWillShow() { diary += "will "; }
    void OnEnd() { diary += "end "; }
    void OnFail() { diary += "fail "; }
    void OnVideoFail() { diary += "videofail "; }
    void OnBack() { diary += "back "; }
    void OnReady() { diary += "ready "; }

    std::string diary;
};
