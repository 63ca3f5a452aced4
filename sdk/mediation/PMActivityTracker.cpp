/*
 * Keeps the activities in progress, oldest first, and draws them on the screen in debug mode. A
 * start appends an entry and returns its id; both kinds of stop go through one search that removes
 * a single entry. The component is enabled just while the list holds something. Requests and
 * impressions of promoted games go to two tables that share one way of counting and one of
 * reading.
 */
#include "sdk/mediation/PMActivityTracker.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>

using namespace engine;

void Describe(TypeBuilder<PMActivityType>& type)
{
    type.Value("init_provider", PMActivityType::init_provider)
        .Value("show_interstitial", PMActivityType::show_interstitial)
        .Value("show_banner", PMActivityType::show_banner)
        .Value("show_video", PMActivityType::show_video)
        .Value("cache_interstitial", PMActivityType::cache_interstitial)
        .Value("cache_banner", PMActivityType::cache_banner)
        .Value("cache_video", PMActivityType::cache_video);
}

std::string PMActivity::ToString() const
{
    return NameOf(type) + " " + pluginTag;
}

Ref<PMActivityTracker> PMActivityTracker::instance;

void PMActivityTracker::Describe(TypeBuilder<PMActivityTracker>&) {}

PMActivityTracker& PMActivityTracker::Instance()
{
    return *instance;
}

void PMActivityTracker::OnCreate()
{
    // Instance() dereferences this without a check, so OnCreate has to run before the first
    // caller.
    instance = this;
    SetEnabled(false); // until there is something to list
}

void PMActivityTracker::OnGui()
{
    constexpr float lineHeight = 40;

    if (!ZQLogger::Debug())
    {
        return;
    }
    const auto width = static_cast<float>(Screen::Width());
    float y = static_cast<float>(Screen::Height()) - 60;
    for (const PMActivity& activity : activitiesQueue)
    {
        Gui::Label({0.85f * width, y, 0.1f * width, lineHeight}, activity.ToString());
        y -= lineHeight;
    }
}

// --- Activities

int PMActivityTracker::StartTrackPluginActivityAndGetId(PMActivityType type, const std::string& tag)
{
    constexpr std::size_t mostRemembered = 10;

    const PMActivity& activity = activitiesQueue.emplace_back(PMActivity{nextId++, type, tag});
    SetEnabled(true);
    lastStarted.push_back(activity.ToString());
    // With ten names held, an eleventh start makes eleven and the first is dropped. Names stay
    // here after their activity has ended.
    if (lastStarted.size() > mostRemembered)
    {
        lastStarted.erase(lastStarted.begin());
    }
    return activity.id;
}

// Searches from the front, so of several equal activities the oldest ends and the others stay. No
// match changes nothing.
template <class Condition>
void PMActivityTracker::StopFirst(Condition isMeant)
{
    const auto found = std::ranges::find_if(activitiesQueue, isMeant);
    if (found != activitiesQueue.end())
    {
        activitiesQueue.erase(found);
        SetEnabled(!activitiesQueue.empty());
    }
}

void PMActivityTracker::StopTrackPluginActivity(PMActivityType type, const std::string& tag)
{
    StopFirst([&](const PMActivity& activity) {
        return activity.type == type && activity.pluginTag == tag;
    });
}

void PMActivityTracker::StopTrackPluginActivity(int activityId)
{
    // Ids come from a counter that rises with each start, so this ends the activity meant even
    // among equal ones.
    StopFirst([&](const PMActivity& activity) { return activity.id == activityId; });
}

// --- Promoted games

void PMActivityTracker::Count(CountsByApp& apps, const std::string& appId, PMImpressionType type)
{
    Counts& counts = apps[appId];
    ++counts.at(static_cast<std::size_t>(PMImpressionType::all));
    // Slot 0 has been raised already, so `all` must not raise it twice. One call with screen_ad
    // and one with all leave 2 in slot 0 and 1 in slot 6.
    if (type != PMImpressionType::all)
    {
        ++counts.at(static_cast<std::size_t>(type));
    }
}

int PMActivityTracker::CountOf(const CountsByApp& apps, const std::string& appId,
                               PMImpressionType type)
{
    // Looks up without adding, so asking about an unknown app gives 0.
    const Counts* counts = apps.Find(appId);
    return counts != nullptr ? counts->at(static_cast<std::size_t>(type)) : 0;
}

void PMActivityTracker::TrackAppRequest(const std::string& appId, PMImpressionType type)
{
    Count(appsRequest, appId, type);
}

void PMActivityTracker::TrackAppImpression(const std::string& appId, PMImpressionType type)
{
    Count(appsImpression, appId, type);
}

int PMActivityTracker::CheckRequestCount(const std::string& appId, PMImpressionType type) const
{
    return CountOf(appsRequest, appId, type);
}

int PMActivityTracker::CheckImpressionCount(const std::string& appId, PMImpressionType type) const
{
    return CountOf(appsImpression, appId, type);
}
