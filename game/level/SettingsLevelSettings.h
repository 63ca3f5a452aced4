#pragma once

#include "engine/core/Event.h"
#include "engine/core/Type.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/GameplayType.h"
#include "game/level/VehicleType.h"

#include <algorithm>
#include <string>
#include <type_traits>
#include <vector>

namespace Settings
{

/// A choice of what to play. Each setter tells its event, also when the value stays the same.
class LevelSettings
{
public:
    LevelSettings();

    ::GameMode GameMode() const { return gameMode; }

    /// Makes the mode's part of the game configuration current as well.
    void SetGameMode(::GameMode value);

    ::GameDifficulty GameDifficulty() const { return gameDifficulty; }
    void SetGameDifficulty(::GameDifficulty value);

    /// What the game configuration says for the level or the mode; else what was chosen.
    ::VehicleType VehicleType() const;
    void SetVehicleType(::VehicleType value);

    ::GameplayType GameplayType() const { return gameplayType; }
    void SetGameplayType(::GameplayType value);

    const std::string& LevelName() const { return levelName; }
    void SetLevelName(std::string value) { levelName = std::move(value); }

    /// Found like the vehicle.
    std::string SceneryName() const;
    void SetSceneryName(std::string value) { sceneryName = std::move(value); }

    /// Free roam, without missions.
    bool IsModeSandbox() const;

    engine::Event<::GameplayType> GameplayTypeChanged;
    engine::Event<::GameMode> GameModeChanged;
    engine::Event<::VehicleType> VehicleTypeChanged;
    engine::Event<::GameDifficulty> GameDifficultyChanged;

    /// The lowest value of an enumeration; 0 when it has none.
    template <class T>
    static T GetFirstDefinedEnum()
    {
        static_assert(std::is_enum_v<T>, "T must be an enumerated type");
        const std::vector<engine::EnumerationValue>& values = engine::TypeOf<T>().values;
        const auto first =
            std::min_element(values.begin(), values.end(),
                             [](const auto& a, const auto& b) { return a.number < b.number; });
        return static_cast<T>(first != values.end() ? first->number : 0);
    }

private:
    std::string levelName = "level01";
    std::string sceneryName;
    ::GameplayType gameplayType = ::GameplayType::SinglePlayer;
    ::GameMode gameMode = ::GameMode::Quarnel;
    ::GameDifficulty gameDifficulty = ::GameDifficulty::Normal;
    ::VehicleType vehicleType = ::VehicleType::Six_Wheeler;
};

} // namespace Settings
