#pragma once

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

    MenuWindowType windowType = MenuWindowType::NormalWindow;

private:
    void Init();
    void HandleSceneLoaded(const std::string& sceneName);

    BasePlacementManager& Placement() const override;
    void TellState() override;
    void BlockTouches(bool block) override { touches.Set(block); }

    TouchBlock touches;
};
