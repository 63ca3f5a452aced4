/*
 * Answers what a mode or one of its levels is played with, from nested dictionaries: GameConfig
 * finds the mode, GameModeConfig finds the level in it, and FindIn looks up a single parameter.
 * Scenery and vehicle are settled value by value, the level's before the mode's, while custom
 * parameters come from one dictionary alone, chosen by whether the level has an entry. A missing
 * mode, level or name is no error: it comes out as an empty optional, false or null. The Describe
 * functions give the fields and enumeration values the names they are known by outside the code.
 */
#include "game/level/GameConfig.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::GameConfiguration
{

namespace
{

// A number cast to the enumeration can be one that it has no value for, so the type's description
// is asked.
bool IsDefined(::VehicleType vehicle)
{
    return engine::TypeOf<::VehicleType>().IsDefined(static_cast<std::int64_t>(vehicle));
}

// Hands out a copy, so the result stays good when the dictionary changes later.
template <class Item>
std::optional<Item> FindIn(const engine::Dictionary<std::string, Item>& parameters,
                           const std::string& name)
{
    const Item* found = parameters.Find(name);
    return found != nullptr ? std::optional(*found) : std::nullopt;
}

} // namespace

void Describe(engine::TypeBuilder<ScoringMode>& type)
{
    // ScoringModeOf compares a level's parameter with these names. Renaming one here makes levels
    // that still use the old name count by the game's own mode.
    type.Value("DefaultTime", ScoringMode::DefaultTime)
        .Value("ReversedTime", ScoringMode::ReversedTime)
        .Value("Drift", ScoringMode::Drift)
        .Value("Comfort", ScoringMode::Comfort);
}

void Describe(engine::TypeBuilder<TimeFlow>& type)
{
    type.Value("Increase", TimeFlow::Increase).Value("Decrease", TimeFlow::Decrease);
}

void Describe(engine::TypeBuilder<TimeoutBehaviour>& type)
{
    type.Value("DoNothing", TimeoutBehaviour::DoNothing)
        .Value("EndGame", TimeoutBehaviour::EndGame);
}

void TimeSettings::Describe(engine::TypeBuilder<TimeSettings>& type)
{
    type.Property("TimeoutBehaviour", &TimeSettings::TimeoutBehaviour)
        .Property("TimeFlow", &TimeSettings::TimeFlow)
        .Property("TimeLimitMultiplier", &TimeSettings::TimeLimitMultiplier)
        .Property("ContinueTimeIncrease", &TimeSettings::ContinueTimeIncrease);
}

void CommonConfig::Describe(engine::TypeBuilder<CommonConfig>& type)
{
    type.Property("SceneryName", &CommonConfig::SceneryName)
        .Property("VehicleType", &CommonConfig::VehicleType)
        .Property("isSubLevel", &CommonConfig::isSubLevel)
        .Property("CustomParameters", &CommonConfig::CustomParameters)
        .Property("CustomViewParameters", &CommonConfig::CustomViewParameters);
}

void ModeLevelConfig::Describe(engine::TypeBuilder<ModeLevelConfig>& type)
{
    type.Base<CommonConfig>();
}

bool ModeLevelConfig::TryGetCustomParameter(const std::string& name, std::string& value) const
{
    const auto found = FindIn(CustomParameters, name);
    // value is overwritten even when nothing is found, so the returned bool is what tells a
    // missing parameter from an empty one.
    value = found.value_or("");
    return found.has_value();
}

void GameModeConfig::Describe(engine::TypeBuilder<GameModeConfig>& type)
{
    type.Base<CommonConfig>().Property("LevelsConfig", &GameModeConfig::LevelsConfig);
}

void GameConfig::Describe(engine::TypeBuilder<GameConfig>& type)
{
    type.Property("EndGameAtCrash", &GameConfig::EndGameAtCrash)
        .Property("ScoringMode", &GameConfig::ScoringMode)
        .Property("TimeSettings", &GameConfig::TimeSettings)
        .Property("GameModeOrder", &GameConfig::GameModeOrder)
        .Property("CustomParameterNames", &GameConfig::CustomParameterNames)
        .Property("ModeConfigs", &GameConfig::ModeConfigs);
}

std::optional<engine::Value> CommonConfig::TryGetCustomParameter(const std::string& name) const
{
    return FindIn(CustomViewParameters, name);
}

const ModeLevelConfig* GameModeConfig::FindLevel(const std::string& levelName) const
{
    const std::shared_ptr<ModeLevelConfig>* level = LevelsConfig.Find(levelName);
    // An entry that holds a null pointer counts as no entry. The pointer is borrowed from
    // LevelsConfig and is good only as long as the entry keeps its object.
    return level != nullptr ? level->get() : nullptr;
}

std::optional<std::string> GameModeConfig::TryGetSceneryName(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // An empty name on the level means that it says nothing, so the mode's name is taken. Only
    // when both are empty is there no answer.
    const std::string& name =
        level != nullptr && !level->SceneryName.empty() ? level->SceneryName : SceneryName;
    return name.empty() ? std::nullopt : std::optional(name);
}

std::optional<::VehicleType> GameModeConfig::TryGetVehicleType(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The leading colons are needed: inside this struct plain VehicleType is the field. A level
    // whose value isn't a defined vehicle doesn't hide the mode's, which must pass the same test
    // below.
    const ::VehicleType vehicle =
        level != nullptr && IsDefined(level->VehicleType) ? level->VehicleType : VehicleType;
    return IsDefined(vehicle) ? std::optional(vehicle) : std::nullopt;
}

bool GameModeConfig::TryGetSubLevelBool(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The mode's own isSubLevel is not asked: a level without an entry is no sub-level, even if
    // the mode has the flag set.
    return level != nullptr && level->isSubLevel;
}

bool GameModeConfig::TryGetCustomParameter(const std::string& levelName, const std::string& name,
                                           std::string& value) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The dictionary is chosen before the name is looked up. If the mode has "reward" as "50" and
    // the level has an entry without it, the answer is false and an empty value; without the entry
    // it is "50".
    const auto found = FindIn(level != nullptr ? level->CustomParameters : CustomParameters, name);
    value = found.value_or("");
    return found.has_value();
}

std::optional<engine::Value> GameModeConfig::TryGetCustomParameter(const std::string& levelName,
                                                                   const std::string& name) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // Chosen in the same way as the text parameters: a level with an entry hides all of the mode's
    // view parameters, even those it doesn't set itself.
    return FindIn(level != nullptr ? level->CustomViewParameters : CustomViewParameters, name);
}

std::shared_ptr<GameModeConfig> GameConfig::FindMode(GameMode mode) const
{
    // A mode that is listed with a null pointer looks the same to callers as one that isn't
    // listed. The returned pointer shares ownership, so the mode outlives a change of ModeConfigs
    // while a caller holds it.
    const std::shared_ptr<GameModeConfig>* found = ModeConfigs.Find(mode);
    return found != nullptr ? *found : nullptr;
}

std::optional<std::string> GameConfig::TryGetSceneryName(GameMode mode,
                                                         const std::string& levelName) const
{
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    return config != nullptr ? config->TryGetSceneryName(levelName) : std::nullopt;
}

std::optional<::VehicleType> GameConfig::TryGetVehicleType(GameMode mode,
                                                           const std::string& levelName) const
{
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    return config != nullptr ? config->TryGetVehicleType(levelName) : std::nullopt;
}

bool GameConfig::TryGetSubLevelBool(GameMode mode, const std::string& levelName) const
{
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    // False can mean an unknown mode, a level without an entry or a flag that isn't set; callers
    // can't tell these apart.
    return config != nullptr && config->TryGetSubLevelBool(levelName);
}

bool GameConfig::TryGetCustomParameter(GameMode mode, const std::string& levelName,
                                       const std::string& name, std::string& value) const
{
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    // Without a mode the lookup below doesn't run, and value would keep what the caller had in it.
    value.clear();
    return config != nullptr && config->TryGetCustomParameter(levelName, name, value);
}

GameConfiguration::ScoringMode GameConfig::ScoringModeOf(GameMode mode,
                                                         const std::string& levelName) const
{
    std::string own;
    // The result can be ignored, because a missing parameter leaves own empty and so matches none
    // of the names below.
    TryGetCustomParameter(mode, levelName, MissionConfigurationParameters::ScoringMode, own);
    for (const engine::EnumerationValue& value :
         engine::TypeOf<GameConfiguration::ScoringMode>().values)
    {
        // The whole name must match, including case: "Drift" gives ScoringMode::Drift, but "drift"
        // ends at the game's own mode, as a missing parameter does.
        if (own == value.name)
        {
            return static_cast<GameConfiguration::ScoringMode>(value.number);
        }
    }
    return ScoringMode;
}

std::optional<engine::Value> GameConfig::TryGetCustomParameter(GameMode mode,
                                                               const std::string& levelName,
                                                               const std::string& name) const
{
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    return config != nullptr ? config->TryGetCustomParameter(levelName, name) : std::nullopt;
}

std::optional<engine::Value> GameConfig::TryGetCustomParameter(GameMode mode,
                                                               const std::string& name) const
{
    // Without a level name only the mode's own view parameters are searched, so what its levels
    // set doesn't show here.
    const std::shared_ptr<GameModeConfig> config = FindMode(mode);
    return config != nullptr ? config->TryGetCustomParameter(name) : std::nullopt;
}

std::optional<GameMode> GameConfig::TryGetGameModeWithDefaultVehicle(::VehicleType vehicle) const
{
    // Goes through the modes in the order of the enumeration's description, not of GameModeOrder.
    // If two modes have the same vehicle, the one described first wins.
    for (const engine::EnumerationValue& value : engine::TypeOf<GameMode>().values)
    {
        const GameMode mode = static_cast<GameMode>(value.number);
        const std::shared_ptr<GameModeConfig> config = FindMode(mode);
        // Compares with the mode's own field only; a vehicle that just one of its levels uses
        // doesn't lead to the mode.
        if (config != nullptr && config->VehicleType == vehicle)
        {
            return mode;
        }
    }
    return std::nullopt;
}

} // namespace VorurazIvoz::GameConfiguration
