#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/NetworkProvider.h"

/// The place of the framework's own cross-promotion among the providers. The module that would
/// bring its adverts is not part of this system: whoever asks gets none. Its tag is "CP".
class CrossPromotionProvider final : public NetworkProvider,
                                     public IAdsProvider,
                                     public ICachedInterstitial,
                                     public IInterstitialTracking,
                                     public IBannerProvider,
                                     public IVideoAds,
                                     public IVideoTracking,
                                     public ITouchesDisablingPossible
{
public:
    static void Describe(engine::TypeBuilder<CrossPromotionProvider>& type);

    /// The module starts with the framework.
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text /*variant*/) override { return false; }
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return false; }
    void CacheInterstitial(Text /*variant*/) override {}
    bool IsInterstitialCached() override { return false; }

    bool ShowBanner(BannerPosition /*position*/) override { return false; }
    bool HideBanner() override { return false; }
    bool IsBannerShowed() const override { return false; }

    PMVideoAvailability Availability() const override { return PMVideoAvailability::instant; }
    bool IsVideoAvailable() override { return false; }
    void CacheVideo(Text variant) override;
    void ShowVideoForCoin(Text variant) override;

private:
    void CoreInitialized();
    void OnReport(Kind kind, Report report, Text detail) override;
    void OnInterstitial(Report report);
    void OnVideo(Report report);
};
