#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "sdk/core/Mechanisms.h"

#include <array>
#include <string>

/// Counts the adverts that players see and reports them: each view and click to the attribution
/// service, interstitials and videos to the analytics too.
class PMAdTracker final : public engine::Component, public IAdTracker
{
public:
    static void Describe(engine::TypeBuilder<PMAdTracker>& type);

    /// The one that the core has made.
    static PMAdTracker& Instance();

    void Initialize() override;
    void TrackRequest(Text provider, PMAdType type, Text promotedApp, Text variant,
                      Text creative) override;
    void TrackDisplay(Text provider, PMAdType type, Text promotedApp, Text variant,
                      Text creative) override;
    void TrackClick(Text provider, PMAdType type, Text promotedApp, Text variant,
                    Text creative) override;

    // --- In this run

    int RequestsOf(const std::string& provider) const;
    int DisplaysOf(const std::string& provider) const;
    int DisplaysOf(PMAdType type) const { return displays.at(static_cast<std::size_t>(type)); }

private:
    static void TrackFirebaseDisplay(PMAdType type);

    static engine::Ref<PMAdTracker> instance;

    std::array<int, 5> displays{}; ///< by `PMAdType`
    engine::Dictionary<std::string, int> providerRequestsCounter;
    engine::Dictionary<std::string, int> providerImpressionCounter;
};
