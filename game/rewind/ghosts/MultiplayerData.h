#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/OnePerWorld.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <string>
#include <vector>

namespace PluginAgents::PellorAsyncMultiplayer
{

/// A challenge: which level is driven, and against whom. The challenge service knows it as texts.
struct MultiplayerData
{
    /// The vehicle and the seed: "121:5".
    std::string GeneratePrimaryData() const;

    /// The mode and the level: "Quarnel_level01".
    std::string Category() const;

    /// None for texts that name no level of the game.
    static std::optional<MultiplayerData> TryParsePrimaryData(const std::string& value,
                                                              const std::string& category);
    static std::optional<MultiplayerData> TryParseCategory(const std::string& category);

    std::string levelName;
    GameMode gameMode = GameMode::Quarnel;
    engine::Bytes additionalData;              ///< the opponent's run
    VehicleType enemyVehicle = VehicleType(0); ///< that the run was driven with
    int randomSeed = 0;
};

/// What random challenges leave out.
struct PellorAsyncMultiplayerData
{
    struct IgnoredLevel
    {
        GameMode gameMode = GameMode::Quarnel;
        std::string levelName;

        bool operator==(const IgnoredLevel&) const = default;
    };

    static inline engine::PerWorld<std::vector<GameMode>> ignoredGameModes;
    static inline engine::PerWorld<std::vector<IgnoredLevel>> ignoredLevels;
};

} // namespace PluginAgents::PellorAsyncMultiplayer
