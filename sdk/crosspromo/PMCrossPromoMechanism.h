#pragma once

#include "engine/core/Component.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/crosspromo/campaign/PMCrossPromoCampaign.h"

#include <map>
#include <memory>
#include <string>

namespace engine
{
class JsonValue;
class Texture;
} // namespace engine

class PMCrossPromoObject;
enum class CPVideoType;

/// Promotes the publisher's other applications: loads the campaigns from the web, chooses what
/// comes next at a location, loads its picture and has `PMCrossPromoObject` show it. Whatever
/// becomes of a request is told through events, which carry the location unless they say otherwise.
class PMCrossPromoMechanism final : public engine::Component, public ICrossPromoMechanism
{
public:
    using Text = const std::string&;
    using LocationEvent = engine::Event<Text>;

    static void Describe(engine::TypeBuilder<PMCrossPromoMechanism>&) {}

    /// Null until it was started.
    static engine::Ref<PMCrossPromoMechanism> Instance() { return instance; }

    /// Makes the one that there is; afterwards this only gives it.
    static PMCrossPromoMechanism& StartCrossPromoMechanism(engine::Transform& parent);

    // --- Campaigns (PMCrossPromoMechanism.cpp)

    bool IsAfterInitialization() const override { return afterInitialization; }
    engine::DateTime LastRefreshTime() const override { return lastRefreshTime; }

    /// Loads the campaigns anew, once those on their way have arrived. Without an address nothing
    /// happens.
    void RefreshConfig(Text crossPromoConfig) override;

    /// There is nothing to be shown at the start; this only says in the log what stands against it.
    void InitFirstAd(bool blockAllAds) override;

    /// Takes over a document; what is wrong with it ends the reading, with a line in the log.
    void ParseCrossPromoConfig(Text config, bool initialConfig);

    engine::Event<> CrossPromoInitSuccessEvent; ///< campaigns were read without a mistake

    // --- Adverts (PMCrossPromoMechanismAdverts.cpp)

    bool IsCachedInterstitial(Text location) const
    {
        return FindValid(cachedInterstitials, location) != nullptr;
    }
    void CacheInterstitial(Text location, Text variant);
    void ShowInterstitial(Text location);

    /// The one whose picture is still on its way fails.
    void CancelInterstitial() { interstitialDeadline = 0; }

    bool IsCachedBanner(Text location) const
    {
        return FindValid(cachedBanners, location) != nullptr;
    }
    void CacheBanner(Text location);
    void ShowBanner(Text location);

    /// The one on the screen, and the one on its way.
    void HideBanner();

    void ShowScreenAd(Text location) override;
    void HideScreenAd() override;

    LocationEvent InterstitialFinnishedEvent; ///< clicked or closed
    LocationEvent InterstitialFailEvent;
    LocationEvent InterstitialCacheFinnishedEvent;
    LocationEvent InterstitialCacheFailEvent;
    LocationEvent BannerFailEvent;
    LocationEvent BannerClickedEvent;
    LocationEvent BannerHideEvent;
    LocationEvent BannerCacheFinnishedEvent;
    LocationEvent BannerCacheFailEvent;
    LocationEvent ScreenAdFailEvent;
    LocationEvent ScreenAdHideEvent;

    /// An interstitial is about to show, or has just failed.
    engine::Event<> TouchesDisableEvent;

    // --- Videos, one of each kind at a time (PMCrossPromoMechanismVideos.cpp)

    void CacheVideo(Text location, Text variant);
    void CacheInterstitialVideo(Text location, Text variant);

    /// Play what was loaded last, if anything was.
    void ShowVideoForCoin();
    void ShowInterstitialVideo();

    /// Loads a video with a reward and plays it at once, without an event.
    void ShowVideoOnStart(Text location);
    const std::string& FirstVideoAppId() const { return firstVideoAppId; } ///< promoted by it

    engine::Event<Text /*appId*/> VideoCacheSucces;
    engine::Event<Text /*variant*/> VideoCacheFailEvent;
    engine::Event<Text /*appId*/> interstitialVideoCacheSucces;
    engine::Event<Text /*variant*/> interstitialVideoCacheFailEvent;

private:
    using App = PMCrossPromoApplicationPointer;
    using Creative = PMCrossPromoCreativePointer;
    using Picture = std::shared_ptr<engine::Texture>; ///< null: it could not be loaded

    /// A picture that is kept until it is shown, by location.
    struct CachedCreative
    {
        Creative creative;
        Picture texture;
    };
    using Cache = std::map<std::string, CachedCreative>;

    /// What becomes of a picture once it has arrived.
    enum class Purpose
    {
        Show,
        Cache,
        Replace, ///< the banner on the screen
    };

    struct Request
    {
        Creative creative;
        std::string location;
        Purpose purpose;
    };

    // --- Campaigns
    void Initialize(engine::Transform& parent);
    void RefreshConfigWhenReady();
    engine::Routine GetConfig(std::string url, bool initialConfig);
    engine::Routine WaitBeforeInitFail();
    void FinishAttempt();
    void ReadDocument(const engine::JsonValue& document);
    void OnCrossPromoInitSuccess(bool initialConfig);
    void ShowFirstCrossPromoWhenApplicationInfoIsReady();
    PMCrossPromoCampaign* FindCampaign(Text location) const;
    engine::Routine DownloadRedCross(std::string url);

    // --- Adverts

    /// Null when nothing is kept for the location, or what is kept no longer belongs there.
    const CachedCreative* FindValid(const Cache& cache, Text location) const;

    engine::Routine DownloadCreative(Request request);
    void TakeInterstitial(const Request& request, Picture texture);
    void TakeBanner(const Request& request, Picture texture);
    void TakeScreenAd(const Request& request, Picture texture);

    void RequestInterstitial(const App& app, Text location, Text variant, Purpose purpose);
    void RequestBanner(const App& app, Text location, Purpose purpose);
    void Display(const Creative& creative, Text location, Picture texture);
    void DisplayBanner(const Creative& creative, Text location, Picture texture, bool isReload);
    void FailInterstitial(Text location);
    void ReloadBanner(Text location, const PMCrossPromoApplication& lastApp);

    // --- What the display object tells
    void ConnectDisplayObject();
    void OnInterstitialEnd(Text location, const PMCrossPromoApplication& app);
    void OnInterstitialFail(Text location, const PMCrossPromoApplication& app);
    void OnBannerClicked(Text location, const PMCrossPromoApplication& app);
    void OnBannerFail(Text location, const PMCrossPromoApplication& app);
    void OnBannerHide(Text location, const PMCrossPromoApplication& app);
    void OnScreenAdFail(Text location, const PMCrossPromoApplication& app);
    void OnScreenAdHide(Text location, const PMCrossPromoApplication& app);

    // --- Videos

    struct PreparedVideo
    {
        App app; ///< null without a video
        const PMCrossPromoVideoData* video = nullptr;
    };

    /// Chooses the next video and loads it into the player; false when there is none.
    bool Prepare(Text location, CPVideoType type, PreparedVideo& prepared);
    void Load(const PreparedVideo& prepared, CPVideoType type);
    void Play(const PreparedVideo& prepared, CPVideoType type);

    static inline engine::Ref<PMCrossPromoMechanism> instance;

    std::map<std::string, std::unique_ptr<PMCrossPromoCampaign>> campaigns; ///< by location
    Cache cachedInterstitials;
    Cache cachedBanners;
    engine::Ref<PMCrossPromoObject> crossPromoObj; ///< null where there is nothing to show it on
    engine::DateTime lastRefreshTime;              ///< local time
    bool afterInitialization = false;              ///< no document is on its way
    bool isDocumentLocal = false;                  ///< then its pictures may be files as well
    bool isFirstInit = true;

    double interstitialDeadline = 0; ///< real time, s: a picture later than that is not shown

    bool showingBanner = false; ///< one that is to be shown is on its way
    bool hideBanner = false;    ///< nobody wants that one any more

    PreparedVideo currentVideo;
    PreparedVideo currentInterstitialVideo;
    const PMCrossPromoVideoData* videoInPlayer = nullptr; ///< which holds one at a time
    std::string firstVideoAppId;
};
