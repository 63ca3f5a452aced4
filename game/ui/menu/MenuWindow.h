#pragma once

#include "engine/input/InputLayer.h"
#include "game/ui/touch/TouchBlock.h"
#include "sdk/ui/menu/BaseMenuWindow.h"

enum class MenuWindowType : std::int32_t
{
    NormalWindow = 0,     ///< replaces the one before, to which the player can go back
    PopupWindow = 1,      ///< lies above what is shown
    IndependentWindow = 2 ///< comes and goes by itself
};
void Describe(engine::TypeBuilder<MenuWindowType>& type);

/// A window of the game's interface. While it is closed it waits outside of the screen.
class MenuWindow final : public BaseMenuWindow
{
public:
    static void Describe(engine::TypeBuilder<MenuWindow>& type);

    void OnFirstFrame() override;
    void OnDestroy() override;

    /// The keys that are pressed while the window is open and nothing lies above it.
    const engine::InputLayer& Keys() const { return keys; }

    /// The same for something inside a window; outside of all windows the keys of the game itself.
    static const engine::InputLayer& KeysOf(const engine::Component& component);

    MenuWindowType windowType = MenuWindowType::NormalWindow;
    bool takesKeys = true; ///< off for what is only shown behind others, or while one waits

private:
    void Init();
    void HandleSceneLoaded(const std::string& sceneName);

    BasePlacementManager& Placement() const override;
    void TellState() override;
    void BlockTouches(bool block) override { touches.Set(block); }

    TouchBlock touches;
    engine::InputLayer keys;
};
