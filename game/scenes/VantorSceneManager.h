#pragma once

#include "engine/core/Event.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Routine.h"

#include <string>

/// Names the game's scenes and loads each with those that belong to it. Whether a scene "is"
/// another one is told by its name holding the other's: all sceneries count as the game.
class VantorSceneManager
{
public:
    static std::string LoadingSceneName() { return "loading"; }
    static std::string MenuSceneName() { return "menu"; }
    static std::string GameSceneName() { return "game"; }
    static std::string GarageSceneName() { return "garage"; }
    static const std::string& CurrentSceneName();

    /// The scene before the present one.
    static const std::string& LastLoadedScene() { return lastLoadedScene; }
    static void SetLastLoadedScene(std::string name) { lastLoadedScene = std::move(name); }
    static bool IsLoading() { return isLoading; }
    static void SetIsLoading(bool loading) { isLoading = loading; }

    /// While one is being loaded, others are refused.
    static void LoadVantorScene(const std::string& sceneName);
    static void LoadVantorSceneAdditive(const std::string& sceneName);

    /// Lets a level go on in another scenery. False when it is there already.
    static bool ChangeScenery(const std::string& sceneryName);

    /// At start-up: the scene that the program began with counts as loaded.
    static void InitScenes();

    static bool CurrentSceneEquals(const std::string& sceneName);
    static bool PreviousSceneEquals(const std::string& sceneName);
    static bool SceneEquals(const std::string& sceneNameA, const std::string& sceneNameB);

    static inline engine::Event<const std::string&> LoadSceneStarted;
    static inline engine::Event<const std::string&> LoadSceneFinished;

private:
    static void LoadCommonScene();
    static engine::Routine FinishLater(std::string sceneName);
    static void Finish(const std::string& sceneName);

    static inline engine::PerWorld<std::string> lastLoadedScene;
    static inline engine::PerWorld<bool> isLoading = false;
};
