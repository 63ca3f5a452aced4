/*
 * Looks up what a mission is about in a table loaded for each game mode. Lookups by number are
 * turned into a level name first, so both forms search the same entries.
 */
#include "game/frontend/LevelTypeSettings.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/DataAsset.h"

#include <algorithm>

void Describe(engine::TypeBuilder<LevelType>& type)
{
    type.Value("none", LevelType::none)
        .Value("patrol", LevelType::patrol)
        .Value("rescue", LevelType::rescue)
        .Value("tsunami", LevelType::tsunami);
}

void LevelTypeSettings::LevelNameType::Describe(engine::TypeBuilder<LevelNameType>& type)
{
    type.Field("levelName", &LevelNameType::levelName)
        .Field("levelType", &LevelNameType::levelType);
}

void LevelTypeSettings::Describe(engine::TypeBuilder<LevelTypeSettings>& type)
{
    type.Field("levelTypeData", &LevelTypeSettings::levelTypeData);
}

engine::Ref<LevelTypeSettings> LevelTypeSettings::Load(GameMode mode)
{
    // The reader is registered before the load, which needs it to build the asset from its data.
    engine::AddDataAssetReader<LevelTypeSettings>();
    return engine::Resources::Load<LevelTypeSettings>("Levels/" + engine::NameOf(mode) +
                                                      "LevelTypeSettings");
}

LevelType LevelTypeSettings::GetLevelType(const std::string& levelName) const
{
    // A linear search; if a name occurs twice, the first entry wins.
    const auto found = std::ranges::find(levelTypeData, levelName, &LevelNameType::levelName);
    return found != levelTypeData.end() ? found->levelType : unknown;
}

LevelType LevelTypeSettings::GetLevelType(int levelNumber) const
{
    const std::string number = std::to_string(levelNumber);
    // One digit is padded to two: 7 becomes level07, 12 becomes level12 and 100 becomes level100.
    // Names in the table must follow this form to be found by number.
    return GetLevelType("level" + std::string(number.size() < 2 ? "0" : "") + number);
}

std::vector<std::string> LevelTypeSettings::GetAllLevelsWithLevelType(LevelType levelType) const
{
    // Keeps the order of the table and is empty when nothing matches.
    std::vector<std::string> names;
    for (const LevelNameType& entry : levelTypeData)
    {
        if (entry.levelType == levelType)
        {
            names.push_back(entry.levelName);
        }
    }
    return names;
}
