/*
 * Supplies the surroundings of the mediation tests: scripted versions of the advert mediator, the
 * attribution service and the game reports, one more advert network, and a world that wires them
 * to the SDK. The constructor of the world makes the services current and provides the table of
 * providers, so both are in place when Start brings up the SDK. Calls from the SDK end in diaries,
 * counters and fields of the scripted classes; events for the game come back through PluginManager
 * into the world's own diary. In between, the test plays the network by raising events and
 * reports.
 */
#pragma once

#include "device/AdvertMediator.h"
#include "device/Attribution.h"
#include "device/GameReports.h"
#include "engine/core/Text.h"
#include "sdk/RegisterTypes.h"
#include "tests/sdk/AdvertWorld.h"
#include "tests/support/ScriptedAdvertNetwork.h"

#include <memory>
#include <string>

/// An advert network that also has banners and videos.
class ScriptedMediaProvider final : public ScriptedNetworkProvider,
                                    public IBannerProvider,
                                    public IVideoAds
{
public:
    // Tells the type registry that this is an IProvider; the world registers the class so that its
    // table can refer to it by name.
    static void Describe(engine::TypeBuilder<ScriptedMediaProvider>& type)
    {
        type.Base<IProvider>();
    }

    bool ShowBanner(BannerPosition /*position*/) override
    {
        // Counted before the answer, so a refused request is visible too.
        ++bannersAsked;
        return hasBanners;
    }
    bool HideBanner() override
    {
        // Raised within the call, so listeners hear of it before HideBanner returns.
        BannerHideEvent();
        return true;
    }
    bool IsBannerShowed() const override { return false; }

    PMVideoAvailability Availability() const override { return PMVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return hasVideos; }
    // Caching is only counted. Whether a video is available depends on hasVideos alone, whatever
    // was cached before.
    void CacheVideo(const std::string& /*variant*/) override { ++videosCached; }
    // Raises no event: the test ends the video itself, through VideoWatchedWithSuccessEvent or
    // FailWhileWathchingVideoEvent.
    void ShowVideoForCoin(const std::string& /*variant*/) override { ++videosShown; }

    bool hasBanners = true;
    bool hasVideos = true;
    int bannersAsked = 0;
    int videosCached = 0;
    int videosShown = 0;
};

// Adds the calls that mediation makes beyond those of the scripted base. Consent and metadata go
// into the inherited diary, where their order among other calls can be checked; the rest is kept
// in fields.
class ScriptedMediator : public ScriptedAdvertNetwork<device::AdvertMediator>
{
public:
    void SetConsent(bool hasConsent) override { diary += hasConsent ? "consent " : "no-consent "; }
    void SetMetaData(const std::string& key, const std::string& value) override
    {
        diary += key + "=" + value + " ";
    }
    void SetUserId(const std::string& newUserId) override { userId = newUserId; }
    // The callback is dropped, so whoever sets a segment gets no answer.
    void SetSegment(const Segment& newSegment, std::function<void(const std::string&)>) override
    {
        segment = newSegment;
    }
    void ListenToImpressions(std::function<void(const Impression&)> listener) override
    {
        // Kept so that a test can play an impression. Until the SDK has called this,
        // tellImpression is empty and calling it throws std::bad_function_call.
        tellImpression = std::move(listener);
    }
    // Any kind of advert counts as capped at the placement "capped" and at no other.
    bool IsCapped(device::AdvertKind, const std::string& placement) override
    {
        return placement == "capped";
    }

    std::string userId;
    Segment segment;
    std::function<void(const Impression&)> tellImpression;
};

/// An attribution service that writes down what it learns.
class ScriptedAttribution : public device::Attribution
{
public:
    void SetAnonymous(bool isOn) override { diary += isOn ? "anonymous " : "named "; }
    void Initialize(const std::string& newKey, const std::string&,
                    std::function<void(const std::string&)> hearOrigin) override
    {
        key = newKey;
        // The origin isn't told here; a test does it when it likes by calling tellOrigin, which is
        // empty before Initialize.
        tellOrigin = std::move(hearOrigin);
        diary += "init ";
    }
    void SetUserId(const std::string& newUserId) override { userId = newUserId; }
    void Start(bool) override { diary += "start "; }
    // Writes the values in brackets and leaves out the parameter names: af_number_of_video with
    // one parameter of value 1 becomes "af_number_of_video(1) ".
    void SendEvent(const std::string& name, const Parameters& parameters) override
    {
        diary += name;
        for (const auto& [parameter, value] : parameters)
        {
            diary += "(" + value + ")";
        }
        diary += " ";
    }
    void ReportRevenue(const Revenue& revenue) override
    {
        diary += "revenue-" + revenue.network + " ";
    }
    std::string DeviceId() const override { return "device-1"; }

    std::string Diary() { return std::exchange(diary, {}); }

    std::string key;
    std::string userId;
    std::string diary;
    std::function<void(const std::string&)> tellOrigin;
};

class ScriptedGameReports : public device::GameReports
{
public:
    void Start(const Settings& newSettings) override { settings = newSettings; }
    void SendDesign(const std::string& id, std::optional<float> value) override
    {
        // The test is for a missing value and not for zero, so a 0 is still written after "=".
        diary += id + (value ? "=" + engine::ToText(*value) : "") + " ";
    }
    void SetDimension(int dimension, const std::string& value) override
    {
        // Number and value stand side by side: dimension 1 with "x" gives "1x ".
        diary += std::to_string(dimension) + value + " ";
    }

    Settings settings;
    std::string diary;
};

/// The SDK with its own mediation. "SS" stands for a real adapter with a scripted client, "B" is a
/// scripted provider. A diary tells what the game hears.
class MediationWorld : public SdkWorld, public engine::Referable
{
public:
    // Sets the local parameters to which the table of providers below refers by name, such as
    // SS_KEY and AF_ID. Those of the test are appended at the end. The list of currencies has an
    // empty entry between coins and gems on purpose for whoever splits it.
    explicit MediationWorld(const std::string& localParameters = "")
        : SdkWorld("<key>SS_KEY</key><string>secret-1</string><key>AF_ID</key><string>x</string>"
                   "<key>AF_KEY</key><string>secret-2</string>"
                   "<key>GA_KEY</key><string>secret-3</string>"
                   "<key>GA_currencyTypes</key><string>coins;;gems</string>"
                   "<key>PM_IMPRESSION_URL</key><string>https://impressions.test</string>" +
                   localParameters)
    {
        engine::TypeRegistry& registry = engine::TypeRegistry::Instance();
        RegisterSdkTypes(registry);
        // The row of "B" in the table names this class as text, so it has to be registered before
        // the SDK starts.
        registry.Add<ScriptedMediaProvider>("Test");
        device::AdvertMediator::SetCurrent(mediator);
        device::Attribution::SetCurrent(attribution);
        device::GameReports::SetCurrent(gameReports);
        engine::Resources::Provide(
            "PluginManager/common/pm_android_providers_data",
            std::make_unique<engine::TextAsset>(
                "PMProviderList\n"
                "AF,AF,AppsFlyerProvider,on_start,utility,2,AF_ID,AF_KEY,0,0,0,0,0,0,0\n"
                "GA,GA,GameAnalyticsProvider,on_start,utility,2,GA_KEY,GA_KEY,0,0,0,0,0,0,0\n"
                "SS,SS,IronSourceProvider,on_start,ad,1,SS_KEY,0,0,0,0,0,0,0\n"
                "B,B,ScriptedMediaProvider,on_start,ad,0,0,0,0,0,0,0,0\n"));
        using Self = MediationWorld;
        PluginManager::EndOfAdEvent.Add(this, &Self::OnEnd);
        PluginManager::AdFailEvent.Add(this, &Self::OnFail);
        PluginManager::VideoWatchedWithSuccessEvent.Add(this, &Self::OnReward);
        PluginManager::VideoWatchingCancelledEvent.Add(this, &Self::OnVideoCancel);
        PluginManager::FailWhileWathchingVideoEvent.Add(this, &Self::OnVideoFail);
    }

    /// Starts the SDK with sequences in which "SS" comes before "B".
    void Start(const std::string& configuration = "")
    {
        // The answer must be there before the SDK starts and asks for it. What the test passes is
        // appended, for instance a variant such as AD_VARIANT_ONLY.
        Answer(configUrl, "<ACTUAL_VERSION_ON_APPSTORE>1.2.0</ACTUAL_VERSION_ON_APPSTORE>"
                          "<AD_SEQUENCE>SS;B</AD_SEQUENCE><BANNER_SEQUENCE>SS;B</BANNER_SEQUENCE>"
                          "<VIDEO_VARIANT_default>SS#1;B#2</VIDEO_VARIANT_default>" +
                              configuration);
        PluginManager::StartPluginManager();
        test.Step(10);
        // "B" is the only row of the table with a scripted provider, so it is the first in All. If
        // the ten frames didn't create it, at throws std::out_of_range. The pointer doesn't own
        // the provider and is null before Start.
        other = dynamic_cast<ScriptedMediaProvider*>(ScriptedNetworkProvider::All.at(0));
    }

    /// What the game has heard since the last call, after so many seconds.
    std::string After(double seconds)
    {
        constexpr double frame = 0.1;
        // The added frame means that even After(0) steps once, so that events waiting for the next
        // frame arrive. After(1) steps 11 frames.
        test.Step(static_cast<int>(seconds / frame) + 1, frame);
        return std::exchange(diary, {});
    }

    // These three are created with the members, so they exist when the body of the constructor
    // makes them current.
    std::shared_ptr<ScriptedMediator> mediator = std::make_shared<ScriptedMediator>();
    std::shared_ptr<ScriptedAttribution> attribution = std::make_shared<ScriptedAttribution>();
    std::shared_ptr<ScriptedGameReports> gameReports = std::make_shared<ScriptedGameReports>();
    ScriptedMediaProvider* other = nullptr; ///< "B"

private:
    void OnEnd() { diary += "end "; }
    void OnFail() { diary += "fail "; }
    void OnReward(int points) { diary += "reward" + std::to_string(points) + " "; }
    void OnVideoCancel() { diary += "cancel "; }
    void OnVideoFail() { diary += "videofail "; }

    std::string diary;
};
