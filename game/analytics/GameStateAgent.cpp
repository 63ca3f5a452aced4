/*
 * Keeps the SDK's idea of the game state in step with scenes and menus. Loading a scene picks menu
 * or gameplay; opening the shop or the end screen overrides that, and closing them works the state
 * out again from the current scene. No earlier state is remembered. Init has to run once before
 * any of this is heard.
 */
#include "game/analytics/GameStateAgent.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

#include <array>

void GameStateAgent::Init()
{
    GameStateAgent& instance = engine::OnePerWorld([] { return new GameStateAgent; });
    // std::exchange sets the flag and returns its old value, so the subscriptions below are made
    // on the first call alone.
    if (std::exchange(instance.isSubscribed, true))
    {
        return; // start-up may come here twice
    }
    VantorSceneManager::LoadSceneStarted.Add(&instance,
                                             &GameStateAgent::SetGameStateAccordingToScene);
    MenuManager::Instance().MenuOpened.Add(&instance, &GameStateAgent::HandleMenuOpened);
    MenuManager::Instance().MenuClosed.Add(&instance, &GameStateAgent::HandleMenuClosed);
}

void GameStateAgent::SetGameState(GameState state)
{
    struct Names
    {
        const char* state;
        PMGameState pluginState;
        const char* pluginName;
    };
    // Rows are picked by the enum's number, so their order has to match GameState: Store is 2 and
    // finds the third row. A value without a row makes at() throw.
    static constexpr std::array<Names, 3> names{{{"MainMenu", PMGameState::main_menu, "main_menu"},
                                                 {"Gameplay", PMGameState::gameplay, "gameplay"},
                                                 {"Store", PMGameState::store, "store"}}};
    const Names& known = names.at(static_cast<std::size_t>(state));
    engine::LogInfo(std::string("SETTING PM GAME STATE TO : ") + known.state + ":" +
                    known.pluginName);
    PluginManager::SetGameState(known.pluginState);
}

void GameStateAgent::SetGameStateAccordingToScene(const std::string& sceneName)
{
    if (VantorSceneManager::SceneEquals(sceneName, VantorSceneManager::MenuSceneName()))
    {
        SetGameState(GameState::MainMenu);
    }
    else if (VantorSceneManager::SceneEquals(sceneName, VantorSceneManager::GameSceneName()))
    {
        SetGameState(GameState::Gameplay);
    }
}

void GameStateAgent::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == "Shop")
    {
        SetGameState(GameState::Store);
    }
    else if (menu.Name() == "EndGameMenu")
    {
        SetGameState(GameState::MainMenu);
    }
}

void GameStateAgent::HandleMenuClosed(MenuWindow& menu)
{
    // The end screen counts as left only when no window remains in the cycle; if another one
    // follows, the state stays as it was.
    const bool isLastScreen =
        menu.Name() == "EndGameMenu" && MenuManager::Instance().WindowsInCycle() == 0;
    if (menu.Name() == "Shop" || isLastScreen)
    {
        SetGameStateAccordingToScene(VantorSceneManager::CurrentSceneName());
    }
}
