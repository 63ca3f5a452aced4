#pragma once

#include "engine/files/Resources.h"
#include "game/level/GameMode.h"

#include <cstdint>
#include <string>
#include <vector>

/// What a mission is about.
enum class LevelType : std::int32_t
{
    none = 0,
    patrol = 1,
    rescue = 2,
    tsunami = 3
};
void Describe(engine::TypeBuilder<LevelType>& type);

/// Which mission is about what.
class LevelTypeSettings final : public engine::Asset
{
public:
    struct LevelNameType
    {
        std::string levelName;
        LevelType levelType = LevelType::none;

        static void Describe(engine::TypeBuilder<LevelNameType>& type);
    };

    static void Describe(engine::TypeBuilder<LevelTypeSettings>& type);

    /// Those of a mode; null when there are none.
    static engine::Ref<LevelTypeSettings> Load(GameMode mode);

    static constexpr LevelType unknown = static_cast<LevelType>(-1);

    /// Unknown for a level without an entry.
    LevelType GetLevelType(const std::string& levelName) const;
    LevelType GetLevelType(int levelNumber) const;
    int GetLevelTypeInt(const std::string& levelName) const
    {
        return static_cast<int>(GetLevelType(levelName));
    }
    int GetLevelTypeInt(int levelNumber) const
    {
        return static_cast<int>(GetLevelType(levelNumber));
    }
    std::vector<std::string> GetAllLevelsWithLevelType(LevelType levelType) const;

    std::vector<LevelNameType> levelTypeData;
};
