#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/NetworkProvider.h"

/// Brings banners, and interstitials that show as soon as they have loaded, of a network that never
/// says when an interstitial is over. Its tag is "MM", and "MdotM" in most of what it reports.
class AndroidMdotMProvider final : public NetworkProvider,
                                   public IAdsProvider,
                                   public IBannerProvider,
                                   public IInterstitialTracking
{
public:
    static void Describe(engine::TypeBuilder<AndroidMdotMProvider>& type);

    /// @param ids the application key
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    void OnApplicationPause(bool isPaused) override;

    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text variant) override { return ShowAd(variant); }
    bool IsAdShowed() const override { return isAdShow; }
    void ForgetAd() override;

    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;
    bool IsBannerShowed() const override { return isBannerShow; }

private:
    void OnReport(Kind kind, Report report, Text detail) override;
    void OnInterstitial(Report report);
    void OnBanner(Report report);

    bool isAdShow = false;    ///< was asked for and has not failed
    bool isAdLoading = false; ///< and is to show then
    bool isBannerShow = false;
};
