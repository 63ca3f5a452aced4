/*
 * Tells the type builder by which text each data member of the tools' settings is known. Every
 * Describe pairs a text with a member pointer, so the text can stay as it is when the C++ member
 * is renamed, and a member that is not listed remains unknown to the builder. The nested records
 * are described apart from the classes that hold them. None of the functions calls type.Base,
 * since ToolSettings adds no data of its own.
 */
#include "game/level/ToolSettings.h"

#include "engine/core/TypeBuilder.h"

// All eleven data members are listed. settingsAsset is not, being a constant of the class rather
// than a value that differs between assets. modeVisible is a list of records, whose own fields
// come from ModeVisible::Describe.
void GameConfigSettings::Describe(engine::TypeBuilder<GameConfigSettings>& type)
{
    type.Field("gameMode", &GameConfigSettings::gameMode)
        .Field("globalVisible", &GameConfigSettings::globalVisible)
        .Field("modesVisible", &GameConfigSettings::modesVisible)
        .Field("levelsVisible", &GameConfigSettings::levelsVisible)
        .Field("timeSettingsVisible", &GameConfigSettings::timeSettingsVisible)
        .Field("scoringVisible", &GameConfigSettings::scoringVisible)
        .Field("miscVisible", &GameConfigSettings::miscVisible)
        .Field("modesSettingsVisible", &GameConfigSettings::modesSettingsVisible)
        .Field("customParamsVisible", &GameConfigSettings::customParamsVisible)
        .Field("modeVisible", &GameConfigSettings::modeVisible)
        .Field("lastSelectedConfigView", &GameConfigSettings::lastSelectedConfigView);
}

// A nested type gives its name itself, outer and inner joined by a plus sign; the outer classes
// set no name in their Describe.
void GameConfigSettings::LevelVisible::Describe(engine::TypeBuilder<LevelVisible>& type)
{
    type.Name("GameConfigSettings+LevelVisible")
        .Field("levelName", &GameConfigSettings::LevelVisible::levelName)
        .Field("levelGlobalVisible", &GameConfigSettings::LevelVisible::levelGlobalVisible)
        .Field("levelCustomVisible", &GameConfigSettings::LevelVisible::levelCustomVisible);
}

// The description goes two deep through levels: the settings hold modes, and each mode holds its
// own LevelVisible records. The gameMode here belongs to the record and is apart from the field of
// that name in the outer class.
void GameConfigSettings::ModeVisible::Describe(engine::TypeBuilder<ModeVisible>& type)
{
    type.Name("GameConfigSettings+ModeVisible")
        .Field("gameMode", &GameConfigSettings::ModeVisible::gameMode)
        .Field("modeCustomVisible", &GameConfigSettings::ModeVisible::modeCustomVisible)
        .Field("levels", &GameConfigSettings::ModeVisible::levels);
}

// Three of these are enumerations. Their values are not described here; VehicleType, for one, has
// a Describe of its own.
void GameplaySettings::Describe(engine::TypeBuilder<GameplaySettings>& type)
{
    type.Field("levelName", &GameplaySettings::levelName)
        .Field("sceneryName", &GameplaySettings::sceneryName)
        .Field("gameMode", &GameplaySettings::gameMode)
        .Field("gameDifficulty", &GameplaySettings::gameDifficulty)
        .Field("vehicleType", &GameplaySettings::vehicleType);
}

// The fields follow the order of the header, so the two lists can be compared line by line when a
// member is added.
void LevelManagerSettings::Describe(engine::TypeBuilder<LevelManagerSettings>& type)
{
    type.Field("timeLimit", &LevelManagerSettings::timeLimit)
        .Field("lastSelectedLevel", &LevelManagerSettings::lastSelectedLevel)
        .Field("selectedMainLevel", &LevelManagerSettings::selectedMainLevel)
        .Field("lastSelectedScene", &LevelManagerSettings::lastSelectedScene)
        .Field("sublevelIndex", &LevelManagerSettings::sublevelIndex)
        .Field("showDifferentType", &LevelManagerSettings::showDifferentType)
        .Field("isSublevel", &LevelManagerSettings::isSublevel)
        .Field("selectedLevelType", &LevelManagerSettings::selectedLevelType)
        .Field("parentLevelName", &LevelManagerSettings::parentLevelName)
        .Field("lastLevelParametersSerialized",
               &LevelManagerSettings::lastLevelParametersSerialized)
        .Field("lastSelectedLevelView", &LevelManagerSettings::lastSelectedLevelView)
        .Field("levelName", &LevelManagerSettings::levelName)
        .Field("targetTime", &LevelManagerSettings::targetTime)
        .Field("gameMode", &LevelManagerSettings::gameMode)
        .Field("vehicleType", &LevelManagerSettings::vehicleType)
        .Field("gameDifficulty", &LevelManagerSettings::gameDifficulty)
        .Field("levelSwitches", &LevelManagerSettings::levelSwitches);
}

// Reached through the field levelSwitches, which the outer Describe lists as one value. A new
// switch therefore belongs here and not there.
void LevelManagerSettings::LevelElementSwitches::Describe(
    engine::TypeBuilder<LevelElementSwitches>& type)
{
    type.Name("LevelManagerSettings+LevelElementSwitches")
        .Field("mainPanel", &LevelManagerSettings::LevelElementSwitches::mainPanel)
        .Field("showSave", &LevelManagerSettings::LevelElementSwitches::showSave)
        .Field("showLoad", &LevelManagerSettings::LevelElementSwitches::showLoad)
        .Field("showSettings", &LevelManagerSettings::LevelElementSwitches::showSettings)
        .Field("showSublevel", &LevelManagerSettings::LevelElementSwitches::showSublevel)
        .Field("showMisc", &LevelManagerSettings::LevelElementSwitches::showMisc)
        .Field("modeConfig", &LevelManagerSettings::LevelElementSwitches::modeConfig);
}

void ResourcesManagerSettings::Describe(engine::TypeBuilder<ResourcesManagerSettings>& type)
{
    type.Field("compressedTextures", &ResourcesManagerSettings::compressedTextures);
}

// The show fields have their defaults in the header; the builder is given only the texts and the
// members.
void SceneryManagerSettings::Describe(engine::TypeBuilder<SceneryManagerSettings>& type)
{
    type.Field("showMain", &SceneryManagerSettings::showMain)
        .Field("showSave", &SceneryManagerSettings::showSave)
        .Field("showLoad", &SceneryManagerSettings::showLoad)
        .Field("showMisc", &SceneryManagerSettings::showMisc)
        .Field("lastSelectedScenery", &SceneryManagerSettings::lastSelectedScenery)
        .Field("sceneryName", &SceneryManagerSettings::sceneryName);
}
