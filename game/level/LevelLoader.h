#pragma once

#include "engine/core/Ref.h"

#include <string>

/// The one way between menu and game: checks that the level may be played, shows the loading screen
/// and loads the scene, or only the level where its scenery is there already.
class LevelLoader final : public engine::Referable
{
public:
    /// Loads a scene: the game's or the menu's. A level that needs a connection waits for one.
    static void LoadLevel(const std::string& sceneName, bool isStep = false);

    /// The same without asking for a connection.
    static void Load(const std::string& sceneName);

private:
    static LevelLoader& Instance();

    void InternetConnection();
    void StopWaiting();

    std::string levelNameCache; ///< waits for a connection
};
