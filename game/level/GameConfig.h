#pragma once

#include "engine/core/Array.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <memory>
#include <optional>
#include <string>

namespace VorurazIvoz::GameConfiguration
{

/// How the points of a run are counted.
enum class ScoringMode : std::int32_t
{
    DefaultTime = 0,
    ReversedTime = 1,
    Drift = 2,
    Comfort = 3
};
void Describe(engine::TypeBuilder<ScoringMode>& type);

enum class TimeFlow : std::int32_t
{
    Increase = 0, ///< the clock counts up
    Decrease = 1  ///< it counts down from the time limit
};
void Describe(engine::TypeBuilder<TimeFlow>& type);

/// What happens when a countdown reaches zero.
enum class TimeoutBehaviour : std::int32_t
{
    DoNothing = 0,
    EndGame = 1
};
void Describe(engine::TypeBuilder<TimeoutBehaviour>& type);

/// The rules of the level clock.
struct TimeSettings
{
    GameConfiguration::TimeoutBehaviour TimeoutBehaviour =
        GameConfiguration::TimeoutBehaviour::DoNothing;
    GameConfiguration::TimeFlow TimeFlow = GameConfiguration::TimeFlow::Increase;
    float TimeLimitMultiplier = 3.0f;   ///< from a level's target time to its time limit
    float ContinueTimeIncrease = 10.0f; ///< s, when the player goes on after a time-out

    static void Describe(engine::TypeBuilder<TimeSettings>& type);
};

/// What modes and levels have in common.
struct CommonConfig
{
    std::string SceneryName;
    ::VehicleType VehicleType = noVehicle;
    bool isSubLevel = false;
    engine::Dictionary<std::string, std::string> CustomParameters;
    engine::Dictionary<std::string, engine::Value> CustomViewParameters; ///< for the menus

    std::optional<engine::Value> TryGetCustomParameter(const std::string& name) const;

    static void Describe(engine::TypeBuilder<CommonConfig>& type);
};

struct ModeLevelConfig : CommonConfig
{
    bool TryGetCustomParameter(const std::string& name, std::string& value) const;
    using CommonConfig::TryGetCustomParameter;

    static void Describe(engine::TypeBuilder<ModeLevelConfig>& type);
};

/// A mode, with what its levels have of their own: that goes before the mode's values.
struct GameModeConfig : CommonConfig
{
    engine::Dictionary<std::string, std::shared_ptr<ModeLevelConfig>> LevelsConfig;

    /// Null when the level has nothing of its own.
    const ModeLevelConfig* FindLevel(const std::string& levelName) const;

    std::optional<std::string> TryGetSceneryName(const std::string& levelName) const;
    std::optional<::VehicleType> TryGetVehicleType(const std::string& levelName) const;
    bool TryGetSubLevelBool(const std::string& levelName) const;

    /// A level with an entry has only its own parameters, not the mode's.
    bool TryGetCustomParameter(const std::string& levelName, const std::string& name,
                               std::string& value) const;
    std::optional<engine::Value> TryGetCustomParameter(const std::string& levelName,
                                                       const std::string& name) const;
    using CommonConfig::TryGetCustomParameter;

    static void Describe(engine::TypeBuilder<GameModeConfig>& type);
};

/// The game's own settings: what each mode and level is played with, and by which rules.
struct GameConfig
{
    bool EndGameAtCrash = false;
    GameConfiguration::ScoringMode ScoringMode = GameConfiguration::ScoringMode::DefaultTime;
    std::shared_ptr<GameConfiguration::TimeSettings> TimeSettings =
        std::make_shared<GameConfiguration::TimeSettings>();
    engine::Array<GameMode> GameModeOrder; ///< how the modes follow each other
    engine::Array<std::string> CustomParameterNames;
    engine::Dictionary<GameMode, std::shared_ptr<GameModeConfig>> ModeConfigs;

    /// Null when the mode is not configured.
    std::shared_ptr<GameModeConfig> FindMode(GameMode mode) const;

    /// What the mode says of a level, or of all its levels; nothing when it says nothing.
    std::optional<std::string> TryGetSceneryName(GameMode mode, const std::string& levelName) const;
    std::optional<::VehicleType> TryGetVehicleType(GameMode mode,
                                                   const std::string& levelName) const;
    bool TryGetSubLevelBool(GameMode mode, const std::string& levelName) const;
    bool TryGetCustomParameter(GameMode mode, const std::string& levelName, const std::string& name,
                               std::string& value) const;
    std::optional<engine::Value> TryGetCustomParameter(GameMode mode, const std::string& levelName,
                                                       const std::string& name) const;
    std::optional<engine::Value> TryGetCustomParameter(GameMode mode,
                                                       const std::string& name) const;

    /// How the points of a level are counted.
    GameConfiguration::ScoringMode ScoringModeOf(GameMode mode, const std::string& levelName) const;

    /// The first mode whose own vehicle this is.
    std::optional<GameMode> TryGetGameModeWithDefaultVehicle(::VehicleType vehicle) const;

    static void Describe(engine::TypeBuilder<GameConfig>& type);
};

/// Names of custom parameters of missions.
struct MissionConfigurationParameters
{
    static constexpr const char* Description = "description"; ///< text
    static constexpr const char* Distance = "distance";       ///< float
    static constexpr const char* Reward = "reward";           ///< int, coins
    static constexpr const char* ScoringMode = "scoringMode"; ///< instead of the game's
};

/// Names of custom parameters of modes.
struct SimpleConfigurationParameters
{
    static constexpr const char* LevelUnlockInterval = "levelUnlockInterval"; ///< int
};

} // namespace VorurazIvoz::GameConfiguration
