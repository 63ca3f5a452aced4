#pragma once

#include "engine/core/Ref.h"
#include "sdk/core/Mechanisms.h"

#include <string>

/// Takes what a provider reports of its interstitials and videos: counts it and passes it on to the
/// core. Interstitials count for the tag of the provider's record, videos for the one it reports.
class ProviderReports final : public engine::Referable
{
public:
    ProviderReports(PlatformPluginManager& newCore, engine::Ref<IAdTracker> newTracker,
                    IProvider& provider, std::string newTag);

private:
    using Text = const std::string&;

    void OnInterstitialRequest(Text tag, Text variant);
    void OnInterstitialDisplay(Text tag);
    void OnInterstitialClick(Text tag);
    void OnVideoRequest(Text tag, Text variant);
    void OnVideoDisplay(Text tag);
    void OnVideoClick(Text tag);

    PlatformPluginManager& core;
    engine::Ref<IAdTracker> tracker; ///< null for a provider that counts its adverts itself
    std::string recordTag;
};
