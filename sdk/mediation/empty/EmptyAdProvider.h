#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

/// Stands for no advert at all: an interstitial is over as soon as it is shown, and a banner takes
/// its place without drawing anything. Its tags are "Empty", "empty" and "EMPTY".
class EmptyAdProvider final : public AdvertProvider,
                              public IAdsProvider,
                              public IBannerProvider,
                              public ICachedInterstitial
{
public:
    static void Describe(engine::TypeBuilder<EmptyAdProvider>& type);

    bool ShowAd(const std::string& variant) override;
    bool ShowMoreGames(const std::string& /*variant*/) override { return false; }
    bool IsAdShowed() const override { return false; }
    void CacheInterstitial(const std::string& /*variant*/) override {}
    bool IsInterstitialCached() override { return true; }

    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;
    bool IsBannerShowed() const override { return isBannerShowed; }

private:
    bool isBannerShowed = false;
};
