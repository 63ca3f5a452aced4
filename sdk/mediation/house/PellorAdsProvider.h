#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

/// The place of the publisher's own adverts: it takes every request, and what shows is up to the
/// template "PluginManager/PellorBannerAll". Its tag is "QV".
class PellorAdsProvider final : public AdvertProvider, public IAdsProvider, public IBannerProvider
{
public:
    static void Describe(engine::TypeBuilder<PellorAdsProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return true; }
    bool IsAdShowed() const override { return isAdShow; }
    void ForgetAd() override { isAdShow = false; }

    bool ShowBanner(BannerPosition /*position*/) override { return true; }
    bool HideBanner() override;
    bool IsBannerShowed() const override { return false; }

private:
    bool isAdShow = false;
};
