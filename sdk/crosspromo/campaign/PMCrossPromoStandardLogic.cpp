/*
 * Keeps a campaign's applications in two lists, by number and by priority, and picks the next one
 * to show. GetNextApp asks for one keyword, walks the priority queue until it has a group of
 * equals that may be shown, and draws one of them at random. CanShowApp goes the other way and
 * uses the number to find an application again.
 */
#include "sdk/crosspromo/campaign/PMCrossPromoStandardLogic.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>

using namespace engine;

namespace
{

// Screen ads use the interstitials' sequence. A type without a sequence gets null, which switches
// the keyword test off.
AdEntry NextKeyword(PMCrossPromoCreativeType type)
{
    AdSequencePointer keywords;
    switch (type)
    {
    case PMCrossPromoCreativeType::banner:
        keywords = *CrossPromoKeywords::banners;
        break;
    case PMCrossPromoCreativeType::screen_ad:
        keywords = *CrossPromoKeywords::interstitials;
        break;
    case PMCrossPromoCreativeType::video:
    case PMCrossPromoCreativeType::interstitialVideo:
        keywords = *CrossPromoKeywords::videos;
        break;
    default:
        break;
    }
    return keywords != nullptr ? keywords->GetNextAd() : nullptr;
}

} // namespace

void PMCrossPromoStandardLogic::AddApplication(const PMCrossPromoApplicationPointer& app)
{
    // The id is the index in applications. CanShowApp relies on that, so nothing may be removed
    // from the list or reordered.
    app->id = static_cast<int>(applications.size());
    applications.push_back(app);
    // Keeps the queue sorted, which the early break in GetNextApp needs. An equal priority goes
    // behind those already there.
    const auto place = std::ranges::upper_bound(
        queue, app->priority, {},
        [](const PMCrossPromoApplicationPointer& queued) { return queued->priority; });
    queue.insert(place, app);
}

bool PMCrossPromoStandardLogic::IsAppPossibleToDisplay(const PMCrossPromoApplication& app,
                                                       PMCrossPromoCreativeType type,
                                                       const PMCrossPromoApplication* lastApp,
                                                       const AdEntry& keyword)
{
    // Comparing appId, not pointers, also leaves out another entry for the same application. An
    // application without a keyword list passes for any keyword.
    return app.IsAny(type) && !app.AppIsInstalled() && DateTime::Now() >= app.startTime &&
           app.CanBeDisplayed() && (lastApp == nullptr || app.appId != lastApp->appId) &&
           (keyword == nullptr || !app.keywords || app.keywords->contains(keyword->Name()));
}

PMCrossPromoApplicationPointer PMCrossPromoStandardLogic::GetNextApp(
    PMCrossPromoCreativeType type, const PMCrossPromoApplication* lastApp)
{
    ZQLogger::Info("PMCrossPromoMechanism :: GetNextApp");
    if (queue.empty())
    {
        return nullptr;
    }
    const AdEntry keyword = NextKeyword(type);

    // All priorities below 0 count as one.
    constexpr int lowestPriority = -1;
    std::vector<PMCrossPromoApplicationPointer> group;
    int groupPriority = lowestPriority;
    for (const PMCrossPromoApplicationPointer& app : queue)
    {
        // With priorities 1, 1, 2 the walk stops at the 2 once a 1 has been accepted; if neither 1
        // may be shown, it goes on to the 2. Priorities -3 and -1 both leave groupPriority at -1
        // and so share a group.
        if (app->priority > groupPriority && !group.empty())
        {
            break;
        }
        if (IsAppPossibleToDisplay(*app, type, lastApp, keyword))
        {
            groupPriority = std::max(groupPriority, app->priority);
            group.push_back(app);
        }
    }
    if (group.empty())
    {
        return nullptr;
    }
    const int drawn = World::Current().Outside().random->Int(0, static_cast<int>(group.size()));
    const PMCrossPromoApplicationPointer& app = group[static_cast<std::size_t>(drawn)];
    app->lastKeyword = keyword;
    return app;
}

bool PMCrossPromoStandardLogic::CanShowApp(const PMCrossPromoApplication& app) const
{
    // A negative id becomes a huge index and fails the bounds test.
    const auto place = static_cast<std::size_t>(app.id);
    return place < applications.size() && applications[place]->appId == app.appId;
}
