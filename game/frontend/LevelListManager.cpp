/*
 * Fills one list button per level from its saved score data, and tells listeners once the list has
 * been set up.
 */
#include "game/frontend/LevelListManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void LevelListManager::Describe(engine::TypeBuilder<LevelListManager>& type)
{
    type.Base<GridListManager>().Field("listElement", &LevelListManager::listElement);
}

void LevelListManager::InitList()
{
    BaseLevelListManager::InitList();
    // Raised last, after the base class has finished its own setup, so a listener does not run in
    // the middle of it.
    LevelListInitialized();
}

engine::Ref<engine::SceneObject> LevelListManager::CreateElement(const std::string& levelName,
                                                                 LevelButton& button,
                                                                 const LevelScoreData& data)
{
    button.Object().SetName(levelName);
    button.SetState(data.LevelState);
    button.SetLevelName(levelName);
    button.SetScore(data.ScoreBest);
    button.SetStarCount(data.StarCount);
    button.SetTime(data.TimeBest);
    return &button.Object();
}
