/*
 * Prepares a mission button of the map: the level and its score data come first, then the
 * mission's type where the mode has a table of types.
 */
#include "game/frontend/LevelMapManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void LevelMapManager::Describe(engine::TypeBuilder<LevelMapManager>& type)
{
    type.Field("mapElement", &LevelMapManager::mapElement)
        .Field("mapSpecialElement", &LevelMapManager::mapSpecialElement)
        .Field("specialElementInterval", &LevelMapManager::specialElementInterval)
        .Field("exceptionModes", &LevelMapManager::exceptionModes)
        .Field("mapTouchSurface", &LevelMapManager::mapTouchSurface);
}

engine::Ref<engine::SceneObject> LevelMapManager::CreateElement(const std::string& levelName,
                                                                MissionButton& button,
                                                                const LevelScoreData& data)
{
    button.ShowLevel(GameSettings::Instance().levelSettings.GameMode(), levelName, data);
    // Without a table the button's type is left untouched. With one, a level that has no entry
    // passes on -1, which differs from 0 for none.
    if (levelTypeSettings != nullptr)
    {
        button.SetLevelType(levelTypeSettings->GetLevelTypeInt(levelName));
    }
    return &button.Object();
}
