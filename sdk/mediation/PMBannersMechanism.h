#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/mediation/PMAdSemafor.h"

#include <memory>
#include <string>
#include <vector>

/// Decides who shows the banner: walks the sequence until a provider takes the request, tries again
/// later when none does, and can change to the next one after a while. What the game wants and what
/// is on the screen are two things: an advert or a video takes the banner away for a while, and it
/// comes back by itself. Nothing is tried or changed while somebody plays.
class PMBannersMechanism final : public engine::Component, public IBannersMechanism
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<PMBannersMechanism>& type);

    PMBannersMechanism();
    ~PMBannersMechanism() override;

    void Initialize(PlatformPluginManager& core) override;
    void AddSequence(Text variant, AdSequencePointer sequence) override;
    void ClearSequences() { bannerSequences.Clear(); }
    void AdProvider(Text tag, IBannerProvider& provider) override;

    void ShowBanner(BannerPosition position);
    void ShowBannerWithVariant(Text variant, BannerPosition position) override;
    void HideBanner() override;
    void HideBannerIfShowed() override;
    void BannerCanBeShowed() override;

    /// Changes to the next one, if there is one on the screen.
    void ReloadBanner();

    bool IsBannerShowed() const override { return isBannerShowed; }
    AdEntry GetActualBanner() const override { return actualBanner; }

private:
    /// Hears one provider, so that its reports are not taken for those of another one.
    class Reports;

    void SetConfiguration();

    AdSequenceReader* SequenceOf(Text variant) const;
    bool TryShowBanner(const AdEntry& banner);
    bool AskProvider(IBannerProvider& provider, const Ad& banner) const;
    void TrackBanner(const AdEntry& banner) const;
    void HideThroughProvider();

    void OnBannerHide();
    void OnBannerIsNotShown();
    void BannerClick(Text provider);

    void TryAgainLater();
    void ChangeLater();
    engine::Routine TryShowBannerAgain();
    engine::Routine WaitAndReloadNewBanner();

    // --- Settings
    float tryAgainBannerTime = 0.75f; ///< s until the next try
    float sequenceDelay = 0;          ///< s until the next banner takes over; 0 for never

    engine::Ref<PlatformPluginManager> ppm;
    std::unique_ptr<PMAdSemafor> bannerSemafor;
    engine::Dictionary<std::string, engine::Ref<IBannerProvider>> banners; ///< by tag
    std::vector<std::unique_ptr<Reports>> reports;
    engine::Dictionary<std::string, AdSequencePointer> bannerSequences; ///< by variant

    // --- What the game wants
    bool isBannerOn = false;
    std::string actualVariant;
    BannerPosition actualPosition = BannerPosition::bottom_center;

    // --- What is on the screen
    bool isBannerShowed = false; ///< until the provider says otherwise
    bool isHiding = false;       ///< the provider was asked to take it away
    bool showsAgain = false;     ///< as soon as it is away, the next one comes
    AdEntry actualBanner;        ///< shown last; null before the first one
    engine::Ref<IBannerProvider> actualProvider;

    bool isWaitingToTry = false;
    engine::RoutineHandle nextTry;
    engine::RoutineHandle nextChange;
};
