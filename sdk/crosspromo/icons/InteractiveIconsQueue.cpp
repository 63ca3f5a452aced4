/*
 * Holds the store identifiers that may be shown next, taken from the front. Fill starts it afresh
 * from a list, BringForward renews only its important part, and Put returns one that has left its
 * place. Priorities are not stored here but looked up in the list handed in.
 */
#include "sdk/crosspromo/icons/InteractiveIconsQueue.h"

#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"

#include <algorithm>

void InteractiveIconsQueue::Fill(const InteractiveIconsList& list,
                                 const std::set<std::string>& shown)
{
    appIds.clear();
    std::ranges::copy_if(list.AppIds(), std::back_inserter(appIds),
                         [&](const std::string& appId) { return !shown.contains(appId); });
}

void InteractiveIconsQueue::BringForward(const InteractiveIconsList& list,
                                         const std::set<std::string>& shown)
{
    // Lower numbers are more important. This bound is wider than the one in Put.
    constexpr int lastImportant = 9;
    const auto isImportant = [&list](const std::string& appId) {
        return list.PriorityOf(appId) <= lastImportant;
    };
    // Removed and then copied anew from the list, so important ones that Take has dropped come
    // back too.
    std::erase_if(appIds, isImportant);
    std::vector<std::string> front;
    std::ranges::copy_if(list.AppIds(), std::back_inserter(front), [&](const std::string& appId) {
        return isImportant(appId) && !shown.contains(appId);
    });
    appIds.insert(appIds.begin(), front.begin(), front.end());
}

void InteractiveIconsQueue::Put(const std::string& appId, const InteractiveIconsList& list)
{
    constexpr int lastImportant = 3;
    // An application that the current list no longer names is dropped, and one already waiting is
    // not queued twice.
    if (!list.Contains(appId) || std::ranges::find(appIds, appId) != appIds.end())
    {
        return;
    }
    const int priority = list.PriorityOf(appId);
    // It goes behind its equals: priority 2 enters a queue of 1, 2, 5 just before the 5.
    const auto place = priority <= lastImportant
                           ? std::ranges::find_if(appIds,
                                                  [&](const std::string& queued) {
                                                      return list.PriorityOf(queued) > priority;
                                                  })
                           : appIds.end();
    appIds.insert(place, appId);
}

std::optional<std::string> InteractiveIconsQueue::Take()
{
    while (!appIds.empty())
    {
        const std::string appId = appIds.front();
        appIds.pop_front();
        // Only the main picture is checked, not the further ones.
        if (PMNewResourceManager::Instance().IsReourceExist(PMMGAppList::II_PREFIX + appId) &&
            !PluginManager::AppIsInstalled(appId))
        {
            return appId;
        }
    }
    return std::nullopt;
}

int InteractiveIconsQueue::CountAvailable() const
{
    // Pictures are not checked here, so Take may still find nothing when this is above zero.
    return static_cast<int>(std::ranges::count_if(
        appIds, [](const std::string& appId) { return !PluginManager::AppIsInstalled(appId); }));
}
