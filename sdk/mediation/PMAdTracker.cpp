/*
 * Counts requests and displays in memory by provider, and displays by type as well, then passes
 * views and clicks on to AppsFlyer. Interstitials and videos also raise a stored count that
 * decides which Firebase events are sent. Nothing here asks a provider for an advert: the callers
 * report what has happened.
 */
#include "sdk/mediation/PMAdTracker.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/core/Core.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"

#include <algorithm>

using namespace engine;

namespace
{

// A video shown by a provider SS gives "af_video_SS_view".
std::string EventName(PMAdType type, const std::string& provider, const char* ending)
{
    return "af_" + NameOf(type) + "_" + provider + ending;
}

int CountOf(const Dictionary<std::string, int>& counters, const std::string& provider)
{
    const int* count = counters.Find(provider);
    return count != nullptr ? *count : 0;
}

} // namespace

void Describe(TypeBuilder<PMAdType>& type)
{
    type.Value("interstitial", PMAdType::interstitial)
        .Value("banner", PMAdType::banner)
        .Value("interactive_icon", PMAdType::interactive_icon)
        .Value("video", PMAdType::video)
        .Value("moreGames", PMAdType::moreGames);
}

Ref<PMAdTracker> PMAdTracker::instance;

void PMAdTracker::Describe(TypeBuilder<PMAdTracker>&) {}

PMAdTracker& PMAdTracker::Instance()
{
    return *instance;
}

void PMAdTracker::Initialize()
{
    // Instance() dereferences this unchecked, so nothing may be tracked before Initialize has run.
    instance = this;
    ZQLogger::Info("PMAdTracker :: Initialize");
}

void PMAdTracker::TrackRequest(Text provider, PMAdType, Text, Text, Text)
{
    ++providerRequestsCounter[provider];
}

void PMAdTracker::TrackDisplay(Text provider, PMAdType type, Text, Text variant, Text)
{
    ++providerImpressionCounter[provider];
    ++displays.at(static_cast<std::size_t>(type));
    TrackFirebaseDisplay(type);
    // Interactive icons are counted above but not reported to AppsFlyer.
    if (type != PMAdType::interactive_icon)
    {
        AppsFlyerProvider::LogEvent(EventName(type, provider, "_view"),
                                    {{"af_adrev_ad_variant", variant}});
        AppsFlyerProvider::TrackWatchedAds(type);
    }
}

void PMAdTracker::TrackFirebaseDisplay(PMAdType type)
{
    constexpr const char* countKey = "pm_displayed_ads_count"; // of this installation
    constexpr int trackedNumbers[] = {5, 10, 25, 50, 75, 100, 200};

    if (type != PMAdType::interstitial && type != PMAdType::video)
    {
        return;
    }
    // Stored before the service is looked up, so the count goes on even when there is no Firebase.
    // It lives in the preferences, unlike the counters of this run.
    const int count = Preferences().GetInt(countKey) + 1;
    Preferences().SetInt(countKey, count);

    const auto firebase = Core::GetService<Stavix::IFirebaseService>();
    if (firebase == nullptr)
    {
        return;
    }
    firebase->LogEvent("ad");
    if (type == PMAdType::video)
    {
        firebase->LogEvent("ad_video");
    }
    // The count rises by one each time, so a listed number is met once on the way up: the tenth
    // advert sends "ads_10", the eleventh sends no such event.
    if (std::ranges::find(trackedNumbers, count) != std::end(trackedNumbers))
    {
        firebase->LogEvent("ads_" + std::to_string(count));
    }
}

void PMAdTracker::TrackClick(Text provider, PMAdType type, Text, Text variant, Text)
{
    if (type != PMAdType::interactive_icon)
    {
        AppsFlyerProvider::LogEvent(EventName(type, provider, "click"),
                                    {{"af_adrev_ad_variant", variant}});
    }
}

int PMAdTracker::RequestsOf(const std::string& provider) const
{
    return CountOf(providerRequestsCounter, provider);
}

int PMAdTracker::DisplaysOf(const std::string& provider) const
{
    return CountOf(providerImpressionCounter, provider);
}
