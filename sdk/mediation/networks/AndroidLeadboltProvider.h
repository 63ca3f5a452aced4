#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/NetworkProvider.h"

/// Brings interstitials and rewarded videos of a network that loads both before they show. Its tag
/// is "LB".
class AndroidLeadboltProvider final : public NetworkProvider,
                                      public IAdsProvider,
                                      public ICachedInterstitial,
                                      public IVideoAds,
                                      public IVideoTracking,
                                      public IInterstitialTracking
{
public:
    static void Describe(engine::TypeBuilder<AndroidLeadboltProvider>& type);

    /// @param ids the application key
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    /// Without one in store it only loads the next.
    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return isAdShown; }
    void ForgetAd() override { isAdShown = false; }
    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override { return isAdCached; }

    PMVideoAvailability Availability() const override { return PMVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return videoCached; }
    void CacheVideo(Text variant) override;
    void ShowVideoForCoin(Text variant) override;

private:
    void OnReport(Kind kind, Report report, Text detail) override;
    void OnInterstitial(Report report);
    void OnVideo(Report report);

    bool isInitialized = false;

    // --- Interstitial
    bool isAdShown = false;
    bool isAdCached = false;
    bool adWhileCaching = false;

    // --- Video
    bool isVideoShown = false; ///< and nobody knows yet how it ends
    bool videoCached = false;
    bool videoWhileCaching = false;
};
