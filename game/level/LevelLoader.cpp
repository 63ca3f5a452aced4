/*
 * Decides whether a scene may be loaded now and how much of it has to be loaded. LoadLevel goes
 * straight to Load, or remembers the scene, subscribes to both connection events and opens a menu.
 * When the connection comes, InternetConnection asks LoadLevel again; when the player cancels,
 * only the subscriptions go. Load then changes the scene, or has the running GameManager load just
 * the level.
 */
#include "game/level/LevelLoader.h"

#include "engine/core/OnePerWorld.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/online/ConnectionManager.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::ConnectionManager;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// Whether the game scene that is loaded has the scenery that the selected level needs.
bool IsSceneryLoaded()
{
    const GameSettings& settings = GameSettings::Instance();
    const auto sceneryOf = [](const Settings::LevelSettings& level) {
        return GameConfigDataManager::Instance()
            .Config()
            .TryGetSceneryName(level.GameMode(), level.LevelName())
            .value_or("");
    };
    const std::string wanted = sceneryOf(settings.levelSettings);
    // A level without a known scenery gives an empty name. Without the first test, two such levels
    // would count as having the same scenery.
    return !wanted.empty() && wanted == sceneryOf(settings.loadedLevelSettings);
}

} // namespace

LevelLoader& LevelLoader::Instance()
{
    return engine::OnePerWorld([] { return new LevelLoader; });
}

void LevelLoader::LoadLevel(const std::string& sceneName, bool)
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    ConnectionManager& connection = ConnectionManager::Instance();
    // The way back to the menu is always open.
    if (sceneName != VantorSceneManager::GameSceneName() ||
        connection.CheckIsLevelOfline(selected.GameDifficulty(), selected.LevelName()))
    {
        Load(sceneName);
        return;
    }
    LevelLoader& loader = Instance();
    // Takes out the handlers of an earlier request, so that asking twice leaves each subscribed
    // once and the last scene name wins.
    loader.StopWaiting();
    loader.levelNameCache = sceneName;
    connection.InternetConnectionPresent.Add(&loader, &LevelLoader::InternetConnection);
    connection.InternetConnectionCanceled.Add(&loader, &LevelLoader::StopWaiting);
    MenuManager::Instance().OpenMenu("NoInternetConnection", true);
}

void LevelLoader::StopWaiting()
{
    ConnectionManager& connection = ConnectionManager::Instance();
    connection.InternetConnectionPresent.Remove(this, &LevelLoader::InternetConnection);
    connection.InternetConnectionCanceled.Remove(this, &LevelLoader::StopWaiting);
}

void LevelLoader::InternetConnection()
{
    // Has to come before LoadLevel, which may subscribe anew; the other way round those new
    // subscriptions would be removed.
    StopWaiting();
    LoadLevel(levelNameCache);
}

void LevelLoader::Load(const std::string& sceneName)
{
    MenuManager& menus = MenuManager::Instance();
    menus.CloseMenu("BackgroundMenu", false);
    menus.OpenMenu("Loading", false);

    const std::string gameScene = VantorSceneManager::GameSceneName();
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Coming from the menu, the current scene is not the game's, so the whole scene is loaded even
    // if the scenery names agree.
    if (level != nullptr && sceneName == gameScene &&
        VantorSceneManager::CurrentSceneEquals(gameScene) && IsSceneryLoaded())
    {
        level->LoadLevel(false);
        // Goes back until no menu is open, which also takes away the loading screen opened above.
        while (menus.CurrentMenu() != nullptr)
        {
            menus.GoBack(false);
        }
        return;
    }
    VantorSceneManager::LoadVantorScene(sceneName);
}
