#pragma once

#include "engine/core/Ref.h"
#include "sdk/core/Mechanisms.h"

#include <string>

/// Takes what a provider reports of its interstitials and videos: counts it and passes it on to the
/// core. Interstitials count for the tag of the provider's record, videos for the one it reports.
/// An advert ends only once, whatever its provider says.
class ProviderReports final : public engine::Referable
{
public:
    ProviderReports(PlatformPluginManager& newCore, engine::Ref<IAdTracker> newTracker,
                    IProvider& newProvider, std::string newTag);

    const engine::Ref<IProvider>& Of() const { return provider; }

private:
    using Text = const std::string&;

    void OnEndOfAd();
    void OnAdFail();
    void OnEndOfMoreGames();

    /// Whether the core knows that this provider shows something.
    bool HasScreen() const;

    void OnInterstitialRequest(Text tag, Text variant);
    void OnInterstitialDisplay(Text tag);
    void OnInterstitialClick(Text tag);
    void OnVideoRequest(Text tag, Text variant);
    void OnVideoDisplay(Text tag);
    void OnVideoClick(Text tag);

    PlatformPluginManager& core;
    engine::Ref<IProvider> provider;
    bool showsByItself;              ///< a cross-promotion, which counts its adverts itself too
    engine::Ref<IAdTracker> tracker; ///< null when somebody else counts
    std::string recordTag;
};
