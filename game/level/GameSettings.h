#pragma once

#include "engine/core/DateTime.h"
#include "game/level/SettingsLevelSettings.h"

/// What is to be played, agreed on by menus, start-up and level manager. Lives as long as the
/// process.
class GameSettings
{
public:
    static GameSettings& Instance();

    /// The current selection; menus write it, each level load reads it.
    Settings::LevelSettings levelSettings;

    /// What the level manager last began to load.
    Settings::LevelSettings loadedLevelSettings;

    /// The hint that was chosen for the coming level.
    int CurrentHint = 0;

    /// When the player last came back from another program.
    engine::DateTime LastActive;

    /// Goes back to the selection that was last loaded.
    void ResetLevelSettingsToLoaded();
};
