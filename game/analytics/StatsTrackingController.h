#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Event.h"
#include "game/economy/VideoAdRequest.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <string>

class MenuWindow;
enum class GameDifficulty : std::int32_t;
enum class RecorderState : std::int32_t;

namespace PluginAgents
{

/// Tells the analytics what players do: where they crash, what they try again, which videos they
/// watch. The names of events and parameters are known there.
class StatsTrackingController final : public engine::Referable
{
public:
    using Parameters = engine::Dictionary<std::string, std::string>;

    static StatsTrackingController& Instance();

    /// Begins to listen, once.
    void Init();

    static void LogEvent(const std::string& name, const Parameters& parameters = {});

    /// The same, if the player is in the menu or at the end of a level.
    static void MainMenuActivity(const std::string& name);
    static void EndScreenActivityWithLevel(const std::string& name);

    /// Which windows are open.
    static Parameters CreateEventMenuContext();

    /// How far along its waypoints a level was given up.
    static void LogLevelFailProgress();

private:
    /// How the player gets on with a level.
    struct CurrentLevelData
    {
        std::string levelName;
        GameMode gameMode;
        bool wasFinished;
        int restartCounter = 0;
        int rewindCounter = 0;
    };
    using Variant = VideoAdRequest::VideoAdVariant;

    void HandleLevelManager();
    void ReadLevelData();

    // Levels
    void HandleGameStarted();
    void HandleGameFinished();
    void HandleGameRestart();
    void HandleLevelLoaded();
    void HandleRecorderState(RecorderState state);
    void HandleLevelUnlocked(GameMode mode, GameDifficulty difficulty, VehicleType vehicleType,
                             int index);
    void HandleLoadSceneStarted(const std::string& sceneName);
    void HandleGameModeChanged(GameMode mode);

    // Menus and videos
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuOpened(MenuWindow& menu);
    void HandleVideoStarted(Variant variant);
    void HandleVideoCompleted(Variant variant);
    void HandleVideoCanceled(Variant variant);
    void HandleVideoFailed(Variant variant);
    void HandleMoreGames();
    void HandleSharing();
    void HandleRating();

    std::optional<CurrentLevelData> currentLevelData;
    Parameters levelData; ///< of the last level manager
    bool isInitialized = false;
};

} // namespace PluginAgents
