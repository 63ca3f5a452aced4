#pragma once

#include "device/AdvertMediator.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/NetworkProvider.h"

class AdImpressionTracker;

/// Brings the adverts of a mediation network: interstitials, rewarded videos and a banner at the
/// bottom of the screen. What they earn goes to the `AdImpressionTracker`, the analytics and the
/// attribution service. Its tag is "SS".
class IronSourceProvider final : public NetworkProvider,
                                 public IBannerProvider,
                                 public IVideoAds,
                                 public IVideoTracking,
                                 public IVideoLocation,
                                 public IAdsProvider,
                                 public ILocationAdsProvider,
                                 public ICachedInterstitial,
                                 public IInterstitialTracking
{
public:
    static void Describe(engine::TypeBuilder<IronSourceProvider>& type);

    // --- Set-up, consent and revenue (IronSourceProvider.cpp)

    /// @param ids the application key
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    void ChangeConsent(bool hasConsent) override;
    void OnApplicationPause(bool isPaused) override;

    // --- Interstitials (IronSourceProviderAdverts.cpp, as all that follows)

    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override;
    bool ShowAd(Text variant) override;
    bool ShowAdWithLocation(Text location) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool ShowMoreGamesWithLocation(Text /*location*/) override { return false; }
    bool IsAdShowed() const override { return isAdShow; }
    void ForgetAd() override { isAdShow = false; }

    // --- Rewarded videos, which the network loads by itself

    PMVideoAvailability Availability() const override { return PMVideoAvailability::instant; }
    bool IsVideoAvailable() override;
    bool IsVideoAvailable(Text placement) override;
    void CacheVideo(Text /*variant*/) override {}
    void CacheVideo(Text /*variant*/, Text /*placement*/) override {}
    void ShowVideoForCoin(Text variant) override;
    void ShowVideoForCoin(Text variant, Text placement) override;

    // --- The banner, which is always at the bottom

    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;
    bool IsBannerShowed() const override { return isBannerVisible && isBannerCached; }

private:
    void SetSegment();
    void OnSegment(Text name);
    static void SetFacebookConsent(bool hasConsent);
    void OnImpression(const device::AdvertMediator::Impression& impression);

    void OnReport(Kind kind, Report report, Text detail) override;
    void OnInterstitial(Report report, Text detail);
    void OnVideo(Report report, Text detail);
    void OnBanner(Report report);

    bool ShowInterstitial(bool isAllowed, Text placement, Text variant);
    void LoadInterstitial();
    void LoadInterstitialAgain();
    engine::Routine WaitAndLoadInterstitial(double seconds);
    void ShowVideo(bool isAvailable, Text variant, Text placement);
    engine::Routine DecideOnReward();
    void TakeBannerAway();
    engine::Routine ReportHiddenBanner();

    engine::Ref<AdImpressionTracker> impressionTracker;

    // --- Interstitial
    bool isAdShow = false;
    bool whileCachingInterstitial = false;
    int retryInterstitialAttempt = 0; ///< failed loads in a row

    // --- Video
    bool isVideoShown = false;
    bool wasRewarded = false;

    // --- Banner
    bool isBannerVisible = false;
    bool isBannerCached = false;
    bool isBannerCaching = false;
    bool shouldHideBanner = false; ///< as soon as it has loaded
};
