#pragma once

#include "engine/core/Component.h"

#include <string>

class MenuWindow;

/// Stops the level while a window is open, and lets it go on after a countdown. A level that stood
/// still before stays so.
class GameplayPausingMenu : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GameplayPausingMenu>&) {}

    void OnFirstFrame() override;

protected:
    virtual void HandleMenuOpen(MenuWindow& menu);
    virtual void HandleMenuClose(MenuWindow& menu);

    /// Whether this window's coming and going concerns the level now.
    bool Concerns(const MenuWindow& menu) const;
    virtual void PauseLevel();
    virtual bool CountsDown() const { return true; }

    /// Its own object's name, unless the scene sets it.
    std::string menuName;

private:
    void ClearPauseState() { pauseStateBeforeMenuOpen = false; }
    void Resume();

    bool pauseStateBeforeMenuOpen = false;
};

/// The same for the pause menu, which also opens when the player leaves the program.
class PauseManager final : public GameplayPausingMenu
{
public:
    static void Describe(engine::TypeBuilder<PauseManager>& type);

    PauseManager() { menuName = "PauseMenu"; }

    void OnApplicationPause(bool isPaused) override;

private:
    void PauseLevel() override;
    bool CountsDown() const override;
    engine::Routine HandleApplicationPause(bool isPaused);

    bool applicationBeingPaused = false;
};
