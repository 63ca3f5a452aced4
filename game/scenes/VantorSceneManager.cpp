/*
 * Loads scenes in sets and tells listeners when a load starts and finishes. LoadVantorScene raises
 * isLoading, notes the scene being left, loads the wanted scene with its companions and leaves the
 * end to a routine on FibrelHost, which lowers the flag a frame later. InitScenes finishes at once
 * for the scene that is already there.
 */
#include "game/scenes/VantorSceneManager.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "game/level/GameSettings.h"
#include "game/scenes/FibrelHost.h"

namespace
{

constexpr const char* commonSceneName = "common";
constexpr const char* emptySceneName = "empty";

std::string SceneOf(const std::string& sceneryName)
{
    // The scenery "city" gives "game_city", which SceneEquals counts as "game".
    return VantorSceneManager::GameSceneName() + "_" + sceneryName;
}

engine::SceneManager& Scenes()
{
    return engine::World::Current().Scenes();
}

} // namespace

const std::string& VantorSceneManager::CurrentSceneName()
{
    return Scenes().CurrentName();
}

bool VantorSceneManager::SceneEquals(const std::string& sceneNameA, const std::string& sceneNameB)
{
    // The order matters: "game_city" equals "game", but "game" doesn't equal "game_city". An empty
    // first name equals nothing.
    return !sceneNameA.empty() && sceneNameA.find(sceneNameB) != std::string::npos;
}

bool VantorSceneManager::CurrentSceneEquals(const std::string& sceneName)
{
    return SceneEquals(CurrentSceneName(), sceneName);
}

bool VantorSceneManager::PreviousSceneEquals(const std::string& sceneName)
{
    return SceneEquals(lastLoadedScene, sceneName);
}

void VantorSceneManager::LoadVantorScene(const std::string& sceneName)
{
    if (isLoading)
    {
        engine::LogWarning("Loading already in progress");
        return;
    }
    // Set before the event, so that a listener that asks for another scene is refused.
    isLoading = true;
    lastLoadedScene = CurrentSceneName();
    LoadSceneStarted(sceneName);

    std::string loaded = sceneName;
    if (sceneName == GameSceneName())
    {
        Scenes().Load(emptySceneName); // frees the memory of the old scenes first
        // For the game, listeners hear "game" at the start but the scenery's scene name at the
        // finish.
        loaded = SceneOf(GameSettings::Instance().levelSettings.SceneryName());
        Scenes().Load(loaded);
        Scenes().LoadAdditive(sceneName);
    }
    else
    {
        Scenes().Load(sceneName);
    }
    LoadCommonScene();
    if (sceneName == MenuSceneName())
    {
        Scenes().LoadAdditive(GarageSceneName());
    }
    FibrelHost::HostFibrel(FinishLater(loaded));
}

void VantorSceneManager::LoadCommonScene()
{
    // The common scene is left out only when it is the current one and no scene came before it.
    if (!CurrentSceneEquals(commonSceneName) || !lastLoadedScene->empty())
    {
        Scenes().LoadAdditive(commonSceneName);
    }
}

void VantorSceneManager::LoadVantorSceneAdditive(const std::string& sceneName)
{
    Scenes().LoadAdditive(sceneName);
}

bool VantorSceneManager::ChangeScenery(const std::string& sceneryName)
{
    const std::string wanted = SceneOf(sceneryName);
    if (CurrentSceneName() == wanted)
    {
        return false;
    }
    // Raises no events and leaves lastLoadedScene alone.
    Scenes().Exchange(wanted);
    return true;
}

// The name is taken by value because the routine goes on after its caller has returned.
engine::Routine VantorSceneManager::FinishLater(std::string sceneName)
{
    co_await engine::NextFrame();
    Finish(sceneName);
}

void VantorSceneManager::Finish(const std::string& sceneName)
{
    isLoading = false;
    LoadSceneFinished(sceneName);
}

void VantorSceneManager::InitScenes()
{
    if (isLoading)
    {
        engine::LogWarning("Loading already in progress");
        return;
    }
    if (!CurrentSceneEquals(LoadingSceneName()) && CurrentSceneEquals(GarageSceneName()))
    {
        Scenes().LoadAdditive(MenuSceneName());
    }
    // A copy, so the name stays the same for listeners even if one of them changes the scene.
    Finish(std::string(CurrentSceneName()));
}
