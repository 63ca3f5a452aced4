/*
 * Turns a challenge into two short texts and back. The category carries mode and level, the
 * primary data vehicle and seed; parsing the primary data builds on the parsed category, so both
 * must be valid. The opponent's run is not part of either text and stays empty after parsing.
 */
#include "game/rewind/ghosts/MultiplayerData.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "game/level/LevelDataManager.h"

#include <algorithm>

namespace PluginAgents::PellorAsyncMultiplayer
{

std::string MultiplayerData::GeneratePrimaryData() const
{
    return std::to_string(static_cast<int>(enemyVehicle)) + ":" + std::to_string(randomSeed);
}

std::string MultiplayerData::Category() const
{
    return engine::NameOf(gameMode) + "_" + levelName;
}

std::optional<MultiplayerData> MultiplayerData::TryParsePrimaryData(const std::string& value,
                                                                    const std::string& category)
{
    const std::vector<std::string> parts = engine::Split(value, ":");
    const auto vehicle = engine::ParseInt<int>(parts.front());
    const auto seed = engine::ParseInt<int>(parts.back());
    std::optional<MultiplayerData> data = TryParseCategory(category);
    // A lone "5" would serve as both vehicle and seed, since front and back are then the same
    // part; the count rules it out.
    if (parts.size() != 2 || !vehicle || !seed || !data)
    {
        return std::nullopt;
    }
    data->enemyVehicle = static_cast<VehicleType>(*vehicle);
    data->randomSeed = *seed;
    return data;
}

std::optional<MultiplayerData> MultiplayerData::TryParseCategory(const std::string& category)
{
    const std::vector<std::string> parts = engine::Split(category, "_");
    const std::vector<engine::EnumerationValue>& modes = engine::TypeOf<GameMode>().values;
    const auto mode = std::ranges::find(modes, parts.front(), &engine::EnumerationValue::name);
    // A level name with an underscore of its own would make three parts and be refused.
    if (parts.size() != 2 || mode == modes.end())
    {
        return std::nullopt;
    }
    MultiplayerData data;
    data.gameMode = static_cast<GameMode>(mode->number);
    data.levelName = parts.back();
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(data.gameMode, false);
    // The name has to be in the game's own level list for that mode, as it is later used to load a
    // level.
    return std::ranges::count(levels, data.levelName) > 0 ? std::optional(data) : std::nullopt;
}

} // namespace PluginAgents::PellorAsyncMultiplayer
