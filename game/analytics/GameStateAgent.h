#pragma once

#include "engine/core/Ref.h"

#include <cstdint>
#include <string>

class MenuWindow;

/// Tells the SDK whether the player is in the menu, in play or in the shop.
class GameStateAgent final : public engine::Referable
{
public:
    enum class GameState : std::int32_t
    {
        MainMenu = 0,
        Gameplay = 1,
        Store = 2
    };

    static void Init();

    void SetGameState(GameState state);

    /// A scene that is neither menu nor game changes nothing.
    void SetGameStateAccordingToScene(const std::string& sceneName);

private:
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);

    bool isSubscribed = false;
};
