/*
 * Opens a web page of more games, with the publisher's identifier and the app's name in its
 * address, and ends the advert by a timer, since no answer comes from the page.
 */
#include "sdk/mediation/house/AndroidRerududozProvider.h"

#include "engine/core/Encoding.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

void AndroidRerududozProvider::Describe(TypeBuilder<AndroidRerududozProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidRerududozProvider::Initialize(engine::Transform& parent,
                                          const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    rerududozId = ids.empty() ? std::string() : ids.front();
}

bool AndroidRerududozProvider::ShowMoreGames(Text /*variant*/)
{
    ZQLogger::Info("RERUDUDOZ");
    // With the identifier "abc" and the app name "Game", "abc?source=Game" follows the base
    // address. Only the name is escaped.
    World::Current().Outside().addresses->Open(
        PluginManager::GetLocalParameter("PM_RERUDUDOZ_URL") + rerududozId +
        "?source=" + EscapeUrl(PluginManager::GetLocalParameter("app_name")));
    FalseBackFromBackgroundEvent();
    // The end event comes from a routine, after this method has returned true.
    StartRoutine(EndSoon());
    return true;
}

Routine AndroidRerududozProvider::EndSoon()
{
    co_await Seconds(0.2); // the browser has taken over by then
    EndOfAdEvent();
}
