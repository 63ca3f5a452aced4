#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

/// Shows playable adverts of the cross-promotion: web pages, on phones whose system has a native
/// view for them. One that was asked for counts as loaded, one that has shown as over. Its tag is
/// "MZ".
class IOSPMWKTagsProvider final : public AdvertProvider,
                                  public IAdsProvider,
                                  public ICachedInterstitial,
                                  public IInterstitialTracking,
                                  public IVideoTracking,
                                  public IVideoAds
{
public:
    static void Describe(engine::TypeBuilder<IOSPMWKTagsProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return false; }
    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override { return isInterstitialAvailable; }

    PMVideoAvailability Availability() const override { return PMVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return isVideoAvailable; }
    void CacheVideo(Text variant) override;
    void ShowVideoForCoin(Text variant) override;

    // --- Pages that are kept on the device, by the name of their placement

    engine::Routine GetNewTagFile(std::string url, std::string tagName);

    /// Empty when there is none.
    static std::string GetTag(Text placement);

private:
    void OnLoaded(Text type);
    void OnLoadFailed(Text placement);
    void OnDisplayed(Text type);

    bool isInterstitialAvailable = false;
    bool isVideoAvailable = false;
};
