/*
 * Finds out whether there is a connection and tells listeners through three events. The delayed
 * check adds one second look, and a window that closes before then ends the wait. So the wait is
 * finished by CheckLater or by BreakFibrel, and both take the window listener off again. The
 * questions about levels use the same test, together with parameters of the publisher's.
 */
#include "game/online/ConnectionManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/net/Network.h"
#include "engine/scene/World.h"
#include "game/economy/AdManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/scenes/FibrelHost.h"
#include "game/ui/menu/MenuManager.h"

namespace VorurazIvoz
{

namespace
{

bool NeedsConnection()
{
    return PluginManagerUtil::GetRemoteParamBool("CHECK_ONLINE_CONNECTION", true);
}

} // namespace

ConnectionManager& ConnectionManager::Instance()
{
    return engine::OnePerWorld([] { return new ConnectionManager; });
}

bool ConnectionManager::HasInternet() const
{
    if (!NeedsConnection())
    {
        return true;
    }
    // Only the look-up of the name is tried. A standard exception from it is logged and counts as
    // no connection.
    try
    {
        constexpr const char* hostName = "example.com"; // reserved, and always there
        engine::World::Current().Outside().network->LookUp(hostName);
        return true;
    }
    catch (const std::exception& error)
    {
        engine::LogError(error.what());
        return false;
    }
}

void ConnectionManager::CheckConnection()
{
    HasInternet() ? InternetConnectionPresent() : InternetConnectionApsent();
}

void ConnectionManager::CheckConnection(int delay)
{
    if (HasInternet())
    {
        InternetConnectionPresent();
        return;
    }
    MenuManager::Instance().MenuClose.Add(this, &ConnectionManager::BreakFibrel);
    delayFibrel = FibrelHost::HostFibrel(CheckLater(delay));
}

engine::Routine ConnectionManager::CheckLater(int delay)
{
    co_await engine::RealSeconds(delay);
    // The listener goes before the result is told. Otherwise a window closed in answer to that
    // event would also raise the cancelled event.
    MenuManager::Instance().MenuClose.Remove(this, &ConnectionManager::BreakFibrel);
    CheckConnection();
}

void ConnectionManager::BreakFibrel(MenuWindow&)
{
    MenuManager::Instance().MenuClose.Remove(this, &ConnectionManager::BreakFibrel);
    FibrelHost::StopHostedFibrel(delayFibrel);
    InternetConnectionCanceled();
}

bool ConnectionManager::IsLevelDontNeedsConnection(GameDifficulty difficulty,
                                                   const std::string& levelName) const
{
    const int offlineLevels = PluginManagerUtil::GetRemoteParameterInt("OFFLINE_LEVELS_COUNT", 2);
    const std::optional<int> number = engine::ParseInt(engine::Replace(levelName, "level", ""));
    // One reason is enough. With the default of 2, "level2" becomes 2 and passes, while "level3"
    // does not pass by its number. A name that leaves no number needs one of the other reasons.
    return !NeedsConnection() || difficulty != GameDifficulty::Normal ||
           !AdManager::ShowAdsCheck() || (number && *number <= offlineLevels);
}

bool ConnectionManager::CheckIsLevelOfline(GameDifficulty difficulty,
                                           const std::string& levelName) const
{
    return IsLevelDontNeedsConnection(difficulty, levelName) || HasInternet();
}

} // namespace VorurazIvoz
