#pragma once

#include "sdk/core/Mechanisms.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/crosspromo/TouchesLock.h"
#include "sdk/mediation/networks/AdvertProvider.h"

class PMCrossPromoMechanism;

/// The provider "AA": the publisher's own adverts among those of the advert networks. All are shown
/// for the location "DEFAULT".
class PMCrossPromoProvider final : public AdvertProvider,
                                   public ICrossPromoProvider,
                                   public IAdsProvider,
                                   public ITouchesDisablingPossible,
                                   public ICachedInterstitial,
                                   public IKillShowedAd,
                                   public IBannerProvider,
                                   public IVideoAds,
                                   public IVideoTracking
{
public:
    static void Describe(engine::TypeBuilder<PMCrossPromoProvider>& type);

    ICrossPromoMechanism& InitializeOnStart(engine::Transform& parent) override;

    // --- Interstitials
    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override;
    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return isAdShow; }

    /// Only gives up one that is not on the screen yet: the player closes the others.
    void KillShowedAd() override;

    // --- Banners, always at the middle of the lower edge
    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;
    bool IsBannerShowed() const override { return isBannerShowed; }

    // --- Rewarded videos
    PMVideoAvailability Availability() const override { return PMVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return isVideoAvailable; }
    void CacheVideo(Text variant) override;
    void ShowVideoForCoin(Text variant) override;
    void ForgetVideo() override;

private:
    void ConnectMechanism();
    void ConnectPlayer();

    void OnCrossPromoInitSuccess();
    void CacheNext();

    void OnTouchesDisable() { touches.Take(); }
    void OnInterstitialFinnished(Text location);
    void OnInterstitialFail(Text location);
    engine::Routine EndLater(const engine::Event<>* outcome);

    void OnClickBanner(Text location);
    void OnBannerHide(Text location);
    void OnBannerIsNotShown(Text location);

    void OnVideoCacheSucces(Text appId);
    void OnVideoCacheFail(Text variant);
    void VideoCachedFailHandler();
    void VideoClickHandler();
    void VideoWatchedSuccesHandler();
    void StreamingCanceled();
    void StreamingFailed();

    /// False when none was on the screen: the player may report an end late or twice.
    bool LeaveVideo();

    engine::Ref<PMCrossPromoMechanism> crossPromoMechanism;
    TouchesLock touches{*this};
    bool isAdShow = false;
    bool isBannerShowed = false;

    bool isVideoAvailable = false;
    bool isVideoOnScreen = false;
    std::string videoAdAppId;     ///< of the loaded video
    std::string lastVideoVariant; ///< for which the last one was shown
};
