/*
 * Works out which apps of idsToCheck the device lacks. InitIDList subscribes and asks,
 * HandleAnswer takes the reply and rebuilds notInstalledIDs, and IsAppInstalled reads that list.
 */
#include "game/economy/InstalledAppsBase.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

namespace
{

std::string Lines(const std::vector<std::string>& ids)
{
    std::string text;
    for (const std::string& id : ids)
    {
        text += id + "\n";
    }
    return text;
}

} // namespace

InstalledAppsBase& InstalledAppsBase::Instance()
{
    return engine::OnePerWorld([] { return new InstalledAppsBase; });
}

void InstalledAppsBase::InitIDList()
{
    // Removing first keeps a second call, made before the answer, from subscribing the handler
    // twice.
    PluginManager::CheckAppsInstalledEvent.Remove(this, &InstalledAppsBase::HandleAnswer);
    PluginManager::CheckAppsInstalledEvent.Add(this, &InstalledAppsBase::HandleAnswer);
    PluginManager::CheckThatAppsAreInstalled({idsToCheck.begin(), idsToCheck.end()});
}

void InstalledAppsBase::HandleAnswer(const std::vector<std::string>& installed)
{
    PluginManager::CheckAppsInstalledEvent.Remove(this, &InstalledAppsBase::HandleAnswer);
    engine::LogInfo("!!!!!!!!!!!!!!!!!!!!!!!!!!!!!received values:\n" + Lines(installed));
    // Starts again from the full list, so nothing remains of an earlier answer. If 2 of the 7 are
    // installed, 5 are left.
    notInstalledIDs.assign(idsToCheck.begin(), idsToCheck.end());
    std::erase_if(notInstalledIDs,
                  [&](const std::string& id) { return std::ranges::count(installed, id) > 0; });
    if (notInstalledIDs.empty())
    {
        engine::LogInfo("NOT INSTALLED EMPTY");
    }
    engine::LogInfo("processed values:\n" + Lines(notInstalledIDs));
}

bool InstalledAppsBase::IsAppInstalled(const std::string& appID) const
{
    // Until the device answers, this is false for each of the listed ids.
    return std::ranges::count(notInstalledIDs, appID) == 0;
}
