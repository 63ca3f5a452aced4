#pragma once

#include "engine/core/Component.h"
#include "engine/scene/TimeHold.h"

#include <string>

class MenuWindow;

/// Stops the level while a window is open, and lets it go on after a countdown.
class GameplayPausingMenu : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GameplayPausingMenu>&) {}

    void OnFirstFrame() override;

protected:
    virtual void HandleMenuOpen(MenuWindow& menu);
    virtual void HandleMenuClose(MenuWindow& menu);
    virtual bool CountsDown() const { return true; }

    /// Its own object's name, unless the scene sets it.
    std::string menuName;

    engine::TimeHold pause{"window"};

private:
    void Resume();
};

/// The same for the pause menu, which also opens when the player leaves the program.
class PauseManager final : public GameplayPausingMenu
{
public:
    static void Describe(engine::TypeBuilder<PauseManager>& type);

    PauseManager() { menuName = "PauseMenu"; }

    void OnApplicationPause(bool isPaused) override;

private:
    bool CountsDown() const override;
    engine::Routine HandleApplicationPause(bool isPaused);
};
