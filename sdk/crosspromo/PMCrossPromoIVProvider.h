#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"
#include "sdk/crosspromo/TouchesLock.h"

class PMCrossPromoMechanism;

/// The provider "AAV": videos of the publisher's other applications as interstitials.
class PMCrossPromoIVProvider final : public IProvider,
                                     public IAdsProvider,
                                     public ICachedInterstitial,
                                     public IInterstitialTracking,
                                     public ITouchesDisablingPossible
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<PMCrossPromoIVProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    void CacheInterstitial(Text variant) override;
    bool IsInterstitialCached() override { return interstitialLoaded; }
    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return isOnScreen; }
    void ForgetAd() override { LeaveScreen(); }

private:
    void InterstitialVideoCacheSuccesHandler(Text appId);
    void InterstitialVideoCacheFailHandler(Text variant);
    void InterstitialVideoClickHandler();
    void InterstitialVideoClosedHandler();
    void InterstitialVideoFailHandler();

    /// False when nothing was on it: the player may report an end late or twice.
    bool LeaveScreen();

    engine::Ref<PMCrossPromoMechanism> crossPromoMechanism;
    TouchesLock touches{*this};
    bool interstitialLoaded = false;
    bool isOnScreen = false;
    std::string interstitialVideoAdAppId; ///< of the loaded video
    std::string lastInterstitialVariant;  ///< for which the last one was shown
};
