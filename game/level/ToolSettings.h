/*
 * Holds what five editing tools keep between uses, one asset class for each tool, on a common base
 * that knows the folder. Each class names its asset in settingsAsset, carries plain public data
 * with defaults, and lists that data in a static Describe. A new data member needs both its
 * default here and its line in Describe. There are no checks on the values, so the tools
 * themselves have to keep them sensible.
 */
#pragma once

#include "engine/files/Resources.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <string>
#include <vector>

/// Base of what the editing tools remember: which panels are open, what was chosen last. The game
/// itself never reads it.
class ToolSettings : public engine::Asset
{
public:
    // Begins and ends with a slash, so an asset's name can follow directly: "/Settings/" and
    // "GameplaySettings.asset" give "/Settings/GameplaySettings.asset".
    static constexpr const char* SETTINGS_FOLDER = "/Settings/";
};

/// Of the tool for the game's configuration.
class GameConfigSettings final : public ToolSettings
{
public:
    struct LevelVisible
    {
        std::string levelName;
        // Both start as false, unlike the panels of the outer class, which start as true: a record
        // just added shows nothing yet.
        bool levelGlobalVisible = false;
        bool levelCustomVisible = false;

        static void Describe(engine::TypeBuilder<LevelVisible>& type);
    };

    struct ModeVisible
    {
        GameMode gameMode{};
        bool modeCustomVisible = false;
        // Empty until somebody fills it. Nothing in a list keeps out a second record with the same
        // levelName, so whoever adds one has to look first.
        std::vector<LevelVisible> levels;

        static void Describe(engine::TypeBuilder<ModeVisible>& type);
    };

    static constexpr const char* settingsAsset = "GameConfigSettings.asset";

    GameMode gameMode{};
    bool globalVisible = true;
    bool modesVisible = true;
    bool levelsVisible = true;
    bool timeSettingsVisible = true;
    bool scoringVisible = true;
    bool miscVisible = true;
    bool modesSettingsVisible = true;
    bool customParamsVisible = true;
    std::vector<ModeVisible> modeVisible;
    std::string lastSelectedConfigView;

    static void Describe(engine::TypeBuilder<GameConfigSettings>& type);
};

/// Of the tool that starts a level at once.
class GameplaySettings final : public ToolSettings
{
public:
    static constexpr const char* settingsAsset = "GameplaySettings.asset";

    std::string levelName;
    std::string sceneryName;
    GameMode gameMode{};
    GameDifficulty gameDifficulty{};
    // The braces give 0, which is none of the vehicles, as those begin at 115, and is not
    // noVehicle either, which is -1.
    VehicleType vehicleType{};

    static void Describe(engine::TypeBuilder<GameplaySettings>& type);
};

/// Of the level editor.
class LevelManagerSettings final : public ToolSettings
{
public:
    struct LevelElementSwitches
    {
        // In a new asset the main panel, saving, loading and settings are open, and the other
        // three are closed.
        bool mainPanel = true;
        bool showSave = true;
        bool showLoad = true;
        bool showSettings = true;
        bool showSublevel = false;
        bool showMisc = false;
        bool modeConfig = false;

        static void Describe(engine::TypeBuilder<LevelElementSwitches>& type);
    };

    static constexpr const char* settingsAsset = "LevelManagerSettings.asset";

    float timeLimit = 0.0f; ///< s
    // This and the next three start at 0, so they cannot tell a new asset from one in which 0 was
    // chosen.
    int lastSelectedLevel = 0;
    int selectedMainLevel = 0;
    int lastSelectedScene = 0;
    int sublevelIndex = 0;
    bool showDifferentType = false;
    bool isSublevel = false;
    std::string selectedLevelType;
    std::string parentLevelName;
    std::string lastLevelParametersSerialized;
    std::string lastSelectedLevelView;
    std::string levelName;
    // A new asset starts with 16 minutes and 40 seconds, while timeLimit starts at 0.
    float targetTime = 1000.0f; ///< s
    GameMode gameMode{};
    VehicleType vehicleType{};
    GameDifficulty gameDifficulty{};
    LevelElementSwitches levelSwitches;

    static void Describe(engine::TypeBuilder<LevelManagerSettings>& type);
};

/// Of the tool that packs resources.
class ResourcesManagerSettings final : public ToolSettings
{
public:
    static constexpr const char* settingsAsset = "ResourcesManagerSettings.asset";

    std::vector<std::string> compressedTextures;

    static void Describe(engine::TypeBuilder<ResourcesManagerSettings>& type);
};

/// Of the scenery editor.
class SceneryManagerSettings final : public ToolSettings
{
public:
    // Does not follow the name of the class, which says Scenery, so it cannot be built from that
    // name.
    static constexpr const char* settingsAsset = "SceneManagerSettings.asset";

    bool showMain = true;
    bool showSave = true;
    bool showLoad = true;
    bool showMisc = false;
    int lastSelectedScenery = 0;
    std::string sceneryName;

    static void Describe(engine::TypeBuilder<SceneryManagerSettings>& type);
};
