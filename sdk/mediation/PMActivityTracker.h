#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "sdk/core/Mechanisms.h"

#include <array>
#include <string>
#include <vector>

/// Where a promoted game was shown.
enum class PMImpressionType
{
    all = 0,
    interactive_icon = 1,
    cross_promo_interstitial = 2,
    cross_promo_banner = 3,
    more_games_icon = 4,
    more_games_banner = 5,
    screen_ad = 6,
};

/// Something that the SDK has asked a provider for and waits for.
struct PMActivity
{
    int id = 0;
    PMActivityType type = PMActivityType::init_provider;
    std::string pluginTag;

    std::string ToString() const; ///< such as "show_banner SS"
};

/// Knows what the SDK is doing right now, and lists it on the screen while the SDK's debug switch
/// is on. It also counts how often promoted games were asked for and shown in this run.
class PMActivityTracker final : public engine::Component, public IActivityTracker
{
public:
    static void Describe(engine::TypeBuilder<PMActivityTracker>& type);

    /// The one that the core has made.
    static PMActivityTracker& Instance();

    void OnCreate() override;
    void OnGui() override;

    // --- Activities

    int StartTrackPluginActivityAndGetId(PMActivityType type, const std::string& tag) override;

    /// Ends the oldest activity of that type and provider, if any.
    void StopTrackPluginActivity(PMActivityType type, const std::string& tag) override;
    void StopTrackPluginActivity(int activityId) override;

    const std::vector<PMActivity>& Activities() const { return activitiesQueue; }

    /// The last ten that were started.
    std::vector<std::string> Last10AdsDisplayed() const override { return lastStarted; }

    // --- Promoted games

    void TrackAppRequest(const std::string& appId, PMImpressionType type);
    void TrackAppImpression(const std::string& appId, PMImpressionType type);
    int CheckRequestCount(const std::string& appId, PMImpressionType type) const;
    int CheckImpressionCount(const std::string& appId, PMImpressionType type) const;

private:
    /// How often by `PMImpressionType`; `all` is the sum.
    using Counts = std::array<int, 7>;
    using CountsByApp = engine::Dictionary<std::string, Counts>;

    static void Count(CountsByApp& apps, const std::string& appId, PMImpressionType type);
    static int CountOf(const CountsByApp& apps, const std::string& appId, PMImpressionType type);

    template <class Condition>
    void StopFirst(Condition isMeant);

    static engine::Ref<PMActivityTracker> instance;

    std::vector<PMActivity> activitiesQueue; ///< oldest first
    std::vector<std::string> lastStarted;    ///< the same
    int nextId = 0;
    CountsByApp appsRequest;
    CountsByApp appsImpression;
};
